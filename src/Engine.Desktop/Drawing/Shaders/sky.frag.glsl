#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Grain, Heaps;

#ifdef NIGHT
float dice(vec3 p) {
    p = fract(p * 0.3183099 + 0.1) * 17.0;
    return fract(p.x * p.y * p.z * (p.x + p.y + p.z));
}

// Few bright stars and many faint ones, denser along one band. The brighter, the larger, and none smaller than a pixel.
float star(vec3 at, float cells, float kind) {
    float size = max(0.0011 + 0.0014 * fract(kind * 977.0) * fract(kind * 977.0), 0.7 * Ahead.w) * cells;
    return 1.0 - smoothstep(size * 0.3, size, length(fract(at) - 0.5));
}

vec3 stars(vec3 d) {
    vec3 grid = d * 90.0;
    float kind = dice(floor(grid)), bright = step(0.983, kind) * star(grid, 90.0, kind) * (0.35 + 1.3 * fract(kind * 977.0));
    vec3 c = mix(vec3(0.75, 0.86, 1.0), vec3(1.0, 0.88, 0.72), fract(kind * 311.0)) * bright * 1.3;
#ifdef FINE
    // the milky way lies so low that one sees it from behind a wheel. It is made of stars alone: a glow would look like a searchlight
    float milky = smoothstep(0.34, 0.0, abs(dot(d, vec3(-0.655, 0.75, -0.106))));
    grid = d * 170.0;
    kind = dice(floor(grid));
    c += vec3(0.8, 0.88, 1.0) * (step(0.975 - 0.05 * milky, kind) * star(grid, 170.0, 0.0) * 0.45);
#else
    c *= 1.6;       // the way to the window blurs them
#endif
    return c * 1.5 * smoothstep(0.01, 0.16, d.y) * Moon.w;
}
#endif

// 1 while the sun is low or has just set.
float evening() { return clamp(1.5 - 4.0 * SunAt.y, 0.0, 1.0) * (1.0 - ToSun.w); }

// Each gives the share of the sky behind it that it covers.
float heaps(vec3 d, vec3 low, float drift, out vec3 cloud) {
    float turn = drift * 1.885;         // comes round when the drift does
    vec2 at = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * d.xz / (1.0 + d.y);
    vec4 heap = texture(Heaps, at * 0.4902 + 0.5);
    heap.ba = heap.ba * 2.0 - 1.0;
#ifdef FINE
    float rough = texture(Grain, at * 5.0).r - 0.5;
    heap.r += 0.16 * rough;
    heap.ba += 0.30 * vec2(rough, texture(Grain, at * 5.0 + 0.37).r - 0.5);
#endif
    float thick = 0.4 * heap.r + 0.6 * Weather.x - 0.41;
    float night = High.w * ToSun.w, towards = sqrt(max(1.0 - dot(heap.ba, heap.ba), 0.0));
    vec3 lamp = mix(SunAt.xyz, Moon.xyz, night);
    vec2 ahead = normalize(d.xz + 0.0001);
    float facing = dot(lamp, vec3(ahead.y * heap.b - ahead.x * towards, heap.a, -ahead.x * heap.b - ahead.y * towards));
    float rim = smoothstep(0.20, 0.01, thick) * smoothstep(-0.2, 1.0, dot(d, lamp));       // it shines before the sun
    float lit = heap.g * (clamp(0.69 + 0.42 * facing, 0.0, 1.0) + 0.5 * rim * rim), shut = smoothstep(0.0, 0.024, thick) * 0.96;
    // by day they are white; in the evening their shade is blue and their light gold
    vec3 white = mix(Sun.rgb, vec3(dot(Sun.rgb, vec3(0.3, 0.59, 0.11))), 0.75);
    vec3 shade = mix(Middle.rgb * 0.36 + low * 0.52, Middle.rgb * 0.42 + low * 0.14 + Zenith.rgb * 0.36, evening());
    vec3 sunny = mix(low * 0.42 + white * 0.86 + Middle.rgb * 0.12, low * 0.10 + Sun.rgb * vec3(0.60, 0.32, 0.42), evening());
#ifdef FINE
    float after = evening() * smoothstep(0.10, -0.06, SunAt.y);     // once the sun has set, it still shines on them, longest on their edges
    sunny += (Horizon.rgb + low) * vec3(0.42, 0.33, 0.42) * (after * (1.0 + 1.2 * smoothstep(0.13, 0.02, thick)));
    lit *= 1.0 - 0.3 * after * (1.0 - facing);
#endif
    cloud = mix(shade, sunny, lit) * Clouds.rgb * mix(1.0, 0.5, High.w);
#ifdef NIGHT
    // thin before the stars, with the moon's silver on their tops
    float silver = heap.g * smoothstep(0.0, 0.9, heap.a) * smoothstep(0.30, 0.04, thick) * (0.75 + 0.25 * dot(d, lamp));
    cloud = mix(cloud, Middle.rgb * (0.60 + 1.6 * lit * lit) + low * 0.36 + MoonLight.rgb * (0.30 * silver), night);
    shut = mix(shut, 0.80 * smoothstep(-0.01, 0.11, thick), night);
#endif
    return shut * smoothstep(0.0, 0.07, d.y);
}

float closedSky(vec3 d, vec3 low, float drift, out vec3 cloud) {
    vec2 u = d.xz / (d.y + 0.12) * 0.085 + vec2(drift, 0.13);
#ifdef FINE
    float n = texture(Grain, u).r * 0.50 + texture(Grain, u * 2.7 + 0.3).r * 0.36 + texture(Grain, u * 9.7 + 0.6).r * 0.14;
    float lit = clamp(0.72 + (n - texture(Grain, u + SunAt.xz * 0.02).r * 0.50 - texture(Grain, u * 2.7 + 0.3 + SunAt.xz * 0.03).r * 0.36 - 0.07) * 4.0, 0.0, 1.0);
#else
    float n = 0.09 + 0.80 * texture(Grain, u).r, lit = 0.80;
#endif
    float thick = n + Weather.x - 1.0;
    lit *= 1.0 - 0.75 * smoothstep(0.05, 0.50, thick);       // the thicker, the darker from below
    // it has bellies and bright places, and is brightest above
    cloud = mix(Middle.rgb * 0.74 + low * 0.20, low * 0.58 + Sun.rgb * 0.20 + Middle.rgb * 0.30, lit) * Clouds.rgb * (0.76 + 0.34 * lit)
        * mix(1.0, mix(3.4, 0.9, smoothstep(0.32, 0.60, n)) * (0.90 + 0.6 * d.y), smoothstep(0.50, 0.75, Weather.x));
#ifdef FINE
    cloud *= 1.0 + mix(vec3(3.0, 2.6, 1.9), vec3(1.1, 1.5, 2.2), ToSun.w) * (smoothstep(0.49, 0.39, texture(Grain, u * 0.31 + 0.17).r) * smoothstep(0.60, 0.15, d.y) * smoothstep(0.70, 0.85, Weather.x));     // where they break, the day shines through, or the moon
#endif
    return smoothstep(0.0, 0.11, thick) * 0.90 * smoothstep(0.015, 0.16, d.y);
}

void main() {
    vec2 q = uv * 2.0 - 1.0;
    vec3 d = normalize(Right.xyz * q.x + Up.xyz * q.y + Ahead.xyz), c = sky(d);
    float s = max(dot(d, SunAt.xyz), 0.0), covers = 0.0;
    vec3 disc = Sun.rgb * (smoothstep(0.99975, 0.99984, s) * 6.0 * Right.w) * (1.0 - ToSun.w);
#ifdef NIGHT
    float m = max(dot(d, Moon.xyz), 0.0);
    vec2 face = vec2(dot(d, normalize(cross(Moon.xyz, vec3(0.0, 1.0, 0.01)))), d.y - Moon.y) * 14.0;
    disc += MoonLight.rgb * (mix(0.3, 1.0, ToSun.w) * smoothstep(0.99964, 0.99974, m) * mix(0.62, 0.20, smoothstep(0.42, 0.60, texture(Grain, face * 0.9 + 0.2).r)) + 0.10 * pow(m, 220.0) + 0.16 * pow(m, 2400.0));
    disc += stars(d);
#endif
    if (d.y > 0.0) {
        vec3 low = horizon(d);
        float drift = Clouds.w, closed = smoothstep(0.62, 0.72, Weather.x);
        c += low * (0.45 * evening() * (1.0 - closed) * exp2(-16.0 * d.y));        // the day's last glow lies behind the peaks
#ifdef FINE
        // thin streaks far above
        vec2 over = d.xz / (d.y + 0.30);
        vec2 drawn = over * vec2(0.15, 0.30) + texture(Grain, over * 0.11).r * 0.2 + drift * 0.5;
        float high = smoothstep(0.50, 0.86, texture(Grain, drawn).r * 0.74 + texture(Grain, drawn * vec2(2.3, 4.3)).r * 0.26 + Weather.w - 0.3);
        c = mix(c, (low * 0.9 + Sun.rgb * 0.30) * High.rgb, high * mix(0.34, 0.26, ToSun.w) * smoothstep(0.03, 0.25, d.y));
#endif
        vec3 cloud = vec3(0.0);
        if (closed < 1.0) covers = heaps(d, low, drift, cloud);
        if (closed > 0.0) {
            vec3 layer;
            float over = closedSky(d, low, drift, layer);
            cloud = mix(cloud, layer, closed);
            covers = mix(covers, over, closed);
        }
        cloud += (cloud + 0.02) * vec3(0.85, 0.95, 1.2) * (Flash.w * (0.25 + 1.8 * pow(max(dot(d, Flash.xyz), 0.0), 9.0)));        // it shines through them
        c = mix(c, cloud + Glow.rgb * 0.6 * s * s * s * s * Clouds.rgb, covers);
    }
    Colour = vec4(SHOW(c + disc * (1.0 - covers)).rgb, Up.w);
}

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
    // the milky way lies so low that one sees it from behind a wheel. Dark lanes part its glow, which would look like a searchlight
    float aside = dot(d, vec3(0.226, 0.750, 0.620)), milky = smoothstep(0.34, 0.0, abs(aside));
    vec2 along = vec2(dot(d, vec3(-0.257, 0.660, -0.705)), aside);
    float lanes = texture(Grain, along * 0.7 + 0.2).r * 0.6 + texture(Grain, along * vec2(1.7, 2.6)).r * 0.4;
    c += mix(vec3(0.04, 0.08, 0.20), vec3(0.17, 0.14, 0.20), lanes * milky) * (milky * milky * smoothstep(0.38, 0.66, lanes) * smoothstep(0.98, 0.80, dot(d, Moon.xyz)) * 0.5);
    grid = d * 170.0;
    kind = dice(floor(grid));
    c += vec3(0.8, 0.88, 1.0) * (step(0.975 - 0.07 * milky, kind) * star(grid, 170.0, 0.0) * 0.45);
#else
    c *= 1.6;       // the way to the window blurs them
#endif
    return c * 1.5 * smoothstep(0.01, 0.16, d.y) * Moon.w;
}
#endif

// 1 while the sun is low or has just set.
float evening() { return clamp(1.5 - 4.0 * SunAt.y, 0.0, 1.0) * (1.0 - ToSun.w); }

#ifdef FINE
// As with a broad brush: three tones, softly joined.
float painted(float light) { return mix(light, 0.5 * (smoothstep(0.12, 0.38, light) + smoothstep(0.58, 0.84, light)), 0.6); }
#endif

// 1 once the sun has set: it still shines on clouds from below.
float afterSunset() { return smoothstep(0.10, -0.06, SunAt.y) * smoothstep(1.0, 0.85, ToSun.w); }

// Each gives the share of the sky behind it that it covers.
float heaps(vec3 d, vec3 low, float drift, float closed, out vec3 cloud) {
    float turn = drift * 1.885;         // comes round when the drift does
    vec2 at = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * d.xz / (1.0 + d.y);
    vec4 heap = texture(Heaps, at * 0.4902 + 0.5);
    heap.ba = heap.ba * 2.0 - 1.0;
#ifdef FINE
    float firm = smoothstep(0.0, 0.08, heap.g);             // crowns are crisp, floors melt into the air
    heap.g = max(heap.g * 1.087 - 0.087, 0.0);
    float rough = texture(Grain, at * 5.0).r - 0.5;
    heap.r += 0.16 * rough;
    heap.ba += 0.30 * vec2(rough, texture(Grain, at * 5.0 + 0.37).r - 0.5);
    float thick = 0.4 * heap.r + 0.6 * min(Weather.x, 0.56 - 0.10 * closed) - 0.41;        // when the sky closes above them, only the great ones stay
#else
    float thick = 0.4 * heap.r + 0.6 * Weather.x - 0.41;
#endif
    float night = moonshine(), towards = sqrt(max(1.0 - dot(heap.ba, heap.ba), 0.0));
    vec3 lamp = mix(SunAt.xyz, Moon.xyz, night);
    vec2 ahead = normalize(d.xz + 0.0001);
    float facing = dot(lamp, vec3(ahead.y * heap.b - ahead.x * towards, heap.a, -ahead.x * heap.b - ahead.y * towards));
    float rim = smoothstep(0.20, 0.01, thick) * smoothstep(-0.2, 1.0, dot(d, lamp));       // it shines before the sun
    float lit = heap.g * (clamp(0.69 + 0.42 * facing, 0.0, 1.0) + 0.5 * rim * rim), shut = smoothstep(0.0, 0.024, thick) * 0.96;
    // by day they are white; in the evening their shade is blue and their light gold
    vec3 white = mix(SunAloft.rgb, vec3(grey(SunAloft.rgb)), 0.75);
    vec3 shade = mix(Middle.rgb * 0.36 + low * 0.52, Middle.rgb * 0.42 + low * 0.14 + Zenith.rgb * 0.36, evening());
    vec3 sunny = mix(low * 0.42 + white * 0.86 + Middle.rgb * 0.12, low * 0.10 + SunAloft.rgb * vec3(0.60, 0.32, 0.42), evening());
#ifdef FINE
    shade = mix((Middle.rgb * 0.44 + low * vec3(0.40, 0.34, 0.36)) * (1.0 + clamp(Weather.x - 0.44, 0.0, 0.12) * vec3(1.0, 1.6, 2.6)), shade, evening());       // many of them light each other
    facing = mix(facing, 0.65 * facing + 0.60 * heap.a - 0.05, 1.0 - night);       // heads stand out from each other, also with the sun behind one's back
    lit = mix(heap.g * (clamp(0.60 + 0.52 * facing, 0.0, 1.0) + 0.7 * rim * rim), lit, night);
    lit = painted(lit);
    float after = afterSunset(), before = 0.5 + 0.5 * dot(ahead, normalize(SunAt.xz + 0.0001)), edge = smoothstep(0.17, 0.01, thick) * smoothstep(-0.8, 0.0, heap.a);
    shade = mix(shade, Middle.rgb * 0.34 + Zenith.rgb * 0.62 + low * 0.05, after);
    sunny = mix(sunny, low * vec3(1.30, 0.92, 0.94) + Glow.rgb * (0.10 + 0.20 * before), after);
    lit = mix(lit, mix(heap.g * smoothstep(-0.5, 0.9, facing), 0.22 + 0.65 * smoothstep(0.9, 0.0, heap.g), before) + edge * edge * (0.35 + 0.5 * before), after);
    float rainy = closed * (1.0 - ToSun.w);         // banks of slate with golden rims stand before a rainy day's rift
    shade = mix(shade, Middle.rgb * vec3(0.48, 0.58, 0.78), rainy);
    sunny = mix(sunny, Middle.rgb * vec3(1.16, 1.16, 1.20) + vec3(0.74, 0.54, 0.30) * smoothstep(0.16, 0.02, thick), rainy);
#endif
    cloud = mix(shade, sunny, lit) * Clouds.rgb * mix(1.0, 0.5, High.w);
#ifdef FINE
    cloud += vec3(0.86, 0.70, 0.48) * (rainy * smoothstep(0.12, 0.015, thick) * smoothstep(-0.3, 0.4, heap.a) * smoothstep(0.22, 0.12, d.y) * (0.35 + 0.65 * before));        // silver lines their heads
#endif
#ifdef NIGHT
    // thin before the stars, with the moon's silver on their tops
    float silver = heap.g * (smoothstep(0.0, 0.9, heap.a) * smoothstep(0.30, 0.04, thick) * (0.75 + 0.25 * dot(d, lamp)) + 0.5 * smoothstep(0.2, 1.0, facing) + 1.2 * rim * rim);
    cloud = mix(cloud, Middle.rgb * (0.60 + 1.6 * lit * lit) + low * 0.36 + MoonLight.rgb * vec3(0.66, 0.86, 1.16) * (0.28 * silver), night);
    shut = mix(shut, 0.80 * smoothstep(-0.01, 0.11, thick), night);
#ifdef FINE
    shut *= 1.0 - ToSun.w * smoothstep(0.950, 0.996, dot(d, Moon.xyz));        // they melt before the moon
#endif
#endif
#ifdef FINE
    return shut * firm * mix(smoothstep(0.0, 0.07, d.y), smoothstep(0.0, 0.10, d.y) * smoothstep(0.30, 0.15, d.y), smoothstep(0.6, 1.0, closed));        // rain hides their feet, and the ceiling their heads
#else
    return shut * smoothstep(0.0, 0.07, d.y) * (1.0 - closed);
#endif
}

#ifdef FINE
// Where a closed sky ends above the land the day comes in, gold below and blue above; by night the moon's light.
vec3 rift(vec3 d, vec3 low) {
    vec3 gold = mix(vec3(1.55, 1.12, 0.62), vec3(1.60, 0.66, 0.28), evening()), blue = vec3(0.34, 0.62, 1.02);
    float near = 0.5 + 0.5 * dot(normalize(d.xz + 0.0001), normalize(SunAt.xz + 0.0001));
    vec3 day = mix(gold * (0.60 + 0.5 * near), blue, smoothstep(0.02, 0.24 + 0.10 * near, d.y));
    return mix(day, low * 1.6 + vec3(0.02, 0.05, 0.07), ToSun.w);
}

float billows(vec2 u) { return 1.0 - abs(2.0 * texture(Grain, u).r - 1.0); }

// A wide ceiling with bellies, whose ragged rim hangs over the rift.
float closedSky(vec3 d, vec3 low, float drift, out vec3 cloud) {
    vec2 u = d.xz / (d.y + 0.16) * 0.10 + vec2(drift, 0.13), side = normalize(d.xz + 0.0001);
    float wide = texture(Grain, u * 0.8).r, fine = billows(u * 1.9 + 0.3) * 0.6 + billows(u * 4.3 + 0.6) * 0.4, n = wide * 0.6 + fine * 0.4;
    float hangs = d.y - 0.07 - 0.22 * texture(Grain, side * 0.16 + drift).r + 0.24 * (n - 0.5);
    float lit = painted(clamp(0.45 + 3.0 * (wide - 0.5) + 1.2 * (fine - 0.72), 0.0, 1.0));
    vec3 day = rift(d, low);
    cloud = mix(Middle.rgb * vec3(0.34, 0.44, 0.62), Middle.rgb * vec3(1.00, 1.10, 1.26), lit) * Clouds.rgb;
    cloud += day * (0.55 * smoothstep(0.16, 0.0, hangs) * (0.3 + 0.7 * fine));
    return smoothstep(0.0, 0.03, hangs);
}

// Broad shafts of light fall from its rim to the land, behind the heaps; all of them come from the sun, around which they would be thin and hard.
float shafts(vec3 d) {
    vec2 foot = d.xz - SunAt.xz * (d.y / max(SunAt.y, 0.45));
    return smoothstep(0.42, 0.66, textureLod(Grain, normalize(foot + 0.0001) * 0.35 + Clouds.w, 3.0).r) * smoothstep(0.15, 0.65, length(foot)) * smoothstep(0.34, 0.08, d.y) * (1.0 - ToSun.w);
}
#else
float closedSky(vec3 d, vec3 low, float drift, out vec3 cloud) {
    float n = 0.09 + 0.80 * texture(Grain, d.xz / (d.y + 0.12) * 0.085 + vec2(drift, 0.13)).r, thick = n + Weather.x - 1.0;
    float lit = 0.80 - 0.60 * smoothstep(0.05, 0.50, thick);       // the thicker, the darker from below
    // it has bellies, and bright places where the day comes in
    cloud = mix(Middle.rgb * 0.74 + low * 0.20, low * 0.58 + SunAloft.rgb * 0.20 + Middle.rgb * 0.30, lit) * Clouds.rgb * (0.76 + 0.34 * lit)
        * mix(vec3(3.9, 3.4, 2.7), vec3(0.9), smoothstep(0.32, 0.60, n)) * (0.90 + 0.6 * d.y);
    return smoothstep(0.0, 0.11, thick) * 0.90 * smoothstep(0.015, 0.16, d.y);
}
#endif

// Lightning shines through clouds, and the sun a little.
vec3 through(vec3 cloud, vec3 d, float sun) {
    cloud += (cloud + 0.02) * vec3(0.85, 0.95, 1.2) * (Flash.w * (0.25 + 1.8 * pow(max(dot(d, Flash.xyz), 0.0), 9.0)));
    return cloud + Glow.rgb * Clouds.rgb * (0.6 * sun);
}

void main() {
    vec2 q = uv * 2.0 - 1.0;
    vec3 d = normalize(Right.xyz * q.x + Up.xyz * q.y + Ahead.xyz), c = sky(d);
    float s = max(dot(d, SunAt.xyz), 0.0), open = 1.0;
    vec3 disc = SunAloft.rgb * (smoothstep(0.99975, 0.99984, s) * 6.0 * Right.w) * (1.0 - ToSun.w);
#ifdef NIGHT
    float m = max(dot(d, Moon.xyz), 0.0), halo = pow(m, 30.0), ring = halo * halo * halo * halo;
    ring *= ring;
    vec2 face = vec2(dot(d, normalize(cross(Moon.xyz, vec3(0.0, 1.0, 0.01)))), d.y - Moon.y) * 11.0;
    disc += MoonLight.rgb * (mix(0.3, 1.0, ToSun.w) * smoothstep(0.99940, 0.99952, m) * mix(0.62, 0.20, smoothstep(0.42, 0.60, texture(Grain, face * 0.9 + 0.2).r)) + 0.035 * halo + 0.12 * ring + 0.20 * ring * ring * ring * ring * ring * ring);
    disc += stars(d);
#endif
    if (d.y > 0.0) {
        vec3 low = horizon(d), cloud = vec3(0.0);
        float drift = Clouds.w, sun = s * s * s * s;
#if defined(FINE) && !defined(CLOSED)
        const float closed = 0.0;
#else
        float closed = overcast();
#endif
        c += low * (0.45 * evening() * (1.0 - closed) * exp2(-16.0 * d.y));        // the day's last glow lies behind the peaks
#ifdef FINE
        c = mix(vec3(grey(c)), c, 1.0 + 3.4 * clamp(Weather.x - 0.44, 0.0, 0.12) * (1.0 - evening()) * (1.0 - ToSun.w));       // between many clouds it is as blue as between few
        // thin streaks far above
        vec2 over = d.xz / (d.y + 0.30);
        vec2 drawn = over * vec2(0.15, 0.30) + texture(Grain, over * 0.11).r * 0.2 + drift * 0.5;
        float high = smoothstep(0.50, 0.86, texture(Grain, drawn).r * 0.74 + texture(Grain, drawn * vec2(2.3, 4.3)).r * 0.26 + 0.6 * Weather.w - 0.2);
        c = mix(c, (low * 0.9 + SunAloft.rgb * 0.30) * High.rgb, high * mix(0.34, 0.26, ToSun.w) * smoothstep(0.03, 0.25, d.y));
        float clear = closed * (1.0 - Horizon.w);
        sun *= (1.0 - 0.8 * clear) * (1.0 - 0.8 * afterSunset());
        c = mix(c, rift(d, low), clear);
#endif
        if (closed > 0.0) {
            float covers = closedSky(d, low, drift, cloud) * closed;
            c = mix(c, through(cloud, d, sun), covers);
            open = 1.0 - covers;
#ifdef FINE
            c += rift(d, low) * (0.35 * clear * open * shafts(d));
#endif
        }
#ifndef FINE
        if (closed < 1.0)
#endif
        {
            float covers = heaps(d, low, drift, closed, cloud);
            c = mix(c, through(cloud, d, sun), covers);
            open *= 1.0 - covers;
        }
    }
    Colour = vec4(SHOW(c + disc * open).rgb, Up.w);
}

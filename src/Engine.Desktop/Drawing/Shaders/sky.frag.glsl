#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Grain, Heaps, Deck;

// 1 while the sun is low or has just set.
float evening() { return clamp(1.5 - 4.0 * SunAt.y, 0.0, 1.0) * (1.0 - ToSun.w); }

// 0 between few clouds.
float many() { return clamp(Weather.x - 0.44, 0.0, 0.12); }

// 1 right above the sun, 0 behind one's back.
float sunward(vec3 d) { return 0.5 + 0.5 * dot(normalize(d.xz + 0.0001), normalize(SunAt.xz + 0.0001)); }

#ifdef FINE
// As with a broad brush: three tones, softly joined.
float painted(float light) { return mix(light, 0.5 * (smoothstep(0.12, 0.38, light) + smoothstep(0.58, 0.84, light)), 0.6); }
#endif

// 1 once the sun has set: it still shines on clouds from below.
float afterSunset() { return smoothstep(0.10, -0.06, SunAt.y) * smoothstep(1.0, 0.85, ToSun.w); }

#include sky.closed.glsl
#include sky.heaps.glsl
#ifdef NIGHT
#include sky.stars.glsl
#endif

// Lightning shines through clouds, and the sun a little.
vec3 through(vec3 cloud, vec3 d, float sun) {
    cloud += (cloud + 0.02) * vec3(0.85, 0.95, 1.2) * (Flash.w * (0.25 + 1.8 * pow(max(dot(d, Flash.xyz), 0.0), 9.0)));
    return cloud + Glow.rgb * Clouds.rgb * (0.6 * sun);
}

#ifdef FINE
// Thin streaks far above.
vec3 streaked(vec3 c, vec3 d, vec3 low) {
    vec2 over = d.xz / (d.y + 0.30), drawn = over * vec2(0.15, 0.30) + texture(Grain, over * 0.11).r * 0.2 + Clouds.w * 0.5;
    float high = smoothstep(0.50, 0.86, texture(Grain, drawn).r * 0.74 + texture(Grain, drawn * vec2(2.3, 4.3)).r * 0.26 + 0.6 * Weather.w - 0.2);
    return mix(c, (low * 0.9 + SunAloft.rgb * 0.30) * High.rgb, high * mix(0.34, 0.26, ToSun.w) * smoothstep(0.03, 0.25, d.y));
}
#endif

// Clouds before the sky. Open: how much of what shines behind them one sees.
vec3 clouded(vec3 c, vec3 d, float sun, out float open) {
    vec3 low = horizon(d), cloud = vec3(0.0);
    open = 1.0;
#if defined(FINE) && !defined(CLOSED)
    const float closed = 0.0;
#else
    float closed = overcast();
#endif
    c += low * (0.45 * evening() * (1.0 - closed) * exp2(-16.0 * d.y));        // the day's last glow lies behind the peaks
#ifdef FINE
    c = mix(vec3(grey(c)), c, 1.0 + 3.4 * many() * (1.0 - evening()) * (1.0 - ToSun.w));       // between many clouds it is as blue as between few
    c = streaked(c, d, low);
    sun *= (1.0 - 0.8 * closed * (1.0 - Horizon.w)) * (1.0 - 0.8 * afterSunset());
    float enough = min(Weather.x, 0.56 - 0.10 * closed);        // before a closed sky only the great ones stay
#ifdef CLOSED
    if (closed > 0.0) {
        vec3 day = rift(d, low);
        c = mix(c, day * (1.0 + 0.35 * shafts(d)), closed * (1.0 - Horizon.w));
        float deck = heaps(heapAt(Deck, d, mix(1.3, 0.4, closed)), d, low, closed, cloud);
        c = mix(c, through(cloud, d, sun), deck);
        open = 1.0 - deck;
    }
#endif
#else
    float enough = Weather.x;
    if (closed > 0.0) {
        c = mix(c, between(d), closed * (1.0 - Horizon.w) * (1.0 - ToSun.w));
        float covers = closedSky(d, low, Clouds.w, cloud) * closed;
        c = mix(c, through(cloud, d, sun), covers);
        open = 1.0 - covers;
    }
    if (closed == 1.0) return c;
#endif
    float covers = heaps(heapAt(Heaps, d, 1.025 - 1.5 * enough), d, low, closed, cloud);
    open *= 1.0 - covers;
    return mix(c, through(cloud, d, sun), covers);
}

void main() {
    vec2 q = uv * 2.0 - 1.0;
    vec3 d = normalize(Right.xyz * q.x + Up.xyz * q.y + Ahead.xyz), c = sky(d);
    float s = max(dot(d, SunAt.xyz), 0.0), open = 1.0;
    vec3 shining = SunAloft.rgb * (smoothstep(0.99975, 0.99984, s) * 6.0 * Right.w * (1.0 - ToSun.w));
#ifdef NIGHT
    shining += moon(d) + stars(d);
#endif
    if (d.y > 0.0) c = clouded(c, d, s * s * s * s, open);
    Colour = vec4(SHOW(c + shining * open).rgb, Up.w);
}

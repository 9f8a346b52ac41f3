#include frame.glsl
centroid in vec3 vShore, vAt;           // how near a lake's bank is; surf, a half where the beach begins; how shallow the sea is
in vec2 vOn;
out vec4 Colour;
uniform sampler2D Grain;
uniform int ManyLamps;
uniform vec4 Lamps[16];     // each: where it is, and how strong; its colour

#ifdef FINE
uniform sampler2D Last;

// Waves that throw sun or moon back, so many metres wide: from afar one only sees the large ones.
float sparks(float wide, float few) {
    vec2 on = vOn / (96.0 * wide), drift = Eye.w * vec2(0.5, -0.35) / (96.0 * sqrt(wide));
    return 1.4 * smoothstep(few - 0.06, few + 0.40, textureLod(Grain, on + drift, 0.0).g + textureLod(Grain, on.yx * 1.3 - drift, 0.0).g);
}

// The moon lays a road of silver, the sun one of gold: narrow at the horizon, broad before the eye. Aside of it, water
// glitters where clouds let their light through.
vec3 glitter(vec3 v, float d, float wind, float lane, float calm) {
    vec2 lamp = normalize(mix(SunAt.xz, Moon.xz, ToSun.w)), way = normalize(v.xz);
    float steep = max(-v.y, 0.004), ahead = max(dot(way, lamp), 0.0), aside = (way.x * lamp.y - way.y * lamp.x) / (0.12 + 0.9 * steep), road = 1.0 / (1.0 + aside * aside);
    road *= road * smoothstep(0.0, 0.3, ahead);
    float pool = max(smoothstep(0.42, 0.70, texture(Grain, vOn * 0.0009 + vec2(0.17, 0.43) + Eye.w * 0.0002).r), calm * mix(0.08, 0.40, wind)) * (0.65 + 0.35 * ahead);
    float path = max(road, pool * smoothstep(0.55, 0.90, lane)), few = mix(1.46, mix(1.30, 1.14, ToSun.w), path);
    float level = log2(max(1.6 * d * Ahead.w / mix(steep, sqrt(steep), ToSun.w), 0.2)), wide = exp2(floor(level));
    vec3 silver = MoonLight.rgb * High.w, gold = Sun.rgb * (0.5 - 0.5 * ToSun.w);
    vec3 all = (silver + gold) * ((0.10 + 1.6 * path * path) * (0.4 + wind) * mix(sparks(wide, few), sparks(2.0 * wide, few), fract(level)))
        + silver * vec3(0.70, 0.92, 1.12) * (max(0.22 * road, 0.16 * pool) * (0.5 + 0.6 * lane));
    return all * smoothstep(0.55, 0.12, steep);             // from a bridge it would be confetti
}

// What water mirrors, as the last picture had it: boats and trees on its shore, behind them woods, peaks and clouds as if they
// were endlessly far. w: how sure that is. Near: whether it is one of the first.
vec4 mirrored(vec3 way, float ripples, out float near) {
    vec4 from = Behind * vec4(vAt, 1.0), along = Behind * vec4(way, 0.0);
    vec2 u = along.xy / along.w * 0.5 + 0.5;
    u.x = clamp(u.x, 0.002, 0.998);             // what stands beside the picture looks like its edge
    float sure = smoothstep(1.0, 0.92, u.y) * step(0.0, along.w);
    near = 0.0;
    vec3 seen = 0.5 * (textureLod(Last, u + vec2(0.0, 0.002), 0.0).rgb + textureLod(Last, u - vec2(0.0, 0.002), 0.0).rgb);
#ifdef HDR
    for (float t = 1.5 + 2.0 * ripples; t < 120.0; t *= 1.5) {
        vec4 q = from + t * along;
        vec4 one = textureLod(Last, q.xy / q.w * 0.5 + 0.5, 0.0);
        float behind = q.w - one.a * one.a * 400.0;
        if (one.a > 0.0 && behind > 0.3 && behind < 1.5 + 0.6 * t) {
            near = smoothstep(120.0, 50.0, t);
            seen = mix(seen, one.rgb, near);
            break;
        }
    }
#else
    seen = untoned(seen);
#endif
    return vec4(seen, max(sure, near));
}
#endif

void main() {
    vec3 v = vAt - Eye.xyz;
    float d = length(v), t = Eye.w;
    v /= d;
    vec2 e = vec2(0.004, 0.0), q = vOn * 0.055 + t * vec2(0.004, 0.002), r = vOn * 0.017 - t * vec2(0.002, 0.001);
    vec2 slope = vec2(texture(Grain, q + e.xy).r - texture(Grain, q - e.xy).r, texture(Grain, q + e.yx).r - texture(Grain, q - e.yx).r)
        + 0.8 * vec2(texture(Grain, r + e.xy).r - texture(Grain, r - e.xy).r, texture(Grain, r + e.yx).r - texture(Grain, r - e.yx).r);
    float wind = smoothstep(0.38, 0.62, texture(Grain, vOn * 0.0011 + t * 0.0004).r * 0.65 + texture(Grain, vOn * 0.0047 - t * 0.0007).r * 0.35); // gusts roughen it in patches
    slope *= (0.30 + 0.45 * wind) / (1.0 + d * 0.004);
    vec3 n = normalize(vec3(slope.x, 1.0, slope.y)), m = reflect(v, n);
    float bare = 1.0 - max(-dot(v, n), 0.0), share = 0.04 + 0.96 * bare * bare * bare * bare, towards = max(dot(m, ToSun.w > 0.9 ? Moon.xyz : ToSun.xyz), 0.0);
    vec3 trees = vec3(0.030, 0.055, 0.034) * (Sky.rgb + Sun.rgb * 0.25) * 2.2;
    vec3 above = mix(trees, sky(normalize(m + vec3(0.0, 0.28, 0.0))), smoothstep(0.035, 0.20, m.y + (texture(Grain, vOn * 0.009).r - 0.5) * 0.10 + 0.25 * smoothstep(150.0, 800.0, d))); // out at sea no shore is near; waves show more of the sky above than of its rim
    vec3 light = Sky.rgb + afterglow(vec3(0.0, 1.0, 0.0));
    float bank = min(vShore.r / 0.22, 1.0) * step(vShore.g, 0.002), beach = vShore.g;
    vec3 deep = mix(vec3(0.030, 0.098, 0.118), vec3(0.046, 0.150, 0.152), wind) * (Sky.rgb * 1.6 + Sun.rgb * 0.35);
#ifdef FINE
    float lane = texture(Grain, vOn * 0.0105 + t * vec2(0.0012, -0.0008)).r + 0.6 * texture(Grain, vOn * 0.037 - t * vec2(0.0020, 0.0014)).r;       // ripples lie in lanes
    float low = late() * smoothstep(0.30, 0.10, SunAt.y), calm = smoothstep(0.0, 0.15, bank);
    above = mix(above, sky(normalize(m * vec3(1.0, 0.35, 1.0))) * vec3(0.84, 0.79, 0.90), 0.8 * low);        // in the evening water is as rosy as the sky over its shore
    above = mix(above, Zenith.rgb * 1.2, 0.6 * (1.0 - ToSun.w) * (1.0 - late()));
    share = mix(share, 1.0, 0.44 * low);
    if (Many.w > 0.0) {
        float near, aside = 1.6 * (lane - 0.8);
        vec4 beyond = mirrored(normalize(vec3(v.x, abs(v.y) * (clamp(8.0 * abs(v.y), 0.3, 1.0) + aside), v.z)), lane, near);
        float ship = near * (1.0 - calm) * (0.9 - 0.35 * wind) * smoothstep(0.35, -0.15, aside);       // the sea shows only what stands right on it, in broken pieces
        above = mix(above, beyond.rgb * 0.85, ship);
        share = mix(share, 1.0, 0.8 * ship);
        above = mix(above, beyond.rgb * mix(vec3(0.70, 0.76, 0.92), vec3(1.05, 0.96, 1.02), low), beyond.a * calm * (1.0 - 0.35 * low));     // dark woods leave the evening's glow on it
        share = mix(share, 1.0, 0.6 * calm * (1.0 - low));
        above *= tint(vec3(0.40, 0.42, 0.56), low * smoothstep(0.45, 0.95, bank + 0.5 * (lane - 0.8)));         // only its middle glows: its banks are dark with woods
    }
    deep = mix(deep, vec3(0.05, 0.36, 0.33) * (Sky.rgb * (1.3 - 0.5 * ToSun.w) + Sun.rgb * 0.35), vShore.b);       // over pale sand the sea is turquoise
    share *= 1.0 - 0.6 * vShore.b;
#else
    bank *= 1.0 - High.w;
    above = mix(above, trees * vec3(0.50, 0.78, 1.05), 0.85 * smoothstep(0.776, 0.888, bank + 0.49 * (texture(Grain, vOn * 0.016 + t * 0.0007).r - 0.5) + 0.28 * (texture(Grain, vOn * 0.07 - t * 0.002).r - 0.5)));      // lakes mirror the woods on their banks, with a rim that ripples fray
#endif
    vec3 c = mix(deep, above, share) + Sun.rgb * (pow(towards, 900.0) * 2.0 + pow(towards, 60.0) * 0.08) * (1.0 - ToSun.w * 0.6);
#ifdef FINE
    // from above one sees the lit side of each wave, and flashes where the wind ruffles the water
    vec2 wave = vOn * 0.11 + t * vec2(0.030, -0.020);
    c *= 1.0 + clamp((texture(Grain, wave).r - texture(Grain, wave + ToSun.xz * 0.03).r) * 3.0, -0.22, 0.40) * (0.4 + wind) / (1.0 + d * 0.002);
    c *= 1.0 + 0.34 * clamp((lane - 0.8) * 4.0, -1.0, 1.0) * smoothstep(40.0, 160.0, d) * (1.0 - 0.5 * calm);
    float flash = texture(Grain, vOn * 0.31 + t * vec2(0.060, 0.040), -1.0).g + texture(Grain, vOn.yx * 0.23 - t * vec2(0.050, 0.070), -1.0).g, near = towards * towards;
    c += Sun.rgb * (smoothstep(1.16, 1.34, flash) * (0.25 + wind) * (0.15 + near * near) * 1.6 * (1.0 - ToSun.w) * (1.0 - 0.8 * overcast()) / (1.0 + d * 0.003));
    c += glitter(v, d, wind, lane, calm) * (1.0 - 0.7 * overcast() * (1.0 - ToSun.w));
#endif
    for (int i = 0; i < ManyLamps; i++) {
        float p = pow(max(dot(m, normalize(Lamps[2 * i].xyz - vAt)), 0.0), 90.0);
        c += Lamps[2 * i + 1].rgb * Lamps[2 * i].w * (p * p * p * p * p * p * p + 0.16 * p + 0.05 * sqrt(sqrt(p)));
    }
    float fog = max(haze(vAt), smoothstep(400.0, 1400.0, d) - bank);       // the sea ends in its own haze, not in a line
    c = mix(c, light * 0.62, 0.5 * smoothstep(0.955, 0.985, bank + 0.03 * texture(Grain, vOn * 0.09 + t * 0.004).r));       // where they run out, a pale line
    if (beach > 0.02) {                         // waves roll in, and run out on the sand
        float off = (0.5 - beach) * 30.0 + 2.0, uneven = texture(Grain, vOn * 0.021).r * 2.4 + texture(Grain, vOn * 0.11 + t * 0.003).g * 0.5;
        float roll = fract(off * 0.14 + t * 0.09 + uneven), crest = smoothstep(0.10, 0.0, abs(roll - 0.5)) * smoothstep(13.0, 3.0, off);
        float wash = smoothstep(2.6, 0.6, off + 1.6 * sin(t * 0.57 + uneven * 6.0) + texture(Grain, vOn * 0.19).r * 1.5);
        c = mix(c, (light + Sun.rgb * max(ToSun.y, 0.0)) * 0.75, clamp(max(crest, wash) * (0.55 + 0.7 * texture(Grain, vOn * 0.31 + t * 0.01).g), 0.0, 0.9) * (1.0 - 0.5 * ToSun.w));
    }
    Colour = SHOW(mix(c, hazeColour(v), fog));
}

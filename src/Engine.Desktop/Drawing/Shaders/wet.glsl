// Water on roads: what lies in the mirrored direction, looked up in the last picture.
in float vOpen;
uniform sampler2D Last;
uniform bool IsYard;
uniform int ManyLamps;
uniform vec4 Lamps[16];     // each: where it is, and how strong; its colour

vec2 ring(vec2 p, float t) {
    vec2 i = floor(p), f = fract(p) - 0.5;
    float h = fract(sin(dot(i, vec2(12.9898, 78.233))) * 43758.5453), a = fract(t + h);
    vec2 q = f - (vec2(h, fract(h * 17.0)) - 0.5) * 0.45;
    float r = length(q), e = r - a * 0.42;
    return q / max(r, 0.02) * sin(e * 70.0) * smoothstep(0.09, 0.0, abs(e)) * (1.0 - a);
}

// How deep the ground lies there: wheels have worn roads down, and yards have hollows.
float hollow(vec2 on) {
    float x = abs(vWorn.x * 10.0 - 5.0), deep = IsYard ? 0.0 : 0.015 - 0.14 * min(1.0, min(abs(x - 1.0), abs(x - 2.75)) * 1.2);
    return texture(Grain, on * 0.017 + vec2(0.31, 0.62)).r * 0.62 + texture(Grain, on * 0.083 + 0.37).r * 0.38 + deep;
}

// They shrink as they dry.
float puddles(float deep) {
    float low = 0.45 + 0.08 * (1.0 - Water.y);
    return smoothstep(low, low + 0.07, deep) * min(1.0, 5.0 * Water.y) * vOpen;
}

// Lamps draw long streaks over wet asphalt, and stand clearly in puddles.
vec3 streaks(vec3 at, float puddle, float rough) {
    vec3 v = at - Eye.xyz, sum = vec3(0.0);
    float far = length(v.xz);
    vec2 ahead = v.xz / far;
    float rise = -v.y / far + rough * 0.10 * (1.0 - puddle), narrow = mix(260.0, 2600.0, puddle), low = mix(2.2, 160.0, puddle);
#ifdef FINE
    const int MOST = 8;
#else
    const int MOST = 3;
#endif
    for (int i = 0; i < MOST; i++) {
        vec3 to = Lamps[2 * i].xyz - at;
        float away = max(length(to.xz), 0.5), aside = (to.x * ahead.y - to.z * ahead.x) / away, above = to.y / away - rise;
        float w = 1.0 / (1.0 + aside * aside * narrow + above * above * low);
        if (i < ManyLamps && dot(to.xz, ahead) >= 0.0) sum += Lamps[2 * i + 1].rgb * (Lamps[2 * i].w * w * w / (1.0 + 0.006 * away));
    }
    return sum * (mix(0.46 * Water.x * vOpen, 0.85, puddle) * (1.0 - haze(at)));
}

// Root of how far away the last picture is there. A single pixel: without a graphics card a filtered one costs ten times as much.
float distant(vec2 u) {
    ivec2 size = textureSize(Last, 0);
    return texelFetch(Last, clamp(ivec2(u * vec2(size)), ivec2(0), size - 1), 0).a;
}

// Where something is in the last picture. What stands beside that looks like its edge.
vec2 behind(vec4 q) {
    vec2 u = q.xy / q.w * 0.5 + 0.5;
    return vec2(clamp(u.x, 0.002, 0.998), u.y);
}

#ifdef FINE
#include mirror.near.glsl
#else
#include mirror.glsl
#endif

// Bare: 1 where one looks along the road, 0 from right above.
float strength(float bare, float deep, float puddle) {
    float b2 = bare * bare, all = 0.04 + 0.96 * b2 * b2;
    return all * (IsYard ? puddle * 0.7 : mix(film(deep) * Water.x * vOpen, 1.0, puddle));      // from above one sees dark asphalt, ahead a mirror
}

// There is always some cloud in it: blue alone would paint the road.
vec3 overhead(vec3 way) {
    vec3 open = mix(sky(way), horizon(way), 0.5);
    return mix(open, vec3(grey(open)), 0.5);
}

vec4 mirroring(vec3 c) {
    if (vOpen <= 0.0) return SHOW(c);
    float deep = hollow(vOn), puddle = puddles(deep), d = distance(vAt, Eye.xyz);
    vec2 grain = rough() - 0.5;
    vec3 v = (vAt - Eye.xyz) / d, n = surface(v, d, puddle, grain), way = mirrored(v, n);
    float share = strength(1.0 - max(dot(-v, n), 0.0), deep, puddle) * (1.0 - haze(vAt));
    vec4 hit = Many.w > 0.0 ? seen(Behind * vec4(vAt, 1.0), Behind * vec4(way, 0.0), puddle) : vec4(0.0);
    c = mix(c, overhead(way), share * (1.0 - hit.a));
    if (ManyLamps > 0) c += streaks(vAt, pool(deep, puddle), grain.r);
#ifdef HDR
    return SHOW(mix(c, hit.rgb, share * hit.a));
#else
    return vec4(mix(tone(c), hit.rgb, share * hit.a), 1.0);
#endif
}

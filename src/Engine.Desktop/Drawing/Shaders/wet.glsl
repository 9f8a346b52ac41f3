// Water on roads: what lies in the mirrored direction, looked up in the last picture.
in float vOpen;
uniform sampler2D Last;
uniform int ManyLamps;
uniform vec4 Lamps[16];     // each: where it is, and how strong; its colour

vec2 ring(vec2 p, float t) {
    vec2 i = floor(p), f = fract(p) - 0.5;
    float h = fract(sin(dot(i, vec2(12.9898, 78.233))) * 43758.5453), a = fract(t + h);
    vec2 q = f - (vec2(h, fract(h * 17.0)) - 0.5) * 0.45;
    float r = length(q), e = r - a * 0.42;
    return q / max(r, 0.02) * sin(e * 70.0) * smoothstep(0.09, 0.0, abs(e)) * (1.0 - a);
}

// Water stands where wheels have worn the road down, and in a yard's hollows.
float puddles(vec2 on) {
#ifdef YARD
    float deep = 0.0;
#else
    float x = abs(vWorn.x * 10.0 - 5.0), deep = 0.015 - 0.09 * min(1.0, min(abs(x - 1.0), abs(x - 2.75)) * 1.4);
#endif
    return smoothstep(0.470, 0.505, texture(Grain, on * 0.017 + vec2(0.31, 0.62)).r * 0.62 + texture(Grain, on * 0.083 + 0.37).r * 0.38 + deep) * Water.y * vOpen;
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

// The colour of what is mirrored with how sure it is; the open sky there; how strongly the road mirrors.
vec4 mirrored(vec3 at, vec2 on, float puddle, vec2 grain, out vec3 open, out float strength) {
    vec3 v = at - Eye.xyz;
    float d = length(v);
    v /= d;
    vec2 rough = grain * (0.05 * (1.0 - puddle) * min(1.0, 12.0 / d));
#ifdef FINE
    rough *= 0.4;                                           // the edges of what is mirrored would be ragged; its light is drawn out below
    if (puddle > 0.05 && d < 20.0 && Weather.z > 0.0)
        rough += (ring(on * 2.3, Eye.w * 1.7) + ring(on * 3.7 + 5.0, Eye.w * 2.1) * 0.7) * 0.20 * Weather.z * Water.z * smoothstep(20.0, 7.0, d);
    const int STEPS = 15;
    const float FIRST = 0.4, GROW = 1.53;
#else
    const int STEPS = 3;
    const float FIRST = 1.2, GROW = 5.2;
#endif
    vec2 slope = vec2(0.0);
#ifdef FINE
    vec3 flat_ = cross(dFdx(at), dFdy(at));                 // it mirrors along a slope, but lies as if it had no camber
    vec2 ahead = normalize(v.xz);
    slope = ahead * clamp(dot(flat_.xz, ahead) / flat_.y, -0.2, 0.2);
#endif
    vec3 n = normalize(vec3(slope.x + rough.x, 1.0, slope.y + rough.y));
    vec3 r = reflect(v, n);
    r.y = abs(r.y) + 0.004;
    float bare = 1.0 - max(dot(-v, n), 0.0), f2 = bare * bare, f = 0.04 + 0.96 * f2 * f2;
#ifdef YARD
    strength = f * puddle * 0.7;
#else
    strength = f * mix(0.85 * Water.x * vOpen, 1.0, puddle);      // from above one sees dark asphalt, ahead a mirror
#endif
    strength *= 1.0 - haze(at);
    open = mix(sky(r), horizon(r), 0.5);
    open = mix(open, vec3(grey(open)), 0.5);      // there is always some cloud in it: blue alone would paint the road
    if (Many.w < 0.5) return vec4(0.0);
    vec4 start = Behind * vec4(at, 1.0), along = Behind * vec4(r, 0.0);
    vec2 u = vec2(0.0);
    float t = FIRST, s = 0.0;
    bool isFound = false;
    for (int i = 0; i < STEPS; i++) {
        vec4 q = start + t * along;
        if (q.w <= 0.3) break;
        u = q.xy / q.w * 0.5 + 0.5;
        if (u.y < 0.0 || u.y > 1.0) break;
        u.x = clamp(u.x, 0.002, 0.998);             // what stands beside the picture looks like its edge
        s = distant(u);
        if (i == STEPS - 1 && s < 0.02) s = distant(u += vec2(0.035, 0.0));     // a wiper or a pillar stood before it
        float z = s * s * 400.0;
        isFound = s > 0.02 && (q.w > z + 0.15 && q.w < z + 1.5 + t * 1.3 || i == STEPS - 1);
        if (isFound) break;
        t *= GROW;
    }
    // all that follows stands outside: without a graphics card each step would pay for it
    if (!isFound) return vec4(0.0);
#ifdef FINE
    if (s < 0.97) {                                 // the surface lies between the last two steps
        float low = t / GROW, high = t;
        for (int j = 0; j < 3; j++) {
            float m = (low + high) * 0.5;
            vec4 qm = start + m * along;
            vec2 um = qm.xy / qm.w * 0.5 + 0.5;
            um.x = clamp(um.x, 0.002, 0.998);
            float sm = distant(um);
            if (sm > 0.02 && qm.w > sm * sm * 400.0 + 0.05) { high = m; u = um; } else low = m;
        }
    }
#endif
    vec3 seen = texture(Last, u).rgb;
#ifdef FINE
    float smear = 0.012 * (1.0 - puddle);           // bare asphalt draws all lights out
    vec4 sum = vec4(seen, 1.0);
    for (int j = -2; j <= 2; j++) {
        vec4 one = texture(Last, u + vec2(0.0, smear * (1.4 * float(j) + grain.y)));
        sum += vec4(one.rgb, 1.0) * step(0.02, one.a);
    }
    seen = sum.rgb / sum.a;
#endif
    return vec4(seen, smoothstep(0.0, 0.08, u.y) * smoothstep(1.0, 0.92, u.y));
}

vec4 mirroring(vec3 c) {
    if (vOpen <= 0.0) return SHOW(c);
    vec3 open;
    float k, puddle = puddles(vOn);
    vec2 grain = rough() - 0.5;
    vec4 hit = mirrored(vAt, vOn, puddle, grain, open, k);
    c = mix(c, open, k * (1.0 - hit.a));
    if (ManyLamps > 0) c += streaks(vAt, puddle, grain.r);
#ifdef HDR
    return SHOW(mix(c, hit.rgb, k * hit.a));
#else
    return vec4(mix(tone(c), hit.rgb, k * hit.a), 1.0);
#endif
}

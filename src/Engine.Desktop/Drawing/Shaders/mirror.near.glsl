// What strong computers find in a wet road.

// How strongly it mirrors between puddles: what lies higher dries first, so that no road is one blank sheet.
float film(float deep) { return mix(0.55, 1.0, smoothstep(0.34, 0.47, deep)); }

// How much of a puddle lamps find: in all of one their streaks would break off, and leave black blots.
float pool(float deep, float puddle) { return 0.12 * smoothstep(0.43, 0.53, deep) * puddle; }

// It mirrors as if the road rose evenly from below the eye to there: the slopes of its single pieces would break the picture.
float rise(vec3 v, float d) { return clamp((v.y * d + Many.w) / (length(v.xz) * d), -0.2, 0.2); }

// Which way the water's surface looks.
vec3 surface(vec3 v, float d, float puddle, vec2 grain) {
    vec2 rough = grain * (0.02 * (1.0 - puddle) * min(1.0, 12.0 / d)) - normalize(v.xz) * rise(v, d);
    if (puddle > 0.05 && d < 20.0 && Weather.z > 0.0)
        rough += (ring(vOn * 2.3, Eye.w * 1.7) + ring(vOn * 3.7 + 5.0, Eye.w * 2.1) * 0.7) * 0.20 * Weather.z * Water.z * smoothstep(20.0, 7.0, d);
    return normalize(vec3(rough.x, 1.0, rough.y));
}

vec3 mirrored(vec3 v, vec3 n) {
    vec3 r = reflect(v, n);
    float road = -dot(n.xz, r.xz) / n.y;
    return vec3(r.x, road + abs(r.y - road) + 0.004, r.z);
}

// Wet asphalt draws out what it mirrors, all the more the higher that stands. Only what is so far away counts, as roots.
vec4 drawnOut(vec2 u, float smear, float from, float to) {
    vec4 sum = vec4(0.0);
    for (int i = -2; i <= 2; i++) {
        vec4 one = textureLod(Last, vec2(u.x, clamp(u.y + smear * float(i), 0.002, 0.998)), 0.0);
        sum += vec4(one.rgb, 1.0) * (smoothstep(0.6 * from, from, one.a) * smoothstep(1.3 * to, to, one.a));
    }
    return vec4(sum.rgb / max(sum.a, 0.001), smoothstep(2.0, 4.8, sum.a));       // no edge is hard
}

// Its colour, and how sure that is. From, along: a ray in the last picture.
vec4 seen(vec4 from, vec4 along, float puddle) {
#ifdef CARDLESS
    const float GROW = 1.53;
#else
    const float GROW = 1.25;
#endif
    const float FAR = 154.0;
    float smear = mix(0.016, 0.004, puddle), t = 0.4 * mix(1.0, GROW, scattered(gl_FragCoord.xy)), s = 0.0;       // steps alike would show as stairs
    vec2 u = vec2(0.0);
    bool isFound = false;
    for (; t < 0.7 * FAR; t *= GROW) {
        vec4 q = from + t * along;
        u = behind(q);
        if (q.w <= 0.3 || u.y < 0.0 || u.y > 1.0) break;
        s = distant(u);
        float z = s * s * 400.0;
        isFound = s > 0.02 && q.w > z + 0.15 && q.w < z + 1.5 + t * 1.3;
        if (isFound) break;
    }
    // all that follows stands outside: without a graphics card each step would pay for it
    vec4 near = vec4(0.0);
    if (isFound) {
        float low = t / GROW, high = t;                     // the surface lies between the last two steps
        for (int i = 0; i < 3; i++) {
            float middle = (low + high) * 0.5;
            vec4 q = from + middle * along;
            vec2 at = behind(q);
            float there = distant(at);
            if (there > 0.02 && q.w > there * there * 400.0 + 0.05) { high = middle; u = at; s = there; } else low = middle;
        }
        near = drawnOut(u, smear * min(0.3 + 0.1 * t, 1.0), 0.8 * s, 1.2 * s);
        near.a *= smoothstep(0.0, 0.08, u.y) * smoothstep(1.0, 0.85, u.y);
        if (near.a > 0.99) return near;
    }
    vec4 q = from + FAR * along;
    u = behind(q);
    vec4 far = q.w > 0.3 ? drawnOut(u, smear, 0.4, 100.0) : vec4(0.0);
    far.a *= smoothstep(1.25, 0.8, u.y);
    float all = mix(far.a, 1.0, near.a);
    return vec4(mix(far.rgb * far.a, near.rgb, near.a) / max(all, 0.001), all);
}

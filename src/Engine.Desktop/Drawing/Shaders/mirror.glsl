// What weak computers find in a wet road.
float film(float deep) { return mix(0.42, 0.75, smoothstep(0.30, 0.47, deep)); }
float pool(float deep, float puddle) { return puddle; }

// Which way the water's surface looks.
vec3 surface(vec3 v, float d, float puddle, vec2 grain) {
    vec2 rough = grain * (0.05 * (1.0 - puddle) * min(1.0, 12.0 / d));
    return normalize(vec3(rough.x, 1.0, rough.y));
}

vec3 mirrored(vec3 v, vec3 n) {
    vec3 r = reflect(v, n);
    return vec3(r.x, abs(r.y) + 0.004, r.z);
}

// Wet asphalt draws out what it mirrors, puddles show it clearly.
vec3 drawnOut(vec2 u, float puddle) {
    ivec2 size = textureSize(Last, 0), at = ivec2(u * vec2(size));
    int apart = int(mix(0.011, 0.0, puddle) * float(size.y));
    vec3 sum = vec3(0.0);
    for (int i = -2; i <= 2; i++) sum += texelFetch(Last, clamp(at + ivec2(0, i * apart), ivec2(0), size - 1), 0).rgb;
    return sum * 0.2;
}

// Its colour, and how sure that is. From, along: a ray in the last picture.
vec4 seen(vec4 from, vec4 along, float puddle) {
    vec2 u = vec2(0.0);
    float t = 1.2;
    bool isFound = false;
    for (int i = 0; i < 3; i++) {
        vec4 q = from + t * along;
        if (q.w <= 0.3) break;
        u = behind(q);
        if (u.y < 0.0 || u.y > 1.0) break;
        float s = distant(u);
        if (i == 2 && s < 0.02) s = distant(u += vec2(0.035, 0.0));     // a wiper or a pillar stood before it
        float z = s * s * 400.0;
        isFound = s > 0.02 && (q.w > z + 0.15 && q.w < z + 1.5 + t * 1.3 || i == 2);
        if (isFound) break;
        t *= 5.2;
    }
    // outside: without a graphics card each step would pay for it
    return isFound ? vec4(drawnOut(u, puddle), smoothstep(0.0, 0.08, u.y) * smoothstep(1.0, 0.92, u.y)) : vec4(0.0);
}

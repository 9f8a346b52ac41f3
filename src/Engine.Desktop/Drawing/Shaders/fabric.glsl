// What things are made of, from close by: see Fabric and Leafage. On: where on the surface, in metres; what it is; how much of it one sees.
uniform sampler2D Leaves;

#ifdef WALLED
// Rows of something so wide: 0 at its start, 1 at its end; too narrow to be seen, a half.
float row(float at, float wide) {
    float seen = 1.0 - smoothstep(0.25, 0.60, fwidth(at) / wide);
    return mix(0.5, fract(at / wide), seen);
}
#endif

vec3 fabric(vec3 c, vec4 on) {
#ifdef WALLED
    if (on.z < 13.5 || on.z > 17.5 && on.z < 21.5)
#endif
    {
        if (on.z < 1.5) return c * (0.45 + 1.00 * texture(Grain, on.xy).g);
        vec3 leaf = texture(Leaves, on.xy).rgb;
        if (on.z > 20.5) return c * (0.60 + 0.90 * leaf.b);
        if (leaf.r < 0.45) discard;
        return c * (0.36 + 1.30 * leaf.g);
    }
#ifdef WALLED
    float grit = texture(Grain, on.xy * 0.21).g, cloud = texture(Grain, on.xy * 0.055).r;
    vec3 k;
    if (on.z > 21.5) k = vec3(0.36 + 1.40 * texture(Leaves, on.xy, -0.7).a);
    else if (on.z < 15.1) {                                 // rolled tiles: round across, and each course throws its shade on the next
        float roll = on.x / 0.34, wave = cos(6.283 * roll) * smoothstep(0.50, 0.20, fwidth(roll)), down = row(on.y + 0.05 * wave, 0.46);
        k = vec3((0.70 + 0.38 * smoothstep(1.0, 0.72, down)) * (0.98 + 0.16 * wave) * (0.80 + 0.30 * cloud + 0.20 * grit));
    }
    else if (on.z < 15.5) {                                 // blocks, no two of one tone
        float course = floor(on.y / 0.46), across = on.x + 0.18 * mod(course, 2.0), one = fract(floor(across / 0.36) * 0.41 + course * 0.73);
        vec2 joint = vec2(row(across, 0.36), row(on.y, 0.46));
        k = vec3((0.66 + 0.34 * smoothstep(0.0, 0.10, joint.x)) * (0.66 + 0.34 * smoothstep(0.0, 0.12, joint.y)) * (0.90 + 0.20 * one * smoothstep(0.6, 0.2, fwidth(across) / 0.36)) * (0.86 + 0.26 * cloud + 0.14 * grit));
    }
    else if (on.z < 16.5) k = mix(vec3(0.84, 0.80, 0.76), vec3(1.06), smoothstep(0.30, 0.62, cloud)) * (0.92 + 0.16 * grit);
    else k = vec3((0.70 + 0.32 * smoothstep(0.0, 0.14, row(on.x, 0.19))) * (0.82 + 0.36 * texture(Grain, on.xy * vec2(0.9, 0.06)).g));
    return c * mix(vec3(1.0), k, on.w);
#endif
}

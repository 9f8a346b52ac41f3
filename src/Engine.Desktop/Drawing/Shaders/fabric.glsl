// What things are made of, from close by: see Fabric and Leafage. On: where on the surface, in metres; what it is; how much of it one sees.
uniform sampler2D Leaves;

#ifdef FINE
// Rows of something so wide: 0 at its start, 1 at its end; too narrow to be seen, a half.
float row(float at, float wide) {
    float seen = 1.0 - smoothstep(0.25, 0.60, fwidth(at) / wide);
    return mix(0.5, fract(at / wide), seen);
}

// Joints split each bed into blocks, each with a tint of its own.
float blocks(vec2 on, float uneven) {
    float up = on.y * 0.42 + on.x * 0.03 + 1.5 * uneven, bed = floor(up), along = on.x * (0.14 + 0.10 * fract(bed * 0.618)) + bed * 0.37 + 1.2 * uneven;
    float tint = fract(sin(floor(along) * 12.99 + bed * 78.23) * 4375.85), joint = smoothstep(0.0, 0.05, fract(along)) * smoothstep(0.0, 0.10, fract(up));
    float seen = 1.0 - smoothstep(0.02, 0.10, max(fwidth(on.y) * 0.42, fwidth(on.x) * 0.2));      // from afar they would be bricks
    return mix(1.0, (0.95 + 0.09 * tint) * (0.90 + 0.10 * joint), seen);
}

vec3 rock(vec2 on, float grit) {
    float cloud = texture(Grain, on * vec2(0.017, 0.026)).r, rough = texture(Grain, on * vec2(0.075, 0.050)).r;
    float bed = texture(Grain, vec2(0.37, on.y * 0.045 + cloud * 0.06)).g;         // beds run on over all faces
    float crack = abs(texture(Grain, on * vec2(0.034, 0.012) + 0.4).r - 0.5) + 0.5 * max(cloud - 0.34, 0.0);       // they end somewhere
    float course = (on.y + on.x * 0.10) * 0.55 + 2.2 * cloud + 0.5 * rough, ledge = 1.0 - smoothstep(0.25, 0.60, fwidth(course));       // each course juts out over the one below it
    float step = mix(1.0, 0.92 + 0.10 * smoothstep(0.0, 0.16, fract(course)) - 0.03 * fract(course), ledge * smoothstep(0.42, 0.52, cloud));
    return blocks(on, cloud + 0.4 * rough) * step * (0.52 + 0.24 * cloud + 0.34 * rough + 0.32 * bed + 0.30 * grit) * mix(vec3(0.94, 0.94, 0.95), vec3(1.0), smoothstep(0.0, 0.022, crack))
        * mix(vec3(0.98, 0.99, 1.00), vec3(1.07, 1.00, 0.91), smoothstep(0.44, 0.56, texture(Grain, vec2(0.71, on.y * 0.013 + cloud * 0.01)).r));       // some beds hold iron
}

#endif

vec3 fabric(vec3 c, vec4 on) {
    if (on.z < 13.5 || on.z > 17.5 && on.z < 21.5) {
        if (on.z < 1.5) return c * (0.45 + 1.00 * texture(Grain, on.xy).g);
        vec3 leaf = texture(Leaves, on.xy).rgb;
        if (on.z > 20.5) return c * (0.60 + 0.90 * leaf.b);
        if (leaf.r < 0.45) discard;
        return c * (0.36 + 1.30 * leaf.g);
    }
#ifdef FINE
    float grit = texture(Grain, on.xy * 0.21).g, cloud = texture(Grain, on.xy * 0.055).r;
    vec3 k;
    if (on.z > 21.5) k = vec3(0.36 + 1.40 * texture(Leaves, on.xy, -0.7).a);
    else if (on.z < 14.5) k = rock(on.xy, grit);
    else if (on.z < 15.5) {
        float down = row(on.y, 0.34), course = floor(on.y / 0.34), across = row(on.x + 0.13 * mod(course, 2.0), 0.26);
        k = vec3((0.72 + 0.34 * smoothstep(0.0, 0.30, down)) * (0.80 + 0.20 * smoothstep(0.0, 0.16, across)) * (0.80 + 0.30 * cloud + 0.20 * grit));
    }
    else if (on.z < 16.5) k = mix(vec3(0.84, 0.80, 0.76), vec3(1.06), smoothstep(0.30, 0.62, cloud)) * (0.92 + 0.16 * grit);
    else k = vec3((0.70 + 0.32 * smoothstep(0.0, 0.14, row(on.x, 0.19))) * (0.82 + 0.36 * texture(Grain, on.xy * vec2(0.9, 0.06)).g));
    c *= mix(vec3(1.0), k, on.w);
#endif
    return c;
}

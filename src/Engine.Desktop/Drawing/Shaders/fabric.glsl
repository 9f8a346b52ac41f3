// What things are made of, from close by: see Fabric and Leafage. On: where on the surface, in metres; what it is; how much of it one sees.
uniform sampler2D Leaves;

#ifdef FINE
// Rows of something so wide: 0 at its start, 1 at its end; too narrow to be seen, a half.
float row(float at, float wide) {
    float seen = 1.0 - smoothstep(0.25, 0.60, fwidth(at) / wide);
    return mix(0.5, fract(at / wide), seen);
}

in float vDeep;                         // rock is hewn out of solid ground: its fabric is found by place

uniform sampler2D Hewn;                 // see HewnRock

// Grey rock is of several stones, in beds that lean, with dark streaks where water runs down. Kind: see HewnRock.
vec3 stones(vec2 on, float kind) {
    float bed = texture(Grain, vec2(on.x * 0.002, on.y * 0.021 + on.x * 0.003)).r, run = texture(Grain, vec2(on.x * 0.08, on.y * 0.014)).r;
    vec3 c = mix(vec3(0.84, 0.93, 1.08), vec3(1.16, 1.01, 0.80), smoothstep(0.30, 0.70, kind));
    c *= mix(vec3(1.0), vec3(1.06, 0.88, 0.74), smoothstep(0.72, 0.86, kind));              // iron
    c *= mix(vec3(0.74, 0.78, 0.88), vec3(1.12, 1.10, 1.04), smoothstep(0.42, 0.56, bed));
    return c * mix(vec3(1.0), vec3(0.78, 0.78, 0.80), smoothstep(0.55, 0.63, run));
}

// What a rock's face is hewn into: blocks, or beds where it is red, and from afar only the largest of them. Light: where on the face it
// comes from; takes: how much of the sky and of the sun its small faces do.
vec3 rock(vec2 on, vec2 light, float red, float away, out vec2 takes) {
    bool isBedded = red > 0.5;
    vec2 at = isBedded ? vec2(on.y / 8.0, on.x / 19.0) : on / 13.0;
    vec4 small = texture(Hewn, at, -0.5) - 0.5, broad = texture(Hewn, at * 0.31 + 0.4, -0.5) - 0.5;
    if (isBedded) {
        small.rg = small.gr;
        broad.rg = broad.gr;
    }
    float close = mix(0.35, 1.0, smoothstep(90.0, 25.0, away)), tone = small.b * close + 0.5 * broad.b;
    vec2 lean = 2.0 * (small.rg * close + 0.8 * broad.rg);
    if (!isBedded) {                    // right beside the road one sees what the blocks have split into
        vec3 split = (texture(Hewn, at * 3.7 + 0.2).rgb - 0.5) * smoothstep(34.0, 12.0, away);
        tone += 0.6 * split.b;
        lean += 0.9 * split.rg;
    }
    float lit = dot(lean, light), night = High.w * ToSun.w, worn = max(tone - 0.10, 0.0);
    takes = vec2(1.0 + (0.6 + 0.3 * night) * clamp(lit, -1.0, 1.0), clamp(1.0 + 1.5 * lit + 6.0 * worn, 0.2, 2.1));
    float moss = (1.0 - red) * (1.0 - night) * smoothstep(0.16, 0.50, lean.y) * smoothstep(0.50, 0.58, texture(Grain, on * 0.017).r);
    vec3 warm = 1.0 + vec3(0.20, 0.03, -0.20) * (clamp(lit, -0.5, 0.5) * (1.0 - night));       // towards the sun, and cool away from it
    if (!isBedded) warm *= mix(stones(on, 0.5 + 0.6 * small.a * close + 0.5 * broad.a), vec3(1.0), 0.5 * night);
    return warm * mix(vec3(1.0), vec3(0.80, 0.87, 0.62), moss) * (1.05 + (1.7 + 0.8 * night) * tone);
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

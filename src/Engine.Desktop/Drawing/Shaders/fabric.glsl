// What things are made of, from close by: see Fabric and Leafage. On: where on the surface, in metres; what it is; how much of it one sees.
uniform sampler2D Leaves;

#ifdef FINE
// Rows of something so wide: 0 at its start, 1 at its end; too narrow to be seen, a half.
float row(float at, float wide) {
    float seen = 1.0 - smoothstep(0.25, 0.60, fwidth(at) / wide);
    return mix(0.5, fract(at / wide), seen);
}

in float vDeep;                         // rock is hewn out of solid ground: its fabric is found by place

float bulges(vec2 on) { return 1.5 * texture(Grain, on * vec2(0.017, 0.023)).r + 0.9 * texture(Grain, on * vec2(0.061, 0.083) + 0.3).r; }

// What weather made of a rock's face. Light: where on the face it comes from; takes: how much of the sky and of the sun its small faces do.
vec3 rock(vec2 on, vec2 light, float red, out vec2 takes) {
    float cloud = texture(Grain, on * vec2(0.017, 0.023)).r, rough = texture(Grain, on * vec2(0.061, 0.083) + 0.3).r;
    vec2 fine = texture(Grain, on * 0.19).rg;
    float run = texture(Grain, on * vec2(0.047, 0.0052) + 0.7).r, joint = abs(texture(Grain, on * vec2(0.031, 0.009) + 0.4).r - 0.5);
    float bed = on.y * 0.36 + 1.9 * texture(Grain, vec2(0.37, on.y * 0.021)).r + 1.3 * cloud, up = 2.0 * fract(bed) - 1.0, round = up * up * up;
    float open = smoothstep(0.28, 0.06, fwidth(bed)) * smoothstep(0.40, 0.58, 0.5 * (rough + run)) * mix(0.3, 1.0, red);
    float crack = smoothstep(0.026, 0.0, joint) * smoothstep(0.38, 0.54, cloud) * mix(0.8, 1.0, red);
    crack = max(crack, (1.0 - red) * smoothstep(0.013, 0.0, abs(rough - 0.5)) * smoothstep(0.44, 0.54, cloud));
    float lean = (1.5 * cloud + 0.9 * rough - bulges(on + 0.22 * light)) * 4.5 + 6.0 * (fine.r - texture(Grain, (on + 0.07 * light) * 0.19).r) + 1.1 * round * open * light.y;
    takes = vec2(1.0 + (0.55 + 0.40 * High.w * ToSun.w) * clamp(lean, -1.0, 1.0), clamp(1.0 + 1.3 * lean, 0.15, 1.8));
    vec3 grown = mix(vec3(0.78, 0.86, 0.62), vec3(0.72, 0.62, 0.62), red);        // moss and lichen, or dark varnish that runs down red walls
    grown = mix(grown, vec3(0.86), 0.75 * High.w * ToSun.w);
    return mix(vec3(1.0), grown, smoothstep(0.50, 0.62, run + mix(0.8, 0.25, red) * (rough - 0.5))) * (0.97 + 0.34 * rough + 0.10 * fine.g) * (1.0 - 0.36 * max(round * up * open, crack));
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

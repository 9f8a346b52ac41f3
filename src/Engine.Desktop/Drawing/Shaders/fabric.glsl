// What things are made of, from close by: see Fabric and Leafage. On: where on the surface, in metres; what it is (of leaves each corner
// has a number of its own, and a pixel lies between them); how much of it one sees.
#include woven.glsl
uniform sampler2D Leaves;

#ifdef WALLED
// Rows of something so wide: 0 at its start, 1 at its end; too narrow to be seen, a half. Pixel: how far it is to the next one.
vec2 rows(vec2 at, vec2 wide, vec2 pixel) { return mix(vec2(0.5), fract(at / wide), 1.0 - smoothstep(0.25, 0.60, pixel / wide)); }
#endif

// Without a graphics card all looks at pictures are paid for, whatever a thing is made of: so it chooses where to look, and looks once.
vec3 fabric(vec3 c, vec4 on) {
#ifdef WALLED
    bool isPlant = on.z < Stone - 0.5 || on.z > Tuft - 0.5 && on.z < Crown + 0.5;
    float grit = texture(Grain, on.xy * (isPlant ? vec2(1.0) : on.z > Boards - 0.5 ? vec2(0.9, 0.06) : vec2(0.21))).g;
    vec4 leaf = texture(Leaves, on.xy, isPlant ? 0.0 : -0.7);
    if (isPlant)
#else
    float grit = texture(Grain, on.xy).g;
    vec4 leaf = texture(Leaves, on.xy);
#endif
    {
        if (on.z < Bark + 0.5) return c * (0.45 + 1.00 * grit);
        if (on.z > Crown - 0.5) return c * (0.60 + 0.90 * leaf.b);
        if (leaf.r < 0.45) discard;
        return c * (0.36 + 1.30 * leaf.g);
    }
#ifdef WALLED
    float cloud = texture(Grain, on.xy * 0.055).r;
    bool isTile = on.z < Tiles + 0.1, isBlock = !isTile && on.z < Blocks + 0.2;
    vec2 pixel = fwidth(on.xy);
    float roll = on.x / 0.34, aside = abs(fract(roll) - 0.5) * 2.0, wave = (2.0 * aside * aside * (3.0 - 2.0 * aside) - 1.0) * smoothstep(0.50, 0.20, pixel.x / 0.34);
    float course = floor(on.y / 0.46), across = on.x + (isBlock ? 0.36 * fract(0.5 * course) : 0.0);
    vec2 joint = rows(vec2(across, on.y + (isTile ? 0.05 * wave : 0.0)), vec2(isBlock ? 0.36 : 0.19, 0.46), pixel);
    vec3 k;
    if (on.z > Crop - 0.5) k = vec3(0.36 + 1.40 * leaf.a);
    else if (isTile)                                        // rolled: round across, and each course throws its shade on the next
        k = vec3((0.70 + 0.38 * smoothstep(1.0, 0.72, joint.y)) * (0.98 + 0.16 * wave) * (0.80 + 0.30 * cloud + 0.20 * grit));
    else if (isBlock) {                                     // no two of one tone
        float one = fract(floor(across / 0.36) * 0.41 + course * 0.73);
        k = vec3((0.66 + 0.34 * smoothstep(0.0, 0.10, joint.x)) * (0.66 + 0.34 * smoothstep(0.0, 0.12, joint.y)) * (0.90 + 0.20 * one * smoothstep(0.6, 0.2, pixel.x / 0.36)) * (0.86 + 0.26 * cloud + 0.14 * grit));
    }
    else if (on.z < Plaster + 0.5) k = mix(vec3(0.84, 0.80, 0.76), vec3(1.06), smoothstep(0.30, 0.62, cloud)) * (0.92 + 0.16 * grit);
    else k = vec3((0.70 + 0.32 * smoothstep(0.0, 0.14, joint.x)) * (0.82 + 0.36 * grit));
    return c * tint(k, on.w);
#endif
}

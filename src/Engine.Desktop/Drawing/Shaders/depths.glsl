// The share of the sun at a place in a map of what the sun sees. Each lookup weighs four texels; four of them make it softer, and two nearly as soft.
float sunAround(sampler2DShadow depths, vec3 at, vec2 texel) {
    vec2 o = texel * 0.5;
#ifdef CARDLESS
    return 0.5 * (texture(depths, vec3(at.xy - o, at.z)) + texture(depths, vec3(at.xy + o, at.z)));
#else
    return 0.25 * (texture(depths, vec3(at.xy - o, at.z)) + texture(depths, vec3(at.xy + o, at.z))
        + texture(depths, vec3(at.x - o.x, at.y + o.y, at.z)) + texture(depths, vec3(at.x + o.x, at.y - o.y, at.z)));
#endif
}

#ifndef CARDLESS
// The same for edges many texels wide: eight lookups, two texels apart along each axis, leave no steps between them.
float sunWidely(sampler2DShadow depths, vec3 at, vec2 texel) {
    vec2 o = texel / 3.0;
    float sun = 0.0;
    for (int i = 0; i < 4; i++) {
        vec2 side = vec2(i % 2 == 0 ? o.x : -o.x, i < 2 ? o.y : -o.y);
        sun += texture(depths, vec3(at.xy + side * vec2(1.0, 3.0), at.z)) + texture(depths, vec3(at.xy + side * vec2(3.0, 1.0), at.z));
    }
    return 0.125 * sun;
}
#endif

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

// Maps of what the sun sees, read texel by texel: without a graphics card a filtered lookup costs ten times as much.
float reaches(sampler2D depths, ivec2 at, float z) { return step(z, texelFetch(depths, at, 0).r); }

// The share of the sun at a place between four texels.
float sunAt(sampler2D depths, vec2 at, float z) {
    ivec2 i = ivec2(at - 0.5);
    vec2 f = fract(at - 0.5);
    return mix(mix(reaches(depths, i, z), reaches(depths, i + ivec2(1, 0), z), f.x),
        mix(reaches(depths, i + ivec2(0, 1), z), reaches(depths, i + ivec2(1, 1), z), f.x), f.y);
}

// The same, softer.
float sunAround(sampler2D depths, vec2 at, float z) {
    ivec2 i = ivec2(at);
    vec2 f = fract(at);
    vec3 across = vec3(1.0 - f.x, 1.0, f.x), along = vec3(1.0 - f.y, 1.0, f.y), rows;
    for (int y = 0; y < 3; y++)
        rows[y] = dot(vec3(reaches(depths, i + ivec2(-1, y - 1), z), reaches(depths, i + ivec2(0, y - 1), z), reaches(depths, i + ivec2(1, y - 1), z)), across);
    return dot(rows, along) * 0.25;
}

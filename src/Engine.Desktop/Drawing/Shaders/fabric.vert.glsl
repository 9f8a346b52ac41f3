// Where in the pictures of what things are made of a corner lies: see fabric.glsl and hewn.glsl.
centroid out vec4 vFabric;
#ifdef HEWN
centroid out vec4 vHewn;
#endif

// Place and normal: on the thing itself.
vec4 fabric(int kind, vec3 p, vec3 n) {
    float along = p.x * n.z - p.z * n.x;
#ifdef WALLED
    if (kind >= Stone && kind < Tuft || kind == Masonry) {
        float steep = length(n.xz), seen = smoothstep(0.20, 0.55, steep);
#ifdef HEWN
        if (kind == Stone) {
            vHewn = vec4(p.z, along / max(steep, 0.1), vec2(n.x * n.x - n.z * n.z, 2.0 * n.x * n.z) / max(steep * steep, 0.0001));
            return vec4(p.xy, float(kind), seen);
        }
#endif
        vec2 on = steep < 0.1 ? p.xz : vec2(along, p.y) / steep;
        if (kind == Masonry) return vec4(on * vec2(0.26, 0.48), Blocks, seen);
        if (kind == Tiles && steep > 0.95) return vec4(on * vec2(0.52, 1.35), Blocks, seen);        // upright
        return vec4(on, float(kind), seen);
    }
    if (kind >= Crop) return vec4(p.xz * 0.31, float(kind), 1.0);
#endif
    vec2 on = kind == Bark ? vec2(along * 0.9, p.y * 0.11) : kind == Crown ? n.xz * 1.2 / (1.25 + n.y) : inLeaves(kind);
    return vec4(on, float(kind), 1.0);
}

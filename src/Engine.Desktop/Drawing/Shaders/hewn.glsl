// What faces of rock show from close by.
uniform sampler2D Hewn;                 // see HewnRock
centroid in vec4 vHewn;                 // how deep a place lies, where it is along its own face, and where that looks, at twice the angle: both sides of a wall are one
#include weathered.glsl
#include jointed.glsl

// Grey rock is calm: its blocks stand in light and shade. Close by it has a grain, which runs down.
float chiselled(vec2 on, float away) {
    float wash = texture(Grain, on * vec2(0.035, 0.05)).r, near = smoothstep(70.0, 10.0, away);
    vec2 cut = texture(Hewn, on * vec2(0.16, 0.11) + 0.02 * wash).rg - 0.5;
    return 1.0 + 0.40 * (wash - 0.5) + near * (dot(cut, vec2(0.16, 0.10)) + 0.22 * (texture(Grain, on * vec2(0.60, 0.17)).g - 0.5));
}

// Its colour. Takes: how much of the sky and of the sun its planes do.
vec3 hewn(vec2 on, float red, float seen, float away, out vec2 takes) {
    if (red < 0.5) {
        takes = vec2(1.0);
        vec3 skin = vec3(chiselled(vec2(on.x + vHewn.x, on.y), away));
#ifndef PROP
        if (away < unseen) skin *= weathered(vec2(vHewn.y, on.y), on.x + vHewn.x, away);
#endif
        return tint(skin, seen);
    }
    return jointed(vec3(on, vHewn.x), seen, away, takes);
}

// What faces of rock show from close by.
uniform sampler2D Hewn;                 // see HewnRock
in vec4 vHewn;                          // how deep a place lies, where it is along its own face, and where that looks, at twice the angle: both sides of a wall are one
const float beside = 24.0;              // metres
#include weathered.glsl
#include jointed.glsl

// Grey rock is calm: its blocks stand in light and shade. Close by one sees where the chisel went.
float chiselled(vec2 on, float away) {
    float wash = texture(Grain, on * vec2(0.035, 0.05)).r, near = smoothstep(70.0, 10.0, away);
    vec4 cut = texture(Hewn, on * vec2(0.16, 0.11) + 0.02 * wash) - 0.5;
    return 1.0 + 0.40 * (wash - 0.5) + near * dot(cut, vec4(0.30, 0.16, 0.70, 0.08));
}

// Right beside the road grey slabs have steps that frost has left: each with a lip in the light, or a crack in its shade.
float stepped(vec2 on, float near) {
    const vec2 size = vec2(3.8, 7.5);                       // metres, up and aside
    vec2 at = on.yx / size;
    vec4 here = texture(Hewn, at), above = texture(Hewn, at + vec2(0.010, 0.0));
    float night = High.w * ToSun.w, step_ = here.a - above.a, crisp = smoothstep(0.10, 0.22, abs(step_));
    return 1.0 + near * (1.0 + 0.6 * night) * (0.7 * (here.r - 0.5) + crisp * (step_ > 0.0 ? 0.34 + 0.3 * night : -0.36));
}

// Its colour. Takes: how much of the sky and of the sun its planes do.
vec3 hewn(vec2 on, float red, float seen, float away, out vec2 takes) {
    if (red < 0.5) {
        takes = vec2(1.0);
        vec3 skin = vec3(chiselled(vec2(on.x + vHewn.x, on.y), away));
#ifndef PROP
        if (away < beside) skin *= stepped(vec2(vHewn.y, on.y), smoothstep(beside, 0.5 * beside, away));
        if (away < unseen) skin *= weathered(vec2(vHewn.y, on.y), on.x + vHewn.x, away);
#endif
        return tint(skin, seen);
    }
    return jointed(vec3(on, vHewn.x), seen, away, takes);
}

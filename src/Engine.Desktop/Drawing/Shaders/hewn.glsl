// What faces of rock show from close by. Red ones are hewn into great planes in beds, with small ones where they have broken.
// The picture lies on them from two sides, which go over into each other round a corner.
uniform sampler2D Hewn;                 // see HewnRock
in vec3 vHewn;                          // how deep a place lies, how much of it one sees from the side, and where it is along its own face
const float beside = 24.0;              // metres
#include weathered.glsl
#include bedded.glsl

// How it is lit, and how bright it is. Light: where on the picture it comes from.
vec2 planes(vec2 on, vec2 light, float broken, float away) {
    vec2 at = vec2(on.y / 9.0, on.x / 30.0);
    bool isFar = away > afar;
    float calm = isFar ? smoothstep(afar, 2.0 * afar, away) : 0.0;
    vec3 great = (texture(Hewn, at, -0.5).rgb - 0.5) * (1.0 - 0.85 * calm), small = (texture(Hewn, at * (isFar ? 0.13 : 3.1) + 0.4, -0.5).rgb - 0.5) * (isFar ? 1.3 * calm : broken);
    return vec2(dot(1.6 * great.gr + small.gr, light), 1.2 * great.b + 0.6 * small.b);
}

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
        if (away < beside) skin *= stepped(vec2(vHewn.z, on.y), smoothstep(beside, 0.5 * beside, away));
        if (away < unseen) skin *= weathered(vec2(vHewn.z, on.y), on.x + vHewn.x, away);
#endif
        return tint(skin, seen);
    }
    float turn = vHewn.y, night = moonshine();
    float broken = max(smoothstep(0.50, 0.60, texture(Grain, vec2(on.x + vHewn.x, on.y) * 0.017).r) * smoothstep(150.0, 50.0, away), 0.55 * smoothstep(40.0, 12.0, away));
    vec3 light = normalize(ToSun.xyz + vec3(0.0, 0.5, 0.0));
    vec2 face = vec2(0.0);
    if (turn < 0.99) face += (1.0 - turn) * planes(on, light.xy, broken, away);
    if (turn > 0.01) face += turn * planes(vec2(vHewn.x, on.y), light.zy, broken, away);
    takes = mix(vec2(1.0), vec2(max(1.0 + 0.75 * face.x, 0.6), clamp(1.0 + 1.1 * face.x + 3.0 * max(face.y, 0.0), 0.3, 1.9)), seen);
    vec3 c = 1.0 + vec3(0.20, 0.03, -0.20) * (clamp(face.x, -0.5, 0.5) * (1.0 - night));        // towards the sun, and cool away from it
    return tint(c * (1.0 + (1.0 + 0.8 * night) * face.y), seen) * tint(bedded(vec2(on.x + vHewn.x, on.y), away), seen);
}

// What faces of rock show from close by. Pictures lie on them from the nearest of four sides, which go over into each other where a wall turns.
uniform sampler2D Hewn;                 // see HewnRock
in vec4 vHewn;                          // how deep a place lies, how much it looks up, and where to, at twice the angle: both sides of a wall are one

#ifdef PROP
const float shown = 6.5;                // metres: what lies around is smaller than a cliff, and so is what has broken off it
#else
const float shown = 12.0;
#endif

// Sides are counted by eighths of a full turn.
vec2 along(float eighths) {
    float turn = mod(eighths, 4.0) * 0.785398;
    return vec2(-sin(turn), cos(turn));
}
vec2 lightOn(vec2 along) {
    vec3 light = normalize(ToSun.xyz + vec3(0.0, 0.5, 0.0));
    return vec2(dot(light.xz, along), light.y);
}

// What has broken off there: how it leans to the right and up, how bright it is, and the brush strokes on it. All from -0.5 to 0.5.
vec4 broken(vec2 on) { return texture(Hewn, on / shown, -0.5) - 0.5; }
#include weathered.glsl
#include jointed.glsl

// Grey rock has broken in pieces of all sizes, each with a lit and a shaded side. Takes: how much of the sky and of the sun its faces do.
vec3 chiselled(vec3 at, float seen, float upright, float away, out vec2 takes) {
    vec2 side = along(floor(atan(vHewn.w, vHewn.z) * 0.63662 + 4.5)), on = vec2(dot(at.xz, side), at.y), light = lightOn(side);
    bool isLevel = vHewn.y > 0.8;
    if (isLevel) { on = at.xz; light = ToSun.xz; }
    vec4 face = broken(on);
#ifndef PROP
    face = 0.8 * face + broken(0.37 * on + 3.0);
#endif
    face *= 0.3 * seen;                                     // its blocks are calm: more would crumple them
    takes = vec2(max(1.0 + 1.3 * (isLevel ? 0.0 : face.y), 0.5), clamp(1.0 + 2.2 * dot(face.xy, light), 0.2, 2.0));
    vec3 skin = vec3(1.0 + 1.1 * face.z + 0.22 * face.w + 0.30 * seen * (texture(Grain, vec2(at.x + at.z, at.y) * vec2(0.035, 0.05)).r - 0.5));
#ifndef PROP
    if (away < unseen) skin *= tint(weathered(on, at.x + at.z, away), seen * upright);
#endif
    return skin;
}

// Its colour.
vec3 hewn(vec2 on, float red, float seen, float away, out vec2 takes) {
    vec3 at = vec3(on, vHewn.x);
    float upright = smoothstep(0.98, 0.83, vHewn.y);
    return red > 0.5 ? jointed(at, seen * upright, away, takes) : chiselled(at, seen, upright, away, takes);
}

// Where a corner is, relative to the frame's origin: scenery, props that stand around, parts of models, bodies with bones.
layout(location = 0) in vec3 aPosition;
#if defined(PROP)
layout(location = 3) in vec4 iPlace;    // w: scale
layout(location = 4) in vec2 iTurn;
layout(location = 5) in vec4 iTint;     // w: lamp light
layout(location = 6) in float iMissing;
#elif defined(PART)
layout(location = 3) in vec4 iX;
layout(location = 4) in vec4 iY;
layout(location = 5) in vec4 iZ;
layout(location = 6) in vec4 iTint;     // w: gloss
layout(location = 7) in vec4 iLook;     // glow, dirt, how high on the model it hangs, how much shows; below 0 the other share
#endif

#ifndef PART
uniform vec4 Rows[3];                   // from the scenery's space
#define iX Rows[0]
#define iY Rows[1]
#define iZ Rows[2]
#endif

vec3 moved(vec3 p) {
    vec4 q = vec4(p, 1.0);
    return vec3(dot(iX, q), dot(iY, q), dot(iZ, q));
}
vec3 turned(vec3 n) { return vec3(dot(iX.xyz, n), dot(iY.xyz, n), dot(iZ.xyz, n)); }

#ifdef PROP
vec3 about(vec3 p) { return vec3(p.x * iTurn.y + p.z * iTurn.x, p.y, p.z * iTurn.y - p.x * iTurn.x); }
vec3 standing(vec3 p) { return about(p) * iPlace.w + iPlace.xyz; }
#else
vec3 about(vec3 p) { return p; }
vec3 standing(vec3 p) { return p; }
#endif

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
layout(location = 7) in vec4 iLook;     // glow, dirt, how high on the model it hangs, how far one sees through it; of glass, how much it shows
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

// Bunches of leaves turn to whoever looks, and no two hang alike. C#: MeshBuilder.Bunch.
vec2 ofBunch(int corner) { return corner == 0 ? vec2(0.0, 0.66) : vec2(corner == 1 ? -0.5 : 0.5, -0.33); }
vec3 bunchAside(vec3 to) { return normalize(vec3(to.z + 0.001, 0.0, -to.x)); }

// The middle of one, from its corner.
vec3 inBunch(int corner, vec4 normal) {
    vec3 aside = bunchAside(normal.xyz);
    vec2 at = ofBunch(corner);
    return aPosition + 2.0 * normal.w * (aside * at.x + cross(normal.xyz, aside) * at.y);
}

// From there to its corner, as parts of its width.
vec3 turnedBunch(int corner, vec4 normal, vec3 to) {
    float turn = fract(dot(normal.xyz, vec3(37.0, 53.0, 41.0))) * 1.8 - 0.9, sine = turn - turn * turn * turn / 6.0, cosine = 1.0 - turn * turn * 0.45;
    vec3 aside = bunchAside(to);
    vec2 at = mat2(cosine, sine, -sine, cosine) * ofBunch(corner);
    return aside * at.x + cross(to, aside) * at.y;
}
#else
vec3 about(vec3 p) { return p; }
vec3 standing(vec3 p) { return p; }
#endif

#include frame.glsl
#include place.glsl
#ifdef HALL
out vec3 vAt;
#endif
#if defined(PROP) && defined(FINE)
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColour;
out vec3 vLeaf;                         // where in the picture of leaves; if it is one
#include woven.glsl
#endif

// Posts are as wide as two texels, however they stand among them: thinner ones would be one wide here and two there. Ahead.w: here a texel, as a share of the map.
float widened(float at, float middle) {
    float aside = at - middle, least = 2.0 * Ahead.w;
    return abs(aside) < least ? middle + sign(aside) * least : at;
}

void main() {
    vec3 at = moved(standing(aPosition));
#if defined(PROP) && defined(FINE)
    int kind = ofProp(aColour.a);
    vLeaf = isLeaf(kind) ? vec3(inLeaves(kind), 1.0) : vec3(0.0);
    if (isBunch(kind)) at = moved(standing(inBunch(cornerOf(kind), aNormal))) - 2.0 * aNormal.w * iPlace.w * turnedBunch(cornerOf(kind), aNormal, ToSun.xyz);
#endif
    gl_Position = View * vec4(at, 1.0);
#if defined(PROP) && !defined(FINE)
    gl_Position.x = widened(gl_Position.x, (View * vec4(moved(standing(vec3(0.0, aPosition.y, 0.0))), 1.0)).x);
#endif
#ifdef HALL
    vAt = at;
#endif
}

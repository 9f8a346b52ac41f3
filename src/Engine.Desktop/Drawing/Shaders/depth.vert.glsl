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
void main() {
    vec3 at = moved(standing(aPosition));
#if defined(PROP) && defined(FINE)
    int kind = ofProp(aColour.a);
    vLeaf = isLeaf(kind) ? vec3(inLeaves(kind), 1.0) : vec3(0.0);
    if (isBunch(kind)) at = moved(standing(inBunch(cornerOf(kind), aNormal))) - 2.0 * aNormal.w * iPlace.w * turnedBunch(cornerOf(kind), aNormal, ToSun.xyz);
#endif
    gl_Position = View * vec4(at, 1.0);
#ifdef HALL
    vAt = at;
#endif
}

#include frame.glsl
#include place.glsl
#ifdef HALL
out vec3 vAt;
#endif
#if defined(FADING) && !defined(FINE)
uniform float Missing;                  // metres: texels are too wide for a pattern, so what goes sinks, and its shadow with it
#endif
#if defined(FADING) && defined(FINE)
flat out float vMetre;                  // towards the sun, in the map's depths
#endif
#if defined(PROP) && defined(FINE)
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColour;
out vec3 vLeaf;                         // where in the picture of leaves; if it is one
#include woven.glsl
#endif

#if defined(PROP) && !defined(FINE)
// Posts and poles are one or two texels wide, however they stand among them, and wherever the sun does: others would be one wide here and two
// there. Far ones are wider, or their shadows would lie on the road as dashes, thinner than its pixels. They stand a little nearer to the sun, so that their shadows begin at their feet. Ahead.w: here a texel, as a share of the map.
void slim(vec3 at, float middle) {
    const float NEARER = 0.16, FAR = 10.0;                  // metres
    float wide = length(aPosition.xz) * iPlace.w * length(vec3(View[0].x, View[1].x, View[2].x)) / Ahead.w;
    if (wide >= 2.6) return;
    float tip = 0.6 * clamp(0.8 * aPosition.y, 0.0, 1.0) - 1.0;  // there a shadow grows thinner last: all along it would lose half its width at once
    float least = clamp(distance(at, Eye.xyz) / FAR + tip, wide < 1.7 ? 1.0 : 2.0, 3.0);
    gl_Position = View * vec4(at + ToSun.xyz * NEARER, 1.0);
    gl_Position.x = middle + sign(gl_Position.x - middle) * Ahead.w * least;
}
#endif

void main() {
    vec3 at = moved(standing(aPosition));
#if defined(PROP) && defined(FINE)
    int kind = ofProp(aColour.a);
    vLeaf = isLeaf(kind) ? vec3(inLeaves(kind), 1.0) : vec3(0.0);
    if (isBunch(kind)) at = moved(standing(inBunch(cornerOf(kind), aNormal))) - 2.0 * aNormal.w * iPlace.w * turnedBunch(cornerOf(kind), aNormal, ToSun.xyz);
#endif
#if defined(FADING) && !defined(FINE)
    at.y -= Missing;
#endif
    gl_Position = View * vec4(at, 1.0);
#if defined(FADING) && defined(FINE)
    vMetre = 0.5 * length(vec3(View[0].z, View[1].z, View[2].z));
#endif
#if defined(PROP) && !defined(FINE)
    slim(at, (View * vec4(moved(standing(vec3(0.0, aPosition.y, 0.0))), 1.0)).x);
#endif
#ifdef HALL
    vAt = at;
#endif
}

#if defined(HALL) || defined(FADING)
#include frame.glsl
#endif
#ifdef HALL
in vec3 vAt;
#endif
#ifdef FADING
uniform float Missing;
#endif
#if defined(PROP) && defined(FINE)
in vec3 vLeaf;
uniform sampler2D Leaves;
#endif
void main() {
#ifdef FADING
    if (isLeftOut(gl_FragCoord.xy, Missing)) discard;
#endif
#ifdef HALL
    if (isAroundHall(inHall(vAt))) discard;
#endif
#if defined(PROP) && defined(FINE)
    if (vLeaf.z > 0.5 && texture(Leaves, vLeaf.xy).r < 0.45) discard;
#endif
}

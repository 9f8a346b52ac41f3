#ifdef HALL
#include frame.glsl
in vec3 vAt;
#endif
#if defined(PROP) && defined(FINE)
in vec3 vLeaf;
uniform sampler2D Leaves;
#endif
void main() {
#ifdef HALL
    if (isAroundHall(inHall(vAt))) discard;
#endif
#if defined(PROP) && defined(FINE)
    if (vLeaf.z > 0.5 && texture(Leaves, vLeaf.xy).r < 0.45) discard;
#endif
}

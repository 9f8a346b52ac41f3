#ifdef HALL
#include frame.glsl
#endif
#ifdef HALL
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
    // never from a smaller version of the picture: there leaves thin out, and a far bush threw next to no shadow
    if (vLeaf.z > 0.5 && textureLod(Leaves, vLeaf.xy, 0.0).r < 0.45) discard;
#endif
}

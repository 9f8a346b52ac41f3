#ifdef HALL
#include frame.glsl
#endif
#ifdef HALL
in vec3 vAt;
#endif
#if defined(FADING) && defined(FINE)
uniform float Missing;
flat in float vMetre;
// Of each four texels one after the other goes: soft edges mix them. Without a pattern there would be dots on the ground.
float quartered(vec2 texel) {
    vec2 odd = mod(floor(texel), 2.0);
    return (2.0 * abs(odd.x - odd.y) + odd.y + 0.5) / 4.0;
}
#endif
#if defined(PROP) && defined(FINE)
in vec3 vLeaf;
uniform sampler2D Leaves;
#endif
void main() {
#if defined(FADING) && defined(FINE)
    float stays = quartered(gl_FragCoord.xy);
    if (0.5 + 0.5 * stays < Missing) discard;
    // Two forms of a rock lie close together. So what goes first moves away from the sun, ever faster: the shade of one on the other would change a quarter at a time.
    gl_FragDepth = gl_FragCoord.z + 0.1 * vMetre * (exp2(Missing * (12.0 - 5.0 * stays)) - 1.0);
#endif
#ifdef HALL
    if (isAroundHall(inHall(vAt))) discard;
#endif
#if defined(PROP) && defined(FINE)
    // never from a smaller version of the picture: there leaves thin out, and a far bush threw next to no shadow
    if (vLeaf.z > 0.5 && textureLod(Leaves, vLeaf.xy, 0.0).r < 0.45) discard;
#endif
}

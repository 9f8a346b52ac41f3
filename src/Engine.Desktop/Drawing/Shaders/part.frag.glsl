// Models. Weak computers have found their light for each corner, except on glass.
#include frame.glsl
#include light.glsl
out vec4 Colour;
#if defined(INSIDE) || defined(GLASS)
vec3 painted() { return vec3(1.0); }
#else
in vec3 vSpot;
uniform sampler2D Picture;
vec3 painted() {
    vec3 c = texture(Picture, vSpot.xy, -0.6).rgb;
    return c * c;
}
#endif
#ifdef INSIDE
#include inside.glsl
#include patches.glsl
#endif

#if defined(FINE) || defined(GLASS)
#include gloss.glsl
#else
in vec3 vShade, vSun, vAt;
#ifdef LAMPED
in vec4 vPaint;
flat in vec3 vNormal;
#endif

vec4 shown() {
    vec3 c = vShade;
#ifdef SWEPT
    c += vSun;
#elif !defined(INSIDE)
    if (vSun.r > 0.0) c += vSun * sunlit(vAt);              // what faces away asks for no shadow
#elif !defined(UNSHADED)
    c += vSun * patch_(vAt);
#endif
#ifdef LAMPED
    c += vPaint.rgb * vPaint.a * lamps(vAt, vNormal);
#endif
#ifndef INSIDE
    c *= mix(painted(), vec3(1.0), vSpot.z);
#endif
    return SHOW(c);
}
#endif

void main() {
    Colour = shown();
#ifdef FADING
    Colour *= 1.0 - vMissing;
#endif
}

#include frame.glsl
#include light.glsl
centroid in vec3 vShade, vSun, vAt;
out vec4 Colour;
uniform sampler2D Grain;
#ifdef GROUND
centroid in vec3 vHaze;
in vec2 vOn;
#endif
#ifdef LAMPED
centroid in vec4 vPaint;
flat in vec3 vNormal;
#endif

// What faces away asks for no shadow.
vec3 daylit() { return vSun.r > 0.0 ? vShade + vSun * sunlit(vAt) : vShade; }

#ifdef FINE
#include meadow.glsl
// What stands around lights the grass in its shade, and so does fog, but not a clear evening: then long shadows lie clear and deep on it, and by moonlight deep blue.
vec3 fromAround(float sun) { return 1.0 + (mix(mix(vec3(0.95, 0.62, 0.15), vec3(-0.15), late()), vec3(-0.16, -0.06, -0.02), moonshine()) + vec3(0.9, 0.65, 0.4) * foggy()) * (1.0 - sun); }
// What lamps light keeps its own colour, not the moon's.
vec3 outshone(vec3 c, vec3 lit) { return c / (1.0 + 2.0 * lit.r * lit.r); }
#endif

// Each says what a place looks like in all the light that reaches it, and what it mirrors.
#if defined(SOIL)
#include soil.frag.glsl
#elif defined(POLISHED)
#include floor.frag.glsl
#elif defined(ROAD)
#include road.frag.glsl
#else
#include thing.frag.glsl
#endif

void main() {
#if defined(HALL) && !defined(OWN)
    if (isBuiltOver(inHall(vAt))) discard;
#endif
    vec3 c = painted();
#ifdef GROUND
    c += vHaze;
#endif
    Colour = mirroring(c);
#ifdef FADING
    Colour *= 1.0 - vMissing;
#endif
}

// The land and all that stands on it. Light is found for each corner; a pixel only adds what the sun gives where there is no shadow.
#include frame.glsl
#include place.glsl
layout(location = 1) in vec4 aNormal;   // w: shines at night; below 0: what it is made of
layout(location = 2) in vec4 aColour;   // w: lamp light; on props how much of their tint they take
// At a rim a pixel's middle may lie beyond a face, where light would come out far too bright, or below nothing.
centroid out vec3 vShade, vSun, vAt;
#ifdef GROUND
centroid out vec3 vHaze;
out vec2 vOn;                           // place in the scenery's own space, which never moves
#endif
#ifdef LAMPED
centroid out vec4 vPaint;               // w: how much lamps give it
flat out vec3 vNormal;
#endif
#ifdef FADING
flat out float vMissing;
#ifndef PROP
uniform float Missing;
#define iMissing Missing
#endif
#endif
#ifdef MAPPED
out vec3 vMapped;
#endif
#ifdef FINE
uniform sampler2D Grain;
#include meadow.glsl
#endif
#include clouded.glsl
#include corner.glsl

// Each kind of thing says in a file of its own:
// corner()     where a corner is, and what it is made of
// byNight()    what colour it has at this hour
// inShade()    what it shows of the light from all around
// inSun()      how much it takes of the sun's
// gleam()      what it adds to both
// inAir()      how the haze before it looks
// byLamps()    what moving lamps find there, and how much of their light it takes
#if defined(PROP)
#include prop.vert.glsl
#elif defined(SOIL)
#include soil.vert.glsl
#elif defined(POLISHED)
#include floor.vert.glsl
#elif defined(ROAD)
#include road.vert.glsl
#else
#include wall.vert.glsl
#endif

void main() {
    Corner c = corner();
    gl_Position = View * vec4(c.at, 1.0);
#ifdef FINE
    c.paint = paled(c, c.paint);
#endif
    vec3 seen = byNight(c), shade = inShade(c, seen), sun = seen * inSun(c);
#if !defined(SOIL) || !defined(FINE)                        // there each pixel does it
    passClouds(c.on.xz, c.away, shade, sun);
#endif
    gleam(c, seen, shade, sun);
    float clear = 1.0 - c.fog;
    vShade = shade * clear;
    vSun = sun * clear;
#ifdef GROUND
    vHaze = inAir(c);
    vOn = c.on.xz;
#else
    vShade += inAir(c);
#endif
#ifdef LAMPED
    vPaint = byLamps(c);
    vPaint.a *= clear;
    vNormal = isStone(c.kind) ? 3.0 * c.n : c.n;            // lamps rake over rock: what looks at them stands out
#endif
#ifdef FADING
    vMissing = iMissing;
#endif
    vAt = shadowedAt(c);
#ifdef MAPPED
    vMapped = inMap(0, vAt);
#endif
}

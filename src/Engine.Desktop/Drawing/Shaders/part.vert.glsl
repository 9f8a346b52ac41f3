// Models: each piece brings its place, colour, gloss, glow, dirt and wetness. Weak computers finish all light here.
#include frame.glsl
#include place.glsl
#ifdef INSIDE
#define DAMP 0.0
#else
#define DAMP Water.w
#endif
layout(location = 1) in vec4 aNormal;   // w: how open to the sky; below 0 where wheels throw dirt
layout(location = 2) in vec4 aColour;   // w: how much of the slot's colour it takes
#if !defined(INSIDE) && !defined(GLASS)
layout(location = 8) in vec2 aSpot;     // where on its picture; 0 for what has its own colour
out vec3 vSpot;                         // z: fog
#endif
#include nearlamp.glsl
#if defined(FINE) || defined(GLASS)
out vec3 vAt, vNormal, vPaint;
out vec4 vLook;                         // open, dirt, fog, gloss
flat out vec2 vShine;                   // glow, and how much of a glass one sees
#ifdef INSIDE
out vec3 vOwn;                          // on the thing itself, where its material lies still
#endif
#else
#include around.glsl
#ifdef INSIDE
#include inside.glsl
#endif
out vec3 vShade, vSun, vAt;
#ifdef LAMPED
out vec4 vPaint;
flat out vec3 vNormal;
#endif
#endif
#ifdef FADING
flat out float vMissing;
#endif
#ifdef MAPPED
out vec3 vMapped;
#endif

void main() {
    vec3 at = moved(aPosition), n = normalize(turned(aNormal.xyz));
    gl_Position = View * vec4(at, 1.0);
    vec3 paint = aColour.rgb * tint(iTint.rgb, aColour.a);
#if !defined(INSIDE) && !defined(GLASS)
    if (aSpot.x > 0.0) paint = vec3(1.0);
#endif
    paint *= paint;
    float fog = haze(at), open = min(abs(aNormal.w), 1.0), gloss = iTint.w;
    float wet = max(fract(iLook.y) * 1.01, DAMP), high = iLook.z == 0.0 ? aPosition.y : at.y - iY.w + iLook.z;
    // it begins low and behind the wheels
    float first = 0.9 + 1.4 * clamp(1.0 - high * 0.4, 0.0, 1.0) + (aNormal.w < 0.0 ? 1.5 : 0.0);
    float dirt = min(floor(iLook.y) / 255.0 * first, 1.0) * clamp(2.1 - high * 0.75, 0.0, 1.0);
#ifndef INSIDE
    open = 0.16 + 0.84 * (0.4 * sqrt(open) + 0.6 * open);
#endif
    paint *= 1.0 - 0.35 * wet * (1.0 - min(1.0, gloss * 2.0));
    gloss = min(gloss + wet * 0.3 * step(gloss, 0.6), max(gloss, 0.8));
#if !defined(INSIDE) && !defined(GLASS)
    vSpot = vec3(aSpot, fog);
#endif
#ifdef FADING
    vMissing = iLook.w;
#endif
#ifdef MAPPED
    vMapped = mapped(at + n * max(0.06, Texel.z * Reach.x * (1.0 - dot(n, ToSun.xyz))));
#endif
#if defined(FINE) || defined(GLASS)
    vAt = at;
    vNormal = n;
    vPaint = paint;
    vLook = vec4(open, dirt, fog, gloss);
    vShine = vec2(iLook.x, iLook.w);
#ifdef INSIDE
    vOwn = aPosition;
#endif
#else
    vec3 v = normalize(at - Eye.xyz);
    float facing = dot(n, ToSun.xyz), metal = step(0.85, gloss);
    paint = mix(paint, soil(), dirt * 0.85);
    gloss *= 1.0 - dirt * 0.8;
#ifdef INSIDE
    vec3 shade = paint * inside(at, n, open), seen = windows(reflect(v, n));
#else
    vec3 shade = skylight(n), seen = around(reflect(v, n));
#ifdef HALL
    vec3 h = inHall(at);
    if (isIndoors(h)) {
        shade = indoors(h, turnedToHall(n), shade);
        seen = mirroredHall(h, reflect(v, n), seen);
    }
#endif
    shade *= paint * open;
    seen *= open;
#endif
    shade += paint * nearLamp(at, n) * (0.3 + 0.7 * open);
    vec3 sun = paint * Sun.rgb * frontal(facing);
    if (gloss > 0.12) {
        float k = mirrored(gloss, metal, 1.0 - max(-dot(v, n), 0.0));
        shade = mix(shade, seen * tint(paint * 1.12, metal), k);
        sun *= 1.0 - k;
        sun += Sun.rgb * pow(max(dot(n, normalize(ToSun.xyz - v)), 0.0), mix(40.0, 110.0, gloss)) * gloss * gloss * gloss * open;
    }
#ifdef INSIDE
    sun *= 1.0 - ToSun.w;                                   // from one corner to the next the moon's glints became streaks that crawled over the dashboard
#endif
    shade += paint * iLook.x * mix(2.6, 6.0, ToSun.w);
    vShade = mix(shade, hazeColour(v), fog);
    vSun = sun * (1.0 - fog);
#ifdef INSIDE
    vAt = at + n * 0.012;
#else
    vAt = at + n * 0.06;
#endif
#ifdef LAMPED
    vPaint = vec4(paint, (1.0 - fog) * (0.3 + 0.7 * open));
    vNormal = n;
#endif
#endif
}

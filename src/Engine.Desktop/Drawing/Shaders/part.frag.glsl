#include frame.glsl
#include light.glsl
out vec4 Colour;
#if !defined(INSIDE) && !defined(GLASS)
in vec3 vSpot;
uniform sampler2D Picture;
vec3 painted() {
    vec3 c = texture(Picture, vSpot.xy, -0.6).rgb;
    return c * c;
}
#else
vec3 painted() { return vec3(1.0); }
#endif
#ifdef INSIDE
#include inside.glsl
#include patches.glsl
#endif
#if defined(FINE) || defined(GLASS)
#include around.glsl
#include nearlamp.glsl
in vec3 vAt, vNormal, vPaint;
in vec4 vLook;
flat in vec2 vShine;
#if defined(INSIDE) && !defined(GLASS)
#include material.glsl
#endif

void main() {
#ifdef FADING
    fade();
#endif
    vec3 v = normalize(vAt - Eye.xyz), n = normalize(vNormal);
    if (dot(n, v) > 0.0) n = normalize(n - v * (dot(n, v) + 0.02));     // smooth normals at the rim look away
    float open = vLook.x, facing = dot(n, ToSun.xyz);
#ifdef INSIDE
    float sun = patch_(vAt + n * mix(0.085, 0.022, clamp(facing * 1.4, 0.0, 1.0)))              // where it only grazes a padding, that would shade itself
        * sunlit(vAt + ToSun.xyz * min(2.3 / max(ToSun.y, 0.1), 9.0));      // looked up above the truck's own roof
    sun *= 1.0 - 0.6 * ToSun.w;                             // by moonlight a cab is dark but for its instruments
    vec3 rays = Sun.rgb * tint(vec3(1.0, 0.86, 1.4), late());      // gold on hands would be yellow gloves
#else
    vec3 rays = Sun.rgb;
    float sun = sunlit(vAt + n * 0.035);
#endif
    vec3 speck = floor(vAt * 60.0);
    float spot = fract(sin(dot(speck.xz + speck.y, vec2(12.9898, 78.233))) * 43758.5453);
    float dirt = clamp(vLook.y * (0.85 + 0.3 * spot), 0.0, 1.0), gloss = vLook.w * (1.0 - dirt * 0.8), metal = step(0.85, gloss);
    vec3 paint = mix(vPaint * painted(), soil(), dirt * 0.85);
#if defined(INSIDE) && !defined(GLASS)
    paint *= material(gloss);
    n = creased(n, gloss);
#endif
    vec3 r = reflect(v, n);
#ifdef INSIDE
    vec3 shade = inside(vAt, n, open), seen = windows(r);
    open = 1.0;
#else
    vec3 shade = skylight(n), seen = around(r);
    shade += Sun.rgb * ((0.30 - 0.26 * n.y) * max(ToSun.y, 0.0) + 0.04 + 0.10 * ToSun.w + 0.16 * late()) * open * max(1.0 - 2.5 * max(facing, 0.0), 0.0);        // the sunlit road lights what faces away from the sun
#ifdef HALL
    vec3 h = inHall(vAt);
    if (isIndoors(h)) {
        shade = indoors(h, turnedToHall(n), shade);
        seen = mirroredHall(h, r, seen);
    }
#endif
    seen *= open;
#endif
    vec3 half_ = normalize(ToSun.xyz - v);
    float bare = 1.0 - max(-dot(v, n), 0.0);
#ifdef GLASS
    float f = bare * bare;
    f *= f * bare;
    vec3 c = paint * shade * 0.30 * vShine.y + seen * (0.07 + 0.9 * f) + Sun.rgb * pow(max(dot(n, half_), 0.0), 700.0) * sun * 1.6;
    float fog = vLook.z, a = clamp(vShine.y + 0.9 * f + dirt * 0.5, 0.0, 1.0);
    c = mix(c + paint * shade * dirt * 0.5, hazeColour(v) * a, fog);
#ifndef HDR
    c = tone(c / max(a, 0.001)) * a;
#endif
    Colour = vec4(c, a);
#else
    vec3 passing = nearLamp(vAt, n), light = shade * open + passing * (0.3 + 0.7 * vLook.x) + rays * frontal(facing) * (1.0 - (0.38 + 0.16 * late()) * max(facing, 0.0) + 2.4 * late() * (1.0 - facing)) * sun;
    vec3 c = paint * light * min(1.0, 1.15 / (0.4 + Sun.w * max(light.r, max(light.g, light.b))));        // pale paint in full sun keeps its picture
    seen += passing * 0.15;
#ifdef LAMPED
    vec3 lamp = lamps(vAt, n);
    lamp /= 1.0 + lamp.r;                                   // right before head lamps paint keeps its colour
    c += paint * lamp * (0.3 + 0.7 * open);
    seen += lamp * 0.15;
#endif
    c = mix(c, seen * tint(paint * 1.12, metal), mirrored(gloss, metal, bare));
    c += Sun.rgb * pow(max(dot(n, half_), 0.0), mix(60.0, 420.0, gloss)) * gloss * gloss * sun * mix(2.2 * gloss, 3.2, metal) * open;
    float rim = bare * bare;                                // edges before a low sun
    rim *= rim;
    rim *= rim;
#ifdef INSIDE
    rim *= 0.6 * late();
#else
    rim *= rim;
#endif
    c += Sun.rgb * rim * max(dot(v, ToSun.xyz), 0.0) * sun * open * 0.5;
    c += vPaint * vShine.x * mix(2.6, 6.0, ToSun.w);
    Colour = SHOW(mix(c, hazeColour(v), vLook.z));
#ifdef FADING
    Colour *= kept();
#endif
#endif
}
#else
in vec3 vShade, vSun, vAt;
#ifdef LAMPED
in vec4 vPaint;
flat in vec3 vNormal;
#endif

void main() {
#ifdef FADING
    fade();
#endif
#if defined(INSIDE) && defined(UNSHADED)
    vec3 c = vShade;
#elif defined(INSIDE)
    vec3 c = vShade + vSun * patch_(vAt);
#else
    vec3 c = vShade;
    if (vSun.r > 0.0) c += vSun * sunlit(vAt);          // what faces away asks for no shadow
#endif
#ifdef LAMPED
    c += vPaint.rgb * vPaint.a * lamps(vAt, vNormal);
#endif
#ifndef INSIDE
    c *= mix(painted(), vec3(1.0), vSpot.z);
#endif
    Colour = SHOW(c);
#ifdef FADING
    Colour *= kept();
#endif
}
#endif

// Paint, chrome, leather and glass: each pixel finds its own light.
#include nearlamp.glsl
centroid in vec3 vAt, vNormal, vPaint;
centroid in vec4 vLook;                 // open, dirt, fog, gloss
flat in vec2 vShine;                    // glow, of glass how dark it is from afar; how much of it one sees

struct Surface {
    vec3 to, n;             // from the eye; where it looks
    vec3 paint;
    float facing, bare;     // the sun; how flat one looks at it
    float dirt, gloss, metal;
    float open;             // how much of the sky it sees
    float sun;              // how much of it gets there
    vec3 rays;              // their colour
    vec3 shade, seen;       // light from all sides, and what it mirrors of that
};

// By day below a closed sky vehicles drive in a pool of sun, see clouded.glsl. Right before the driver it is fainter, or his bonnet would no longer mirror the land.
#ifdef ENAMEL
const float poolShines = 0.5;
#else
const float poolShines = isFine ? 1.0 : 0.0;
#endif
float inPool() { return poolShines * overcast() * (1.0 - ToSun.w); }

// A colour as bright as it can be.
vec3 hue(vec3 c) { return c / max(max(c.r, c.g), max(c.b, 0.01)); }

#ifdef ENAMEL
#include enamel.glsl
#else
vec3 enamelled(vec3 seen, vec3 at, vec3 way) { return seen; }
#endif

#ifdef INSIDE
#include around.glsl
#include material.glsl

void light(inout Surface s) {
    s.sun = patch_(vAt + s.n * abovePadding(s.facing))
        * sunlit(vAt + ToSun.xyz * min(2.3 / max(ToSun.y, 0.1), 9.0))       // looked up above the truck's own roof
        * (1.0 - 0.6 * ToSun.w);                            // by moonlight a cab is dark but for its instruments
    s.rays = Sun.rgb * tint(vec3(1.0, 0.86, 1.4), late());          // gold on hands would be yellow gloves
    s.paint *= material(s.gloss);
    s.n = creased(s.n, s.gloss);
    s.shade = inside(vAt, s.n, s.open);
    float edge = 1.0 + dot(s.to, s.n);
    if (s.gloss < 0.15) s.shade *= 1.0 + 0.9 * edge * edge * edge;          // light shines through that of skin and cloth
    vec3 way = reflect(s.to, s.n);
    s.seen = windows(way);
    s.seen *= 1.0 + 3.0 * s.metal * smoothstep(0.3, 0.8, way.y);      // chrome finds the pale ceiling
    if (s.gloss > 0.45) s.seen = enamelled(s.seen, vAt, way);
    else s.seen *= hue(s.paint);       // leather shines in its own colour
    s.open = 1.0;
}
#else
#include outside.glsl

void light(inout Surface s) {
    s.sun = sunlit(vAt + s.n * 0.035);
    s.rays = Sun.rgb * tint(vec3(2.2, 1.85, 1.5), inPool());
    float road = (0.30 - 0.26 * s.n.y) * max(ToSun.y, 0.0) + 0.04 + 0.10 * ToSun.w + 0.16 * late();       // in the sun it lights what faces away
    s.shade = litInHall(vAt, s.n, skylight(s.n) * tint(vec3(1.55, 1.48, 1.44), inPool()) + s.rays * (road * s.open * max(1.0 - 2.5 * max(s.facing, 0.0), 0.0)));
    vec3 way = reflect(s.to, s.n);
    s.seen = enamelled(mirroredThere(vAt, way) * mix(s.open, 1.0, 0.4 * s.metal), vAt, way);
}
#endif

// Specks of dirt: no two alike.
float speckled() {
    vec3 speck = floor(vAt * 60.0);
    return 0.85 + 0.3 * fract(sin(dot(speck.xz + speck.y, vec2(12.9898, 78.233))) * 43758.5453);
}

Surface surface() {
    Surface s;
    s.to = normalize(vAt - Eye.xyz);
    s.n = normalize(vNormal);
    if (dot(s.n, s.to) > 0.0) s.n = normalize(s.n - s.to * (dot(s.n, s.to) + 0.02));       // smooth normals at the rim look away
    s.facing = dot(s.n, ToSun.xyz);
    s.open = vLook.x;
    s.dirt = clamp(vLook.y * speckled(), 0.0, 1.0);
    s.gloss = vLook.w * (1.0 - s.dirt * 0.8);
    s.metal = step(0.85, vLook.w);                          // dull under its dirt, it would be white paint
    s.paint = mix(vPaint * painted(), soil(), s.dirt * 0.85);
    light(s);
    s.bare = 1.0 - max(-dot(s.to, s.n), 0.0);
    return s;
}

// The sun's own picture on it. Small: the smoother a surface, the smaller.
float glint(Surface s, float small) { return pow(max(dot(s.n, normalize(ToSun.xyz - s.to)), 0.0), small); }

#ifdef GLASS
vec4 shown() {
    Surface s = surface();
    float f = s.bare * s.bare, outside = smoothstep(2.0, 4.0, distance(vAt, Eye.xyz));         // in the window beside a driver the sun would flash with each tree that he passes
    f *= f * s.bare;
    outside *= 1.0 - vShine.x;                              // on the few corners of a far windscreen it would be a white stripe
    vec3 c = s.paint * s.shade * 0.30 * vShine.y + s.seen * (0.07 + 0.9 * f) + Sun.rgb * glint(s, 700.0) * s.sun * 1.6 * outside;
    float a = clamp(vShine.y + 0.9 * f + s.dirt * 0.5, 0.0, 1.0);
    c = mix(c + s.paint * s.shade * s.dirt * 0.5, hazeColour(s.to) * a, vLook.z);
#ifndef HDR
    c = tone(c / max(a, 0.001)) * a;
#endif
    return vec4(c, a);
}
#else
// Edges shine before a low sun.
float rim(Surface s) {
    float rim = s.bare * s.bare;
    rim *= rim;
    rim *= rim;
#ifdef INSIDE
    return rim * 0.6 * late();
#else
    return rim * rim;
#endif
}

// Paint and wood right before the driver lie under varnish.
float polish(Surface s) {
    float k = mirrored(s.gloss, s.metal, s.bare);
#ifdef ENAMEL
    if (s.gloss > 0.45 && s.metal < 0.5) k = min(0.02 + 1.6 * k, 0.7);
#endif
    return k;
}

// A blue sky would turn red paint to pink, and a white one to chalk.
vec3 onPaint(Surface s, vec3 seen) {
#ifdef ENAMEL
    if (s.gloss > 0.45 && s.metal < 0.5) seen = mix(seen, vec3(grey(seen)), 0.5) * tint(hue(s.paint), 0.45 + 0.5 * inPool());
#endif
    return seen;
}

vec4 shown() {
    Surface s = surface();
    float high = max(s.facing, 0.0);
    vec3 passing = nearLamp(vAt, s.n), sun = s.rays * frontal(s.facing) * (1.0 - (0.38 + 0.16 * late()) * high + 2.4 * late() * (1.0 - s.facing)) * s.sun;
    vec3 light = s.shade * s.open + passing * (0.3 + 0.7 * vLook.x) + sun, seen = s.seen + passing * 0.15;
    vec3 c = s.paint * light * min(1.0, 1.15 / (0.4 + Sun.w * max(light.r, max(light.g, light.b))));        // pale paint in full sun keeps its picture
#ifdef LAMPED
    vec3 lamp = lamps(vAt, s.n);
    lamp /= 1.0 + lamp.r;                                   // right before head lamps paint keeps its colour
    c += s.paint * lamp * (0.3 + 0.7 * s.open);
    seen += lamp * 0.15;
#endif
    c = mix(c, onPaint(s, seen) * tint(s.paint * 1.12, s.metal), polish(s));
    c += Sun.rgb * s.sun * s.open * (glint(s, mix(60.0, 420.0, s.gloss)) * s.gloss * s.gloss * mix(2.2 * s.gloss, 3.2, s.metal) + 0.5 * rim(s) * max(dot(s.to, ToSun.xyz), 0.0));
    c += vPaint * vShine.x * mix(2.6, 6.0, ToSun.w);
    return SHOW(mix(c, hazeColour(s.to), vLook.z));
}
#endif

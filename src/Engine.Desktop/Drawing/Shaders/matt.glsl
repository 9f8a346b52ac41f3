// On weak computers each corner finds the light for its pixels.
#include nearlamp.glsl
#include outside.glsl
#ifdef INSIDE
#include inside.glsl
#endif
out vec3 vShade, vSun, vAt;
#ifdef LAMPED
out vec4 vPaint;
flat out vec3 vNormal;
#endif

void finish(Corner c) {
    vec3 to = normalize(c.at - Eye.xyz), mirror = reflect(to, c.n), paint = mix(c.paint, soil(), c.dirt * 0.85);
    float gloss = c.gloss * (1.0 - c.dirt * 0.8), metal = step(0.85, c.gloss), lamplit = 0.3 + 0.7 * c.open;
#ifdef INSIDE
    float above = abovePadding(dot(c.n, ToSun.xyz));
    vec3 shade = paint * inside(c.at, c.n, c.open), seen = windows(mirror);
#else
    const float above = 0.06;
    vec3 sky = skylight(c.n);
    // away from the sun a blue one turned teal paint to blue
    float averted = clamp(1.0 - 3.0 * dot(c.n, ToSun.xyz), 0.0, 1.0);
    sky = mix(sky, grey(sky) * vec3(1.06, 1.00, 0.86), 0.75 * averted * (1.0 - ToSun.w) * (1.0 - late()));
    vec3 shade = paint * c.open * litInHall(c.at, c.n, sky), seen = c.open * mirroredThere(c.at, mirror);
#endif
    shade += paint * nearLamp(c.at, c.n) * lamplit;
    vec3 sun = paint * Sun.rgb * frontal(dot(c.n, ToSun.xyz));
    if (gloss > 0.12) {
        float k = mirrored(gloss, metal, 1.0 - max(-dot(to, c.n), 0.0));
        shade = mix(shade, seen * tint(paint * 1.12, metal), k);
        sun *= 1.0 - k;
        sun += Sun.rgb * pow(max(dot(c.n, normalize(ToSun.xyz - to)), 0.0), mix(40.0, 110.0, gloss)) * gloss * gloss * gloss * c.open;
    }
#ifdef INSIDE
    sun *= 1.0 - ToSun.w;                                   // from one corner to the next the moon's glints became streaks that crawled over the dashboard
#endif
    shade += paint * iLook.x * mix(2.6, 6.0, ToSun.w);
    vShade = mix(shade, hazeColour(to), c.fog);
    vSun = sun * (1.0 - c.fog);
    vAt = c.at + c.n * above;
#ifdef LAMPED
    vPaint = vec4(paint, (1.0 - c.fog) * lamplit);
    vNormal = c.n;
#endif
}

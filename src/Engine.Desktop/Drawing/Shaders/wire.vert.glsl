// A wire hangs in a parabola, and far away grows fainter instead of thinner than a pixel. Right before the eye it would be a beam: there it grows no broader.
#include frame.glsl
#ifdef STRAIGHT
#define CORNERS 4
#include beams.glsl
#else
#define CORNERS 18
#endif
#define VALUES 3
#include strip.glsl
#define iFrom value(0)                  // w: sag
#define iTo value(1)                    // w: radius
#define iColour value(2)
out vec4 vColour;
noperspective out vec2 vRim;            // in pixels: up from its middle; where its rim ends
const float STEPS = float(CORNERS / 2 - 1);
const float LEAST = isFine ? 0.9 : 0.5; // half its width in pixels

#ifdef MAPPED
uniform sampler2DShadow Depths;
float sunlit(vec3 at) {
    vec3 s = inMap(0, at);
    return s.xy == clamp(s.xy, 0.003, 0.997) && s.z < 1.0 ? max(textureLod(Depths, inAll(0, s), 0.0), MoonLight.w) : 1.0;
}
#else
float sunlit(vec3 at) { return 1.0; }
#endif

vec3 on(float t) { return mix(iFrom.xyz, iTo.xyz, t) - vec3(0.0, 4.0 * iFrom.w * t * (1.0 - t), 0.0); }

void main() {
    int k = corner();
    float t = float(k >> 1) / STEPS, side = float(k & 1) * 2.0 - 1.0, u = t * 2.0 - 1.0;
    vec3 span = iTo.xyz - iFrom.xyz;
#ifndef STRAIGHT
    const float NEAR = 1.5, SOFT = 0.6, SLOW = 30.0, BROADEST = 0.0028; // two in metres; by how many times its radius a thick one vanishes sooner; a share of its distance
    float nearest = clamp(dot(Eye.xyz - iFrom.xyz, span) / dot(span, span), 0.0, 1.0), apart = distance(iFrom.xyz + span * nearest, Eye.xyz);
    t = mix(t, nearest + (u < 0.0 ? nearest : 1.0 - nearest) * u * u * u, clamp(2.0 - 2.0 * apart * BROADEST / iTo.w, 0.0, 1.0));      // it needs more corners where it passes the eye
#endif
    vec3 at = on(t), way = on(t + 0.01) - on(t - 0.01), to = at - Eye.xyz;
    float far = length(to), pixel = far * Ahead.w, thick = max(iTo.w, pixel * LEAST), fog = haze(at), shows = iColour.a;
    vec3 c = iColour.rgb * iColour.rgb;
#ifdef STRAIGHT
    vec3 n = normalize(way * (dot(way, to) / dot(way, way)) - to);       // one sees the side that looks at the eye
    c = byMoon(c, High.w) * (skylight(n) + Sun.rgb * (frontal(dot(n, ToSun.xyz)) * sunlit(at)) + lamps(at, n));
#else
    thick = min(thick, far * BROADEST);
    shows *= clamp((far - NEAR) / (SOFT + SLOW * iTo.w), 0.0, 1.0);
    c *= mix(Earth.rgb, Sky.rgb, 0.6) + Sun.rgb * (0.35 * sunlit(at));
#endif
    vColour = vec4(mix(c, hazeColour(to / far), fog), shows * min(iTo.w / thick, 1.0));
    thick += 0.5 * pixel;
    vRim = vec2(cross(span, iFrom.xyz - Eye.xyz).y < 0.0 ? -side : side, 1.0) * (thick / pixel);
    gl_Position = View * vec4(at + normalize(cross(way, to)) * (side * thick), 1.0);
}

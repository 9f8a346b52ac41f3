#include frame.glsl
#include light.glsl
in vec3 vShade, vSun, vAt;
out vec4 Colour;
uniform sampler2D Grain;
#ifdef GROUND
in vec3 vHaze;
in vec2 vOn;
#endif
#ifdef SOIL
in vec3 vFacet;
uniform sampler2D Map;
uniform float MapWide;
#endif
#ifdef LAMPED
in vec4 vPaint;
flat in vec3 vNormal;
#endif

void main() {
#ifdef FADING
    fade();
#endif
    vec3 c = vShade + vSun * sunlit(vAt);
#ifdef LAMPED
    c += vPaint.rgb * vPaint.a * lamps(vAt, vNormal);
#endif
#ifdef SOIL
    vec2 u = vOn / MapWide + 0.5;
    vec4 map = texture(Map, u);
    if (max(abs(u.x - 0.5), abs(u.y - 0.5)) > 0.499) map.a = 0.0;
    c *= mix(vFacet, map.rgb * map.rgb, map.a);
#ifdef FINE
    float a = texture(Grain, vOn * 0.013).r, b = texture(Grain, vOn * 0.17).r, g = texture(Grain, vOn * 0.23).g;
    c *= vec3(1.0) + (a - 0.5) * vec3(0.55, 0.30, 0.05) + (b - 0.5) * vec3(0.50, 0.46, 0.36) + (g - 0.5) * 0.34;
#endif
#endif
#ifdef ROAD
#ifdef FINE
    float a = texture(Grain, vOn * 0.041).r, b = texture(Grain, vOn * 0.37).g;
    c *= 1.0 + (a - 0.5) * 0.26 + (b - 0.5) * 0.44;
#else
    c *= 0.80 + 0.40 * texture(Grain, vOn * 0.30).g;
#endif
#endif
#if defined(MARKS) && defined(FINE)
    float a = texture(Grain, vOn * 0.31).r, b = texture(Grain, vOn * 0.37).g;
    c *= 0.97 - smoothstep(0.46, 0.74, a * 0.6 + b * 0.4) * 0.50;       // worn paint
#endif
#ifdef GROUND
    c += vHaze;
#endif
    Colour = SHOW(c);
}

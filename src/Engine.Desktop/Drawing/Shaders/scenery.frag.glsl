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
flat in vec3 vFacet;
uniform sampler2D Map;
uniform float MapWide;
#endif
#ifdef LAMPED
in vec4 vPaint;
flat in vec3 vNormal;
#endif

#ifdef POLISHED
#include polished.glsl
#elif defined(WET)
#include wet.glsl
#endif

void main() {
#ifdef FADING
    fade();
#endif
#if defined(HALL) && !defined(OWN)
    if (isBuiltOver(inHall(vAt))) discard;
#endif
    vec3 c = vShade;
    if (vSun.r > 0.0) c += vSun * sunlit(vAt);          // what faces away asks for no shadow
#ifdef LAMPED
    c += vPaint.rgb * vPaint.a * lamps(vAt, vNormal);
#endif
#ifdef SOIL
    vec2 u = vOn / MapWide + 0.5;
    vec4 map = texture(Map, u);
    map.rgb *= map.rgb;
#ifdef ROCK
    if (max(abs(u.x - 0.5), abs(u.y - 0.5)) > 0.499) map.a = 0.0;
    vec3 far = vFacet;
    if (map.a < 0.5) {                                      // mountains: ledges and gullies in their large faces
        float high = vAt.y - Eye.y;
        float ledge = texture(Grain, vec2((vOn.x + vOn.y) * 0.0006, high * 0.0045)).r, gully = texture(Grain, vOn * vec2(0.0031, 0.0023)).r;
        far *= 0.62 + 0.44 * ledge + 0.32 * gully;
    }
    map.rgb = mix(far, map.rgb, map.a);
#endif
    c *= map.rgb;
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
#if defined(WET) && !defined(POLISHED)
    c *= mix(1.0, 0.62, Weather.y);
#endif
#ifdef GROUND
    c += vHaze;
#endif
#ifdef POLISHED
    Colour = polished(c);
#elif defined(WET)
    vec3 open;
    float k;
    vec4 hit = mirrored(vAt, vOn, open, k);
    c = mix(c, open, k * (1.0 - hit.a));
#ifdef HDR
    c = mix(c, hit.rgb, k * hit.a);
    Colour = SHOW(c);
#else
    Colour = vec4(mix(tone(c), hit.rgb, k * hit.a), 1.0);
#endif
#else
    Colour = SHOW(c);
#endif
}

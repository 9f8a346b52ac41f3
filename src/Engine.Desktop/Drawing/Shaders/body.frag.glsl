#include frame.glsl
#include light.glsl
#ifdef SMOOTH
centroid in vec3 vShade, vSun;
in vec4 vMade;
uniform sampler2D Grain;

// Hairs run back and down, and away from the spine.
float fur() {
    float down = (vMade.y + vMade.z) * 0.7, across = abs(vMade.x) + (vMade.y - vMade.z) * 0.7;
    return 0.66 + 0.50 * texture(Grain, vec2(across * 1.9, down * 0.45)).g + 0.20 * texture(Grain, vec2(across * 0.9, down * 0.5)).r;
}

#ifdef FINE
float spot(vec2 at, float size) { return 1.0 - smoothstep(size * 0.8, size, length(at)); }

// Folds, and what is printed on it: light on dark cloth, dark on light cloth. From afar single pixels hold too much of it.
vec3 cloth() {
    float kind = floor(-vMade.w), bright = fract(-vMade.w);
    vec2 at = vec2(vMade.x + 0.6 * vMade.z, vMade.y);
    float folds = 0.80 + 0.40 * texture(Grain, vec2(at.x * 1.1, at.y * 0.35)).r, fades = 1.0 - smoothstep(0.014, 0.035, fwidth(at.x) + fwidth(at.y));
    vec3 print = mix(vec3(2.6, 2.5, 2.3), vec3(0.34, 0.36, 0.42), smoothstep(0.28, 0.34, bright));
    float shows = 0.0;
    if (kind == 3.0) {
        vec2 cell = at / 0.062;
        cell.x += 0.5 * mod(floor(cell.y), 2.0);
        shows = spot(fract(cell) - 0.5, 0.30);
    } else if (kind == 4.0) {
        vec2 band = step(0.5, fract(at / 0.085));
        shows = 0.42 * (band.x + band.y);
    } else if (kind == 5.0) {
        vec2 cell = at / 0.105;
        cell.x += 0.5 * mod(floor(cell.y), 2.0);
        vec2 away = fract(cell) - 0.5;
        float turn = atan(away.x, away.y) + 2.4 * floor(cell.x) + floor(cell.y);
        shows = spot(away, 0.28 + 0.11 * cos(5.0 * turn));
        print = mix(print, vec3(1.5, 0.9, 0.2), spot(away, 0.11));
    } else if (kind == 6.0) shows = step(0.72, fract(at.x / 0.036));
    return folds * mix(vec3(1.0), print, shows * fades);
}
#else
vec3 cloth() { return vec3(1.0); }
#endif

vec3 made() { return vMade.w > 0.5 ? vec3(fur()) : vMade.w > -2.0 ? vec3(1.0) : cloth(); }
#else
flat in vec3 vShade, vSun;
vec3 made() { return vec3(1.0); }
#endif
in vec3 vAt;
out vec4 Colour;
#ifdef INSIDE
#include patches.glsl
void main() { Colour = SHOW((vShade + vSun * patch_(vAt)) * made()); }
#else
void main() { Colour = SHOW((vShade + vSun * sunlit(vAt)) * made()); }
#endif

// A hall's polished floor.
#include polished.glsl

vec3 painted() {
    vec3 c = daylit();
#ifdef LAMPED
    c += lamps(vAt, vNormal) * vPaint.rgb * vPaint.a;
#endif
#ifdef FINE
    return c * (1.12 + (texture(Grain, vOn * 0.041).r - 0.5) * 0.36 + (texture(Grain, vOn * 0.37, -0.7).g - 0.5) * 0.70);
#else
    return c * (0.80 + 0.40 * texture(Grain, vOn * 0.30).g);
#endif
}

vec4 mirroring(vec3 c) { return polished(c); }

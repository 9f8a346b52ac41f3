// Roads, yards and pavements, with the gravel beside them.
#include worn.glsl
in vec3 vWorn;                          // see road.vert.glsl
uniform sampler2D Wear;

// Earth and asphalt look at the same picture, each at its own size: without a graphics card every pixel would pay for both.
#ifdef FINE
float sharper() { return isEarth(vWorn.z) ? -1.0 : 0.0; }
vec2 onGrain() { return vOn * (isEarth(vWorn.z) ? 0.17 : 0.9); }
vec2 rough() { return texture(Grain, onGrain(), sharper()).rg; }
float grit() { return texture(Grain, vOn * 0.37, -0.7).g; }
#else
vec2 rough() { return texture(Grain, vOn * 0.9).rg; }
float grit() { return isAsphalt(vWorn.z) ? 0.5 : texture(Grain, vOn * 0.30).g; }        // asphalt has grains of its own
#endif
#ifdef WET
#include wet.glsl
float soaked() { return mix(1.0, 0.62, Weather.y * vOpen); }
#else
float soaked() { return 1.0; }
vec4 mirroring(vec3 c) { return SHOW(c); }
#endif

#ifdef LAMPED
// Stones: 1 on one in the tar.
vec3 headlit(float stones) {
    vec3 lit = lamps(vAt, vNormal) * vPaint.rgb * vPaint.a;
#ifdef WET
    if (!isLine(vWorn.z)) lit *= mix(1.0, 0.65, Weather.y * vOpen);        // water throws it on ahead; painted lines throw it back
#endif
    if (isEarth(vWorn.z)) lit *= 0.5;                       // pale gravel right before the lamps would outshine the road
#ifdef FINE
    if (isAsphalt(vWorn.z)) lit *= vec3(1.06, 0.95, 0.90) * (0.62 + 0.7 * stones);       // asphalt stays grey, and stones in it glitter
#endif
    return lit;
}
#endif

vec3 wear(float grit) {
#ifdef FINE
    vec4 worn = texture(Wear, vWorn.xy, -0.7);
    float low = late() * dazzling(normalize(vAt - Eye.xyz));
    worn.a += low * (2.6 * max(worn.a - 0.92, 0.0) - 0.24 * worn.a);        // before a low sun tracks shine, for they are smooth, and the rest is dark
    vec3 wear = worn.rgb * worn.rgb * 4.0;
    wear = mix(wear, vec3(min(grey(wear), 1.35)), 0.8 * High.w);        // sand at the rim would be one more yellow line
#else
    vec4 worn = texture(Wear, vWorn.xy);
    vec3 wear = worn.rgb * worn.rgb * 4.0;
#endif
    if (isAsphalt(vWorn.z)) return wear * worn.a;           // wheels run in tracks
    wear = tint(min(wear, 1.0), vWorn.z);         // no sand on paint and concrete
    return isLine(vWorn.z) ? wear * (1.0 - 0.42 * smoothstep(0.52, 0.68, grit)) : wear;        // paint comes off in flakes
}

#ifdef FINE
#include road.near.glsl
#else
vec3 painted() {
    vec3 c = daylit();
#ifdef LAMPED
    c += headlit(0.0);
#endif
    return c * (0.80 + 0.40 * grit()) * wear(grit()) * soaked();
}
#endif

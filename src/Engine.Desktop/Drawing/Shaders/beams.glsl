// Lamps that move. Those with an opening are head lamps: they throw a pool of light so many metres ahead, which
// thins out from there, and leave what is above their axis darker, or they would blind whoever comes towards them.
vec3 lamp(vec4 place, vec4 colour, vec4 way, vec3 at, vec3 normal) {
    vec3 to = place.xyz - at;
    float q = dot(to, to), near = max(1.0 - q * place.w, 0.0), back = inversesqrt(q), pool = colour.w * back;
#ifdef PART
    const float upright = 1.0;                              // a car's bonnet, too: it went dark before the rest
#else
    float upright = 1.0 - normal.y * normal.y;
#endif
    to *= back;
    float a = near, facing = max(dot(to, normal), 0.0), ahead = -dot(to, way.xyz), rim = clamp((ahead - way.w) / (1.0 - way.w), 0.0, 1.0);
    // what stands upright leaves the light as slowly as it comes by, and is last lit from the side: a car's white went grey at once
    rim = max(rim, ahead * upright * clamp(pool - 1.0, 0.0, 1.0));
    pool = pool > 1.0 ? mix(max(0.08, pool * (2.0 - pool)), 1.0 / pool, upright) : pool * (2.0 - pool);
#ifdef FINE
    pool *= 0.40 + 0.60 * pool;                             // and softly goes over into the night
#endif
    if (way.w > -0.99) a *= rim * rim * (3.0 - 2.0 * rim) * pool * (0.70 + 0.30 * facing)
        * mix(1.0, 0.36, smoothstep(0.03, 0.13, -to.y - way.y));
    else a *= near * (0.10 + 0.90 * facing);
    return colour.rgb * a;
}

#ifdef FINE
const int MOST_BEAMS = BEAMS;
#else
const int MOST_BEAMS = 4;
#endif

// Written out by the compiler: without a graphics card, values whose place a loop works out take three times as long to read.
vec3 lamps(vec3 at, vec3 normal) {
    vec3 sum = vec3(0.0);
#if defined(FADING) && defined(FINE) && defined(CARDLESS)
    for (int i = 0; i < int(Many.x); i++)                   // but what fades is ready for lamps by day, too, when there are none
#else
    for (int i = 0; i < MOST_BEAMS; i++)
        if (i < int(Many.x))
#endif
            sum += lamp(Beams[i * 3], Beams[i * 3 + 1], Beams[i * 3 + 2], at, normal);
    return sum;
}

// Share of the sun that passing clouds take: their shade drifts over the land. It repeats with the regions, so that it goes on from one to the next.
#ifdef FINE
float cloudedAt(vec2 on) { return smoothstep(0.69, 0.76, 0.28 * Weather.x - 0.03 * late() + 0.05 * moonshine() + textureLod(Grain, on / 600.0 + vec2(Clouds.w * 3.0, 0.0), 2.0).r); }
#else
float wave(float x) { return abs(fract(x) - 0.5) * 2.0; }

float cloudedAt(vec2 on) {
    vec2 p = on / 600.0 + vec2(Clouds.w * 3.0, 0.0);
    return smoothstep(1.34, 1.62, wave(p.x + 0.22 * wave(p.y * 2.0)) + wave(p.y + 0.20 * wave(p.x * 2.0 + 0.3)) + 0.5 * wave(p.x * 3.0 - p.y * 2.0));
}
#endif

#ifdef FINE
// Where a closed sky breaks, its light wanders over the land in patches, golden by day.
float breaks(vec2 on, float away) {
    float closed = smoothstep(0.62, 0.74, Weather.x) * smoothstep(10.0, 50.0, away);
    return closed > 0.0 ? closed * smoothstep(0.52, 0.60, textureLod(Grain, on / 1200.0 + vec2(Clouds.w * 1.5, 0.4), 2.0).r) : 0.0;
}

// Among many clouds the sun seems warmer where it comes through.
vec3 brokenBy(float share) { return 1.0 + (1.0 - ToSun.w) * (share * vec3(3.0, 2.2, 1.1) + smoothstep(0.46, 0.54, Weather.x) * smoothstep(0.66, 0.60, Weather.x) * vec3(0.34, 0.26, 0.10)); }

// What both make of the light in the shade.
float shadedBy(float passing, float share) { return 1.0 + mix(0.30 * share - 0.35 * passing, 1.3 * share, ToSun.w); }
#endif

// Around the player the sun shines, in the evening as far as he sees a meadow's flowers.
float clouded(vec2 on, float away) {
    float strength = CabLight.w * (1.25 - 0.50 * late());
#ifdef FINE
    float night = moonshine();
    strength += 0.60 * night;                               // by night no meadow is evenly lit, not even beside him
#else
    const float night = 0.0;
#endif
    strength *= smoothstep(15.0 - 35.0 * night, 75.0 - 15.0 * night, away * (1.0 - 0.6 * late()));
    return strength > 0.0 ? strength * cloudedAt(on) : 0.0;
}

// What clouds make of the light in the shade and of the sun's.
void passClouds(vec2 on, float away, inout vec3 shade, inout vec3 sun) {
    float passing = clouded(on, away);
    sun *= 1.0 - passing;
#ifdef FINE
#ifdef CARDLESS
    const float open = 0.0;                                 // there every corner would look for them, in any weather
#else
    float open = breaks(on, away);
#endif
    shade *= shadedBy(passing, open);
    sun *= brokenBy(open);
#endif
}

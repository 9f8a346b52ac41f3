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
// Below a closed sky broad pools of sun wander over the land. One of them always lies around the player and his road.
float pools(vec2 on, float away) {
    float least = mix(mix(0.36, 0.34, smoothstep(20.0, 80.0, away)), 0.48, smoothstep(150.0, 500.0, away));
    return smoothstep(least, least + 0.13, textureLod(Grain, on / 1200.0 + vec2(Clouds.w * 1.5, 0.4), 2.0).r) * mix(0.50, 1.0, smoothstep(10.0, 60.0, away));
}

// What they make of the light in the shade and of the sun's.
void breakThrough(vec2 on, float away, inout vec3 shade, inout vec3 sun) {
    float closed = smoothstep(0.62, 0.74, Weather.x);
    if (closed <= 0.0) return;
    float pool = pools(on, away), day = closed * (1.0 - ToSun.w);
    shade *= mix(vec3(1.0 + 1.3 * closed * ToSun.w * pool), mix(vec3(1.16, 1.15, 1.30), vec3(1.16, 1.15, 1.14), pool), day);
    sun *= mix(vec3(1.0), mix(vec3(1.30, 1.24, 1.16), vec3(3.5, 3.05, 2.45), pool), day);
}
#endif

// 1 among many clouds, between which the sun still shines.
float heaped() { return smoothstep(0.46, 0.54, Weather.x) * smoothstep(0.66, 0.60, Weather.x) * (1.0 - ToSun.w); }

// Around the player the sun shines, in the evening and among many clouds as far as he sees a meadow's flowers.
float clouded(vec2 on, float away) {
    float strength = CabLight.w * (1.25 - 0.50 * late());
#ifdef FINE
    float night = moonshine();
    strength += 0.60 * night;                               // by night no meadow is evenly lit, not even beside him
#else
    const float night = 0.0;
#endif
    strength *= smoothstep(15.0 - 35.0 * night, 75.0 - 15.0 * night, away * (1.0 - 0.6 * max(late(), isFine ? heaped() : 0.0)));
    return strength > 0.0 ? strength * cloudedAt(on) : 0.0;
}

// What clouds make of the light in the shade and of the sun's.
void passClouds(vec2 on, float away, inout vec3 shade, inout vec3 sun) {
    float passing = clouded(on, away);
    sun *= 1.0 - passing;
#ifdef FINE
    shade *= 1.0 - (0.35 - 0.25 * heaped()) * passing * (1.0 - ToSun.w);
    sun *= 1.0 + heaped() * vec3(0.34, 0.26, 0.10);        // among many clouds it seems warmer where it comes through
#ifndef CARDLESS
    breakThrough(on, away, shade, sun);                     // without a graphics card every corner would pay for that look
#endif
#endif
}

// Share of the sun that passing clouds take: their shade drifts over the land. It repeats after 600 m, so that it goes on from region to region.
#ifdef FINE
float cloudedAt(vec2 on) { return smoothstep(0.49, 0.55, -0.03 * late() + textureLod(Grain, on / 600.0 + vec2(Clouds.w * 3.0, 0.0), 0.0).r); }
#else
float wave(float x) { return abs(fract(x) - 0.5) * 2.0; }

float cloudedAt(vec2 on) {
    vec2 p = on / 600.0 + vec2(Clouds.w * 3.0, 0.0);
    return smoothstep(1.10, 1.38, wave(p.x + 0.22 * wave(p.y * 2.0)) + wave(p.y + 0.20 * wave(p.x * 2.0 + 0.3)) + 0.5 * wave(p.x * 3.0 - p.y * 2.0));
}
#endif

// Around the player the sun shines, in the evening as far as he sees a meadow's flowers.
float clouded(vec2 on, float away) {
    float strength = CabLight.w * (0.75 + 0.35 * clamp(ToSun.y * 6.0 - 1.5, 0.0, 1.0));
#ifdef FINE
    strength += 0.75 * High.w * ToSun.w + 0.5 * CabLight.w * late();         // by night no meadow is evenly lit, and a low sun picks out some
#endif
    strength *= smoothstep(10.0, 60.0 + 40.0 * ToSun.w, away * (1.0 - 0.6 * late()));
    return strength > 0.0 ? strength * cloudedAt(on) : 0.0;
}

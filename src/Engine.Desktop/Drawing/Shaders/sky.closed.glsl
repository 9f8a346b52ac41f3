// A closed sky. Gives the share of what lies behind it that it covers.
#ifdef FINE
// Where a closed sky ends above the land the day comes in, gold below and blue above; by night the moon's light.
vec3 rift(vec3 d, vec3 low) {
    vec3 gold = mix(vec3(1.55, 1.12, 0.62), vec3(1.60, 0.66, 0.28), evening()), blue = vec3(0.34, 0.62, 1.02);
    float near = sunward(d);
    vec3 day = mix(gold * (0.60 + 0.5 * near), blue, smoothstep(0.02, 0.24 + 0.10 * near, d.y));
    return mix(day, low * 1.6 + vec3(0.02, 0.05, 0.07), ToSun.w);
}

float billows(vec2 u) { return 1.0 - abs(2.0 * texture(Grain, u).r - 1.0); }

// A wide ceiling with bellies, whose ragged rim hangs over the rift.
float closedSky(vec3 d, vec3 low, float drift, out vec3 cloud) {
    vec2 u = d.xz / (d.y + 0.16) * 0.10 + vec2(drift, 0.13), side = normalize(d.xz + 0.0001);
    float wide = texture(Grain, u * 0.8).r, fine = billows(u * 1.9 + 0.3) * 0.6 + billows(u * 4.3 + 0.6) * 0.4, n = wide * 0.6 + fine * 0.4;
    float hangs = d.y - 0.07 - 0.22 * texture(Grain, side * 0.16 + drift).r + 0.24 * (n - 0.5);
    float lit = painted(clamp(0.45 + 3.0 * (wide - 0.5) + 1.2 * (fine - 0.72), 0.0, 1.0));
    vec3 day = rift(d, low);
    cloud = mix(Middle.rgb * mix(vec3(0.26, 0.34, 0.54), vec3(0.34, 0.44, 0.62), ToSun.w), Middle.rgb * mix(vec3(0.82, 0.92, 1.10), vec3(1.00, 1.10, 1.26), ToSun.w), lit) * Clouds.rgb;
    cloud += day * (0.55 * smoothstep(0.16, 0.0, hangs) * (0.3 + 0.7 * fine));
    float least = mix(0.55, 0.72, smoothstep(0.76, 1.0, Weather.x)), thin = (wide + 0.30 * (fine - 0.72) - least) * 20.0, high = smoothstep(0.0, 0.12, SunAt.y);     // while the sun is up it opens here and there, with silver rims
    cloud = mix(cloud, vec3(1.10, 1.04, 0.96), high * smoothstep(-1.6, 0.2, thin) * (0.45 + 0.4 * sunward(d)));
    return smoothstep(0.0, 0.03, hangs) * (1.0 - 0.9 * high * smoothstep(0.0, 1.2, thin));
}

// Broad shafts of light fall from its rim to the land, behind the heaps; all of them come from the sun, around which they would be thin and hard.
float shafts(vec3 d) {
    vec2 foot = d.xz - SunAt.xz * (d.y / max(SunAt.y, 0.45));
    return smoothstep(0.42, 0.66, textureLod(Grain, normalize(foot + 0.0001) * 0.35 + Clouds.w, 3.0).r) * smoothstep(0.15, 0.65, length(foot)) * smoothstep(0.34, 0.08, d.y) * (1.0 - ToSun.w);
}
#else
float closedSky(vec3 d, vec3 low, float drift, out vec3 cloud) {
    float n = 0.09 + 0.80 * texture(Grain, d.xz / (d.y + 0.12) * 0.085 + vec2(drift, 0.13)).r, thick = n + Weather.x - 1.0;
    float lit = 0.80 - 0.60 * smoothstep(0.05, 0.50, thick);       // the thicker, the darker from below
    // it has bellies, and bright places where the day comes in
    cloud = mix(Middle.rgb * 0.74 + low * 0.20, low * 0.58 + SunAloft.rgb * 0.20 + Middle.rgb * 0.30, lit) * Clouds.rgb * (0.76 + 0.34 * lit)
        * mix(vec3(3.9, 3.4, 2.7), vec3(0.9), smoothstep(0.32, 0.60, n)) * (0.90 + 0.6 * d.y);
    return smoothstep(0.0, 0.11, thick) * 0.90 * smoothstep(0.015, 0.16, d.y);
}
#endif

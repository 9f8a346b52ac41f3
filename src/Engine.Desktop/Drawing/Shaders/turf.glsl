// Grass where it is green, what wind drew into it where it is sand, clods where it is earth, nothing on snow.
// Ripples: below 0 in their shade. The others are what the pictures show there, from 0 to 1; tussocks: how they rise towards the sun.
float turf(vec3 paint, float ripples, float grains, float clods, float blades, float tussocks) {
    float sand = ripples * smoothstep(0.26, 0.36, paint.r) + (grains - 0.5) * 0.32 + (clods - 0.5) * mix(0.7, 0.2, smoothstep(0.26, 0.42, paint.r));
    float grass = ((blades - 0.46) * 0.55 + clamp(tussocks * 2.0, -0.12, 0.12)) * (1.0 - 0.5 * High.w);       // single blades lie flat there, and would be streaks
    return 1.0 + mix(sand, grass, grown(paint)) * smoothstep(0.75, 0.55, paint.b);
}

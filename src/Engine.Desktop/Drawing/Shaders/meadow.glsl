// The broad tones of the land, which grass shares with the ground it grows on.

// How much of the ground is grass. Paint: its own colour, as light.
float grown(vec3 paint) { return smoothstep(1.45, 1.15, paint.r / max(paint.g, 0.001)); }

// Two greens with a soft rim between them, and the moon draws the dunes. All from 0 to 1: how green it is, broad clouds, patches.
vec3 tones(float green, float cloud, float patches) {
    cloud = mix(cloud, 0.22 + 0.56 * smoothstep(0.42, 0.58, cloud), max(High.w, 0.8) * green);
    return 1.0 + green * mix(vec3(-0.07, -0.05, -0.06), vec3(0.05, 0.04, 0.01), patches) * (1.0 - 0.5 * High.w) + High.w * green * (patches - 0.5) * vec3(0.08, 0.10, -0.04) + (cloud - mix(0.5, 0.62, green * (1.0 - High.w))) * mix(mix(vec3(0.36, 0.22, 0.05), vec3(0.56, 0.44, 0.16), green), vec3(1.72, 1.68, 0.80), High.w);
}

// Before head lamps, which are amber, grass is a quiet green, neither lime nor mustard, and sand not orange.
vec3 byLamp(vec3 paint) {
    float pale = grey(paint);
    return mix(mix(paint, vec3(pale), 0.25), pale * vec3(0.66, 0.92, 0.36), 0.8 * lush(paint)) * vec3(0.62, 0.60, 0.50);
}

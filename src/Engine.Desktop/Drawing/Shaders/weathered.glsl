// What rain and frost have painted on cliffs of grey rock. On: along a face, and up.
const float unseen = 220.0;             // metres

// Around: the same along all faces, so that beds go on round corners.
vec3 weathered(vec2 on, float around, float away) {
    const float ledge = 7.5;            // metres from one to the next; water runs down from them, and ends in points
    float night = moonshine(), cloud = texture(Grain, vec2(around, on.y) * 0.016).r, y = on.y + 5.0 * cloud, soft = 0.02 + 0.0004 * away;
    float bed = smoothstep(0.45, 0.55, texture(Grain, vec2(0.37, y * 0.0050)).g);
    float below = fract(y / ledge), run = texture(Grain, vec2(on.x * 0.11, on.y * 0.005)).r;
    float wet = smoothstep(0.0, 0.05, run - mix(0.72, 0.50, below)) * smoothstep(1.0, 1.0 - soft, below);
    float lichen = smoothstep(0.57, 0.61, texture(Grain, on * 0.19 + 0.3).r) * smoothstep(0.60, 0.66, cloud) * (1.0 - night);
    vec3 c = mix(vec3(0.92, 0.91, 0.94), vec3(1.05, 1.04, 1.01), bed) * tint(vec3(0.84, 0.84, 0.89), wet) * tint(vec3(1.08, 1.02, 0.82), lichen);
    float rim = below * below * smoothstep(1.0, 1.0 - soft, below) * smoothstep(0.40, 0.58, run);
    c *= 1.0 + 1.1 * night * overcast() * rim * rim;       // on stormy nights ledges keep what light there is
    return 1.0 + (c - 1.0) * (1.0 + 0.7 * night) * smoothstep(unseen, 70.0, away);       // moonlight alone would show little of it
}

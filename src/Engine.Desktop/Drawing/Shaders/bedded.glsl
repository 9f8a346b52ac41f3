// Red rock was laid down in thin layers. From close by each has an edge that takes the light, and shade below it. On: aside and up.
vec3 bedded(vec2 on, float away) {
    float y = 0.021 * (on.y + 5.0 * texture(Grain, on * vec2(0.004, 0.010)).r), broken = texture(Grain, on * vec2(0.030, 0.075)).r;
    float layer = smoothstep(0.46, 0.54, texture(Grain, vec2(0.37, y)).g), above = smoothstep(0.46, 0.54, texture(Grain, vec2(0.37, y + 0.0022)).g);
    float seen = smoothstep(170.0, 30.0, away) * smoothstep(0.36, 0.52, broken);
    return mix(vec3(1.0), mix(vec3(0.86, 0.82, 0.85), vec3(1.07, 1.06, 1.02), layer) * (1.0 + 0.26 * (layer - above)), seen);
}

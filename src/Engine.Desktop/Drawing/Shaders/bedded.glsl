// Red rock was laid down in layers, each with an edge that takes the light and shade below it: thin ones from close by, from afar only great ones. On: aside and up.
const float afar = 160.0;               // metres: from here on red walls have few planes as large as houses, or one would see the picture again and again

// Thin: how many of them there are.
vec3 layers(vec2 on, float thin, float away) {
    float y = 0.021 * thin * (on.y + 5.0 * texture(Grain, on * vec2(0.004, 0.010)).r), edge = 0.0022 + 0.000012 * away;
    float layer = smoothstep(0.46, 0.54, texture(Grain, vec2(0.37, y)).g), above = smoothstep(0.46, 0.54, texture(Grain, vec2(0.37, y + edge)).g);
    float seen = smoothstep(0.36, 0.52, texture(Grain, on * vec2(0.030, 0.075) * thin).r);
    return tint(mix(vec3(0.86, 0.82, 0.85), vec3(1.07, 1.06, 1.02), layer) * (1.0 + (0.34 + 0.4 * moonshine()) * (layer - above)), seen);
}

vec3 bedded(vec2 on, float away) {
    vec3 c = vec3(1.0);
    if (away < 2.0 * afar) c = layers(on, 1.0, away);
    if (away > afar) c = mix(c, mix(layers(on, 0.22, away), vec3(1.0), smoothstep(400.0, 900.0, away)), min(away / afar - 1.0, 1.0));
    return c;
}

// What a cab is made of, as seen from half a metre: leather and cloth are a little uneven, wood and brushed metal have a grain.
in vec3 vOwn;
uniform sampler2D Grain;

float material(float gloss) {
    if (gloss > 0.48 && gloss < 0.52) {
        vec2 on = vec2(vOwn.x * 0.22, vOwn.y * 2.6 + vOwn.z * 1.9);
        float grown = texture(Grain, on + texture(Grain, on * vec2(1.7, 0.3)).r * 0.10).r;
        return 0.46 + 0.72 * grown + 0.20 * smoothstep(0.46, 0.56, grown) + 0.20 * texture(Grain, on * vec2(2.0, 3.0)).g;
    }
    if (gloss > 0.30) return 1.0;
    vec2 on = vec2(vOwn.x + vOwn.z * 0.31, vOwn.y + vOwn.z * 0.83);
    return 0.88 + 0.14 * texture(Grain, on * 1.3).r + 0.10 * texture(Grain, on * 5.0).g;
}

// Fine creases in smooth leather catch the light of the windows.
vec3 creased(vec3 n, float gloss) {
    if (gloss < 0.15 || gloss > 0.30) return n;
    vec2 on = vec2(vOwn.x + vOwn.z * 0.31, vOwn.y + vOwn.z * 0.83) * 4.0, here = texture(Grain, on).rg;
    vec2 rise = vec2(texture(Grain, on + vec2(0.004, 0.0)).g, texture(Grain, on + vec2(0.0, 0.004)).g) - here.g;
    return normalize(n + vec3(rise.x, rise.y, rise.x * 0.31 + rise.y * 0.83) * 0.45);
}

// Light becomes a picture: contact shadows, glare, exposure, and the last touch to its colours.
#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture, Occlusion, Bloom;

// Deep shade keeps its colours, pale ones gain most, and rain deepens all. By day shade turns a little to the blue, light to the sun's warmth.
vec3 graded(vec3 c, float land) {
    float high = max(c.r, max(c.g, c.b)), low = min(c.r, min(c.g, c.b)), light = grey(c), deep = 1.0 - light, day = 1.0 - ToSun.w, noon = day * (1.0 - late());
    deep *= deep;
    c = mix(vec3(light), c, 1.18 + 0.20 * day * Weather.y - 0.14 * (high - low) / max(high, 0.001)) * (1.0 + 0.45 * day * deep * deep * deep);
    c = mix(c, c * c * (3.0 - 2.0 * c), 0.08 + 0.15 * noon + 0.16 * (day - noon) + 0.18 * ToSun.w + 0.10 * day * foggy());
    c *= 1.0 + vec3(0.54, 0.62, 0.46) * (moonshine() * land * deep * deep * deep);        // by night eyes find shapes in the dark
    c.r -= 0.07 * noon * max(c.g - c.b, 0.0) * smoothstep(-0.06, 0.06, c.g - c.r);        // a warm sun would turn fresh grass yellow
    return c + mix(vec3(-0.010, 0.000, 0.016), vec3(0.016, 0.006, -0.012), smoothstep(0.1, 0.75, light)) * ((day + 2.2 * (day - noon)) * 4.0 * light * (1.0 - light));
}

// Each channel by itself would turn bright red to salmon, and grass to yellow, in the sun and before lamps; a low sun's clouds live on that.
vec3 toned(vec3 c, float land) {
    float high = max(max(c.r, max(c.g, c.b)), 0.0001), warm = clamp(1.6 * (max(c.r, c.g) - c.b) / high, 0.0, 1.0);
    return mix(tone(c), tone(vec3(high)) * sqrt(c / high), 0.6 * warm * max(clamp(ToSun.y * 5.0 - 1.0, 0.3 * land, 1.0), ToSun.w));
}

void main() {
    vec4 light = texelFetch(Picture, ivec2(gl_FragCoord.xy), 0);
    vec3 c = light.rgb;
#ifdef OCCLUSION
    c *= mix(vec3(0.26, 0.26, 0.34), vec3(1.0), texture(Occlusion, uv).r);
#endif
#ifdef BLOOM
    vec3 spilt = texture(Bloom, uv).rgb * 0.50;
    float spill = max(spilt.r, max(spilt.g, spilt.b));
    c += spilt * (spill / (spill + 0.5 * (1.0 - ToSun.w) + 0.0001));       // by day a little of it, everywhere, is only a veil
#endif
    c = graded(toned(c, light.a), light.a);
    vec2 q = uv - 0.5;
    c *= 1.0 - 0.36 * dot(q, q);
    Colour = vec4(c, light.a);
}

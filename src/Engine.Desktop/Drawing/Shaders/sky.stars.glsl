// What shines by night.
float dice(vec3 p) {
    p = fract(p * 0.3183099 + 0.1) * 17.0;
    return fract(p.x * p.y * p.z * (p.x + p.y + p.z));
}

// Few bright stars and many faint ones, denser along one band. The brighter, the larger, and none smaller than a pixel.
float star(vec3 at, float cells, float kind) {
    float size = max(0.0011 + 0.0014 * fract(kind * 977.0) * fract(kind * 977.0), 0.7 * Ahead.w) * cells;
    return 1.0 - smoothstep(size * 0.3, size, length(fract(at) - 0.5));
}

#ifdef FINE
// It lies so low that one sees it from behind a wheel. Dark lanes part its glow, which would look like a searchlight.
vec3 milkyWay(vec3 d) {
    float aside = dot(d, vec3(0.226, 0.750, 0.620)), milky = smoothstep(0.34, 0.0, abs(aside));
    vec2 along = vec2(dot(d, vec3(-0.257, 0.660, -0.705)), aside);
    float lanes = texture(Grain, along * 0.7 + 0.2).r * 0.6 + texture(Grain, along * vec2(1.7, 2.6)).r * 0.4;
    vec3 grid = d * 170.0;
    return mix(vec3(0.04, 0.08, 0.20), vec3(0.17, 0.14, 0.20), lanes * milky) * (milky * milky * smoothstep(0.38, 0.66, lanes) * smoothstep(0.98, 0.80, dot(d, Moon.xyz)) * 0.5)
        + vec3(0.8, 0.88, 1.0) * (step(0.975 - 0.07 * milky, dice(floor(grid))) * star(grid, 170.0, 0.0) * 0.45);
}
#endif

vec3 stars(vec3 d) {
    vec3 grid = d * 90.0;
    float kind = dice(floor(grid)), bright = step(0.983, kind) * star(grid, 90.0, kind) * (0.35 + 1.3 * fract(kind * 977.0));
    vec3 c = mix(vec3(0.75, 0.86, 1.0), vec3(1.0, 0.88, 0.72), fract(kind * 311.0)) * bright * 1.3;
#ifdef FINE
    c += milkyWay(d);
#else
    c *= 1.6;       // the way to the window blurs them
#endif
    return c * 1.5 * smoothstep(0.01, 0.16, d.y) * Moon.w;
}

// With its seas, in a halo.
vec3 moon(vec3 d) {
    float m = max(dot(d, Moon.xyz), 0.0);
    vec2 face = vec2(dot(d, normalize(cross(Moon.xyz, vec3(0.0, 1.0, 0.01)))), d.y - Moon.y) * 11.0;
    float disc = smoothstep(0.99940, 0.99952, m) * mix(0.62, 0.20, smoothstep(0.42, 0.60, texture(Grain, face * 0.9 + 0.2).r));
    return MoonLight.rgb * (mix(0.3, 1.0, ToSun.w) * disc + 0.035 * pow(m, 30.0) + 0.12 * pow(m, 240.0) + 0.20 * pow(m, 1440.0));
}

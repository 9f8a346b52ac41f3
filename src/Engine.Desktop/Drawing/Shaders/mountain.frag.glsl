// Mountains: beds in red rock, elsewhere gullies with a lit and a dark side.
flat in vec3 vFacet;
in float vHigh;

// Land: 1 where the ground's map shows something else.
vec3 mountain(float land) {
    if (land >= 0.5) return vFacet;
    float red = sandstone(vFacet);
    if (red > 0.0) {
        float bed = smoothstep(0.40, 0.60, texture(Grain, vec2(0.31, vHigh * 0.0008)).g);
        return vFacet * tint(mix(vec3(0.72, 0.60, 0.58), vec3(1.16, 1.36, 1.40), bed), red);
    }
    vec2 at = vOn * 0.0034 + vHigh * 0.0011;
    return vFacet * (0.95 + clamp((texture(Grain, at).r - texture(Grain, at + ToSun.xz * 0.022).r) * mix(2.6, 1.3, moonshine()), -0.34, 0.34));
}

// Before the moon peaks are silver, across from it their snow would be white paint: 1 there.
float across() { return smoothstep(0.5, -0.5, dot(normalize(vAt - Eye.xyz), ToSun.xyz)); }

// Snow gleams by moonlight, but only the moon itself shines.
float snowlit(float land) { return isFine ? 1.0 + mix(0.9, 0.5, across()) * moonshine() * (1.0 - land) * snow(vFacet) : 1.0; }
vec3 moonlit(vec3 c) { return isFine ? c / (1.0 + mix(4.5, 10.0, across()) * moonshine() * max(grey(c) * Sun.w - 0.09, 0.0)) : c; }

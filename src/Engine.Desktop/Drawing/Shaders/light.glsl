// Sun and lamps on a surface.
uniform sampler2DShadow Depths;

float tap(vec2 u, float z) { return texture(Depths, vec3(u, z)); }

// Share of the sun that reaches a place in one of the maps, which lie side by side.
float sunIn(int map, vec3 s) {
    vec2 u = vec2((s.x + float(map)) / float(CASCADES), s.y), t = Texel.xy;
#ifdef FINE
    return 0.25 * (tap(u + vec2(-0.95, -0.32) * t, s.z) + tap(u + vec2(0.32, -0.95) * t, s.z)
        + tap(u + vec2(0.95, 0.32) * t, s.z) + tap(u + vec2(-0.32, 0.95) * t, s.z));
#else
    return 0.5 * (tap(u + vec2(-0.75, 0.25) * t, s.z) + tap(u + vec2(0.75, -0.25) * t, s.z));
#endif
}

vec3 inMap(int map, vec3 at) {
    vec4 w = vec4(at, 1.0);
    return vec3(dot(Shadows[map * 3], w), dot(Shadows[map * 3 + 1], w), dot(Shadows[map * 3 + 2], w));
}

float inOpenLand(vec3 at) {
#if CASCADES == 0
    return 1.0;
#else
    float d = distance(at, Eye.xyz);
#if CASCADES == 1
    int map = 0;
#else
    int map = d < Reach.x ? 0 : d < Reach.y ? 1 : 2;
    if (map >= CASCADES) return 1.0;
#endif
    vec3 s = inMap(map, at);
    vec2 rim = abs(s.xy - 0.5);
    if (max(rim.x, rim.y) > 0.497 || s.z > 1.0) return 1.0;
    return mix(sunIn(map, s), 1.0, max(smoothstep(Reach.w * (1.0 - Texel.w), Reach.w, d), MoonLight.w));
#endif
}

float sunlit(vec3 at) {
#ifdef HALL
    vec3 h = inHall(at);
    if (isIndoors(h)) {
        float sun = sunIndoors(h);
        return sun > 0.0 ? sun * inOpenLand(at) : 0.0;
    }
#endif
    return inOpenLand(at);
}

#ifdef LAMPED
#include beams.glsl
#endif

#ifdef FADING
flat in float vMissing;
// While one level of detail gives way to the next, each shows the pixels that the other leaves out.
void fade() {
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    if (vMissing >= 0.0 ? noise < vMissing : noise >= -vMissing) discard;
}
#endif

#include frame.glsl
in vec2 vOn;
in vec3 vScreen;
flat in vec3 vForm, vSky;
out vec4 Colour;
uniform sampler2D Last;
void main() {
    vec2 p = vOn, screen = vScreen.xy / vScreen.z * 0.5 + 0.5;
    float t = 0.0, seed = vForm.y;
    if (vForm.x > 0.0 && p.y < 0.0) {                                   // the head narrows softly into a thin trail
        t = -p.y / (1.0 + vForm.x);
        float head = smoothstep(min(1.8, 1.0 + vForm.x), 0.0, -p.y);
        p = vec2(p.x / (mix(0.26, 1.0, head) * (1.0 - 0.5 * t)), p.y * 0.5 * head);
    }
    float r = length(p * (1.0 + vec2(0.16, 0.20) * seed)) + (fract(seed * 7.0) - 0.5) * 0.45 * p.x * p.y;     // no two alike
    if (r > 1.0) discard;
    vec2 u = screen - p * vec2(0.11, 0.20) * (0.35 + 0.65 * r * r);
    u.y = max(u.y, 0.40);                                               // the cab's own dashboard is not in it
    vec4 seen = texture(Last, u);
    if (seen.a < 0.02) seen = texture(Last, vec2(u.x, u.y + 0.22));
    if (seen.a < 0.02) seen.rgb = SHOW(Horizon.rgb * 0.55).rgb;         // a pillar stands before it
    seen.rgb = mix(seen.rgb, vec3(grey(seen.rgb)), 0.35);      // each holds the whole land and its sky
    float rim = smoothstep(0.35, 0.95, r), below = smoothstep(0.55, -0.75, p.y);       // upside down: the sky gathers at its lower rim, the ground at its upper one
    vec3 c = mix(seen.rgb * mix(0.92, 0.62, rim * (1.0 - below)), max(seen.rgb, vSky) * 1.05, rim * below * 0.45);
#ifdef FINE
    c = max(c, texture(Last, screen).rgb);                              // water is clear: no drop is a speck before the road or the sky
    vec3 ahead = texture(Last, vec2(0.5, 0.60) - p * vec2(0.42, 0.28)).rgb;      // each holds all lamps of the road
    c += ahead * smoothstep(0.6, 1.6, max(ahead.r, ahead.b)) * (0.8 * ToSun.w * (1.0 - t));
#endif
    c += seen.rgb * seen.rgb * 0.35;                                       // lamps flare up in it
    c += mix(0.30, 0.06, ToSun.w) * smoothstep(0.32, 0.08, length((p - vec2(-0.34, 0.40)) * vec2(1.0, 1.4))) * (1.0 - t);
    float k = smoothstep(1.0, 0.66, r) * vForm.z * 0.85 * (1.0 - t) * (1.0 - t);
    Colour = vec4(c * k, k);
}

#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Grain;

float dice(vec3 p) {
    p = fract(p * 0.3183099 + 0.1) * 17.0;
    return fract(p.x * p.y * p.z * (p.x + p.y + p.z));
}

void main() {
    vec2 q = uv * 2.0 - 1.0;
    vec3 d = normalize(Right.xyz * q.x + Up.xyz * q.y + Ahead.xyz), c = sky(d);
    float s = max(dot(d, ToSun.xyz), 0.0);
    if (ToSun.w > 0.5) {
        vec3 grid = d * 90.0;
        float star = step(0.985, dice(floor(grid))) * smoothstep(0.30, 0.0, length(fract(grid) - 0.5));
        c += vec3(0.9, 0.95, 1.0) * star * smoothstep(0.02, 0.3, d.y) * 1.2;
        c += vec3(1.0, 0.97, 0.88) * (smoothstep(0.99950, 0.99962, s) * 1.6 + 0.10 * pow(s, 220.0));
    } else c += Sun.rgb * smoothstep(0.99962, 0.99976, s) * 6.0;
    if (d.y > 0.0) {
        vec2 u = d.xz / (d.y + 0.12) * 0.085 + vec2(Eye.w * 0.0012, 0.13);
#ifdef FINE
        float n = texture(Grain, u).r * 0.66 + texture(Grain, u * 3.1 + 0.3).r * 0.34;
        float lit = clamp(0.62 + (n - texture(Grain, u + ToSun.xz * 0.02).r * 0.66 - 0.17) * 3.0, 0.0, 1.0);
#else
        float n = texture(Grain, u).r, lit = 0.62;
#endif
        float cover = smoothstep(0.0, 0.16, n + Weather.x - 1.0);
        vec3 cloud = mix(Middle.rgb * 0.80 + Horizon.rgb * 0.16, Horizon.rgb * 0.72 + Sun.rgb * 0.24 + Middle.rgb * 0.12, lit);
        c = mix(c, cloud + Glow.rgb * 0.6 * s * s * s * s, cover * 0.85 * smoothstep(0.015, 0.22, d.y));
    }
    Colour = SHOW(c);
}

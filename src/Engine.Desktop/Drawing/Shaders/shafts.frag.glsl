// Light between things that stand before the sun: each place gathers what it finds of the sky on its way there.
#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;      // only the sky has no alpha
#ifdef CARDLESS
const int STEPS = 8;
#else
const int STEPS = 16;
#endif

void main() {
    vec4 sun = View * vec4(Eye.xyz + SunAt.xyz * 1000.0, 1.0);
    vec2 to = sun.xy / max(sun.w, 0.001) * 0.5 + 0.5 - uv;
    float away = length(to * vec2(length(Right.xyz) / length(Up.xyz), 1.0)), near = 1.0 - smoothstep(0.0, 1.2, away), sum = 0.0;
    if (sun.w > 0.0 && near > 0.0) {
        float first = scattered(gl_FragCoord.xy);
        for (int i = 0; i < STEPS; i++) {
            vec2 u = uv + to * ((float(i) + first) / float(STEPS));
            sum += 1.0 - texture(Picture, clamp(u, 0.0, 1.0)).a;
        }
    }
    Colour = vec4(Glow.rgb * (0.20 * near * near * sum / float(STEPS)), 1.0);
}

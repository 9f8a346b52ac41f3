// How much of the sun one sees, for its glare.
#include frame.glsl
out vec4 Colour;
uniform sampler2D Picture;      // light as it is

void main() {
    vec4 sun = View * vec4(Eye.xyz + SunAt.xyz * 1000.0, 1.0);
    vec2 at = sun.xy / max(sun.w, 0.001), wide = vec2(length(Up.xyz) / length(Right.xyz), 1.0);
    float seen = 0.0;
    for (int i = 0; i < 9; i++) {
        vec2 p = at + (vec2(i % 3, i / 3) - 1.0) * wide * (0.011 / length(Up.xyz));
        seen += smoothstep(1.5, 3.0, grey(texture(Picture, p * 0.5 + 0.5).rgb)) / 9.0;
    }
    bool isThere = sun.w > 0.0 && max(abs(at.x), abs(at.y)) < 1.05;
    Colour = vec4(isThere && seen > 0.0 ? seen : 0.0);        // nor what isn't a number: it would stay
}

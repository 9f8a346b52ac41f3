// To the window's size, with a little more colour: for weak computers, whose picture is coarse. Each place mixes the four pixels
// nearest to it so that lines stay as sharp as they were; their steps are softened before.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // in pixels: x, y; z: 0 for a picture that is smooth already
const float SHARP = 0.4;        // 0 blurs, 1 keeps each pixel as it is

void main() {
    vec2 on = uv * Size.xy, x = fract(on) - 0.5;
    vec3 c = texture(Picture, (on - x + x * (Size.z * (1.0 - SHARP + 2.0 * SHARP * abs(x)))) / Size.xy).rgb;      // the card mixes: one look in place of four
    Colour = vec4(mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12), 1.0);
}

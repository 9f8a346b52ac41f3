in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y
void main() {
    vec2 e = Size.xy;
    Colour = 0.25 * (texture(Picture, uv + e * vec2(-0.5, -0.5)) + texture(Picture, uv + e * vec2(1.5, -0.5))
        + texture(Picture, uv + e * vec2(-0.5, 1.5)) + texture(Picture, uv + e * vec2(1.5, 1.5)));
}

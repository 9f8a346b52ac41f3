// To the window's size.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
void main() { Colour = texture(Picture, uv); }

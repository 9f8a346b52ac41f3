// As it is, to be mixed with what was there.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
void main() { Colour = texture(Picture, uv); }

#include frame.glsl
#include place.glsl
void main() { gl_Position = View * vec4(moved(standing(aPosition)), 1.0); }

// A body's shadow.
#include frame.glsl
#include bones.glsl
layout(location = 0) in vec3 aPosition;
void main() {
    vec4 x, y, z, p = vec4(aPosition, 1.0);
    bend(x, y, z);
    gl_Position = View * vec4(dot(x, p), dot(y, p), dot(z, p), 1.0);
}

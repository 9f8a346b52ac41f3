// Every drop is a small lens over the copied picture. The head is a disc, the tail trails behind it.
#include frame.glsl
layout(location = 3) in vec4 iAt;       // w: radius
layout(location = 4) in vec4 iForm;     // tail, seed, how much of it one sees
layout(location = 5) in vec4 iX;
layout(location = 6) in vec4 iY;
out vec2 vOn;
out vec3 vScreen;
flat out vec3 vForm;
void main() {
    vec2 c = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vOn = vec2(c.x, c.y > 0.0 ? 1.0 : -1.0 - iForm.x);
    float size = iAt.w * clamp(distance(iAt.xyz, Eye.xyz) * 1.1, 0.3, 1.0);       // on the side window they would cover half a tree
    gl_Position = View * vec4(iAt.xyz + (iX.xyz * vOn.x + iY.xyz * vOn.y) * size, 1.0);
    vScreen = vec3(gl_Position.xy, gl_Position.w);
    vForm = iForm.xyz;
}

// Every drop is a small lens over the copied picture. The head is a disc, the tail trails behind it.
#include frame.glsl
#define CORNERS 4
#define VALUES 4
#include strip.glsl
#define iAt value(0)                    // w: radius
#define iForm value(1)                  // tail, seed, how much of it one sees
#define iX value(2)
#define iY value(3)
out vec2 vOn;
out vec3 vScreen;
flat out vec3 vForm, vSky;
void main() {
    int k = corner();
    vec2 c = vec2(k & 1, k >> 1) * 2.0 - 1.0;
    vOn = vec2(c.x, c.y > 0.0 ? 1.0 : -1.0 - iForm.x);
    float size = iAt.w * clamp(distance(iAt.xyz, Eye.xyz) * 1.1, 0.3, 1.0);       // on the side window they would cover half a tree
    gl_Position = View * vec4(iAt.xyz + (iX.xyz * vOn.x + iY.xyz * vOn.y) * size, 1.0);
    vScreen = vec3(gl_Position.xy, gl_Position.w);
    vForm = iForm.xyz;
    vSky = SHOW(mix(Horizon.rgb, Middle.rgb, 0.4) * 1.25).rgb;
}

// Lit air: what lies in the shade of trees and rocks is seen through beams of sun, and far land through a golden veil.
#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;          // depths
uniform sampler2DShadow Depths;
uniform vec4 Size;                  // near, far; where the world's depths begin
const int STEPS = 16;
const float FAR = 260.0;            // metres

float lit(vec3 at) {
    float d = length(at - Eye.xyz);
    int map = d < Reach.x ? 0 : d < Reach.y ? 1 : d < Reach.z ? 2 : 3;
    if (map >= CASCADES) return 1.0;
    vec3 s = inMap(map, at);
    vec2 rim = abs(s.xy - 0.5);
    return max(rim.x, rim.y) < 0.497 && s.z < 1.0 ? texture(Depths, vec3((s.x + float(map)) / float(CASCADES), s.yz)) : 1.0;
}

void main() {
    float z = (texture(Picture, uv).r - Size.z) / (1.0 - Size.z) * 2.0 - 1.0;
    vec2 q = uv * 2.0 - 1.0;
    vec3 way = Right.xyz * q.x + Up.xyz * q.y + Ahead.xyz;
    float ahead = z < -1.0 ? 0.0 : min(2.0 * Size.x * Size.y / (Size.y + Size.x - z * (Size.y - Size.x)), FAR), first = scattered(gl_FragCoord.xy), sum = 0.0;
    for (int i = 0; i < STEPS; i++) {
        float at = (float(i) + first) / float(STEPS);
        sum += at * lit(Eye.xyz + way * (ahead * at * at));         // near ones lie closer together
    }
    float s = max(dot(normalize(way), ToSun.xyz), 0.0), share = sum * 2.0 / float(STEPS) * (1.0 - exp(-ahead * 0.006));
    Colour = vec4(Sun.rgb * (share * (0.05 + 0.30 * s * s * s) * (0.4 + late()) * (1.0 - ToSun.w) * mix(1.0, 0.15 + 0.3 * late(), smoothstep(90.0, FAR, ahead))), 1.0);
}

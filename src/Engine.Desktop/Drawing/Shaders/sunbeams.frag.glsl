// Lit air: what lies in the shade of trees and rocks is seen through beams of sun, and far land through a golden veil.
#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;          // depths
uniform sampler2DShadow Depths;
uniform sampler2D Grain;
uniform vec4 Size;                  // near, far; where the world's depths begin
#ifdef CARDLESS
const int STEPS = 8;
#else
const int STEPS = 16;
#endif
const float FAR = 260.0;            // metres

float lit(vec3 at) {
    float d = length(at - Eye.xyz);
    int map = d < Reach.x ? 0 : d < Reach.y ? 1 : d < Reach.z ? 2 : 3;
    if (map >= CASCADES) return 1.0;
    vec3 s = inMap(map, at);
    vec2 rim = abs(s.xy - 0.5);
    return max(rim.x, rim.y) < 0.497 && s.z < 1.0 ? texture(Depths, inAll(map, s)) : 1.0;
}

// Fog lies in banks about as high as a man; between them one sees far.
float mist(vec3 at) {
    vec2 on = (at.xz + Place.xy) / 600.0;
    float bank = textureLod(Grain, on * 3.0 + Eye.w * 0.0004, 2.0).r * 0.7 + textureLod(Grain, on * 11.0 - Eye.w * 0.0010, 2.0).r * 0.3;
    return smoothstep(0.44, 0.58, bank) * exp(-max(at.y - Eye.y + 2.5, 0.0) * 0.3) * smoothstep(12.0, 80.0, distance(at, Eye.xyz));
}

void main() {
    float z = (texture(Picture, uv).r - Size.z) / (1.0 - Size.z) * 2.0 - 1.0;
    vec2 q = uv * 2.0 - 1.0;
    vec3 way = Right.xyz * q.x + Up.xyz * q.y + Ahead.xyz;
    float ahead = z < -1.0 ? 0.0 : min(2.0 * Size.x * Size.y / (Size.y + Size.x - z * (Size.y - Size.x)), FAR), first = scattered(gl_FragCoord.xy), sum = 0.0;
    float thick = clamp((Sky.w + Earth.w) * 400.0 - 0.5, 0.0, 1.0), fog = 0.0;
    for (int i = 0; i < STEPS; i++) {
        float at = (float(i) + first) / float(STEPS);
        vec3 p = Eye.xyz + way * (ahead * at * at);                 // near ones lie closer together
        float sun = lit(p);
        sum += at * sun;
        if (thick > 0.0) fog += at * (0.3 + 0.7 * sun) * mist(p);
    }
    float s = max(dot(normalize(way), ToSun.xyz), 0.0), far = smoothstep(90.0, FAR, ahead);
    s *= s * s;
    float share = sum * (1.0 - 0.35 * thick) * (0.05 + mix(0.30, 0.20, late()) * s) * (0.2 + 0.9 * late()) * mix(1.0, (0.15 + 0.15 * late()) * (1.0 - 0.7 * thick), far);
    vec3 gold = tint(vec3(0.95, 0.72, 0.42), thick);
    Colour = vec4(Sun.rgb * (share * gold + thick * fog * (0.5 + 1.2 * s) * mix(vec3(0.42, 0.56, 0.90), gold, s)) * ((1.0 - ToSun.w) * 2.0 / float(STEPS) * (1.0 - exp(-ahead * 0.006))), 1.0);
}

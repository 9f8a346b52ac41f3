// What a lens makes of the sun: spots on a line through the middle of the picture, as bright as one sees of the sun.
#include frame.glsl
uniform sampler2D Picture, Occlusion;       // light as it is; how much of the sun dazzles
out vec2 vOn;
flat out vec3 vColour;
flat out float vSoft;
// where on the line: 0 at the sun, 1 in the middle; size; strength; soft or with a rim
const vec4 spots[7] = vec4[7](vec4(0.0, 0.62, 0.16, 1.0), vec4(0.45, 0.028, 0.10, 0.0), vec4(0.72, 0.060, 0.06, 0.0), vec4(1.22, 0.022, 0.12, 0.0),
    vec4(1.38, 0.085, 0.05, 0.0), vec4(1.75, 0.045, 0.07, 0.0), vec4(2.10, 0.190, 0.035, 0.0));
const vec3 tints[7] = vec3[7](vec3(1.0, 0.80, 0.52), vec3(0.55, 1.0, 0.85), vec3(1.0, 0.72, 0.40), vec3(1.0, 0.90, 0.60),
    vec3(0.50, 0.75, 1.0), vec3(1.0, 0.60, 0.45), vec3(0.60, 0.85, 1.0));

void main() {
    vec4 sun = View * vec4(Eye.xyz + SunAt.xyz * 1000.0, 1.0);
    vec2 at = sun.xy / max(sun.w, 0.001), wide = vec2(length(Up.xyz) / length(Right.xyz), 1.0);
    float seen = sun.w > 0.0 ? texelFetch(Occlusion, ivec2(0), 0).r * (1.0 - smoothstep(0.85, 1.05, max(abs(at.x), abs(at.y)))) : 0.0;
    vec4 spot = spots[gl_InstanceID];
    if (spot.w == 0.0) {                                    // before walls and roads they would be stains
        float things = 0.0;
        for (int i = 0; i < 9; i++) things += texture(Picture, (at * (1.0 - spot.x) + (vec2(i % 3, i / 3) - 1.0) * wide * spot.y) * 0.5 + 0.5).a;
        seen *= clamp(1.0 - things, 0.0, 1.0);
    }
    vOn = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vColour = tints[gl_InstanceID] * (spot.z * seen * Low.w);
    vSoft = spot.w;
    gl_Position = vec4(at * (1.0 - spot.x) + vOn * wide * spot.y * step(0.001, seen), 0.0, 1.0);
}

#include frame.glsl
in vec4 vWater;                         // across, thick, white, seconds
in vec3 vLight, vHaze;
out vec4 Colour;
uniform sampler2D Grain;

void main() {
    // strands stay where the rim lets them through; what falls in them is never the same
    float strands = texture(Grain, vec2(vWater.x * 0.13, vWater.w * 0.035)).r;
    float falling = texture(Grain, vec2(vWater.x * 0.42, (vWater.w - Eye.w) * 0.09)).r;
    float covers = smoothstep(0.68, 0.94, 0.65 * strands + 0.55 * falling + 0.28 * vWater.y + 0.10 * vWater.z);       // between them one sees the rock
    float white = smoothstep(0.40, 0.62, 0.40 * strands + 0.60 * falling + 0.12 * vWater.z);
    covers *= (0.8 + 0.2 * white) * smoothstep(0.0, 0.25, vWater.y);
    vec3 c = mix(vec3(0.24, 0.46, 0.60), vec3(0.86, 0.92, 0.96), white) * vLight + vHaze;
#ifndef HDR
    c = tone(c);
#endif
    Colour = vec4(c * covers, covers);
}

#include frame.glsl
in vec4 vWater;                         // across, thick, white, seconds
in vec3 vLight, vHaze;
out vec4 Colour;
uniform sampler2D Grain;

void main() {
    // strands stay where the rim lets them through; what falls in them is never the same
    float strands = texture(Grain, vec2(vWater.x * 0.075, vWater.w * 0.035)).r;
    float falling = texture(Grain, vec2(vWater.x * 0.23, (vWater.w - Eye.w) * 0.11)).r;
    float covers = smoothstep(0.62, 0.86, strands + 0.45 * (falling - 0.5) + 0.68 * vWater.y);
    float white = smoothstep(0.36, 0.66, 0.35 * strands + 0.65 * falling + 0.12 * vWater.z);
    covers *= (0.8 + 0.2 * white) * smoothstep(0.0, 0.25, vWater.y);
    vec3 c = mix(vec3(0.30, 0.52, 0.63), vec3(0.86, 0.92, 0.96), white) * vLight + vHaze;
#ifndef HDR
    c = tone(c);
#endif
    Colour = vec4(c * covers, covers);
}

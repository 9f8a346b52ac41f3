#include frame.glsl
in vec4 vWater;                         // across, thick, white, seconds
in vec3 vLight, vHaze;
out vec4 Colour;
uniform sampler2D Grain;

void main() {
    // strands stay where the rim lets them through; what falls in them is never the same
    float strands = texture(Grain, vec2(vWater.x * 0.075, vWater.w * 0.035)).r;
    float falling = texture(Grain, vec2(vWater.x * 0.23, (vWater.w - Eye.w) * 0.11)).r;
    float covers = smoothstep(0.64, 0.92, strands + 0.55 * (falling - 0.5) + 0.42 * vWater.y + 0.10 * vWater.z);
    float white = smoothstep(0.36, 0.66, 0.35 * strands + 0.65 * falling + 0.12 * vWater.z);
    covers *= (0.5 + 0.5 * white) * smoothstep(0.0, 0.3, vWater.y);
    vec3 c = mix(vec3(0.20, 0.40, 0.50), vec3(0.80, 0.88, 0.94), white) * vLight + vHaze;
#ifndef HDR
    c = tone(c);
#endif
    Colour = vec4(c * covers, covers);
}

#include frame.glsl
in vec2 vOn;
in vec4 vColour;
flat in vec3 vKind;
out vec4 Colour;

// Darkest below the thing, soft all around it.
float shade() {
    vec2 q = smoothstep(vec2(0.0), vKind.yz, 1.0 - abs(vOn));
    float a = q.x * q.y * vColour.a;
#ifdef HDR
    return a;
#else
    return 1.0 - sqrt(1.0 - a);
#endif
}

void main() {
    float a = max(1.0 - dot(vOn, vOn), 0.0);
    a *= a * vColour.a;
    if (vKind.x > 1.5) Colour = vec4(0.0, 0.0, 0.0, shade());
    else Colour = vKind.x > 0.5 ? vec4(vColour.rgb * a, 0.0) : vec4(SHOW(vColour.rgb).rgb * min(a, 1.0), min(a, 1.0));
}

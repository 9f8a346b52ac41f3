// Falling water hangs before its rock like a curtain; its corners say how thick it is, how white, and for how long it has fallen.
#include frame.glsl
#include place.glsl
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColour;   // w: lamp light
out vec4 vWater;                        // across, thick, white, seconds
out vec3 vLight, vHaze;

void main() {
    const float longest = 8.0;          // C#: FallingWater
    vec3 at = moved(aPosition), n = turned(aNormal.xyz), to = normalize(at - Eye.xyz);
    gl_Position = View * vec4(at, 1.0);
    vWater = vec4(aPosition.x * aNormal.z - aPosition.z * aNormal.x, aColour.rg, aColour.b * longest);
    float fog = haze(at), lamp = aColour.a, share = High.w * (1.0 - lamp);
    vec3 light = mix(Earth.rgb, Sky.rgb, 0.75) + afterglow(n) + Sun.rgb * (0.10 + 0.45 * frontal(dot(n, ToSun.xyz)));
    light = light * tint(vec3(1.10, 0.92, 0.66), lamp * ToSun.w) + vec3(1.0, 0.62, 0.33) * (lamp * lamp * Glow.w);
    vLight = byMoon(vec3(0.92), share) / 0.92 * light * (1.0 + 0.5 * share) * (1.0 - fog);
    vHaze = hazeColour(to) * fog;
}

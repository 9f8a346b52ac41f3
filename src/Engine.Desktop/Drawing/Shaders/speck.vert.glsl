// Everything soft that faces the eye: smoke, dust, rain, mist, the glow around lamps. Colours are premultiplied:
// a shining speck simply covers nothing.
#include frame.glsl
#include beams.glsl
#define CORNERS 4
#define VALUES 4
#include strip.glsl
#define iAt value(0)                    // w: radius
#define iAlong value(1)                 // way of a streak; or w: turn; or for mist x: height; or for a shaft w: how high above the road its lamp hangs
#define iColour value(2)
#define iKind value(3)                  // shape, 1 if it is lit, two numbers that make it different from others
out vec2 vOn;
out vec4 vColour;
flat out vec3 vKind;
const float PUFF = 0.0, STREAK = 1.0, GLOW = 2.0, MIST = 3.0, SHAFT = 4.0;

void main() {
    int k = corner();
    vec2 q = vec2(k & 1, k >> 1) * 2.0 - 1.0, turned = q;
    vec3 at = iAt.xyz, to = at - Eye.xyz, right = normalize(Right.xyz), up = normalize(Up.xyz);
    float kind = iKind.x, far = length(to), size = iAt.w, strength = 1.0;
    to /= max(far, 0.01);
    if (kind == STREAK) {
        float thick = max(size, far * Ahead.w * 0.7);                       // never thinner than a pixel, but fainter
        strength = size / thick;
        at += iAlong.xyz * (q.y * 0.5) + normalize(cross(iAlong.xyz, to)) * (q.x * thick);
    } else if (kind == MIST) {
        vec3 flat_ = normalize(vec3(Right.x, 0.0, Right.z));
        vec3 lying = iAlong.x > size * 0.5 ? vec3(0.0) : normalize(vec3(Ahead.x, 0.0, Ahead.z)) * size * 0.7;      // mist lies flat, smoke stands
        at += flat_ * (q.x * size) + (vec3(0.0, iAlong.x, 0.0) + lying) * q.y;
        strength = smoothstep(size * 0.4, size * 1.6, far);
    } else if (kind == SHAFT) {                                             // wider away from its lamp; faint for whoever looks along it
        vec3 side = cross(normalize(iAlong.xyz), to);
        float t = q.y * 0.5 + 0.5, wide = mix(iKind.z, iKind.w, t), aside = length(side);
        vec3 off = side / max(aside, 0.001) * (q.x * wide);
        at += iAlong.xyz * t + off * min(1.0, iAlong.w / max(-off.y, 0.001));      // it fades out above the road, which would cut it off in a line
        strength = mix(0.3, 1.0, smoothstep(0.40, 0.05, -to.y)) * smoothstep(0.02, 0.25, aside) * smoothstep(6.0, 40.0, far) * smoothstep(4.0, 18.0, distance(at, Eye.xyz));       // from close by one sees the lit road, not the air
        q = vec2(q.x * wide, t);
    } else if (kind == GLOW) {
        float grown = max(1.0, far * 0.0050 / size);                        // a far lamp stays a point of light
        at += (right * q.x + up * q.y) * (size * grown);
        strength = min(grown, 2.5);
    } else {
        float s = sin(iAlong.w), c = cos(iAlong.w);
        turned = vec2(q.x * c - q.y * s, q.x * s + q.y * c);
        at += (right * turned.x + up * turned.y) * size;
        strength = smoothstep(0.4, 2.5, far);
    }
    gl_Position = View * vec4(at, 1.0);
    if (kind == GLOW) {                                                     // what stands right beside a lamp cuts no holes into its glow
        vec4 before = View * vec4(at - to * min(size, far) * 0.5, 1.0);
        gl_Position.z = before.z / before.w * gl_Position.w;
    }
    vec3 colour = iColour.rgb;
    float fog = haze(iAt.xyz);
    if (iKind.y > 0.5) {
        float above = 0.62 + 0.38 * dot(up * turned.y + right * turned.x, ToSun.xyz);
        vec3 light = kind == MIST ? Sky.rgb * 0.9 + Sun.rgb * 0.30 + hazeColour(to) * 0.32 : Sky.rgb * 1.05 + Earth.rgb * 0.5 + Sun.rgb * 0.34 * above;
        vec3 lamp = lamps(iAt.xyz, -to) * (kind == STREAK ? 1.1 : 0.35);
        if (kind == PUFF) {                                                 // right before head lamps smoke would be a white wall, and by moonlight all else is dark, too
            lamp /= 1.0 + 9.0 * lamp.r;
            light *= (1.0 - 0.5 * High.w) * (0.82 + 0.30 * turned.y);
        }
        colour *= light + lamp;
        if (kind != MIST) colour = mix(colour, hazeColour(to), fog);
    } else strength *= (1.0 - fog) * smoothstep(0.75, 0.25, fog);              // no flame hangs in the air where haze hides its tower
    vOn = q;
    vColour = vec4(colour, iColour.a * strength);
    vKind = vec3(kind, iKind.zw);
}

// Animals and people. A face takes its light from its last corner, so that its others can be shared.
#include frame.glsl
#include bones.glsl
#ifdef LAMPED
#include beams.glsl
#endif
#ifdef INSIDE
#include inside.glsl
#endif
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aNormal;   // w: shines a little, as eyes do
layout(location = 2) in vec4 aColour;
#ifdef SMOOTH
centroid out vec3 vShade, vSun;         // see scenery.vert.glsl
out vec4 vMade;         // where on the resting body; w: 1 for fur, 0 for eyes, −1 for skin, below that cloth (C#: Weave), and how bright it is
#else
flat out vec3 vShade, vSun;
#endif
out vec3 vAt;
#ifdef MAPPED
out vec3 vMapped;
#endif

void main() {
    vec4 x, y, z, p = vec4(aPosition, 1.0);
    bend(x, y, z);
    vec3 at = vec3(dot(x, p), dot(y, p), dot(z, p)), n = normalize(vec3(dot(x.xyz, aNormal.xyz), dot(y.xyz, aNormal.xyz), dot(z.xyz, aNormal.xyz)));
    gl_Position = View * vec4(at, 1.0);
    vec3 paint = aColour.rgb * texelFetch(Bones, iFirst + int(aHold.w)).rgb;
    paint *= paint;
    float fog = haze(at), facing = dot(n, ToSun.xyz);
#ifdef INSIDE
    vec3 shade = inside(at, n, 0.74);
#else
    vec3 shade = litInHall(at, n, isFine ? skylight(n) + fromGround(n, facing) : skylight(n));
#endif
    float lamp = texelFetch(Bones, iFirst).w;
    shade += max(aNormal.w, 0.0) * 0.9 + vec3(1.0, 0.62, 0.28) * (lamp * lamp * Glow.w * (0.48 + 0.38 * n.y + 0.12 * n.x));      // street lamps shine from above
#ifdef LAMPED
#ifdef FINE
    shade += 0.5 * lamps(at, n);                            // nobody turns white before head lamps
#else
    shade += lamps(at, n);
#endif
#endif
#ifdef SMOOTH
    vMade = vec4(aPosition, aNormal.w > 0.0 ? 0.0 : aNormal.w == 0.0 ? 1.0 : floor(aNormal.w * 10.0 + 0.5) - 0.9 * min(dot(paint, vec3(0.34)), 1.0));
    float rim = 1.0 - abs(dot(n, normalize(Eye.xyz - at)));
    shade *= 1.0 + 0.7 * rim * rim * rim;        // light shines through its edge
#endif
    vShade = mix(paint * shade, hazeColour(normalize(at - Eye.xyz)), fog);
#if defined(FINE) && !defined(INSIDE)
    facing = 0.9 * frontal(facing);                         // nobody turns white before a low sun
#endif
    vSun = paint * Sun.rgb * max(facing, 0.0) * (1.0 - fog);
#ifdef INSIDE
    vSun *= 1.0 - 0.6 * ToSun.w;                            // as on the seats
    vAt = at + n * 0.012;
#else
    vAt = at + ToSun.xyz * 0.05;
#endif
#ifdef MAPPED
    vMapped = inMap(0, vAt);
#endif
}

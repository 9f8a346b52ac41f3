// Roads, yards and pavements, with the gravel beside them. Instead of a normal, their corners know where on the road they are.
#include paved.glsl
#include worn.glsl
out vec3 vWorn;                         // where on the road, across and along; how worn it is
#ifdef WET
out float vOpen;                        // 0 where a roof keeps the rain off
uniform bool IsYard;

// How much of the rain stays on it: gravel and earth soak it up, and pavements have gaps.
float open(float worn) {
    if (IsYard) return worn > 0.0 ? aNormal.y : 1.0;
    return worn > 0.3 ? aNormal.y : worn > 0.0 && isEarth(worn) ? 0.0 : 0.25;
}
#endif
#ifdef FINE
out float vEarth;                       // 1 on gravel and earth, which lie in the same light as what grows beside them; 2 on red sand
uniform sampler2D Wear;

// 1 where desert sand has dyed all asphalt: its picture's smallest version is one colour.
float sandy() {
    vec3 wear = textureLod(Wear, vec2(0.5), 16.0).rgb;
    return clamp((wear.r - wear.b) * 20.0 - 1.0, 0.0, 1.0);
}
#endif

// 1 on asphalt below a red sky.
float dusk() { return isAsphalt(vWorn.z) ? smoothstep(0.16, 0.0, SunAt.y) * smoothstep(-0.30, -0.14, SunAt.y) : 0.0; }

// Where gravel ends it lies in the light of the meadow.
float outer() { return isEarth(vWorn.z) ? max(2.0 * vWorn.x - 1.0, 0.0) : 0.0; }

// 1 on brown earth.
float earth(Corner c) { return isEarth(vWorn.z) ? smoothstep(1.2, 1.5, c.paint.r / max(c.paint.b, 0.001)) : 0.0; }

Corner corner() {
    float worn = max(aNormal.w, 0.0);
    vWorn = vec3(aNormal.x * 0.5 + 0.5, aNormal.z * (127.0 / 128.0), worn);
#ifdef WET
    vOpen = open(worn);
#endif
    Corner c = cornerAt(aPosition, moved(aPosition), turned(worn > 0.0 ? vec3(0.0, 1.0, 0.0) : aNormal.xyz), aColour.rgb * aColour.rgb, aColour.a);
    c.facing = 0.8 * c.facing + 0.2;
#ifdef FINE
    if (!isInHall(c.at)) c.lamp = mix(c.lamp, smoothstep(0.44, 0.76, c.lamp), ToSun.w);        // along a street one pool follows the other
    vEarth = earth(c) * (1.0 + smoothstep(1.15, 1.45, c.paint.r / max(c.paint.g, 0.001)));
#endif
    return c;
}

vec3 byNight(Corner c) {
    float share = dimmed(c);
    if (isEarth(vWorn.z)) return mix(c.paint, byMoon(c.paint, 1.0) * vec3(1.30, 1.10, 0.88), share);      // it goes over into the grass beside it
    vec3 seen = greyByNight(c);
    if (isAsphalt(vWorn.z)) seen *= tint(isFine ? vec3(0.46, 0.50, 0.58) : vec3(0.46), share);         // deep blue, so that pools of light lie on it
    if (isFine && isFlags(vWorn.z)) seen *= 1.0 - 0.5 * share;       // pale ones would look like snow, but for those under a lamp
    return seen;
}

vec3 inShade(Corner c, vec3 seen) {
    vec3 sky = skylight(c.n);
    float lamp = c.lamp * c.lamp;
#ifdef FINE
    float pools = 0.25 + lamp * (2.60 - 0.90 * lamp);       // asphalt lies dark between its lamps
    if (!isAsphalt(vWorn.z)) pools *= 0.6;                  // pale flags need less light to shine
    sky = mix(sky, grey(sky) * vec3(0.62, 0.70, 1.02), 0.8 * dusk());      // slate, so that lamps lie warm on it
    return seen * lightAround(c, sky, pools);
#else
    return seen * lightAround(c, sky, 0.18 + 0.95 * lamp) * tint(vec3(1.42, 0.99, 0.70), 1.0 - ToSun.w);       // no shadow paints asphalt blue
#endif
}

vec3 inSun(Corner c) {
    vec3 sun = Sun.rgb * onGround(c, outer()) * frontal(c.facing);
#ifdef FINE
    if (!isEarth(vWorn.z)) sun *= 1.0 - 0.62 * moonshine() * town() * sandy();        // on pale asphalt the moon would outshine street lamps
#endif
    return sun;
}

// Before a low sun asphalt shines; elsewhere it stays grey between golden meadows. By night a silver path leads to the moon.
void gleam(Corner c, vec3 seen, inout vec3 shade, inout vec3 sun) {
#ifdef FINE
    if (!isAsphalt(vWorn.z)) return;
    float ahead = dazzling(c.to) * dazzling(c.to);
    sun *= mix(tint(vec3(0.91, 0.89, 0.82), 1.0 - ToSun.w), vec3(0.97, 1.03, 1.02), late() * (1.0 - ahead));
    sun += Sun.rgb * (0.05 * late() * ahead * bare(c) * bare(c) + vec3(0.048, 0.057, 0.066) * (moonshine() * dazzling(c.to) * bare(c)));
#endif
}

vec3 inAir(Corner c) {
    float sky = sheen(c) * (1.0 - earth(c));                // it was a grey strip in the sand
#ifdef FINE
    sky *= mix(0.8, 1.9, dusk());
#endif
    return airBefore(c) * (c.fog + sky);
}

// In towns head lamps add little, or they would fill the dark between street lamps.
vec4 byLamps(Corner c) { return vec4(c.paint, 1.0 - (isFine ? 0.7 * town() : 0.6 * c.lamp)); }

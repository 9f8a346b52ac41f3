// What one view of the world has in common. All places are relative to the frame's origin, which is near the player's eye,
// so that nothing trembles far from the world's own origin. C#: Frame.
layout(std140) uniform Frame {
    mat4 View;
    vec4 Eye;           // w: seconds
    vec4 ToSun;         // w: 0 by day, 1 at night
    vec4 Sun;           // w: exposure
    vec4 Sky;           // light from above; w: share of the view that haze takes per metre
    vec4 Earth;         // light from below; w: the same for low mist, at the eye
    vec4 Zenith;        // w: one over the metres in which mist thins to a third
    vec4 Middle;        // w: how bright things shine by themselves
    vec4 Horizon;       // w: 1 in thick fog, where things vanish into the sky; in any other air far peaks stay in sight
    vec4 Glow;          // around the sun; w: how bright baked lamps are
    vec4 Weather;       // clouds, wet, rain, high clouds
    vec4 Reach;         // ends of the shadow maps; w: of the last one
    vec4 Texel;         // how far shadows blur in their maps: x, y; how wide a texel is, in shares of a map's reach; soft border
    vec4 Right;         // axes of the view, as long as half the picture is wide and tall; w: how bright the sun's disc is
    vec4 Up;            // w: what the sky writes as alpha; 0 keeps its stars from being smoothed
    vec4 Ahead;         // w: size of a pixel one metre ahead
    vec4 Shadows[12];   // three rows for each map
    vec4 Beams[24];     // place, and one over the square of its reach; colour and how far ahead its pool of light lies; direction and opening
    vec4 Many;          // how many beams; wind x, z; how high the eye is above the road, or 0 if nothing mirrors the last picture
    vec4 Room[6];       // to the sun's newest view of the cab, and to the one before
    vec4 Cab;           // where the cab looks; how much one sees of the newest view, from 0 to 1
    mat4 Behind;        // to the last picture
    vec4 Moon;          // where it stands; how much one sees of the stars
    vec4 MoonLight;     // w: share of the sun's light that shadows leave
    vec4 Clouds;        // colour; how far they have drifted
    vec4 Flash;         // where lightning strikes, seen from the eye; how strong
    vec4 SunAt;         // where the sky is bright: at the sun, even below the horizon; w: how much of the sky things mirror
    vec4 Low;           // the horizon away from the sun; w: how much the sun dazzles a lens
    vec4 High;          // colour of the clouds far above; w: how little colour one sees
    vec4 Hall[3];       // to the space of the hall around the player
    vec4 HallSize;      // half its width, height, half its depth; w: from where up its side walls have windows
    vec4 HallLight;     // from its lamps; w: up to where its windows reach
    vec4 Door;          // half its width, how high it is open; how lamps are spaced across and along
    vec4 Water;         // how strongly wet roads mirror, puddles, rings in them; how wet things are
    vec4 NearLamp;      // the lamp beside the player; its reach
    vec4 NearLight;     // w: how bright neon and landmarks shine
    vec4 CabLight;      // from the cab's own lamp; w: share of the sun that passing clouds take
    vec4 ReadingLamp;   // over the bed; how strongly it burns
    vec4 Place;         // of the frame's origin in the land: x, z. It repeats after 600 m, so that it goes on from region to region
    vec4 Rig;           // from places in a single shadow map to those in the one of the player's rig
    vec4 RigAt;
    vec4 SunAloft;      // on clouds, which hand some of it down to the land; w: see foggy
};

// Strong computers show what all things are made of; weak ones cut leaves out of their trees.
#if !defined(GROUND) && (defined(FINE) || defined(PROP))
#define WOVEN
#endif
#ifdef FINE
const bool isFine = true;
#else
const bool isFine = false;
#endif
// Of what stands around, most is plants.
#if defined(WOVEN) && defined(FINE) && (defined(HEWN) || !defined(PROP))
#define WALLED
#endif

// How bright a colour looks.
float grey(vec3 c) { return dot(c, vec3(0.30, 0.59, 0.11)); }

// To multiply with: nothing of a colour, or all.
vec3 tint(vec3 colour, float share) { return mix(vec3(1.0), colour, share); }

// From 0 to 1: how much a colour is a meadow's, lavender's, red rock's, snow's.
float lush(vec3 c) { return clamp((c.g - 1.3 * c.b) * 12.0, 0.0, 1.0) * clamp((1.35 * c.g - c.r) * 10.0, 0.0, 1.0); }
float lilac(vec3 c) { return clamp((min(c.r, c.b) - c.g) * 10.0, 0.0, 1.0); }
float sandstone(vec3 c) { return clamp((c.r - c.g * 1.5) * 9.0, 0.0, 1.0); }
float snow(vec3 c) { return smoothstep(0.22, 0.40, min(c.r, c.b)); }

vec3 inMap(int map, vec3 at) {
    vec4 w = vec4(at, 1.0);
    return vec3(dot(Shadows[map * 3], w), dot(Shadows[map * 3 + 1], w), dot(Shadows[map * 3 + 2], w));
}

// All maps lie side by side, and beside a single one the narrow map of the player's rig. Places in each have s.x and s.y from 0 to 1.
#if CASCADES == 1
vec3 inAll(int map, vec3 s) { return vec3(0.8 * s.x, s.yz); }
// S: in the single map. Along the rim of this one the sun shines.
vec2 ofRig(vec3 s) { return Rig.xy * s.x + Rig.zw * s.y + RigAt.xy; }
vec3 inRig(vec3 s) {
    vec2 own = clamp(ofRig(s), 0.02, 0.98);
    return vec3(0.8 + 0.2 * own.x, own.y, s.z + RigAt.z);
}
#else
vec3 inAll(int map, vec3 s) { return vec3((s.x + float(map)) / float(CASCADES), s.yz); }
#endif

// Dust on dry roads, mud after rain.
vec3 soil() { return mix(vec3(0.28, 0.245, 0.20), vec3(0.20, 0.145, 0.09), Water.y); }

// With a single shadow map, each corner brings its place in it.
#if CASCADES == 1 && !defined(FINE)
#define MAPPED
#endif

// The bonnet before the driver finds its sun corner by corner.
#if defined(MAPPED) && defined(OWN) && !defined(HALL)
#define SWEPT
#endif

// How much a shadow map has given way to the next one, so far from the eye. All of a bunch of leaves is equally far away: where one map ended in
// a line, it turned dark or light as a whole.
#ifdef CARDLESS
float givenWay(float away, float reach) { return step(reach, away); }
#else
float givenWay(float away, float reach) { return clamp((away - reach) / min(3.0, 0.2 * reach) + 1.0, 0.0, 1.0); }
#endif

// From 0 to 1, different for each pixel and its neighbours, without a pattern.
float scattered(vec2 pixel) { return fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715)))); }

// By moonlight all turns blue, and even the darkest leaf gleams a little. Paint: as light.
vec3 byMoon(vec3 paint, float share) {
#ifndef FINE
    const vec3 own = vec3(0.18, 0.25, 0.22), blue = vec3(0.18, 0.22, 0.38);
    return mix(paint, paint * own + (dot(paint, vec3(0.14, 0.46, 0.32)) + 0.035) * blue, share);
#else
    if (share <= 0.0) return paint;
    float green = lush(paint), dry = clamp((paint.r - paint.b) * 2.2, 0.0, 1.0);
#ifdef GROUND
    const vec3 dryOwn = vec3(0.19, 0.24, 0.26), dryBlue = vec3(0.21, 0.28, 0.38);       // straw and sand would look like snow: they turn to slate
#else
    const vec3 dryOwn = vec3(0.34, 0.32, 0.24), dryBlue = vec3(0.09, 0.17, 0.19);       // not so leaves in autumn
#endif
    vec3 own = mix(mix(vec3(0.31, 0.42, 0.38), dryOwn, dry), vec3(0.34, 0.46, 0.24), green);     // meadows stay meadows
    vec3 blue = mix(mix(vec3(0.27, 0.30, 0.39), dryBlue, dry), vec3(0.15, 0.20, 0.28), green);
#ifdef GROUND
    float red = clamp((paint.r - 1.1 * paint.g) * 10.0, 0.0, 1.0), desert = clamp((paint.r - 1.35 * paint.g) * 10.0, 0.0, 1.0);
    own = mix(own, mix(vec3(0.46, 0.46, 0.40), vec3(0.37, 0.29, 0.26), desert), red);       // earth keeps a hint of its rose, and a desert is violet dusk
    blue = mix(blue, mix(vec3(0.09, 0.12, 0.15), vec3(0.05, 0.06, 0.11), desert), red);
#endif
    float dim = 1.0 - 0.68 * lilac(paint);        // lavender is dusk, not a lamp
    return mix(paint, (paint * own + dot(paint, vec3(0.14, 0.46, 0.32)) * blue) * dim + vec3(0.018, 0.028, 0.052) * (1.0 - 0.5 * green), share);
#endif
}

// 1 while the sun stands low, 0 from two hours after its rise to two before it sets.
float late() { return clamp(2.36 - 7.6 * ToSun.y, 0.0, 1.0) * (1.0 - ToSun.w); }

// Without a graphics card each corner pays for all looks, seen or not: by day plants do without those of the night.
#if defined(CARDLESS) && defined(FINE) && defined(PROP) && !defined(NIGHT)
#define SUNLIT
#endif

// How much of all light the moon gives to eyes that no lamp dazzles.
#ifdef SUNLIT
float moonshine() { return 0.0; }
#else
float moonshine() { return High.w * ToSun.w; }
#endif

// 1 below a sky that is closed.
float overcast() { return smoothstep(0.62, 0.72, Weather.x); }

// How much of the sun a surface takes. Walls that a low sun shines straight at would burn out.
float frontal(float facing) {
    facing = max(facing, 0.0);
    return facing * (1.0 - 0.50 * facing * late());
}

// On clear days bright ground lights what stands on it.
vec3 fromGround(vec3 n, float facing) {
    return Sun.rgb * vec3(0.26, 0.22, 0.15) * (max(1.0 - 2.8 * High.w, 0.0) * (max(ToSun.y, 0.0) + 0.60 * late()) * (1.0 - abs(n.y)) * max(1.0 - 2.5 * max(facing, 0.0), 0.0));
}

vec3 horizon(vec3 d) {
    vec2 to = d.xz + 0.0001, sun = SunAt.xz + 0.0001;
    float s = 0.5 + 0.5 * dot(to, sun) * inversesqrt(dot(to, to) * dot(sun, sun));
    return mix(Low.rgb, Horizon.rgb, s * s);
}

vec3 sky(vec3 d) {
    float h = max(d.y, 0.0), s = max(dot(d, SunAt.xyz), 0.0), s4 = s * s * s * s, s8 = s4 * s4;
    vec3 c = mix(mix(horizon(d), Middle.rgb, min(h * 5.0, 1.0)), Zenith.rgb, h * (2.0 - h));
    float s24 = s8 * s8 * s8, s96 = s24 * s24;
    s96 *= s96;
    return c + Glow.rgb * (0.12 * s4 + 0.46 * s24 + 0.9 * s96 * s96) * (1.0 - 0.55 * h);
}

// What a surface gets from the bright sky around the sun, also when that has set.
vec3 afterglow(vec3 n) {
    float s = max(dot(n, SunAt.xyz) * 0.5 + 0.5, 0.0);
    s *= s;
#ifdef FINE
    return Glow.rgb * (0.21 * s + vec3(0.50, 0.34, 0.32) * (smoothstep(0.02, -0.08, SunAt.y) * s * s));      // the last of it is red, and lies on treetops and walls
#else
    return Glow.rgb * (0.21 * s);
#endif
}

// What sky and ground give to a surface.
vec3 skylight(vec3 n) { return mix(Earth.rgb, Sky.rgb, n.y * 0.5 + 0.5) + afterglow(n); }

// 1 in a morning's fog, which lies on the land and leaves the sky clear.
float foggy() { return SunAloft.w; }

// Far peaks stand before the sky, not before the horizon. Thick fog has the sky's own colour, but for the glare right around
// the sun: without a graphics card each corner would pay for all of it, in any weather.
vec3 hazeColour(vec3 d) {
    float h = max(d.y, 0.0), s = max(dot(d, SunAt.xyz), 0.0), thick = Horizon.w;
    s *= s;
    s *= s;
    vec3 c = mix(horizon(d), Middle.rgb, mix(min(h * 3.0 + 0.45 * late(), 0.6), min(h * 5.0, 1.0), thick));
#ifdef FINE
    float fog = foggy() * (1.0 - ToSun.w);
    if (fog > 0.0) {                                        // blue away from a low sun, and gold before it
        float near = 0.5 + 0.5 * dot(normalize(d.xz + 0.0001), normalize(SunAt.xz + 0.0001));
        near *= near * near;
        c = mix(c, mix(vec3(0.26, 0.44, 0.68), vec3(1.00, 0.58, 0.24), near) + near * (1.0 - near) * vec3(0.05, 0.22, 0.10), 0.8 * fog);       // between them cream, not pink
    }
    return mix(c + Glow.rgb * 0.19 * s, sky(d), thick);
#else
    return mix(c, Zenith.rgb, thick * h * (2.0 - h)) + Glow.rgb * (0.26 * s);
#endif
}

// What air and low mist take from the view of a place: exact for mist that thins with height.
float haze(vec3 at) {
    float k = clamp((at.y - Eye.y) * Zenith.w, -6.0, 12.0);
#ifdef FINE
    float fog = foggy();                                    // it lies low, and what stands in it looks out in its own colours
    k = clamp(k * (1.0 + 1.8 * fog), 3.5 * fog - 6.0, 12.0);
#endif
    float mist = Earth.w * (abs(k) < 0.01 ? 1.0 - 0.5 * k : (1.0 - exp(-k)) / k);
#ifdef FINE
    float thick = distance(at, Eye.xyz) * (Sky.w / (1.0 + max(at.y - Eye.y, 0.0) * 0.09 * fog) + mist * (1.0 + fog));
    thick *= thick / (thick + 0.4 * clamp(1.6 - 800.0 * (Sky.w + Earth.w), fog, 1.0) + 0.0001);       // unless there is fog, air is clear up close: colours there would turn to milk
#else
    float thick = distance(at, Eye.xyz) * (Sky.w + mist);
#endif
    return min(1.0 - exp(-thick), 0.94 + 0.06 * Horizon.w - (isFine ? 0.22 * foggy() * (1.0 - Horizon.w) : 0.0));
}

vec3 tone(vec3 c) {
    c *= Sun.w;
    c = c * (2.51 * c + 0.0124) / (c * (2.467 * c + 0.390) + 0.1633);
    return sqrt(clamp(c, 0.0, 1.0));
}

// From a finished picture back to light.
vec3 untoned(vec3 c) {
    c *= c;
    vec3 a = 2.51 - 2.467 * c, b = 0.0124 - 0.390 * c;
    return (sqrt(b * b + 0.6532 * a * c) - b) / (2.0 * a * Sun.w);
}

// Strong computers keep light as it is and finish the picture later; weak ones finish each pixel at once.
#ifdef HDR
#define SHOW(c) vec4(c, 1.0)
#else
#define SHOW(c) vec4(tone(c), 1.0)
#endif

#ifdef HALL
#include hall.glsl
#else
bool isInHall(vec3 at) { return false; }
vec3 litInHall(vec3 at, vec3 n, vec3 outside) { return outside; }
#endif

// Light is found for each corner; a pixel only adds what the sun gives where there is no shadow.
#include frame.glsl
#include place.glsl
layout(location = 1) in vec4 aNormal;   // w: shines at night
layout(location = 2) in vec4 aColour;   // w: lamp light; on props how much of their tint they take
out vec3 vShade, vSun, vAt;
#ifdef PROP
#include sway.glsl
#endif
#ifdef GROUND
out vec3 vHaze;
out vec2 vOn;                           // place in the scenery's own space, which never moves
#endif
#if defined(SOIL) && defined(FINE)
out vec3 vToEye;                        // in that space
#endif
#if defined(ROAD) && !defined(POLISHED)
out vec3 vWorn;                         // where on the road, across and along; how worn it is
#ifdef FINE
out float vEarth;                       // 1 on gravel and earth, which lie in the same light as what grows beside them; 2 on red sand
#endif
#ifdef WET
out float vOpen;                        // 0 where a roof keeps the rain off
#endif
#endif
#ifdef ROCK
flat out vec3 vFacet;                  // of a face's last corner: the others are shared
out float vHigh;
#endif
#ifdef LAMPED
out vec4 vPaint;
flat out vec3 vNormal;
#endif
#ifdef WOVEN
out vec4 vFabric;                       // see fabric.glsl
#include woven.glsl
#ifdef HEWN
out vec3 vHewn;                         // see hewn.glsl
#endif

vec4 fabric(int kind, vec3 p, vec3 n) {
    vec2 on = kind == 1 ? vec2((p.x * n.z - p.z * n.x) * 0.9, p.y * 0.11) : kind == Crown ? n.xz * 1.2 / (1.25 + n.y) : inLeaves(kind);
#ifdef WALLED
    if (kind >= Stone && kind < Tuft || kind == Masonry) {
        float steep = length(n.xz);
#ifdef HEWN
        if (kind == Stone) {
            float aside = n.x * n.x / max(steep * steep, 0.0001);
            vHewn = vec3(p.z, smoothstep(0.25, 0.75, aside), (p.x * n.z - p.z * n.x) / max(steep, 0.1));
            return vec4(p.xy, float(kind), smoothstep(0.20, 0.55, steep));
        }
#endif
        on = steep < 0.1 ? p.xz : vec2((p.x * n.z - p.z * n.x) / steep, p.y / steep);
        float seen = smoothstep(0.20, 0.55, steep);
        if (kind == Masonry) return vec4(on * vec2(0.26, 0.48), 15.3, seen);
        if (kind == Tiles && steep > 0.95) return vec4(on * vec2(0.52, 1.35), 15.3, seen);        // upright they are blocks of cut stone
        return vec4(on, float(kind), seen);
    }
    if (kind >= Crop) return vec4(p.xz * 0.31, float(kind), 1.0);
#endif
    return vec4(on, float(kind), 1.0);
}
#endif
#ifdef FADING
flat out float vMissing;
#ifndef PROP
uniform float Missing;
#define iMissing Missing
#endif
#endif
#ifdef MAPPED
out vec3 vMapped;
#endif

#ifdef FINE
uniform sampler2D Grain;
#include meadow.glsl
#ifdef WOVEN
#include stone.glsl
#endif
#endif
#include clouded.glsl
#if defined(ROAD) && defined(FINE) && !defined(POLISHED)
uniform sampler2D Wear;

// 1 where desert sand has dyed all asphalt: its picture's smallest version is one colour.
float sandy() {
    vec3 wear = textureLod(Wear, vec2(0.5), 16.0).rgb;
    return clamp((wear.r - wear.b) * 20.0 - 1.0, 0.0, 1.0);
}
#endif

void main() {
#ifdef PROP
    int kind = ofProp(aColour.a), corner = cornerOf(kind);
    vec3 on = swaying(standing(isBunch(kind) ? inBunch(corner, aNormal) : aPosition), isBunch(kind) ? 0.06 * aPosition.y : -aNormal.w);
#else
    vec3 on = standing(aPosition);
#endif
    vec3 at = moved(on), up = aNormal.xyz, paint = aColour.rgb;
#ifdef PROP
    vec3 fromHeart = isBunch(kind) ? turnedBunch(corner, aNormal, normalize(Eye.xyz - at)) : vec3(0.0);
    at -= 2.0 * aNormal.w * iPlace.w * fromHeart;
#endif
    gl_Position = View * vec4(at, 1.0);
    float lamp = aColour.a, shine = max(aNormal.w, 0.0);
#if defined(ROAD) && !defined(POLISHED)
    vWorn = vec3(up.x * 0.5 + 0.5, up.z * (127.0 / 128.0), shine);
#ifdef WET
#ifdef YARD
    vOpen = shine > 0.0 ? up.y : 1.0;
#else
    vOpen = shine > 0.3 ? up.y : shine > 0.0 && shine < 0.1 ? 0.0 : 0.25;  // gravel and earth soak it up, and pavements have gaps
#endif
#endif
    if (shine > 0.0) up = vec3(0.0, 1.0, 0.0);              // worn roads lie flat
    shine = 0.0;
#endif
    vec3 n = turned(about(up));
#ifdef PROP
    if (isBunch(kind)) n = normalize(n + fromHeart);        // each is a small ball of leaves
#endif
#ifdef WOVEN
#ifndef PROP
    int kind = int(0.5 - min(aNormal.w, 0.0) * 127.0);
#endif
    vFabric = fabric(kind, aPosition, aNormal.xyz);
#endif
#ifdef PROP
    paint *= mix(vec3(1.0), iTint.rgb * 1.9922, aColour.a);
    float high = on.y - iPlace.y;
    lamp = iTint.a * mix(1.0, 0.80, smoothstep(2.5, 7.5, high)) * (0.68 + 0.26 * n.y * (1.0 - 2.0 * smoothstep(3.0, 6.0, high)) + 0.20 * n.x);     // lamps hang in the crowns, not above them
#endif
    if (shine > 0.0 && shine < 0.9) paint = mix(vec3(0.33, 0.42, 0.50), paint, clamp(Middle.w - 0.1, 0.0, 1.0));     // a window shows the sky, or its lamp
    paint *= paint;
    float fog = haze(at);
#ifdef ROCK
#ifdef FINE
    fog = mix(fog, fog * fog, 0.5 * (1.0 - ToSun.w) * smoothstep(60.0, 220.0, on.y));         // haze lies at their feet
#endif
    // at night mountains are shapes before the sky, with haze at their feet, unless fog hides them
    float calm = High.w * ToSun.w * smoothstep(500.0, 1600.0, distance(at, Eye.xyz)) * (1.0 - smoothstep(0.0012, 0.0024, Sky.w));
#ifdef FINE
    n = normalize(mix(n, vec3(0.0, 1.0, 0.0), 0.30 * calm));
#else
    n = normalize(mix(n, vec3(0.0, 1.0, 0.0), 0.75 * calm));
#endif
#ifdef FINE
    fog = mix(fog, 1.0, 0.15 * calm);
#else
    fog = mix(fog, 1.0, 0.65 * calm);
#endif
#endif
    float facing = dot(n, ToSun.xyz);
#ifdef SOIL
    facing = 0.74 * facing + 0.26;                          // grass and grains stand up into a low sun
#elif defined(GROUND)
    facing = 0.8 * facing + 0.2;
#endif
    vec3 around = mix(Earth.rgb, Sky.rgb, n.y * 0.5 + 0.5) + afterglow(n);
#if defined(FINE) && !defined(GROUND)
    around += fromGround(n, facing);
    around += Sky.rgb * (0.9 * ToSun.w * max(-n.y, 0.0));  // crowns are blue from below, not black
#endif
#if (defined(ROAD) || defined(SOIL)) && defined(FINE)
    float town = min(2.5 * lamp, 1.0);
#ifdef HALL
    if (!isIndoors(inHall(at)))
#endif
#ifdef ROAD
    lamp = mix(lamp, smoothstep(0.44, 0.76, lamp), ToSun.w);        // along a street one pool follows the other
#else
    lamp *= mix(1.0, 1.15 * smoothstep(0.20, 0.65, lamp), ToSun.w);
#endif
#endif
#if defined(ROAD) && defined(FINE)
    float pools = 0.25 + lamp * lamp * (2.60 - 0.90 * lamp * lamp);       // asphalt lies dark between its lamps
#elif defined(ROAD)
    float pools = 0.18 + 0.95 * lamp * lamp;
#else
    const float pools = 1.0;
#endif
#if defined(ROAD) && defined(FINE) && !defined(POLISHED)
    if (vWorn.z < 0.9) pools *= 0.6;                        // pale flags need less light to shine
    float dusk = vWorn.z > 0.9 ? smoothstep(0.16, 0.0, SunAt.y) * smoothstep(-0.30, -0.14, SunAt.y) : 0.0;
    around = mix(around, dot(around, vec3(0.30, 0.59, 0.11)) * vec3(0.62, 0.70, 1.02), 0.8 * dusk);      // slate under a red sky, so that lamps lie warm on it
#endif
#ifdef HALL
    vec3 h = inHall(at);
    if (isIndoors(h)) around = indoors(h, turnedToHall(n), around) * (lamp * 1.5);
    else
#endif
    around = around * mix(vec3(1.0), vec3(1.10, 0.92, 0.66), lamp * ToSun.w) + vec3(1.0, 0.56 + 0.06 * lamp, 0.24 + 0.05 * lamp) * (lamp * lamp * pools * Glow.w);     // amber where it thins out; beside it no moon is blue
#if defined(FINE) && !defined(GROUND)
    float glare = (isStone(kind) ? 0.9 : 1.1) * late() * smoothstep(0.10, 0.45, dot(paint, vec3(0.30, 0.59, 0.11))) * smoothstep(0.0, 0.6, facing);      // pale walls that a low sun shines at keep their form, most of all rock
    around *= 1.0 - 0.4 * glare;
#endif
    vec3 to = normalize(at - Eye.xyz), air = hazeColour(to);
#ifdef ROCK
    air *= 1.0 - vec3(0.78, 0.72, 0.58) * (calm * smoothstep(-0.01, 0.09, to.y));
#endif
#ifdef ROAD
    float bare = 1.0 - abs(to.y), sheen = (0.34 - 0.20 * late()) * bare * bare * bare * bare * (1.0 - fog);        // from afar asphalt mirrors the sky a little
#ifndef POLISHED
    float earth = vWorn.z < 0.1 ? smoothstep(1.2, 1.5, paint.r / max(paint.b, 0.001)) : 0.0;
    sheen *= 1.0 - earth;                                   // it was a grey strip in the sand
#ifdef FINE
    sheen *= mix(0.8, 1.9, dusk);
    vEarth = earth + earth * smoothstep(1.15, 1.45, paint.r / max(paint.g, 0.001));
#endif
#endif
    air *= fog + sheen;
#else
    air *= fog;
#endif
#ifdef FINE
    air *= mix(mix(vec3(0.74, 0.86, 1.36), vec3(0.78, 0.98, 1.18), clamp(ToSun.y * 4.0 - 1.0, 0.0, 1.0)), vec3(1.0), max(ToSun.w, clamp(Earth.w * 300.0 - 0.2, max(Horizon.w, 0.6 * foggy()), 1.0)));       // by day air is bluer before the land than above it, and violet while the sun stands low
#endif
#ifdef ROCK
#ifdef FINE
    calm *= 1.0 - smoothstep(0.22, 0.40, min(paint.r, paint.b));         // the moon shines on their snow
    vFacet = mix(paint, vec3(0.11, 0.13, 0.18), 0.9 * calm);
#else
    vFacet = mix(paint, vec3(0.25, 0.28, 0.34), 0.9 * calm);
#endif
    vHigh = on.y;
#endif
#ifdef SOIL
    paint = vec3(1.0);                                      // the ground is painted by its map, pixel by pixel
    vec3 seen = vec3(1.0 + 0.4 * High.w * lamp);            // the map is seen by moonlight, even under street lights
#else
#if defined(WOVEN) && defined(FINE)
    float moonlit = High.w * ToSun.w * (1.0 - lamp);
    float red = clamp((paint.r - paint.g * 1.5) * 9.0, 0.0, 1.0);
    if (isStone(kind)) {
        vFabric.z += 0.4 * red;
        paint = paled(paint, red, moonlit);
    }
#endif
#if defined(ROAD) && defined(FINE)
    float share = High.w * (1.0 - lamp * lamp);             // between two pools it is night
#else
    float share = High.w * (1.0 - lamp);
#endif
#ifdef ROAD
    vec3 seen = mix(paint, paint * vec3(1.00, 0.92, 0.71), share);       // asphalt stays grey: blue light would paint it
#if !defined(POLISHED) && !defined(YARD)
#ifdef FINE
    if (vWorn.z > 0.9) seen *= mix(vec3(1.0), vec3(0.46, 0.50, 0.58), share);          // deep blue, so that pools of light lie on it
#else
    if (vWorn.z > 0.9) seen *= 1.0 - 0.54 * share;
#endif
    if (vWorn.z < 0.1) seen = mix(paint, byMoon(paint, 1.0) * vec3(1.30, 1.10, 0.88), share);      // gravel goes over into the grass beside it
#ifdef FINE
    else if (vWorn.z < 0.3) seen *= 1.0 - 0.5 * share;         // pale flags would look like snow, but for those under a lamp
#endif
#endif
#else
    vec3 seen = byMoon(paint, share);
#if !defined(FINE) && !defined(PROP)
    seen *= 1.0 - 0.4 * share;                              // walls lie in the dark, and their windows shine
#endif
#endif
#if defined(WOVEN) && defined(FINE)
    if (isStone(kind)) {
        around *= byNight(n, red);
        seen = stoneByMoon(seen, paint, at, red, moonlit);
        vFabric.w *= 1.0 - 0.3 * moonlit;
    }
    if (kind == Crown || kind >= Leaf && kind < Bough) seen *= 1.0 - moonlit * mix(0.2, 0.62, clamp((min(paint.r, paint.b) - paint.g) * 10.0, 0.0, 1.0));      // crowns are darker than the meadow, and lavender no lamp
    if (kind >= Tuft && kind < Crown) seen *= mix(vec3(1.0), vec3(1.50, 0.94, 0.60), moonlit * clamp((paint.r - 1.3 * paint.g) * 16.0, 0.0, 1.0));     // dry tufts are as warm as the sand below them
#ifdef PROP
    if (kind == Crown || kind >= Leaf && kind < Stone) {        // no two trees stand in the same moonlight, and firs have most of it on their tops
        float own = 0.70 + 0.36 * fract(iPlace.x * 0.37 + iPlace.z * 0.61), top = kind >= Bough && kind < Stone ? mix(0.42, 1.0, smoothstep(1.0, 9.0, aPosition.y)) : 1.0;
        seen *= mix(1.0, own * top, moonlit * (1.0 - rifted(0.0)));
    }
    bool isTuft = kind >= Tuft && kind < Crown;
    float wild = isTuft ? smoothstep(0.002, 0.010, abs(iTint.r - iTint.b) + abs(iTint.r - iTint.g)) : 0.0;        // wild tufts have their tint from the ground; ears are only lighter or darker, and would be pale strokes on a dark field
    float pale = (kind < Leaf && aNormal.w >= 0.0 ? 0.6 : 1.0) * moonlit * smoothstep(0.12, 0.5, dot(paint, vec3(0.30, 0.59, 0.11)));      // blossoms, which sway, and pebbles would look like scraps of paper, and a white wall like a lamp
    float sunken = kind < Leaf ? smoothstep(1.5, 1.1, high) * smoothstep(0.36, 0.24, -aNormal.w) : 0.0;      // what blooms in the grass has its tone, what stands above it keeps its own
    if (!isTuft && (kind < Leaf || kind >= Stone)) seen = mix(seen * (1.0 - 0.8 * pale), mix(seen, vec3(0.07, 0.12, 0.11), 0.94 * pale), sunken);
    if (kind < Leaf && aNormal.w >= 0.0) seen = mix(seen, dot(paint, vec3(0.30, 0.59, 0.11)) * vec3(0.24, 0.34, 0.45) + vec3(0.02, 0.04, 0.06), moonlit * clamp((paint.g - 0.3 * paint.r) * 5.0, 0.0, 1.0) * clamp((paint.r - paint.b) * 4.0, 0.0, 0.8));      // straw and wood are as blue as the grass around them
    if (kind < Leaf && aNormal.w < -0.3) seen = mix(seen, vec3(0.20, 0.21, 0.17), moonlit * smoothstep(0.30, 0.60, paint.r - paint.b) * smoothstep(0.15, 0.35, paint.g));      // yellow blossoms would be rust
    float tip = sign(high) * smoothstep(0.1, 0.7, abs(high));      // a tuft's foot lies about as deep as it is high: where it leaves the ground, it has the same colour
    if (wild > 0.0) seen *= mix(vec3(1.0), tones(grown(paint), textureLod(Grain, iPlace.xz * 0.012, 0.0).r, 0.5) * (1.0 + 0.35 * moonlit * tip), wild);
    float quiet = kind >= Crown ? 0.45 : mix(0.72, 0.15, wild);
#else
    const float quiet = 0.45;
    float foam = smoothstep(0.2, 0.5, paint.g) * clamp((paint.b - paint.r) * 6.0, 0.0, 1.0) * clamp(aNormal.y * 4.0, 0.0, 1.0);
    if (kind < Leaf || kind >= Tiles && kind < Tuft) seen *= 1.0 + moonlit * mix(-0.70 * smoothstep(0.03, 0.36, dot(paint, vec3(0.30, 0.59, 0.11))), mix(1.2, -0.45, smoothstep(-0.1, 0.5, facing)), foam);      // pale walls lie in the dark, and their windows shine; falling water is white
#endif
    if (kind >= Tuft) seen *= 1.0 - quiet * moonlit * clamp(2.2 * (paint.r - paint.b), 0.0, 1.0);        // fields lie quiet
#ifndef PROP
    if (kind == Crop) seen *= mix(vec3(1.0), vec3(1.1, 1.4, 1.85), moonlit);        // ears are silver by moonlight
#endif
#endif
#endif
    vec3 shaded = seen;
#if defined(WOVEN) && defined(FINE)
#ifdef PROP
    const float cooler = 0.5;
#else
    const float cooler = 1.0;
#endif
    float cool = isStone(kind) ? cooler * red * (1.0 - ToSun.w) * (1.0 - smoothstep(0.6, 0.8, Weather.x)) * smoothstep(0.50, -0.60, facing) : 0.0;
    shaded = mix(seen, inRedShade(seen, n, at.y - Eye.y), cool);
#endif
    vShade = (shaded * around + paint * shine * (shine < 0.9 ? vec3(0.88, 0.50, 0.19) * Middle.w : vec3(shine < 0.935 ? 1.4 / Sun.w : NearLight.w))) * (1.0 - fog);
#if defined(HALL) && defined(OWN)
    if (shine > 0.0) vShade = mix(Horizon.rgb, Middle.rgb, 0.55) * 0.9;        // milky windows show how bright the day is
#endif
#ifdef WOVEN
    vFabric.w *= 1.0 - fog;
    if (kind >= Tuft && kind != Crown) facing = 0.74 * facing + 0.26;             // as the ground they grow on
    if (isLeaf(kind) && kind >= Bough) facing = max(facing, -0.45 * facing);     // needles and blades let light through
#endif
    float against = max(dot(to, ToSun.xyz), 0.0);
    against *= against;
    float taken = frontal(facing);
#if defined(WOVEN) && defined(FINE)
    if (isStone(kind)) taken *= takenByNight(n, red);
#endif
#if defined(FINE) && !defined(GROUND)
    taken *= 1.0 - 0.6 * glare;
#endif
#if defined(ROAD) && defined(FINE)
#ifdef POLISHED
    const float outer = 0.0;
#else
    float outer = vWorn.z < 0.1 ? max(2.0 * vWorn.x - 1.0, 0.0) : 0.0;       // where gravel ends it lies in the light of the meadow
#endif
    taken *= 1.0 + mix(0.6, 1.8, outer) * late() * (1.0 - facing);
#elif defined(GROUND) && defined(FINE)
    taken *= 1.0 + 1.8 * late() * (1.0 - facing);           // a low sun lays its gold on meadows, and less on roads
#endif
#ifndef ROAD
    float glow = 0.8 - 0.4 * ToSun.w;                       // blades and leaves glow before the sun, and a little before the moon
#ifdef FINE
    glow += (1.2 * against * against - 0.2) * late();       // but no meadow is washed out, except where it ends in a low sun
#endif
    taken *= 1.0 + glow * against * against;
#endif
    vSun = seen * Sun.rgb * (taken * (1.0 - fog));
#if defined(ROAD) && defined(FINE) && !defined(POLISHED)
    if (vWorn.z > 0.1) vSun *= 1.0 - 0.62 * High.w * ToSun.w * town * sandy();         // on pale asphalt the moon would outshine street lamps
#endif
#if defined(WOVEN) && defined(FINE)
    if (isStone(kind)) {
        vSun *= glowing(facing, red);
        vShade *= shady(red);
    }
    if (kind == Turf) vSun *= mix(vec3(1.0), vec3(1.66, 1.22, 0.68) * (2.8 - 1.8 * facing), late());       // as on meadows
    if (kind == Crop) vSun *= mix(vec3(1.0), vec3(1.50, 1.06, 0.66) * (2.2 - 1.2 * facing), late());
#endif
    float away = distance(at, Eye.xyz);
#if !defined(SOIL) || !defined(FINE)
    float cloud = clouded(on.xz, away);
    vSun *= 1.0 - cloud;
#ifdef FINE
    float open = breaks(on.xz, away);
    vShade *= shadedBy(cloud, open);
    vSun *= brokenBy(open);
#endif
#endif
#if defined(PROP) && defined(FINE)
    float through = max(late(), 0.25 * against * (1.0 - ToSun.w));      // at any hour leaves and blades shine before the sun
    if (isTuft) vSun *= mix(vec3(1.0), vec3(1.22, 0.98, mix(0.70, 0.58, grown(paint))), late()) * (1.0 + through * (1.8 * (1.0 - facing) + vec3(1.7, 1.3, 0.5) * tip * (0.3 + 0.35 * against)));      // a low sun gilds the tips of grass
    if (kind == Crown || kind >= Leaf && kind < Bough) vSun *= mix(vec3(1.0), vec3(0.78, 0.94, 1.0), against * (1.0 - late()) * (1.0 - ToSun.w));       // green leaves before the sun stay green
    float rim = 1.0 - abs(dot(to, n)), edge = 0.5 * rim * rim * rim;
    if (kind == Crown || kind >= Leaf && kind < Bough) edge = 0.7 * max(rim * rim, kind == Crown ? 0.0 : 0.35) * smoothstep(-0.2, 0.8, n.y);       // it lies on round crowns like silver, and no leaf is a hole in it
    if (kind < Tuft || kind == Crown) vShade += mix(seen + 0.02, vec3(0.07, 0.11, 0.15), kind >= Leaf && !isStone(kind) ? 0.4 : 0.0) * Sun.rgb * ((edge + (isStone(kind) ? 0.12 + 0.15 * red : 0.0)) * ToSun.w * (1.0 - fog));        // the moon draws edges; moonlit ground lights rubble, red sand most of all
    if (kind == Crown || kind >= Leaf && kind < Stone) vShade += seen * mix(vec3(1.3, 1.1, 0.5), vec3(1.35, 0.90, 0.40), late()) * Sun.rgb * ((1.0 - ToSun.w) * (1.0 - fog) * (0.14 * max(-dot(n, ToSun.xyz), 0.0) + 2.0 * through * (0.2 + against) * rim * rim));       // leaves let light through, most at a crown's rim
#endif
#if defined(ROAD) && !defined(FINE) && !defined(POLISHED)
    vShade *= mix(vec3(1.42, 0.99, 0.70), vec3(1.0), ToSun.w);          // no shadow paints asphalt blue
#endif
#if defined(ROAD) && defined(FINE) && !defined(POLISHED)
    if (vWorn.z > 0.9) {                                    // before a low sun asphalt shines
        float ahead = max(dot(vec3(to.x, -to.y, to.z), ToSun.xyz), 0.0);
        ahead *= ahead;
        ahead *= ahead;
        ahead *= ahead;
        ahead *= ahead;
        vSun *= mix(mix(vec3(0.91, 0.89, 0.82), vec3(1.0), ToSun.w), vec3(0.97, 1.03, 1.02), late() * (1.0 - ahead));         // elsewhere it stays grey between golden meadows
        vSun += Sun.rgb * (0.10 * late() * ahead * bare * bare * (1.0 - fog));
    }
#endif
#if defined(SOIL) && defined(FINE)
    vSun *= mix(vec3(1.0), vec3(1.46, 1.16, 0.86), late());
#elif defined(ROAD) && defined(FINE)
    vSun *= mix(vec3(1.0), vec3(1.46, 1.16, 0.86), late() * outer);
#endif
#ifdef GROUND
    vHaze = air;
    vOn = on.xz;
#if defined(SOIL) && defined(FINE)
    vToEye = mat3(iX.xyz, iY.xyz, iZ.xyz) * (Eye.xyz - at);
#endif
#else
    vShade += air;
#endif
#ifdef LAMPED
    vPaint = vec4(paint, 1.0 - fog);
#if (defined(ROAD) || defined(SOIL)) && defined(FINE)
    vPaint.a *= 1.0 - 0.7 * town;                           // in towns head lamps add little, or they would fill the dark between street lamps
#elif defined(ROAD)
    vPaint.a *= 1.0 - 0.6 * lamp;
#endif
    vNormal = n;
#if defined(WOVEN) && defined(FINE)
    if (isStone(kind)) vNormal *= 3.0;                      // lamps rake over rock: what looks at them stands out
#endif
#if defined(PROP) && defined(FINE)
    vPaint.rgb *= 1.0 - 0.7 * pale * sunken;
    if (kind < Leaf && aNormal.w >= 0.0) vPaint.rgb *= 1.0 - 0.7 * smoothstep(0.2, 0.5, paint.r - paint.b);       // straw before head lamps was a lamp itself
    if (isTuft) vPaint.rgb = byLamp(vPaint.rgb);
#endif
#if defined(WOVEN) && defined(FINE)
    if (isStone(kind)) vPaint.rgb *= stoneByLamps(at, red, moonlit);
#endif
#endif
#ifdef FADING
    vMissing = iMissing;
#endif
    // where the sun only grazes rock, a coarse map would cover it with scales of its own shadow
    float reach = away < Reach.x ? Reach.x : away < Reach.y ? Reach.y : away < Reach.z ? Reach.z : Reach.w;
    vAt = at + n * max(0.06, Texel.z * reach * (1.0 - facing));
#if defined(PROP) && defined(FINE)
    if (isTuft) vAt.y -= 0.85 * max(high, 0.0);             // shadows lie on a meadow as drawn: each tuft takes the one at its foot
#endif
#ifdef MAPPED
    vMapped = mapped(vAt);
#endif
}

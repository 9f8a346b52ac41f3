#include frame.glsl
#include light.glsl
in vec3 vShade, vSun, vAt;
out vec4 Colour;
uniform sampler2D Grain;
#ifdef GROUND
in vec3 vHaze;
in vec2 vOn;
#endif
#if defined(GROUND) && defined(FINE)
#ifdef SOIL
#include clouded.glsl
#include blades.glsl
#endif
#include meadow.glsl
uniform sampler2D Leaves;

// Grass where it is green, what wind drew into it where it is sand, clods where it is earth, nothing on snow.
// Ripples: below 0 in their shade. The others are what the pictures show there, from 0 to 1; tussocks: how they rise towards the sun.
float turf(vec3 paint, float ripples, float grains, float clods, float blades, float tussocks) {
    float sand = ripples * smoothstep(0.26, 0.36, paint.r) + (grains - 0.5) * 0.32 + (clods - 0.5) * mix(0.7, 0.2, smoothstep(0.26, 0.42, paint.r));
    float grass = ((blades - 0.46) * 0.55 + clamp(tussocks * 2.0, -0.12, 0.12)) * (1.0 - 0.5 * High.w);       // single blades lie flat there, and would be streaks
    return 1.0 + mix(sand, grass, grown(paint)) * smoothstep(0.75, 0.55, paint.b);
}

// What wind draws into sand, here and there. Cloud: broad and soft.
float ripples(vec2 on, float cloud) {
    float wave = on.y * 4.6 + on.x * 1.4 + 60.0 * cloud, seen = smoothstep(2.4, 0.9, fwidth(wave)) * smoothstep(0.47, 0.55, texture(Grain, on.yx * 0.009).r);
    return (0.15 + 0.09 * High.w) * sin(wave + 0.8 * sin(wave)) * seen;
}
#endif
#if defined(ROAD) && !defined(POLISHED)
in vec3 vWorn;
#ifdef FINE
in float vEarth;
#endif
uniform sampler2D Wear;

#if defined(FINE) && defined(LAMPED)
// Cat's eyes between the lanes and inside the edge lines. From afar each covers a pixel at least, and is fainter.
float eyes(vec2 on) {
    vec2 at = vec2(abs(on.x * 10.0 - 5.0), fract(on.y * 16.0) * 8.0 - 4.0), pixel = fwidth(on) * vec2(10.0, 128.0);
    at.x = min(at.x, abs(at.x - 4.22));
    vec2 half_ = max(vec2(0.055, 0.07), 0.6 * pixel), cover = clamp((half_ - abs(at)) / pixel + 0.5, 0.0, 1.0);
    return cover.x * cover.y;
}
#endif

// A pavement's flags, each of six slabs with gaps between them, some paler than others.
float slabs(vec2 on) {
    vec2 slab = on * vec2(2.0, 3.0), gap = min(fract(slab), 1.0 - fract(slab)) * vec2(0.67, 0.55), one = floor(slab);
    float pixel = length(fwidth(vOn)), open = smoothstep(0.016 + pixel, 0.010, min(gap.x, gap.y)) * min(1.0, 0.03 / pixel);
    return (0.96 + 0.08 * fract(one.x * 0.41 + one.y * 0.73)) * (1.0 - 0.36 * open);
}
#endif
#ifdef ROCK
flat in vec3 vFacet;
in float vHigh;
#endif
#ifdef SOIL
uniform sampler2D Map;
uniform float MapWide;
#endif
#ifdef LAMPED
in vec4 vPaint;
flat in vec3 vNormal;
#endif

#ifdef WOVEN
in vec4 vFabric;
#include fabric.glsl
#ifdef HEWN
#include hewn.glsl
#endif
#endif

#ifdef POLISHED
#include polished.glsl
#elif defined(WET)
#include wet.glsl
#endif

#ifdef FINE
// What stands around lights the grass in its shade, and so does fog, but not a clear evening: then long shadows lie clear and deep on it.
vec3 inShade(float sun) { return 1.0 + (mix(vec3(0.95, 0.62, 0.15), vec3(-0.15), late()) + vec3(0.9, 0.65, 0.4) * foggy()) * (1.0 - sun); }
#endif

void main() {
#ifdef FADING
    fade();
#endif
#if defined(HALL) && !defined(OWN)
    if (isBuiltOver(inHall(vAt))) discard;
#endif
#if defined(ROAD) && defined(FINE) && !defined(POLISHED)
    // earth and asphalt look at the same picture, each at its own size: without a graphics card every pixel would pay for both
    bool isEarth = vWorn.z < 0.1;
    float own = isEarth ? -1.0 : 0.0, fine = texture(Grain, vOn * (isEarth ? 0.71 : 1.9), own).g, blades = texture(Leaves, vOn * 0.62, -1.0).a;
    vec2 on = vOn * (isEarth ? 0.17 : 0.9), rough = texture(Grain, on, own).rg, raked = rough - texture(Grain, on + ToSun.xz * 0.02, own).rg;      // what rises has a lit side
    if (isEarth && vWorn.z > 0.03 && vWorn.x * 2.0 - 1.0 > 0.10 + 1.1 * (rough.r - 0.42) + 0.8 * blades + 0.9 * (rough.g - 0.42)) discard;       // it thins out into single stones, and grass hangs over them
    float stones = smoothstep(0.60, 0.74, fine);
#endif
#ifdef HEWN
    bool isRock = vFabric.z > 13.5 && vFabric.z < 14.5;
    vec2 takes = vec2(1.0);
    vec3 rock = isRock ? hewn(vFabric.xy, (vFabric.z - 14.0) * 2.5, vFabric.w, distance(vAt, Eye.xyz), takes) : vec3(1.0);
#else
    const vec2 takes = vec2(1.0);
#endif
    vec3 c = vShade * takes.x;
#if defined(SOIL) && defined(FINE)
    float sun = sunlit(vAt);
    c *= inShade(sun);
    float away = distance(vAt, Eye.xyz), passing = clouded(vOn, away), open = breaks(vOn, away);
    c = c * shadedBy(passing, open) + vSun * brokenBy(open) * (sun * (1.0 - passing));
#elif defined(PROP) && defined(FINE)
    if (vSun.r > 0.0) {
        float sun = sunlit(vAt);
        c *= inShade(sun);
        c += vSun * (sun * takes.y);
    }
#elif defined(ROAD) && defined(FINE) && !defined(POLISHED)
    float sun = vSun.r > 0.0 ? sunlit(vAt) : 0.0;
    c *= mix(vec3(1.0), inShade(sun), min(vEarth, 1.0));
    c *= mix(vec3(1.0), mix(vec3(1.24, 0.96, 0.88), vec3(1.60, 1.04, 0.88), max(vEarth - 1.0, 0.0)), (1.0 - sun) * (1.0 - ToSun.w));         // shade on asphalt is blue, but no ink, and red sand glows in it as it does beside the road
    c += vSun * sun;
#else
    if (vSun.r > 0.0) c += vSun * (takes.y * sunlit(vAt));          // what faces away asks for no shadow
#endif
#ifdef LAMPED
    vec3 lit = lamps(vAt, vNormal);
#if defined(FINE) && (defined(SOIL) || defined(PROP))
    c /= 1.0 + 2.0 * lit.r * lit.r;                         // what lamps light keeps its own colour, not the moon's
#endif
#if defined(WET) && defined(ROAD) && !defined(POLISHED)
    if (abs(vWorn.z - 0.5) > 0.1) lit *= mix(1.0, 0.65, Weather.y * vOpen);           // water throws it on ahead; painted lines throw it back
#endif
#if defined(ROAD) && !defined(POLISHED)
    if (vWorn.z < 0.1) lit *= 0.5;                          // pale gravel right before the lamps would outshine the road
#ifdef FINE
    else if (vWorn.z > 0.9) lit *= vec3(1.06, 0.95, 0.90) * (0.62 + 0.7 * stones);       // asphalt stays grey, and stones in it glitter
#endif
#endif
    lit *= vPaint.rgb * vPaint.a;
#ifndef SOIL
    c += lit;
#endif
#endif
#ifdef WOVEN
#ifdef HEWN
    if (isRock) c *= rock;
    else
#endif
    if (vFabric.z > 0.5) c = fabric(c, vFabric);
#endif
#ifdef SOIL
#ifdef FINE
    // where one colour ends and the next begins it is uneven, but nowhere a line
    float b = texture(Grain, vOn * 0.17).r, wide = texture(Grain, vOn.yx * 0.047).r;
    vec2 texels = vec2(textureSize(Map, 0)), at = ((vOn + (vec2(b, wide) - 0.5) * 5.0) / MapWide + 0.5) * texels - 0.5;
    vec2 u = (floor(at) + smoothstep(0.0, 1.0, fract(at)) + 0.5) / texels;
    vec4 map = textureGrad(Map, u, dFdx(vOn) / MapWide, dFdy(vOn) / MapWide);
#else
    vec2 u = vOn / MapWide + 0.5;
    vec4 map = texture(Map, u);
#endif
    map.rgb *= map.rgb;
#ifdef ROCK
    if (max(abs(u.x - 0.5), abs(u.y - 0.5)) > 0.499) map.a = 0.0;
    vec3 far = vFacet;
    if (map.a < 0.5) {                                      // mountains: beds in red rock, elsewhere gullies with a lit and a dark side
        float red = clamp((far.r - far.g * 1.5) * 9.0, 0.0, 1.0);
        if (red > 0.0) {
            float bed = smoothstep(0.40, 0.60, texture(Grain, vec2(0.31, vHigh * 0.0008)).g);
            far *= mix(vec3(1.0), mix(vec3(0.72, 0.60, 0.58), vec3(1.16, 1.36, 1.40), bed), red);
        } else {
            vec2 at = vOn * 0.0034 + vHigh * 0.0011;
            far *= 0.95 + clamp((texture(Grain, at).r - texture(Grain, at + ToSun.xz * 0.022).r) * 2.6, -0.34, 0.34);
        }
    }
#ifdef FINE
    c *= 1.0 + 1.6 * High.w * ToSun.w * (1.0 - map.a) * smoothstep(0.22, 0.40, min(vFacet.r, vFacet.b));         // snow gleams by moonlight
#endif
    map.rgb = mix(far, map.rgb, map.a);
#endif
    vec3 seen = byMoon(map.rgb, High.w);
    c *= seen;
#ifdef LAMPED
    vec3 lamplit = map.rgb;
#ifdef FINE
    lamplit = byLamp(lamplit);
#endif
    c += lit * mix(lamplit, seen, 0.15);      // eyes are used to the dark
#endif
#ifdef FINE
    float green = grown(map.rgb), cloud = texture(Grain, vOn * 0.012).r, grit = texture(Grain, vOn * 0.27, -1.0).g;
    c *= tones(green, cloud, smoothstep(0.45, 0.54, wide + 0.16 * (b - 0.5))) + green * (grit - 0.5) * 0.10;
    vec3 up = cross(dFdx(vToEye), dFdy(vToEye));
    float grass = grassy(map.rgb), blade = grass > 0.0 ? blades(vOn, up, mix(0.32, 0.52, smoothstep(0.42, 0.58, cloud))) : 1.0;
    float dry = smoothstep(0.26, 0.36, map.r) * (1.0 - green);
    float amber = smoothstep(0.6, 1.2, vShade.r / (vShade.b + 0.001)) * (1.0 - green) * High.w;
    c = mix(c, dot(c, vec3(0.30, 0.59, 0.11)) * vec3(1.10, 0.80, 0.56), 0.7 * amber);         // under street lamps red sand would glow like embers
    c *= mix(vec3(1.0), vec3(1.60, 1.04, 0.88), dry * (1.0 - ToSun.w) * (1.0 - min(sun * vSun.r / (0.3 * Sun.r + 0.001), 1.0)));      // red walls around light the sand in their shade
    c *= mix(vec3(1.0), vec3(1.00, 0.80, 1.08), dry * late() * clamp(SunAt.y * 15.0 + 1.0, 0.0, 1.0));        // in the evening sand is apricot, not lemon
    c *= mix(vec3(1.0), vec3(0.98, 0.95, 0.78), green * sun * late());         // and meadows are gold, not pale yellow
    if (green < 0.5) c *= pebbles(vOn, (0.04 + 0.82 * smoothstep(0.49, 0.57, wide + 0.4 * (b - 0.5))) * dry);
    float tussocks = texture(Grain, vOn * 0.31).r - texture(Grain, vOn * 0.31 + ToSun.xz * 0.022).r;
    float lying = 0.6 * texture(Leaves, vOn * 0.62, -1.0).a + 0.4 * texture(Leaves, vOn.yx * 0.23, -1.0).a;
    c *= mix(vec3(turf(map.rgb, ripples(vOn, cloud), texture(Grain, vOn * 0.83, -1.0).g, grit, lying, tussocks)), blade + (blade - 1.0) * (vec3(0.12, 0.0, -0.25) + late() * vec3(0.7, 0.5, 0.1) + High.w * vec3(0.7, 0.7, 0.5)), grass);       // their tips are warm, gold before a low sun, and silver below the moon
#endif
#endif
#ifdef ROAD
#ifdef FINE
    float a = texture(Grain, vOn * 0.041).r, b = texture(Grain, vOn * 0.37, -0.7).g;
#ifdef POLISHED
    c *= 1.12 + (a - 0.5) * 0.36 + (b - 0.5) * 0.70;
#else
    float smooth_ = smoothstep(0.8, 0.9, vWorn.z);          // asphalt is calm from afar, and has grains only up close
    c *= 1.12 + (a - 0.5) * mix(0.36, 0.20, smooth_) + (b - 0.5) * mix(0.70, 0.30, smooth_);
    if (isEarth) {                                          // gravel lies as uneven as the grass beside it
        c *= (0.77 + 0.20 * smoothstep(0.36, 0.62, rough.r) + 0.20 * smoothstep(0.38, 0.62, fine)) * mix(1.0, turf(c, 0.0, fine, rough.g, blades, raked.r), 0.7) * (1.0 - 0.3 * High.w);
    } else if (vWorn.z < 0.3) c *= slabs(vWorn.xy);
    else if (vWorn.z > 0.9) {
        c *= (0.99 + 0.16 * stones) * (1.0 + 0.5 * clamp(raked.g, -0.3, 0.3) * (0.4 + late()));      // pale ones in the tar, each with a lit side
        c *= mix(vec3(0.96, 0.99, 1.05), vec3(1.03, 1.01, 0.98), smoothstep(0.40, 0.60, a));
    }
#endif
#else
    float b = 0.5;
#ifndef POLISHED
    if (vWorn.z < 0.9)                                      // asphalt has grains of its own
#endif
        b = texture(Grain, vOn * 0.30).g;
    c *= 0.80 + 0.40 * b;
#endif
#ifndef POLISHED
#ifdef FINE
    vec4 worn = texture(Wear, vWorn.xy, -0.7);
    vec3 to = normalize(vAt - Eye.xyz);
    float ahead = max(dot(vec3(to.x, -to.y, to.z), ToSun.xyz), 0.0);
    ahead *= ahead;
    ahead *= ahead;
    worn.a += 2.0 * late() * ahead * ahead * max(worn.a - 0.80, 0.0);       // which are smooth, and shine before a low sun
#else
    vec4 worn = texture(Wear, vWorn.xy);
#endif
    vec3 wear = worn.rgb * worn.rgb * 4.0;
#ifdef FINE
    wear = mix(wear, vec3(min(dot(wear, vec3(0.30, 0.59, 0.11)), 1.35)), 0.8 * High.w);       // sand at the rim would be one more yellow line
#endif
    if (vWorn.z > 0.9) wear *= worn.a;                       // wheels run in tracks
    else wear = mix(vec3(1.0), min(wear, 1.0), vWorn.z);                      // no sand on paint and concrete
    if (abs(vWorn.z - 0.5) < 0.1) wear *= 1.0 - 0.42 * smoothstep(0.52, 0.68, b);             // paint comes off in flakes
    c *= wear;
#if defined(FINE) && defined(LAMPED)
    if (vWorn.z > 0.4 && abs(vWorn.z - 0.75) > 0.1) c += eyes(vWorn.xy) * (abs(vWorn.x - 0.5) < 0.2 ? vec3(1.0, 0.62, 0.18) : vec3(1.0, 0.95, 0.85)) * (Middle.w * (0.7 * smoothstep(0.0, 0.03, lit.g) + min(5.0 * lit.g / max(vPaint.g, 0.01), 2.5)));         // none beyond the lamps' reach, no flash right before them
#endif
#endif
#endif
#if defined(WET) && !defined(POLISHED)
    c *= mix(1.0, 0.62, Weather.y * vOpen);
#endif
#ifdef GROUND
    c += vHaze;
#endif
#ifdef POLISHED
    Colour = polished(c);
#elif defined(WET)
    if (vOpen <= 0.0) {
        Colour = SHOW(c);
        return;
    }
    vec3 open;
    float k, puddle = puddles(vOn);
#ifndef FINE
    vec2 rough = texture(Grain, vOn * 0.9).rg;
#endif
    vec4 hit = mirrored(vAt, vOn, puddle, rough - 0.5, open, k);
    c = mix(c, open, k * (1.0 - hit.a));
    if (ManyLamps > 0) c += streaks(vAt, puddle, rough.r - 0.5);
#ifdef HDR
    c = mix(c, hit.rgb, k * hit.a);
    Colour = SHOW(c);
#else
    Colour = vec4(mix(tone(c), hit.rgb, k * hit.a), 1.0);
#endif
#else
    Colour = SHOW(c);
#endif
#ifdef FADING
    Colour *= kept();
#endif
}

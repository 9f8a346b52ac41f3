// Plants and whatever else stands around again and again, each with a place, a size and a tint of its own.
#include sway.glsl
#include thing.vert.glsl
#ifndef FINE
#include bark.glsl
#endif

float high(vec3 on) { return on.y - iPlace.y; }

// Street lamps hang in the crowns, not above them.
float lampsAt(float high, vec3 n) {
    return iTint.a * mix(1.0, 0.80, smoothstep(2.5, 7.5, high)) * (0.68 + 0.26 * n.y * (1.0 - 2.0 * smoothstep(3.0, 6.0, high)) + 0.20 * n.x);
}

// From afar a crown has fewer bunches of leaves, and wider ones. On the way there these grow, and the others shrink, one after another. C#: Foliage.Leaves.
float leaved() {
#ifndef FADING
    if (iMissing != 0.0) {
        float away = abs(iMissing);
        int lasts = int(0.5 - 127.0 * aNormal.w) & 3;       // C#: MeshBuilder.Bunch
        return lasts > (iMissing > 0.0 ? 0 : 1) ? 1.0 + 0.4 * away : clamp(1.0 + 1.7 * (0.41 * fract(dot(aNormal.xyz, vec3(71.0, 23.0, 61.0))) - away), 0.0, 1.0);
    }
#endif
    return 1.0;
}

Corner corner() {
    int kind = ofProp(aColour.a), side = cornerOf(kind);
    vec3 on = swaying(standing(isBunch(kind) ? inBunch(side, aNormal) : aPosition), isBunch(kind) ? 0.06 * aPosition.y : -aNormal.w), at = moved(on);
    vec3 fromHeart = isBunch(kind) ? turnedBunch(side, aNormal, normalize(Eye.xyz - at)) : vec3(0.0), n = turned(about(aNormal.xyz));
    if (aNormal.xyz == vec3(0.0)) n = normalize(vec3(Eye.x - at.x, 0.0, Eye.z - at.z));         // C#: MeshBuilder.AsSeen
    vec3 leaning = fromHeart - 0.4 * dot(fromHeart, n) * normalize(Eye.xyz - at);         // as round as the crown: of two that stood upright one would come before the other all at once
    float there = leaved(), wide = -2.0 * aNormal.w * iPlace.w;
    if (isBunch(kind)) {
        at -= 0.9 * max(1.0 - there, 0.0) * wide * n;       // it comes out of the crown: beside it it would be a dot in the sky
        n = normalize(n + fromHeart);                       // each is a small ball of leaves
    }
#ifndef FINE
    thicken(kind, at, n);
#endif
    Corner c = thing(kind, on, at + wide * there * leaning, n, aColour.rgb * tint(iTint.rgb * 1.9922, aColour.a), lampsAt(high(on), n));
#ifdef FINE
    if (isTuft(kind)) c.foot = 0.85 * max(high(on), 0.0);
#endif
    return c;
}

#ifdef FINE
#include plant.glsl
#else
vec3 byNight(Corner c) { return thingByNight(c); }
vec3 inSun(Corner c) { return thingInSun(c); }

// Some of the sun goes through leaves. Without it a crown would turn from gold to dark where one comes near enough for it to throw its shadow on itself.
// Bushes lie in the shade of what stands around them, and would glow there.
void gleam(Corner c, vec3 seen, inout vec3 shade, inout vec3 sun) {
    float through = isBunch(c.kind) ? mix(0.08, 0.4, smoothstep(1.5, 3.5, high(c.on))) : 0.0;
    shade += through * sun;
    sun *= 1.0 - through;
}
vec4 byLamps(Corner c) { return vec4(thingByLamps(c), 1.0); }
#endif
vec3 inShade(Corner c, vec3 seen) { return thingInShade(c, seen); }
vec3 inAir(Corner c) { return airBefore(c) * c.fog; }

// Models: each piece brings its place, colour, gloss, glow, dirt and wetness.
#include frame.glsl
#include place.glsl
layout(location = 1) in vec4 aNormal;   // w: how open to the sky; below 0 where wheels throw dirt
layout(location = 2) in vec4 aColour;   // w: how much of the slot's colour it takes
#if !defined(INSIDE) && !defined(GLASS)
layout(location = 8) in vec2 aSpot;     // where on its picture; 0 for what has its own colour
out vec3 vSpot;                         // z: fog
#endif
#ifdef FADING
flat out float vMissing;
#endif
#ifdef MAPPED
out vec3 vMapped;
#endif

#ifdef SWEPT
uniform sampler2DShadow Depths;
// Sun and shade take some pictures to sweep over the bonnet before the driver: from one to the next it would flash beside each tree.
float swept(vec3 s) {
    const int PLACES = 14;
    const float LONG = 9.0;                                 // metres
    vec3 way = (inMap(0, Cab.xyz) - inMap(0, vec3(0.0))) * (LONG / float(PLACES));
    float sun = 0.0;
    for (int i = 0; i < PLACES; i++) {
        vec3 place = s + way * (float(i) - 0.5 * float(PLACES - 1));
        sun += min(textureLod(Depths, inAll(0, place), 0.0), textureLod(Depths, inRig(place), 0.0));
    }
    return max(sun / float(PLACES), MoonLight.w);
}
#endif

struct Corner {
    vec3 at, n, paint;
    float open;     // how much of the sky it sees
    float dirt, gloss, fog;
};

#if defined(FINE) || defined(GLASS)
centroid out vec3 vAt, vNormal, vPaint; // see scenery.vert.glsl
centroid out vec4 vLook;                // open, dirt, fog, gloss
flat out vec2 vShine;                   // see gloss.glsl
#ifdef INSIDE
out vec3 vOwn;                          // on the thing itself, where its material lies still
#endif

// Each pixel finds its own light.
void finish(Corner c) {
    vAt = c.at;
    vNormal = c.n;
    vPaint = c.paint;
    vLook = vec4(c.open, c.dirt, c.fog, c.gloss);
    vShine = vec2(iLook.x, iLook.w);
#ifdef INSIDE
    vOwn = aPosition;
#endif
}
#else
#include matt.glsl
#endif

// Mud begins low and behind the wheels.
float muddy(float high) {
    float first = 0.9 + 1.4 * clamp(1.0 - high * 0.4, 0.0, 1.0) + (aNormal.w < 0.0 ? 1.5 : 0.0);
    return min(floor(iLook.y) / 255.0 * first, 1.0) * clamp(2.1 - high * 0.75, 0.0, 1.0);
}

Corner corner() {
    Corner c;
    c.at = moved(aPosition);
    c.n = normalize(turned(aNormal.xyz));
    c.fog = haze(c.at);
    c.open = min(abs(aNormal.w), 1.0);
#ifdef INSIDE
    float damp = 0.0, gloss = iTint.w;
#else
    float damp = Water.w, gloss = aColour.a == 0.0 && iTint.w < 0.85 ? min(iTint.w, 0.22) : iTint.w;       // from afar grilles and tyres are a part of the paint, but don't shine like it. C#: Distant
    c.open = 0.16 + 0.84 * (0.4 * sqrt(c.open) + 0.6 * c.open);
#endif
    c.dirt = muddy(iLook.z == 0.0 ? aPosition.y : c.at.y - iY.w + iLook.z);
    c.paint = aColour.rgb * tint(iTint.rgb, aColour.a);
#if !defined(INSIDE) && !defined(GLASS)
    if (aSpot.x > 0.0) c.paint = vec3(1.0);
    vSpot = vec3(aSpot, c.fog);
#endif
    // what is wet is darker, and shines
    float wet = max(fract(iLook.y) * 1.01, damp);
    c.paint *= c.paint * (1.0 - 0.35 * wet * (1.0 - min(1.0, iTint.w * 2.0)));
    c.gloss = min(gloss + wet * 0.3 * step(gloss, 0.6), max(gloss, 0.8));
    return c;
}

void main() {
    Corner c = corner();
    gl_Position = View * vec4(c.at, 1.0);
    finish(c);
#ifdef FADING
    vMissing = iLook.w;
#endif
#ifdef MAPPED
    vMapped = inMap(0, c.at + c.n * max(0.06, Texel.z * Reach.x * (1.0 - dot(c.n, ToSun.xyz))));
#endif
#ifdef SWEPT
    if (vSun.r > 0.0) vSun *= swept(vMapped);
#endif
}

// Sun and lamps on a surface.
#include depths.glsl
uniform sampler2DShadow Depths;

bool isIn(vec3 s) {
    vec2 rim = abs(s.xy - 0.5);
    return max(rim.x, rim.y) < 0.497 && s.z < 1.0;
}

// Share of the sun that reaches a place: shadows fade out towards their end.
#if CASCADES == 0
float inOpenLand(vec3 at) { return 1.0; }
#elif defined(MAPPED)
in vec3 vMapped;
float inOpenLand(vec3 at) {
    float far = (1.0 / gl_FragCoord.w / Reach.w - 1.0) / Texel.w + 1.0;
    if (!isIn(vMapped)) return 1.0;
    // The rig's shadow may fall on few pixels. Processors look it up for all of them after an if, but not in a loop's second round.
    vec2 own = ofRig(vMapped);
    bool isLast = own != clamp(own, 0.02, 0.98);
    float sun = 1.0;
    for (vec3 place = inAll(0, vMapped); ; place = inRig(vMapped)) {
        sun = min(sun, textureLod(Depths, place, 0.0));
        if (isLast) break;
        isLast = true;
    }
    return max(sun, clamp(far, MoonLight.w, 1.0));
}
#else
#if defined(INSIDE) || defined(ENAMEL)
// A cab gets the sun from one end to the other, within some pictures, and so does the bonnet before it: in a single one they would flash
// beside each tree.
float sunThere(int map, vec3 s) {
#if defined(ENAMEL)
    const int PLACES = 6;                                   // closer together: one sees each shadow's edge
#elif defined(CARDLESS)
    const int PLACES = 2;
#else
    const int PLACES = 4;
#endif
    const float LONG = PLACES == 6 ? 2.1 : 3.2;             // metres
    vec3 way = (inMap(map, Cab.xyz) - inMap(map, vec3(0.0))) * (LONG / float(PLACES));
    float sun = 0.0;
    for (int i = 0; i < PLACES; i++) {
        vec3 place = s + way * (float(i) - 0.5 * float(PLACES - 1));
        sun += texture(Depths, inAll(map, vec3(clamp(place.xy, 0.003, 0.997), place.z)));
    }
    return sun / float(PLACES);
}
#else
float sunThere(int map, vec3 s) {
#ifndef CARDLESS
    if (max(ToSun.w, overcast()) > 0.0) return sunWidely(Depths, inAll(map, s), Texel.xy);
#endif
    return sunAround(Depths, inAll(map, s), Texel.xy);
}
#endif

float inOpenLand(vec3 at) {
    float d = distance(at, Eye.xyz);
    int map = d < Reach.x ? 0 : d < Reach.y ? 1 : d < Reach.z ? 2 : 3;
    if (map >= CASCADES) return 1.0;
    vec3 s = inMap(map, at);
    if (!isIn(s)) return 1.0;
    float sun = sunThere(map, s);
#ifndef CARDLESS
    float next = map < CASCADES - 1 ? givenWay(d, Reach[map]) : 0.0;
    if (next > 0.0) sun = mix(sun, sunThere(map + 1, inMap(map + 1, at)), next);
#endif
    return mix(sun, 1.0, max(smoothstep(Reach.w * (1.0 - Texel.w), Reach.w, d), MoonLight.w));
}
#endif

float sunlit(vec3 at) {
#ifdef HALL
    vec3 h = inHall(at);
    if (isIndoors(h)) {
        float sun = sunIndoors(h);
        return sun > 0.0 ? sun * inOpenLand(at) : 0.0;
    }
#endif
    return inOpenLand(at);
}

#ifdef LAMPED
#include beams.glsl
#endif

#ifdef FADING
flat in float vMissing;
#endif

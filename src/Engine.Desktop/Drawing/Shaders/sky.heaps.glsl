// Heaped clouds. All of them lie in one picture of the sky, see CloudHeaps.
struct Heap {
    float thick;            // how far inside its outline one looks: above 0 there is cloud
    float firm;             // crowns are crisp, floors melt into the air
    float light;            // how much reaches it from above
    vec2 faces;             // aside and up
    float facing, rim;      // the sun or the moon, before which its edge shines
    float lit;              // from its shade to its sunny side
    vec3 shade, sunny;
};

Heap heapAt(vec3 d, float drift, float closed) {
    Heap h;
    float turn = drift * 1.885;         // comes round when the drift does
    vec2 at = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * d.xz / (1.0 + d.y), ahead = normalize(d.xz + 0.0001);
    vec4 seen = texture(Heaps, at * 0.4902 + 0.5);
    h.faces = seen.ba * 2.0 - 1.0;
#ifdef FINE
    h.firm = smoothstep(0.0, 0.08, seen.g);
    h.light = max(seen.g * 1.087 - 0.087, 0.0);
    float rough = texture(Grain, at * 5.0).r - 0.5;
    h.faces += 0.30 * vec2(rough, texture(Grain, at * 5.0 + 0.37).r - 0.5);
    h.thick = 0.4 * (seen.r + 0.16 * rough) + 0.6 * min(Weather.x, 0.56 - 0.10 * closed) - 0.41;        // when the sky closes above them, only the great ones stay
#else
    h.firm = 1.0;
    h.light = seen.g;
    h.thick = 0.4 * seen.r + 0.6 * Weather.x - 0.41;
#endif
    float night = moonshine(), towards = sqrt(max(1.0 - dot(h.faces, h.faces), 0.0));
    vec3 lamp = mix(SunAt.xyz, Moon.xyz, night);
    h.facing = dot(lamp, vec3(ahead.y * h.faces.x - ahead.x * towards, h.faces.y, -ahead.x * h.faces.x - ahead.y * towards));
#ifdef FINE
    h.facing = mix(0.65 * h.facing + 0.60 * h.faces.y - 0.05, h.facing, night);         // heads stand out from each other, also with the sun behind one's back
#endif
    h.rim = smoothstep(0.20, 0.01, h.thick) * smoothstep(-0.2, 1.0, dot(d, lamp));
    return h;
}

// By day they are white; in the evening their shade is blue and their light gold.
void byDay(inout Heap h, vec3 low) {
    vec3 white = mix(SunAloft.rgb, vec3(grey(SunAloft.rgb)), 0.75);
    h.shade = mix(Middle.rgb * 0.36 + low * 0.52, Middle.rgb * 0.42 + low * 0.14 + Zenith.rgb * 0.36, evening());
    h.sunny = mix(low * 0.42 + white * 0.86 + Middle.rgb * 0.12, low * 0.10 + SunAloft.rgb * vec3(0.60, 0.32, 0.42), evening());
    h.lit = h.light * (clamp(0.69 + 0.42 * h.facing, 0.0, 1.0) + 0.5 * h.rim * h.rim);
#ifdef FINE
    h.shade = mix((Middle.rgb * 0.44 + low * vec3(0.40, 0.34, 0.36)) * (1.0 + many() * vec3(1.0, 1.6, 2.6)), h.shade, evening());       // they light each other
    h.lit = painted(mix(h.light * (clamp(0.60 + 0.52 * h.facing, 0.0, 1.0) + 0.7 * h.rim * h.rim), h.lit, moonshine()));
#endif
}

#ifdef FINE
// The sun still shines on them from below.
void atDusk(inout Heap h, vec3 low, float before) {
    float after = afterSunset(), edge = smoothstep(0.17, 0.01, h.thick) * smoothstep(-0.8, 0.0, h.faces.y);
    h.shade = mix(h.shade, Middle.rgb * 0.34 + Zenith.rgb * 0.62 + low * 0.05, after);
    h.sunny = mix(h.sunny, low * vec3(1.30, 0.92, 0.94) + Glow.rgb * (0.10 + 0.20 * before), after);
    h.lit = mix(h.lit, mix(h.light * smoothstep(-0.5, 0.9, h.facing), 0.22 + 0.65 * smoothstep(0.9, 0.0, h.light), before) + edge * edge * (0.35 + 0.5 * before), after);
}

// Banks of slate stand before a rainy day's rift, whose light shines through the air before them and into their floors. Only their heads have golden rims.
void inRain(inout Heap h, vec3 d, vec3 low, float rainy) {
    float up = smoothstep(0.0, 0.8, h.faces.y), floors = smoothstep(0.5, 0.0, h.light);
    vec3 air = rift(d, low) * vec3(0.82, 0.95, 1.30) * (0.12 + 0.12 * floors);          // gold alone would turn slate to mud
    h.shade = mix(h.shade, Middle.rgb * vec3(0.54, 0.63, 0.82) + air, rainy);
    h.sunny = mix(h.sunny, Middle.rgb * vec3(1.16, 1.16, 1.20) + air + vec3(0.62, 0.46, 0.26) * (up * smoothstep(0.16, 0.02, h.thick)), rainy);
    h.lit = mix(h.lit, max(h.lit, 0.6 * h.light * up), rainy);
}

// How much rain leaves of them: it falls from their floors in torn hems, and those melt that hang high up.
float inTatters(Heap h, vec3 d, float drift) {
    float turn = drift * 1.885;
    vec2 way = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * normalize(d.xz + 0.0001);
    float torn = texture(Grain, way * 1.7 + d.y * vec2(0.9, 0.5)).r - 0.5;
    return smoothstep(0.0, 0.34, h.light + 0.5 * torn) * smoothstep(0.36, 0.20, d.y);
}

// Silver lines their heads.
vec3 lining(Heap h, vec3 d, float before) {
    return vec3(0.86, 0.70, 0.48) * (smoothstep(0.12, 0.015, h.thick) * smoothstep(0.0, 0.9, h.faces.y) * smoothstep(0.22, 0.12, d.y) * (0.35 + 0.65 * before));
}
#endif

#ifdef NIGHT
// The moon's silver lies on their tops.
vec3 byMoonlight(Heap h, vec3 d, vec3 low) {
    float tops = smoothstep(0.0, 0.9, h.faces.y) * smoothstep(0.30, 0.04, h.thick) * (0.75 + 0.25 * dot(d, Moon.xyz));
    float silver = h.light * (tops + 0.5 * smoothstep(0.2, 1.0, h.facing) + 1.2 * h.rim * h.rim);
    return Middle.rgb * (0.60 + 1.6 * h.lit * h.lit) + low * 0.36 + MoonLight.rgb * vec3(0.66, 0.86, 1.16) * (0.28 * silver);
}
#endif

// Their colour, and the share of the sky behind them that they cover.
float heaps(vec3 d, vec3 low, float drift, float closed, out vec3 cloud) {
    Heap h = heapAt(d, drift, closed);
    byDay(h, low);
#ifdef FINE
    float before = sunward(d), rainy = closed * (1.0 - ToSun.w);
    atDusk(h, low, before);
    inRain(h, d, low, rainy);
#endif
    cloud = mix(h.shade, h.sunny, h.lit) * Clouds.rgb * mix(1.0, 0.5, High.w);
    float covers = smoothstep(0.0, 0.024, h.thick) * 0.96;
#ifdef FINE
    cloud = cloud * (1.0 + rainy * smoothstep(0.10, 0.40, d.y)) + rainy * lining(h, d, before);        // high up they are as bright as the ceiling: black ones would seem pasted
#endif
#ifdef NIGHT
    cloud = mix(cloud, byMoonlight(h, d, low), moonshine());
    covers = mix(covers, 0.80 * smoothstep(-0.01, 0.11, h.thick), moonshine());         // thin before the stars
#ifdef FINE
    float near = dot(d, Moon.xyz);
    cloud *= mix(1.0, 0.76, moonshine() * smoothstep(0.6, -0.6, near));                  // across from the moon they would be white
    covers *= 1.0 - ToSun.w * smoothstep(0.950, 0.996, near);                            // they melt before it
#endif
#endif
#ifdef FINE
    if (rainy > 0.0) covers *= mix(1.0, smoothstep(0.0, 0.05, h.thick) * inTatters(h, d, drift), rainy);
    return covers * h.firm * smoothstep(0.0, mix(0.07, 0.10, closed), d.y);        // rain hides their feet
#else
    return covers * smoothstep(0.0, 0.07, d.y) * (1.0 - closed);
#endif
}

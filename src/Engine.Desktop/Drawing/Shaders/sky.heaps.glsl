// Heaped clouds. They lie in pictures of the whole sky, see CloudHeaps.
struct Heap {
    float thick;            // how far inside its outline one looks: above 0 there is cloud
    float firm;             // crowns are crisp, floors melt into the air
    float light;            // how much reaches it from above
    vec2 faces;             // aside and up
    float facing, rim;      // the sun or the moon, before which its edge shines
    float edge;             // 1 where another cloud or the sky begins
    float lit;              // from its shade to its sunny side
    vec3 shade, sunny;
};

vec2 drifted(vec2 way) {
    float turn = Clouds.w * 1.885;         // comes round when the drift does
    return mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * way;
}

// Least: how much of a cloud there has to be, so that one sees it.
Heap heapAt(sampler2D pictured, vec3 d, float least) {
    Heap h;
    vec2 at = drifted(d.xz) / (1.0 + d.y), ahead = normalize(d.xz + 0.0001);
    vec4 seen = textureLod(pictured, at * 0.4902 + 0.5, 0.0);
    h.faces = seen.ba * 2.0 - 1.0;
#ifdef FINE
    vec4 around = textureLod(pictured, at * 0.4902 + 0.5, 4.0);
    h.faces = mix(h.faces, around.ba * 2.0 - 1.0, 0.85 * max(overcast(), ToSun.w));
    h.edge = smoothstep(0.25, 0.60, 1.0 - around.r / max(seen.r, 0.01));
    h.firm = smoothstep(0.0, 0.08, seen.g);
    h.light = max(seen.g * 1.087 - 0.087, 0.0);
    float rough = texture(Grain, at * 5.0).r - 0.5;
    h.faces += 0.30 * vec2(rough, texture(Grain, at * 5.0 + 0.37).r - 0.5);
    h.thick = 0.4 * (seen.r + 0.16 * rough - least);
#else
    h.firm = min(seen.g * 12.0, 1.0);       // without a soft floor they stood on teeth
    h.light = seen.g;
    h.thick = 0.4 * (seen.r - least);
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

// Their floors hang in soft bellies, which draw together towards the horizon.
float bellies(vec3 d) {
    vec2 over = drifted(d.xz) / (d.y + 0.09);
    return smoothstep(0.34, 0.66, 0.65 * texture(Grain, over * 0.060).r + 0.35 * texture(Grain, over * 0.17 + 0.4).r);
}

// When they close the sky, they are slate with pale heads, before its light with bright edges alone. It shines into the floors of the far ones.
void closing(inout Heap h, vec3 d, vec3 low, float closed) {
    float night = ToSun.w, before = dot(normalize(d.xz + 0.0001), normalize(mix(SunAt.xz, Moon.xz, night) + 0.0001)), edge = h.edge * smoothstep(0.0, 0.8, h.faces.y);
    before = smoothstep(0.2, 1.0, before);
    vec3 air = rift(d, low) * vec3(0.42, 0.62, 1.35) * (smoothstep(0.5, 0.0, d.y) * mix(0.26, 0.10, h.light));         // gold alone would turn slate to mud
    vec3 white = mix(mix(vec3(0.78, 0.71, 0.63), vec3(0.98, 0.55, 0.42), evening()), vec3(0.02, 0.05, 0.09), night);
    vec3 shade = Middle.rgb * mix(vec3(0.50, 0.57, 0.70), vec3(0.30, 0.40, 0.60), night), sunny = Middle.rgb * mix(vec3(0.7), vec3(1.2, 1.4, 1.6), night) + white;
    vec3 deep = shade + air;
    deep *= tint(mix(vec3(0.74, 0.77, 0.84), vec3(1.30, 1.26, 1.20), bellies(d)), 1.0 - night);
    deep = mix(deep, grey(deep) * vec3(1.00, 0.95, 1.25), 0.7 * clamp(1.5 - 4.0 * SunAt.y, 0.0, 1.0) * smoothstep(1.0, 0.7, night));       // at dusk its blue would glow
    h.shade = mix(h.shade, deep, closed);
    h.sunny = mix(h.sunny, mix(sunny, shade * mix(2.1, 1.5, night) + white * mix(0.45, 0.12, smoothstep(0.78, 0.92, Weather.x)), before) + air + white * (edge * before * mix(0.8 + 0.6 * evening(), 3.2, night)), closed);
    h.lit = mix(h.lit, max(painted(h.light * clamp(0.62 + 0.25 * h.facing + 0.45 * h.faces.y, 0.0, 1.0)), edge * before), closed);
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
float heaps(Heap h, vec3 d, vec3 low, float closed, out vec3 cloud) {
    byDay(h, low);
#ifdef FINE
    atDusk(h, low, sunward(d));
#ifdef CLOSED
    closing(h, d, low, closed);
#endif
#endif
    cloud = mix(h.shade, h.sunny, h.lit) * Clouds.rgb * mix(1.0, 0.5, High.w);
    float covers = smoothstep(0.0, 0.024, h.thick) * 0.96;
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
    return covers * h.firm * smoothstep(0.0, 0.07, d.y) * (1.0 - Horizon.w * closed);
#else
    return covers * h.firm * smoothstep(0.0, 0.07, d.y) * (1.0 - closed);
#endif
}

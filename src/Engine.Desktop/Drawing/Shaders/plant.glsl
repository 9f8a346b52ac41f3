// Trees, grass, flowers, and the posts and pebbles among them.

bool isSwaying() { return aNormal.w < 0.0; }

// A tuft's foot lies about as deep as it is high: where it leaves the ground, it has the same colour.
float tip(Corner c) { return sign(high(c.on)) * smoothstep(0.1, 0.7, abs(high(c.on))); }

// Wild tufts have their tint from the ground; ears are only lighter or darker, and would be pale strokes on a dark field.
float wild() { return smoothstep(0.002, 0.010, abs(iTint.r - iTint.b) + abs(iTint.r - iTint.g)); }

// By moonlight blossoms, which sway, and pebbles would look like scraps of paper, and a white wall like a lamp.
float pale(Corner c) { return (isSmooth(c.kind) && !isSwaying() ? 0.6 : 1.0) * moonlit(c) * smoothstep(0.12, 0.5, grey(c.paint)); }

// What blooms in the grass has its tone, what stands above it keeps its own.
float sunken(Corner c) { return isSmooth(c.kind) ? smoothstep(1.5, 1.1, high(c.on)) * smoothstep(0.36, 0.24, -aNormal.w) : 0.0; }

// A crown is round as a whole: 1 on the side that looks at the moon, 0 across from it.
float crowned(Corner c) {
    vec2 aside = about(vec3(aPosition.x, 0.0, aPosition.z)).xz;
    return smoothstep(-0.8, 0.9, dot(aside, normalize(ToSun.xz)) / (length(aside) + 0.6));
}

vec3 treeByNight(Corner c, vec3 seen) {
    seen *= tint(mix(vec3(0.86, 1.02, 1.16), vec3(1.34, 1.44, 1.12), crowned(c)) * (0.86 + 0.50 * max(c.n.y, -0.4)) * (1.0 + 0.3 * overcast()), moonlit(c));
    float own = 0.80 + 0.30 * fract(iPlace.x * 0.37 + iPlace.z * 0.61), top = isFir(c.kind) ? mix(0.38, 0.85, smoothstep(1.0, 9.0, aPosition.y)) : 1.0;
    return seen * mix(1.0, own * top, moonlit(c) * (1.0 - overcast()));        // no two stand in the same moonlight, and firs have most of it on their tops
}

vec3 tuftByNight(Corner c, vec3 seen) {
#ifdef CARDLESS
    const float cloud = 0.5, patches = 0.5;                 // there every corner would pay for the look, tuft or not
#else
    float cloud = textureLod(Grain, iPlace.xz * 0.012, 0.0).r, patches = smoothstep(0.45, 0.54, textureLod(Grain, iPlace.zx * 0.047, 0.0).r);
#endif
    vec3 ground = tones(grown(c.paint), cloud, patches) * (1.0 + 0.10 * moonlit(c) * tip(c));
    return seen * tint(ground, wild()) * quiet(c, mix(0.72, 0.15, wild()));
}

// Straw and wood are as blue as the grass around them; yellow blossoms would be rust.
vec3 smoothByNight(Corner c, vec3 seen) {
    vec3 paint = c.paint;
    if (!isSwaying()) return mix(seen, grey(paint) * vec3(0.24, 0.34, 0.45) + vec3(0.02, 0.04, 0.06), moonlit(c) * clamp((paint.g - 0.3 * paint.r) * 5.0, 0.0, 1.0) * clamp((paint.r - paint.b) * 4.0, 0.0, 0.8));
    seen *= 1.0 - mix(0.62, 0.22, smoothstep(1.0, 2.5, high(c.on))) * moonlit(c) * lush(paint);         // maize would be a ghost, but for its tops
    vec3 bloom = aNormal.w < -0.3 ? vec3(0.20, 0.21, 0.17) : vec3(0.24, 0.19, 0.09);       // sunflowers stay golden
    return mix(seen, bloom, moonlit(c) * max(step(aNormal.w, -0.3), step(1.1, high(c.on))) * smoothstep(0.30, 0.60, paint.r - paint.b) * smoothstep(0.15, 0.35, paint.g));
}

vec3 byNight(Corner c) {
    vec3 seen = thingByNight(c);
    if (isTuft(c.kind)) return tuftByNight(c, seen);
    if (isTree(c.kind)) seen = treeByNight(c, seen);
    if (isSmooth(c.kind) || c.kind >= Stone) seen = mix(seen * (1.0 - 0.8 * pale(c)), mix(seen, vec3(0.07, 0.12, 0.11), 0.94 * pale(c)), sunken(c));
    if (isSmooth(c.kind)) seen = smoothByNight(c, seen);
    return c.kind == Crown ? seen * quiet(c, 0.45) : seen;
}

// At any hour leaves and blades shine before the sun.
float through(Corner c) { return max(late(), 0.25 * against(c) * (1.0 - ToSun.w)); }

vec3 inSun(Corner c) {
    vec3 sun = thingInSun(c);
    if (isTuft(c.kind)) sun *= tint(mix(vec3(1.22, 0.98, 0.70), vec3(0.78, 0.85, 0.52), grown(c.paint)), late()) * (1.0 + through(c) * (1.8 * (1.0 - c.facing) + vec3(1.7, 1.3, 0.5) * tip(c) * (0.3 + 0.35 * against(c))));      // a low one gilds the tips of grass
    if (isFoliage(c.kind)) sun *= tint(vec3(0.78, 0.94, 1.0), against(c) * (1.0 - late()) * (1.0 - ToSun.w)) * tint(vec3(0.66, 0.84, 0.80), late() * lush(c.paint));        // green leaves before it stay green
#ifdef FINE
    if (isTree(c.kind)) sun *= tint(vec3(0.56, 0.66, 0.74), ToSun.w);          // crowns that look at the moon would be of plaster
#endif
    return sun;
}

// Road signs throw the light of head lamps back to where it comes from: whoever sits behind them reads those from far on. C#: Statues.
bool isSign() { return int(255.5 - aColour.a * 255.0) == 200; }
vec3 thrownBack(Corner c) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < BEAMS && i < int(Many.x); i++) {
        vec4 place = Beams[i * 3], way = Beams[i * 3 + 2];
        vec3 to = place.xyz - c.at;
        float q = dot(to, to);
        to *= inversesqrt(q);
        float seen = smoothstep(0.70, 0.95, -dot(to, c.to)) * smoothstep(0.0, 0.3, dot(to, c.n));
        if (way.w > -0.99) sum += Beams[i * 3 + 1].rgb * (max(1.0 - q * place.w, 0.0) * smoothstep(0.5, 0.9, -dot(to, way.xyz)) * seen);
    }
    return sum / (1.0 + sum.r);
}

// The moon draws edges, and moonlit ground lights rubble, red sand most of all. By day leaves let light through, most at a crown's rim.
void gleam(Corner c, vec3 seen, inout vec3 shade, inout vec3 sun) {
    float rim = 1.0 - abs(dot(c.to, c.n)), edge = 0.5 * rim * rim * rim;
    if (isFoliage(c.kind)) edge = 0.7 * max(rim * rim, c.kind == Crown ? 0.0 : 0.35) * smoothstep(-0.2, 0.8, c.n.y);       // it lies on round crowns like silver, and no leaf is a hole in it
#ifdef FINE
    if (isTree(c.kind)) edge += 0.4 * against(c) * rim * rim;      // before it their rims shine
#endif
    if (isStone(c.kind)) edge += 0.12 + 0.15 * c.red;
#ifndef SUNLIT
    vec3 silver = mix(seen + 0.02, vec3(0.07, 0.11, 0.15), isSmooth(c.kind) || isStone(c.kind) ? 0.0 : 0.4);
    if (!isTuft(c.kind)) shade += silver * Sun.rgb * (edge * ToSun.w * (isTree(c.kind) ? mix(0.5, 1.2, crowned(c)) : 1.0));
    if (isSign()) shade += c.paint * thrownBack(c);
#endif
    if (isTuft(c.kind)) {                                   // in a long shadow the ground is olive: a blue-green tuft there would be a black hole in it
        vec3 olive = min(late() * vec3(1.0, 0.35, 0.25) * shade, sun);
        shade += olive;
        sun -= olive;
    }
    float leaf = 0.14 * max(-dot(c.n, ToSun.xyz), 0.0) + 2.0 * through(c) * (0.2 + against(c)) * rim * rim;
    if (isTree(c.kind)) shade += seen * mix(vec3(1.3, 1.1, 0.5), vec3(1.35, 0.90, 0.40), late()) * Sun.rgb * ((1.0 - ToSun.w) * leaf);
}

vec4 byLamps(Corner c) {
    vec3 paint = thingByLamps(c) * (1.0 - 0.7 * pale(c) * sunken(c));
    if (isSmooth(c.kind) && !isSwaying()) paint *= 1.0 - 0.7 * smoothstep(0.2, 0.5, c.paint.r - c.paint.b);         // straw before head lamps was a lamp itself
    return vec4(isTuft(c.kind) ? byLamp(paint) : paint, 1.0);
}

// What roads show from close by.
in float vEarth;
uniform sampler2D Leaves;
#include turf.glsl

#ifdef LAMPED
// Cat's eyes between the lanes and inside the edge lines. From afar each covers a pixel at least, and is fainter.
float eyes(vec2 on) {
    vec2 at = vec2(abs(on.x * 10.0 - 5.0), fract(on.y * 16.0) * 8.0 - 4.0), pixel = fwidth(on) * vec2(10.0, 128.0);
    at.x = min(at.x, abs(at.x - 4.22));
    vec2 half_ = max(vec2(0.055, 0.07), 0.6 * pixel), cover = clamp((half_ - abs(at)) / pixel + 0.5, 0.0, 1.0);
    return cover.x * cover.y;
}

// Lit: how lamps light the road there.
vec3 glinting(vec3 lit) {
    if (!isAsphalt(vWorn.z) && !isLine(vWorn.z)) return vec3(0.0);
    vec3 glass = abs(vWorn.x - 0.5) < 0.2 ? vec3(1.0, 0.62, 0.18) : vec3(1.0, 0.95, 0.85);
    float reached = 0.7 * smoothstep(0.0, 0.03, lit.g), near = min(5.0 * lit.g / max(vPaint.g, 0.01), 2.5);         // none flashes right before the lamps
    return glass * (eyes(vWorn.xy) * Middle.w * (reached + near));
}
#endif

// A pavement's flags, each of six slabs with gaps between them, some paler than others.
float slabs(vec2 on) {
    vec2 slab = on * vec2(2.0, 3.0), gap = min(fract(slab), 1.0 - fract(slab)) * vec2(0.67, 0.55), one = floor(slab);
    float pixel = length(fwidth(vOn)), open = smoothstep(0.016 + pixel, 0.010, min(gap.x, gap.y)) * min(1.0, 0.03 / pixel);
    return (0.96 + 0.08 * fract(one.x * 0.41 + one.y * 0.73)) * (1.0 - 0.36 * open);
}

// Shade on asphalt is slate, and under an evening sky no black hole; earth lies in that of what grows beside it, and red sand glows.
vec3 shade(float sun) {
    vec3 warm = mix(vec3(1.42, 0.99, 0.66), vec3(1.60, 1.04, 0.88), max(vEarth - 1.0, 0.0));
    warm *= 1.0 + 0.7 * late() * max(1.0 - vEarth, 0.0);
    return vShade * tint(fromAround(sun), min(vEarth, 1.0)) * tint(warm, (1.0 - sun) * (1.0 - ToSun.w));
}

// What rises has a lit side, and grass hangs over the verge. Without a graphics card all pixels would pay for looks that few show.
#ifdef CARDLESS
vec2 raked(vec2 rough) { return vec2(0.0); }
float hanging(float fine) { return fine; }
#else
vec2 raked(vec2 rough) { return rough - texture(Grain, onGrain() + ToSun.xz * 0.02, sharper()).rg; }
float hanging(float fine) { return texture(Leaves, vOn * 0.62, -1.0).a; }
#endif

vec3 painted() {
    float fine = texture(Grain, vOn * (isEarth(vWorn.z) ? 0.71 : 1.9), sharper()).g, blades = hanging(fine), stones = smoothstep(0.60, 0.74, fine);
    vec2 rough = rough(), raked = raked(rough);
    bool isVerge = isEarth(vWorn.z) && vWorn.z > 0.03;
    if (isVerge && vWorn.x * 2.0 - 1.0 > 0.10 + 1.1 * (rough.r - 0.42) + 0.8 * blades + 0.9 * (rough.g - 0.42)) discard;       // it thins out into single stones, and grass hangs over them

    float sun = vSun.r > 0.0 ? sunlit(vAt) : 0.0;
    vec3 c = shade(sun) + vSun * sun;
#ifdef LAMPED
    vec3 lit = headlit(stones);
    c += lit;
#endif
    float cloud = texture(Grain, vOn * 0.041).r, grit = grit(), calm = smoothstep(0.8, 0.9, vWorn.z);          // asphalt is so from afar, and has grains only up close
    c *= 1.12 + (cloud - 0.5) * mix(0.36, 0.20, calm) + (grit - 0.5) * mix(0.70, 0.30, calm);
    if (isEarth(vWorn.z)) {                                 // gravel lies as uneven as the grass beside it
        c *= (0.77 + 0.20 * smoothstep(0.36, 0.62, rough.r) + 0.20 * smoothstep(0.38, 0.62, fine)) * mix(1.0, turf(c, 0.0, fine, rough.g, blades, raked.r), 0.7) * (1.0 - 0.3 * High.w);
    } else if (isFlags(vWorn.z)) c *= slabs(vWorn.xy);
    else if (isAsphalt(vWorn.z)) {
        c *= (0.99 + 0.16 * stones) * (1.0 + 0.5 * clamp(raked.g, -0.3, 0.3) * (0.4 + late()));      // pale ones in the tar, each with a lit side
        c *= mix(vec3(0.96, 0.99, 1.05), vec3(1.03, 1.01, 0.98), smoothstep(0.40, 0.60, cloud));
    }
    c *= wear(grit);
#ifdef LAMPED
    c += glinting(lit);
#endif
    return c * soaked();
}

// What grows and lies on the ground, as one sees it from close by.
uniform sampler2D Leaves;
#include blades.glsl
#include turf.glsl

float uneven() { return texture(Grain, vOn * 0.17).r; }
float broad() { return texture(Grain, vOn.yx * 0.047).r; }

// Without a graphics card each look costs all pixels: there tussocks have no lit side, and blades lie in one layer.
#ifdef CARDLESS
float tussocks() { return 0.0; }
float lying() { return 0.14 + 0.7 * texture(Leaves, vOn * 0.62, -1.0).a; }
#else
float tussocks() { return texture(Grain, vOn * 0.31).r - texture(Grain, vOn * 0.31 + ToSun.xz * 0.022).r; }
float lying() { return 0.6 * texture(Leaves, vOn * 0.62, -1.0).a + 0.4 * texture(Leaves, vOn.yx * 0.23, -1.0).a; }
#endif

// What wind draws into sand, here and there. Cloud: broad and soft.
float ripples(vec2 on, float cloud) {
    float wave = on.y * 4.6 + on.x * 1.4 + 60.0 * cloud, seen = smoothstep(2.4, 0.9, fwidth(wave)) * smoothstep(0.47, 0.55, texture(Grain, on.yx * 0.009).r);
    return (0.15 + 0.09 * High.w) * sin(wave + 0.8 * sin(wave)) * seen;
}

// How its light suits what it lies on. Dry: 1 on sand.
vec3 suited(vec3 c, float green, float dry, float sun) {
    float amber = smoothstep(0.6, 1.2, vShade.r / (vShade.b + 0.001)) * (1.0 - green) * High.w, shade = 1.0 - min(sun * vSun.r / (0.3 * Sun.r + 0.001), 1.0);
    c = mix(c, grey(c) * vec3(1.10, 0.80, 0.56), 0.7 * amber);          // under street lamps red sand would glow like embers
    c *= tint(vec3(1.60, 1.04, 0.88), dry * (1.0 - ToSun.w) * shade);        // red walls around light the sand in their shade
    c *= tint(vec3(1.00, 0.80, 1.08), dry * late() * clamp(SunAt.y * 15.0 + 1.0, 0.0, 1.0));        // in the evening sand is apricot, not lemon
    return c * tint(vec3(0.62, 0.80, 0.62), green * sun * late());      // and meadows stay green below their golden tips
}

// Single blades. Their tips are warm, gold before a low sun, and silver below the moon.
vec3 bladed(vec3 up, float cloud) {
    float blade = blades(vOn, up, mix(0.32, 0.52, smoothstep(0.42, 0.58, cloud)));
    return blade + (blade - 1.0) * (vec3(0.12, 0.0, -0.25) + late() * vec3(0.7, 0.5, 0.1) + High.w * vec3(0.7, 0.7, 0.5));
}

// Beyond all shadows nobody sees single blades and pebbles.
#if defined(CARDLESS) && defined(UNSHADED)
const bool isNear = false;
#else
const bool isNear = true;
#endif

// Paint: its own colour, as light; sun: how much of it comes there.
vec3 overgrown(vec3 c, vec3 paint, float sun) {
    float green = grown(paint), dry = smoothstep(0.26, 0.36, paint.r) * (1.0 - green), grass = grassy(paint);
    float cloud = texture(Grain, vOn * 0.012).r, grit = texture(Grain, vOn * 0.27, -1.0).g, patches = broad() - 0.5, rim = uneven() - 0.5;
    c *= tones(green, cloud, smoothstep(-0.05, 0.04, patches + 0.16 * rim)) + green * (grit - 0.5) * 0.10;
    c = suited(c, green, dry, sun);
    if (isNear && green < 0.5) c *= pebbles(vOn, (0.04 + 0.82 * smoothstep(-0.01, 0.07, patches + 0.4 * rim)) * dry);
    vec3 flat_ = vec3(turf(paint, ripples(vOn, cloud), texture(Grain, vOn * 0.83, -1.0).g, grit, lying(), tussocks()));
    vec3 up = cross(dFdx(vToEye), dFdy(vToEye));
    return c * mix(flat_, isNear && grass > 0.0 ? bladed(up, cloud) : vec3(1.0), grass);
}

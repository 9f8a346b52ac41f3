// Walls, rocks, plants.
#ifdef WOVEN
centroid in vec4 vFabric;               // see fabric.vert.glsl
#include fabric.glsl
#endif
#ifdef HEWN
#include hewn.glsl
#endif
#ifdef LEAFY
in vec4 vLeaf;                          // see wall.vert.glsl
in vec2 vSide;
uniform sampler2D Leaves;

// At its rim a crown is torn: there one sees between its leaves. Boughs of needles are as from close by.
float leafy() {
    bool isFir = vLeaf.w > 1.5;
    vec4 leaf = texture(Leaves, isFir ? vLeaf.xy : 0.11 * vec2(vSide.x > vSide.y ? vLeaf.z : vLeaf.x, vLeaf.y));
    if (isFir ? leaf.r < 0.45 : leaf.b + 0.8 * vLeaf.w < 0.5) discard;
    return isFir ? 0.36 + 1.30 * leaf.g : 0.34 + 1.60 * leaf.b;
}
#endif

vec3 painted() {
    vec2 takes = vec2(1.0);                                 // of sky and sun
#ifdef HEWN
    bool isRock = abs(vFabric.z - Stone) < 0.5;
    vec3 rock = isRock ? hewn(vFabric.xy, (vFabric.z - Stone) * 2.5, vFabric.w, distance(vAt, Eye.xyz), takes) : vec3(1.0);
#endif
    vec3 c = vShade * takes.x;
    if (vSun.r > 0.0) {
        float sun = sunlit(vAt);
#if defined(PROP) && defined(FINE)
        c *= mix(vec3(1.0), fromAround(sun), min(vSun.r * 12.0, 1.0));       // softly, or a bunch of leaves turned gold as a whole
#endif
        c += vSun * (sun * takes.y);
    }
#ifdef LAMPED
    vec3 lit = lamps(vAt, vNormal);
#if defined(PROP) && defined(FINE)
    c = outshone(c, lit);
#endif
    c += lit * vPaint.rgb * vPaint.a;
#endif
#ifdef HEWN
    if (isRock) return c * rock;
#endif
#ifdef WOVEN
    if (vFabric.z > 0.5) c = fabric(c, vFabric);
#endif
#ifdef LEAFY
    c *= leafy();
#endif
    return c;
}

vec4 mirroring(vec3 c) { return SHOW(c); }

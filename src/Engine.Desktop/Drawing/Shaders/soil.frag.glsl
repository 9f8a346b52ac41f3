// The ground. Its map says what colour it has; strong computers show what grows and lies there.
uniform sampler2D Map;
uniform float MapWide;
#ifdef ROCK
#include mountain.frag.glsl
// How much of its map bare rock shows on weak computers: nothing else lies there on its facets, and they would be large flat triangles.
const float rounded = isFine ? 0.0 : 0.8;
#endif
#ifdef FINE
#include clouded.glsl
#include soil.near.glsl

// Where one colour ends and the next begins it is uneven, but nowhere a line.
vec2 onMap() {
    vec2 texels = vec2(textureSize(Map, 0)), at = ((vOn + (vec2(uneven(), broad()) - 0.5) * 5.0) / MapWide + 0.5) * texels - 0.5;
    return (floor(at) + smoothstep(0.0, 1.0, fract(at)) + 0.5) / texels;
}
#else
vec2 onMap() { return vOn / MapWide + 0.5; }
#endif
#if defined(FINE) && !defined(CARDLESS)
vec4 mapped(vec2 at) { return textureGrad(Map, at, dFdx(vOn) / MapWide, dFdy(vOn) / MapWide); }
#else
vec4 mapped(vec2 at) { return texture(Map, at); }
#endif

vec3 painted() {
#ifdef FINE
    float sun = sunlit(vAt);
    vec3 c = vShade * fromAround(sun), rays = vSun * sun;
    passClouds(vOn, distance(vAt, Eye.xyz), c, rays);
    c += rays;
#else
    vec3 c = daylit();
#endif
    vec2 at = onMap();
    vec4 map = mapped(at);
    vec3 paint = map.rgb * map.rgb;
#ifdef ROCK
    float land = max(abs(at.x - 0.5), abs(at.y - 0.5)) > 0.499 ? 0.0 : max(map.a, rounded);
    c *= snowlit(land);
    paint = mix(mountain(land), paint, land);
#endif
    vec3 seen = byMoon(paint, High.w);
    c *= seen;
#ifdef ROCK
    c = moonlit(c);
#endif
#ifdef LAMPED
    vec3 lit = lamps(vAt, vNormal), warm = paint;
#ifdef FINE
    c = outshone(c, lit);
    warm = byLamp(paint);
#endif
    c += lit * vPaint.a * mix(warm, seen, 0.15);            // eyes are used to the dark
#endif
#ifdef FINE
    c = overgrown(c, paint, sun);
#endif
    return c;
}

vec4 mirroring(vec3 c) { return SHOW(c); }

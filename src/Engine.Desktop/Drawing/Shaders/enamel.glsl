// Paint, varnish and chrome right before the driver show him the land and the sky ahead, as the last picture had them.
uniform sampler2D Last;

// Colour, and how sure that is: the picture ends somewhere, and pillars and dashboard stood before it.
vec4 ahead(vec3 at, vec3 way) {
    const float FAR = 60.0;
    vec4 q = Behind * vec4(at + way * FAR, 1.0), sum = vec4(0.0);
    if (Many.w <= 0.0 || q.w <= 0.3) return sum;
    vec2 u = q.xy / q.w * 0.5 + 0.5, rim = smoothstep(0.0, 0.12, min(u, 1.0 - u));
    for (int i = 0; i < 5; i++) {
        vec2 aside = i == 0 ? vec2(0.0) : vec2(i < 3 ? 0.003 : -0.003, i % 2 == 0 ? 0.005 : -0.005);
        vec4 one = textureLod(Last, clamp(u + aside, 0.002, 0.998), 0.0);
        sum += vec4(one.rgb, 1.0) * step(0.12, one.a);
    }
    sum = vec4(sum.rgb / max(sum.a, 1.0), 0.2 * sum.a * rim.x * rim.y);
#ifndef HDR
    sum.rgb = untoned(sum.rgb);
#endif
    return sum;
}

vec3 enamelled(vec3 seen, vec3 at, vec3 way) {
    vec4 land = ahead(at, way);
    return mix(seen, land.rgb, land.a);
}

// The one street lamp that lights vehicles: the ground below it has its light baked in.
vec3 nearLamp(vec3 at, vec3 n) {
    vec3 to = NearLamp.xyz - at;
    float q = dot(to, to), far = q / (NearLamp.w * NearLamp.w);
    if (far >= 1.0) return vec3(0.0);
    to *= inversesqrt(q);
#ifdef INSIDE
    float through = smoothstep(0.85, 0.45, to.y) * smoothstep(-0.45, 0.25, dot(to, Cab.xyz));      // the roof is in its way, and the wall behind the seats
    return NearLight.rgb * (0.32 * (1.0 - far) * (1.0 - far) * through * (0.15 + 0.85 * max(dot(to, n), 0.0)));
#else
    return NearLight.rgb * (0.10 * (1.0 - far) * (1.0 - far) * (0.12 + 0.88 * max(dot(to, n), 0.0)));
#endif
}

// Lamps that move. Those with an opening are head lamps: they leave their nearest metres darker, and what is above their
// axis, or they would blind whoever comes towards them.
vec3 lamps(vec3 at, vec3 normal) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < int(Many.x); i++) {
        vec4 place = Beams[i * 3], way = Beams[i * 3 + 2];
        vec3 to = place.xyz - at;
        float q = dot(to, to), far = q / (place.w * place.w);
        if (far >= 1.0) continue;
        to *= inversesqrt(q);
        float a = (1.0 - far) * (1.0 - far), facing = max(dot(to, normal), 0.0);
        float edge = smoothstep(way.w, mix(way.w, 1.0, 0.85), -dot(to, way.xyz));
        if (way.w > -0.99) a *= edge * edge * min(1.0, 0.12 + q * 0.012) * (0.36 + 0.16 * facing)
            * mix(1.0, 0.16, smoothstep(0.03, 0.13, -to.y - way.y));
        else a *= 0.10 + 0.90 * facing;
        sum += Beams[i * 3 + 1].rgb * a;
    }
    return sum;
}

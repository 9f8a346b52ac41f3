// A floor that mirrors the room: the picture from below it lies under each of its pixels.
uniform sampler2D Floor;

#ifdef HDR
vec3 untoned(vec3 c) {
    c *= c;
    vec3 a = 2.51 - 2.43 * c, b = 0.03 - 0.59 * c;
    return (sqrt(b * b + 0.56 * a * c) - b) / (2.0 * a * Sun.w);
}
#endif

vec4 polished(vec3 c) {
    vec3 v = vAt - Eye.xyz;
    float d = length(v), bare = 1.0 + v.y / d, k = 0.10 + 0.55 * bare * bare * bare;
    vec2 rough = (texture(Grain, vOn * 0.9).rg - 0.5) * (0.05 / (2.0 + d));
    vec4 q = View * vec4(vAt, 1.0);
    vec3 seen = texture(Floor, q.xy / q.w * 0.5 + 0.5 + rough, 0.6).rgb;
#ifdef HDR
    return vec4(mix(c, untoned(seen), k), 1.0);
#else
    return vec4(mix(tone(c), seen, k), 1.0);
#endif
}

// A floor that mirrors the room: the picture from below it lies under each of its pixels.
uniform sampler2D Floor;

// What stands in the middle of the hall is mirrored sharply at its feet, and the softer the higher it is.
vec3 mirroredBelow(vec2 on, vec3 v) {
    vec4 at = vec4(vAt, 1.0);
    vec2 to = normalize(vec2(dot(Hall[0].xyz, v), dot(Hall[2].xyz, v)));
    float soft = clamp((-dot(to, vec2(dot(Hall[0], at), dot(Hall[2], at))) - 1.2) * 0.9, 0.0, 3.4), level = floor(soft);
    return mix(textureLod(Floor, on, level).rgb, textureLod(Floor, on, level + 1.0).rgb, soft - level);
}

vec4 polished(vec3 c) {
    vec3 v = vAt - Eye.xyz;
    float d = length(v), bare = 1.0 + v.y / d, k = 0.10 + 0.55 * bare * bare * bare;
    vec2 rough = (texture(Grain, vOn * 0.9).rg - 0.5) * (0.05 / (2.0 + d));
    vec4 q = View * vec4(vAt, 1.0);
    vec3 seen = mirroredBelow(q.xy / q.w * 0.5 + 0.5 + rough, v);
#ifdef HDR
    return vec4(mix(c, untoned(seen), k), 1.0);
#else
    return vec4(mix(tone(c), seen, k), 1.0);
#endif
}

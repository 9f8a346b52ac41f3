// Red rock was laid down in beds, which have parted into columns and slabs. Their picture lies on a wall from the
// nearest of four sides, which go over into each other where it turns.
uniform sampler2D Jointed;              // see JointedRock
const vec2 wall = vec2(64.0, 32.0);     // metres that it shows
const float afar = 160.0;               // from here on blocks are as large as houses, or one would see the picture again and again

// Rain has drawn dark strokes down from the hard beds, as broad as houses, which end in points. Along a wall, and up.
float varnish(vec2 on) {
    float below = fract(on.y / wall.y + 0.25 * texture(Grain, on * 0.004).r), run = texture(Grain, vec2(on.x * 0.016, on.y * 0.0016)).r;
    return smoothstep(0.0, 0.07, run - mix(0.66, 0.46, below)) * smoothstep(1.0, 0.97, below);
}

// How it is lit, how bright and how pale it is, on a wall that looks so many eighths of a full turn aside.
vec3 blocks(vec3 at, float eighths, float away) {
    float turn = mod(eighths, 4.0) * 0.785398;
    vec2 along = vec2(-sin(turn), cos(turn)), on = vec2(dot(at.xz, along), at.y) / wall;
    vec4 one = texture(Jointed, on, -0.5);
    if (away > afar) one = mix(one, texture(Jointed, 0.25 * on + 0.3, -0.5), smoothstep(afar, 3.0 * afar, away));
    vec3 light = normalize(ToSun.xyz + vec3(0.0, 0.5, 0.0));
    return vec3(1.6 * dot(one.rg - 0.5, vec2(dot(light.xz, along), light.y)), 1.2 * (one.b - 0.5) - 0.32 * smoothstep(2.5 * afar, afar, away) * varnish(on * wall), one.a);
}

vec3 jointed(vec3 at, float seen, float away, out vec2 takes) {
    float night = moonshine(), looks = atan(vHewn.w, vHewn.z) * 0.63662 + 4.0, eighths = floor(looks), next = smoothstep(0.42, 0.58, looks - eighths);
    vec3 face = vec3(0.0);
    if (next < 0.99) face += (1.0 - next) * blocks(at, eighths, away);
    if (next > 0.01) face += next * blocks(at, eighths + 1.0, away);
    takes = mix(vec2(1.0), vec2(max(1.0 + 0.75 * face.x, 0.6), clamp(1.0 + 1.1 * face.x + 3.0 * max(face.y, 0.0), 0.3, 1.9)), seen);
    vec3 c = 1.0 + vec3(0.16, 0.01, -0.12) * (clamp(face.x, -0.5, 0.5) * (1.0 - night));        // towards the sun, and cool away from it
    c += vec3(0.50, 0.02, 0.16) * (night * clamp(face.x, -0.2, 0.5));                           // the moon's ledges are pink
    return tint(c * (1.0 + (1.0 + 0.8 * night) * face.y) * mix(vec3(0.92, 0.81, 0.80), vec3(1.14, 1.17, 1.13), face.z), seen);
}

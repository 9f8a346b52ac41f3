// Fine grass that stands on near ground without a mesh: a view passes over small tufts before it reaches the earth, and those that are high enough hide it.
in vec3 vToEye;                         // from the ground, in the scenery's own space

vec2 diced(vec2 cell) {
    uint mixed = uint(int(cell.x)) * 374761393u + uint(int(cell.y)) * 668265263u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    mixed ^= mixed >> 16;
    return vec2(mixed & 0xffffu, mixed * 2654435769u >> 16) / 65535.0;
}

// Pebbles in sand: each has a lit side, and a shade beside it. From 0 to 1: how many there are.
vec3 pebbles(vec2 on, float many) {
    const float apart = 0.62;           // metres
    float pixel = length(vToEye) * Ahead.w / apart;
    if (many <= 0.0 || pixel > 0.11) return vec3(1.0);
    vec2 at = vec2(0.8 * on.x + 0.6 * on.y, 0.8 * on.y - 0.6 * on.x) / apart, cell = floor(at), own = diced(cell), more = fract(own * 17.0);
    if (own.x > many) return vec3(1.0);
    float size = 0.07 + 0.17 * own.y * own.y, soft = pixel / size;
    vec2 from = (at - cell - mix(vec2(2.2 * size), vec2(1.0 - 2.2 * size), more)) / size * vec2(1.0, 1.0 + 0.5 * more.x), sun = normalize(vec2(0.8 * ToSun.x + 0.6 * ToSun.z, 0.8 * ToSun.z - 0.6 * ToSun.x));
    float stone = clamp((1.0 - length(from)) / soft + 0.5, 0.0, 1.0), shade = clamp((0.9 - length(from + 0.5 * sun)) / (soft + 0.2) + 0.5, 0.0, 1.0);
    vec3 look = mix(vec3(1.00, 0.72, 0.62), vec3(1.38, 1.30, 1.24), more.y) * (1.0 + 0.30 * dot(from, sun));
    return tint(mix(vec3(1.0 - 0.36 * shade), look, stone), smoothstep(0.11, 0.05, pixel));
}

// Where it grows: on what is green or straw, not on sand. Paint: its own colour, as light.
float grassy(vec3 paint) {
    float red = paint.r / max(paint.g, 0.001), yellow = paint.g / max(paint.b, 0.001);
    return max(smoothstep(1.08, 0.95, red), smoothstep(1.60, 1.40, red) * smoothstep(1.75, 2.05, yellow)) * smoothstep(1.3, 1.6, yellow);
}

// How bright it is: about 1 on average. Up: away from the ground, of any length; high: metres.
float blades(vec2 on, vec3 up, float high) {
    const int tufts = 7;
    const float wide = 0.22;            // of a tuft's place: metres
    const mat2 askew = mat2(0.894, 0.447, -0.447, 0.894);      // no row of them runs along a road
    float away = length(vToEye.xz), pixel = length(vToEye) * Ahead.w, rise = dot(vToEye, up) / (up.y * away) * wide;      // of the view, over each place
    bool isSeen = pixel <= 0.085 && rise > 0.0 && rise < 9.0;
#ifdef CARDLESS
    int many = isSeen ? tufts : 0;      // processors go through all that lies behind an if, but leave a loop for whose end no pixel waits
#else
    if (!isSeen) return 1.0;
    const int many = tufts;
#endif
    high = min(high, float(tufts) * 0.74 * rise);
    vec2 at = askew * on / wide, to = askew * vToEye.xz / away + 0.0001, stride = 1.0 / abs(to);
    vec2 front = at + to * (high / rise), cell = floor(front), next = mix(fract(front), 1.0 - fract(front), lessThan(to, vec2(0.0))) * stride;
    float light = 0.0, open = 1.0;
    for (int i = 0; i < many; i++) {
        vec2 own = diced(cell), foot = cell + own - at;
        float y = dot(foot, to) * rise / high, turn = (foot.x * to.y - foot.y * to.x) * (3.4 - 1.1 * y) + own.y * 7.0;
        float blade = abs(fract(turn) - 0.5) * 1.8, top = 1.0 - 0.6 * fract(floor(turn) * 0.618 + own.x * 3.0);
        float seen = y < 0.0 ? 0.0 : clamp((1.0 - y / top - blade) / (25.0 * pixel) + 0.5, 0.0, 1.0) * open;
        light += seen * (0.70 + 0.75 * y) * (0.85 + 0.30 * own.y);
        open -= seen;
        bool isX = next.x < next.y;
        cell -= isX ? vec2(sign(to.x), 0.0) : vec2(0.0, sign(to.y));
        next += isX ? vec2(stride.x, 0.0) : vec2(0.0, stride.y);
    }
    return isSeen ? mix(1.0, light + open * 0.70, smoothstep(0.085, 0.040, pixel)) : 1.0;
}

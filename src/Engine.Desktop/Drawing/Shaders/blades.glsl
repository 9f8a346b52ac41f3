// Fine grass that stands on near ground without a mesh: a view passes over small tufts before it reaches the earth, and those that are high enough hide it.
in vec3 vToEye;                         // from the ground, in the scenery's own space

vec2 diced(vec2 cell) {
    uint mixed = uint(int(cell.x)) * 374761393u + uint(int(cell.y)) * 668265263u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    mixed ^= mixed >> 16;
    return vec2(mixed & 0xffffu, mixed * 2654435769u >> 16) / 65535.0;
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
    if (pixel > 0.085 || !(rise > 0.0 && rise < 9.0)) return 1.0;
    high = min(high, float(tufts) * 0.74 * rise);
    vec2 at = askew * on / wide, to = askew * vToEye.xz / away + 0.0001, stride = 1.0 / abs(to);
    vec2 front = at + to * (high / rise), cell = floor(front), next = mix(fract(front), 1.0 - fract(front), lessThan(to, vec2(0.0))) * stride;
    float light = 0.0, open = 1.0;
    for (int i = 0; i < tufts; i++) {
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
    return mix(1.0, light + open * 0.70, smoothstep(0.085, 0.040, pixel));
}

// What faces of rock are hewn into, from close by: great planes, with small ones where they have broken, in beds where the rock is red.
// The picture lies on it from two sides, which go over into each other round a corner.
uniform sampler2D Hewn;                 // see HewnRock
in vec2 vHewn;                          // how deep a place lies, and how much of it one sees from the side

const float afar = 160.0;               // metres: from here on red walls have few planes as large as houses, or one would see the picture again and again

// How it is lit, how bright it is, of which stone, and whether it looks up. Light: where on the picture it comes from.
vec4 planes(vec2 on, vec2 light, bool isBedded, float broken, float away) {
    vec2 at = isBedded ? vec2(on.y / 9.0, on.x / 30.0) : on / 16.0;
    bool isFar = isBedded && away > afar;
    float calm = isFar ? smoothstep(afar, 2.0 * afar, away) : 0.0;
    vec4 great = (texture(Hewn, at, -0.5) - 0.5) * (1.0 - 0.85 * calm), small = (texture(Hewn, at * (isFar ? 0.13 : 3.1) + 0.4, -0.5) - 0.5) * (isFar ? 1.3 * calm : broken);
    vec2 lean = 1.6 * great.rg + small.rg;
    if (isBedded) lean = lean.yx;
    return vec4(dot(lean, light), 1.2 * great.b + 0.6 * small.b, great.a, lean.y);
}

// Grey rock is of several stones, in beds that lean, with dark streaks where water runs down.
vec3 stones(vec2 on, float kind, float up) {
    float bed = texture(Grain, vec2(on.x * 0.002, on.y * 0.021 + on.x * 0.003)).r, run = texture(Grain, vec2(on.x * 0.08, on.y * 0.014)).r;
    vec3 c = mix(vec3(0.92, 0.97, 1.04), vec3(1.08, 1.00, 0.90), smoothstep(-0.2, 0.2, kind));
    c *= mix(vec3(0.84, 0.87, 0.94), vec3(1.07, 1.06, 1.03), smoothstep(0.42, 0.56, bed));
    c *= mix(vec3(1.0), vec3(0.84, 0.84, 0.87), smoothstep(0.55, 0.63, run));
    return c * mix(vec3(1.0), vec3(0.92, 0.95, 0.80), smoothstep(0.10, 0.30, up) * smoothstep(0.42, 0.34, run));
}

// Its colour. Takes: how much of the sky and of the sun its planes do.
vec3 hewn(vec2 on, float red, float seen, float away, out vec2 takes) {
    bool isBedded = red > 0.5;
    float turn = vHewn.y, night = High.w * ToSun.w, aside = on.x + vHewn.x;
    float broken = max(smoothstep(0.50, 0.60, texture(Grain, vec2(aside, on.y) * 0.017).r) * smoothstep(150.0, 50.0, away), 0.55 * smoothstep(40.0, 12.0, away));
    vec3 light = normalize(ToSun.xyz + vec3(0.0, 0.5, 0.0));
    vec4 face = vec4(0.0);
    if (turn < 0.99) face += (1.0 - turn) * planes(on, light.xy, isBedded, broken, away);
    if (turn > 0.01) face += turn * planes(vec2(vHewn.x, on.y), light.zy, isBedded, broken, away);
    takes = mix(vec2(1.0), vec2(1.0 + (0.5 + 0.4 * night) * face.x, clamp(1.0 + 1.1 * face.x + 3.0 * max(face.y, 0.0), 0.3, 1.9)), seen);
    vec3 c = 1.0 + vec3(0.20, 0.03, -0.20) * (clamp(face.x, -0.5, 0.5) * (1.0 - night));        // towards the sun, and cool away from it
    if (!isBedded) c *= mix(stones(vec2(aside, on.y), face.z, face.w), vec3(1.0), 0.5 * night);
    return mix(vec3(1.0), c * (1.0 + (1.0 + 0.8 * night) * face.y), seen);
}

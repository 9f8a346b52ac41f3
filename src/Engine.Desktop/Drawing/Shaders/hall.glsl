// A lit hall in the world. Its own space: x across, y up from its floor, z towards its open door, in metres.
vec3 inHall(vec3 at) {
    vec4 w = vec4(at, 1.0);
    return vec3(dot(Hall[0], w), dot(Hall[1], w), dot(Hall[2], w));
}
vec3 turnedToHall(vec3 d) { return vec3(dot(Hall[0].xyz, d), d.y, dot(Hall[2].xyz, d)); }

bool isIndoors(vec3 h) { return max(max(abs(h.x) - HallSize.x, abs(h.z) - HallSize.z), abs(h.y - HallSize.y * 0.5) - HallSize.y * 0.5) < 0.4; }
bool isInHall(vec3 at) { return isIndoors(inHall(at)); }

// The hall stands where it stands, whatever the land has there.
bool isBuiltOver(vec3 h) { return max(max(abs(h.x) - HallSize.x, abs(h.z) - HallSize.z), h.y - HallSize.y) < 0.0; }

// What the land has beside it and behind it would keep the sun out.
bool isAroundHall(vec3 h) { return h.z < HallSize.z + 2.0; }

// Share of its view that a surface has of the land behind the door.
float doorway(vec3 h, vec3 n) {
    float open = Door.y;
    vec3 to = vec3(clamp(h.x, -Door.x, Door.x) * 0.8 - h.x, open * 0.55 - h.y, HallSize.z + 0.8 - h.z);
    float q = dot(to, to), area = Door.x * 2.0 * open;
    return area / (area + 3.2 * q) * (0.35 + 0.65 * max(dot(n, to) * inversesqrt(q), 0.0));
}

// What lamps and door give to a surface; the light outside is known to whoever asks. Most lamps hang in the room, the strong ones at its back.
vec3 indoors(vec3 h, vec3 n, vec3 outside) {
    float lamps = 0.40 + 0.18 * n.y + 0.62 * max(dot(n, vec3(-0.48, 0.58, -0.66)), 0.0);
    return HallLight.rgb * lamps + (outside * 1.3 + Sun.rgb * 0.14) * doorway(h, n);
}

// The same for any place in the world: outside it keeps its light.
vec3 litInHall(vec3 at, vec3 n, vec3 outside) {
    vec3 h = inHall(at);
    if (isIndoors(h)) return indoors(h, turnedToHall(n), outside);
    return outside;
}

// The sun comes in through the door, and through the windows high up in the walls beside it.
float sunIndoors(vec3 h) {
    vec3 s = turnedToHall(ToSun.xyz);
    float door = 0.0, pane = 0.0;
    if (s.z > 0.02) {
        vec3 p = h + s * ((HallSize.z - h.z) / s.z);
        door = smoothstep(-0.05, 0.12, min(Door.x - abs(p.x), min(Door.y - p.y, p.y + 0.1)));
    }
    if (abs(s.x) > 0.05) {
        vec3 p = h + s * ((sign(s.x) * HallSize.x - h.x) / s.x);
        float column = abs(fract(p.z / 3.5 + 0.5) - 0.5) * 3.5 - 0.15, bar = abs(fract(p.z / 0.875 + 0.5) - 0.5) * 0.875 - 0.035;
        pane = smoothstep(-0.06, 0.16, min(min(p.y - HallSize.w, HallLight.w - p.y), min(HallSize.z - abs(p.z), column))) * smoothstep(-0.03, 0.08, bar);
    }
    return max(door, pane);
}

// The floor in a mirror: dark in the thing's own shade, then a painted sun with a dark rim, then pale slabs that darken towards the walls.
// All of it lies in soft rings: the room's corners would show as teeth on whatever is round.
vec3 mirroredFloor(vec3 p, float far) {
    const float RIM = 5.6;                                  // the middle of it; C#: WorkshopFloor
    float from = length(p.xz), soft = 0.25 + far * 0.06, rim = abs(from - RIM) - 0.30;
    vec3 c = mix(vec3(0.74, 0.56, 0.37), vec3(1.02, 0.94, 0.84), smoothstep(-soft, soft, from - RIM));
    return HallLight.rgb * c * (mix(0.30, 1.0, smoothstep(-soft, soft, rim)) * mix(0.08, 1.0, smoothstep(0.2, 2.8, far)) * mix(1.0, 0.10, smoothstep(9.5, 13.5, from)));
}

// What a shiny surface shows in there: lamps in rows under a dark roof, walls with a dark foot and bright windows, and the land behind the door.
// By day it finds the sky at the back, too, where there is only a wall: chrome that looks away from the door would be grey.
vec3 mirroredHall(vec3 h, vec3 d, vec3 outside) {
    vec3 r = turnedToHall(d), s = sign(r) + vec3(equal(r, vec3(0.0)));
    vec3 t = (vec3(s.x * HallSize.x, r.y > 0.0 ? HallSize.y : 0.0, s.z * HallSize.z) - h) / (r + s * 0.0001);
    float far = max(min(t.x, min(t.y, t.z)), 0.0);
    vec3 p = h + r * far;
    float edge = 0.10 + far * 0.012;
    if (t.y <= min(t.x, t.z)) {
        if (r.y < 0.0) return mirroredFloor(p, far);
        float across = abs(abs(abs(p.x) - Door.z * 2.0) - Door.z), along = abs(fract(p.z / Door.w) - 0.5) * Door.w;
#ifdef FINE
        float lamp = smoothstep(0.34 + edge, 0.34 - edge, across) * smoothstep(Door.w * 0.44 + edge, Door.w * 0.44 - edge, along);
        return HallLight.rgb * 0.12 + vec3(4.6, 4.1, 3.3) * lamp / Sun.w;
#else
        return HallLight.rgb * 0.14 + vec3(2.0, 1.8, 1.5) * smoothstep(1.6, 0.0, across) / Sun.w;
#endif
    }
    float lit = smoothstep(0.3, 1.1, p.y);
    vec3 wall = HallLight.rgb * mix(0.10, mix(0.66, 0.34, smoothstep(1.0, HallSize.y, p.y)), lit);
    if (t.x < t.z) return mix(wall, outside * 0.9, smoothstep(-edge, edge, min(p.y - HallSize.w, HallLight.w - p.y)));
    if (r.z < 0.0) return mix(wall, outside, lit * (1.0 - ToSun.w) * smoothstep(-edge, edge, Door.y - p.y));
    return mix(wall, outside, smoothstep(-edge, edge, min(Door.x - abs(p.x), min(Door.y - p.y, p.y))));
}

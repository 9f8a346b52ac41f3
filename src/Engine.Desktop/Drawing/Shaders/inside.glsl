// Light in a cab: what comes through its windows, and what the warm lining throws back.

#ifdef HALL
vec3 daylight() { return HallLight.rgb * 0.75 + (Horizon.rgb * 0.3 + Sky.rgb * 0.5) * (Door.y > 0.5 ? 0.3 : 0.0); }
float gold() { return 0.0; }
#else
float gold() { return (isFine ? 0.9 : 1.8) * late(); }
// A red horizon stands in few windows: most of them show blue sky, in which all things keep their colours.
vec3 daylight() {
    vec3 c = mix(mix(Horizon.rgb, Middle.rgb, 0.75 * late()) * 0.50 + Sky.rgb * 0.92 + Sun.rgb * 0.12, Sky.rgb * 0.17 + Horizon.rgb * 0.04, ToSun.w);
#ifdef FINE
    c = mix(c, grey(c) * vec3(1.06, 1.0, 0.92), 0.7 * late());      // eyes in there get used to a violet dusk: leather stays green
#endif
    return c;
}
#endif

// So far above a padding its sun is looked up, in metres: where it is only grazed it would shade itself, all but its rim. Facing: the sun.
float abovePadding(float facing) { return mix(0.085, 0.022, clamp(facing * 1.4, 0.0, 1.0)); }

// At night the instruments glow on whatever is near them: warm from the dials before the driver and from the radio, cool from the screen between them.
vec3 instruments(vec3 at, vec3 n) {
    vec3 right = cross(vec3(0.0, 1.0, 0.0), Cab.xyz), board = Eye.xyz + Cab.xyz * 0.78 - vec3(0.0, 0.40, 0.0), dials = board - at, screen = board + right * 0.52 - at;
    vec3 radio = board + Cab.xyz * 0.12 + right * 0.95 - vec3(0.0, 0.17, 0.0) - at;
    float d = dot(dials, dials), s = dot(screen, screen);
    return vec3(0.64, 0.39, 0.18) * (0.45 + 0.55 * max(dot(n, dials) * inversesqrt(d), 0.0)) / (1.0 + 32.0 * d)
        + vec3(0.12, 0.22, 0.36) * (0.30 + 0.70 * max(dot(n, screen) * inversesqrt(s), 0.0)) / (1.0 + 34.0 * s)
        + vec3(0.44, 0.23, 0.08) / (1.0 + 90.0 * dot(radio, radio));
}

// The cab's own lamp hangs over the middle of the dashboard.
vec3 cabLamp(vec3 at, vec3 n) {
#ifdef FINE
    vec3 to = Eye.xyz + 0.55 * Cab.xyz + 0.40 * cross(vec3(0.0, 1.0, 0.0), Cab.xyz) + vec3(0.0, 0.10, 0.0) - at;
    float d = dot(to, to);
    return CabLight.rgb * (0.55 + 5.0 * (0.25 + 0.75 * max(dot(n, to) * inversesqrt(d), 0.0)) / (1.0 + 5.0 * d));
#else
    return CabLight.rgb * (0.62 + 0.38 * n.y);
#endif
}

// Warm on pillow and wall; the seats stay in the dark.
vec3 reading(vec3 at, vec3 n) {
    vec3 to = ReadingLamp.xyz - at;
    float d = dot(to, to);
    return vec3(0.95, 0.56, 0.25) * (ReadingLamp.w * (0.25 + 0.75 * max(dot(n, to) * inversesqrt(d), 0.0)) / (1.0 + 5.0 * d));
}

vec3 inside(vec3 at, vec3 n, float open) {
    float deep = smoothstep(-0.45, -1.00, at.y - Eye.y);         // what lies low gets little, and leaves the eye to the road
#ifdef FINE
    const vec3 lining = vec3(0.37, 0.285, 0.21);                  // what lies in the shade glows warmly
#else
    const vec3 lining = vec3(0.31, 0.27, 0.22);
#endif
    return daylight() * (open * open * (0.70 + 0.50 * dot(n, normalize(Cab.xyz + vec3(0.0, 0.6, 0.0)))) + lining) * (1.0 - 0.6 * deep)
        + afterglow(n) * (open * open * gold())      // gold from where a low sun stands
        + ToSun.w * (vec3(0.038, 0.036, 0.052) + 1.35 * instruments(at, n)) + cabLamp(at, n)
        + (ReadingLamp.w > 0.0 ? reading(at, n) : vec3(0.0));
}

// What varnish and chrome mirror there: the bright windows.
vec3 windows(vec3 r) {
    float z = dot(r, Cab.xyz), x = abs(dot(r, cross(vec3(0.0, 1.0, 0.0), Cab.xyz)));
    float seen = smoothstep(-0.1, 0.45, z + 0.3 * x) * smoothstep(-0.22, 0.02, r.y) * smoothstep(0.80, 0.40, r.y);
    vec3 room = daylight() * vec3(0.13, 0.11, 0.095);
#ifdef FINE
    room *= 1.0 + 9.0 * smoothstep(0.86, 0.98, r.y);         // its ceiling is pale
#endif
    return mix(room, Horizon.rgb * 0.8 + Sky.rgb * 0.4, seen);
}

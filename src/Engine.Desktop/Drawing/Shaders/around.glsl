// Angles as cosine and sine.
vec2 added(vec2 a, vec2 b) { return vec2(a.x * b.x - a.y * b.y, a.y * b.x + a.x * b.y); }
vec2 twice(vec2 a) { return added(a, a); }

// What a shiny surface shows: sky above, hills on the horizon, the road below.
vec3 around(vec3 r) {
    // their outline is made of the sines of three and seven times the angle, without ever working out an angle
    vec2 one = r.zx * inversesqrt(max(dot(r.xz, r.xz), 1e-9)), two = twice(one), three = added(two, one), seven = added(twice(two), three);
    float hills = 0.045 + 0.034 * (three.y * 0.5403 + three.x * 0.8415) + 0.020 * seven.y;
    vec3 land = Sky.rgb * 0.30 + Sun.rgb * 0.13 * max(ToSun.y + 0.35, 0.0), road = land * vec3(0.40, 0.38, 0.42);
    vec3 low = mix(Horizon.rgb * 0.55 + land * 0.4, land * vec3(1.0, 0.95, 0.62), smoothstep(0.0, -0.05, r.y));
    low = mix(low, road, smoothstep(-0.05, -0.20, r.y));
    low = mix(low, road * 0.30, smoothstep(-0.30, -0.90, r.y));
    vec3 far = mix(Horizon.rgb * 0.8, land * vec3(0.9, 0.85, 0.8), 0.72), high = (sky(r) * 1.18 + Middle.rgb * 0.10) * SunAt.w;
    high = mix(high, vec3(grey(high)), 0.35);         // there is always some cloud and haze in it
#if defined(FINE) && !defined(CARDLESS)
    vec2 on = r.xz / (r.y + 0.22);                          // soft clouds, so that a bonnet has more to show than one colour
    float heaped = sin(on.x * 3.1 + 1.7 * sin(on.y * 1.3)) * sin(on.y * 2.3 + 1.3 * sin(on.x * 3.9));
    vec3 cloud = Horizon.rgb + 0.6 * Sun.rgb;
    high = mix(high, mix(vec3(grey(cloud)), cloud, 0.4 + 0.4 * late()), smoothstep(0.08, 0.34, heaped) * (0.75 - 0.5 * ToSun.w));
#endif
    return mix(mix(low, far, smoothstep(-0.015, 0.0, r.y)), high, smoothstep(hills - 0.012, hills + 0.015, r.y));
}

// How paint, metal and glass mix their own colour with what they mirror.
float mirrored(float gloss, float metal, float bare) {
    float f = bare * bare;
    f *= bare;
    return mix((0.055 + 0.45 * f) * min(1.0, gloss * 1.5), 0.55 + 0.40 * gloss, metal);
}

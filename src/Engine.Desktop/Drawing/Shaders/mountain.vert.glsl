// Mountains: by night they are shapes before the sky with haze at their feet, unless fog hides them.
flat out vec3 vFacet;                   // of a face's last corner: the others are shared
out float vHigh;
#ifdef FINE
const float flattened = 0.30, veiled = 0.15;
const vec3 shape = vec3(0.15, 0.18, 0.25);
#else
const float flattened = 0.75, veiled = 0.65;
const vec3 shape = vec3(0.25, 0.28, 0.34);
#endif

float calm(Corner c) { return moonshine() * smoothstep(500.0, 1600.0, c.away) * (1.0 - smoothstep(0.0012, 0.0024, Sky.w)); }

void rise(inout Corner c) {
    float far = calm(c), dark = far;
#ifdef FINE
    c.fog = mix(c.fog, c.fog * c.fog, 0.75 * (1.0 - ToSun.w) * smoothstep(60.0, 220.0, c.on.y));       // haze lies at their feet
    dark *= 1.0 - snow(c.paint);                               // the moon shines on their snow
#endif
    c.fog = mix(c.fog, 1.0, veiled * far);
    c.n = normalize(mix(c.n, vec3(0.0, 1.0, 0.0), flattened * far));
    c.facing = dot(c.n, ToSun.xyz);
#ifdef FINE
    c.paint = paled(c, c.paint);
#endif
    vFacet = mix(c.paint, shape, 0.9 * dark);
    vHigh = c.on.y;
}

vec3 beforeMountain(Corner c) { return 1.0 - vec3(0.78, 0.72, 0.58) * (calm(c) * smoothstep(-0.01, 0.09, c.to.y)); }

// Patches of sun that wander over dashboard and arms.
uniform sampler2DShadow Patches;

float patch_(vec3 at) {
    vec4 w = vec4(at, 1.0);
    vec3 s = vec3(dot(Room[0], w), dot(Room[1], w), dot(Room[2], w));
#ifdef HALL
    if (sunIndoors(inHall(at)) < 0.5) return 0.0;
#endif
    const float glass = 0.8;                              // the rest stays outside
#ifdef FINE
    return glass * sunAround(Patches, s, vec2(Cab.w));
#else
    return glass * texture(Patches, s);
#endif
}

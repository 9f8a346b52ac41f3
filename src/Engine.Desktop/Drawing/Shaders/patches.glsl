// Patches of sun that wander over dashboard and arms.
uniform sampler2DShadow Patches;

float patch_(vec3 at) {
    vec4 w = vec4(at, 1.0);
    vec3 s = vec3(dot(Room[0], w), dot(Room[1], w), dot(Room[2], w));
#ifdef HALL
    if (sunIndoors(inHall(at)) < 0.5) return 0.0;
#endif
    const float glare = 1.4;                              // to eyes that are used to the shade in there
#ifdef FINE
    return glare * sunAround(Patches, s, vec2(Cab.w));
#else
    return glare * texture(Patches, s);
#endif
}

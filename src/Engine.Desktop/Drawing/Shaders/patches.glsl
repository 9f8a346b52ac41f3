// Patches of sun that wander over dashboard and arms.
uniform sampler2DShadow Patches;

#ifdef FINE
// Soft edges: on a padding that turns away from the sun, narrow ones were the teeth of a saw. Most places are all in the sun or
// all in the shade, which the corners tell. The sixteen places lie a little askew, so that no two share a row or column of the map.
float softly(vec3 s) {
    vec2 texel = 1.0 / vec2(textureSize(Patches, 0)), near = vec2(0.84, 0.21), far = near * 3.0;
    float sun = 0.0, middle = texture(Patches, s);
    for (int i = 0; i < 4; i++, far = vec2(-far.y, far.x)) sun += texture(Patches, vec3(s.xy + texel * (far + vec2(-far.y, far.x)), s.z));
#ifdef CARDLESS
    return (sun + middle) / 5.0;                            // there every place would pay for all sixteen
#else
    if (sun + middle == 0.0 || sun + middle == 5.0) return middle;
    for (int i = 0; i < 4; i++, near = vec2(-near.y, near.x)) {
        vec2 aside = vec2(-near.y, near.x);
        sun += texture(Patches, vec3(s.xy + texel * (near + aside), s.z)) + texture(Patches, vec3(s.xy + texel * (near * 3.0 + aside), s.z)) + texture(Patches, vec3(s.xy + texel * (near * 3.0 - aside), s.z));
    }
    return sun / 16.0;
#endif
}
#endif

float patch_(vec3 at) {
#ifdef HALL
    if (sunIndoors(inHall(at)) < 0.5) return 0.0;
#endif
    const float glare = 1.4;                              // to eyes that are used to the shade in there
    vec4 w = vec4(at, 1.0);
    float sun = 0.0, share = Cab.w, rest = 1.0 - share;
    // Processors skip a loop's second round, but not what follows an if.
    for (int row = 0; ; row = 3) {
        vec3 s = vec3(dot(Room[row], w), dot(Room[row + 1], w), dot(Room[row + 2], w));
#ifdef FINE
        sun += share * softly(s);
#else
        sun += share * texture(Patches, s);
#endif
        if (rest <= 0.0) break;
        share = rest;
        rest = 0.0;
    }
    return glare * sun;
}

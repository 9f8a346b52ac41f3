// Bodies: each owns a stretch of one buffer, eight colours (w of the first: lamp light) and then three rows for each bone.
layout(location = 3) in vec4 aHold;     // first bone, second bone, share of the second, colour
layout(location = 4) in int iFirst;
uniform samplerBuffer Bones;

void bend(out vec4 x, out vec4 y, out vec4 z) {
    int a = iFirst + 8 + int(aHold.x) * 3, b = iFirst + 8 + int(aHold.y) * 3;
    float share = aHold.z / 255.0;
    x = mix(texelFetch(Bones, a), texelFetch(Bones, b), share);
    y = mix(texelFetch(Bones, a + 1), texelFetch(Bones, b + 1), share);
    z = mix(texelFetch(Bones, a + 2), texelFetch(Bones, b + 2), share);
}

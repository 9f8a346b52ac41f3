// Far trunks are as wide as a weak computer's pixel, or their crowns would hang in the sky; so are slender crowns, or their tips would twinkle. C#: MeshBuilder.Trunk.
void thicken(int kind, inout vec3 at, inout vec3 n) {
    const float THINNEST = 0.12, LEAST = 0.7;               // half its width in metres; in pixels
    if (kind != Bark && kind != Crown) return;
    vec3 to = at - Eye.xyz;
    float far = length(to), more = max(LEAST * far * Ahead.w - THINNEST, 0.0);
    at += more * n;
    if (kind == Bark) n = normalize(n - to * (more / (THINNEST * far)));       // one sees but one of its sides
}

// What roads are made of, by how much of their wear shows. C#: RoadWear.
bool isAsphalt(float worn) { return worn > 0.9; }
bool isLine(float worn) { return abs(worn - 0.5) < 0.1; }
bool isFlags(float worn) { return worn > 0.1 && worn < 0.3; }
// Gravel, sand, beaten earth.
bool isEarth(float worn) { return worn < 0.1; }

// How straight the sun is mirrored at the eye. To: from there.
float dazzling(vec3 to) {
    float ahead = max(dot(vec3(to.x, -to.y, to.z), ToSun.xyz), 0.0);
    ahead *= ahead;
    ahead *= ahead;
    return ahead * ahead;
}

// The finished world, small, with the root of its distance; nothing where the cab hides it.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture, Occlusion;   // colours, depths
uniform vec4 Lens;                      // near, far, where the world's depths begin

// A face that is but a line on the screen may leave a pixel far brighter than any lamp, or below nothing: bonnets would flash.
vec3 seen(vec2 at) { return clamp(texture(Picture, at).rgb, 0.0, 8.0); }

void main() {
    float d = texture(Occlusion, uv).r;
#ifdef CARDLESS
    vec3 c = seen(uv);
#else
    vec2 e = vec2(0.0007, 0.0012);
    vec3 c = 0.25 * (seen(uv + e) + seen(uv - e) + seen(uv + vec2(e.x, -e.y)) + seen(uv + vec2(-e.x, e.y)));
#endif
    if (any(isnan(c))) c = vec3(0.0);                       // it would be mirrored picture after picture
    float z = (d - Lens.z) / (1.0 - Lens.z) * 2.0 - 1.0;
    z = 2.0 * Lens.x * Lens.y / (Lens.y + Lens.x - z * (Lens.y - Lens.x));
    Colour = d < Lens.z ? vec4(c, 0.0) : vec4(c, sqrt(z / 400.0));
}

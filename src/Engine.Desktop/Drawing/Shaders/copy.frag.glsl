// The finished world, small, with the root of its distance; nothing where the cab hides it.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture, Occlusion;   // colours, depths
uniform vec4 Lens;                      // near, far, where the world's depths begin
void main() {
    float d = texture(Occlusion, uv).r;
#ifdef CARDLESS
    vec3 c = texture(Picture, uv).rgb;
#else
    vec2 e = vec2(0.0007, 0.0012);
    vec3 c = 0.25 * (texture(Picture, uv + e).rgb + texture(Picture, uv - e).rgb + texture(Picture, uv + vec2(e.x, -e.y)).rgb + texture(Picture, uv + vec2(-e.x, e.y)).rgb);
#endif
    c = any(isnan(c)) ? vec3(0.0) : min(c, vec3(64.0));     // what is mirrored picture after picture would grow for ever
    float z = (d - Lens.z) / (1.0 - Lens.z) * 2.0 - 1.0;
    z = 2.0 * Lens.x * Lens.y / (Lens.y + Lens.x - z * (Lens.y - Lens.x));
    Colour = d < Lens.z ? vec4(c, 0.0) : vec4(c, sqrt(z / 400.0));
}

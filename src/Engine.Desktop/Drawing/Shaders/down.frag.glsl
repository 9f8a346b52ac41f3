// Half the size; the first step keeps only what is brighter than a limit.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y; limit
void main() {
    vec2 e = Size.xy;
    vec3 c = 0.25 * (texture(Picture, uv + e * vec2(-1, -1)).rgb + texture(Picture, uv + e * vec2(1, -1)).rgb
        + texture(Picture, uv + e * vec2(-1, 1)).rgb + texture(Picture, uv + e * vec2(1, 1)).rgb);
    if (Size.z > 0.0) {
        c = min(c, vec3(8.0));
        float bright = max(c.r, max(c.g, c.b));
        c *= max(bright - Size.z, 0.0) / max(bright, 0.001);
    }
    Colour = vec4(c, 1.0);
}

// To the window's size, with a little more colour: for weak computers, whose picture is coarse. Each place mixes the pixel it
// lies on with the four beside it, which blurs the steps along edges and takes no longer than the usual mean of four.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y; z: how soft

void main() {
    // never on the line between two pixels, where each lookup might take another one
    vec2 on = uv / Size.xy + 0.01, f = fract(on), at = on * Size.xy, x = vec2(Size.x, 0.0), y = vec2(0.0, Size.y);
    vec4 here = texture(Picture, at);
    // the sky writes no alpha: its stars stay sharp
    vec2 after = mix(max(f - 0.5, 0.0), 0.5 * f * f, Size.z * here.a), before = after - f + 0.5;
    vec3 c = here.rgb * (1.0 - after.x - before.x - after.y - before.y)
        + texture(Picture, at + x).rgb * after.x + texture(Picture, at - x).rgb * before.x
        + texture(Picture, at + y).rgb * after.y + texture(Picture, at - y).rgb * before.y;
    Colour = vec4(mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12), 1.0);
}

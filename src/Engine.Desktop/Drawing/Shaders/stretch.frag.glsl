// To the window's size, with a little more colour: for weak computers, whose picture is coarse. Each place mixes the nine pixels
// around it so that lines stay as sharp as they were; their steps are softened before.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // in pixels: x, y; z: 0 for a picture that is smooth already
const float SHARP = 0.8;        // 0 blurs, 1 keeps each pixel as it is

void main() {
    vec2 on = uv * Size.xy, x = fract(on) - 0.5;
    ivec2 p = ivec2(on), last = ivec2(Size.xy) - 1, low = p, high = p;
    if (Size.z > 0.0) { low = max(p - 1, 0); high = min(p + 1, last); }
    vec2 here = 0.5 * (SHARP + 1.0) - 2.0 * SHARP * x * x, before = 0.5 * (1.0 - here - x), after = 1.0 - here - before;
    vec3 c = (texelFetch(Picture, low, 0).rgb * before.x + texelFetch(Picture, ivec2(p.x, low.y), 0).rgb * here.x + texelFetch(Picture, ivec2(high.x, low.y), 0).rgb * after.x) * before.y
        + (texelFetch(Picture, ivec2(low.x, p.y), 0).rgb * before.x + texelFetch(Picture, p, 0).rgb * here.x + texelFetch(Picture, ivec2(high.x, p.y), 0).rgb * after.x) * here.y
        + (texelFetch(Picture, ivec2(low.x, high.y), 0).rgb * before.x + texelFetch(Picture, ivec2(p.x, high.y), 0).rgb * here.x + texelFetch(Picture, high, 0).rgb * after.x) * after.y;
    Colour = vec4(mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12), 1.0);
}

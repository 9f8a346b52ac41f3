// Softens the corners of the steps along slanted edges, and a little more colour: for weak computers, whose coarse picture
// is stretched over the window anyway. It takes half the time of following each step to its ends. The sky writes no alpha,
// so that its stars stay sharp.
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // z: 0 leaves edges that are smooth already

// Green alone is nearly as good as brightness.
float at(ivec2 p) { return texelFetch(Picture, p, 0).g; }

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy), low = max(p - 1, 0), high = min(p + 1, textureSize(Picture, 0) - 1);
    vec4 here = texelFetch(Picture, p, 0);
    float m = here.g, n = at(ivec2(p.x, high.y)), s = at(ivec2(p.x, low.y)), e = at(ivec2(high.x, p.y)), w = at(ivec2(low.x, p.y));
    float level = abs(n + s - 2.0 * m), upright = abs(e + w - 2.0 * m), most = max(level, upright);
    ivec2 beyond = level >= upright ? ivec2(p.x, abs(n - m) >= abs(s - m) ? high.y : low.y) : ivec2(abs(e - m) >= abs(w - m) ? high.x : low.x, p.y);
    float share = here.a > 0.0 && most > 0.04 ? 0.5 * min(level, upright) / most : 0.0;
    vec3 c = mix(here.rgb, texelFetch(Picture, beyond, 0).rgb, share * Size.z);
    Colour = vec4(mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12), 1.0);
}

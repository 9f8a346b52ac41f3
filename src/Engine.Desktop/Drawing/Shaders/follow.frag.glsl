// Where something may move: what was kept counts only as far as the new picture shows the like close by.
out vec4 Colour;
uniform sampler2D Picture, Occlusion;       // the new one, the kept one
uniform vec4 Size;      // share of the new one

void main() {
    ivec2 p = ivec2(gl_FragCoord.xy), last = textureSize(Picture, 0) - 1;
    vec4 now = texelFetch(Picture, p, 0), low = now, high = now;
    for (int i = 0; i < 9; i++) {
        vec4 near = texelFetch(Picture, clamp(p + ivec2(i % 3, i / 3) - 1, ivec2(0), last), 0);
        low = min(low, near);
        high = max(high, near);
    }
    Colour = mix(clamp(texelFetch(Occlusion, p, 0), low, high), now, Size.x);
}

// Light becomes a picture: contact shadows, glare, exposure, a little more colour.
#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture, Occlusion, Bloom;
void main() {
    vec4 light = texelFetch(Picture, ivec2(gl_FragCoord.xy), 0);
    vec3 c = light.rgb;
#ifdef OCCLUSION
    c *= mix(vec3(0.26, 0.26, 0.34), vec3(1.0), texture(Occlusion, uv).r);
#endif
#ifdef BLOOM
    c += texture(Bloom, uv).rgb * 0.50;
#endif
    c = tone(c);
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.05);
    vec2 q = uv - 0.5;
    c *= 1.0 - 0.36 * dot(q, q);
    Colour = vec4(c, light.a);
}

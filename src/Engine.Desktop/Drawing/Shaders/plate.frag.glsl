#include frame.glsl
in vec2 vOn, vAcross;
centroid in vec3 vLight, vHaze;
flat in vec4 vLook;
out vec4 Colour;
uniform sampler2D Picture;
#ifdef INSIDE
uniform sampler2D Occlusion;    // depths of the coarse picture below
uniform vec2 Enlarged;          // how many pixels one of its own became

// The share of a place that nothing stands before.
float seen() {
    vec2 at = gl_FragCoord.xy / Enlarged - 0.5, f = fract(at);
    ivec2 p = ivec2(at);
    float z = gl_FragCoord.z - fwidth(gl_FragCoord.z) * Enlarged.x - 0.000003;
    vec4 free = step(z, vec4(texelFetch(Occlusion, p, 0).r, texelFetch(Occlusion, p + ivec2(1, 0), 0).r, texelFetch(Occlusion, p + ivec2(0, 1), 0).r, texelFetch(Occlusion, p + 1, 0).r));
    return clamp(2.0 * mix(mix(free.x, free.y, f.x), mix(free.z, free.w, f.x), f.y) - 1.0, 0.0, 1.0);       // a needle is hardly a pixel wide
}
#endif

void main() {
    vec4 t = texture(Picture, vOn);
    if (vLook.z > 0.5) {
        float r = length(vAcross);
        t *= smoothstep(1.0, 1.0 - max(fwidth(r), 0.001) * 1.5, r);
    }
    if (vLook.z < 0.0) t *= -vLook.z;
    if (vLook.w < 0.0) t *= 1.0 + vLook.w;
#ifdef INSIDE
    t *= seen();
#endif
    if (t.a < 0.01) discard;
    vec3 own = t.rgb / t.a;
    if (vLook.y > 0.5) {
#ifdef HDR
        own = untoned(min(own, 0.92));                    // a white any brighter would blur what is written on it
#endif
        Colour = vec4(own * t.a, t.a);
    } else Colour = vec4(SHOW(own * own * vLight + vHaze).rgb * t.a, t.a);
#ifdef INSIDE
    Colour.rgb = mix(vec3(grey(Colour.rgb)), Colour.rgb, 1.12);      // as the picture around it: see stretch.frag.glsl
#endif
}

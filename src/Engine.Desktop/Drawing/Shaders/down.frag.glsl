// Half the size; the first step, to a quarter, keeps only what is brighter than a limit.
#include frame.glsl
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture, Occlusion;       // Occlusion: how much of the sun dazzles
uniform vec4 Size;      // of a pixel: x, y; limit, and by how much that is higher for the land by day

vec3 mean() {
    vec2 e = Size.xy;
    return 0.25 * (texture(Picture, uv + e * vec2(-1, -1)).rgb + texture(Picture, uv + e * vec2(1, -1)).rgb
        + texture(Picture, uv + e * vec2(-1, 1)).rgb + texture(Picture, uv + e * vec2(1, 1)).rgb);
}

// Each pixel by itself: the mean of a small lamp and the night around it would be brighter than the limit here, and not there.
vec3 glaring() {
    ivec2 from = ivec2(uv / Size.xy + 0.5) - 2;
    vec3 sum = vec3(0.0);
    float sun = mix(2.5, 8.0, texelFetch(Occlusion, ivec2(0), 0).r);
    for (int i = 0; i < 16; i++) {
        vec4 seen = texelFetch(Picture, from + ivec2(i & 3, i >> 2), 0);
        vec3 c = min(seen.rgb, vec3(seen.a > 0.0 ? 8.0 : sun));
        float bright = max(c.r, max(c.g, c.b)), limit = Size.z * (1.0 + Size.w * seen.a * (1.0 - ToSun.w));
        sum += c * max(bright - limit, 0.0) / max(bright, 0.001);
    }
    return sum / 16.0;
}

void main() { Colour = vec4(Size.z > 0.0 ? glaring() : mean(), 1.0); }

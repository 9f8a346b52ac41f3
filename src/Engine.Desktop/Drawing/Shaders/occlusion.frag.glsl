// How closed in a place is, judged by the depths around it.
in vec2 uv;
out vec4 Colour;
uniform sampler2D Picture;
uniform vec4 Size;      // of a pixel: x, y; radius in metres; where the world's depths begin
uniform vec4 Lens;      // near, far, half the view's size one metre ahead
#ifdef CARDLESS
const int STEPS = 5;
#else
const int STEPS = 8;
#endif

float depth(vec2 u) {
    float z = (texture(Picture, u).r - Size.w) / (1.0 - Size.w);
    if (z < 0.0) return 10000.0;
    z = z * 2.0 - 1.0;
    return 2.0 * Lens.x * Lens.y / (Lens.y + Lens.x - z * (Lens.y - Lens.x));
}
vec2 snapped(vec2 u) { return (floor(u / Size.xy) + 0.5) * Size.xy; }

void main() {
    vec2 e = Size.xy, at = snapped(uv), k = Lens.zw, n = at * 2.0 - 1.0;
    float z = depth(at);
    if (z > 190.0) { Colour = vec4(1.0); return; }
    vec3 p = vec3(n * k * z, z);
    float zr = depth(at + vec2(e.x, 0)), zl = depth(at - vec2(e.x, 0)), zu = depth(at + vec2(0, e.y)), zd = depth(at - vec2(0, e.y));
    vec3 px = abs(zr - z) < abs(z - zl) ? vec3((n + vec2(2.0 * e.x, 0)) * k * zr, zr) - p : p - vec3((n - vec2(2.0 * e.x, 0)) * k * zl, zl);
    vec3 py = abs(zu - z) < abs(z - zd) ? vec3((n + vec2(0, 2.0 * e.y)) * k * zu, zu) - p : p - vec3((n - vec2(0, 2.0 * e.y)) * k * zd, zd);
    vec3 normal = normalize(cross(py, px));
    if (normal.z > 0.0) normal = -normal;
    float r = Size.z, sum = 0.0;
    vec2 reach = min(r / (z * k), vec2(0.12));
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float turn = float(cell.x * 4 + cell.y) * 0.3927;
    vec2 way = vec2(cos(turn), sin(turn));
    for (int i = 0; i < STEPS; i++, way = mat2(-0.737369, 0.675490, -0.675490, -0.737369) * way) {       // by the golden angle
        float t = sqrt((float(i) + 0.5) / float(STEPS));
        vec2 aside = way * t * reach * 0.5, there = at + aside;
        vec2 u = snapped(mix(there, at - aside, notEqual(there, clamp(there, 0.0, 0.999))));       // back into the picture: asked again and again, a rock that leaves it would darken its whole corner
        float zz = depth(u);
        vec3 v = vec3((u * 2.0 - 1.0) * k * zz, zz) - p;
        float q = dot(v, v);
        sum += max(dot(v, normal) - 0.0015 * z - 0.045, 0.0) / (q + 0.05) * max(0.0, 1.0 - q / (r * r * 2.0));
    }
    Colour = vec4(mix(clamp(1.0 - sum * r * 2.4 / float(STEPS), 0.0, 1.0), 1.0, smoothstep(90.0, 190.0, z)));
}

#include frame.glsl
#include place.glsl
#ifdef HALL
out vec3 vAt;
#endif
void main() {
    vec3 at = moved(standing(aPosition));
    gl_Position = View * vec4(at, 1.0);
#ifdef HALL
    vAt = at;
#endif
}

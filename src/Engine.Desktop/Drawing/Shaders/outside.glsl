// What vehicles and other models get of the light outside, or in a lit hall.
#include around.glsl

vec3 mirroredThere(vec3 at, vec3 r) {
    vec3 seen = around(r);
#ifdef HALL
    vec3 h = inHall(at);
    if (isIndoors(h)) return mirroredHall(h, r, seen);
#endif
    return seen;
}

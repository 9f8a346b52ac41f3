#ifdef HALL
#include frame.glsl
in vec3 vAt;
void main() { if (isAroundHall(inHall(vAt))) discard; }
#else
void main() { }
#endif

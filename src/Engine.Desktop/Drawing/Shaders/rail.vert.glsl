// A fence's rail: a wire that doesn't hang.
#define STRAIGHT
#include wire.vert.glsl

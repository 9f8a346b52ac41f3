// Water is flat and shows what is around it: its corners only say how near a shore is.
#include frame.glsl
#include place.glsl
layout(location = 2) in vec4 aColour;
centroid out vec3 vShore, vAt;          // see scenery.vert.glsl
out vec2 vOn;                           // place in the scenery's own space, which never moves

void main() {
    vAt = moved(aPosition);
    vOn = aPosition.xz;
    vShore = aColour.rgb;
    gl_Position = View * vec4(vAt, 1.0);
}

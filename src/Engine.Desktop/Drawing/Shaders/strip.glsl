// Things without a mesh, each a strip of CORNERS. All are drawn at once, and each corner looks up the VALUES of its thing:
// without a graphics card an instance costs as much as a draw.
uniform samplerBuffer Bones;
uniform int First;

int corner() {
    int on = gl_VertexID % (3 * (CORNERS - 2)), triangle = on / 3, side = on % 3;
    return triangle + (side == 2 ? 2 : side ^ (triangle & 1));
}

vec4 value(int number) { return texelFetch(Bones, First + gl_VertexID / (3 * (CORNERS - 2)) * VALUES + number); }

// A hall's polished floor.
#include paved.glsl

Corner corner() {
    Corner c = cornerAt(aPosition, moved(aPosition), turned(aNormal.xyz), aColour.rgb * aColour.rgb, aColour.a);
    c.facing = 0.8 * c.facing + 0.2;
    return c;
}

vec3 byNight(Corner c) { return greyByNight(c); }
vec3 inShade(Corner c, vec3 seen) { return seen * lightAround(c, skylight(c.n), 1.0); }
vec3 inSun(Corner c) { return Sun.rgb * onGround(c, 0.0) * frontal(c.facing); }
void gleam(Corner c, vec3 seen, inout vec3 shade, inout vec3 sun) { }
vec3 inAir(Corner c) { return airBefore(c) * (c.fog + sheen(c)); }
vec4 byLamps(Corner c) { return vec4(c.paint, 1.0); }

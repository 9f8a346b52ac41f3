// Plants lean away from the wind, and gusts run over them. Bends: how many half metres a corner moves in a strong wind.
vec3 swaying(vec3 on, float bends) {
    if (bends <= 0.0) return on;
    vec2 wind = vec2(dot(vec3(Many.y, 0.0, Many.z), vec3(iX.x, iY.x, iZ.x)), dot(vec3(Many.y, 0.0, Many.z), vec3(iX.z, iY.z, iZ.z)));      // as the region lies
    float speed = length(wind), along = dot(iPlace.xz, wind) / max(speed, 0.1);
    float gust = sin(along * 0.16 - Eye.w * (0.9 + 0.22 * speed)), own = sin(Eye.w * 2.6 + iPlace.x * 1.7 + iPlace.z * 2.3);
    on.xz += wind * (bends * 0.075 * (0.75 + 0.55 * gust + 0.22 * own));
    return on;
}

// Plants lean away from the wind, and gusts run over them. Bends: how many half metres a corner moves in a strong wind.
// Nearly a sine, for a tenth of its cost.
float sine(float turns) {
    float t = fract(turns) - 0.5;
    return 8.0 * t * (2.0 * abs(t) - 1.0);
}

vec3 swaying(vec3 on, float bends) {
    if (bends <= 0.0) return on;
    vec2 wind = vec2(dot(vec3(Many.y, 0.0, Many.z), vec3(iX.x, iY.x, iZ.x)), dot(vec3(Many.y, 0.0, Many.z), vec3(iX.z, iY.z, iZ.z)));      // as the region lies
    float speed = length(wind), along = dot(iPlace.xz, wind) / max(speed, 0.1);
    float gust = sine(along * 0.0255 - Eye.w * (0.143 + 0.035 * speed)), own = sine(Eye.w * 0.414 + iPlace.x * 0.271 + iPlace.z * 0.366);
    on.xz += wind * (bends * 0.075 * (0.75 + 0.55 * gust + 0.22 * own));
    return on;
}

// Averages the way to the centre. _Strength is the part of it that is looked at.
vec4 Draw() {
    int count = int(clamp(u_values[0].x, 1.0, 16.0));
    vec2 way = (vec2(0.5) - v_uv) * u_values[0].y;
    vec4 sum = vec4(0.0);
    for (int i = 0; i < count; ++i) sum += Texel(v_uv + way * float(i) / float(count));
    return sum / float(count);
}

// _Size is the radius in pixels.
vec4 Draw() {
    vec2 one = u_values[0].x / u_size * 0.5;
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int y = -2; y <= 2; ++y) {
        for (int x = -2; x <= 2; ++x) {
            float weight = float((3 - abs(x)) * (3 - abs(y)));
            sum += Texel(v_uv + vec2(x, y) * one) * weight;
            weights += weight;
        }
    }
    return sum / weights;
}

// Lines of the picture slide to and fro: _Width of the picture's width, _Lines waves, _Speed in radians a second.
vec4 Draw() {
    float slide = sin(v_uv.y * u_values[0].y * 6.2832 + u_time * u_values[0].z) * u_values[0].x;
    return Texel(vec2(clamp(v_uv.x + slide, 0.0, 1.0), v_uv.y));
}

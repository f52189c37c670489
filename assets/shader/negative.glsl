vec4 Draw() {
    vec4 color = Texel(v_uv) * v_color;
    return vec4(color.a - color.rgb, color.a);
}

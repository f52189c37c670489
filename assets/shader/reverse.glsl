vec4 Draw() {
    vec4 color = Texel(v_uv);
    return vec4(color.a - color.rgb, color.a);
}

vec4 Draw() {
    vec2 cells = max(u_values[0].xy, 1.0);
    return Texel((floor(v_uv * cells) + 0.5) / cells);
}

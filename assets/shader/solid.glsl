// Holes are cut out; everything else is there wholly.
vec4 Draw() {
    vec4 color = Texel(v_uv);
    if (color.a * v_color.a < 0.02) discard;
    return vec4(color.rgb / color.a * v_color.rgb, 1.0);
}

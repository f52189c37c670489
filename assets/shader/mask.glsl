// Draws a shape into the stencil: what is clearer than _Cutoff doesn't belong to it.
vec4 Draw() {
    if (Texel(v_uv).a < max(u_values[0].x, 0.004)) discard;
    return vec4(0.0);
}

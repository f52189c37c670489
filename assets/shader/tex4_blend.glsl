// The picture and the three before it.
vec4 Draw() {
    return (Texel(v_uv) + texture(u_extra0, v_uv) + texture(u_extra1, v_uv) + texture(u_extra2, v_uv)) * 0.25;
}

// Shows only where the mask, which lies over the whole texture, does.
vec4 Draw() { return Texel(v_uv) * v_color * texture(u_extra0, v_uv).a; }

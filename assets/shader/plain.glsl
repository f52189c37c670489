vec4 Draw() { return Texel(v_uv) * v_color; }

// From the horizon's haze up to a deep blue; a texture, if there is one, is wrapped around.
vec4 Draw() {
    float height = clamp((v_uv.y - 0.5) * 4.0, -1.0, 1.0);
    vec3 air = mix(vec3(0.86, 0.93, 1.0), vec3(0.22, 0.5, 0.95), pow(max(height, 0.0), 0.6));
    vec3 ground = mix(vec3(0.62, 0.6, 0.58), vec3(0.35, 0.33, 0.34), pow(max(-height, 0.0), 0.5));
    vec3 color = mix(ground, air, smoothstep(-0.01, 0.01, height));
    return vec4(min(color * Texel(v_uv).rgb * v_color.rgb * u_values[0].x * 1.8, 1.0), 1.0);
}

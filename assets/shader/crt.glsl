// A television between two stations. _NoiseX shifts lines sideways, _RGBNoise is the strength of the coloured
// snow, a bright line runs down at _ScanLineSpeed and leaves a tail of _ScanLineTail.
vec4 Draw() {
    float frame = floor(u_time * 30.0);
    vec2 uv = v_uv;
    float line = floor(uv.y * 240.0);
    float tear = Random(vec2(line, frame)) - 0.5;
    uv.x += tear * u_values[0].x * 0.2 * step(0.7, Random(vec2(frame, floor(uv.y * 12.0))));
    vec4 picture = Texel(clamp(uv, 0.0, 1.0)) * v_color;

    vec2 grain = floor(uv * vec2(260.0, 190.0));
    vec3 snow = vec3(Random(grain + frame), Random(grain + frame + 7.0), Random(grain + frame + 13.0));
    float gray = (snow.r + snow.g + snow.b) / 3.0;
    vec3 noise = mix(vec3(gray), snow, clamp(u_values[0].y, 0.0, 1.0));
    vec3 color = mix(picture.rgb * 0.35, noise * picture.a, 0.55 + 0.25 * clamp(u_values[0].y, 0.0, 1.0));

    float beam = fract(uv.y + u_time * u_values[0].w * 0.02);
    color += picture.a * 0.35 * pow(beam, 12.0 / max(u_values[0].z, 0.1));
    color *= 0.82 + 0.18 * sin(uv.y * 240.0 * 3.1416);
    return vec4(color, picture.a);
}

// All looks share this. A vertex carries its place near the camera, the number of its texture and of its clip
// among those of the batch, and how its colour counts.
layout(location = 0) in vec3 a_position;
layout(location = 1) in vec2 a_uv;
layout(location = 2) in vec4 a_color;
layout(location = 3) in vec4 a_kind;  // texture, clip, add, doubled; each 0 to 1

uniform mat4 u_matrix;
out vec2 v_uv;
out vec4 v_color;
#if TEXTURES > 1
uniform int u_second;  // the number of the second texture
flat out int v_texture;
#endif
#if CLIP
uniform vec4 u_clips[16 * 6];
out vec4 v_clip;
flat out vec4 v_edges;
#endif
#if CLIP_MASK
uniform vec4 u_maskRows[2];
out vec2 v_maskUv;
#endif

void main() {
    vec4 place = vec4(a_position, 1.0);
    gl_Position = u_matrix * place;
    v_uv = a_uv;
#if TEXTURES > 1
    v_texture = int(a_kind.x * 255.0 + 0.5) == u_second ? 1 : 0;
#endif
    // The colour comes multiplied by its alpha. What adds covers nothing.
    float gain = 1.0 + a_kind.w;
    float alpha = min(a_color.a * gain, 1.0);
    v_color = vec4(a_color.rgb * gain * alpha, alpha * (1.0 - a_kind.z));
#if CLIP
    int clip = int(a_kind.y * 255.0 + 0.5) * 6;
    v_clip = vec4(dot(u_clips[clip], place), dot(u_clips[clip + 1], place), dot(u_clips[clip + 2], place),
                  dot(u_clips[clip + 3], place));
    v_edges = u_clips[clip + 4];
#endif
#if CLIP_MASK
    v_maskUv = vec2(dot(u_maskRows[0], place), dot(u_maskRows[1], place)) * 0.5 + 0.5;
#endif
}

// All looks share this. A look's file defines `vec4 Draw()`: the colour multiplied by its alpha.
in vec2 v_uv;
in vec4 v_color;  // tint and vertex colour, multiplied by their alpha
#if TEXTURES > 1
flat in int v_texture;
#endif
uniform sampler2D u_texture0, u_texture1;
uniform sampler2D u_extra0, u_extra1, u_extra2;
uniform vec4 u_values[2];  // the look's numbers, in the order of its table row
uniform float u_time;      // seconds
uniform vec2 u_size;       // of the picture that is drawn into, in pixels
out vec4 o_color;

// The picture, multiplied by its alpha.
vec4 Texel(vec2 uv) {
#if TEXTURES > 1
    if (v_texture == 1) return texture(u_texture1, uv);
#endif
    return texture(u_texture0, uv);
}

float Random(vec2 seed) {
    return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453);
}

vec4 Draw();

#if CLIP
in vec4 v_clip;
flat in vec4 v_edges;
#endif
#if CLIP_MASK
in vec2 v_maskUv;
uniform sampler2D u_clipMask;
#endif

void main() {
    vec4 color = Draw();
#if CLIP
    vec4 inside = clamp((1.0 - abs(v_clip)) * v_edges, 0.0, 1.0);
    color *= inside.x * inside.y * inside.z * inside.w;
#endif
#if CLIP_MASK
    color *= texture(u_clipMask, v_maskUv).a;
#endif
    o_color = color;
}

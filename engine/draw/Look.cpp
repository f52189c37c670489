/*
 * Lists the looks a material can take in one constant table and finds them by name. A row states
 * what differs from the defaults in Look, so "UI/Default" blends by alpha in queue 3000 and has no
 * named numbers. Material asks FindLook first, falls back on PlainLook, and then keeps a pointer
 * to the row. The rows are constant and last as long as the program, so materials can share them
 * without owning them. The numbers in a row are starting values: a material copies them and
 * changes its own copy.
 */
#include "engine/draw/Look.h"

namespace engine {
namespace {

// Other names of the same look are rows of their own.
constexpr Look LOOKS[] = {
    {.name = "UI/Default", .file = "plain"},
    {.name = "Unlit/Transparent", .file = "plain"},
    {.name = "Custom/TransparentColor", .file = "plain", .textures = {"_MaskTex"}, .texturedFile = "masked"},
    {.name = "Custom/TransparentNega", .file = "negative"},
    {.name = "Custom/GraFill", .file = "plain", .untextured = true},
    {.name = "Mobile/Particles/Alpha Blended", .file = "plain"},
    {.name = "Mobile/Particles/Additive", .file = "plain", .add = 1.0f},
    {.name = "Mobile/Particles/Multiply", .file = "plain", .blend = Blend::MULTIPLY},
    {.name = "Legacy Shaders/Particles/Alpha Blended", .file = "plain", .doubled = true},
    {.name = "Legacy Shaders/Particles/Additive", .file = "plain", .add = 1.0f, .doubled = true},
    {.name = "Legacy Shaders/Particles/~Additive-Multiply", .file = "plain", .add = 0.5f, .doubled = true},

    // The first draws a shape for the second to show in, so it comes before it.
    {.name = "Custom/MaskSten",
     .file = "mask",
     .queue = 2900,
     .stencil = StencilUse::WRITE,
     .values = {{{"_Cutoff", 0.3f}}}},
    {.name = "Custom/TransparentMask", .file = "plain", .stencil = StencilUse::INSIDE},

    // Solid things
    {.name = "Unlit/Texture", .file = "solid", .opaque = true, .queue = 2000},
    {.name = "Mesh/Lit", .file = "solid", .opaque = true, .lit = true, .queue = 2000},
    {.name = "Mesh/LitTransparent", .file = "plain", .lit = true},
    {.name = "Mesh/VertexColor", .file = "solid", .opaque = true, .queue = 2000},
    {.name = "Skybox/Gradient", .file = "sky", .queue = 1000, .values = {{{"_Exposure", 1.0f}}}},

    // Whole pictures
    {.name = "Zuzubell/Simple", .file = "plain", .blend = Blend::SOLID},
    {.name = "Zuzubell/Test", .file = "plain", .blend = Blend::SOLID},
    {.name = "Zuzubell/ReverseRGB", .file = "reverse", .blend = Blend::SOLID},
    {.name = "Zuzubell/Pixelation",
     .file = "pixelation",
     .blend = Blend::SOLID,
     .values = {{{"_PixelNumberX", 750.0f}, {"_PixelNumberY", 1334.0f}}}},
    {.name = "Zuzubell/RadialBlur",
     .file = "radial_blur",
     .blend = Blend::SOLID,
     .values = {{{"_SampleCount", 8.0f}, {"_Strength", 0.0f}}}},
    {.name = "Zuzubell/Tex4Blend",
     .file = "tex4_blend",
     .blend = Blend::SOLID,
     .textures = {"_Tex0", "_Tex1", "_Tex2"}},
    {.name = "Zuzubell/Blur", .file = "blur", .blend = Blend::SOLID, .values = {{{"_Size", 4.0f}}}},
    {.name = "Zuzubell/Raster",
     .file = "raster",
     .blend = Blend::SOLID,
     .values = {{{"_Width", 0.01f}, {"_Lines", 12.0f}, {"_Speed", 3.0f}}}},
    // A television without a programme
    {.name = "Zuzubell/CRT",
     .file = "crt",
     .values = {{{"_NoiseX", 0.0f}, {"_RGBNoise", 0.0f}, {"_ScanLineTail", 1.0f}, {"_ScanLineSpeed", 1.0f}}}},

    // The shape of a sprite mask
    {.name = "Mask/Shape", .file = "mask", .values = {{{"_Cutoff", 0.3f}}}},
};

}  // namespace

// Goes through the rows from the top and compares whole names, capitals included, so "ui/default"
// finds nothing. If a name stood in two rows, the upper one would win. The pointer leads into the
// table and must not be freed.
const Look* FindLook(std::string_view name) {
    for (const Look& look : LOOKS)
        if (look.name == name) return &look;
    return nullptr;
}

// Depends on the order of the table: the first row has to stay the plain one, or each material
// with an unknown look would change its appearance.
const Look& PlainLook() { return LOOKS[0]; }

}  // namespace engine

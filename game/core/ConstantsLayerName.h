// Render layers with their numbers, which cameras' masks are made of, and sorting layers.
#pragma once
#include <cstdint>
#include <string_view>
#include <utility>

#include "game/Game.h"

namespace game {

// Pairs the name of each render layer with its number and finds the number for a name given at run
// time or compile time. Number scans a table built from the same constants, so names and numbers
// are written once. The sorting layers at the end are a separate set: they have names only and
// don't take part in the lookup.
struct ConstantsLayerName {
    static constexpr std::string_view L_DEFAULT = "Default";
    static constexpr std::string_view L_TRANSPARENTFX = "TransparentFX";
    static constexpr std::string_view L_IGNORE_RAYCAST = "Ignore Raycast";
    static constexpr std::string_view L_WATER = "Water";
    static constexpr std::string_view L_UI = "UI";
    static constexpr std::string_view L_UISCROLL = "UIScroll";
    static constexpr std::string_view L_UIBG = "UIBg";
    static constexpr std::string_view L_WEBCAM = "WebCam";
    static constexpr std::string_view L_STANCILMASK = "StancilMask";
    static constexpr std::string_view L_DIALOG = "Dialog";
    static constexpr std::string_view L_3D_CAMERA = "3D_CAMERA";
    static constexpr std::string_view L_UI_CAMERA = "UI_CAMERA";
    static constexpr std::string_view L_CLIP_CAMERA = "CLIP_CAMERA";
    static constexpr std::string_view L_LENSFLARE = "LensFlare";
    static constexpr std::string_view L_SYSTEM = "System";
    static constexpr std::string_view L_FADE = "Fade";
    static constexpr std::string_view L_DEBUGINFO = "DebugInfo";
    static constexpr std::string_view L_DEBUGINFOSCROLL = "DebugInfoScroll";

    // The numbers are bit positions from 0 to 31: UI with 5 is the mask 1 << 5, or 32. They have
    // gaps, such as 3, 6 and 7, so they can't serve as indexes into a dense list.
    static constexpr int32_t L_DEFAULT_ID = 0;
    static constexpr int32_t L_TRANSPARENTFX_ID = 1;
    static constexpr int32_t L_IGNORE_RAYCAST_ID = 2;
    static constexpr int32_t L_WATER_ID = 4;
    static constexpr int32_t L_UI_ID = 5;
    static constexpr int32_t L_UISCROLL_ID = 8;
    static constexpr int32_t L_UIBG_ID = 9;
    static constexpr int32_t L_WEBCAM_ID = 11;
    static constexpr int32_t L_STANCILMASK_ID = 12;
    static constexpr int32_t L_DIALOG_ID = 15;
    static constexpr int32_t L_3D_CAMERA_ID = 20;
    static constexpr int32_t L_UI_CAMERA_ID = 21;
    static constexpr int32_t L_CLIP_CAMERA_ID = 22;
    static constexpr int32_t L_LENSFLARE_ID = 27;
    static constexpr int32_t L_SYSTEM_ID = 28;
    static constexpr int32_t L_FADE_ID = 29;
    static constexpr int32_t L_DEBUGINFO_ID = 30;
    // Uses the top bit, so a mask with this layer is negative when held in int32_t; test it with &
    // and not with > 0.
    static constexpr int32_t L_DEBUGINFOSCROLL_ID = 31;

    // An unknown name is the default layer's.
    static constexpr int32_t Number(std::string_view name);

    // Some texts, such as "Fade", are also render layer names. Number would answer 29 for that
    // one, which is not a sorting order.
    static constexpr std::string_view SL_DEFAULT = "Default";
    static constexpr std::string_view SL_ON_DEFAULT = "On Default";
    static constexpr std::string_view SL_UI = "UI";
    static constexpr std::string_view SL_SYSTEM = "System";
    static constexpr std::string_view SL_FADE = "Fade";
};

// Compares whole names with case: "Fade" gives 29, while "fade" gives 0. A caller can't tell a
// misspelt name from the default layer, and a mask made from it would include that layer.
constexpr int32_t ConstantsLayerName::Number(std::string_view name) {
    // A new layer needs a row here besides its two constants; without one its name resolves to 0.
    constexpr std::pair<std::string_view, int32_t> NUMBERS[] = {
        {L_DEFAULT, L_DEFAULT_ID},
        {L_TRANSPARENTFX, L_TRANSPARENTFX_ID},
        {L_IGNORE_RAYCAST, L_IGNORE_RAYCAST_ID},
        {L_WATER, L_WATER_ID},
        {L_UI, L_UI_ID},
        {L_UISCROLL, L_UISCROLL_ID},
        {L_UIBG, L_UIBG_ID},
        {L_WEBCAM, L_WEBCAM_ID},
        {L_STANCILMASK, L_STANCILMASK_ID},
        {L_DIALOG, L_DIALOG_ID},
        {L_3D_CAMERA, L_3D_CAMERA_ID},
        {L_UI_CAMERA, L_UI_CAMERA_ID},
        {L_CLIP_CAMERA, L_CLIP_CAMERA_ID},
        {L_LENSFLARE, L_LENSFLARE_ID},
        {L_SYSTEM, L_SYSTEM_ID},
        {L_FADE, L_FADE_ID},
        {L_DEBUGINFO, L_DEBUGINFO_ID},
        {L_DEBUGINFOSCROLL, L_DEBUGINFOSCROLL_ID},
    };
    // The names are all different, so the order of the rows doesn't affect the answer.
    for (const auto& [layerName, number] : NUMBERS)
        if (layerName == name) return number;
    return L_DEFAULT_ID;
}

}  // namespace game

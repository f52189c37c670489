// The gallery's pages are scenes. A module adds a file with its pages here and a line to AllPages(). A page
// whose name ends in "/" has many subjects; Phone::Current().Setting("subject") names the one that is asked
// for.
#pragma once
#include <span>
#include <vector>

#include "engine/kernel/Scene.h"

namespace gallery {

std::span<const engine::SceneEntry> DrawPages();

std::span<const engine::SceneEntry> FigurePages();
std::span<const engine::SceneEntry> WidgetPages();
std::span<const engine::SceneEntry> DialogPages();
std::span<const engine::SceneEntry> ScenePages();

std::span<const engine::SceneEntry> SoundPages();

std::span<const engine::SceneEntry> ServerPages();

std::span<const engine::SceneEntry> BootPages();

std::span<const engine::SceneEntry> MenuPages();

std::span<const engine::SceneEntry> SocialPages();

std::span<const engine::SceneEntry> AvatarPages();

std::span<const engine::SceneEntry> EffectPages();

std::span<const engine::SceneEntry> ViewerPages();

std::span<const engine::SceneEntry> MatchPages();
std::span<const engine::SceneEntry> RoomPages();

std::span<const engine::SceneEntry> ResultPages();

std::span<const engine::SceneEntry> GamePages();

inline std::vector<std::span<const engine::SceneEntry>> AllPages() {
    return {
        DrawPages(),
        FigurePages(),
        WidgetPages(),
        DialogPages(),
        SoundPages(),
        ScenePages(),
        ServerPages(),
        BootPages(),
        MenuPages(),
        SocialPages(),
        AvatarPages(),
        EffectPages(),
        ViewerPages(),
        MatchPages(),
        ResultPages(),
        RoomPages(),
        GamePages(),
    };
}

}  // namespace gallery

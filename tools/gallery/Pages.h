// The gallery's pages are scenes. A module adds a file with its pages here and a line to AllPages(). A page
// whose name ends in "/" has many subjects; Phone::Current().Setting("subject") names the one that is asked
// for.
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/kernel/Scene.h"

namespace gallery {

// Gathers the gallery's pages from functions that return views of SceneEntry rows, and lists
// sample subjects for pages that take one. AllPages() joins the views into one list. The views own
// nothing, so the rows behind them must outlive the list, as constexpr tables at namespace scope
// do. SUBJECTS refers to a page only by the text of its name, so renaming a row such as "rooms/"
// means changing it there too.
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
std::span<const engine::SceneEntry> SocialScenes();

std::span<const engine::SceneEntry> AvatarPages();

std::span<const engine::SceneEntry> EffectPages();

std::span<const engine::SceneEntry> ViewerPages();

std::span<const engine::SceneEntry> MatchPages();
std::span<const engine::SceneEntry> RoomPages();

std::span<const engine::SceneEntry> ResultPages();
std::span<const engine::SceneEntry> CheckPages();

std::span<const engine::SceneEntry> FirstRunPages();
std::span<const engine::SceneEntry> OptionPages();

std::span<const engine::SceneEntry> AdPages();

std::span<const engine::SceneEntry> GamePages();
std::span<const engine::SceneEntry> LegacyPages();

std::span<const engine::SceneEntry> DevtestPages();

// What there is to see on pages with subjects, where the assets or the games' folders don't tell.
struct Subjects {
    // A subject can't hold a blank but may hold slashes: "friends/40" on page "rooms/" stands for
    // "rooms/friends/40", and the page itself splits it further.
    std::string_view page, names;  // with blanks between them
};
// These are samples, not all that a page understands: "results/" also takes "game". In a list that
// runs over several literals, a line has to end in a blank, or its last name would merge with the
// next one.
constexpr Subjects SUBJECTS[] = {
    {"ad/", "spray bell pillow helmet shoes"},
    {"avatar/", "large small hood editor"},
    {"boot/", "title skip hide bar first input codes select"},
    {"menu/", "main online monitor galaxy card lives shadow"},
    {"match/", "wait debug"},
    {"lobby/", "ONLINE PASSWORD FRIEND FRIEND/4 ONLINE/4/vs"},
    {"results/", "4 loser tie"},
    {"news/", "2 3 4 tie"},
    {"check/", "calendar today today/300 play start retry record share balloons certificate/700 capsule"},
    {"rooms/", "mode password rooms friends games confirm friends/40"},
    {"wipe/", "ROCKET_UP -CHICKEN_LINE_HUE CHICKEN_LINE_BRIGHT"},
    {"connect_error/", "0 1 2 3"},
    {"realtime_error/", "0 1"},
    {"frame_monitor/", "1000 700"},
    {"monitor/", "0 1 beat still"},
    {"background/", "2 BLUE ORANGE"},
    {"button/", "back leave menu next ok rematch start gray emphasis"},
    {"server/", "news maintenance update ban"},
    {"devtest/",
     "NewsGenerator NewsGenerator/CommonButton ChoroCarTest TrainTest TrainTest2 TestTarnel TestDunmere "
     "TestPemba TestWobon TestOnRenderImage UI_DrawTest"},
    {"shop/", "movie plain paid monitor help"},
    {"reward/", "avatar pair title none frame rows"},
};

// Inline because the header is included in several source files. It asks the page functions anew
// on every call, but copies only the spans, not the rows.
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
        SocialScenes(),
        AvatarPages(),
        EffectPages(),
        ViewerPages(),
        MatchPages(),
        ResultPages(),
        CheckPages(),
        RoomPages(),
        FirstRunPages(),
        AdPages(),
        OptionPages(),
        GamePages(),
        LegacyPages(),
        DevtestPages(),
    };
}

}  // namespace gallery

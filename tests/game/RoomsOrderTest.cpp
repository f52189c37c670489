// The rooms of game/, from the cellar up: a file may use its own room and those above it in this table. A
// folder in a room, without a line of its own, belongs to that room.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

constexpr std::string_view ROOMS[] = {
    "core",    // constants, texts, assets by name, the visible area, tweens
    "effect",  // what acts on whole pictures
    "master",  // the server's tables
    "record",  // what the phone knows of its player and others
    "sound",
    "ui",   // buttons, labels, dialogs
    "net",  // calls, rooms, and their dialogs
    "ads",
    "scene",   // a scene's controller and frame
    "social",  // friends, challenges, rewards
    "user/profile",
    "options",
    "user/avatar",
    "user",
    "minigame",         // the framework, with its viewers
    "minigame/legacy",  // what the older games share
    "minigame/games",   // a folder each; none sees another
    "match/lobby",
    "match/news",
    "match/result",
    "match",  // drives the three
    "check",
    "menu",
    "boot",
    "backstage",  // ready, but no way leads players here yet
    "devtest",
};

// The smallest room round the path; -1 for files that put the house together. Of these, only the table of
// components may look backstage.
int RoomOf(const std::string& path) {
    int room = -1;
    size_t longest = 0;
    for (int i = 0; i < static_cast<int>(std::size(ROOMS)); ++i) {
        if (ROOMS[i].size() <= longest || !path.starts_with("game/" + std::string(ROOMS[i]) + "/")) continue;
        room = i;
        longest = ROOMS[i].size();
    }
    return room;
}

}  // namespace

TEST(House, EveryFolderIsARoom) {
    for (const auto& entry : std::filesystem::directory_iterator("game")) {
        const std::string path = entry.path().string();
        if (!entry.is_directory()) continue;
        EXPECT_GE(RoomOf(path + "/"), 0) << path << " needs a line in ROOMS, which says who may use it";
    }
}

TEST(House, FilesUseOnlyTheRoomsBelow) {
    const std::regex include("#include \"(game/.*/)[^/]*\"");
    for (const auto& file : std::filesystem::recursive_directory_iterator("game")) {
        const std::string path = file.path().string(), folder = file.path().parent_path().string() + "/";
        const int room = RoomOf(path);
        std::ifstream text(path);
        std::smatch found;
        for (std::string line; std::getline(text, line);) {
            if (!std::regex_search(line, found, include)) continue;
            if (room < 0) {
                const bool isBackstage = found[1].str().starts_with("game/backstage/");
                EXPECT_TRUE(!isBackstage || path == "game/GameComponents.cpp")
                    << path << " may not say " << line;
                continue;
            }
            const bool isOtherGame = ROOMS[room] == "minigame/games" && RoomOf(found[1]) == room &&
                                     !folder.starts_with(found[1].str()) &&
                                     !found[1].str().starts_with(folder);
            EXPECT_TRUE(RoomOf(found[1]) <= room && !isOtherGame) << path << " may not say " << line;
        }
    }
}

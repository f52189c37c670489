// The rooms of engine/ and game/, from the cellar up: a file may use its own room and those above it in this
// table. A folder in a room, without a line of its own, belongs to that room.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <vector>

namespace {

constexpr std::string_view ROOMS[] = {
    "engine/base",    // numbers, texts, bytes
    "engine/kernel",  // objects, routines, clocks
    "engine/store",   // what stays on the phone
    "engine/sound",
    "engine/asset",  // what the asset builder wrote
    "engine/draw",
    "engine/physics",
    "engine/figure",  // objects from templates, and what moves them
    "engine/text",
    "engine/widget",
    "engine/net",
    "engine/device",
    "engine",  // the files that put these together

    "game/core",    // constants, texts, assets by name, the visible area, tweens
    "game/effect",  // what acts on whole pictures
    "game/master",  // the server's tables
    "game/record",  // what the phone knows of its player and others
    "game/sound",
    "game/ui",   // buttons, labels, dialogs
    "game/net",  // calls, rooms, and their dialogs
    "game/ads",
    "game/scene",   // a scene's controller and frame
    "game/social",  // friends, challenges, rewards
    "game/user/profile",
    "game/options",
    "game/user/avatar",
    "game/user",
    "game/minigame",         // the framework, with its viewers
    "game/minigame/legacy",  // what the older games share
    "game/minigame/games",   // a folder each; none sees another
    "game/match/lobby",
    "game/match/news",
    "game/match/result",
    "game/match",  // drives the three
    "game/check",
    "game/menu",
    "game/boot",
    "game/backstage",  // ready, but no way leads players here yet
    "game/devtest",
};

// The smallest room round the path; -1 for files that put the game together. Of these, only the table of
// components may look backstage.
int RoomOf(const std::string& path) {
    int room = -1;
    size_t longest = 0;
    for (int i = 0; i < static_cast<int>(std::size(ROOMS)); ++i) {
        if (ROOMS[i].size() <= longest || !path.starts_with(std::string(ROOMS[i]) + "/")) continue;
        room = i;
        longest = ROOMS[i].size();
    }
    return room;
}

}  // namespace

TEST(House, EveryFolderIsARoom) {
    for (const char* floor : {"engine", "game"}) {
        for (const auto& entry : std::filesystem::directory_iterator(floor)) {
            const std::string path = entry.path().string();
            if (!entry.is_directory()) continue;
            EXPECT_NE(std::ranges::find(ROOMS, path), std::end(ROOMS))
                << path << " needs a line in ROOMS, which says who may use it";
        }
    }
}

TEST(House, TheEngineKnowsNothingOfTheGame) {
    const std::regex include("#include \"((engine|generated)/|[^/]*\")");
    for (const auto& file : std::filesystem::recursive_directory_iterator("engine")) {
        std::ifstream text(file.path());
        for (std::string line; std::getline(text, line);) {
            EXPECT_TRUE(!line.starts_with("#include \"") || std::regex_search(line, include))
                << file.path() << " may not say " << line;
        }
    }
}

TEST(House, FilesUseOnlyTheRoomsBelow) {
    const std::regex include("#include \"(engine/|engine/.*/|game/.*/)[^/]*\"");
    std::vector<std::filesystem::path> files;
    for (const char* floor : {"engine", "game"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(floor))
            files.push_back(entry.path());
    for (const auto& file : files) {
        const std::string path = file.string(), folder = file.parent_path().string() + "/";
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
            const bool isOtherGame = ROOMS[room] == "game/minigame/games" && RoomOf(found[1]) == room &&
                                     !folder.starts_with(found[1].str()) &&
                                     !found[1].str().starts_with(folder);
            EXPECT_TRUE(RoomOf(found[1]) <= room && !isOtherGame) << path << " may not say " << line;
        }
    }
}

# Every folder in game/minigame/games is a game: generated/MiniGames.cpp lists the constants <Folder>Game.
file(GLOB mini_game_folders CONFIGURE_DEPENDS LIST_DIRECTORIES true ${CMAKE_SOURCE_DIR}/game/minigame/games/*)
set(mini_game_declarations "")
set(mini_game_rows "")
foreach(folder ${mini_game_folders})
    get_filename_component(name ${folder} NAME)
    if(EXISTS ${folder}/${name}.cpp)
        string(APPEND mini_game_declarations "extern const MiniGame ${name}Game;\n")
        string(APPEND mini_game_rows "        &${name}Game,\n")
    endif()
endforeach()
file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/generated/MiniGames.cpp CONTENT
"#include \"game/minigame/framework/MiniGame.h\"

namespace game {

${mini_game_declarations}
std::span<const MiniGame* const> MiniGames() {
    static constexpr const MiniGame* GAMES[] = {
${mini_game_rows}        nullptr,  // the end; a list of none is no array
    };
    return std::span(GAMES).first(std::size(GAMES) - 1);
}

}  // namespace game
")

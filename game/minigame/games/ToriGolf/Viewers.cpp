/*
 * Supplies the look and the words of the golf game's start cut-in and of its how-to-play monitor,
 * both with pictures from one atlas. GetFacts gives the fixed part, and SetInfo adds the player's
 * nickname once the name is known.
 */
#include "game/minigame/games/ToriGolf/Viewers.h"

#include "engine/base/Text.h"

namespace game::torigolf {
namespace {

constexpr std::string_view ATLAS = "AtlasToriGolf";

}  // namespace

// A four-letter name such as さくらこ gives さくらタイガー.
std::string Nickname(std::string_view userName) { return std::string(Utf16Prefix(userName, 3)) + "タイガー"; }

// The player as a tiger of the greens.
VidezStartCutinViewer::Facts ToriGolfStartCutinViewer::GetFacts() const {
    // Designated initializers must keep the order in which Facts declares its members, or this
    // won't compile.
    return {.atlas = ATLAS,
            .card = "card",
            .cardAt = {0, 110},
            .avatarAt = {0, 60},
            .avatarSize = 270,
            .front = "card_front",
            .frontAt = {0, 165},
            .width = 500,
            .words = "おれはトラ！",
            .wordsSize = 36,
            .balloonAt = {-170, 150},
            .sound = SeType::GPIN_SE01};
}

void ToriGolfStartCutinViewer::SetInfo(bool self, std::string userName, bool showPractice) {
    SetWords("おれはトラ！\n" + Nickname(userName) + "！");
    // The move comes last because Nickname still reads userName above.
    VidezStartCutinViewer::SetInfo(self, std::move(userName), showPractice);
}

MiniGamePictureMonitor::Facts ToriGolfPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_giripin_01", "op_giripin_02"},
            .text = "タップでパワーを決定！\nカップを狙え！",
            .operation = ConstantsType::GameOperationType::TAP,
            .fingerPos = {150, -120},
            .changes = {{0.0f, 0, 0.0f}, {0.4f, 1, 0.05f}}};
}

}  // namespace game::torigolf

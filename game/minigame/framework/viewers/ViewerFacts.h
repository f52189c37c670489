// What a game tells of the two things that open it: the cut-in before every turn, and the television that
// shows how to play before the first one. Both are plain tables at the head of the game's controller, which
// hands them to its template: CreateViewers(CUTIN, MONITOR), or FinishUI() or BuildOverlay().
//
//     constexpr CutinFacts CUTIN{
//         .atlas = ATLAS,
//         .at = {20, -120},
//         .angle = 1.5f,
//         .layers = {{.picture = "cutin_angel_01", .pivot = Pivot::BOTTOM},
//                    {.picture = CutinFacts::FACE, .at = {0, 274}, .scale = 0.985f},
//                    {.picture = "cutin_angel_02", .at = {0, 298}}},
//         .balloon = {.words = "お任せ下さい！"}};
//     constexpr MonitorFacts MONITOR{.atlas = ATLAS,
//                                    .pictures = {"monitor_1", "monitor_2"},
//                                    .text = "崖のギリギリで\nブレーキ!!",
//                                    .operation = ConstantsType::GameOperationType::TAP};
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"
#include "engine/widget/Widget.h"
#include "game/core/ConstantsType.h"

namespace engine {
class GameObject;
}

namespace game {

enum class SeType : int32_t;  // SoundTable.h

class MiniGameTalkCutinViewer;

// The player's face in an absurd situation, and one line. Places count from the middle of what they lie on.
struct CutinFacts {
    static constexpr std::string_view FACE = "face";  // the layer that is the player's own
    static constexpr float FACE_SIZE = 256.0f;        // at scale 1

    struct Layer {
        std::string_view picture;
        Vec3 at;
        Pivot pivot = Pivot::CENTER;
        Vec3 angles;
        float scale = 1.0f;
        bool isMirrored = false;
    };
    // With an arrow to the speaker.
    struct Balloon {
        std::string_view words;
        int32_t wordsSize = 40;
        Vec3 at{-150, 60};
        Vec2 size{360, 180};
        Vec3 wordsAt;
        Vec3 arrowAt{172, -10};
        float arrowAngle = 90.0f;
        std::optional<Vec3> arrowShadowAt;  // where it isn't the arrow's own
    };
    // The older games' picture of one, which pops up and gives time to read.
    struct Bubble {
        std::string_view words;
        std::string (*wordsOf)(std::string_view player) = nullptr;  // where each says something else
        int32_t wordsSize = 40;
        Vec3 at{-150, 150};
        Vec2 size{477, 318};
        SeType sound{};  // with it
    };

    std::string_view atlas;
    Vec3 at;  // the character
    float angle = 0.0f;
    float width = 1100.0f;  // of it with all that sticks out: it starts and ends just outside the screen
    Layer layers[8];        // from back to front
    Balloon balloon;        // in one of the two he says his line
    Bubble bubble;
    // Where there is more to see than that: &MakeCutin<StartCutinViewer>, a class of its own (Zovazudov).
    MiniGameTalkCutinViewer* (*make)(GameObject& parent) = nullptr;
};

// Pictures of the game that change with a hand that acts out the input, and the goal in a balloon.
struct MonitorFacts {
    static constexpr float NEVER = 2.0f;
    struct Change {
        float from = NEVER;  // in parts of a loop of the hand
        int32_t picture = 0;
        float fadeTime = 0.0f;
    };
    // The part of a loop in which the hand moves faster.
    struct Haste {
        float from = NEVER, to = NEVER, speed = 1.0f;
    };
    // How far from their places the hand and what it moves are.
    struct Act {
        Vec3 finger, thing;
    };

    std::string_view atlas;
    std::string_view pictures[6];  // as large as the screen: 500 x 380
    std::string_view text;
    ConstantsType::GameOperationType operation = ConstantsType::GameOperationType::TAP;
    Vec3 fingerPos{70, -166};
    float fingerAngle = 0.0f;   // -90: a hand that drags goes up
    Vec3 fingerScale{1, 1, 1};  // -1: mirrored
    Haste fingerHaste;
    // For gestures that `operation` alone doesn't show, by loops of it since it began. `thing` is a picture
    // before the others, cut off where the screen ends.
    Act (*act)(float loops) = nullptr;
    std::string_view thing;
    Change changes[6] = {{0.125f, 0, 0.12f}, {0.41666666f, 1, 0.05f}};  // back again, and with the tap
};

}  // namespace game

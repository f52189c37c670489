/*
 * Builds a strip with a sign and the car's mark and slides it in and out at the upper edge. Show
 * and Hide merely change the goal; Exec, once a frame, covers a tenth of the way that is left, so
 * nothing slides unless it keeps running. SetProgress moves the mark independently of that and
 * needs Init first.
 */
#include "game/minigame/games/ChickenRace/MiniMap.h"

#include "engine/base/Numbers.h"
#include "game/core/ViewArea.h"
#include "game/minigame/games/ChickenRace/Course.h"

namespace game::chickenrace {
namespace {

constexpr float SCALE = 0.7f;
constexpr float HIDDEN_Y = 300.0f, SLIDE = 0.1f;
constexpr float TRACK_LENGTH = 425.0f, TRACK_START = -170.0f, STEP = 4.0f;  // the mark moves in steps
constexpr Vec3 BOARD_POS{45.0f, 0.0f}, SIGN_POS{-118.0f, -72.0f};
constexpr float PLACE_X = 14.0f;  // between the list of players and the practice balloon

}  // namespace

void MiniMap::Init() {
    CommonSprite* board = CommonSprite::Create(gameObject(), Course::ATLAS, "minimap_bg", BOARD_POS);
    Order depth = board->SetDepth(1);
    const auto put = [&](std::string_view name, std::string_view sprite, Vec3 pos) {
        CommonSprite* part = CommonSprite::Create(gameObject(), Course::ATLAS, sprite, pos);
        part->gameObject().SetName(std::string(name));
        depth = part->SetDepth(depth);
        return part;
    };
    m_practice = put("Practice", "minimap_practice", SIGN_POS);
    m_performance = put("Performance", "minimap_performance", SIGN_POS);
    m_marker = put("Marker", "minimap_marker", {TRACK_START, 24.0f});
    transform().SetLocalScale(Scale(SCALE));
    Exec();
}

void MiniMap::Show(bool practice) {
    m_shown = true;
    m_practice->gameObject().SetActive(practice);
    m_performance->gameObject().SetActive(!practice);
}

void MiniMap::SetProgress(float progress) {
    Vec3 place = m_marker->transform().LocalPosition();
    // Rounded to whole steps: progress 0.5 gives 212.5 / 4 = 53.1, so 53 steps, and x = 212 - 170
    // = 42. Values outside 0 to 1 are not clamped.
    place.x = STEP * static_cast<float>(RoundToInt(static_cast<double>(progress * TRACK_LENGTH / STEP))) +
              TRACK_START;
    m_marker->transform().SetLocalPosition(place);
}

void MiniMap::Exec() {
    const float top = ViewArea::SafeAreaTopHeight(0.5f);
    const float above = static_cast<float>(ViewArea::ViewHeight()) * 0.5f - top;  // a notch's height
    // Divided by SCALE because the next line multiplies by it: hidden, the strip settles (300 -
    // 115) * 0.7 = 129.5 beyond half the view's height, with or without a notch.
    _miniMapPosY = Lerp(_miniMapPosY, m_shown ? 0.0f : HIDDEN_Y + above / SCALE, SLIDE);
    transform().SetLocalPosition({PLACE_X, top + (_miniMapPosY - 115.0f) * SCALE});
}

}  // namespace game::chickenrace

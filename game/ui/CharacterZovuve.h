// The bear, one of the two hosts.
#pragma once
#include <array>

#include "game/ui/UIFigure.h"

namespace game {

// The fixed underlying type lets this header use SeType without including the sound table.
enum class SeType : int32_t;  // SoundTable.h

// The template argument that tells UIFigure which states, layers, files and animation names belong
// to this figure.
struct ZovuveFacts {
    // The values are row numbers in ANIME_STATE_NAMES, so a new state needs its row at the same
    // place: HONBAN = 8 is the ninth row, "ui_zovuve_honban".
    ENUM(AnimeState, IDLE_1 = 0, IDLE_2 = 1, IDLE_3 = 2, IDLE_1_TALK = 3, IDLE_3_TALK = 4, AKIRE = 5,
         DANCE = 6, LOL = 7, HONBAN = 8, TITLE = 9, SHOP = 10);
    // Column numbers within a row. IDLE_3 and IDLE_3_TALK, for example, differ only in the MOUTH
    // column.
    ENUM(AnimeLayer, BASE = 0, EYE = 1, MOUTH = 2);
    // Counted apart from AnimeState, where LOL is 7, so the two can't stand in for each other.
    ENUM(AnimetionEventId, LOL = 8);
    static constexpr std::string_view ORIGIN_PATH = "Common/Character/zovuve/";
    static constexpr std::string_view ORIGIN_FILE = "ui_zovuve";
    // By state and layer.
    static constexpr std::array<std::string_view, 3> ANIME_STATE_NAMES[] = {
        {"ui_zovuve_mepati_1", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_1"},
        {"ui_zovuve_wait_1", "ui_zovuve_Eye_Layer_wait_1", "ui_zovuve_Mouth_Layer_1"},
        {"ui_zovuve_wait_4", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_1"},
        {"ui_zovuve_mepati_1", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_talk"},
        {"ui_zovuve_wait_4", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_talk"},
        {"ui_zovuve_akire", "ui_zovuve_Eye_Layer_akire", "ui_zovuve_Mouth_Layer_honban"},
        {"ui_zovuve_dance", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_1"},
        {"ui_zovuve_lol", "ui_zovuve_Eye_Layer_lol", "ui_zovuve_Mouth_Layer_lol"},
        {"ui_zovuve_honban", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_honban"},
        {"ui_zovuve_title", "ui_zovuve_Eye_Layer_mepati", "ui_zovuve_Mouth_Layer_1"},
        {"ui_zovuve_shop", "ui_zovuve_Eye_Layer_shop", "ui_zovuve_Mouth_Layer_shop"},
    };
};

// Adds only a voice and a factory; the rest comes from UIFigure through the facts above.
class CharacterZovuve : public UIFigure<ZovuveFacts> {
public:
    // His voice, for labels that type themselves.
    static const std::array<SeType, 3> TALK_SE_TYPE_LIST;
    static CharacterZovuve* CreateObject(GameObject* parent) { return Create<CharacterZovuve>(parent); }
};

}  // namespace game

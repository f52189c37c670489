// The hostess, one of the two hosts.
#pragma once
#include <array>

#include "game/ui/UIFigure.h"

namespace game {

// The fixed underlying type makes this a complete type, enough for the array of voices below
// without the sound table.
enum class SeType : int32_t;  // SoundTable.h

// The data that sets this figure apart, handed to UIFigure as its template parameter.
struct DirovuFacts {
    // The values are row numbers in ANIME_STATE_NAMES, so order and count must match: DANCE = 6 is
    // the seventh row. A talking state repeats the body and eyes of its idle state and changes
    // only the mouth.
    ENUM(AnimeState, IDLE_1 = 0, IDLE_2 = 1, IDLE_3 = 2, IDLE_1_TALK = 3, IDLE_3_TALK = 4, AKIRE = 5,
         DANCE = 6, LOL = 7, RENSYU = 8, TITLE = 9, SHOP = 10);
    // The place of a name within a row: EYE = 1 is the second.
    ENUM(AnimeLayer, BASE = 0, EYE = 1, MOUTH = 2);
    // Numbered apart from AnimeState, where LOL is 7, so the two must not be mixed.
    ENUM(AnimetionEventId, LOL = 8);
    static constexpr std::string_view ORIGIN_PATH = "Common/Character/dirovu/";
    static constexpr std::string_view ORIGIN_FILE = "ui_dirovu";
    // By state and layer.
    static constexpr std::array<std::string_view, 3> ANIME_STATE_NAMES[] = {
        {"ui_dirovu_mepati_1", "ui_dirovu_Eye_Layer_mepati", "ui_dirovu_Mouth_Layer_3"},
        {"ui_dirovu_wait_1", "ui_dirovu_Eye_Layer_wait_1", "ui_dirovu_Mouth_Layer_3"},
        {"ui_dirovu_wait_4", "ui_dirovu_Eye_Layer_mepati", "ui_dirovu_Mouth_Layer_3"},
        {"ui_dirovu_mepati_1", "ui_dirovu_Eye_Layer_mepati", "ui_dirovu_Mouth_Layer_talk"},
        {"ui_dirovu_wait_4", "ui_dirovu_Eye_Layer_mepati", "ui_dirovu_Mouth_Layer_talk"},
        {"ui_dirovu_akire", "ui_dirovu_Eye_Layer_akire", "ui_dirovu_Mouth_Layer_akire"},
        {"ui_dirovu_dance", "ui_dirovu_Eye_Layer_mepati", "ui_dirovu_Mouth_Layer_3"},
        {"ui_dirovu_lol", "ui_dirovu_Eye_Layer_lol", "ui_dirovu_Mouth_Layer_lol"},
        {"ui_dirovu_rensyu", "ui_dirovu_Eye_Layer_rensyu", "ui_dirovu_Mouth_Layer_3"},
        {"ui_dirovu_title", "ui_dirovu_Eye_Layer_mepati", "ui_dirovu_Mouth_Layer_3"},
        {"ui_dirovu_shop", "ui_dirovu_Eye_Layer_shop", "ui_dirovu_Mouth_Layer_shop"},
    };
};

class VudirivuzAduzur : public UIFigure<DirovuFacts> {
public:
    // Her voice, for labels that type themselves.
    static const std::array<SeType, 3> TALK_SE_TYPE_LIST;
    static VudirivuzAduzur* CreateObject(GameObject* parent) { return Create<VudirivuzAduzur>(parent); }
};

}  // namespace game

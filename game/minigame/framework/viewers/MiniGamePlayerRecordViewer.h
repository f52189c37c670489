// The record panel after every play: the hostess holds up the record, the bear the points, and he comments on
// them.
//
//     m_recordViewer->Init();
//     depth = m_recordViewer->SetDepth(depth);
//     order = m_recordViewer->SetSortingOrder(order);
//     m_recordViewer->SetParam(1234, ValueType::CENTI_METER_F1, 960, AddTextType::NONE);
//     m_recordViewer->ShowFade();
//     co_await m_recordViewer->Show();  // 123.4cm
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class SpriteMask;
}

namespace game {

class CharacterZovuve;
class UIFukidashiObject;
class VudirivuzAduzur;

class MiniGamePlayerRecordViewer : public Component {
public:
    // How a whole number is read as a record: F1 has one decimal, F2 two, as in 1234 -> 12.34.
    ENUM(ValueType, KEISOKUFUNOU = 0, KIRO_METER = 1, KIRO_METER_F1 = 2, KIRO_METER_F2 = 3, KIRO_METER_H = 4,
         KIRO_METER_H_F1 = 5, KIRO_METER_H_F2 = 6, KIRO_GRAM = 7, KIRO_GRAM_F1 = 8, KIRO_GRAM_F2 = 9,
         METER = 10, METER_F1 = 11, METER_F2 = 12, CENTI_METER = 13, CENTI_METER_F1 = 14, CENTI_METER_F2 = 15,
         TIME_MM_SS = 16,     // of seconds
         TIME_SS_1_100 = 17,  // of hundredths
         PERCENT_F1 = 18,     // from 1000 up: 100
         DO = 19, DO_F1 = 20, DO_F2 = 21);
    ENUM(AddTextType, NONE = 0, NOKORI = 1);  // the record is what remained
    using GameResusltType = ConstantsType::GameResusltType;

    static constexpr int32_t LABEL_MSG_SIZE = 26;
    static constexpr float NUMLABEL_SHOW_ANIME_SCALE = 1.2f;
    static constexpr int32_t NUMLABEL_KIROKU_SPACING_X = -10;
    static constexpr int32_t NUMLABEL_POINT_SPACING_X = -10;
    static constexpr float NUMLABEL_POINT_SCALE = 0.8f;
    static constexpr Vec3 CHAR_1_POS{-262, -20};
    static constexpr Vec3 KIROKU_BG_POS{-8, -30};
    static constexpr Vec3 KIROKU_FUKIDASHI_POS{436, 120};
    static constexpr Vec3 CHAR_2_POS{250, -248};
    static constexpr Vec3 POINT_BG_POS{-45, -22};
    static constexpr Vec3 POINT_FUKIDASHI_POS{-386, 52};
    static constexpr Vec3 NUMLABEL_KIROKU_POS{430, -9};
    static constexpr Vec3 NUMLABEL_KIROKU_TIME_POS{497, 2};
    static constexpr Vec3 NUMLABEL_POINT_POS{-95, 11};

    void Init();
    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    // Before every Show(). The comments are the game's for this grade, or those of a message of its own.
    void SetParam(int32_t record, ValueType valType, int32_t point, AddTextType addTextType);
    void SetParam(int32_t record, ValueType valType, int32_t point, int32_t minigameId,
                  GameResusltType resultType, AddTextType addTextType);
    void SetParam(int32_t record, ValueType valType, int32_t point, int32_t minigameId,
                  GameResusltType resultType, int32_t msgId, AddTextType addTextType);
    void SetParam(int32_t record, ValueType valType, int32_t point,
                  std::optional<std::vector<std::string>> messages, AddTextType addTextType);

    void ShowFade();  // darkens the screen
    Routine Show();
    void Hide();
    void Refresh();  // everything outside the screen again

    static std::string StrRecord(int32_t record, ValueType valType);
    std::string StrRecord() const;        // 123.4cm
    std::string StrRecordNokori() const;  // のこり123.4cm

    bool m_isAnime = false;  // Show() is at work

private:
    // A host in a round window, with a board, and a balloon that says what is on it.
    struct Side {
        Ref<GameObject> root, character;
        Ref<SpriteMask> mask;
        Ref<CommonSprite> frame, board, balloon, word;
        Ref<GameObject> numberRoot;
        Ref<CommonNumberLabel> number;
    };
    struct SideLook;
    static const SideLook KIROKU, POINT;
    void CreateSide(Side& side, const SideLook& look);
    void CreateSpeech();
    void Enter(const Side& side, const SideLook& look);
    void ShowRecord(int32_t record, ValueType valType);
    Routine Speak();

    Ref<CommonSprite> m_spFade;
    Side m_kiroku, m_point;
    Ref<CommonSprite> m_spKirokuKeisokufunou, m_spKirokuUnit, m_spKirokuAddText, m_spPointPt;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<CharacterZovuve> m_zovuve;
    Ref<UIFukidashiObject> m_fukidashi;
    ValueType m_valType = ValueType::METER_F2;
    AddTextType m_addTextType = AddTextType::NONE;
    std::vector<std::string> m_messages;
};

}  // namespace game

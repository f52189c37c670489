// The first template's result after a turn: a big grade, the record and its points, who has just played and
// who comes next.
//
//     dialog->SetNowInfo(avatar, name, userId);
//     dialog->SetNextInfo(false);
//     dialog->SetRecord(ResultDialog::Type::NICE, 350, 709);
//     dialog->StartShowAnime();
//     co_await dialog->waitForResultFinish;
#pragma once
#include <memory>
#include <string>

#include "engine/base/Enum.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/ResultStage.h"

namespace game {

class ResultDialog : public ResultStage {
public:
    ENUM(Type, OVER = 0, CHICKEN = 1, NICE = 2, CRAZY = 3, TIMEOUT = 4);        // the first template's grades
    ENUM(RecordUnit, M = 0, M_F1 = 1, M_F2 = 2, CM = 3, CM_F1 = 4, CM_F2 = 5);  // with so many decimals

    static constexpr auto GAME_RESULT_TYPE = MakeTable<Type, ConstantsType::GameResusltType>({
        {Type::OVER, ConstantsType::GameResusltType::OVER},
        {Type::CHICKEN, ConstantsType::GameResusltType::CHICKEN},
        {Type::NICE, ConstantsType::GameResusltType::NICE},
        {Type::CRAZY, ConstantsType::GameResusltType::CRAZY},
        {Type::TIMEOUT, ConstantsType::GameResusltType::TIME_OVER},
    });
    static constexpr int32_t RECORD_OVER = -1;
    static constexpr int32_t POINT_OVER = 0;

    void Init(RecordUnit unitType = RecordUnit::M);
    void ChangeRecordUnit(RecordUnit recordUnit) { _unitType = recordUnit; }

    void SetRecord(Type resultType, int32_t record, int32_t point);  // OVER and TIMEOUT: -1 and 0 points
    void StartShowAnime();
    void Hide(float time = 0.3f);

    std::string strRecord() const;

    // Keeps a routine waiting while the dialog comes or goes.
    class ResultWait {
    public:
        explicit ResultWait(ResultDialog* dialog) : m_dialog(dialog) {}
        bool IsOver() const { return !m_dialog || !m_dialog->_playing; }

    private:
        Ref<ResultDialog> m_dialog;
    };
    std::shared_ptr<ResultWait> waitForResultFinish = std::make_shared<ResultWait>(this);

    int32_t message_Id = 0;  // for the next SetRecord(): a message of the game's own in place of the grade's

    Type resultType = Type::OVER;
    ConstantsType::GameResusltType gameResultType = ConstantsType::GameResusltType::OVER;
    int32_t record = RECORD_OVER;
    int32_t point = POINT_OVER;

private:
    Routine ShowAnime();
    Routine HideAnime(float time);

    RecordUnit _unitType = RecordUnit::M;
    bool _playing = false;
};

}  // namespace game

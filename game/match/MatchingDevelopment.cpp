// What developers choose for their matches: by the options "--game" and "--grade", or in a dialog that the
// lobby's title opens.
#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsType.h"
#include "game/core/DebugSaveData.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/MatchingDebugSelectGameDialog.h"
#include "game/ui/CommonButton.h"

namespace game {
namespace {

using SaveType = DebugSaveData::SaveType;
using Grade = ConstantsType::GameResusltType;

// Applies to the saved numbers only; the games named by the option are not limited.
constexpr size_t GAMES_MAX = 10;
constexpr Order DIALOG_DEPTH = 3000;

}  // namespace

void MatchingBaseController::InitDevelopment() {
    if (!m_spTitle) return;
    UIPanel* panel = GetUIPanel(Constants::PANEL_NAME_SYSTEM);
    auto* dialog = CommonDialog::CreateObject<MatchingDebugSelectGameDialog>(&panel->gameObject(), false);
    Ref<MatchingDebugSelectGameDialog> shown = dialog;
    dialog->Init(panel->Depth() + 10,
                 Bind(this,
                      [shown] {
                          // Select stores the rows before hiding. The close action below just
                          // hides, so DebugSaveData keeps the earlier choice.
                          shown->SaveSelectData();
                          shown->Hide();
                      }),
                 Bind(this, [shown] { shown->Hide(); }));
    dialog->m_viewer->SetSortingOrder(panel->SortingOrder() + 10);
    dialog->SetDepth(DIALOG_DEPTH);

    auto* button = CommonButtonBase::CreateObject<CommonButton>(&m_spTitle->gameObject());
    button->Init();
    button->SetText("DEB Games", 32, 0, 0);
    button->transform().SetLocalPosition({-210.0f, 150.0f});
    button->transform().SetLocalScale({0.6f, 0.6f, 1.0f});
    button->SetClickAction(Bind(this, [shown] { shown->Show(); }));
    button->SetDepth(DIALOG_DEPTH);
}

std::vector<MatchingBaseController::GameRow> MatchingBaseController::DevelopmentGames() const {
    std::vector<GameRow> games;
    if (!DEVELOPMENT) return games;
    const ServerMiniGameMstData& known = ServerMiniGameMstData::instance();
    // The option takes precedence over the saved numbers, even if none of its names is known and
    // the list stays empty. Order and repeats are kept, so "a,b,a" gives a, b, a, and an unknown
    // name is skipped.
    if (IsGameWished()) {
        for (const std::string& name : Split(Phone::Current().Setting("game"), ","))
            if (GameRow game = known.GetDataFromSceneName(name, true)) games.push_back(std::move(game));
        return games;
    }
    // Fills up in the order of the saved ids until GAMES_MAX is reached: with 7 of the first game
    // and 6 of the second, the second gets 3 and later ones none. An id without data adds nothing
    // and uses up no place.
    for (const auto& [gameId, num] : DebugSaveData::instance().GetNumbers(SaveType::SELECT_GAME_LIST_NUM))
        for (int32_t i = 0; i < num && games.size() < GAMES_MAX; ++i)
            if (GameRow game = known.GetDataFromId(gameId, true)) games.push_back(std::move(game));
    return games;
}

Grade MatchingBaseController::DevelopmentGrade(int32_t gameId) const {
    // A grade from the option holds for every gameId. If it can't be parsed, the grade saved for
    // this game is used, or NONE if that value isn't in the enum.
    if (std::optional<Grade> wished = EnumParse<Grade>(Phone::Current().Setting("grade"))) return *wished;
    const auto grades = DebugSaveData::instance().GetNumbers(SaveType::SELECT_GAME_LIST_RESULT_CONTROL);
    return EnumFrom<Grade>(grades.Get(gameId)).value_or(Grade::NONE);
}

}  // namespace game

// Covers the screen while a mini-game waits for the other phones. Short waits are only dark; after three
// seconds the hostess leans in and asks for patience.
#pragma once
#include "game/match/MatchingBaseController.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/VudirivuzAduzur.h"

namespace engine {
class Widget;
}

namespace game {

class MatchingBaseController::WaitSyncScreenViewer : public Component {
public:
    static constexpr int32_t FUKIDASHI_WIDTH = 400;
    static constexpr int32_t FUKIDASHI_HEIGHT = 200;
    static constexpr std::string_view LABEL_MSG_TEXT = "準備中よ\n少しだけ待ってなさい";

    void Init();
    Order SetDepth(Order depth = 0);  // these two give the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    void Show();  // begins anew when it is shown already
    void Hide();

private:
    void CreateFukidashi();
    void MessageBgAnimeLoop();  // the balloon breathes
    void StopAll();
    Routine ShowCoroutine();
    Routine HideCoroutine();

    Ref<VudirivuzAduzur> m_dirovu;
    Ref<Widget> m_widgetFukidashi;  // the balloon with all that belongs to it
    Ref<CommonSprite> m_spFukidashi, m_spFukidashiShadow1, m_spFukidashiShadow2, m_spFukidashiArrow;
    Ref<CommonLabel> m_labelMessage;
    Vec3 m_posCharaOut, m_posCharaIn;
    Vec3 m_posFulkidashiOut, m_posFulkidashiIn;
    RoutineHandle m_coroutine;
};

}  // namespace game

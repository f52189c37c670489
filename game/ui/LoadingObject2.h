// Shown while the game waits: both hosts dance on a wobbling plate, and a text types itself again and again.
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CharacterZovuve.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/VudirivuzAduzur.h"

namespace engine {
class SortingGroup;
class UIPanel;
}  // namespace engine

namespace game {

class LoadingObject2 : public Component {
public:
    static constexpr std::string_view TEXT_LOADING = "Loading...";
    static constexpr std::string_view TEXT_CONNECTING = "Connecting...";
    static constexpr std::string_view TEXT_WAITING = "Waiting...";
    static constexpr std::string_view TEXT_MATCHING = "Matching...";
    static constexpr int32_t width = 200;  // what owners reckon with when they place it
    static constexpr int32_t height = 180;

    void Init();
    void PlaceInCorner();                           // where it disturbs least: at the lower right
    Order SetDepth(Order depth = 0);                // gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);  // four of them, the plate lowest; gives the next free one
    void SetSortingLayer(std::string_view sortingLayer);

    void Show();                           // blank; then call ShowText()
    void ShowText(std::string_view text);  // while it is hidden, nothing happens
    void Hide();
    // Places and shows it with its text; an empty one hides it. While a game is announced, its first player
    // stands in the corner.
    void SetLoading(std::string_view text, bool announcesGame);

private:
    void StopText();
    Routine ShowTextCoroutine(std::string text, float delay);

    Ref<CharacterZovuve> m_zovuve;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<UIPanel> m_panelUnderChara;
    Ref<CommonSprite> m_spBg;
    Ref<CommonLabel> m_labelText;
    RoutineHandle m_coroutine;
    Ref<SortingGroup> m_sortingGroup;
};

}  // namespace game

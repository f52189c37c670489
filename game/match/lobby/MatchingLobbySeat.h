// One seat of a lobby: who has it, and the costume that shows him as soon as his face is known. Where the
// figure comes from and where it goes is each lobby's own.
#pragma once
#include <memory>
#include <string>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/Stopwatch.h"
#include "game/Game.h"

namespace engine {
class Texture;
}

namespace game {

class CommonLabel;
class CommonSprite;
class Kigurumi;

class MatchingLobbySeat : public Component {
public:
    static constexpr int32_t NOBODY = -1;
    static constexpr float INIT_WAIT_TIME = 1.0f;  // after it the face is looked for,
    static constexpr float VIEW_WAIT_TIME = 2.0f;  // and after this the player comes without one

    void EntryUser(int32_t userId, std::string name);  // computer players come at once
    void LeaveUser();
    void SetUser(int32_t userId);  // without a picture
    bool IsEntory() const { return m_flgEntry; }
    int32_t UserId() const { return m_userId; }
    Order SetSortingOrder(Order order);  // of the figure; gives the next free one

protected:
    void OnFrame() override;
    virtual Routine Enter() = 0;  // the figure comes
    virtual Routine Leave() = 0;  // it goes, and ends with TakeOff()

    void CreateFigure(GameObject& parent, float scale);
    void CreateNameBoard(GameObject& parent);
    void TakeOff();    // the figure vanishes, and its face with it
    void ShowTitle();  // from time to time, if the player has one
    void HideTitle();

    int32_t m_index = 0;
    int32_t m_userId = NOBODY;
    bool m_flgEntry = false;
    bool m_isShown = false;  // as a figure, perhaps one without a face of its own
    RoutineHandle m_routine;

    Ref<Kigurumi> m_kigurumi;
    Ref<CommonSprite> m_spTwoNameBg;  // on the figure, like the next
    Ref<CommonLabel> m_labelTwoName;
    Ref<CommonSprite> m_spNameBgBack, m_spNameBgFront;
    Ref<CommonLabel> m_labelName;

private:
    void SetAvatar();

    std::string m_userName;
    bool m_setAvatar = false;  // the face is his own
    Stopwatch m_sw;
};

}  // namespace game

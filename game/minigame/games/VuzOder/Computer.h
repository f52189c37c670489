// What he is after: a terribly secret computer with a big monitor and an ordinary office keyboard.
#pragma once
#include <string_view>

#include "game/minigame/games/VuzOder/Pictures.h"

namespace game::vuzoder {

class Computer : public Component {
public:
    static constexpr Vec3 KEYBOARD_POS{0, -400};

    static Computer* Create(GameObject& room);
    void Reset();  // what the room's rewinder doesn't know

    // --- Somebody types ---

    void Clatter(bool on);
    Vec3 KeyPos(int32_t hand) const;  // where its fingers are now, 0 is the left one; in the room

    // --- Download ---

    Routine StartDownload();
    Routine FastFill();                                       // all of it
    Routine SlowFill(float part);                             // of the frame's width
    Routine DownloadFinish();                                 // the stamp
    void ShowDownload(std::string_view caption, float part);  // as it ends

    // --- Somebody fell ---

    void ShowWarning();
    void KeyboardFlies();

    Ref<CommonSprite> keyboard;

private:
    void OnFrame() override;
    void SetBar(int32_t width);
    int32_t BarRange() const { return monitor_gage_2->width() - 12; }
    Routine Letters();

    Ref<CommonSprite> monitor_normal, monitor_warning, monitor_text, monitor_gage_1, monitor_gage_2;
    Ref<CommonSprite> m_letters[3];
    bool isKeyboardShake = false, m_isFlying = false;
    float m_typed = 0.0f;
};

}  // namespace game::vuzoder

// The bear who comments from the side: a strip opens at the screen's edge, and then he is there.
//
//     m_bear = BearStrip::cutinZovuve(m_stage->ui(), {.bear = "AtlasCocktail/bear", .at = {575, -9}});
//     ...
//     m_bear->Close();   // it goes by itself
#pragma once
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"

namespace game {

class BearStrip : public Component {
public:
    struct Look {
        std::string_view bear;    // a sprite, "Atlas/sprite", or:
        std::string_view figure;  // a figure
        Vec2 at{575.0f, 0.0f};    // x on the screen, y from the strip's middle
        Vec2 scale{1.0f, 1.0f};
        bool isAbove = false;  // at the top of the screen
        bool isLeft = false;
        bool isCut = false;  // what of a figure is outside the strip isn't seen
        Order order = 90;
    };
    static BearStrip* cutinZovuve(GameObject& ui, const Look& look);
    void Close();
    bool IsOpen() const { return m_step == STEPS; }
    GameObject* Bear() const { return m_bear.get(); }  // null while it opens

protected:
    void OnFrame() override;

private:
    static constexpr int32_t STEPS = 16;
    void Draw();
    void ShowBear();

    Look m_look;
    Ref<SpriteRenderer> m_strip;
    Ref<GameObject> m_bear;
    int32_t m_step = 0;
    bool m_isClosing = false;
};

}  // namespace game

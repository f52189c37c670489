// Streaks that flicker down both edges of the screen at tense moments.
//
//     m_lines = Util::CreateObject<LineEffectObject>(&field, "Lines");
//     m_lines->Init();
//     m_lines->SetSize(width, height);
//     m_lines->Show(0.3f);
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/core/MyTween.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class LineEffectObject : public Component {
public:
    ENUM(PosType, LEFT = 0, RIGHT = 1);

    void Init();
    void SetSize(float width, float height);  // of what the lines frame
    void SetWidthScale(float scale);
    void TweenWidthScale(float scaleStart, float scaleEnd, float duration, float delay = 0.0f,
                         MyTween::Easing easing = {});
    Order SetSortingOrder(Order sortingOrder);  // gives the next free one

    void Show(float duration);  // 0: at once, both
    void Hide(float duration);

protected:
    void OnFrame() override;

private:
    struct Side {
        Ref<GameObject> root;
        std::vector<Ref<SpriteRenderer>> lines;
        size_t index = 0;  // the line that fades in
    };
    void ChangeSp(PosType side, float delay);  // and from then on again and again
    void ClearLines();

    Side m_sides[2];
    float m_alphaBase = 0.0f;  // of every line that is shown
    float m_alphaStart = 0.0f, m_alphaTarget = 0.0f;
    float m_fadeTime = 0.0f, m_updataeTime = 0.0f;
    bool m_flgUpdate = false;
};

}  // namespace game

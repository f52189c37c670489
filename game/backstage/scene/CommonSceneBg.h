// A background of wide diagonal stripes that scroll for ever between two strips of bubbles, in blue or
// orange.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Widget;
}

namespace game {

class CommonSprite;

class CommonSceneBg : public Component {
public:
    ENUM(ColorType, BLUE = 0, ORANGE = 1);
    ENUM(ColorPos, TOP = 0, RIGHT = 1, LEFT = 2);

    void Init(ColorType colorType);
    Order SetDepth(Order depth = 0);  // gives the next free one
    Order GetDepth() const;           // the highest in use
    void SetColor(ColorType colorType);
    void Show(float time);  // from clear; at once when the time is 0
    void Hide(float time);

    bool isShow = false;  // changes when a fade ends

private:
    struct Rows;
    void CreateRows(Ref<GameObject>& root, std::vector<Ref<CommonSprite>>& rows, const Rows& kind);
    CommonSprite* CreateBubbles(bool right);
    void ApplyColor();

    Ref<Widget> m_widgetRoot;  // fades all of it
    Ref<CommonSprite> m_spBg;
    Ref<GameObject> m_objRootBoxLeft, m_objRootBoxRight, m_objRootBoxTop;
    std::vector<Ref<CommonSprite>> m_spBoxLefts, m_spBoxRights, m_spBoxTops;
    Ref<CommonSprite> m_spBubbleLeft, m_spBubbleRight;
    ColorType m_colorType = ColorType::BLUE;
};

}  // namespace game

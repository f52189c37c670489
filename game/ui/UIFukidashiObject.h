// The speech balloon: white with a pink rim and a dark shadow, a little askew, with an arrow to the speaker.
//
//     auto* balloon = Util::CreateObject<UIFukidashiObject>(&gameObject(), "Balloon");
//     balloon->Init(true);
//     balloon->SetSize(400, 200);
//     balloon->SetArrowParam({-60, -90}, 15);  // after SetSize(), which puts the arrow below the middle
//     balloon->m_labelMsg->SetParam(CommonLabel::ParamType::TEXT, "位置について");
#pragma once
#include <array>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIFukidashiObject : public Component {
public:
    ENUM(EdgePos, TL = 0, TR = 1, BL = 2, BR = 3);

    static constexpr int32_t PINK_SIZE = 10;
    static constexpr int32_t SHADOW_SIZE = 30;
    static constexpr int32_t DEFAULT_WIDTH = 300;
    static constexpr int32_t DEFAULT_HEIGHT = 160;
    static constexpr int32_t TEXT_MARGINE = 60;

    void Init(bool useVertManipulation_);  // false: a plain rectangle
    // An offset of zero stands for (0, 10): the arrow reaches into the balloon.
    void SetSize(int32_t width = DEFAULT_WIDTH, int32_t height = DEFAULT_HEIGHT, Vec3 arrowOffset = {});
    Order SetDepth(Order depth = 0);  // gives the next free one

    void SetArrowParam(Vec3 pos, float rot);
    void ActiveArrow(bool active);
    void FlipArrow(UIBasicSprite::Flip flip);  // before SetArrowParam(), which moves the shadow accordingly
    void SetShadowPos(Vec3 pos);               // of the arrow's shadow alone

    // Where a centred sprite draws this corner.
    Vec3 GetVertexPos(const CommonSprite* sp, EdgePos vert) const;
    void SetFukidashiSolidVertex(CommonSprite* sp) const;  // makes it as skewed as the balloon
    // Empty objects at the corners of one layer's body: 0 white, 1 pink, others the shadow.
    void TestVertPos(int32_t type);

    Ref<CommonLabel> m_labelMsg;

private:
    struct Layer {
        Ref<GameObject> root;
        Ref<CommonSprite> solid;
        std::array<Ref<CommonSprite>, 4> edges;  // by EdgePos
        Ref<CommonSprite> arrow;
    };
    struct LayerLook;
    void CreateLayer(Layer& layer, const LayerLook& look);

    Layer m_white, m_pink, m_shadow;
    bool useVertManipulation = true;
    Vec3 m_posArrow;
    float m_rotArrow = 0.0f;
    UIBasicSprite::Flip m_flipArrow = UIBasicSprite::Flip::NOTHING;
};

}  // namespace game

/*
 * Builds a round button from a picture, a caption and a wavering shadow, and makes it swell while
 * pressed. Init sets the pressed scales as the press action; OnButtonRelease tweens the same three
 * sprites back to 1.
 */
#include "game/match/lobby/MatchingInfoButton.h"

#include "game/ui/UIUneUneShadow.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "Button";
constexpr Vec3 ICON_POS{0, -30}, CAPTION_POS{0, 5};
constexpr float SHADOW_SCALE = 0.85f;
constexpr float PRESSED_SCALE = 1.1f, RELEASE_TIME = 0.2f;
constexpr Vec3 ICON_PRESSED{1.0f, 1.1f, 1.0f};

}  // namespace

void MatchingInfoButton::Init() {
    // The base comes first: the lines below already use its m_spBg.
    CommonButtonBase::Init();
    m_spBg->SetImage("avatar_board_circle");
    auto add = [this](std::string_view picture, Pivot pivot, Vec3 pos) {
        CommonSprite* sprite = CommonSprite::Create(m_spBg->gameObject(), ATLAS, picture);
        sprite->SetPivot(pivot);
        sprite->transform().SetLocalPosition(pos);
        m_spAdds.push_back(sprite);
        return sprite;
    };
    m_spI = add("icon_info", Pivot::BOTTOM, ICON_POS);
    m_spText = add("info", Pivot::TOP, CAPTION_POS);
    m_shadow = Util::CreateObject<UIUneUneShadow>(&gameObject(), "Shadow");
    m_shadow->Init();
    m_shadow->transform().SetLocalScale(Scale(SHADOW_SCALE));
    SetColliderSize();
    SetPressAction(Bind(this, [this] {
        // A release may still be springing back, and its tween would overwrite the pressed scales.
        for (const auto& sprite : {m_spBg, m_spI, m_spText}) sprite->ClearMyTween();
        m_spBg->transform().SetLocalScale(Scale(PRESSED_SCALE));
        for (const auto& sprite : {m_spI, m_spText}) sprite->transform().SetLocalScale(ICON_PRESSED);
    }));
}

Order MatchingInfoButton::SetDepth(Order depth) {
    // The shadow takes the first numbers and the button goes on from the next free one.
    return CommonButtonBase::SetDepth(m_shadow->SetDepth(depth));
}

void MatchingInfoButton::OnButtonRelease(GameObject*) {
    // Starts from whatever scale the sprite has now, so a short press springs back too.
    for (const auto& sprite : {m_spBg, m_spI, m_spText})
        MyTween::Add(&sprite->gameObject(), RELEASE_TIME)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
}

}  // namespace game

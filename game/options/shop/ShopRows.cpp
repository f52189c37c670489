/*
 * Provides the parts that the shop's lists are put together from. A row loses the board its base
 * class has; a button's background grows at once when pressed and eases back on release. The row
 * of notices builds two tilted buttons and runs whatever actions its Init was given; the two
 * functions that open a page through the device fit as such actions.
 */
#include "game/options/shop/ShopRows.h"

#include "engine/device/Device.h"
#include "game/core/ConstantsText.h"
#include "game/ui/SetDepths.h"

namespace game {

void ShopBaseContainer::Init(ScrollView* scrollView) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetImage("", false);
}

void ShopButtonBase::Init() {
    CommonButtonBase::Init();
    // Scales the background sprite and not the button, so a scale given to the button from
    // outside, such as the 1.2 in width of the list's cards, is kept.
    SetPressAction(Bind(this, [this] { m_spBg->transform().SetLocalScale(PRESSED); }));
}

void ShopButtonBase::OnButtonRelease(GameObject*) {
    // The easing overshoots a little before it settles at full size. m_releaseTime is read at each
    // release, so it may be changed at any time.
    MyTween::Add(&m_spBg->gameObject(), m_releaseTime)->Scale({1.0f, 1.0f, 1.0f}, &MyTween::EaseBackOut);
}

void OpenFundSettlementPage() { Device::instance().OpenUrl(ConstantsText::CONNECT_URL_FOND_SETTLEMENT()); }
void OpenSpecifiedPage() {
    Device::instance().OpenUrl(ConstantsText::CONNECT_URL_SPECIFIED_COMMERICIAL_TRANSACTION_LAW());
}

void ShopServiceButtonContainer::Init(ScrollView* scrollView, Action<> onFundSettlement,
                                      Action<> onSpecified) {
    Init(scrollView);
    m_buttonTermsOfService =
        CreateButton("資金決済法に\n基づく表示", {-160.0f, 0.0f}, 5.0f, std::move(onFundSettlement));
    m_buttonSpecified =
        CreateButton("特定商取引法に\n基づく表示", {160.0f, 0.0f}, -2.0f, std::move(onSpecified));
}

// The two buttons are 280 wide with centres at -160 and 160, so before tilting they cover -300 to
// -20 and 20 to 300, with a gap of 40.
CommonButton3* ShopServiceButtonContainer::CreateButton(std::string_view text, Vec3 pos, float angle,
                                                        Action<> onClick) {
    static constexpr CommonLabel::Param LABEL_PARAM[] = {
        {CommonLabel::ParamType::SIZE, 26},
        {CommonLabel::ParamType::SPACING_X, 3},
        {CommonLabel::ParamType::POS, Vec3{0.0f, 3.0f}},
    };
    auto* button = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
    button->Init(true);
    button->SetSize(280, 75);
    button->SetFlipBg(UIBasicSprite::Flip::HORIZONTALLY);
    button->SetText(text, 26, 0, 0);
    button->SetTextLabelParam(LABEL_PARAM);
    button->transform().SetLocalPosition(pos);
    button->transform().SetLocalAngles({0.0f, 0.0f, angle});
    button->SetClickAction(std::move(onClick));
    return button;
}

Order ShopServiceButtonContainer::SetDepthButtonSp(Order depth) {
    return SetDepths(depth, m_buttonTermsOfService, m_buttonSpecified);
}

}  // namespace game

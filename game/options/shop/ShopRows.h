// What the shop's two lists have in common: rows, buttons that swell under the finger, and the row with the
// two notices that the law asks for.
#pragma once
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonButton3.h"

namespace game {

// A row without a board of its own.
class ShopBaseContainer : public BaseScrollContainer {
public:
    static constexpr int32_t CONTAINER_WIDTH = 730;
    static constexpr int32_t CONTAINER_HEIGHT = 150;

    int32_t width() const override { return CONTAINER_WIDTH; }
    int32_t height() const override { return CONTAINER_HEIGHT; }
    void Init(ScrollView* scrollView) override;
};

class ShopButtonBase : public CommonButtonBase {
public:
    static constexpr Vec3 PRESSED{1.1f, 1.1f, 1.1f};

    using CommonButtonBase::Init;
    void Init() override;
    void OnButtonRelease(GameObject* go) override;

    float m_releaseTime = 0.1f;  // seconds until it has its size again
};

void OpenFundSettlementPage();
void OpenSpecifiedPage();

class ShopServiceButtonContainer : public ShopBaseContainer {
public:
    using ShopBaseContainer::Init;
    void Init(ScrollView* scrollView, Action<> onFundSettlement, Action<> onSpecified);
    Order SetDepthButtonSp(Order depth = 0) override;

private:
    CommonButton3* CreateButton(std::string_view text, Vec3 pos, float angle, Action<> onClick);
    Ref<CommonButton3> m_buttonTermsOfService, m_buttonSpecified;
};

}  // namespace game

// The television in which the avatar is dressed. Behind it the costume's outline turns slowly; at the end the
// costume itself appears, with the new face in it.
#pragma once
#include "game/scene/MenuMonitorObject.h"
#include "game/ui/Kigurumi.h"

namespace game {

class CreateAvatarMonitor : public MenuMonitorObject {
public:
    void Init() override;
    Order SetDepthMonitor(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;

    void SwingKigurumiSilhouette();
    Routine RotZeroKigurumiSilhouette();
    void SetAvatar();  // the saved one
    void ChangeKigurumiSikhouette();

private:
    Ref<Kigurumi> m_kigurumi;
    Ref<GameObject> m_rootChickenSilhouette;
    Ref<CommonSprite> m_spChicken, m_spMonitorFrameEffect, m_spBgLineEffect;
};

}  // namespace game

// Asks whom to show the result to, and whether with the own face.
#pragma once
#include "game/core/ConstantsType.h"
#include "game/ui/CommonButton.h"
#include "game/ui/CommonDialog.h"

namespace game {

class CheckChickenShareDialog : public CommonDialog {
public:
    using ShareType = ConstantsType::ShareType;

    using CommonDialog::Init;
    void Init(Action<ShareType> onShare, Action<> onPrivate, Action<> onNext);
    void SetPrivate(bool flgPrivate);
    // Only its buttons take taps.
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::SCALE) override;

private:
    Ref<CommonButton> m_buttonPrivate;
};

}  // namespace game

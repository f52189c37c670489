// The last one's penalty: he must watch advertisements, and chooses how. How many come is a matter of luck.
// When none can be had in time he is let off, to the hostess's regret.
#pragma once
#include "game/ui/CommonDialog.h"

namespace game {

class MatchingResultPunishmentAdDialog : public CommonDialog {
public:
    static constexpr float READY_WAIT_EXEMPTION = 3.0f;  // seconds, for each advertisement
    static constexpr float EXEMPTION_VIEW_TIME = 2.5f;   // in which the excuse can be read

    using CommonDialog::Init;
    void Init(Action<> onViewAd, Action<> onEndViewAd, Action<> onExemption);
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::RIGHT_IN_OUT_EASE_EXPO) override;

private:
    void OnClick();
    Routine ShowAd();
    void ReadyAd();
    void SetTexts(std::string_view top, std::string_view bottom, bool viewButton);

    Action<> m_onViewAd;     // at least one is going to come
    Action<> m_onEndViewAd;  // the penalty is over
    Action<> m_onExemption;
    int32_t m_viewMax = 0;
};

}  // namespace game

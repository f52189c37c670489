// Announces newly met challenges and their rewards, one after the other.
//
//     co_await dialog->Show(UserCharangeInfoSaveData::instance().GetNewComplateChallengeIds(true));
//     form.Set("ids", dialog->IdsText());
#pragma once
#include <string>
#include <vector>

#include "game/ui/CommonDialog2.h"

namespace game {

class MenuGetRewardDialog : public CommonDialog2 {
public:
    void Init(bool createDefaultLabelFlg = false) override;  // it never has one
    using CommonDialog2::Show;
    Routine Show(std::vector<int32_t> newCompleteChallengeIds);
    void ShowMsgDialog(std::string_view msg1, std::string_view msg2, Action<> onClick);
    const std::string& IdsText() const { return m_sb; }  // what the last Show() went through: "5,7"

    bool flgSkip = false;  // the rest is not announced, but counts

private:
    Ref<CommonLabel> label1, label2;  // what happened, and the reward
    Ref<CommonSprite> m_spIcon;
    std::string m_sb;
};

}  // namespace game

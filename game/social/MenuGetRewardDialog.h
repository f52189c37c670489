// Announces newly met challenges and their rewards, one after the other.
//
//     co_await dialog->Show(UserCharangeInfoSaveData::instance().GetNewComplateChallengeIds(true));
//     form.Set("ids", dialog->IdsText());
#pragma once
#include <string>
#include <vector>

#include "game/master/ServerAvatarMstData.h"
#include "game/master/ServerCharengeMstData.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class CharengeScrollContainer;

class MenuGetRewardDialog : public CommonDialog2 {
public:
    void Init(bool createDefaultLabelFlg = false) override;  // it never has one
    using CommonDialog2::Show;
    Routine Show(std::vector<int32_t> newCompleteChallengeIds);
    void ShowMsgDialog(std::string_view msg1, std::string_view msg2, Action<> onClick);
    const std::string& IdsText() const { return m_sb; }  // what the last Show() went through: "5,7"

    // A picture beside a message of ShowMsgDialog(): the set in a frame. Only for what the player can still
    // get; otherwise the frame stays as it was.
    void SetAvatarSetData(Row<ServerAvatarMstData::AvatarSetData> setData);

    Order SetDepthDialog(Order depth = 0) override;

    bool flgSkip = false;  // the rest is not announced, but counts

private:
    static constexpr int32_t ICON_SIZE = 160;

    void ShowRewardIcon(const Row<ServerCharengeMstData::Data>& challenge);

    Ref<CommonLabel> label1, label2;  // what happened, and the reward
    std::vector<Ref<CharengeScrollContainer>> m_container;
    std::string m_sb;

    Ref<CommonSprite> m_spAvatarIconBg;
    std::vector<Ref<CommonSprite>> m_spAvatarParts;  // as many as the largest set so far
    Row<ServerAvatarMstData::AvatarSetData> m_setData;
    Order m_depthAvatarBase = 0;
};

}  // namespace game

// What the player and a friend have done in the matches they played together.
#pragma once
#include "game/record/UserRecordFriendData.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class FriendRecordWindow : public Component {
public:
    void Init();
    void SetData(const UserRecordFriendData::RecordData* record);  // null: they haven't met yet
    Order SetDepth(Order depth = 0);

private:
    struct Line {
        Ref<CommonLabel> tag, self, friend_;
    };
    CommonLabel* CreateLabel(std::string_view text, Vec3 pos);
    Line CreateLine(std::string_view tag, float y);

    Ref<CommonSprite> m_spBg;
    Ref<CommonLabel> m_labelTitle, m_labelBattleNum, m_labelPlayTagSelf, m_labelPlayTagFriend;
    Line m_pointTotal, m_pointAvg, m_rankAvg;
};

}  // namespace game

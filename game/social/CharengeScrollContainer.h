// A challenge as a row of a list: what is to be done, how far the player is, and the reward.
//
//     auto* row = CharengeScrollContainer::CreateContainer(challenge->m_rewardType, grid);
//     row->Init(list->m_scrollView.get(), challenge);
//     depth = row->SetDepth(depth);
#pragma once
#include <vector>

#include "game/master/ServerCharengeMstData.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonLabel.h"

namespace game {

class CharengeScrollContainer : public BaseScrollContainer {
public:
    class AvatarContainer;
    class TwoNameContainer;
    using Challenge = Row<ServerCharengeMstData::Data>;

    static constexpr int32_t SP_BG_WIDTH = 680;
    static constexpr int32_t SP_BG_HEIGHT = 140;

    // The kind of row that shows this reward.
    static CharengeScrollContainer* CreateContainer(ServerCharengeMstData::RewardType rType,
                                                    GameObject* parent, bool activeFlg = true);

    int32_t width() const override { return SP_BG_WIDTH; }
    int32_t height() const override { return SP_BG_HEIGHT; }
    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, Challenge data, bool setCompleteColor);
    // Switches the row off when there is nothing to say about the challenge, or no such reward.
    virtual void Init(ScrollView* scrollView, Challenge data);
    void ViewIconOnly() { BaseViewIconOnly(); }  // leaves the reward's picture, for other screens
    void SetColorComplete();                     // a row that is done is darker, except its stamp; once

    Order SetDepthBgSp(Order depth = 0) override;
    Order SetDepthLabel(Order depth = 0) override;
    Order SetDepthButtonSp(Order depth = 0) override;

    Challenge m_data;
    bool m_complete = false;

protected:
    static constexpr Vec3 ICON_ONLY_POS{-152.0f, -35.0f};
    static constexpr float ICON_ONLY_SCALE = 1.1f;

    virtual void BaseViewIconOnly();
    void ShowRewardBoardAlone();
    // "？？？" for an empty name. The progress gets what the name leaves.
    void SetRewardName(std::string_view format, const std::string& name, int32_t width);

    Ref<CommonSprite> m_spRewardIconBg;

private:
    static constexpr float COMPLETE_BRIGHTNESS = 0.6f;
    static constexpr std::string_view COMPLETE_SP_OBJ_NAME = "__complete_sp";
    static constexpr std::string_view LABEL_TEXT_PROGRESS_FORMAT = "{0}/{1}";
    static constexpr int32_t LABEL_REWARD_NAME_SIZE = 24;
    static constexpr int32_t LABEL_PROGRESS_NAME_SIZE = 32;
    static constexpr int32_t LABEL_PROGRESS_BASE_WIDTH = 110;

    std::string ReadProgress();  // sets m_complete
    void CreateBoards();
    void CreateLabels(const std::string& progress, const std::string& method);

    bool m_setCompleteColor = true;
    Ref<CommonSprite> m_spCompleteBg, m_spMethodBg, m_spComplete;
    Ref<CommonLabel> m_labelProgress, m_labelRewardName, m_labelMethod;
    Ref<CommonLabel> m_labelProgress_shadow;
};

// Shows the parts of the avatar set that is to be won.
class CharengeScrollContainer::AvatarContainer : public CharengeScrollContainer {
public:
    using CharengeScrollContainer::Init;
    void Init(ScrollView* scrollView, Challenge data) override;
    Order SetDepthSp(Order depth = 0) override;

protected:
    void BaseViewIconOnly() override;

private:
    static constexpr std::string_view REWARD_NAME_FORMAT = "アバター「{0}」";
    static constexpr int32_t ICON_SIZE = 110;

    std::vector<Ref<CommonSprite>> m_spAvatarParts;
};

// Its reward is a word for the player's title.
class CharengeScrollContainer::TwoNameContainer : public CharengeScrollContainer {
public:
    using CharengeScrollContainer::Init;
    void Init(ScrollView* scrollView, Challenge data) override;
    Order SetDepthSp(Order depth = 0) override;

protected:
    void BaseViewIconOnly() override;

private:
    static constexpr std::string_view REWARD_NAME_FORMAT = "二つ名「{0}」";

    Ref<CommonSprite> m_spIcon;
};

}  // namespace game

#include "game/social/MenuGetRewardDialog.h"

#include <optional>

#include "game/core/SoundManager.h"
#include "game/net/ServerAvatarMstData.h"
#include "game/net/ServerCharengeMstData.h"
#include "game/net/ServerTwoNameMstData.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr float HIDE_TIME = 0.3f;
constexpr Vec3 ICON_POS{-152, -35};
constexpr float ICON_SCALE = 1.1f;

// Nothing when the reward doesn't exist.
std::optional<std::string> RewardText(const ServerCharengeMstData::Data& challenge) {
    using Reward = ServerCharengeMstData::RewardType;
    auto line = [](std::string_view kind, const std::string& name) {
        return std::string(kind) + "\n「" + name + "」\nを獲得しました。";
    };
    if (challenge.m_rewardType == Reward::AVATAR) {
        auto set = ServerAvatarMstData::instance().GetAvatarSetDataFromId(challenge.m_rewardId);
        return set ? std::optional(line("アバター", set->m_setName)) : std::nullopt;
    }
    if (challenge.m_rewardType == Reward::TWO_NAME) {
        auto word = ServerTwoNameMstData::instance().GetData(challenge.m_rewardId);
        return word ? std::optional(line("二つ名", word->m_text)) : std::nullopt;
    }
    return std::string();
}

}  // namespace

void MenuGetRewardDialog::Init(bool) {
    CommonDialog2::Init(false);
    auto create = [&](const char* key, Vec3 pos, int32_t size) {
        CommonLabel* label = CommonLabel::CreateObject(&gameObject());
        label->SetParam({{ParamType::POS, pos},
                         {ParamType::SIZE, size},
                         {ParamType::WIDTH, 1200},
                         {ParamType::HEIGHT, 800},
                         {ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
                         {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                         {ParamType::EFFECT_OUT_LINE_COLOR, Color()},
                         {ParamType::EFFECT_DISTANCE, Vec2{3.0f, 3.0f}},
                         {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BOLD}});
        AddLabel(key, label);
        return label;
    };
    label1 = create("REWARD_DIALOG_LABEL_1", {12, 72}, 36);
    label2 = create("REWARD_DIALOG_LABEL_2", {80, -35}, 30);
    m_spIcon = CommonSprite::CreateObject(&gameObject());
    m_spIcon->Init(BaseSceneController::LoadResAtlas("AtlasMenuMain"), "button_icon_challenge");
    m_spIcon->transform().SetLocalPosition(ICON_POS);
    m_spIcon->transform().SetLocalScale({ICON_SCALE, ICON_SCALE, ICON_SCALE});
    AddSprite("icon", m_spIcon.get());
    SetSize(500, 300);
    SetDepth(0);
}

Routine MenuGetRewardDialog::Show(std::vector<int32_t> newCompleteChallengeIds) {
    if (newCompleteChallengeIds.empty()) co_return;
    flgSkip = false;
    m_sb.clear();
    for (int32_t id : newCompleteChallengeIds) {
        auto challenge = ServerCharengeMstData::instance().GetData(id);
        if (!challenge) continue;
        if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
        m_sb += (m_sb.empty() ? "" : ",") + std::to_string(id);
        std::optional<std::string> reward = RewardText(*challenge);
        if (flgSkip || !reward) continue;

        SoundManager::instance().PlaySe(SoundManager::SeType::GIRI2_CRAZY_APPLAUSE_1);
        auto isShowing = std::make_shared<bool>(true);
        ShowMsgDialog("チャレンジ達成！", *reward, Bind(this, [this, isShowing] {
                          Hide(HIDE_TIME);
                          *isShowing = false;
                      }));
        co_await Until([this, isShowing] { return !*isShowing || flgSkip; });
        if (flgSkip) continue;
        co_await Seconds(HIDE_TIME);
        co_await NextFrame();
    }
    if (!flgSkip) co_return;
    Hide(HIDE_TIME);
    co_await Seconds(HIDE_TIME);
}

void MenuGetRewardDialog::ShowMsgDialog(std::string_view msg1, std::string_view msg2, Action<> onClick) {
    label1->SetParam(ParamType::TEXT, msg1);
    label2->SetParam(ParamType::TEXT, msg2);
    SetClickAction(std::move(onClick));
    CommonDialog2::Show(HIDE_TIME);
}

}  // namespace game

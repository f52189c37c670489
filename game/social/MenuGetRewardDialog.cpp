/*
 * Runs through a list of met challenges and shows a message with an icon for each, waiting for a
 * click before the next. Show() is a coroutine and drives everything: it collects the ids, has the
 * reward put into words, and brings up icon and text. Beside that, ShowMsgDialog() and
 * SetAvatarSetData() can be used by themselves for a single message with a framed avatar set.
 * Icons and frame take turns: showing one switches the other off.
 */
#include "game/social/MenuGetRewardDialog.h"

#include <optional>

#include "game/core/Assets.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/social/AvatarPartIcon.h"
#include "game/social/CharengeScrollContainer.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr float HIDE_TIME = 0.3f;
constexpr Order PART_DEPTHS = 20;  // kept free for the parts of a set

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
    // Other kinds of reward have no words of their own. The empty text still counts as a reward,
    // so the challenge is announced with its heading alone.
    return std::string();
}

}  // namespace

void MenuGetRewardDialog::Init(bool) {
    CommonDialog2::Init(false);
    auto create = [&](const char* key, Vec3 pos, int32_t size) {
        CommonLabel* label = CommonLabel::Create(
            gameObject(), CommonLabel::Look{size, 1200, 800}.Outlined(WHITE, 3).Bold().At(pos));
        AddLabel(key, label);
        return label;
    };
    label1 = create("REWARD_DIALOG_LABEL_1", {12, 72}, 36);
    label2 = create("REWARD_DIALOG_LABEL_2", {80, -35}, 30);
    m_spAvatarIconBg = CommonSprite::CreateObject(&gameObject(), false);
    m_spAvatarIconBg->SetLayer(gameObject().Layer());
    m_spAvatarIconBg->Init(nullptr, "");  // a large atlas, which waits until there is a set to show
    m_spAvatarIconBg->transform().SetLocalPosition({-190, 5});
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
        // The id is noted before the tests on skipping and on the reward, so those challenges
        // count as well. Only an id without a challenge is left out: of 5, 6 and 7 with 6 unknown,
        // "5,7" remains.
        m_sb += (m_sb.empty() ? "" : ",") + std::to_string(id);
        std::optional<std::string> reward = RewardText(*challenge);
        if (flgSkip || !reward) continue;

        Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
        ShowRewardIcon(challenge);
        // Each message has its own flag, shared with its click handler, because the dialog may
        // hold the handler longer than this turn of the loop lasts.
        auto isShowing = std::make_shared<bool>(true);
        ShowMsgDialog("チャレンジ達成！", *reward, Bind(this, [this, isShowing] {
                          Hide(HIDE_TIME);
                          *isShowing = false;
                      }));
        co_await Until([this, isShowing] { return !*isShowing || flgSkip; });
        // After a skip the loop goes on only to collect the remaining ids. The open message is
        // hidden once, behind the loop.
        if (flgSkip) continue;
        // The dialog needs this long to disappear. Without the wait, the next message would be
        // shown in the middle of the hiding.
        co_await Seconds(HIDE_TIME);
        co_await NextFrame();
    }
    if (!flgSkip) co_return;
    Hide(HIDE_TIME);
    co_await Seconds(HIDE_TIME);
}

void MenuGetRewardDialog::ShowRewardIcon(const Row<ServerCharengeMstData::Data>& challenge) {
    m_spAvatarIconBg->gameObject().SetActive(false);
    // Earlier icons are only switched off and stay in the list, so the new one is the only one
    // seen.
    for (const auto& earlier : m_container) earlier->gameObject().SetActive(false);
    auto* icon = CharengeScrollContainer::CreateContainer(challenge->m_rewardType, &gameObject());
    icon->Init(nullptr, challenge, false);
    icon->ViewIconOnly();
    m_container.push_back(icon);
}

// Texts and click action are set before the dialog appears, so it never opens with those of the
// last message.
void MenuGetRewardDialog::ShowMsgDialog(std::string_view msg1, std::string_view msg2, Action<> onClick) {
    label1->SetParam(ParamType::TEXT, msg1);
    label2->SetParam(ParamType::TEXT, msg2);
    SetClickAction(std::move(onClick));
    CommonDialog2::Show(HIDE_TIME);
}

void MenuGetRewardDialog::SetAvatarSetData(Row<ServerAvatarMstData::AvatarSetData> setData) {
    if (!setData || setData->m_getType == ServerAvatarMstData::SET_GET_TYPE::FREE ||
        ServerUserAvatarData::instance().HasSetData(setData->m_id))
        return;
    // The argument is empty after the move, so everything below reads m_setData.
    m_setData = std::move(setData);
    m_spAvatarIconBg->SetImage(Assets::LoadResAtlas("AtlasCreateAvatar"), "waku_blue");
    m_spAvatarIconBg->SetImageSize(170, 170);
    const size_t count = m_setData->m_partsInfos.size();
    // Parts are only ever added and then reused. After a set of 8, one of 6 makes no new sprites,
    // and the loop below switches the last 2 off.
    while (m_spAvatarParts.size() < count) {
        CommonSprite* part = CommonSprite::CreateObject(&m_spAvatarIconBg->gameObject());
        part->SetLayer(gameObject().Layer());
        part->Init(nullptr, "");
        // SetDepthDialog() may have run long before this part existed, so the part takes its depth
        // from the base stored there.
        part->SetDepth(m_depthAvatarBase + static_cast<Order>(m_spAvatarParts.size()));
        m_spAvatarParts.push_back(part);
    }
    for (size_t i = 0; i < m_spAvatarParts.size(); ++i) {
        if (i < count) {
            ShowAvatarPartIcon(*m_spAvatarParts[i], *m_setData, static_cast<int32_t>(i), ICON_SIZE);
        } else {
            m_spAvatarParts[i]->gameObject().SetActive(false);
        }
    }
    for (const auto& icon : m_container) icon->gameObject().SetActive(false);
    m_spAvatarIconBg->gameObject().SetActive(true);
}

// The framed set lies on the card, below the texts.
Order MenuGetRewardDialog::SetDepthDialog(Order depth) {
    depth = CommonDialog2::SetDepthDialog(depth);
    if (!m_spAvatarIconBg) return depth;  // the base is still building
    m_depthAvatarBase = m_spAvatarIconBg->SetDepth(depth);
    for (size_t i = 0; i < m_spAvatarParts.size(); ++i)
        m_spAvatarParts[i]->SetDepth(m_depthAvatarBase + static_cast<Order>(i));
    // The room returned is fixed and doesn't follow the number of parts, so a larger set can come
    // later without moving what lies above. With a base of 12 the parts take 12, 13 and so on, and
    // the next free depth is 32.
    return m_depthAvatarBase + PART_DEPTHS;
}

}  // namespace game

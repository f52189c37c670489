/*
 * Builds a row for one challenge and its reward. CreateContainer picks the class by reward type;
 * Init then reads the player's progress, makes boards and labels, and in the two reward classes
 * adds the reward's name and picture before a finished row is darkened. That order matters:
 * m_complete decides what is shown, and the darkening reaches just the widgets that exist by then.
 * After Init, ViewIconOnly can strip the row down to its reward.
 */
#include "game/social/CharengeScrollContainer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/social/AvatarPartIcon.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using Effect = CommonLabel::Effect;
using RewardType = ServerCharengeMstData::RewardType;

constexpr Order ICON_ONLY_DEPTH = 1000;
constexpr float BOARD_TILT = 6.0f;  // at most, to either side
constexpr float AVATAR_PART_SCALE = 0.72f;
constexpr float AVATAR_PART_DROP = 6.4f;
// Shared by the reward's name and the progress; SetRewardName divides it.
constexpr int32_t NAME_AND_PROGRESS_WIDTH = 366;

CommonSprite* CreateSprite(GameObject* parent, std::string_view name, std::string_view picture, Vec3 pos,
                           float angle = 0.0f) {
    CommonSprite* sprite = CommonSprite::Create(*parent, "UI", picture, pos);
    sprite->gameObject().SetName(std::string(name));
    sprite->SetLayer(parent->Layer());
    sprite->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return sprite;
}

CommonLabel* CreateLabel(GameObject* parent, std::string_view name, int32_t size, Pivot pivot, Vec3 pos,
                         float angle) {
    CommonLabel* label = CommonLabel::CreateObject(parent);
    label->gameObject().SetName(std::string(name));
    label->SetLayer(parent->Layer());
    label->SetParam({{ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                     {ParamType::FONT_STYLE, TextWidget::FontStyle::ITALIC},
                     {ParamType::SIZE, size},
                     {ParamType::PIVOT, pivot},
                     {ParamType::POS, pos}});
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return label;
}

// For these types the progress value is a place, where a smaller number is better.
bool IsRanking(ServerCharengeMstData::CharengeType type) {
    using Type = ServerCharengeMstData::CharengeType;
    return type == Type::RANKING_ONLINE || type == Type::RANKING_AREA || type == Type::RANKING_PLEASURRE;
}

}  // namespace

CharengeScrollContainer* CharengeScrollContainer::CreateContainer(RewardType rType, GameObject* parent,
                                                                  bool activeFlg) {
    switch (rType) {
        case RewardType::AVATAR: return CreateObject<AvatarContainer>(parent, activeFlg);
        case RewardType::TWO_NAME: return CreateObject<TwoNameContainer>(parent, activeFlg);
        // Ends in the plain row below. With no default here, a compiler can warn when a reward
        // type is added but not handled.
        case RewardType::NONE: break;
    }
    return CreateObject<CharengeScrollContainer>(parent, activeFlg);
}

// --- Building ---

void CharengeScrollContainer::Init(ScrollView* scrollView, Challenge data, bool setCompleteColor) {
    // Set before the call below, which is virtual: the reward classes call SetColorComplete at the
    // end of their Init, and it reads the flag.
    m_setCompleteColor = setCompleteColor;
    Init(scrollView, std::move(data));
}

void CharengeScrollContainer::Init(ScrollView* scrollView, Challenge data) {
    Init(scrollView);
    m_data = std::move(data);
    // Comes before the boards and labels, since it sets m_complete, which switches the stamp, the
    // pink board and the progress on or off.
    const std::string progress = ReadProgress();
    const std::string method = ServerCharengeMstData::GetCharengeTypeInfo(m_data->m_charengeType,
                                                                          m_data->m_param1, m_data->m_param2);
    CreateBoards();
    CreateLabels(progress, method);
    gameObject().SetActive(!method.empty());
}

// A place in a ranking is met or not; all else is counted up to the goal.
std::string CharengeScrollContainer::ReadProgress() {
    const int32_t value = UserCharangeInfoSaveData::instance().GetUserProgressValue(m_data->m_id);
    const int32_t goal = m_data->m_param1;
    if (IsRanking(m_data->m_charengeType)) {
        // With a goal of 10, place 3 is met and place 11 isn't. NONE_CALC_VAL is ruled out first,
        // so that this marker can't pass for a good place.
        m_complete = value != UserCharangeInfoSaveData::NONE_CALC_VAL && value <= goal;
        return {};
    }
    // With a goal of 10, a value of 7 reads 7/10 and one of 12 reads 10/10: the text is capped,
    // the test uses the full value.
    m_complete = value >= goal;
    return Format(LABEL_TEXT_PROGRESS_FORMAT, std::min(value, goal), goal);
}

void CharengeScrollContainer::CreateBoards() {
    m_spBg->gameObject().SetName("bg");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_spBg->SetImage("user_board");
    m_spBg->transform().SetLocalPosition({-26.0f, 0.0f, SP_BG_BASE_POS.z});
    m_spCompleteBg = CreateSprite(&gameObject(), "completeBg", "user_board_pink", {20.0f, 1.2f});
    m_spCompleteBg->gameObject().SetActive(m_complete);

    // Drawn anew for each row, so the boards in a list don't all hang alike. ShowRewardBoardAlone
    // takes the tilt back.
    const float tilt = Chance().Float(-BOARD_TILT, BOARD_TILT);
    m_spRewardIconBg =
        CreateSprite(&gameObject(), "rewardIconBg", "avatar_display_board_1", {-254.0f, -8.0f}, tilt);
    m_spRewardIconBg->m_flgVertexAdjust = true;
    m_spRewardIconBg->vrt_y = 0.65f;

    m_spMethodBg = CreateSprite(&gameObject(), "methodBg", "score_board", {});
    m_spMethodBg->SetPivot(Pivot::LEFT);
    m_spMethodBg->transform().SetLocalPosition({-191.0f, -21.0f});

    // SetColorComplete knows the stamp by this name and leaves it bright; under another name it
    // would be darkened too.
    m_spComplete = CreateSprite(&gameObject(), COMPLETE_SP_OBJ_NAME, "complete_", {214.0f, 30.0f}, 2.32f);
    m_spComplete->gameObject().SetActive(m_complete);
}

void CharengeScrollContainer::CreateLabels(const std::string& progress, const std::string& method) {
    // Two labels with the same text and place make up the progress, one with an outline and one
    // with a shadow. A change to one has to be made to the other as well, as SetRewardName does
    // with the width.
    auto createProgress = [&](std::string_view name, Effect effect, Vec2 distance) {
        CommonLabel* label =
            CreateLabel(&gameObject(), name, LABEL_PROGRESS_NAME_SIZE, Pivot::RIGHT, {267.0f, 30.0f}, 2.62f);
        label->SetParam({{ParamType::WIDTH, LABEL_PROGRESS_BASE_WIDTH},
                         {ParamType::HEIGHT, 40},
                         {ParamType::SPACING_X, -2},
                         {ParamType::SPACING_Y, 0},
                         {ParamType::COLOR, Color()},
                         {ParamType::EFFECT_STYLE, effect},
                         {ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
                         {ParamType::EFFECT_DISTANCE, distance},
                         {ParamType::TEXT, progress}});
        label->textLabel->SetGradient(true, Color::Rgb(0xD1FFE9), Color::Rgb(0x8BFFF8));
        // The stamp takes this place once the challenge is done.
        label->gameObject().SetActive(!m_complete);
        return label;
    };
    m_labelProgress = createProgress("labelProgress", Effect::OUTLINE_8, {1.0f, 1.0f});
    m_labelProgress_shadow = createProgress("shadow", Effect::SHADOW, {1.0f, 4.0f});

    m_labelRewardName =
        CreateLabel(&gameObject(), "rewardName", LABEL_REWARD_NAME_SIZE, Pivot::LEFT, {-180.0f, 5.0f}, 2.92f);
    m_labelRewardName->SetParam({{ParamType::COLOR, Color::Rgb(0xD10930)},
                                 {ParamType::EFFECT_STYLE, Effect::OUTLINE_8},
                                 {ParamType::EFFECT_OUT_LINE_COLOR, Color()},
                                 {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}}});

    m_labelMethod =
        CreateLabel(&m_spMethodBg->gameObject(), "labelMethod", 24, Pivot::LEFT, {20.0f, -12.5f}, 1.93f);
    // The text starts 20 from the board's left edge, so taking 40 off the width leaves 20 on the
    // right too.
    m_labelMethod->SetParam({{ParamType::WIDTH, m_spMethodBg->width() - 40},
                             {ParamType::HEIGHT, 24},
                             {ParamType::SPACING_Y, 0},
                             {ParamType::TEXT, method}});
}

void CharengeScrollContainer::SetRewardName(std::string_view format, const std::string& name, int32_t width) {
    m_labelRewardName->SetParam(
        {{ParamType::WIDTH, width}, {ParamType::TEXT, Format(format, name.empty() ? "？？？" : name)}});
    // At 32 a character, a name of five leaves 366 - 160 = 206 for the progress, and one of ten
    // leaves 46, which is raised to 110. Utf16Length counts UTF-16 units and not bytes, so a kana
    // counts as one.
    const int32_t rest = NAME_AND_PROGRESS_WIDTH - LABEL_PROGRESS_NAME_SIZE * Utf16Length(name);
    for (const auto& label : {m_labelProgress, m_labelProgress_shadow})
        label->SetParam(ParamType::WIDTH, std::max(rest, LABEL_PROGRESS_BASE_WIDTH));
}

// --- Looks ---

void CharengeScrollContainer::SetColorComplete() {
    if (!m_complete || !m_setCompleteColor) return;
    // Each pass multiplies the colours, so a second one would leave 0.6 * 0.6 = 0.36 of the
    // brightness. An unfinished row keeps the flag.
    m_setCompleteColor = false;
    auto dim = [](Color color) {
        return Color{color.r * COMPLETE_BRIGHTNESS, color.g * COMPLETE_BRIGHTNESS,
                     color.b * COMPLETE_BRIGHTNESS, color.a};
    };
    for (Widget* widget : gameObject().GetComponentsBelow<Widget>(true))
        if (widget->gameObject().Name() != COMPLETE_SP_OBJ_NAME) widget->SetColor(dim(widget->GetColor()));
    // The outline's colour is a parameter of the label and not the widget's own colour, so the
    // loop above doesn't reach it.
    m_labelRewardName->SetParam(ParamType::EFFECT_OUT_LINE_COLOR, dim(Color()));
}

// Switches off what all rows have in common, the reward board included. The reward classes call
// this first and then bring the board back with ShowRewardBoardAlone.
void CharengeScrollContainer::BaseViewIconOnly() {
    for (const auto& sprite : {m_spBg, m_spCompleteBg, m_spRewardIconBg, m_spMethodBg, m_spComplete})
        sprite->gameObject().SetActive(false);
    for (const auto& label : {m_labelProgress, m_labelProgress_shadow, m_labelRewardName, m_labelMethod})
        label->gameObject().SetActive(false);
    SetHitEnable(false);
    SetDepth(ICON_ONLY_DEPTH);
}

void CharengeScrollContainer::ShowRewardBoardAlone() {
    // The avatar parts hang on this board, so they come back, move and grow with it.
    m_spRewardIconBg->gameObject().SetActive(true);
    m_spRewardIconBg->transform().SetLocalPosition(ICON_ONLY_POS);
    m_spRewardIconBg->transform().SetLocalAngles({});
    m_spRewardIconBg->transform().SetLocalScale(Scale(ICON_ONLY_SCALE));
}

Order CharengeScrollContainer::SetDepthBgSp(Order depth) {
    return SetDepths(depth, m_spBg, m_spCompleteBg, m_spMethodBg, m_spRewardIconBg);
}
Order CharengeScrollContainer::SetDepthLabel(Order depth) {
    return SetDepths(depth, m_labelProgress_shadow, m_labelProgress, m_labelMethod, m_labelRewardName);
}
Order CharengeScrollContainer::SetDepthButtonSp(Order depth) { return m_spComplete->SetDepth(depth); }

// --- Rewards ---

void CharengeScrollContainer::AvatarContainer::Init(ScrollView* scrollView, Challenge data) {
    CharengeScrollContainer::Init(scrollView, std::move(data));
    const auto set = ServerAvatarMstData::instance().GetAvatarSetDataFromId(m_data->m_rewardId);
    // Leaves before any part is made, so m_spAvatarParts stays empty and SetDepthSp returns the
    // depth it got.
    if (!set) return gameObject().SetActive(false);
    SetRewardName(REWARD_NAME_FORMAT, set->m_setName, 336);
    for (int32_t i = 0; i < static_cast<int32_t>(set->m_partsInfos.size()); ++i) {
        CommonSprite* part = CreateSprite(&m_spRewardIconBg->gameObject(), "part", "", {});
        // ICON_SIZE equals the 110 of the table's square, so the table's places are used unscaled.
        ShowAvatarPartIcon(*part, *set, i, ICON_SIZE);
        Transform& at = part->transform();
        // Has to follow ShowAvatarPartIcon, which sets place and scale outright. The scale is
        // multiplied to keep the part's side: a mirrored one goes from -1 to -0.72 across.
        at.SetLocalPosition(at.LocalPosition() - Vec3{0.0f, AVATAR_PART_DROP});
        at.SetLocalScale(at.LocalScale() * AVATAR_PART_SCALE);
        m_spAvatarParts.push_back(part);
    }
    SetColorComplete();
}

Order CharengeScrollContainer::AvatarContainer::SetDepthSp(Order depth) {
    for (const auto& part : m_spAvatarParts) depth = part->SetDepth(depth);
    return depth;
}

void CharengeScrollContainer::AvatarContainer::BaseViewIconOnly() {
    CharengeScrollContainer::BaseViewIconOnly();
    ShowRewardBoardAlone();
}

void CharengeScrollContainer::TwoNameContainer::Init(ScrollView* scrollView, Challenge data) {
    CharengeScrollContainer::Init(scrollView, std::move(data));
    m_spRewardIconBg->gameObject().SetActive(false);
    // Made before the word is looked up, because SetDepthSp uses m_spIcon even on a row that is
    // switched off for want of a word.
    m_spIcon = CreateSprite(&gameObject(), "two_name_icon", "futatuna_icon", {});
    m_spIcon->SetPivot(Pivot::BOTTOM);
    m_spIcon->transform().SetLocalPosition({-254.4f, -60.0f});
    const auto word = ServerTwoNameMstData::instance().GetData(m_data->m_rewardId);
    if (!word) return gameObject().SetActive(false);
    SetRewardName(REWARD_NAME_FORMAT, word->m_text, 312);
    SetColorComplete();
}

Order CharengeScrollContainer::TwoNameContainer::SetDepthSp(Order depth) { return m_spIcon->SetDepth(depth); }

void CharengeScrollContainer::TwoNameContainer::BaseViewIconOnly() {
    CharengeScrollContainer::BaseViewIconOnly();
    // Init switched the board off for this class; here it comes back to go with the icon.
    ShowRewardBoardAlone();
    // The icon hangs on the row and not on the board, so it needs a place and scale of its own.
    m_spIcon->transform().SetLocalPosition({-153.5f, -89.6f});
    m_spIcon->transform().SetLocalAngles({});
    m_spIcon->transform().SetLocalScale({0.81f, 0.81f, 0.81f});
}

}  // namespace game

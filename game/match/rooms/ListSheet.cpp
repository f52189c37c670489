/*
 * Shows a titled row with one text out of a list, which two arrows step through in a circle. Init
 * builds the plate, labels and arrows and ends by showing the start value. A press on an arrow
 * runs MoveListIndex, which wraps the index and hands it to SetSelectIndex; that stores it and has
 * SetListVal write the text. ListMsgSheet adds a line of explanation to the same row.
 */
#include "game/match/rooms/ListSheet.h"

#include <algorithm>

#include "engine/widget/PressScale.h"
#include "game/core/Chance.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;
using Effect = CommonLabel::Effect;
using FontType = CommonLabel::FontType;

constexpr Vec3 VALUE_POS{150.0f, 0.0f};
constexpr Vec3 TITLE_POS{-200.0f, 0.0f};
constexpr float ARROW_DISTANCE = 175.0f;  // from the value's middle
constexpr float ARROW_TIME = 0.05f;

constexpr auto LABEL_PARAM_TITLE = CommonLabel::Look{35, 210, 35, WHITE}.Outlined(BLACK, 3).Heavy().Spaced(0);
constexpr auto LABEL_PARAM_VALUE = CommonLabel::Look{32, 320, 32}.Heavy().Spaced(0);
constexpr auto LABEL_MSG_PARAM = CommonLabel::Look{24, 700, 54, WHITE}
                                     .Outlined(Color{0.0f, 0.4854903f, 0.5849056f}, 2)
                                     .Bold()
                                     .Pinned(Pivot::TOP)
                                     .At({0.0f, -60.0f});

}  // namespace

void ListSheet::Init(std::string_view title, Texts vals, int32_t index, int32_t selectIndex) {
    const bool isOdd = selectIndex % 2 != 0;
    m_vals = std::move(vals);
    // An index outside the list is pulled to its nearest end: with three texts 5 becomes 2. The
    // inner max keeps the upper bound at 0 for an empty list, since std::clamp needs a lower bound
    // that isn't above the upper one.
    m_index = std::clamp(index, 0, std::max(static_cast<int32_t>(m_vals.size()) - 1, 0));
    m_spValueBg = CommonSprite::Create(gameObject(), "UI", "settei_base_1", VALUE_POS);
    if (isOdd) m_spValueBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);

    m_labelTitle = CommonLabel::Create(gameObject(), LABEL_PARAM_TITLE, title);
    m_labelTitle->transform().SetLocalPosition(TITLE_POS);
    const float tilt = Chance().Float(1.0f, 3.0f);
    m_labelTitle->transform().SetLocalAngles({0.0f, 0.0f, isOdd ? -tilt : tilt});
    m_labelValue = CommonLabel::Create(m_spValueBg->gameObject(), LABEL_PARAM_VALUE);

    m_buttonArrowL = CreateArrow(VALUE_POS.x - ARROW_DISTANCE, -1);
    m_buttonArrowR = CreateArrow(VALUE_POS.x + ARROW_DISTANCE, 1);
    // Both arrows use the same picture, so the right one is mirrored. The mirroring sits on the
    // arrow itself, while a press scales its m_spBg, so the two don't disturb each other.
    m_buttonArrowR->transform().SetLocalScale({-1.0f, 1.0f, 1.0f});
    SetListVal();
}

ListSheet::ArrowButton* ListSheet::CreateArrow(float x, int32_t step) {
    auto* arrow = CommonButtonBase::CreateObject<ArrowButton>(&gameObject());
    arrow->Init();
    arrow->transform().SetLocalPosition({x, 0.0f});
    arrow->SetClickAction(Bind(this, [this, step] { MoveListIndex(step); }));
    return arrow;
}

Order ListSheet::SetDepth(Order depth) {
    return SetDepths(depth, m_spValueBg, m_buttonArrowL, m_buttonArrowR, m_labelValue, m_labelTitle);
}

void ListSheet::SetHitEnable(bool enabled) {
    for (const Ref<ArrowButton>& arrow : {m_buttonArrowL, m_buttonArrowR})
        arrow->SetClickActionEnable(enabled);
}

void ListSheet::SetSelectIndex(int32_t index) {
    m_index = index;
    SetListVal();
}

void ListSheet::ViewOnly() {
    for (const Ref<ArrowButton>& arrow : {m_buttonArrowL, m_buttonArrowR})
        arrow->gameObject().SetActive(false);
}

void ListSheet::MoveListIndex(int32_t step) {
    const auto count = static_cast<int32_t>(m_vals.size());
    // Adding count keeps a step to the left from going negative: at index 0 of three texts, (0 - 1
    // + 3) % 3 gives 2. The check keeps an empty list from dividing by zero.
    if (count > 0) SetSelectIndex((m_index + step + count) % count);
}

void ListSheet::SetListVal() {
    const auto index = static_cast<size_t>(m_index);
    // An index outside the list shows as no text; a negative one turns into a huge size_t and
    // fails the same test.
    m_labelValue->SetParam(LabelParam::TEXT, index < m_vals.size() ? m_vals[index] : std::string());
}

void ListSheet::ArrowButton::Init() {
    CommonButtonBase::Init();
    m_waitHitContinueSeconds = ARROW_TIME;
    SetBgImage(SP_ARROW_NAME_1);
    auto* scale = m_spBg->gameObject().AddComponent<PressScale>();
    scale->pressed = {0.9f, 0.9f, 0.9f};
    scale->duration = ARROW_TIME;
}

void ListSheet::ArrowButton::OnButtonRelease(GameObject*) {
    MyTween::Add(&m_spBg->gameObject(), ARROW_TIME)->Scale({1.0f, 1.0f, 1.0f}, &MyTween::EaseSineInOut);
}

void ListMsgSheet::Init(std::string_view title, std::string_view msg, Texts vals, int32_t index,
                        int32_t selectIndex) {
    // Picks the four-argument Init of ListSheet, which the using line in the class keeps visible
    // beside this one.
    Init(title, std::move(vals), index, selectIndex);
    m_labelMsg = CommonLabel::Create(gameObject(), LABEL_MSG_PARAM, msg);
}

Order ListMsgSheet::SetDepth(Order depth) { return SetDepths(ListSheet::SetDepth(depth), m_labelMsg); }

void ListMsgSheet::ChangeMsg(std::string_view msg) { m_labelMsg->SetParam(LabelParam::TEXT, msg); }

}  // namespace game

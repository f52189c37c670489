/*
 * Builds the boards of the options' list and turns taps on them into the actions of the base
 * class. The Init() of each kind of row runs the base one first, for the background, the title and
 * the id, then adds its own parts and calls SetDepth(0) last, when all of them exist. A switch or
 * a selection stores its new state and redraws itself before it calls its action, while a plain
 * button just passes on its id. The actions are called untested, so they have to be set before the
 * row can be tapped.
 */
#include "game/options/OptionScrollContainers.h"

#include <algorithm>

#include "engine/widget/PressScale.h"
#include "game/core/Chance.h"
#include "game/ui/SetDepths.h"
#include "game/user/profile/OptionButtonBase.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr float TEXT_DROP = -3.0f;  // letters look centred a little lower
constexpr int32_t SWITCH_WIDTH = 160, SWITCH_HEIGHT = 60;
constexpr float ARROW_REPEAT_TIME = 0.05f;
constexpr float PRESS_TIME = 0.05f;
constexpr Vec3 NORMAL{1.0f, 1.0f, 1.0f}, PRESSED{0.9f, 0.9f, 0.9f};

}  // namespace

// --- All rows ---

void OptionScrollBaseContainer::Init(OptionId optionId, std::string_view title, int32_t index) {
    m_index = index;
    Init(nullptr);
    m_optionId = optionId;
    m_spBg->SetImage("setting_base");
    // The board is 115 - 15 = 100 high, while the row still reports 115, which leaves the gap to
    // the next one.
    m_spBg->SetImageSize(width(), height() - SP_BG_HEIGHT_MARGIN);
    m_labelTitle = CommonLabel::Create(gameObject(), LAVEL_TITLE_PARAM, title);
    // GetTitlePos() is virtual, so the kind of row decides: the middle by default, or the left
    // where controls need the room.
    m_labelTitle->SetParam(ParamType::POS, GetTitlePos() + Vec3{0.0f, TEXT_DROP});
}

// Turns the title by 2 to 4 degrees, to one side in even rows and to the other in odd ones. A draw
// of 25 gives 2.5, so row 3 gets -2.5.
void OptionScrollBaseContainer::TiltTitle() {
    float angle = static_cast<float>(Chance().Int(20, 40)) * 0.1f;
    m_labelTitle->transform().SetLocalAngles({0.0f, 0.0f, m_index % 2 == 0 ? angle : -angle});
}

Order OptionScrollBaseContainer::SetDepthLabel(Order depth) { return m_labelTitle->SetDepth(depth); }

void OptionScrollTitlleOnlyContainer::Init(OptionId optionId, std::string_view title, int32_t index) {
    OptionScrollBaseContainer::Init(optionId, title, index);
    // The look from the base is only 160 wide, too narrow for a whole line; 660 nearly fills the
    // board's 680.
    m_labelTitle->SetParam({{ParamType::SIZE, 38}, {ParamType::HEIGHT, 38}, {ParamType::WIDTH, 660}});
    SetDepth(0);
}

// --- Buttons ---

void OptionScrollOneButtonContainer::CreateButton(std::string_view text, Vec3 pos) {
    m_button = CommonButtonBase::CreateObject<OptionButtonBase>(&gameObject());
    m_button->Init(m_index);
    m_button->SetText(text, FONT_SIZE, 0, TEXT_DROP);
    m_button->transform().SetLocalPosition(pos);
    // m_onExec is looked up at the tap and not copied here, which is why the owner may set it
    // after Init().
    m_button->SetClickAction(Bind(this, [this] { m_onExec(m_optionId); }));
}

void OptionScrollOneButtonContainer::Init(OptionId optionId, std::string_view title, int32_t index) {
    OptionScrollBaseContainer::Init(optionId, title, index);
    // Hidden and not left out, because SetDepthLabel() of the base uses the label in every row.
    m_labelTitle->gameObject().SetActive(false);
    CreateButton(title, {});
    SetDepth(0);
}

void OptionScrollOneButtonContainer::SetHitEnable(bool enabled) {
    OptionScrollBaseContainer::SetHitEnable(enabled);
    m_button->SetClickActionEnable(enabled);
}

Order OptionScrollOneButtonContainer::SetDepthButtonSp(Order depth) { return m_button->SetDepth(depth); }

void OptionScrollExecContainer::Init(OptionId optionId, std::string_view title, int32_t index,
                                     std::string_view buttonText) {
    // Calls the base of all rows and skips the parent's Init(), which would hide the title and put
    // it on the button.
    OptionScrollBaseContainer::Init(optionId, title, index);
    TiltTitle();
    CreateButton(buttonText, {100.0f, 0.0f});
    SetDepth(0);
}

// --- Values ---

void OptionScrollSelectContainer::ArrowButton::Init() {
    CommonButtonBase::Init();
    m_waitHitContinueSeconds = ARROW_REPEAT_TIME;
    SetBgImage(SP_ARROW_NAME_1);
    m_spBg->gameObject().AddComponent<DragScroll>();
    auto* scale = m_spBg->gameObject().AddComponent<PressScale>();
    scale->pressed = PRESSED;
    scale->duration = PRESS_TIME;
}

// Goes back to full size in the same time that the press is given.
void OptionScrollSelectContainer::ArrowButton::OnButtonRelease(GameObject*) {
    MyTween::Add(&m_spBg->gameObject(), PRESS_TIME)->Scale(NORMAL, &MyTween::EaseSineInOut);
}

void OptionScrollSelectContainer::Init(OptionId optionId, std::string_view title, int32_t index,
                                       std::vector<std::string> labels, int32_t select, bool canLoop) {
    OptionScrollBaseContainer::Init(optionId, title, index);
    TiltTitle();
    m_labelList = std::move(labels);
    // A stored value past the end is pulled in: with 5 labels, 9 becomes 4. The list mustn't be
    // empty, as std::clamp would get an upper bound of -1, below its lower one.
    m_indexSelect = std::clamp(select, 0, static_cast<int32_t>(m_labelList.size()) - 1);
    m_canLoop = canLoop;
    m_spValueBg = CommonSprite::Create(gameObject(), "UI", "option_board", {120.0f, 0.0f});
    // Every other board is mirrored, so the same picture doesn't repeat down the list.
    if (index % 2 == 0) m_spValueBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_labelValue = CommonLabel::Create(m_spValueBg->gameObject(), LAVEL_TITLE_PARAM);
    m_labelValue->SetParam(ParamType::POS, Vec3{0.0f, TEXT_DROP});
    m_buttonArrowL = CreateArrow({-10.0f, 0.0f}, true);
    m_buttonArrowR = CreateArrow({240.0f, 0.0f}, false);
    // Comes after the arrows and the label, as it changes all three.
    SetValue();
    SetDepth(0);
}

OptionScrollSelectContainer::ArrowButton* OptionScrollSelectContainer::CreateArrow(Vec3 pos, bool left) {
    auto* arrow = CommonButtonBase::CreateObject<ArrowButton>(&gameObject());
    arrow->gameObject().SetName(left ? "ArrowL" : "ArrowR");
    arrow->Init();
    // One picture serves both sides; it is mirrored for the right.
    if (!left) arrow->m_spBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    arrow->transform().SetLocalPosition(pos);
    arrow->SetClickAction(Bind(this, [this, left] { OnAction(left); }));
    return arrow;
}

void OptionScrollSelectContainer::OnAction(bool left) {
    const auto count = static_cast<int32_t>(m_labelList.size());
    const int32_t next = m_indexSelect + (left ? -1 : 1);
    // Adding the count keeps the remainder from going negative. With 5 labels, left from 0 gives
    // (-1 + 5) % 5 = 4, and right from 4 gives 5 % 5 = 0 once the count is taken out. Without
    // looping both stay at their end.
    m_indexSelect = m_canLoop ? (next + count) % count : std::clamp(next, 0, count - 1);
    SetValue();
    m_onSelect(m_optionId, m_indexSelect);
}

// Hides an arrow that would lead nowhere. With 5 labels and no looping, the left one is gone at 0
// and the right one at 4.
void OptionScrollSelectContainer::SetValue() {
    const auto last = static_cast<int32_t>(m_labelList.size()) - 1;
    m_buttonArrowL->gameObject().SetActive(m_canLoop || m_indexSelect > 0);
    m_buttonArrowR->gameObject().SetActive(m_canLoop || m_indexSelect < last);
    m_labelValue->SetParam(ParamType::TEXT, m_labelList[static_cast<size_t>(m_indexSelect)]);
}

void OptionScrollSelectContainer::SetHitEnable(bool enabled) {
    OptionScrollBaseContainer::SetHitEnable(enabled);
    m_buttonArrowL->SetClickActionEnable(enabled);
    m_buttonArrowR->SetClickActionEnable(enabled);
}

Order OptionScrollSelectContainer::SetDepthSp(Order depth) { return m_spValueBg->SetDepth(depth); }
Order OptionScrollSelectContainer::SetDepthLabel(Order depth) {
    return SetDepths(depth, m_labelTitle, m_labelValue);
}
Order OptionScrollSelectContainer::SetDepthButtonSp(Order depth) {
    return SetDepths(depth, m_buttonArrowL, m_buttonArrowR);
}

// --- Switches ---

void OptionScrollSwitchContainer::ButtonSwitch::OnButtonRelease(GameObject* go) {
    Ver2::OnButtonRelease(go);
    SetColor(true);
}

void OptionScrollSwitchContainer::ButtonSwitch::SetColor(bool gray) {
    Ver2::SetColor(gray);
    transform().SetLocalScale(gray ? PRESSED : NORMAL);
    transform().SetLocalAngles({0.0f, 0.0f, gray ? 3.0f : -9.0f});
}

void OptionScrollSwitchContainer::Init(OptionId optionId, std::string_view title, int32_t index,
                                       std::string_view textOn, std::string_view textOff, bool on) {
    OptionScrollBaseContainer::Init(optionId, title, index);
    TiltTitle();
    // Set before SetSwitchButton(), which derives the look of both buttons from it.
    m_on = on;
    m_buttonOn = CreateButton(textOn, {25.0f, 0.0f}, true);
    m_buttonOff = CreateButton(textOff, {200.0f, 0.0f}, false);
    SetSwitchButton();
    SetDepth(0);
}

OptionScrollSwitchContainer::ButtonSwitch* OptionScrollSwitchContainer::CreateButton(std::string_view text,
                                                                                     Vec3 pos, bool on) {
    auto* button = CommonButtonBase::CreateObject<ButtonSwitch>(&gameObject());
    button->gameObject().SetName(on ? "ButtonOn" : "ButtonOff");
    button->Init(true);
    button->SetSize(SWITCH_WIDTH, SWITCH_HEIGHT);
    button->SetText(text, FONT_SIZE, 0, 0);
    button->transform().SetLocalPosition(pos);
    // Each button carries the value it stands for, so a tap sets a state and doesn't flip one.
    button->SetClickAction(Bind(this, [this, on] { OnAction(on); }));
    return button;
}

// The state is stored before the action is called, so whoever asks IsOn() from there gets the new
// value.
void OptionScrollSwitchContainer::OnAction(bool on) {
    m_on = on;
    SetSwitchButton();
    m_onSwitch(m_optionId, on);
}

void OptionScrollSwitchContainer::Switch() {
    m_on = !m_on;
    SetSwitchButton();
}

// While on, ON is coloured and dead and OFF is gray and can be tapped; while off, the reverse.
// With m_isHitEnabled false neither can be tapped, but the colours still show the state.
void OptionScrollSwitchContainer::SetSwitchButton() {
    m_buttonOn->SetGray(!m_on);
    m_buttonOff->SetGray(m_on);
    m_buttonOn->SetClickActionEnable(m_isHitEnabled && !m_on);
    m_buttonOff->SetClickActionEnable(m_isHitEnabled && m_on);
}

void OptionScrollSwitchContainer::SetButtonSeType(SeType seType) {
    m_buttonOn->SetSeType(seType);
    m_buttonOff->SetSeType(seType);
}

void OptionScrollSwitchContainer::SetHitEnable(bool enabled) {
    OptionScrollBaseContainer::SetHitEnable(enabled);
    // Remembered, since SetSwitchButton() works out anew what can be tapped at each change.
    // Enabling both buttons directly would make the chosen one answer, too.
    m_isHitEnabled = enabled;
    SetSwitchButton();
}

Order OptionScrollSwitchContainer::SetDepthButtonSp(Order depth) {
    return SetDepths(depth, m_buttonOn, m_buttonOff);
}

}  // namespace game

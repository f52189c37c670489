/*
 * Shows a text through a TextWidget, which CreateObject adds before Init because the setters use
 * textLabel unchecked. AutoMessage starts the coroutine TypeMessage, which shows ever longer
 * beginnings of the text, while AutoMessageData keeps the time and the count. Whether typing
 * reaches its end, is stopped, gives way to a new message or is switched off, it finishes in
 * StopAutoMessageCorution, which puts the whole text back and calls the callback.
 */
#include "game/ui/CommonLabel.h"

#include <utility>

#include "engine/kernel/Members.h"
#include "engine/text/MarkUp.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

// In the order of FontType, whose value is the index: MPLUS_P_BLACK is 2 and picks "Mplus1-Black".
constexpr std::string_view FONTS[] = {"Mplus1-Medium", "Mplus1Code-Medium", "Mplus1-Black", "Mplus1-Bold"};

}  // namespace

CommonLabel* CommonLabel::CreateObject(GameObject* parent, bool activeFlg) {
    auto* label = Util::CreateObject<CommonLabel>(parent, "CommonLabel", activeFlg);
    label->textLabel = label->gameObject().AddComponent<TextWidget>();
    if (parent) label->transform().SetLocalAngles(parent->transform().LocalAngles());
    label->Init();
    return label;
}

CommonLabel* CommonLabel::Create(GameObject& parent, const Look& look, std::string_view text) {
    CommonLabel* label = CreateObject(&parent);
    label->SetLook(look);
    if (!text.empty()) label->SetParam(ParamType::TEXT, text);
    return label;
}

void CommonLabel::Init() {
    SetLook({});
    // SetLook leaves these three alone, so they are reset here.
    SetParam({{ParamType::TEXT, ""}, {ParamType::DEPTH, 0}, {ParamType::COLLIDER_AUTO_ADJUST, false}});
}

void CommonLabel::SetLook(const Look& look) {
    TextWidget& text = *textLabel;
    // Before the position, since a new pivot moves the label.
    text.SetPivot(look.pivot);
    transform().SetLocalPosition(look.position);
    SetFontType(look.font);
    text.SetFontStyle(look.style);
    text.SetFontSize(look.size);
    text.SetSpacing(look.spacingX, look.spacingY);
    text.SetMaxLines(look.maxLines);
    text.SetVertical(look.isVertical);
    text.SetSize(look.width, look.height);
    text.SetOverflow(look.overflow);
    text.SetColor(look.color);
    text.SetEffect(look.effect);
    text.SetEffectColor(look.effectColor);
    text.SetEffectDistance({look.effectWidth, look.effectWidth});
}

void CommonLabel::SetParam(ParamType type, ParamValue val) {
    TextWidget& text = *textLabel;
    switch (type) {
        case ParamType::TEXT: text.SetText(std::string(val.As<std::string_view>())); break;
        case ParamType::POS: transform().SetLocalPosition(val.As<Vec3>()); break;
        case ParamType::PIVOT: text.SetPivot(val.As<Pivot>()); break;
        case ParamType::DEPTH: text.SetDepth(val.As<Order>()); break;
        case ParamType::SIZE: text.SetFontSize(val.As<int>()); break;
        case ParamType::WIDTH: text.SetWidth(val.As<int>()); break;
        case ParamType::HEIGHT: text.SetHeight(val.As<int>()); break;
        case ParamType::COLOR: text.SetColor(val.As<Color>()); break;
        case ParamType::EFFECT_STYLE: text.SetEffect(val.As<Effect>()); break;
        case ParamType::EFFECT_OUT_LINE_COLOR: text.SetEffectColor(val.As<Color>()); break;
        case ParamType::EFFECT_DISTANCE: text.SetEffectDistance(val.As<Vec2>()); break;
        case ParamType::COLLIDER_AUTO_ADJUST: text.SetAutoHitBox(val.As<bool>()); break;
        // The widget takes both spacings at once, so the other one is read back and passed along.
        case ParamType::SPACING_X: text.SetSpacing(val.As<int>(), text.SpacingY()); break;
        case ParamType::SPACING_Y: text.SetSpacing(text.SpacingX(), val.As<int>()); break;
        case ParamType::FONT_TYPE: SetFontType(val.As<FontType>()); break;
        case ParamType::MAX_LINE_COUNT: text.SetMaxLines(val.As<int>()); break;
        case ParamType::VERTICAL_WRITE: text.SetVertical(val.As<bool>()); break;
        case ParamType::FONT_STYLE: text.SetFontStyle(val.As<TextWidget::FontStyle>()); break;
        case ParamType::OVER_FLOW: text.SetOverflow(val.As<Overflow>()); break;
    }
}

void CommonLabel::SetParam(std::span<const Param> dicParam) {
    for (const Param& param : dicParam) SetParam(param.type, param.val);
}

void CommonLabel::SetFontType(FontType fontType) {
    auto place = static_cast<size_t>(fontType);
    // An unknown value keeps the present font. A negative one turns into a huge size_t, so this
    // one comparison catches it, too.
    if (place < std::size(FONTS)) textLabel->SetFont(FONTS[place]);
}

Order CommonLabel::SetDepth(Order depth) {
    textLabel->SetDepth(depth);
    return depth + 1;
}

MyTween* CommonLabel::Fade(float alpha, float duration, float delay, MyTween::Easing easing,
                           MyTween::Loop loop) {
    // Asks for the label's own switch, not its parents'. Whoever chains calls on the result has to
    // expect null.
    if (!gameObject().ActiveSelf()) return nullptr;
    return MyTween::Add(&textLabel->gameObject(), duration, delay, loop)
        ->FadeUIWidget(alpha, std::move(easing));
}

void CommonLabel::SetAlpha(float alpha) {
    textLabel->SetAlpha(alpha);
    ClearMyTween();
}

void CommonLabel::ClearMyTween() { Util::ClearMyTween(&gameObject()); }

void CommonLabel::AutoMessageData::Start() { m_swAuto = Time::Real(); }

void CommonLabel::AutoMessageData::Update() {
    // The clock's readings are sums of steps, so that the last digits don't count.
    if (End() || Time::Real() - m_swAuto + 1e-6 < static_cast<double>(oneCharTime)) return;
    ++index;
    // Counts from now, not from when the character was due, so lost time isn't made up: at 0.025 s
    // a character, a frame of 0.1 s still brings one, not four.
    m_swAuto = Time::Real();
}

std::string CommonLabel::AutoMessageData::GetMessage() const { return VisibleBeginning(msg, index); }
bool CommonLabel::AutoMessageData::End() const { return index >= VisibleLength(msg); }

void CommonLabel::AutoMessage(float oneCharTime, Action<> onFinish, std::vector<SeType> listSe) {
    // Comes before the text is read below: the stop puts a half-typed text back in full, and its
    // callback may set another.
    StopAutoMessageCorution();
    m_autoMessageData = std::make_shared<AutoMessageData>();
    m_autoMessageData->msg = textLabel->Text();
    m_autoMessageData->oneCharTime = oneCharTime;
    if (!gameObject().IsActive()) return;
    m_onFinishAutoMessage = std::move(onFinish);
    // Set before the routine starts, because an empty text takes it straight to
    // StopAutoMessageCorution, which does nothing without this flag.
    m_isTyping = true;
    StartRoutine(TypeMessage(std::move(listSe)));
}

// The bytes at which the whole text goes on in the next line by itself.
static std::vector<size_t> SoftBreaks(const TextWidget& label) {
    const std::string& text = label.Text();
    std::vector<size_t> breaks;
    // Works on the layout of the whole text, so the label must still hold all of it. A new height
    // between two characters means a new line; breaks that the text brings itself are left out. If
    // "ab cd" wraps before the "c", the result is 3.
    float line = label.PlaceOf(0).y;
    for (int shown = 1; shown < VisibleLength(text); ++shown) {
        const std::string before = VisibleBeginning(text, shown);
        if (text[before.size()] == ' ') continue;  // it ends its line, wherever it has no room
        if (std::exchange(line, label.PlaceOf(shown).y) == line) continue;
        if (!before.ends_with('\n') && text[before.size()] != '\n') breaks.push_back(before.size());
    }
    return breaks;
}

// A word begins on the line on which it will stand.
Routine CommonLabel::TypeMessage(std::vector<SeType> listSe) {
    std::shared_ptr<AutoMessageData> message = m_autoMessageData;
    // Has to be worked out before the next line empties the label.
    const std::vector<size_t> breaks = SoftBreaks(*textLabel);
    textLabel->SetText({});
    message->Start();
    while (!message->End()) {
        message->Update();
        std::string shown = message->GetMessage();
        // From the back, because a break put in where no space stands makes the text longer and
        // would shift the places after it. With a break at 3, "ab c" becomes "ab\nc", while "ab "
        // is still too short and stays.
        for (auto at = breaks.rbegin(); at != breaks.rend(); ++at) {
            if (*at >= shown.size()) continue;
            const size_t spaces = shown[*at - 1] == ' ' ? 1 : 0;  // it ends the line
            shown.replace(*at - spaces, spaces, "\n");
        }
        // Frames in which no character was due neither set the text nor play a sound.
        if (shown != textLabel->Text()) {
            textLabel->SetText(shown);
            if (!listSe.empty()) {
                int32_t sound = Chance().Int(0, static_cast<int32_t>(listSe.size()));
                Sound(listSe[static_cast<size_t>(sound)]);
            }
        }
        co_await NextFrame();
        // Compares the message rather than asking m_isTyping, which a new message would have set
        // to true again.
        if (m_autoMessageData != message) co_return;  // stopped, or another text types itself
    }
    StopAutoMessageCorution();
}

// The callback comes last: it may set the next text, or free the label.
void CommonLabel::StopAutoMessageCorution() {
    if (!m_isTyping) return;
    m_isTyping = false;
    // The original text, without the breaks that TypeMessage put in.
    textLabel->SetText(m_autoMessageData->msg);
    m_autoMessageData = nullptr;
    // Taken out of the member first, so that a callback which starts the next AutoMessage doesn't
    // have its new onFinish overwritten.
    Action<> finish = std::exchange(m_onFinishAutoMessage, {});
    finish();
}

void CommonLabel::OnDisabled() {
    // Before the stop, which would otherwise call it while the object is going away.
    if (gameObject().IsLeaving()) m_onFinishAutoMessage.Clear();
    StopAutoMessageCorution();
}

void CommonLabel::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("textLabel", &CommonLabel::textLabel);
}

}  // namespace game

// A text on the screen. Its style is a table of keyed parameters, which apply in their order: a PIVOT that
// changes the pivot moves the label so that its rectangle stays, so it belongs before POS.
//
//     static constexpr CommonLabel::Param TITLE_PARAM[] = {
//         {CommonLabel::ParamType::SIZE, 38},
//         {CommonLabel::ParamType::COLOR, Color{1, 1, 1}},
//     };
//     CommonLabel* title = CommonLabel::Create(gameObject(), TITLE_PARAM, "対戦");
#pragma once
#include <initializer_list>
#include <span>
#include <string>
#include <vector>

#include "engine/widget/TextWidget.h"
#include "game/core/MyTween.h"
#include "game/sound/SoundTable.h"
#include "game/ui/ParamValue.h"

namespace game {

class CommonLabel : public Component {
public:
    ENUM(FontType, PROPORTIONAL = 0, MONOSPACED = 1, MPLUS_P_BLACK = 2, MPLUS_P_BOLD = 3);
    enum class ParamType {
        TEXT,                   // with [RRGGBB] and [-] round coloured parts
        POS,                    // Vec3
        PIVOT,                  // Pivot
        DEPTH,                  // int
        SIZE,                   // int: of the font
        WIDTH,                  // int
        HEIGHT,                 // int
        COLOR,                  // Color
        EFFECT_STYLE,           // TextWidget::Effect
        EFFECT_OUT_LINE_COLOR,  // Color: of a shadow, too
        EFFECT_DISTANCE,        // Vec2
        COLLIDER_AUTO_ADJUST,   // bool: a hit box of the object follows the size
        SPACING_X,              // int
        SPACING_Y,              // int
        FONT_TYPE,              // FontType
        MAX_LINE_COUNT,         // int: 0 is any number
        VERTICAL_WRITE,         // bool: for labels that stand turned by a quarter
        FONT_STYLE,             // TextWidget::FontStyle
        OVER_FLOW,              // Overflow
    };
    struct Param {
        ParamType type;
        ParamValue val;
    };
    using Effect = TextWidget::Effect;

    static constexpr int32_t DEFAULT_SIZE = 32;
    static constexpr int32_t MINI_SIZE = 24;
    static constexpr int32_t DEFAULT_SPACING_Y = 3;
    static constexpr Param DEFAULT_PARAM[] = {
        {ParamType::TEXT, ""},
        {ParamType::POS, Vec3()},
        {ParamType::PIVOT, Pivot::CENTER},
        {ParamType::DEPTH, 0},
        {ParamType::SIZE, DEFAULT_SIZE},
        {ParamType::WIDTH, 200},
        {ParamType::HEIGHT, 35},
        {ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
        {ParamType::EFFECT_STYLE, Effect::NONE},
        {ParamType::EFFECT_OUT_LINE_COLOR, Color{1.0f, 1.0f, 1.0f}},
        {ParamType::EFFECT_DISTANCE, Vec2{1.0f, 1.0f}},
        {ParamType::COLLIDER_AUTO_ADJUST, false},
        {ParamType::SPACING_X, 0},
        {ParamType::SPACING_Y, DEFAULT_SPACING_Y},
        {ParamType::FONT_TYPE, FontType::PROPORTIONAL},
        {ParamType::VERTICAL_WRITE, false},
        {ParamType::FONT_STYLE, TextWidget::FontStyle::NORMAL},
        {ParamType::OVER_FLOW, Overflow::SHRINK_CONTENT},
    };

    // Looks as after Init(), turned like its parent.
    static CommonLabel* CreateObject(GameObject* parent, bool activeFlg = true);
    static CommonLabel* Create(GameObject& parent, std::span<const Param> look, std::string_view text = {});
    static CommonLabel* Create(GameObject& parent, std::initializer_list<Param> look,
                               std::string_view text = {}) {
        return Create(parent, std::span(look), text);
    }
    void Init() { SetParam(DEFAULT_PARAM); }
    void SetParam(ParamType type, ParamValue val);
    void SetParam(std::span<const Param> dicParam);
    void SetParam(std::initializer_list<Param> dicParam) { SetParam(std::span(dicParam)); }
    void SetFontType(FontType fontType);
    Order SetDepth(Order depth);  // gives the next free one
    void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    const std::string& GetText() const { return textLabel->Text(); }
    float GetStringWidth() const { return textLabel->PrintedSize().x; }  // as printed now
    float GetStringHeight() const { return textLabel->PrintedSize().y; }

    // Null, without any effect, when the label itself is switched off.
    MyTween* Fade(float alpha, float duration = 0.3f, float delay = 0.0f, MyTween::Easing easing = {},
                  MyTween::Loop loop = MyTween::Loop::ONCE);
    void SetAlpha(float alpha);  // ends a fade
    void ClearMyTween();

    // The text types itself, a character every `oneCharTime` seconds and at most one a frame, each with one
    // of the sounds. Switched off meanwhile, the label shows all of it and calls onFinish; destroyed, it
    // calls nobody. On an inactive object the text just stands there.
    void AutoMessage(float oneCharTime = AutoMessageData::DEFAULT_ONE_CHAR_TIME, Action<> onFinish = {},
                     std::vector<SeType> listSe = {});
    void StopAutoMessageCorution();  // shows the rest at once, then calls onFinish
    bool IsEndAutMessage() const { return !m_autoMessageData; }

    struct AutoMessageData {
        static constexpr float DEFAULT_ONE_CHAR_TIME = 0.025f;
        std::string msg;
        float oneCharTime = DEFAULT_ONE_CHAR_TIME;
        int32_t index = 0;  // UTF-16 units shown

        void Start();
        void Update();  // one more character, if it is time
        std::string GetMessage() const;
        bool End() const;

    private:
        double m_swAuto = 0.0;  // when the last one came, in real seconds
    };

    Ref<TextWidget> textLabel;
    void Members(MemberTable& table) const override;

protected:
    void OnDisabled() override;

private:
    Routine TypeMessage(std::vector<SeType> listSe);

    std::shared_ptr<AutoMessageData> m_autoMessageData;
    bool m_isTyping = false;
    Action<> m_onFinishAutoMessage;
};

}  // namespace game

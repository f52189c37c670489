// A text on the screen. It is made with a look, which its owner keeps in a line; what changes later are keyed
// parameters, which apply in their order: a PIVOT that changes the pivot moves the label so that its
// rectangle stays, so it belongs before POS.
//
//     constexpr auto TITLE = CommonLabel::Look{38, 300, 38, WHITE}.Outlined(BLACK, 3);
//     CommonLabel* title = CommonLabel::Create(gameObject(), TITLE, "対戦");
//     title->SetParam({{CommonLabel::ParamType::WIDTH, 400}});
#pragma once
#include <initializer_list>
#include <span>
#include <string>
#include <vector>

#include "engine/widget/TextWidget.h"
#include "game/core/MyTween.h"
#include "game/ui/ParamValue.h"

namespace game {

inline constexpr Color BLACK{0, 0, 0}, WHITE;
enum class SeType : int32_t;  // SoundTable.h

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

    struct Look {
        int32_t size = DEFAULT_SIZE, width = 200, height = 35;
        Color color = BLACK;
        Effect effect = Effect::NONE;
        Color effectColor;
        float effectWidth = 1;
        FontType font = FontType::PROPORTIONAL;
        TextWidget::FontStyle style = TextWidget::FontStyle::NORMAL;
        int32_t spacingY = DEFAULT_SPACING_Y, spacingX = 0;
        int32_t maxLines = 0;
        bool isVertical = false;
        Overflow overflow = Overflow::SHRINK_CONTENT;
        Pivot pivot = Pivot::CENTER;
        Vec3 position;

        // The same look, but for what is named.
        constexpr Look Sized(int32_t newSize, int32_t newWidth, int32_t newHeight) const {
            Look look = *this;
            look.size = newSize, look.width = newWidth, look.height = newHeight;
            return look;
        }
        constexpr Look Colored(Color newColor) const {
            Look look = *this;
            look.color = newColor;
            return look;
        }
        constexpr Look Outlined(Color outline, float outlineWidth, Effect how = Effect::OUTLINE_8) const {
            Look look = *this;
            look.effect = how, look.effectColor = outline, look.effectWidth = outlineWidth;
            return look;
        }
        constexpr Look In(FontType newFont) const {
            Look look = *this;
            look.font = newFont;
            return look;
        }
        constexpr Look Heavy() const { return In(FontType::MPLUS_P_BLACK); }
        constexpr Look Bold() const { return In(FontType::MPLUS_P_BOLD); }
        constexpr Look Italic() const {
            Look look = *this;
            look.style = TextWidget::FontStyle::ITALIC;
            return look;
        }
        constexpr Look Spaced(int32_t lines, int32_t letters = 0) const {
            Look look = *this;
            look.spacingY = lines, look.spacingX = letters;
            return look;
        }
        constexpr Look Lines(int32_t most) const {
            Look look = *this;
            look.maxLines = most;
            return look;
        }
        constexpr Look Vertical() const {  // for labels that stand turned by a quarter
            Look look = *this;
            look.isVertical = true;
            return look;
        }
        constexpr Look Overflowing(Overflow how) const {
            Look look = *this;
            look.overflow = how;
            return look;
        }
        constexpr Look Pinned(Pivot newPivot) const {
            Look look = *this;
            look.pivot = newPivot;
            return look;
        }
        constexpr Look At(Vec3 place) const {
            Look look = *this;
            look.position = place;
            return look;
        }
    };

    // Looks as after Init(), turned like its parent.
    static CommonLabel* CreateObject(GameObject* parent, bool activeFlg = true);
    static CommonLabel* Create(GameObject& parent, const Look& look, std::string_view text = {});
    void Init();  // as new: without text, in the look of Look{}
    void SetLook(const Look& look);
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

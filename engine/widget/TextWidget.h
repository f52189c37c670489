// A widget that prints a text.
#pragma once
#include <string>

#include "engine/text/TextLayout.h"
#include "engine/widget/Widget.h"

namespace engine {

class TextWidget : public Widget {
public:
    enum class Effect { NONE, SHADOW, OUTLINE, OUTLINE_8 };
    enum class FontStyle { NORMAL, BOLD, ITALIC, BOLD_AND_ITALIC };

    void SetText(std::string text);
    const std::string& Text() const { return m_text; }
    void SetFont(std::string_view name);                         // a file of the system's fonts
    void SetBitmapFont(std::shared_ptr<const BitmapFont> font);  // null: the other one again
    void SetFontSize(int size);
    int FontSize() const { return m_fontSize; }
    void SetFontStyle(FontStyle style);
    void SetSpacing(int x, int y);
    int SpacingX() const { return m_spacingX; }
    int SpacingY() const { return m_spacingY; }
    void SetMaxLines(int lines);  // 0: any number
    int MaxLines() const { return m_maxLines; }
    void SetOverflow(Overflow overflow);
    void SetEffect(Effect effect);
    void SetEffectColor(Color color);
    void SetEffectDistance(Vec2 distance);
    void SetGradient(bool apply, Color top = {}, Color bottom = {});
    void SetMarkUp(bool on);
    void SetVertical(bool on);

    Vec2 PrintedSize() const;  // of the text as it is now
    // Where the character at this UTF-16 place begins, in the object's own space; for carets.
    Vec2 PlaceOf(int unit) const;

    void Members(MemberTable& table) const override;

protected:
    void FillGeometry(Geometry& geometry) override;
    std::shared_ptr<const Texture> DrawnTexture() const override { return m_texture; }
    Color DrawnTint() const override { return {}; }  // the letters have their colours
    void OnResized() override { Change(); }

private:
    const TextLayout& Layout() const;
    void Change();
    Vec2 TopLeft(const TextLayout& layout) const;
    bool FillGlyphs(Geometry& geometry, const TextLayout& layout);
    void FillPictures(Geometry& geometry, const TextLayout& layout);
    TextStyle Style() const;

    std::string m_text;
    std::string m_fontName = "Mplus1-Medium";
    std::shared_ptr<const BitmapFont> m_bitmapFont;
    int m_fontSize = 32;
    FontStyle m_fontStyle = FontStyle::NORMAL;
    int m_spacingX = 0, m_spacingY = 0;
    int m_maxLines = 0;
    Overflow m_overflow = Overflow::SHRINK_CONTENT;
    Effect m_effect = Effect::NONE;
    Color m_effectColor;
    Vec2 m_effectDistance{1.0f, 1.0f};
    bool m_gradient = false;
    Color m_gradientTop, m_gradientBottom;
    bool m_markUp = true;
    bool m_vertical = false;
    std::shared_ptr<const Texture> m_texture;
    mutable TextLayout m_layout;
    mutable bool m_laidOut = false;
};

}  // namespace engine

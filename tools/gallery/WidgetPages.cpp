// Pictures, texts, fields, buttons and lists: everything that screens are put together from.
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/backstage/ui/BaseScrollViewer.h"
#include "game/backstage/ui/UIDiaViewer.h"
#include "game/backstage/ui/UILifeViewer.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonButton.h"
#include "game/ui/CommonButton2.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonButtonCursor.h"
#include "game/ui/CommonInputObject.h"
#include "game/ui/CommonInputObject2.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/UIUserNameObject.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

using Key = CommonLabel::ParamType;

// Lays out the basic widgets on panels, one page per group, so that their variants can be compared
// side by side. Open wraps a build function into a page with the common background colour. The
// build functions share Place for positions and Caption for small labels; most of them step down
// the page with a running y, and where widgets stack, SetDepth returns the depth at which the next
// one goes on. The two list pages share Row, which is created differently for each of them.
template <void (*BUILD)(GameObject* panel)>
constexpr auto Open = &OpenPanel<BUILD, 0x3A4A78>;

void Place(Component* component, float x, float y) { component->transform().SetLocalPosition({x, y}); }

// The depth of 1000 keeps captions in front of the widgets they name, whose depths on these pages
// begin near 0.
CommonLabel* Caption(GameObject* panel, std::string_view text, float x, float y) {
    CommonLabel* label = CommonLabel::Create(*panel, CommonLabel::Look{22, 320, 35, WHITE}, text);
    label->SetDepth(1000);
    Place(label, x, y);
    return label;
}

// Each way to fill a picture; on the right with moved corners.
void BuildPictures(GameObject* panel) {
    using Sprite = UIBasicSprite;
    // The defaults let a line leave out direction and gradient. The {} in the gradient line is not
    // that default but the direction with the value 0.
    struct Row {
        std::string_view caption, image;
        Sprite::Type type;
        int32_t width, height;
        Sprite::FillDirection direction = Sprite::FillDirection::HORIZONTAL;
        bool gradient = false;
    };
    constexpr Row ROWS[] = {
        {"SIMPLE", "heart", Sprite::Type::SIMPLE, 150, 90},
        {"SLICED", "dialog_s", Sprite::Type::SLICED, 220, 90},
        {"SLICED, gradient", "common_solid", Sprite::Type::SLICED, 220, 90, {}, true},
        {"TILED", "heart", Sprite::Type::TILED, 220, 90},
        {"HORIZONTAL", "common_red_base", Sprite::Type::FILLED, 220, 90},
        {"VERTICAL", "common_red_base", Sprite::Type::FILLED, 220, 90, Sprite::FillDirection::VERTICAL},
        {"RADIAL 90", "common_red_base", Sprite::Type::FILLED, 110, 90, Sprite::FillDirection::RADIAL_90},
        {"RADIAL 180", "common_red_base", Sprite::Type::FILLED, 180, 90, Sprite::FillDirection::RADIAL_180},
        {"RADIAL 360", "common_red_base", Sprite::Type::FILLED, 90, 90, Sprite::FillDirection::RADIAL_360},
    };
    // Nine lines, 130 apart, from 580 down to -460.
    float y = 580.0f;
    for (const Row& row : ROWS) {
        // Narrower than Caption's own 320, to leave room for the picture at x = -20.
        Caption(panel, row.caption, -250.0f, y)->SetParam(Key::WIDTH, 220);
        for (bool moved : {false, true}) {
            CommonSprite* sprite = CommonSprite::Create(*panel, "UI", row.image);
            sprite->SetSpriteType(row.type);
            sprite->SetImageSize(row.width, row.height);
            sprite->SetFillDirection(row.direction);
            if (row.gradient) {
                sprite->SetGradientApply(true);
                sprite->SetGradientionColor(Color::Rgb(0xFFF653), Color::Rgb(0xFF3B6B));
            }
            Place(sprite, moved ? 230.0f : -20.0f, y);
            if (moved) sprite->SetVertexAdjust({0.8f, 1.0f}, {1.0f, 0.8f}, {0.9f, 1.1f}, {1.1f, 0.5f});
            // Filled pictures run from empty to full and back, in both columns. The others move
            // only in the right column, where two of the corner values swing; the left one stays
            // still for comparison.
            if (row.type == Sprite::Type::FILLED) {
                sprite->SetFillAmount(0.0f);
                // The target is the inner sprite, which holds fillAmount, whereas the corner
                // values below belong to the CommonSprite itself.
                MyTween::Add(&sprite->gameObject(), 2.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
                    ->Tween(sprite->GetSprite(), "fillAmount", 1.0f);
            } else if (moved) {
                MyTween::Add(&sprite->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
                    ->Tween(sprite, "vlb_x", 1.1f, 0.0f, &MyTween::EaseSineInOut)
                    ->Tween(sprite, "vrt_y", 0.7f, 0.0f, &MyTween::EaseSineInOut);
            }
        }
        y -= 130.0f;
    }
}

void BuildTexts(GameObject* panel) {
    // The style is laid over a common look of size 32 in a box of 700 by 35, so a line names only
    // what differs. An empty style keeps the look as it is.
    struct Row {
        std::string_view text;
        std::vector<CommonLabel::Param> style;
    };
    const Color black{0.0f, 0.0f, 0.0f}, blue{0.0f, 0.1f, 0.8f}, red{0.9f, 0.0f, 0.2f};
    const std::vector<Row> rows = {
        {"プロポーショナル ABC 123", {{Key::FONT_TYPE, CommonLabel::FontType::PROPORTIONAL}}},
        {"等幅 ABC 123", {{Key::FONT_TYPE, CommonLabel::FontType::MONOSPACED}}},
        {"極太 ABC 123", {{Key::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK}}},
        {"[FF8080]赤い[-]文字と[本当の]かっこ", {{Key::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BOLD}}},
        {"太字 Bold", {{Key::FONT_STYLE, TextWidget::FontStyle::BOLD}}},
        {"斜体 Italic", {{Key::FONT_STYLE, TextWidget::FontStyle::ITALIC}}},
        {"影",
         {{Key::EFFECT_STYLE, CommonLabel::Effect::SHADOW},
          {Key::EFFECT_OUT_LINE_COLOR, black},
          {Key::EFFECT_DISTANCE, Vec2{3, 3}}}},
        {"ふちどり・四方",
         {{Key::EFFECT_STYLE, CommonLabel::Effect::OUTLINE},
          {Key::EFFECT_OUT_LINE_COLOR, red},
          {Key::EFFECT_DISTANCE, Vec2{3, 1}}}},
        {"ふちどり・八方",
         {{Key::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
          {Key::EFFECT_OUT_LINE_COLOR, blue},
          {Key::EFFECT_DISTANCE, Vec2{3, 3}}}},
        {"箱に入るまで小さくなる、とてもとてもとても長い文章です。", {{Key::WIDTH, 400}}},
        {"箱で切れる、とてもとてもとても長い文章です。",
         {{Key::WIDTH, 400}, {Key::OVER_FLOW, Overflow::CLAMP_CONTENT}}},
        {"名前：😀ズズ子🎉[FF العربية ∞♥", {}},
    };
    // Twelve lines, 50 apart, end at y = 60, above the pivot marks at -40.
    float y = 610.0f;
    for (const Row& row : rows) {
        CommonLabel* label = CommonLabel::Create(*panel, CommonLabel::Look{32, 700, 35, WHITE});
        label->SetParam(row.style);
        label->SetParam(Key::TEXT, row.text);
        Place(label, 0.0f, y);
        y -= 50.0f;
    }
    // A place's mark stands where the pivot is.
    for (Pivot pivot : {Pivot::TOP_LEFT, Pivot::CENTER, Pivot::BOTTOM_RIGHT}) {
        CommonSprite* mark = CommonSprite::Create(*panel, "UI", "common_solid");
        mark->SetColor(red);
        CommonLabel* label =
            CommonLabel::Create(*panel, CommonLabel::Look{32, 200, 35, WHITE}.Pinned(pivot), "ここ");
        label->SetDepth(1);
        // Label and mark get the same position, and the box grows away from it: with a width of
        // 200 the top left one reaches from -330 to -130, the bottom right one from -170 to 30.
        float x = pivot == Pivot::CENTER ? -150.0f : pivot == Pivot::TOP_LEFT ? -330.0f : 30.0f;
        Place(label, x, -40.0f);
        Place(mark, x, -40.0f);
    }
    // Vertical text is laid out in a box of 420 by 160 and then turned by a quarter, so on the
    // screen it stands 420 high and 160 wide. It hangs from its top left pivot, and new lines
    // follow to the left.
    CommonLabel* column = CommonLabel::Create(*panel,
                                              CommonLabel::Look{32, 420, 160, WHITE}
                                                  .Overflowing(Overflow::CLAMP_CONTENT)
                                                  .Vertical()
                                                  .Pinned(Pivot::TOP_LEFT),
                                              "「スーパー」のラーメン、\n（おいしい）…そう言った。");
    column->transform().SetLocalAngles({0.0f, 0.0f, -90.0f});
    Place(column, 280.0f, 20.0f);
    // Types itself again and again.
    CommonLabel* typed = CommonLabel::Create(*panel, CommonLabel::Look{32, 600, 35, WHITE});
    Place(typed, -50.0f, -540.0f);
    // A plain function and not a lambda with a capture: the coroutine keeps its parameter in its
    // frame, while a capture would vanish with the lambda as soon as this function returns.
    struct Typist {
        static Routine Run(Ref<CommonLabel> label) {
            for (;;) {
                // The text is set again in every round, so that AutoMessage starts from the whole
                // sentence.
                label->SetParam(Key::TEXT, "勇気をためすパーティーゲーム、ズズベル！");
                label->AutoMessage(0.05f);
                co_await Seconds(3.0f);
            }
        }
    };
    typed->StartRoutine(Typist::Run(typed));
}

// A text in each corner and edge of its box, and what becomes of one that is too long. The dot is the pivot.
void BuildBoxes(GameObject* panel) {
    // Sets one text in a visible box with a dot on its pivot. The caller gives the size that the
    // label starts with, which is not always the size it ends with.
    auto show = [&](float x, float y, int32_t width, int32_t height, std::vector<CommonLabel::Param> style) {
        CommonSprite* box = CommonSprite::Create(*panel, "UI", "common_solid");
        box->SetColor(Color::Rgb(0x6C7FC4));
        CommonLabel* label = CommonLabel::Create(*panel, CommonLabel::Look{32, width, height, WHITE});
        label->SetDepth(1);
        label->SetParam(style);
        Place(label, x, y);
        // Read from the label after its style and text are set, because some kinds of overflow
        // resize it. The box thus shows the final size, and with the same pivot it grows in the
        // same direction.
        box->SetPivot(label->textLabel->GetPivot());
        box->SetImageSize(label->textLabel->Width(), label->textLabel->Height());
        Place(box, x, y);
        CommonSprite* dot = CommonSprite::Create(*panel, "UI", "common_solid");
        dot->SetColor(Color::Rgb(0xFF3B6B));
        dot->SetDepth(2);
        Place(dot, x, y);
    };
    for (int i = 0; i < 9; ++i) {
        Vec2 point = PivotPoint(static_cast<Pivot>(i));
        // Moves each pivot to its own edge of the cell, so the boxes form an even grid whatever
        // their pivot. In cell 0 a point of (0, 1) gives x = -240 - 110 = -350 and y = 500 + 55 =
        // 555, which puts the middle of the 220 by 110 box back at (-240, 500).
        show(static_cast<float>(i % 3 - 1) * 240.0f + (point.x - 0.5f) * 220.0f,
             500.0f - static_cast<float>(i / 3) * 130.0f + (point.y - 0.5f) * 110.0f, 220, 110,
             {{Key::PIVOT, static_cast<Pivot>(i)}, {Key::TEXT, "二行の\nテキスト"}});
    }
    constexpr std::string_view LONG = "箱より長いテキストは、どうなるかな？ Zuzubell!";
    float y = 90.0f;
    // One line per kind of overflow. The left text hangs from its top left and grows to the right;
    // the right one is held to a single line, hangs from its top right and grows to the left.
    for (Overflow overflow : {Overflow::SHRINK_CONTENT, Overflow::CLAMP_CONTENT, Overflow::RESIZE_FREELY,
                              Overflow::RESIZE_HEIGHT}) {
        show(-350.0f, y, 300, 70,
             {{Key::PIVOT, Pivot::TOP_LEFT}, {Key::OVER_FLOW, overflow}, {Key::TEXT, LONG}});
        // Texts that resize freely may reach across the page from both sides, so the right one
        // stands 50 lower: -220 instead of -170.
        show(350.0f, y - (overflow == Overflow::RESIZE_FREELY ? 50.0f : 0.0f), 300, 70,
             {{Key::PIVOT, Pivot::TOP_RIGHT},
              {Key::OVER_FLOW, overflow},
              {Key::MAX_LINE_COUNT, 1},
              {Key::TEXT, "一行だけの、とてもとても長いテキスト"}});
        y -= 130.0f;
    }
}

// Flipped pictures with moved corners, squeezed above and cropped below; and borders of several kinds.
void BuildCorners(GameObject* panel) {
    using Sprite = UIBasicSprite;
    auto show = [&](std::string_view image, Vec2 at, int32_t width, int32_t height, Sprite::Flip flip) {
        CommonSprite* sprite = CommonSprite::Create(*panel, "UI", image);
        sprite->SetImageSize(width, height);
        sprite->SetFlip(flip);
        Place(sprite, at.x, at.y);
        return sprite;
    };
    // The four flips twice over, at x = -270, -90, 90 and 270. Hearts above one another have the
    // same flip and the same corners, so they differ only in the flag set for the lower line.
    for (int i = 0; i < 8; ++i) {
        Vec2 at{static_cast<float>(i % 4) * 180.0f - 270.0f, i < 4 ? 540.0f : 380.0f};
        CommonSprite* sprite = show("heart", at, 150, 130, static_cast<Sprite::Flip>(i % 4));
        sprite->SetVertexAdjust({1.0f, 1.0f}, {0.4f, 1.0f}, {1.0f, 0.4f}, {1.0f, 1.0f});
        sprite->Set_m_flgVertexAdjustWithUV(i >= 4);
    }
    using Part = Sprite::AdvancedType;
    // Two columns of four: the upper four are SLICED, the lower four ADVANCED. Odd numbers, on the
    // right, change the centre, to invisible above and to tiled below. The last two also lose
    // their left and top borders, so number 7 shows both at once.
    for (int i = 0; i < 8; ++i) {
        Vec2 at{i % 2 ? 180.0f : -180.0f, 230.0f - static_cast<float>(i / 2) * 190.0f};
        CommonSprite* sprite = show("dialog_s", at, 320, 160, static_cast<Sprite::Flip>(i % 4));
        sprite->SetSpriteType(i < 4 ? Sprite::Type::SLICED : Sprite::Type::ADVANCED);
        if (i % 2) sprite->SetFilleCenter(i < 4 ? Part::INVISIBLE : Part::TILED);
        if (i >= 6) sprite->AdVanceeLeftType() = sprite->AdVanceeTopType() = Part::INVISIBLE;
    }
}

void BuildNumbers(GameObject* panel) {
    using Type = CommonNumberLabel::ValueType;
    float y = 590.0f;
    for (CommonNumberLabel::FontType font : EnumValues<CommonNumberLabel::FontType>()) {
        // The font's number decides its place: even on the left, odd on the right, and y moves
        // down only after an odd one. This needs numbers that run from 0 without gaps.
        auto place = static_cast<int32_t>(font);
        auto* number = CommonNumberLabel::CreateObject(panel);
        number->maxWidth = 330;
        // The last digit of the font's number picks the kind of value, so font 12 shows kind 2 and
        // the kinds are spread over the fonts.
        number->Init(Pivot::CENTER, 1234, font, static_cast<Type>(place % 10));
        Place(number, place % 2 ? 190.0f : -190.0f, y);
        Caption(panel, EnumName(font), place % 2 ? 190.0f : -190.0f, y - 72.0f);
        if (place % 2) y -= 145.0f;
    }
}

// Everything can be pressed; what was clicked counts.
template <bool PRESSED>
void BuildButtons(GameObject* panel) {
    CommonLabel* count = Caption(panel, "0", 0.0f, 620.0f);
    Order depth = 0;
    float y = 540.0f;
    // Places a button, makes it count and moves on. The line ends with the button on the right, so
    // the loops below have to show the left one first. Six lines come out, from y = 540 to -110.
    auto show = [&](CommonButtonBase* button, float x) {
        Place(button, x, y);
        button->SetClickAction(Bind(count, [count] {
            // The label's text is the counter itself: "4" is read, and "5" is written back. Text
            // that is no number counts as 0.
            int32_t clicks = ParseInt(count->GetText()).value_or(0);
            count->SetParam(Key::TEXT, ToText(clicks + 1));
        }));
        // Pressed and not released again, so the button stays in that look.
        if (PRESSED) button->OnButtonPress(&button->m_spBg->gameObject(), true);
        depth = button->SetDepth(depth);
        if (x > 0.0f) y -= 130.0f;
    };
    for (bool gray : {false, true}) {
        auto* button = CommonButtonBase::CreateObject<CommonButton>(panel);
        button->Init();
        button->SetText("決定する", 36, 0, 0);
        button->SetGray(gray, false);
        show(button, gray ? 190.0f : -190.0f);
    }
    for (int flip = 0; flip < 4; ++flip) {
        auto* button = CommonButtonBase::CreateObject<CommonButton2>(panel);
        button->Init();
        button->SetText("やりなおす", 36, 0, 0);
        button->Set_Flip(static_cast<UIBasicSprite::Flip>(flip));
        show(button, flip % 2 ? 190.0f : -190.0f);
    }
    // The narrow one goes left and the wide one right: they cover -310 to -70 and 40 to 340.
    for (int32_t width : {240, 300}) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3>(panel);
        button->Init();
        button->SetSize(width, 80);
        button->SetText("ランキング", 36, 0, 0);
        show(button, width == 240 ? -190.0f : 190.0f);
    }
    for (bool gray : {false, true}) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3::Ver2>(panel);
        button->Init();
        button->SetText("ブロック", 36, 0, 0);
        button->SetGray(gray);
        show(button, gray ? 190.0f : -190.0f);
    }
    for (float x : {-190.0f, 190.0f}) {
        auto* button = CommonButtonBase::CreateObject<CommonButtonCursor>(panel);
        button->Init();
        show(button, x);
    }
}

void BuildFields(GameObject* panel) {
    Caption(panel, "パスワード（８文字まで）", 0.0f, 480.0f);
    auto* secret = CommonInputObject::CreateObject(panel);
    secret->Init(400, 60);
    secret->SetParam(CommonInputObject::ParamType::INPUT_TYPE, TextField::InputType::PASSWORD);
    secret->SetTextParam(Key::TEXT, "himitsu");
    Place(secret, 0.0f, 420.0f);
    // The returned depth is carried on from field to field, with one added, so that no two fields
    // share a depth.
    Order depth = secret->SetDepth(0);
    Caption(panel, "数字だけ", 0.0f, 320.0f);
    auto* number = CommonInputObject::CreateObject(panel);
    number->Init(400, 60);
    number->SetParam(CommonInputObject::ParamType::VALIDATION, TextField::Validation::INTEGER);
    number->SetDefaultText("ここをタップ");
    Place(number, 0.0f, 260.0f);
    depth = number->SetDepth(depth + 1);
    Caption(panel, "ユーザー名", 0.0f, 160.0f);
    auto* name = CommonInputObject2::CreateObject(panel);
    name->Init(500, 60);
    Place(name, 0.0f, 100.0f);
    name->SetDepth(depth + 1);
}

class Row : public BaseScrollContainer {
public:
    using BaseScrollContainer::Init;
    // The using line above is needed because this overload would otherwise hide the Init functions
    // of the base. Label and button come into being here, so the two depth functions below may
    // only be called afterwards.
    void Init(ScrollView* view, int32_t number) {
        BaseScrollContainer::Init(view);
        m_label = CommonLabel::Create(gameObject(), CommonLabel::Look{32, 280, 35},
                                      ToText(number) + "番目のプレイヤー");
        Place(m_label.get(), -110.0f, 0.0f);
        m_button = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
        m_button->Init(true);
        m_button->SetSize(160, 54);
        m_button->SetText("えらぶ", 28, 0, 0);
        // Writes into the row's own label, so a click shows which row received it, also after
        // scrolling.
        m_button->SetClickAction(Bind(this, [this] { m_label->SetParam(Key::TEXT, "えらんだ！"); }));
        Place(m_button.get(), 160.0f, 0.0f);
    }
    Order SetDepthLabel(Order depth) override { return m_label->SetDepth(depth); }
    Order SetDepthButtonSp(Order depth) override { return m_button->SetDepth(depth); }

private:
    Ref<CommonLabel> m_label;
    Ref<CommonButton3> m_button;
};

void BuildList(GameObject* panel) {
    auto* list = BaseScrollOnlyViewer::CreateObject<BaseScrollOnlyViewer>(panel);
    list->Init();
    for (int i = 1; i <= 200; ++i) list->AddRow<Row>(i);
    // Comes after the last row, when the length of the list is settled; the tabs page keeps the
    // same order.
    list->ResetPositionWithScroll();
}

void BuildTabs(GameObject* panel) {
    auto* list = Util::CreateObject<BaseScrollViewer>(panel, "List");
    list->Init(1);
    // The frame is sorted after the scrolling part, so rows that move past its edge pass behind
    // it.
    list->panelScroll->SetSortingOrder(1);
    list->panelFrame->SetSortingOrder(2);
    // All four tabs use the same kind of action, which receives the index of the tab that was
    // clicked. SetActiveTab(0) has to wait until the tabs exist.
    for (int i = 0; i < 4; ++i)
        list->AddTab("", Bind(list, [list](int32_t index) { list->SetActiveTab(index); }));
    list->SetActiveTab(0);
    // The rows go into the one grid and belong to no tab, so changing tabs here moves the mark and
    // leaves the rows as they are.
    for (int i = 1; i <= 12; ++i)
        BaseScrollContainer::CreateObject<Row>(&list->grid->gameObject())->Init(list->scrollView.get(), i);
    list->ResetPositionWithScroll();
}

void BuildPlates(GameObject* panel) {
    auto* life = Util::CreateObject<UILifeViewer>(panel, "Life");
    life->Init();
    Place(life, -150.0f, 400.0f);
    auto* dia = Util::CreateObject<UIDiaViewer>(panel, "Dia");
    dia->Init();
    Place(dia, 150.0f, 400.0f);
    constexpr std::string_view NAMES[] = {"勇気のない山田さん", "ズズ子", "ABC", "びびり大王"};
    Order depth = 10;
    // Four names in two lines of two: seat 0 at (-170, 200), 1 at (170, 200), 2 at (-170, 50), 3
    // at (170, 50). The seat also picks the colour, and on the right the background is reversed.
    for (int32_t seat = 0; seat < 4; ++seat) {
        auto* name = Util::CreateObject<UIUserNameObject>(panel, "Name");
        name->Init();
        name->SetName(NAMES[seat]);
        name->SetColor(seat);
        name->ReverseBg(seat % 2 != 0);
        Place(name, seat % 2 ? 170.0f : -170.0f, seat < 2 ? 200.0f : 50.0f);
        depth = name->SetDepth(depth);
    }
}

constexpr SceneEntry PAGES[] = {
    {"ui/pictures", Open<BuildPictures>},
    {"ui/texts", Open<BuildTexts>},
    {"ui/boxes", Open<BuildBoxes>},
    {"ui/corners", Open<BuildCorners>},
    {"ui/numbers", Open<BuildNumbers>},
    {"ui/buttons", Open<BuildButtons<false>>},
    {"ui/buttons-pressed", Open<BuildButtons<true>>},
    {"ui/fields", Open<BuildFields>},
    {"ui/list", Open<BuildList>},
    {"ui/tabs", Open<BuildTabs>},
    {"ui/plates", Open<BuildPlates>},
};

}  // namespace

std::span<const SceneEntry> WidgetPages() { return PAGES; }

}  // namespace gallery

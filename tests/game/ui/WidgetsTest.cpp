// Buttons, labels, fields and lists of the game's screens, touched and read as players do.
#include <gtest/gtest.h>

#include "engine/AssetStore.h"
#include "engine/draw/Camera.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonButton2.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonInputObject2.h"
#include "game/ui/CommonMeshRenderer.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/UISpriteReserver.h"
#include "tests/harness/World.h"

using namespace engine;
using namespace game;

namespace {

PhoneOptions WithAssets() {
    PhoneOptions options;
    options.resources = std::make_shared<AssetStore>(AssetStore::PackFolder());
    return options;
}

// A screen of 750 x 1334 design pixels, as many real ones.
struct Stage {
    World world{WithAssets()};
    GameObject* panel = nullptr;

    Stage() {
        world.Do([&] { panel = World::MakePanel(); });
    }
    // (375, 667) is the middle of 750 x 1334, so tests give places from the middle of the screen,
    // as local positions under the panel do.
    static Vec2 At(Vec2 place) { return Vec2{375.0f, 667.0f} + place; }
    // Needs at least one place. The first gets a step for the touch and another as a move, so a
    // way of three places lasts 1 + 3 + 1 steps before the lift. The second at the end outlasts
    // the half second between two clicks and a list's springing back, so one gesture doesn't reach
    // into the next.
    void Move(std::vector<Vec2> way) {  // down at the first place, a step for each, up at the last
        world.phone().Finger(0, TouchPhase::BEGAN, At(way.front()));
        world.Step();
        for (Vec2 place : way) {
            world.phone().Finger(0, TouchPhase::MOVED, At(place));
            world.Step();
        }
        world.Step();
        world.phone().Finger(0, TouchPhase::ENDED, At(way.back()));
        world.Step();
        world.Pass(1.0f);
    }
};

}  // namespace

TEST(Button, DecidesWhatIsAClick) {
    Stage stage;
    int clicks = 0;
    CommonButton3 *plain = nullptr, *inList = nullptr;
    stage.world.Do([&] {
        for (CommonButton3** button : {&plain, &inList}) {
            *button = CommonButtonBase::CreateObject<CommonButton3>(stage.panel);
            (*button)->Init(button == &inList);
            (*button)->SetClickAction(Bind([&] { ++clicks; }));
            (*button)->transform().SetLocalPosition({0.0f, button == &inList ? -300.0f : 0.0f});
        }
    });
    stage.world.Step();
    struct {
        const char* name;
        std::vector<Vec2> way;  // from the button's middle; it is 240 x 80
        // A plain button gives up once the finger has left it, even if it returns. In a list the
        // distance between touch and lift decides: 10 still clicks, 20 doesn't, nor do the 200
        // inside the button, but a way that comes back to its start does.
        bool plain, inList;
    } cases[] = {
        {"tap", {{0, 0}}, true, true},
        {"slips by 10", {{0, 0}, {5, 0}, {10, 0}}, true, true},
        {"slips by 20", {{0, 0}, {10, 0}, {20, 0}}, true, false},
        {"wanders far inside", {{-100, 0}, {0, 0}, {100, 0}}, true, false},
        {"leaves", {{0, 0}, {0, 100}}, false, false},
        {"leaves in one leap", {{0, 0}, {300, 0}}, false, false},
        {"leaves and returns", {{0, 0}, {0, 100}, {0, 0}}, false, true},
    };
    for (const auto& c : cases) {
        for (CommonButton3* button : {plain, inList}) {
            clicks = 0;
            std::vector<Vec2> way = c.way;
            for (Vec2& place : way) place += button->transform().LocalPosition().xy();
            stage.Move(way);
            EXPECT_EQ(clicks, button == plain ? c.plain : c.inList)
                << c.name << (button == plain ? "" : ", in a list");
            EXPECT_EQ(button->m_spBg->GetColor(), CommonButton3::SP_BG_COLOR_NORMAL) << c.name;
        }
    }
}

TEST(Button, WaitsBetweenClicksWhateverTheWallClockSays) {
    Stage stage;
    int clicks = 0;
    CommonButton2* button = nullptr;
    stage.world.Do([&] {
        button = CommonButtonBase::CreateObject<CommonButton2>(stage.panel);
        button->Init();
        button->SetClickAction(Bind([&] { ++clicks; }));
    });
    auto click = [&] { stage.world.Do([&] { button->OnButtonClick(); }); };
    click();
    stage.world.Pass(0.3f);
    click();
    EXPECT_EQ(clicks, 1);
    stage.world.clock().SetWall(0);  // the player sets it back by two thousand years
    stage.world.Pass(0.2f);
    // This is 0.3 + 0.2 s after the first click. The refused one in between began no new wait, or
    // only 0.2 s would have passed, and the wall clock, now near 0, has no part in it.
    click();
    EXPECT_EQ(clicks, 2) << "half a second after the last one that counted";
}

TEST(Button, SwitchedOffUnderTheFingerItLooksUntouched) {
    Stage stage;
    int clicks = 0;
    CommonButton2* button = nullptr;
    stage.world.Do([&] {
        button = CommonButtonBase::CreateObject<CommonButton2>(stage.panel);
        button->Init();
        button->SetClickAction(Bind([&] { ++clicks; }));
    });
    stage.world.Step();
    stage.world.phone().Finger(0, TouchPhase::BEGAN, Stage::At({}));
    stage.world.Step(2);
    EXPECT_EQ(button->m_spBg->GetColor(), CommonButton2::SP_BG_COLOR_NORMAL_R);
    // Switched off and on again while the finger stays down: the press is forgotten, so the colour
    // is normal at once and the lift makes no click, though the button is enabled by then.
    stage.world.Do([&] { button->SetClickActionEnable(false); });
    stage.world.Step();
    EXPECT_EQ(button->m_spBg->GetColor(), CommonButton2::SP_BG_COLOR_NORMAL);
    stage.world.Do([&] { button->SetClickActionEnable(true); });
    stage.world.phone().Finger(0, TouchPhase::ENDED, Stage::At({}));
    stage.world.Step(2);
    EXPECT_EQ(clicks, 0);
    // As when the system takes the touch away.
    stage.world.phone().Finger(0, TouchPhase::BEGAN, Stage::At({}));
    stage.world.Step(2);
    stage.world.phone().Finger(0, TouchPhase::CANCELLED, Stage::At({}));
    stage.world.Step(2);
    EXPECT_EQ(button->m_spBg->GetColor(), CommonButton2::SP_BG_COLOR_NORMAL);
    EXPECT_EQ(clicks, 0);
    stage.Move({{}});
    EXPECT_EQ(clicks, 1);
}

TEST(Button, MayFreeItselfByItsClick) {
    Stage stage;
    Ref<CommonButton3::Ver2> button;
    stage.world.Do([&] {
        button = CommonButtonBase::CreateObject<CommonButton3::Ver2>(stage.panel);
        button->Init();
        button->SetText("とじる", 36, 0, 0);
        // The callback destroys the button and with it the action being run, so the click code may
        // use neither afterwards. Move goes on stepping for a second, in which a leftover use
        // could show.
        button->SetClickAction(Bind([&] { button->gameObject().DestroyNow(); }));
    });
    stage.Move({{0, 0}});
    EXPECT_FALSE(button);
}

TEST(NumberLabel, ShowsAndReadsEveryKindOfValue) {
    using Type = CommonNumberLabel::ValueType;
    // The value is a whole number whose unit comes from the type: tenths for FLOAT_1, minutes for
    // TIME_h_mm, hundredths of a second for TIME_ss_1_100, month * 100 + day for DATE. 3725 is
    // 3600 + 2 * 60 + 5, hence 01:02:05, while TIME_mm_ss has no hours and lets 3600 become 60:00.
    struct {
        Type type;
        int32_t value;
        const char* text;
    } cases[] = {
        {Type::INT, -12, "-12"},
        {Type::INT_D2, 7, "07"},
        {Type::INT_ADD, 0, "+0"},
        {Type::FLOAT_1, 123, "12.3"},
        {Type::FLOAT_2, 5, "0.05"},
        {Type::TIME_h_mm, 125, "2:05"},
        {Type::TIME_mm_ss, 3599, "59:59"},
        {Type::TIME_mm_ss, 3600, "60:00"},
        {Type::TIME_HH_mm_ss, 3725, "01:02:05"},
        {Type::TIME_ss_1_100, 1234, "12:34"},
        {Type::DATE, 1225, "12/25"},
    };
    Stage stage;
    stage.world.Do([&] {
        auto* label = CommonNumberLabel::CreateObject(stage.panel);
        label->Init(Pivot::CENTER, 0, CommonNumberLabel::FontType::CALENDER_POINT);
        for (const auto& c : cases) {
            label->SetValueType(c.type);
            label->SetValue(c.value);
            EXPECT_EQ(label->GetStringValue(), c.text);
            EXPECT_EQ(label->GetValue(), c.value) << c.text;
        }
        label->SetValueType(Type::TIME_mm_ss);
        label->SetValue(90);
        label->SetValueType(Type::INT);
        EXPECT_EQ(label->GetStringValue(), "90");

        auto* text = label->gameObject().GetComponentsBelow<TextWidget>().front();
        label->SetValue(1234);
        EXPECT_EQ(text->Width(), 4 * 26);
        // Four digits of 26 make 104, more than this limit. Writing the field alone doesn't lay
        // out the label, so the same value is set again and has to be worked out anew although it
        // hasn't changed.
        label->maxWidth = 80;
        label->SetValue(1234);
        EXPECT_EQ(text->Width(), 80);
        EXPECT_LE(text->PrintedSize().x, 80.0f);
    });
}

TEST(Label, TypesItsText) {
    Stage stage;
    int ended = 0;
    CommonLabel* label = nullptr;
    auto type = [&](std::string_view text, float time) {
        stage.world.Do([&] {
            label->SetParam(CommonLabel::ParamType::TEXT, text);
            label->AutoMessage(time, Bind([&] { ++ended; }));
        });
    };
    stage.world.Do([&] { label = CommonLabel::CreateObject(stage.panel); });
    type("勇気😀", 0.025f);
    std::string seen;
    for (int i = 0; i < 12; ++i) {
        seen += label->GetText() + "|";
        stage.world.Step();
    }
    // At 60 steps a second 0.025 s is 1.5 steps, so a letter takes two. The emoji, a pair of
    // UTF-16 units, takes four, and until it is complete the label stays at the two letters before
    // it; half a character must not show.
    EXPECT_EQ(seen, "||勇|勇|勇気|勇気|勇気|勇気|勇気😀|勇気😀|勇気😀|勇気😀|");
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(label->IsEndAutMessage());

    // A word that begins at the end of a line wouldn't stay there.
    stage.world.Do([&] {
        label->SetParam(CommonLabel::ParamType::SIZE, 30);
        label->SetParam(CommonLabel::ParamType::HEIGHT, 200);
    });
    type("ここに シャンデリア", 0.0f);
    stage.world.Step(4);
    // The space becomes a line break as soon as the word behind it begins, since the whole word
    // won't fit; otherwise its first letters would jump to the next line later. Once complete, the
    // text stands as it was given.
    EXPECT_EQ(label->GetText(), "ここに\nシ");
    stage.world.Step(10);
    EXPECT_EQ(label->GetText(), "ここに シャンデリア");

    // Nor would a space that has no room behind the last letter.
    for (std::string line = "こ"; line.size() < 30; line += "こ") {
        // The letter has three bytes in UTF-8, so the lines are one to nine letters long and the
        // space comes to lie at different places, the end of a line among them. 14 steps are
        // enough for the longest text, 9 + 1 + 2 letters.
        type(line + " そこ", 0.0f);
        for (int i = 0; i < 14; ++i) {
            stage.world.Step();
            EXPECT_EQ(label->GetText().find("\n "), std::string::npos) << label->GetText();
            EXPECT_EQ(label->GetText().find("\n\n"), std::string::npos) << label->GetText();
        }
    }

    ended = 1;
    type("止める", 0.1f);
    stage.world.Do([&] {
        // Stopping shows the whole text and calls the end; the second call finds nothing running,
        // so ended rises by one only.
        label->StopAutoMessageCorution();
        label->StopAutoMessageCorution();
    });
    EXPECT_EQ(label->GetText(), "止める");
    EXPECT_EQ(ended, 2);

    // Switched off by something above it.
    type("かくれる", 0.1f);
    stage.world.Step(10);
    // Switching off counts as stopping: the text is completed and its end called before Do
    // returns.
    stage.world.Do([&] { stage.panel->SetActive(false); });
    EXPECT_EQ(label->GetText(), "かくれる");
    EXPECT_EQ(ended, 3);

    // Begun below an inactive panel, the text stands there whole but nothing runs: no end is
    // called and IsEndAutMessage stays false, so nobody may wait for it here.
    type("うごかない", 0.1f);  // nobody sees it
    stage.world.Step(10);
    EXPECT_EQ(label->GetText(), "うごかない");
    EXPECT_FALSE(label->IsEndAutMessage());
    EXPECT_EQ(ended, 3);
}

TEST(Label, MayGoWhileItTypes) {
    Stage stage;
    int ended = 0;
    Ref<CommonLabel> label;
    auto type = [&](Action<> onFinish) {
        stage.world.Do([&] {
            label = CommonLabel::CreateObject(stage.panel);
            label->SetParam(CommonLabel::ParamType::TEXT, "おわり");
            label->AutoMessage(0.0f, std::move(onFinish));
        });
    };
    type(Bind([&] { label->gameObject().DestroyNow(); }));  // its own end frees it
    stage.world.Step(10);
    EXPECT_FALSE(label);

    type(Bind([&] {  // the next text begins in the end of this one
        label->SetParam(CommonLabel::ParamType::TEXT, "つぎ");
        // The label gets a new callback while the old one is still running, so what follows the
        // old one's return must not clear the new.
        label->AutoMessage(0.0f, Bind([&] { ++ended; }));
    }));
    stage.world.Step(10);
    EXPECT_EQ(label->GetText(), "つぎ");
    EXPECT_EQ(ended, 1);

    type(Bind([&] { ++ended; }));
    stage.world.Step();
    // One step into a text of three letters. Unlike switching off, destroying calls no end, so
    // ended stays at 1.
    stage.world.Do([&] { stage.panel->Destroy(); });
    stage.world.Step();
    EXPECT_EQ(ended, 1) << "whoever listens may be gone as well";
}

TEST(Label, PivotBehindThePlaceMovesIt) {
    using Type = CommonLabel::ParamType;
    Stage stage;
    stage.world.Do([&] {
        auto* label = CommonLabel::CreateObject(stage.panel);
        // The parameters work in the order given. With the pivot first, the position is set last
        // and stays 50; with the position first, the change to LEFT shifts it by 100 to -50. Init
        // in between puts the pivot back, or the second change would have nothing to move.
        label->SetParam({{Type::PIVOT, Pivot::LEFT}, {Type::POS, Vec3{50.0f, 0.0f}}});
        EXPECT_EQ(label->transform().LocalPosition(), Vec3(50.0f, 0.0f));
        label->Init();
        label->SetParam({{Type::POS, Vec3{50.0f, 0.0f}}, {Type::PIVOT, Pivot::LEFT}});
        EXPECT_EQ(label->transform().LocalPosition(), Vec3(-50.0f, 0.0f));
    });
}

namespace {

// Stands for the device's keyboard. It never closes by itself: a test sets closed to the number of
// openings, and IsVisible turns false. text is what Open was given until the test writes over it.
struct ScreenKeyboard : KeyboardDriver {
    bool HasScreenKeyboard() const override { return true; }
    void Open(const std::string& text_, int limit_) override { text = text_, limit = limit_, ++opened; }
    bool IsVisible() const override { return opened > closed; }
    std::string Text() const override { return text; }
    std::string text;
    int limit = 0, opened = 0, closed = 0;
};

}  // namespace

TEST(NameField, TakesTextFromTheDevicesKeyboard) {
    Stage stage;
    auto keyboard = std::make_shared<ScreenKeyboard>();
    CommonInputObject2* field = nullptr;
    stage.world.Do([&] {
        Keyboard::instance().SetDriver(keyboard);
        field = CommonInputObject2::CreateObject(stage.panel);
        field->Init(300, 60);
    });
    stage.Move({{300, 40}});  // beside the frame, but within reach
    stage.Move({{0, 0}});
    EXPECT_EQ(keyboard->opened, 1);
    EXPECT_EQ(keyboard->limit, 12);
    keyboard->text = "ズズ子";
    // opened and closed are now both 1, so the field finds the keyboard gone in the next step and
    // takes over its text.
    keyboard->closed = 1;
    stage.world.Step();
    EXPECT_EQ(field->LabelText(), "ズズ子");
    // Emptied so that the check below can only pass if Open is handed the field's last text.
    keyboard->text = "";
    stage.Move({{0, 0}});
    EXPECT_EQ(keyboard->text, "ズズ子") << "it goes on with the last text";
}

TEST(NameField, TakesTypedTextWhereThereIsNoKeyboardOnTheScreen) {
    Stage stage;
    int finished = 0;
    CommonInputObject2* field = nullptr;
    stage.world.Do([&] {
        field = CommonInputObject2::CreateObject(stage.panel);
        field->Init(300, 60);
        field->SetOnInputFinish(Bind([&] { ++finished; }));
    });
    stage.Move({{0, 0}});
    // Fifteen letters, of which the field keeps the first twelve. The input ends only when a touch
    // lands elsewhere, here 400 above the field.
    stage.world.Type("あいうえおかきくけこさしすせそ");
    stage.world.Step();
    EXPECT_EQ(finished, 0);
    stage.Move({{0, 400}});
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(field->InputText(), "あいうえおかきくけこさし");
    EXPECT_EQ(field->LabelText(), "あいうえおかきくけこさし");
}

TEST(List, ScrollsByItsRowsAndStaysWhenTheyFit) {
    Stage stage;
    BaseScrollOnlyViewer* list = nullptr;
    auto fill = [&](int rows) {
        stage.world.Do([&] {
            for (int i = 0; i < rows; ++i) list->AddRow<BaseScrollContainer>();
            list->ResetPositionWithScroll();
        });
        stage.world.Step();
    };
    auto offset = [&] { return list->m_scrollView->transform().LocalPosition().y; };
    stage.world.Do([&] {
        list = BaseScrollOnlyViewer::CreateObject<BaseScrollOnlyViewer>(stage.panel);
        list->Init(1);
        EXPECT_EQ(list->m_scrollbar->transform().LocalPosition().x, 306.0f);
        EXPECT_EQ(list->SetDepth(10), 13);
        EXPECT_EQ(list->SetSortingOrder(5), 6);
    });
    fill(3);
    float start = offset();
    EXPECT_EQ(start, 540.0f / 2.0f - 50.0f);  // the first row's upper edge at the clip's
    // Three rows of 100 fit into 540, so a pull of 100 must leave no trace.
    stage.Move({{0, 100}, {0, 150}, {0, 200}});
    EXPECT_EQ(offset(), start);
    fill(20);
    start = offset();
    // The finger goes up by 200 and then rests for five steps, so the distance comes from the pull
    // and not from a swing after the lift.
    stage.Move({{0, -100}, {0, 0}, {0, 100}, {0, 100}, {0, 100}, {0, 100}, {0, 100}, {0, 100}});
    EXPECT_GT(offset(), start + 150.0f);
    // The two pulls go down by 160 and 460, far more than the 200 before, and the second at the
    // end of Move gives the list time to spring back.
    stage.Move({{0, -100}, {0, -260}, {0, -260}});
    stage.Move({{0, 200}, {0, -100}, {0, -260}});
    EXPECT_NEAR(offset(), start, 0.5f) << "pulled beyond its start, it springs back";
}

TEST(List, StaysWhereTheFingerHoldsIt) {
    Stage stage;
    BaseScrollOnlyViewer* list = nullptr;
    stage.world.Do([&] {
        list = BaseScrollOnlyViewer::CreateObject<BaseScrollOnlyViewer>(stage.panel, false);
        list->Init(1);
        for (int i = 0; i < 20; ++i) list->AddRow<BaseScrollContainer>();
        // Placed while inactive, the list must still begin at 220 once it is shown, like one built
        // in sight.
        list->ResetPositionWithScroll();  // still hidden
        list->gameObject().SetActive(true);
    });
    stage.world.Step(2);
    auto offset = [&] { return list->m_scrollView->transform().LocalPosition().y; };
    float start = offset();
    EXPECT_EQ(start, 540.0f / 2.0f - 50.0f);
    auto finger = [&](int id, TouchPhase phase, Vec2 at) {
        stage.world.phone().Finger(id, phase, Stage::At(at));
        stage.world.Step();
    };
    finger(0, TouchPhase::BEGAN, {0, 0});
    for (float y : {20.0f, 40.0f, 60.0f}) finger(0, TouchPhase::MOVED, {0, y});
    finger(1, TouchPhase::BEGAN, {50, -100});  // a second finger taps meanwhile, and the first one's row goes
    finger(1, TouchPhase::ENDED, {50, -100});
    // With rows of 100 from 270 downwards the third reaches from 70 to -30, so it is the one the
    // finger went down on at 0. The drag has to live on without it and pay no heed to the second
    // finger, or the list wouldn't follow the full 100.
    stage.world.Do([&] { list->m_grid->gameObject().Child(2)->Destroy(); });
    for (float y : {80.0f, 100.0f}) finger(0, TouchPhase::MOVED, {0, y});
    EXPECT_NEAR(offset(), start + 100.0f, 0.5f);
    // The finger holds still for half a second before the lift, so no speed is left to carry the
    // list on.
    stage.world.Pass(0.5f);
    finger(0, TouchPhase::ENDED, {0, 100});
    stage.world.Pass(1.0f);
    EXPECT_NEAR(offset(), start + 100.0f, 0.5f);
}

TEST(List, LiesOverItsPanelAndMovesUnderAFingerOnAButton) {
    Stage stage;
    BaseScrollOnlyViewer* list = nullptr;
    int clicks = 0;
    stage.world.Do([&] {
        auto* around = stage.panel->GetComponent<UIPanel>();
        // High layers and a hit box over the whole screen put the panel in the way of touches. The
        // list must take over its sorting order and still lie above it, or neither drag nor tap
        // would reach the buttons.
        around->SetDepth(1000);
        around->SetSortingOrder(1000);
        stage.panel->AddComponent<HitBox>()->SetSize({750, 1334});  // as a dialog has one
        list = BaseScrollOnlyViewer::CreateObject<BaseScrollOnlyViewer>(stage.panel);
        list->Init();
        EXPECT_EQ(list->m_panelScroll->SortingOrder(), 1000);
        for (int i = 0; i < 20; ++i) {
            auto* button = CommonButtonBase::CreateObject<CommonButton3>(
                &list->AddRow<BaseScrollContainer>()->gameObject());
            button->Init(true);
            button->SetClickAction(Bind([&] { ++clicks; }));
        }
        list->ResetPositionWithScroll();
    });
    stage.world.Step();
    const float start = list->m_scrollView->transform().LocalPosition().y;
    // The finger goes down on a button and pulls by 150: the list moves and the button lets the
    // click go. The tap afterwards, where the finger was lifted, clicks once.
    stage.Move({{0, -130}, {0, -80}, {0, -30}, {0, 20}, {0, 20}, {0, 20}});
    EXPECT_GT(list->m_scrollView->transform().LocalPosition().y, start + 100.0f);
    EXPECT_EQ(clicks, 0);
    stage.Move({{0, 20}});
    EXPECT_EQ(clicks, 1);
}

TEST(Button, ACopyIsAliveToo) {
    Stage stage;
    int clicks = 0;
    stage.world.Do([&] {
        GameObject* row = GameObject::Create("Row", stage.panel);
        row->SetActive(false);
        auto* button = CommonButtonBase::CreateObject<CommonButton2>(row);
        button->Init();
        button->SetText("はい", 36, 0, 0);
        button->SetClickAction(Bind([&] { clicks += 100; }));
        auto* number = CommonNumberLabel::CreateObject(row);
        number->Init(Pivot::CENTER, 7);
        // The copy becomes a child of the very object being copied, so it must not contain itself:
        // two children, not three.
        GameObject* copy = row->Clone(row);  // below its original
        EXPECT_EQ(copy->ChildCount(), 2);
        copy->SetParent(stage.panel, Keep::LOCAL);
        copy->SetActive(true);
        copy->Child(1)->GetComponent<CommonNumberLabel>()->SetValue(12);
        EXPECT_EQ(number->GetValue(), 7);
        auto* twin = copy->Child(0)->GetComponent<CommonButton2>();
        twin->SetText("いいえ", 36, 0, 0);
        twin->SetGray(false);
        // Replaces the copied action for the copy alone. A click that ran the original's would add
        // 100, so the final 1 rules that out.
        twin->SetClickAction(Bind([&] { ++clicks; }));
    });
    stage.world.Step();
    stage.Move({{0, 0}});
    EXPECT_EQ(clicks, 1);
}

TEST(SpriteReserver, BuildsClearedSpritesAgain) {
    Stage stage;
    stage.world.Do([&] {
        GameObject* console = GameObject::Create("Console", stage.panel);
        GameObject* lamp = GameObject::Create("Lamp", console);
        lamp->SetActive(false);
        lamp->transform().SetLocalPosition({10.0f, 20.0f});
        lamp->transform().SetLocalScale({-1.0f, 1.0f, 1.0f});
        auto* sprite = lamp->AddComponent<SpriteWidget>();
        sprite->SetAtlas(BaseSceneController::LoadResAtlas("UI"));
        sprite->SetSpriteName("dialog_s");
        sprite->SetType(UIBasicSprite::Type::SLICED);
        sprite->SetSize(300, 80);
        sprite->SetColor({1.0f, 0.5f, 0.0f, 0.3f});
        sprite->SetDepth(7);
        auto* reserver = console->AddComponent<UISpriteReserver>();
        // Has to come before ClearSprite: it notes the sprites, those of inactive objects too, and
        // once they are removed Revert_CommonSprite has only these notes to build from.
        reserver->Reserve();
        reserver->ClearSprite();
        EXPECT_FALSE(lamp->GetComponent<SpriteWidget>());
        EXPECT_TRUE(reserver->isClear());
        for (int time = 0; time < 2; ++time) {  // a second time in the place of the first
            // In the second round a sprite is already there; it is replaced, so the count stays 1.
            reserver->Revert_CommonSprite();
            auto* again = lamp->GetComponent<CommonSprite>();
            ASSERT_TRUE(again);
            EXPECT_EQ(lamp->GetComponents<SpriteWidget>().size(), 1u);
            EXPECT_EQ(again->GetSpName(), "dialog_s");
            EXPECT_EQ(again->width(), 300);
            EXPECT_EQ(again->GetColor(), (Color{1.0f, 0.5f, 0.0f, 0.3f}));
            EXPECT_EQ(again->GetDepth(), 7);
            EXPECT_EQ(lamp->transform().LocalPosition(), Vec3(10.0f, 20.0f));
            EXPECT_EQ(lamp->transform().LocalScale(), Vec3(-1.0f, 1.0f, 1.0f));
            EXPECT_FALSE(lamp->ActiveSelf());
        }
    });
}

TEST(MeshRenderer, IsAClosedFan) {
    Stage stage;
    CommonMeshRenderer* shape = nullptr;
    stage.world.Do([&] {
        shape = GameObject::Create("Shadow", stage.panel)->AddComponent<CommonMeshRenderer>();
        shape->Init({{-1, -1}, {-1, 1}, {1, 1}, {1, -1}});
        // Vertex 0 is the added middle, the corners are 1 to 4. Each triangle joins a corner, the
        // middle and the next corner; 4, 0, 1 leads back to the first and closes the fan.
        EXPECT_EQ(shape->m_mesh->triangles, (std::vector{1, 0, 2, 2, 0, 3, 3, 0, 4, 4, 0, 1}));
        EXPECT_EQ(shape->SetSortingOrder(7), 8);
        // The index counts corners from 0 and leaves out the middle, so 2 changes vertex 3, while
        // 4 is past the last corner and changes nothing.
        shape->UpdateVertex(2, {5, 5});
        shape->UpdateVertex(4, {9, 9});  // there is none
    });
    stage.world.Step();
    EXPECT_EQ(shape->m_mesh->vertices, (std::vector<Vec3>{{}, {-1, -1}, {-1, 1}, {5, 5}, {1, -1}}));
}

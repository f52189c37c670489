/*
 * Plays touches, keys and wheel turns to a simulated phone and checks what the widget layer makes
 * of them, along with text layout, alpha, cloning and the draw list. Objects are built inside
 * world.Do. Raw input goes to world.phone() and takes effect in the frames that Step runs, while
 * after Tap, Drag and Type the result can be read at once. Most tests start from Screen_, whose
 * boxes write their notices to one shared log; Taken empties it, so each check sees only what came
 * since the last one.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/LineRenderer.h"
#include "engine/kernel/Members.h"
#include "engine/text/Font.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/TextField.h"
#include "engine/widget/TextWidget.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "tests/harness/World.h"

using namespace engine;

namespace {

// A screen of 750 x 1334 with one camera and one panel; notices are noted with the object's name.
struct Screen_ {
    World world;
    GameObject* root = nullptr;
    GameObject* panel = nullptr;
    // Notices in the order they came, each followed by a space, which is why the expected strings
    // end in one.
    std::string log;

    Screen_() {
        world.Do([&] {
            // With this off, a drag that ends inside its box closes with "end" alone; the cases
            // below expect an "out" just where the finger leaves the box.
            panel = World::MakePanel();
            root = panel->Parent();
            root->Find("Camera")->GetComponent<EventCamera>()->isCallOnDragOut = false;
        });
    }
    // Without a parent the box hangs from the panel. With widget false there is nothing to carry a
    // depth, so the depth argument is ignored and the HitBox ranks by other means.
    GameObject* Box(std::string name, Vec2 at, Vec2 size, Order depth, GameObject* parent = nullptr,
                    bool widget = true) {
        GameObject* box = GameObject::Create(name, parent ? parent : panel);
        box->transform().SetLocalPosition(at);
        if (widget) box->AddComponent<ColorWidget>()->SetDepth(depth);
        box->AddComponent<HitBox>()->SetSize({size.x, size.y, 0});
        // The lambdas hold this, so a Screen_ must stay at its address as long as its boxes can
        // send notices.
        TouchListener* l = TouchListener::Get(*box);
        l->onPress = Bind(box, [this](GameObject* o, bool down) { log += o->Name() + (down ? "+ " : "- "); });
        l->onClick = Bind(box, [this](GameObject* o) { log += o->Name() + "click "; });
        l->onDragStart = Bind(box, [this](GameObject* o) { log += o->Name() + "start "; });
        l->onDragOver = Bind(box, [this](GameObject* o) { log += o->Name() + "over "; });
        l->onDragOut = Bind(box, [this](GameObject* o) { log += o->Name() + "out "; });
        l->onDragEnd = Bind(box, [this](GameObject* o) { log += o->Name() + "end "; });
        l->onCancel = Bind(box, [this](GameObject* o) { log += o->Name() + "cancel "; });
        return box;
    }
    // Turns an offset from the middle of the screen into screen pixels: (375, 667) is half of 750
    // x 1334, so At(-100, 0) is (275, 667). Boxes placed on the panel use the same offsets.
    static Vec2 At(float x, float y) { return {375 + x, 667 + y}; }
    std::string Taken() { return std::exchange(log, ""); }
};

}  // namespace

TEST(Touch, NoticesComeInOrder) {
    Screen_ s;
    s.world.Do([&] {
        s.Box("a", {0, 0}, {100, 100}, 5);
        s.Box("b", {200, 0}, {100, 100}, 5);
    });
    s.world.Step();
    // Box a covers x from -50 to 50 and b from 150 to 250. A slip of 10 still clicks, while one of
    // 80 doesn't, though it too ends on a. A drag to 100 ends in the gap. The box that was pressed
    // gets the end and the release wherever the finger is by then; b only hears "over". A touch
    // that begins outside both belongs to nobody, even when it arrives on a.
    struct {
        const char* name;
        Vec2 from, to;
        const char* notices;
    } cases[] = {
        {"tap", {0, 0}, {0, 0}, "a+ a- aclick "},
        {"slips inside", {0, 0}, {10, 0}, "a+ astart aover aend a- aclick "},
        {"slips far inside", {-40, 0}, {40, 0}, "a+ astart aover aend a- "},
        {"leaves", {0, 0}, {100, 0}, "a+ astart aover aout aend a- "},
        {"to another", {0, 0}, {200, 0}, "a+ astart aover aout bover aend a- "},
        {"into it from outside", {-100, 0}, {0, 0}, ""},
    };
    for (auto& c : cases) {
        s.world.Drag(Screen_::At(c.from.x, c.from.y), Screen_::At(c.to.x, c.to.y), 10);
        EXPECT_EQ(s.Taken(), c.notices) << c.name;
    }
    // Two fingers are two touches.
    s.world.phone().Finger(1, TouchPhase::BEGAN, Screen_::At(0, 0));
    s.world.phone().Finger(2, TouchPhase::BEGAN, Screen_::At(200, 0));
    s.world.Step();
    // Finger 1 goes up while finger 2 is still down, so a must get its release and click without
    // touching b's press.
    s.world.phone().Finger(1, TouchPhase::ENDED, Screen_::At(0, 0));
    s.world.Step();
    s.world.phone().Finger(2, TouchPhase::ENDED, Screen_::At(200, 0));
    s.world.Step();
    EXPECT_EQ(s.Taken(), "a+ b+ a- aclick b- bclick ");
    // A mouse that hurries on after its click.
    for (const TouchPhase phase : {TouchPhase::BEGAN, TouchPhase::ENDED})
        s.world.phone().Finger(1, phase, Screen_::At(0, 0));
    // Press, release and move are all sent before the first frame runs. They must be taken one
    // after another at their own places: the move to b may neither spoil the click on a nor start
    // a drag.
    s.world.phone().Finger(1, TouchPhase::MOVED, Screen_::At(200, 0));
    s.world.Step(3);
    EXPECT_EQ(s.Taken(), "a+ a- aclick ");
    // Taken away by the system: no release, no click.
    s.world.phone().Finger(1, TouchPhase::BEGAN, Screen_::At(0, 0));
    s.world.Step();
    s.world.phone().Finger(1, TouchPhase::CANCELLED, Screen_::At(0, 0));
    s.world.Step(2);
    EXPECT_EQ(s.Taken(), "a+ acancel ");
    // So does a stay in the background, where nobody sees the finger go.
    s.world.phone().Finger(1, TouchPhase::BEGAN, Screen_::At(0, 0));
    s.world.Step();
    // The end of this finger is never sent, so the press can only be closed by the pause or the
    // return. The log is read after both, which leaves open which of the two sends the cancel.
    s.world.phone().Pause();
    s.world.Step();
    s.world.phone().Resume();
    s.world.Step();
    EXPECT_EQ(s.Taken(), "a+ acancel ");
    // A touch left over from before the pause would still count as held here, and could swallow
    // the tap that follows.
    s.world.Do([] { EXPECT_FALSE(Touches::IsHeld()); });
    s.world.Tap(Screen_::At(0, 0));
    EXPECT_EQ(s.Taken(), "a+ a- aclick ");
    // Switched off in mid-press: nothing more.
    s.world.phone().Finger(1, TouchPhase::BEGAN, Screen_::At(0, 0));
    s.world.Step();
    // The press is closed with a cancel, and the finger's end, which comes later, must add neither
    // a release nor a click.
    s.world.Do([&] { s.panel->Find("a")->GetComponent<HitBox>()->SetEnabled(false); });
    s.world.phone().Finger(1, TouchPhase::ENDED, Screen_::At(0, 0));
    s.world.Step();
    EXPECT_EQ(s.Taken(), "a+ acancel ");
}

// Each case takes a point in the box's own plane, carries it to the world and on to the screen,
// and asks for a hit there. What is expected thus depends on the box's size alone, however box and
// camera are turned: half of 80 is 40, so (35, -35) is on it and (45, 0) is 5 beyond its edge.
TEST(Touch, FlatThingsInACourseAreHitWhereTheyAreSeen) {
    Screen_ s;
    s.world.Do([&] {
        Camera* camera = s.root->Find("Camera")->GetComponent<Camera>();
        camera->SetPerspective(60);
        camera->SetViewport({0.0f, 0.5f, 1.0f, 0.5f});
        camera->transform().SetLocalPosition({0, 500, -1500});
        camera->transform().SetLocalAngles({20, -15, 0});
        camera->SetPlanes(0.001f, 100);
        GameObject* box = s.Box("sign", {-300, 100}, {80, 80}, 0);
        box->transform().SetLocalPosition({-300, 100, 900});
        // A scale of 0 leaves the box's matrix without an inverse, so the hit can't be found by
        // simply carrying the ray back into the box's space.
        box->transform().SetLocalScale({1, 1, 0});  // as widgets often are
        box->transform().SetLocalAngles({0, 40, 0});
        // Lies at z -3000, behind the camera at -1500. A line through the screen point would meet
        // it if followed backwards, and its depth of 9 would then beat the sign's 0.
        GameObject* behind = s.Box("behind", {0, 0}, {9000, 9000}, 9);
        behind->transform().SetLocalPosition({0, 0, -3000});
        struct {
            Vec2 local;
            const char* hit;
        } const cases[] = {{{0, 0}, "sign"}, {{35, -35}, "sign"}, {{45, 0}, ""}, {{0, -45}, ""}};
        for (const auto& c : cases) {
            const Vec3 at = camera->WorldToScreen(box->transform().ToWorld(c.local));
            GameObject* hit = TouchSystem::instance().Find({at.x, at.y});
            EXPECT_EQ(hit ? hit->Name() : "", c.hit) << c.local.x << " " << c.local.y;
        }
        // Now the box is large enough to fill the view, so a miss can only come from the viewport:
        // it begins at half of 1334, which is 667, and 600 lies under that.
        box->GetComponent<HitBox>()->SetSize({9000, 9000, 0});
        EXPECT_EQ(TouchSystem::instance().Find({375, 600}),
                  nullptr);  // below the camera's part of the screen
    });
}

TEST(Touch, TheTopmostBoxWins) {
    Screen_ s;
    s.world.Do([&] {
        s.Box("low", {0, 0}, {400, 400}, 1);
        s.Box("high", {0, 0}, {200, 200}, 9);
        // A dialog's area without a widget ranks just below its own buttons, and above all behind it.
        GameObject* panel = GameObject::Create("Dialog", s.panel);
        // A panel's depth counts before a widget's: the button has depth 2 and "high" has 9, yet
        // the button wins because its panel has 3.
        panel->AddComponent<UIPanel>()->SetDepth(3);
        GameObject* area = s.Box("area", {0, 0}, {700, 700}, 0, panel, false);
        s.Box("button", {0, 0}, {50, 50}, 2, area);
        GameObject* clip = GameObject::Create("Clip", s.panel);
        clip->AddComponent<UIPanel>()->SetDepth(5);
        // The clip shows y from 450 to 550 and x from -50 to 50. The box in it reaches to x 150,
        // but a touch at x 60 is outside the clip and must find nothing.
        clip->GetComponent<UIPanel>()->SetSoftClip({0, 500}, {100, 100});
        s.Box("clipped", {0, 500}, {300, 300}, 0, clip);
        // No height is left of this box, so the search must pass over it, whatever its depth and
        // panel.
        GameObject* flat = s.Box("flat", {0, 0}, {900, 900}, 99, clip);
        flat->transform().SetLocalScale({1, 0, 1});
    });
    s.world.Step();
    struct {
        Vec2 at;
        const char* hit;
    } cases[] = {
        {{0, 0}, "button"}, {{40, 0}, "area"}, {{0, 500}, "clipped"}, {{60, 500}, ""}, {{0, -660}, ""}};
    for (auto& c : cases) {
        s.world.Do([&] {
            GameObject* hit = TouchSystem::instance().Find(Screen_::At(c.at.x, c.at.y));
            EXPECT_EQ(hit ? hit->Name() : "", c.hit) << c.at.x << " " << c.at.y;
        });
    }
    EXPECT_TRUE(s.world.Tap("button"));
    EXPECT_EQ(s.Taken(), "button+ button- buttonclick ");
    EXPECT_FALSE(s.world.Tap("UI Root/Panel/high"));  // the dialog lies over it
    // An inactive dialog takes its area and button out of the search with it, so the two boxes
    // behind it compete again, and depth 9 beats 1.
    s.world.Do([&] { s.panel->Find("Dialog")->SetActive(false); });
    s.world.Do([&] { EXPECT_EQ(TouchSystem::instance().Find(Screen_::At(0, 0))->Name(), "high"); });
}

TEST(Widgets, PivotAndCornerFactors) {
    Screen_ s;
    s.world.Do([&] {
        GameObject* object = GameObject::Create("w", s.panel);
        ColorWidget* widget = object->AddComponent<ColorWidget>();
        widget->SetSize(101, 40);
        // Changing the pivot moves the object and leaves the picture where it was. The left edge
        // of a width of 101 is at -50.5, which becomes -50, and the top of a height of 40 is at
        // 20. The rectangle then hangs right and down from that corner.
        widget->SetPivot(Pivot::TOP_LEFT);
        EXPECT_EQ(object->transform().LocalPosition(), Vec3(-50, 20, 0));  // half to even
        EXPECT_EQ(widget->LocalRect(), (Rect{0, -40, 101, 40}));
        ColorWidget* parent = s.panel->AddComponent<ColorWidget>();
        parent->SetAlpha(0.5f);
        widget->SetAlpha(0.5f);
        // Three factors are multiplied: the widget's own 0.5, that of the widget above it and that
        // of the panel, which makes 0.125.
        s.panel->GetComponent<UIPanel>()->SetAlpha(0.5f);
        EXPECT_FLOAT_EQ(widget->FinalAlpha(), 0.125f);
    });
}

TEST(Widgets, AWidgetThatIsDestroyedAloneNoLongerDimsThoseBelow) {
    Screen_ s;
    s.world.Do([&] {
        auto* above = GameObject::Create("above", s.panel)->AddComponent<ColorWidget>();
        auto* below = GameObject::Create("below", &above->gameObject())->AddComponent<ColorWidget>();
        above->SetAlpha(0.5f);
        // Disabling is not enough to lift the dimming; below keeps the factor 0.5 until the
        // component itself is gone.
        above->SetEnabled(false);
        EXPECT_FLOAT_EQ(below->FinalAlpha(), 0.5f);
        // This takes away the component and not its object, so below lives on and has to find its
        // alpha anew.
        above->Destroy();
        EXPECT_FLOAT_EQ(below->FinalAlpha(), 1.0f);
    });
}

TEST(Widgets, FieldsWrittenByDataShow) {
    Screen_ s;
    s.world.Do([&] {
        TextWidget* text = GameObject::Create("text", s.panel)->AddComponent<TextWidget>();
        text->SetText("ズズベル");
        LineRenderer* line = GameObject::Create("line")->AddComponent<LineRenderer>();
        line->SetPoints({{0, 0, 0}, {1, 0, 0}});
        // Uses up the changes made while building, so that the first turn of the loop starts from
        // a list with nothing to rebuild.
        Drawing::instance().MakeList();
        const struct {
            Component* component;
            const char* field;
            MemberValue value;
        } cases[] = {{text, "spacingX", 9}, {text, "vertical", true}, {line, "startWidth", 3.0f}};
        for (const auto& c : cases) {
            EXPECT_EQ(Drawing::instance().MakeList().rebuiltQuads, 0);
            // Writes by name through the member table, once each with a whole number, a bool and a
            // float. The table's set must mark the component as changed, or the old quads would
            // stay on the screen. The MakeList after it also clears the ground for the next row.
            MemberTable::Of(*c.component).Find(c.field)->set(*c.component, c.value);
            EXPECT_GT(Drawing::instance().MakeList().rebuiltQuads, 0) << c.field;
        }
    });
}

TEST(Widgets, ANewColourIsDrawn) {
    Screen_ s;
    s.world.Do([&] {
        ColorWidget* widget = GameObject::Create("w", s.panel)->AddComponent<ColorWidget>();
        // Makes a new list at each call, so a colour kept from an earlier list would show up here.
        auto drawn = [] { return Drawing::instance().MakeList().vertices[0].color; };
        EXPECT_EQ(drawn(), Rgba(255, 255, 255));
        widget->SetColor({1.0f, 0.0f, 0.0f});
        EXPECT_EQ(drawn(), Rgba(255, 0, 0));
        // 0.2 of 255 is 51, and the red set before has to stay.
        widget->SetAlpha(0.2f);
        EXPECT_EQ(drawn(), Rgba(255, 0, 0, 51));
    });
}

TEST(Texts, ShrinkWrapAndBear) {
    Screen_ s;
    s.world.Do([&] {
        TextWidget* text = GameObject::Create("t", s.panel)->AddComponent<TextWidget>();
        // Signs are 32 wide at full size, so one line fits the height of 35 but two don't. Both
        // are then shrunk to 16 a sign, and the width goes from 64 to 32.
        text->SetSize(200, 35);
        text->SetSpacing(0, 3);
        text->SetText("一行");
        EXPECT_FLOAT_EQ(text->PrintedSize().x, 64);
        text->SetText("一行\n二行");
        EXPECT_FLOAT_EQ(text->PrintedSize().x, 32);  // two lines come out half as large
        // Ten signs would be 320 wide at full size, so they must be wrapped or shrunk to stay
        // within 200.
        text->SetText("あいうえおかきくけこ");
        EXPECT_LE(text->PrintedSize().x, 200);
        // The colour tags take no room: two signs of 32 are left.
        text->SetText("[E61A1A]赤[-]い");
        EXPECT_FLOAT_EQ(text->PrintedSize().x, 64);
        // What players call themselves must not break anything.
        for (const char* name : {"[[[", "[E61A1", "[-][-]", "]", "\xF0\x9F\x98\x80\xF0\x9F\x91\x8D",
                                 "\xD9\x85\xD8\xB1", "\xFF\xFE", "[zzzzzz]"}) {
            // Unfinished tags, closers without an opener and bytes that are no UTF-8 may print as
            // they like, but must stay within the label, give or take half a unit.
            text->SetText(name);
            Vec2 size = text->PrintedSize();
            EXPECT_LE(size.x, 200.5f) << name;
            EXPECT_LE(size.y, 35.5f) << name;
        }
        // Only real tags go; brackets round other text are part of what was written.
        EXPECT_EQ(WithoutMarkUp("[E61A1A]赤[-][あ]"), "赤[あ]");
    });
    s.world.Step();
}

// Eleven signs a line.
TEST(Texts, LinesBreakWhereAReaderWould) {
    World world;
    world.Do([] {
        // A full-width sign is 10 wide at this size, so eleven take 110 of the 111 and a twelfth
        // has to go to the next line.
        TextStyle style{.font = Fonts::instance().Get("Mplus1-Medium"), .size = 10.0f};
        // A slash in the expected text stands for a line break. Cutting the first text after
        // eleven signs would split オンライン, so the break moves back to just after は, the seventh
        // sign. The comma may not begin a line and therefore takes さ down with it.
        struct {
            const char *text, *lines;
        } const CASES[] = {
            {"ビビリバトルはオンライン対戦だぞ", "ビビリバトルは/オンライン対戦だぞ"},
            {"オマエのビビリを計れるぞ", "オマエのビビリを/計れるぞ"},
            {"あいうえおかきくけこさ、", "あいうえおかきくけこ/さ、"},
            {"一二三四五六七八九十一", "一二三四五六七八九十一"},
            {"短い\n行", "短い/行"},
        };
        for (const auto& row : CASES) {
            std::u32string lines;
            int line = 0;
            for (const PlacedGlyph& glyph : LayOut(row.text, style, 111.0f, 0.0f).glyphs) {
                // The line break itself yields no glyph; it shows only as a change of the line
                // number.
                if (glyph.line != line) lines += U'/';
                line = glyph.line;
                lines += glyph.shape.code;
            }
            EXPECT_EQ(ToUtf8(lines), row.lines);
        }
    });
}

TEST(Texts, SignsThatAFontLacksComeFromAnother) {
    World world;
    world.Do([] {
        for (const char* name : {"Mplus1-Medium", "Mplus1Code-Medium", "Mplus1-Black", "Mplus1-Bold"}) {
            std::vector<ShapedGlyph> glyphs = Fonts::instance().Get(name)->Shape(U"！～※【★】Ｏ");
            ASSERT_EQ(glyphs.size(), 7u) << name;
            for (size_t i = 0; i < glyphs.size(); ++i) {
                // Glyph 0 is what a font gives for a sign it doesn't have.
                EXPECT_NE(glyphs[i].glyph, 0u) << name << " " << i;
                // Clusters count from the start of the whole text, also where a sign in the middle
                // was taken from another font.
                EXPECT_EQ(glyphs[i].cluster, i) << name;
                EXPECT_NEAR(glyphs[i].advance, 1.0f, 0.02f) << name << " " << i;
            }
            // The yen sign is there, but narrow: prices keep their font.
            EXPECT_EQ(Fonts::instance().Get(name)->Shape(U"￥")[0].font, Fonts::instance().Get(name).get());
        }
    });
}

TEST(Texts, FieldsCountWhatIsCommitted) {
    Screen_ s;
    TextField* field = nullptr;
    int submitted = 0;
    s.world.Do([&] {
        GameObject* object = s.Box("field", {0, 0}, {300, 60}, 1);
        field = object->AddComponent<TextField>();
        field->characterLimit = 4;
        field->returnKey = TextField::ReturnKey::SUBMIT;
        field->onSubmit = Bind(field, [&] { ++submitted; });
        field->SetLabel(GameObject::Create("label", object)->AddComponent<TextWidget>());
    });
    s.world.Step();
    // No field has been tapped yet, so the typed text must go nowhere.
    s.world.Type("nobody listens");
    EXPECT_EQ(field->Value(), "");
    s.world.Tap(Screen_::At(0, 0));
    // Text that is still being composed isn't part of the value, and Enter belongs to the input
    // method meanwhile, so it must not submit.
    s.world.phone().Compose("ずずべる", 4);
    s.world.phone().Press(TextKey::ENTER);  // chooses a suggestion
    s.world.Step();
    EXPECT_EQ(submitted, 0);
    EXPECT_EQ(field->Value(), "");
    // Ends the composing without committing anything. Of the five signs typed next, the limit of 4
    // drops the last.
    s.world.phone().Compose("", 0);
    s.world.Type("ズズベル!");
    EXPECT_EQ(field->Value(), "ズズベル");
    s.world.phone().Press(TextKey::BACKSPACE);
    s.world.Step();
    // The sign is refused whole, since half of a surrogate pair would be no character.
    s.world.Type("\xF0\x9F\x98\x80");  // two units where one is left
    EXPECT_EQ(field->Value(), "ズズベ");
    // With nothing being composed, the same key now submits, and the count goes to 1.
    s.world.phone().Press(TextKey::ENTER);
    s.world.Step();
    EXPECT_EQ(submitted, 1);
    s.world.Tap(Screen_::At(0, 0));
    s.world.Do([&] { field->gameObject().SetActive(false); });
    s.world.Do([&] { field->gameObject().SetActive(true); });
    s.world.Tap(Screen_::At(0, 0));
    s.world.Type("ル");
    EXPECT_EQ(field->Value(), "ズズベル") << "hidden while it was selected, it takes the next tap";
}

TEST(Texts, TabLeadsToTheNextField) {
    Screen_ s;
    std::vector<TextField*> fields;
    s.world.Do([&] {
        for (const float y : {100.0f, 0.0f, -100.0f})
            fields.push_back(s.Box("field", {0, y}, {300, 60}, 1)->AddComponent<TextField>());
    });
    s.world.Step();
    s.world.Tap(Screen_::At(0, 0));
    // The tap selects the middle field, which gets "b". Tab leads to the last one for "c", then
    // round to the first for "a", and once more to the middle, which ends up with "bb". The fields
    // are made from top to bottom, so position and creation give the same order.
    for (const char* typed : {"b", "c", "a"}) {
        s.world.Type(typed);
        s.world.phone().Press(TextKey::TAB);
        s.world.Step();
    }
    s.world.Type("b");
    EXPECT_EQ(fields[0]->Value() + " " + fields[1]->Value() + " " + fields[2]->Value(), "a bb c");
}

TEST(Lists, ScrollOnlyWhatDoesNotFit) {
    Screen_ s;
    GameObject* scroll = nullptr;
    s.world.Do([&] {
        scroll = GameObject::Create("Scroll", s.panel);
        scroll->AddComponent<UIPanel>()->SetDepth(2);
        // The clip is 400 high around 0, so a list at its start has its upper edge at 200.
        scroll->GetComponent<UIPanel>()->SetSoftClip({0, 0}, {300, 400});
        scroll->AddComponent<ScrollView>();
        scroll->AddComponent<Grid>();
        for (int i = 0; i < 3; ++i) {
            GameObject* row = s.Box("row", {0, 0}, {300, 100}, 1, scroll);
            row->GetComponent<Widget>()->SetSize(300, 100);
            row->AddComponent<DragScroll>();
        }
        scroll->GetComponent<Grid>()->Reposition();
        scroll->GetComponent<ScrollView>()->ResetPosition();
    });
    // The upper edge of the first row: scrolling moves the scroll object itself, so its y is added
    // to the row's, and 50 is half of the row's height.
    auto top = [&] {
        return scroll->transform().LocalPosition().y + scroll->Child(0)->transform().LocalPosition().y + 50;
    };
    s.world.Step();
    EXPECT_FLOAT_EQ(top(), 200);
    s.world.Drag(Screen_::At(0, 0), Screen_::At(0, 100), 10);
    EXPECT_FLOAT_EQ(top(), 200);
    s.world.Do([&] {
        // With thirteen rows the list no longer fits, and the same drag that did nothing before
        // must now carry it up by about 100.
        for (int i = 0; i < 10; ++i) scroll->Child(0)->Clone(scroll);
        scroll->GetComponent<Grid>()->Reposition();
    });
    s.world.Drag(Screen_::At(0, 0), Screen_::At(0, 100), 10);
    EXPECT_GT(top(), 290);
    // Pulls down by 330, well past the start that lies about 100 away; the 120 frames give the
    // list time to come back.
    s.world.Drag(Screen_::At(0, 150), Screen_::At(0, -180), 5);
    s.world.Step(120);
    EXPECT_NEAR(top(), 200, 0.6f);  // springs back to its start

    // The wheel turns the list under the mouse.
    for (const float x : {0.0f, 300.0f}) {
        // Only a move is sent and no press, so this is a mouse hovering. At x 300 it is outside
        // the list, which ends at 150, and the wheel must do nothing: the first turn moved the
        // list by more than 200, so a second like it would take it beyond 600.
        s.world.phone().Finger(-1, TouchPhase::MOVED, Screen_::At(x, 0));
        for (int i = 0; i < 3; ++i) s.world.phone().Wheel(-1.0f);
        s.world.Step(120);
        EXPECT_GT(top(), 400);
        EXPECT_LT(top(), 600);
    }
}

TEST(Widgets, ACopyLooksLikeItsOriginal) {
    World world;
    world.Do([&] {
        GameObject::Create("camera")->AddComponent<Camera>()->SetOrthographic(1000);
        GameObject* original = GameObject::Create("panel");
        auto* panel = original->AddComponent<UIPanel>();
        panel->SetSoftClip({10, 20}, {300, 200}, {5, 5});
        auto* picture = GameObject::Create("picture", original)->AddComponent<TextureWidget>();
        picture->SetTexture(Texture::Create(8, 8, {255, 0, 0, 255}));
        picture->SetUvRect({0.25f, 0, 0.5f, 1});
        picture->SetSize(120, 60);
        picture->SetPivot(Pivot::BOTTOM_LEFT);
        picture->transform().SetLocalPosition({30, 40, 0});
        picture->Set_vertexAdjust_rt_x(0.8f);
        picture->SetGradient(true);
        picture->SetGradientColors({1, 0, 0, 1}, {0, 1, 0, 1});
        // 2 to the power of 40 doesn't fit into 32 bits, so a copy that passed through a smaller
        // number would lose it.
        picture->SetDepth(Order{1} << 40);  // as chains of depths go on
        auto* box = GameObject::Create("behind", original)->AddComponent<ColorWidget>();
        box->SetPivot(Pivot::TOP_RIGHT);
        box->SetColor({0.2f, 0.4f, 0.6f, 0.5f});

        struct Picture {
            std::vector<Vec3> places;
            std::vector<Vec2> uv;
            std::vector<uint32_t> colors;
            std::array<Vec4, CLIP_ROWS> clip;
            // Compares member by member and exactly, so the copy has to give the very same floats.
            bool operator==(const Picture&) const = default;
        };
        auto draw = [] {
            const DrawList& list = Drawing::instance().MakeList();
            Picture all;
            for (size_t i = 0; i < list.vertexCount; ++i) {
                const StreamVertex& v = list.vertices[i];
                all.places.push_back(v.position), all.uv.push_back(v.uv);
                // Packs red into the highest byte and alpha into the lowest: opaque red becomes
                // 0xFF0000FF.
                all.colors.push_back(uint32_t{v.color.r} << 24 | v.color.g << 16 | v.color.b << 8 |
                                     v.color.a);
            }
            if (!list.clips.empty()) all.clip = list.clips.back().rows;
            return all;
        };
        const Picture before = draw();
        // Two quads of four corners each. Without this check, two empty pictures would count as
        // equal.
        ASSERT_EQ(before.places.size(), 8u);
        GameObject* copy = original->Clone();
        // The original has to be out of sight before the second drawing, or both would be drawn
        // and the counts would differ.
        original->SetActive(false);
        EXPECT_TRUE(draw() == before);
        EXPECT_EQ(copy->Find("picture")->transform().LocalPosition(), Vec3(30, 40, 0));
    });
}

/*
 * Tests the dialogs' layout, depths, animations and touches on a bare screen without a game scene.
 * DialogScreen sets up a root, a camera and a panel, and an area behind everything that counts the
 * touches let through. Make() creates a dialog, initialises it and gives it a depth above that
 * area. The tests then show, hide or tap it, let time pass and compare its state with the log of
 * its callbacks. Card and Page open protected sprites so that positions can be read directly.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/ui/CommonDialog.h"
#include "game/ui/UISelectConfirmDialog.h"
#include "tests/harness/World.h"

using namespace engine;
using namespace game;

namespace {

using Way = BaseCommonDialog::ViewAnimeType;

// A screen of 750 x 1334 whose whole area can be touched behind whatever is shown.
struct DialogScreen {
    World world;
    GameObject* panel = nullptr;
    int behind = 0;  // touches that no dialog kept back

    DialogScreen() {
        world.Do([&] {
            auto* root = Util::CreateObject<UIRoot>(nullptr, "UI Root");
            auto* camera = Util::CreateObject<Camera>(&root->gameObject(), "Camera");
            camera->gameObject().AddComponent<EventCamera>();
            panel = &Util::CreateObject<UIPanel>(&root->gameObject(), "Panel")->gameObject();
            auto* area = Util::CreateObject<HitBox>(panel, "Behind");
            area->SetSize({750, 1334});
            area->gameObject().AddComponent<Widget>()->SetDepth(-1);
            TouchListener::Get(area->gameObject())->onClick = Bind([this] { ++behind; });
        });
    }
    // Init() comes before SetDepth(), since the depth is handed on to the parts that Init()
    // creates.
    template <class Dialog>
    Dialog* Make() {
        Dialog* dialog = nullptr;
        world.Do([&] {
            dialog = Util::CreateObject<Dialog>(panel, "Dialog", false);
            dialog->Init();
            dialog->SetDepth(10);
        });
        return dialog;
    }
    // Takes a place measured from the middle of the screen, the way the panel's children are
    // placed, and moves it by half of 750 and 1334.
    void TapAt(Vec3 place) { world.Tap({375 + place.x, 667 + place.y}); }
};

// A corner of a centred sprite, from its parent's middle.
Vec2 CornerOf(const CommonSprite& sprite, float x, float y, float sideX, float sideY) {
    // The factors x and y say how far a corner reaches from the centre, with 1 for the full half
    // size, and the sides give the direction. A sprite 600 wide at its parent's middle with factor
    // 0.95 has its right corner at 285.
    const Vec3 at = sprite.transform().LocalPosition();
    return {at.x + sideX * x * static_cast<float>(sprite.width()) * 0.5f,
            at.y + sideY * y * static_cast<float>(sprite.height()) * 0.5f};
}

// Shows a card's inner parts.
struct Card : CommonDialog2 {
    using CommonDialog2::m_spBg, CommonDialog2::m_spBubbleLT, CommonDialog2::m_spBubbleRB;
};
struct Page : CommonDialog {
    using CommonDialog::m_spBgMulti, CommonDialog::m_spRing;
    using CommonDialog::m_spBubbleLT, CommonDialog::m_spBubbleRB;
};

}  // namespace

TEST(Dialogs, PartsFollowTheSize) {
    DialogScreen screen;
    Card* card = screen.Make<Card>();
    Page* page = screen.Make<Page>();
    screen.world.Do([&] {
        struct Row {
            int32_t width, height, cardWidth, cardHeight, dotsWidth, dotsHeight;
            Vec3 dots;
        };
        // The second row asks for less than the smallest card and gets 588 x 347. The dots' outer
        // edge stays 16 units inside the card's: at width 600 it lies at 27 + 514 / 2 = 284,
        // against 300.
        for (const Row& row :
             {Row{600, 400, 600, 400, 514, 273, {27, -47}}, Row{500, 300, 588, 347, 488, 247, {34, -34}},
              Row{588, 1000, 588, 1000, 538, 297, {9, -335}}}) {
            card->SetSize(row.width, row.height);
            EXPECT_EQ(card->m_spBg->width(), row.cardWidth);
            EXPECT_EQ(card->m_spBg->height(), row.cardHeight);
            EXPECT_EQ(card->m_spBubbleRB->width(), row.dotsWidth);
            EXPECT_EQ(card->m_spBubbleRB->height(), row.dotsHeight);
            EXPECT_EQ(card->m_spBubbleRB->transform().LocalPosition(), row.dots) << row.height;
            // The dots at the upper left mirror those at the lower right through the card's
            // middle.
            EXPECT_EQ(card->m_spBubbleLT->transform().LocalPosition(), -row.dots) << row.height;
        }
        page->SetSize(600, 400);
        EXPECT_EQ(page->m_spBubbleLT->transform().LocalPosition(), Vec3(-288, 198));
        EXPECT_EQ(page->m_spBubbleRB->transform().LocalPosition(), Vec3(298, -186));
        EXPECT_EQ(page->m_spBgMulti->width(), 586);
        // The ring is 24 units narrower than the page. Below, a width of 100 gives a ring of 216,
        // so the page was held at 240.
        EXPECT_EQ(page->m_spRing->width(), 576);
        page->SetSize(100, 50);
        EXPECT_EQ(page->m_spRing->width(), 216);
        EXPECT_EQ(page->GetLabel(CommonDialog::DEFAULT_MSG_LABEL_KEY)->textLabel->Width(), 170);
    });
}

TEST(Dialogs, TheDotsStayInsideTheSwingingCard) {
    DialogScreen screen;
    Card* card = screen.Make<Card>();
    screen.world.Do([&] {
        const CommonSprite& dots = *card->m_spBubbleRB;
        // The factors of the dots' corners before the dialog is shown; each pair holds the actual
        // value and the expected one.
        const float resting[][2] = {{dots.vrb_x, 0.891f}, {dots.vrb_y, 0.640f}, {dots.vrt_x, 0.873f},
                                    {dots.vrt_y, 1.0f},   {dots.vlb_x, 1.0f},   {dots.vlb_y, 0.844f}};
        for (auto [is, shall] : resting) EXPECT_NEAR(is, shall, 0.001f);
        card->Show(0.3f, Way::FADE);  // fades don't disturb the swing
    });
    float widest = 0.0f;
    for (int i = 0; i < 70; ++i) {
        screen.world.Step();
        const CommonSprite &bg = *card->m_spBg, &rb = *card->m_spBubbleRB, &lt = *card->m_spBubbleLT;
        // Remembers how far the card's corner went, because the checks below would also pass for a
        // card that stands still.
        widest = std::max(widest, bg.vrb_x);
        // 8 units inside, in step with the card.
        const Vec2 cardRB = CornerOf(bg, bg.vrb_x, bg.vrb_y, 1, -1),
                   dotsRB = CornerOf(rb, rb.vrb_x, rb.vrb_y, 1, -1);
        const Vec2 cardLT = CornerOf(bg, bg.vlt_x, bg.vlt_y, -1, 1),
                   dotsLT = CornerOf(lt, lt.vlt_x, lt.vlt_y, -1, 1);
        // The lower right corner of the card must lie 8 units further right and 8 further down
        // than that of the dots; the sides are reversed for the upper left. One unit of tolerance
        // is left in each step.
        ASSERT_LT(Length(cardRB - dotsRB - Vec2{8, -8}), 1.0f) << i;
        ASSERT_LT(Length(cardLT - dotsLT - Vec2{-8, 8}), 1.0f) << i;
    }
    EXPECT_NEAR(widest, 0.95f, 0.001f);
}

TEST(Dialogs, LinesCrossWhereBothReach) {
    struct Row {
        Vec2 p1, p2, p3, p4;
        bool crosses;
        Vec2 at;
    };
    // The second row touches at an end point, which counts as crossing. In the last one the lines
    // would meet at x = 11, beyond the end of the first, so the pieces don't cross.
    for (const Row& row : {Row{{0, 0}, {10, 0}, {5, -5}, {5, 5}, true, {5, 0}},
                           Row{{0, 0}, {10, 0}, {10, 0}, {10, 5}, true, {10, 0}},
                           Row{{0, 0}, {10, 0}, {0, 1}, {10, 1}, false, {}},
                           Row{{0, 0}, {10, 0}, {11, -5}, {11, 5}, false, {}}}) {
        // Starts with a value no row expects, which shows that the point is reset to zero when
        // there is no crossing.
        Vec2 at{9, 9};
        EXPECT_EQ(CommonDialog2::CalcCrossLinePoint(row.p1, row.p2, row.p3, row.p4, at), row.crosses);
        EXPECT_EQ(at, row.at);
    }
}

TEST(Dialogs, DepthsFollowTheOrderOfAdding) {
    DialogScreen screen;
    Page* page = screen.Make<Page>();
    Card* card = screen.Make<Card>();
    auto* question = screen.Make<UISelectConfirmDialog>();
    screen.world.Do([&] {
        // SetDepth() returns the first depth that is still free: from 10 the page uses depths up
        // to its label at 15 and returns 16.
        EXPECT_EQ(page->SetDepth(10), 16);
        EXPECT_EQ(page->GetLabel(CommonDialog::DEFAULT_MSG_LABEL_KEY)->textLabel->Depth(), 15);
        EXPECT_EQ(card->SetDepth(0), 5);

        auto* title = CommonLabel::CreateObject(screen.panel);
        auto* plate = CommonSprite::CreateObject(screen.panel);
        plate->Init(nullptr, "");
        plate->transform().SetLocalPosition({20, 30});
        // The last argument keeps the label under its old parent, while the sprite below moves to
        // the card. Both still get their depths from the card.
        card->AddLabel("title", title, false);
        card->AddSprite("plate", plate);
        card->AddSprite("plate", nullptr);  // the first one stays
        EXPECT_EQ(card->GetSprite("plate"), plate);
        EXPECT_EQ(card->GetSprite("other"), nullptr);
        EXPECT_EQ(plate->gameObject().Parent(), &card->gameObject());
        EXPECT_EQ(title->gameObject().Parent(), screen.panel);
        // The two added parts raise the result from 5 to 7, and the title at 6 is the uppermost.
        EXPECT_EQ(card->SetDepth(0), 7);
        EXPECT_EQ(plate->GetDepth(), 4);
        EXPECT_EQ(title->textLabel->Depth(), 6);
        plate->gameObject().DestroyNow();  // is passed over from now on
        EXPECT_EQ(card->SetDepth(0), 6);
        // Setting the alpha goes over the added parts as well and must also cope with the
        // destroyed sprite.
        card->SetAlpha(0.5f);

        const Order next = question->SetDepth(100);
        // The text has to be the uppermost part, directly below the depth that is free next.
        EXPECT_EQ(question->GetLabel(CommonDialog2::DEFAULT_MSG_LABEL_KEY)->textLabel->Depth(), next - 1);
    });
}

TEST(Dialogs, AButtonHidesItsDialog) {
    DialogScreen screen;
    auto* dialog = screen.Make<CommonDialog2::WithButton>();
    std::string log;
    screen.world.Do([&] {
        dialog->m_buttonOk->SetClickAction(Bind(dialog, [&] {
            log += "ok ";
            dialog->Hide(0.2f);
        }));
        dialog->onShowEnd = Bind([&] { log += "shown "; });
        dialog->onHideEnd = Bind([&] { log += "hidden "; });
        dialog->Show();
    });
    // Read while the dialog is shown and kept, as the later taps need the button's place even when
    // the dialog is on its way out.
    const Vec3 ok = dialog->m_buttonOk->transform().LocalPosition();
    screen.world.Pass(0.1f);
    screen.TapAt(ok);  // still on its way: it takes no touches yet
    EXPECT_EQ(log, "");
    // The touch goes through to the area behind, and the counter is set back for the next check.
    EXPECT_EQ(std::exchange(screen.behind, 0), 1);
    screen.world.Pass(0.5f);
    screen.TapAt({0, 500});  // beside the card
    // Once fully shown, the dialog keeps back touches beside the card too.
    EXPECT_EQ(screen.behind, 0);
    screen.TapAt(ok);
    screen.TapAt(ok);  // on its way out
    // The second tap adds no second "ok", as the hiding dialog no longer reacts.
    EXPECT_EQ(log, "shown ok ");
    // The flag falls when the hiding begins, not when it ends; the object itself is switched off
    // after the animation.
    EXPECT_FALSE(dialog->showFlg);
    screen.world.Pass(0.5f);
    EXPECT_EQ(log, "shown ok hidden ");
    EXPECT_FALSE(dialog->gameObject().ActiveSelf());
    // The second tap on the button may have reached the area behind, so only the difference is
    // checked.
    const int before = screen.behind;
    screen.TapAt({0, 500});
    EXPECT_EQ(screen.behind, before + 1);
}

TEST(Dialogs, LivesThroughWhatItsButtonsDo) {
    enum Deed { DESTROYS, FADES_AWAY, FADES_AND_DESTROYS, SHOWS_AGAIN };
    for (Deed deed : {DESTROYS, FADES_AWAY, FADES_AND_DESTROYS, SHOWS_AGAIN}) {
        DialogScreen screen;
        // The reference turns empty when the dialog is destroyed, which makes it possible to ask
        // afterwards whether it still lives.
        Ref<CommonDialog2::WithButton> dialog = screen.Make<CommonDialog2::WithButton>();
        int done = 0;
        screen.world.Do([&] {
            dialog->m_buttonOk->SetClickAction(Bind(dialog.get(), [&] {
                // Captured by value in the callback below, since this local is gone by the time
                // the fade ends.
                auto* object = &dialog->gameObject();
                if (deed == DESTROYS) object->Destroy();
                // The routine ends with the dialog that runs it.
                if (deed == FADES_AWAY)
                    dialog->StartRoutine(dialog->HideCoroutine(0.3f, Bind([&] { ++done; })));
                // Destroys the object at once, from within the routine that this very object runs.
                if (deed == FADES_AND_DESTROYS)
                    dialog->StartRoutine(
                        dialog->HideCoroutine(0.3f, Bind([&, object] { object->DestroyNow(); })));
                if (deed == SHOWS_AGAIN) {
                    // Shows the dialog from the end of its own hiding, so the hide must be
                    // finished before it calls out or it would switch off the new show.
                    dialog->onHideEnd = Bind([&] {
                        ++done;
                        dialog->Show(0.1f);
                    });
                    dialog->Hide(0.1f);
                }
            }));
            dialog->Show();
        });
        screen.world.Pass(0.5f);
        screen.TapAt(dialog->m_buttonOk->transform().LocalPosition());
        screen.world.Pass(1.0f);
        EXPECT_EQ(static_cast<bool>(dialog), deed == FADES_AWAY || deed == SHOWS_AGAIN) << deed;
        if (dialog) {
            // The end has to be reported exactly once, also when the dialog comes back from inside
            // that call.
            EXPECT_EQ(done, 1) << deed;
            EXPECT_EQ(dialog->gameObject().ActiveSelf(), deed == SHOWS_AGAIN);
        }
    }
}

TEST(Dialogs, ShowAndHideMayMeet) {
    DialogScreen screen;
    Page* page = screen.Make<Page>();
    std::string log;
    auto listen = [&] {
        page->onShowEnd = Bind([&] { log += "shown "; });
        page->onHideEnd = Bind([&] { log += "hidden "; });
    };
    // At once.
    screen.world.Do([&] {
        listen();
        // With no duration the end is reported before Show() returns.
        page->Show(0.0f, Way::LEFT_IN_OUT_EASE_BACK);
        EXPECT_EQ(log, "shown ");
    });
    // A show takes over from a hide, whose end then never comes.
    screen.world.Do([&] { page->Hide(); });
    screen.world.Pass(0.1f);
    screen.world.Do([&] { page->Show(0.3f, Way::RIGHT_IN_OUT_EASE_BACK); });
    // The show starts from its own side at once, wherever the interrupted hide had left the page.
    EXPECT_EQ(page->transform().LocalPosition().x, 725.0f);
    screen.world.Pass(0.5f);
    // Neither the hide nor the second show has added a word, so listen() sets both callbacks again
    // for the next part.
    EXPECT_EQ(log, "shown ");
    EXPECT_TRUE(page->gameObject().ActiveSelf());
    EXPECT_EQ(page->transform().LocalPosition().x, 0.0f);
    // A hide during a show ends both.
    screen.world.Do([&] {
        log.clear();
        listen();
        page->Show();
    });
    screen.world.Pass(0.1f);
    screen.world.Do([&] { page->Hide(); });
    screen.world.Pass(0.5f);
    // The interrupted show reports its end too, and before that of the hide.
    EXPECT_EQ(log, "shown hidden ");
    EXPECT_FALSE(page->gameObject().ActiveSelf());
}

TEST(Dialogs, ATapBesideTheButtonsCountsOnce) {
    DialogScreen screen;
    Page* page = screen.Make<Page>();
    int taps = 0;
    screen.world.Do([&] {
        // The page is moved up so that a touch area tied to its position would miss the tap at
        // -600.
        page->SetPos({0, 300});
        page->Show(0.0f);
        page->SetClickAction(Bind([&] { ++taps; }));
    });
    screen.TapAt({0, -600});  // the area still covers the screen
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(screen.behind, 0);
    screen.TapAt({0, -600});
    // The action is used up by the first tap, after which the page lets touches through to the
    // area behind.
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(screen.behind, 1);
    // Clicks that were switched off after Show() stay off.
    screen.world.Do([&] {
        page->SetClickAction(Bind([&] { ++taps; }));
        page->Show();
        // Comes while the show is still running, whose end must not switch the clicks on again.
        // The tap below is made after that end.
        page->SetClickActionEnableAll(false);
    });
    screen.world.Pass(0.5f);
    screen.TapAt({0, 0});
    EXPECT_EQ(taps, 1);
}

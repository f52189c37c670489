// What a frame of a menu costs the processor: some two hundred widgets, and dozens of tweens without an end.
// Only one pixel is drawn, so that a driver without a graphics chip isn't measured.
#include <cstdio>
#include <functional>

#include "benchmarks/Measure.h"
#include "benchmarks/SeenPhone.h"
#include "engine/AssetStore.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "engine/widget/WidgetSystem.h"
#include "game/core/UtilZuzubell.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonButton2.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonNumberLabel.h"

using namespace engine;
using namespace game;

namespace {

// A seen phone with an empty widget tree, to be filled by each measurement. Whatever touches its
// objects runs inside phone.Do.
struct Test : SeenPhone {
    GameObject* root = nullptr;

    explicit Test(std::string* problem)
        : SeenPhone(problem, std::make_shared<AssetStore>(AssetStore::PackFolder())) {
        // Without a display the root stays null, so AddPanel must not be called.
        if (!display) return;
        phone.Do([&] {
            root = GameObject::Create("UI Root");
            root->AddComponent<UIRoot>();
            UtilZuzubell::CreateCamera(root, 0.0f, "Camera", ~0u);
        });
    }

    // Depth and sorting order get the same number, so the two can't disagree about which panel is
    // in front. Call it inside phone.Do.
    UIPanel* AddPanel(Order order) {
        auto* panel = Util::CreateObject<UIPanel>(root, "Panel");
        panel->SetDepth(order);
        panel->SetSortingOrder(order);
        return panel;
    }
    // Counts the widgets rebuilt during one frame. The frame runs between two calls of Do and not
    // within one, because the scrolling frame below makes its own.
    int Rebuilt(const std::function<void()>& frame) {
        phone.Do([] { WidgetSystem::instance().rebuilt = 0; });
        frame();
        int rebuilt = 0;
        phone.Do([&] { rebuilt = WidgetSystem::instance().rebuilt; });
        return rebuilt;
    }
};

// Scatters widgets without chance, so every run measures the same picture. For i from 0 up, x lies
// in -350 to 349 and y in -600 to 599: 6 gives 822 % 700 - 350 = -228 and 1746 % 1200 - 600 = -54.
Vec3 PlaceOf(int i) {
    return {static_cast<float>(i * 137 % 700 - 350), static_cast<float>(i * 291 % 1200 - 600)};
}

// Fills three panels, one above the other: 48 stars with a tween each, 24 buttons of which every
// second one sways, and 30 labels of which every third one moves. It must run inside phone.Do.
void BuildMenu(Test& test) {
    constexpr auto FOR_EVER = MyTween::Loop::PING_PONG_LOOP;
    GameObject* decoration = &test.AddPanel(0)->gameObject();
    for (int i = 0; i < 48; ++i) {
        CommonSprite* star = CommonSprite::CreateObject(decoration);
        star->Init(BaseSceneController::LoadResAtlas("UI"), i % 2 ? "bg_kira_1" : "bg_planet02");
        star->transform().SetLocalPosition(PlaceOf(i));
        star->SetDepth(i);
        // The second argument runs from 1.0 to 5.7, a different value for each star.
        MyTween* tween =
            MyTween::Add(&star->gameObject(), 1.0f + 0.1f * static_cast<float>(i), 0.0f, FOR_EVER);
        // Twelve stars for each kind of tween, so that moving, scaling, turning and fading all
        // have their share. Star 0 moves from (-350, -600) to (-213, -309).
        switch (i % 4) {
            case 0: tween->Move(PlaceOf(i + 1), &MyTween::EaseSineInOut); break;
            case 1: tween->Scale({0.5f, 0.5f, 1.0f}); break;
            case 2: tween->Rotate({0.0f, 0.0f, 180.0f}); break;
            case 3: tween->FadeUIWidget(0.2f); break;
        }
    }
    GameObject* buttons = &test.AddPanel(1)->gameObject();
    Order depth = 0;
    for (int i = 0; i < 24; ++i) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3>(buttons);
        button->Init();
        button->SetText("ランキング", 36, 0, 0);
        button->SetClickAction(Bind([] {}));
        button->transform().SetLocalPosition(PlaceOf(i));
        // What SetDepth returns is where the next button starts, so a button's parts needn't be
        // counted here.
        depth = button->SetDepth(depth);
        if (i % 2) continue;
        // Its plate sways: a new shape in every frame.
        MyTween::Add(&button->gameObject(), 0.6f, 0.0f, FOR_EVER)
            ->Tween(button->GetBgSp(), "vlb_x", 0.9f)
            ->Tween(button->GetBgSp(), "vrt_y", 1.1f);
    }
    GameObject* texts = &test.AddPanel(2)->gameObject();
    for (int i = 0; i < 30; ++i) {
        CommonLabel* label = CommonLabel::CreateObject(texts);
        label->SetParam({{CommonLabel::ParamType::TEXT, "あなたのビビリ度は"},
                         {CommonLabel::ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8}});
        label->transform().SetLocalPosition(PlaceOf(i));
        if (i % 3 == 0) UtilZuzubell::SetMoveTweenTitle(&label->gameObject(), {0.0f, 10.0f});
    }
}

}  // namespace

BENCHMARK(widgets) {
    std::string problem;
    {
        // This block ends before the list is built, so the menu and its tweens are gone when
        // scrolling is measured.
        Test menu(&problem);
        if (!menu.display) {
            std::fprintf(stderr, "widgets: %s\n", problem.c_str());
            return 1;
        }
        menu.phone.Do([&] { BuildMenu(menu); });
        auto frame = [&] { menu.Frame(); };
        // Sixty frames go by unmeasured, so that the work of the first ones after building doesn't
        // count.
        for (int i = 0; i < 60; ++i) frame();
        std::printf("widgets.menu_like_ms %.3f ms\n", FrameMilliseconds(frame));
        std::printf("widgets.rebuilt %d widgets\n", menu.Rebuilt(frame));
    }
    Test rows(&problem);
    BaseScrollOnlyViewer* list = nullptr;
    rows.phone.Do([&] {
        list = BaseScrollOnlyViewer::CreateObject<BaseScrollOnlyViewer>(&rows.AddPanel(0)->gameObject());
        list->Init(1);
        for (int i = 0; i < 200; ++i) {
            auto* row = BaseScrollContainer::CreateObject<BaseScrollContainer>(&list->m_grid->gameObject());
            row->Init(list->m_scrollView.get());
            CommonLabel* name = CommonLabel::CreateObject(&row->gameObject());
            name->SetParam({{CommonLabel::ParamType::TEXT, "ななしのごんべえ"}});
            name->SetDepth(1);
        }
        // Only after the last row is in the grid, so that the position is set for the full list.
        list->ResetPositionWithScroll();
    });
    // Runs on through the warm-up, the timing and the rebuild count, since scroll captures it by
    // reference.
    int step = 0;
    auto scroll = [&] {
        // Turns round every 300 frames, so the list doesn't just run to one end: steps 1 to 299
        // scroll by 20, 300 to 599 by -20, then by 20 again.
        rows.phone.Do([&] { list->m_scrollView->Scroll(++step / 300 % 2 ? -20.0f : 20.0f); });
        rows.Frame();
    };
    for (int i = 0; i < 10; ++i) scroll();
    std::printf("widgets.scroll_200_rows_ms %.3f ms\n", FrameMilliseconds(scroll));
    std::printf("widgets.scroll_rebuilt %d widgets\n", rows.Rebuilt(scroll));
    return 0;
}

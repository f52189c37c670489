// Dialogs, balloons, hosts and the small signs of life around them.
#include <array>

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/backstage/ui/UILoadingObject.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/CommonDialog.h"
#include "game/ui/LoadingObject2.h"
#include "game/ui/TouchRipple.h"
#include "game/ui/UIFukidashiObject.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/ui/UISelectConfirmDialog.h"
#include "game/ui/UIUneUneShadow.h"
#include "game/ui/VudirivuzAduzur.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

using Way = BaseCommonDialog::ViewAnimeType;
// The ways a dialog can come in, used in this order. ShowForEver takes its turn modulo the length
// of the list, so turns 0 to 4 go through all five and turn 5 starts again with the first; another
// way can be added here without any change there.
constexpr Way WAYS[] = {Way::LEFT_IN_OUT_EASE_BACK, Way::SCALE, Way::FADE, Way::RIGHT_IN_OUT_EASE_EXPO,
                        Way::BOTTOM_IN_OUT_EASE_EXPO};

// Makes a page's opening function out of a builder, so that a page needs no more than a function
// that fills a panel. All pages in the table below share the same second argument.
template <void (*BUILD)(GameObject* panel)>
constexpr auto Open = &OpenPanel<BUILD, 0x5B1FB8>;

// Declared ahead because ComeBack and ShowForEver call each other. The default turn belongs here
// and may not be repeated at the definition.
void ShowForEver(BaseCommonDialog* dialog, int turn = 0);

// The pause of a second between a dialog's going and its return. The turn it receives is already
// the next one.
Routine ComeBack(Ref<BaseCommonDialog> dialog, int turn) {
    co_await Seconds(1.0f);
    ShowForEver(dialog.get(), turn);
}

// Whenever it was hidden it comes back, each time in another way.
void ShowForEver(BaseCommonDialog* dialog, int turn) {
    // Set anew for each showing, since the function carries the number of its turn: the one set at
    // turn 0 starts turn 1.
    dialog->onHideEnd = Bind(dialog, [dialog, turn] {
        auto* panel = dialog->gameObject().Parent()->GetComponent<UIPanel>();
        // The routine runs on the panel and not on the dialog, which has just hidden itself. So
        // the dialog's parent must carry a UIPanel; this is not checked.
        panel->StartRoutine(ComeBack(dialog, turn + 1));
    });
    dialog->Show(0.3f, WAYS[static_cast<size_t>(turn) % std::size(WAYS)]);
}

// The close button does no more than hide the dialog; ShowForEver then brings it back.
void BuildNotebook(GameObject* panel) {
    auto* dialog = CommonDialog::CreateObject<CommonDialog>(panel, false);
    dialog->Init();
    // The tag colours only the 27; [-] ends the colour.
    dialog->SetMessage("今日のチキン度は\n[FF3B6B]27[-]点でした！");
    auto* button = CommonButtonBase::CreateObject<CommonButton2>(&dialog->gameObject());
    button->Init();
    button->SetText("とじる", 32, 0, 0);
    button->transform().SetLocalPosition({0, -150});
    button->SetClickAction(Bind(dialog, [dialog] { dialog->Hide(); }));
    dialog->AddButton("close", button);
    dialog->SetDepth();
    ShowForEver(dialog);
}

// Also stands behind the loading sign in BuildLoading. Both buttons hide the card, so either
// answer leads to its next entrance.
void BuildCard(GameObject* panel) {
    auto* dialog = Util::CreateObject<CommonDialog2::WithButton>(panel, "Dialog", false);
    dialog->Init();
    dialog->SetMessage("通信に失敗しました。\nもう一度試しますか？");
    for (const auto& button : {dialog->m_buttonOk, dialog->m_buttonCancel})
        button->SetClickAction(Bind(dialog, [dialog] { dialog->Hide(); }));
    ShowForEver(dialog);
}

void BuildQuestion(GameObject* panel) {
    auto* dialog = Util::CreateObject<UISelectConfirmDialog>(panel, "Dialog", false);
    // One action serves as both answers.
    auto hide = Bind(dialog, [dialog] { dialog->Hide(); });
    dialog->Init("選んだパーツを\nすべてリセットしますか？", hide, hide);
    dialog->ButtonTextOk("リセット");
    ShowForEver(dialog);
}

void BuildCardSizes(GameObject* panel) {
    // Width, height and y of each card.
    constexpr std::array<std::array<int32_t, 3>, 3> SIZES{
        {{588, 347, 480}, {700, 450, 90}, {640, 560, -370}}};
    // Each SetDepth returns the depth at which the next card starts, so the parts of one card
    // don't mix with those of another.
    Order depth = 0;
    for (auto [width, height, y] : SIZES) {
        auto* dialog = Util::CreateObject<CommonDialog2>(panel, "Dialog");
        dialog->Init();
        dialog->SetSize(width, height);
        dialog->SetPos({0, static_cast<float>(y)});
        dialog->SetMessage(std::to_string(width) + " × " + std::to_string(height));
        depth = dialog->SetDepth(depth);
    }
}

void BuildBalloons(GameObject* panel) {
    struct Row {
        int32_t width, height;
        float y;
        Vec3 arrow;
        float angle;
        UIBasicSprite::Flip flip;
        bool skewed;
        std::string_view text;
    };
    using Flip = UIBasicSprite::Flip;
    // The rows vary the place, angle and flip of the arrow, and the last one is the only balloon
    // that isn't skewed.
    constexpr Row ROWS[] = {
        {300, 160, 520, {0, -69}, 0, Flip::NOTHING, true, "勇気を見せて！"},
        {360, 180, 225, {-100, -75}, 0, Flip::HORIZONTALLY, true, "位置について…"},
        {500, 220, -100, {240, 10}, 90, Flip::NOTHING, true, "ぎりぎりまで\n止まるんじゃないぞ"},
        {400, 200, -460, {60, -90}, 20, Flip::NOTHING, false, "まっすぐな吹き出し"},
    };
    // Handed on from balloon to balloon, as with the cards above.
    Order depth = 0;
    for (const Row& row : ROWS) {
        auto* balloon = Util::CreateObject<UIFukidashiObject>(panel, "Balloon");
        balloon->Init(row.skewed);
        balloon->SetSize(row.width, row.height);
        balloon->FlipArrow(row.flip);
        balloon->SetArrowParam(row.arrow, row.angle);
        balloon->m_labelMsg->SetParam(CommonLabel::ParamType::TEXT, row.text);
        balloon->transform().SetLocalPosition({0, row.y});
        depth = balloon->SetDepth(depth);
    }
}

// The loading sign over an open dialog; touches make ripples.
void BuildLoading(GameObject* panel) {
    BuildCard(panel);
    auto* loading = Util::CreateObject<LoadingObject2>(panel, "Loading", false);
    loading->Init();
    // Half the room that the view leaves beside the sign: moved this far from the middle, the sign
    // touches the edge. In a view 750 wide, a sign of 150 would get 300 here and stand at x 280,
    // 20 short of the right edge; below, it keeps 50 from the bottom in the same way.
    const Vec2 edge{static_cast<float>(BaseSceneController::ViewWidth() - LoadingObject2::width) * 0.5f,
                    static_cast<float>(BaseSceneController::ViewHeight() - LoadingObject2::height) * 0.5f};
    loading->transform().SetLocalPosition({edge.x - 20.0f, 50.0f - edge.y});
    loading->SetSortingOrder(10);
    loading->Show();
    loading->ShowText(LoadingObject2::TEXT_CONNECTING);
    auto* wheel = UILoadingObject::CreateObject(panel);
    wheel->Init();
    wheel->SetDepth(1000);
    wheel->transform().SetLocalPosition({-300, -560});
}

void BuildTouch(GameObject* panel) {
    TouchRipple* ripple = TouchRipple::instance();
    ripple->active = true;
    ripple->Show(ripple->transform().Position());  // over within a quarter of a second
    auto* tap = UIScreenTapObject::CreateObject(panel);
    // Each tap adds a "！" to the text on the screen, so the taps can be counted.
    tap->Init(Bind(tap, [tap] { tap->SetMsg(tap->GetMsgLabel()->GetText() + "！"); }), 750, 1334,
              "画面をタップ");
    // Three side by side, at x -220, 0 and 220, which differ in the second argument of Show: 0.7,
    // 1.2 and 1.7.
    for (int i = 0; i < 3; ++i) {
        auto* shadow = Util::CreateObject<UIUneUneShadow>(panel, "Shadow");
        shadow->Init();
        shadow->transform().SetLocalPosition({-220.0f + 220.0f * static_cast<float>(i), 350});
        shadow->Show(0.3f, 0.7f + 0.5f * static_cast<float>(i));
    }
}

// Shows a host once in each of its states, three to a row, 118 apart and with 300 between rows:
// the fourth stands at the left again, at y 180. It works for any class that has AnimeState,
// CreateObject and the setters used here.
template <class Host>
void AddHosts(GameObject* panel, float x) {
    int i = 0;
    for (auto state : EnumValues<typename Host::AnimeState>()) {
        Host* host = Host::CreateObject(panel);
        host->SetAnimeState(state, false);
        host->transform().SetLocalScale({0.34f, 0.34f, 0.34f});
        host->transform().SetLocalPosition(
            {x + 118.0f * static_cast<float>(i % 3), 480.0f - 300.0f * static_cast<float>(i / 3)});
        // Counts up for the next host, so it has to stay the last use of i in the loop.
        host->SetBaseSortingOrder(i++);
    }
}
void BuildHosts(GameObject* panel) {
    // The first block covers x -315 to -79 and the second 65 to 301, so they stay apart.
    AddHosts<VudirivuzAduzur>(panel, -315);
    AddHosts<CharacterZovuve>(panel, 65);
}

constexpr SceneEntry PAGES[] = {
    {"ui/dialog-notebook", Open<BuildNotebook>},
    {"ui/dialog-card", Open<BuildCard>},
    {"ui/dialog-question", Open<BuildQuestion>},
    {"ui/dialog-sizes", Open<BuildCardSizes>},
    {"ui/balloons", Open<BuildBalloons>},
    {"ui/loading", Open<BuildLoading>},
    {"ui/touch", Open<BuildTouch>},
    {"ui/hosts", Open<BuildHosts>},
};

}  // namespace

std::span<const SceneEntry> DialogPages() { return PAGES; }

}  // namespace gallery

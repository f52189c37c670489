/*
 * Builds the page for online play and runs its entrance. Init creates the parts from back to
 * front, hands out their drawing orders and leaves the page hidden; Show then brings the buttons
 * out one after another, followed by the back button and the guide's message. The buttons hang on
 * the animated root of the earth and so move with it. Touching one stops that movement through the
 * press callback, and letting go starts it again. Show doesn't switch touches on: that is left to
 * SetHitEnable.
 */
#include "game/menu/MenuOnlineViewer.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/match/lobby/MatchingLobbyLifeViewer.h"
#include "game/menu/MenuOnlineStarViewer.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/EarthRings.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/UISceneFrameMonitor.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/MenuCharaDeskObject.h"

namespace game {
namespace {

constexpr int32_t BG_EFFECT_SIZE = 1500;
constexpr float EARTH_LINE_SCALE = 2.0f;
constexpr float EARTH_PULSE_TIME = 0.05f;
constexpr float EARTH_PULSE_SCALE = 1.05f;

constexpr Vec3 DESK_POS{0, -742};
constexpr Vec3 MESSAGE_POS{-171, 370};
constexpr Vec3 ARROW_OFFSET{-100, 7};
constexpr float ARROW_TILT = 44.0f;
constexpr float MESSAGE_TILT = 2.0f;

constexpr int32_t TALL_HEIGHT = 1434;  // higher screens have their title higher up
constexpr float TITLE_Y = 420.0f;
constexpr Vec3 TITLE_SWING{2.5f, 10};
constexpr Vec3 LIFE_POS{290, -190};

constexpr float BUTTON_INTERVAL = 0.1f;
constexpr float MESSAGE_DELAY = 0.3f;
constexpr float MESSAGE_TIME = 0.3f;

}  // namespace

void MenuOnlineViewer::Init(Action<MenuOnlineButton::Type> onButtonClick, Action<> onBack) {
    m_panelOnRing = Util::CreateObject<UIPanel>(&gameObject(), "OnEarthPanel");
    m_panelOnCharacter = Util::CreateObject<UIPanel>(&gameObject(), "OnCharacterPanel");
    int32_t width = BaseSceneController::ViewWidth();

    m_spBg = CommonSprite::CreatePlate(gameObject(), "AtlasMenuOnline", "common_solid",
                                       BaseSceneController::COVER_SIZE, BaseSceneController::COVER_SIZE);
    m_spBg->SetColor(UISceneFrameMonitor::SP_BG_COLOR);
    m_spBgEffect = CommonSprite::Create(gameObject(), "MyEffect", "bg_earth_light");
    m_spBgEffect->SetImageSize(BG_EFFECT_SIZE, BG_EFFECT_SIZE);
    m_spBgEffect->transform().SetLocalPosition(SP_EATH_POS);

    // Must come before the buttons are made, as they hang on m_rootEarth. In the same way
    // InitTitle must come before the life viewer, which hangs on the title.
    InitEarth();
    m_viewrStars = Util::CreateObject<MenuOnlineStarViewer>(&m_panelOnRing->gameObject(), "Sttar Viewer");
    m_viewrStars->Init();
    m_viewrStars->SetBasePos(SP_EATH_POS);
    InitDesk();
    InitTitle();

    // All the buttons share this callback: true when one is touched, false when it is let go.
    Action<bool> onPress =
        Bind(this, [this](bool isPressed) { isPressed ? StopEarthMove() : StartEarthMove(); });
    // Going through the enum in order puts each button at the index of its type, and Show brings
    // them out in that order.
    for (MenuOnlineButton::Type type : EnumValues<MenuOnlineButton::Type>()) {
        auto* button = Util::CreateObject<MenuOnlineButton>(m_rootEarth.get(), "MenuOnlineButton");
        button->Init(type, onButtonClick, onPress);
        m_buttons.push_back(button);
    }
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(&m_panelOnCharacter->gameObject());
    m_buttonBack->Init();
    m_buttonBack->Hide(width);
    m_buttonBack->SetClickAction(std::move(onBack));
    m_viewerLife = Util::CreateObject<MatchingLobbyLifeViewer>(&m_menuTitle->gameObject(), "Life");
    m_viewerLife->Init();
    m_viewerLife->transform().SetLocalPosition(LIFE_POS);

    // These three calls reach into nearly all the parts made above, so they have to stay at the
    // end.
    SetDepth(0);
    SetSortingOrder(0);
    Hide();
}

void MenuOnlineViewer::InitEarth() {
    auto space = BaseSceneController::LoadResSpriteAtlas("Textures/Sprites/UI/", "SpaceSprites");
    auto create = [&](GameObject* parent, std::string name, std::string_view sprite) {
        auto* renderer = Util::CreateObject<SpriteRenderer>(parent, std::move(name));
        renderer->SetSprite(Sprite::FromAtlas(space, sprite));
        return renderer;
    };
    // The animator moves this root, while the pulse in StopEarthMove scales only the earth's
    // sprite below it. The buttons are children of the root, so they follow the first and are
    // spared the second.
    m_rootEarth = Util::CreateGameObject(&m_panelOnCharacter->gameObject(), "Earth");
    m_sprEarth = create(m_rootEarth.get(), "Earth", "earth_1");
    m_sprEarth->transform().SetLocalPosition(SP_EATH_POS);
    // Both outlines are children of the earth's sprite and swell with it.
    m_sprEarthOutLine = create(&m_sprEarth->gameObject(), "Earth Out Line", "earth_1_outline_white");
    m_sprEarthOutLine->transform().SetLocalScale(Scale(EARTH_LINE_SCALE));
    m_sprEarthBg = create(&m_sprEarth->gameObject(), "Earth Bg", "earth_1_outline");
    m_sprEarthBg->transform().SetLocalScale(Scale(EARTH_LINE_SCALE));
    m_animEarth = m_rootEarth->AddComponent<Animator>();
    m_animEarth->SetStates(BaseSceneController::LoadResAnimetor("Menu/Online/", "earth_con"));
    // Needs both the animator and the sprite, so it can't move further up.
    StartEarthMove();

    // The rings hang on the page and not on m_rootEarth, so the earth's animation doesn't carry
    // them along.
    m_rootRing = Util::CreateObject<EarthRings>(&gameObject(), "Root Ring");
    m_rootRing->Init(space);
    m_rootRing->transform().SetLocalPosition(SP_EATH_POS);
}

void MenuOnlineViewer::InitDesk() {
    m_objCharaDesk = Util::CreateObject<MenuCharaDeskObject>(&gameObject(), "MenuCharaDeskObject", false);
    m_objCharaDesk->Init(MenuCharaDeskObject::PosType::RIGHT);
    m_objCharaDesk->transform().SetLocalPosition(DESK_POS);
    m_objCharaDesk->SetMessagePos(MESSAGE_POS);
    m_objCharaDesk->SetMessageArrowFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_objCharaDesk->SetMessageArrowOffsetPos(ARROW_OFFSET);
    m_objCharaDesk->SetMessageArrowRot(ARROW_TILT);
    m_objCharaDesk->SetMessageRot({0.0f, 0.0f, MESSAGE_TILT});
    // The number comes from the constant, so the two messages that use it follow a change of the
    // limit.
    const std::string most = std::to_string(Constants::REALTIME_MATCHING_FRIEND_MAX) + "人まで誘えるぞ";
    constexpr auto WHO = SerifData::Who::DIROVU;
    m_objCharaDesk->SetMessage({{WHO, "全国バトルは\n全国のビビリ野郎と\nイキナリバトル！"},
                                {WHO, "合言葉バトルは合言葉を\n知るビビリ野郎を\n" + most},
                                {WHO, "フレンドバトルは\n友達ビビリ野郎を\n" + most}});
}

void MenuOnlineViewer::InitTitle() {
    m_menuTitle =
        CommonSprite::Create(m_panelOnCharacter->gameObject(), "AtlasMenuOnline", "title_zuzuribattle");
    // A quarter of the extra height goes to the title: a view 1634 high has 200 to spare and puts
    // it at 470 instead of 420. Lower views count as 0 and keep 420.
    auto extraHeight = static_cast<float>(std::max(BaseSceneController::ViewHeight() - TALL_HEIGHT, 0));
    m_menuTitle->transform().SetLocalPosition({0.0f, TITLE_Y + extraHeight * 0.25f});
    UtilZuzubell::SetMoveTweenTitle(&m_menuTitle->gameObject(), TITLE_SWING);
}

// Every call takes the first free depth and returns the next, so the order of the calls is the
// order of the depths. The result must be passed on, or two parts would share one.
Order MenuOnlineViewer::SetDepth(Order depth) {
    depth = SetDepths(depth, m_spBg, m_spBgEffect, m_viewrStars);
    depth = m_objCharaDesk->SetDepthFukidashi(depth);
    depth = m_objCharaDesk->SetDepthDesk(depth);
    return SetDepths(depth, m_menuTitle, m_buttons, m_buttonBack, m_viewerLife);
}

Order MenuOnlineViewer::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_rootRing->SetSortingOrder(sortingOrder);
    sortingOrder = m_panelOnRing->SetOrder(sortingOrder);
    // The outlines get their orders before the earth, although they are its children.
    for (const auto& earth : {m_sprEarthBg, m_sprEarthOutLine, m_sprEarth})
        sortingOrder = earth->SetSortingOrder(sortingOrder);
    sortingOrder = m_objCharaDesk->SetSortingOrderCharacter(sortingOrder);
    sortingOrder = m_objCharaDesk->SetSortingOrderOnCharacter(sortingOrder);
    sortingOrder = m_panelOnCharacter->SetOrder(sortingOrder);
    return m_objCharaDesk->SetSortingOrderFukidashi(sortingOrder);
}

Routine MenuOnlineViewer::Show() {
    // Makes a second Show start from the same state as the first.
    for (const auto& button : m_buttons) button->Hide();
    m_rootRing->Wave();
    m_objCharaDesk->Show();
    m_viewrStars->StartAnime();
    for (const auto& button : m_buttons) {
        // Runs on its own, so the entrances overlap: the three buttons start at about 0, 0.1 and
        // 0.2 seconds.
        RoutineHandle show = button->StartRoutine(button->Show());
        if (button == m_buttons.back()) {
            // Only the last button is waited for to its end; the back button therefore doesn't
            // come in before it is done.
            co_await show;
        } else {
            co_await Seconds(BUTTON_INTERVAL);
        }
    }
    m_buttonBack->Show(BaseSceneController::ViewWidth(), MenuCommonButton::DEFAULT_SHOW_TIME, 0.0f);
    co_await Seconds(MESSAGE_DELAY);
    // Not waited for: the routine ends here, and the message may still be appearing when the
    // caller goes on.
    m_objCharaDesk->ShowMessage(MESSAGE_TIME);
}

void MenuOnlineViewer::Hide() {
    for (const auto& button : m_buttons) button->Hide();
    // Ends the dances of the stars only; their circling follows the clock.
    m_viewrStars->StopAnime();
    m_rootRing->Stop();
    m_buttonBack->Hide(BaseSceneController::ViewWidth());
    m_objCharaDesk->Hide();
}

void MenuOnlineViewer::SetHitEnable(bool enabled) {
    for (const auto& button : m_buttons) button->SetHitEnable(enabled);
    // The back button is switched through its click action, the others through their touches.
    m_buttonBack->SetClickActionEnable(enabled);
}

void MenuOnlineViewer::UpdateLifeViewer() { m_viewerLife->UpdateViewTime(); }

void MenuOnlineViewer::StartEarthMove() {
    m_animEarth->SetSpeed(1.0f);
    // The pulse has to go before the scale is set, or it would go on writing its own. Setting 1
    // also clears what a pulse cut short has left, such as 1.03.
    Util::ClearMyTween(&m_sprEarth->gameObject());
    m_sprEarth->transform().SetLocalScale(Scale(1.0f));
}

void MenuOnlineViewer::StopEarthMove() {
    // Speed 0 holds the earth in its present pose, from which StartEarthMove lets it go on.
    m_animEarth->SetSpeed(0.0f);
    // Swells once to 1.05 and back. After that the earth stays still until StartEarthMove is
    // called.
    MyTween::Add(&m_sprEarth->gameObject(), EARTH_PULSE_TIME, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(Scale(EARTH_PULSE_SCALE), &MyTween::EaseSineInOut);
}

}  // namespace game

/*
 * Announces a player's game: a board with the player slides in from the left, a monitor rises from
 * it, and its noise gives way to the game's picture. Init() builds the parts, SetInfo() fills in
 * player and game, and Show() first calls Refresh() to put the moving parts back to their start
 * and then plays the steps in time. Refresh() leaves texts and colours alone, so SetInfo() belongs
 * before Show(), which also reads m_canCrazyUp at its end. The nested InfoLineRenderer moves its
 * line by itself, frame by frame.
 */
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/LineRenderer.h"
#include "engine/kernel/Time.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsResource.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

using Monitor = UIStartPlayMiniGameInfoViewer2::MonitorObject;
using ParamType = CommonLabel::ParamType;

constexpr std::string_view UI = ConstantsResource::RES_ATLAS_NAME_UI;
constexpr std::string_view GAME = ConstantsResource::RES_ATLAS_NAME_UI_MINIGAME;
constexpr std::string_view THUMBNAIL_FORMAT = "game_{0}";

constexpr float MONITOR_TILT = 8.0f;
constexpr float FROM_BOTTOM = 15.0f;
constexpr Vec3 MONITOR_REFRESH{0, -300}, MONITOR_ARC{0, 600}, MONITOR_BUMP{0, -3};
constexpr Vec3 CHICKEN_SQUASH{0.9f, 1.1f, 1.0f};
constexpr Vec3 CHICKEN_ARC{-100, 300};
constexpr float CHICKEN_END_Y = -100.0f;
constexpr float CRAZY_SCALE = 3.0f;
constexpr Vec3 CRAZY_BOB{0, 20};
constexpr Color INFO_TOP{0.9811321f, 0.701943f, 0.3008188f}, INFO_BOTTOM{1.0f, 0.0f, 0.1062021f};

constexpr auto TITLE_PARAM = CommonLabel::Look{38, 418, 38, Color{0.8156863f, 0.07058824f, 0.0509804f}}
                                 .Outlined(WHITE, 3)
                                 .Heavy()
                                 .Spaced(0)
                                 .At(UIStartPlayMiniGameInfoViewer2::TITLE_TEXT_DEFAULT_POS);
// `pos` counts from the word the star hangs on, so star and word move and tilt together.
struct Star {
    bool isAtFirstPlayer;  // or at the number of the game
    std::string_view sprite;
    Vec3 pos;
    float scale, turnTime;
};
constexpr Star STARS[] = {
    {true, "gamecount_star_1", {13, 36}, 1.0f, 2.0f},
    {true, "gamecount_star_2", {63, 18}, 0.6f, 3.0f},
    {false, "gamecount_star_1", {-138, 1}, 1.0f, 2.0f},
    {false, "gamecount_star_2", {-68, -36}, 0.6f, 3.0f},
};

}  // namespace

// The order matters: the words need the panel made by CreateInfo(), and the depths need the
// widgets to exist. Refresh() comes last, as it moves and measures them.
void UIStartPlayMiniGameInfoViewer2::Init(bool flgLocalPlay, Order depthPanel) {
    m_monitor = Util::CreateObject<MonitorObject>(&gameObject(), "Monitor");
    m_monitor->Init();
    m_monitor->transform().SetLocalPosition(MONITOR_IN_POS);
    m_monitor->transform().SetLocalScale(MONITOR_OUT_SCALE);
    Tilt(*m_monitor, MONITOR_TILT);
    CreateTitle();
    CreateInfo();
    CreateInfoWords();
    SetPanelDepth(depthPanel);
    SetDepth(0);
    Refresh();
}

void UIStartPlayMiniGameInfoViewer2::CreateTitle() {
    // A child of the monitor, so the title and its ornaments follow the monitor's flight and scale
    // without tweens of their own.
    m_panelOnMonitor = Util::CreateObject<UIPanel>(&m_monitor->gameObject(), "Panel On Monitor");
    m_spTitleBg =
        CommonSprite::Create(m_panelOnMonitor->gameObject(), GAME, "minigame_title_board", TITLE_BG_POS);
    m_spTitleBg->transform().SetLocalScale(Scale(TITLE_BG_SCALE));
    Tilt(*m_spTitleBg, TITLE_BG_ROT);
    GameObject& board = m_spTitleBg->gameObject();
    m_labelTitle = CommonLabel::Create(board, TITLE_PARAM);
    m_spTitleChicken = CommonSprite::Create(board, GAME, "title_chickien", TITLE_CHICKEN_POS);
    // Standing on its lower edge, the chicken keeps its feet in place while the squash from
    // Refresh() changes its height.
    m_spTitleChicken->SetPivot(Pivot::BOTTOM);
    m_spCrazyUp = CommonSprite::Create(board, GAME, "title_cool2bai", CRAYZY_BG_IN_POS);
    m_spCrazyUp->SetAlpha(0.0f);
}

void UIStartPlayMiniGameInfoViewer2::CreateInfo() {
    // Carries the rest of the info: Show() and Refresh() move this one sprite, and the front, the
    // line, the figure and the panel of words come along.
    m_spInfoBgBack = CommonSprite::Create(gameObject(), GAME, "cmm_board_1");
    m_spInfoBgBack->gameObject().SetName("Info");
    m_spInfoBgBack->SetGradientApply(true);
    m_spInfoBgBack->SetGradientionColor(INFO_TOP, INFO_BOTTOM);
    GameObject& board = m_spInfoBgBack->gameObject();

    m_panelOnInfo = Util::CreateObject<UIPanel>(&board, "Panel On Info");
    m_spInfoBgFront = CommonSprite::Create(board, GAME, "common_solid", {20, -10});
    m_spInfoBgFront->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spInfoBgFront->SetGradientApply(true);
    m_spInfoBgFront->SetVertexAdjust({1.0f, 1.0f}, {1.0f, 1.0f}, {0.86f, 0.0f}, {0.99f, 0.84f});
    GameObject& front = m_spInfoBgFront->gameObject();
    m_spInfoBgUni = CommonSprite::Create(front, GAME, "cmm_uni", {-192, -8});
    m_spInfoBgBubble = CommonSprite::Create(front, GAME, "cmm_board_2_pattern", {-5, 0});
    m_spInfoBgEffectTop = CommonSprite::Create(board, GAME, "cmm_line_top", {-43, 90});
    Tilt(*m_spInfoBgEffectTop, -10.0f);
    m_spInfoBgEffectBottom = CommonSprite::Create(board, GAME, "cmm_line_bottom", {10, -170});
    Tilt(*m_spInfoBgEffectBottom, 2.0f);

    m_lineRenderer = Util::CreateObject<InfoLineRenderer>(&board, "Line Renderer");
    m_lineRenderer->Init(
        static_cast<float>(std::max(m_spInfoBgBubble->width(), BaseSceneController::ViewWidth() + 70)),
        20.0f);
    m_lineRenderer->transform().SetLocalPosition({0, -37});
    Tilt(*m_lineRenderer, -5.0f);

    m_kigurumi = Kigurumi::CreateObject(&board);
    m_kigurumi->Init();
    m_kigurumi->transform().SetLocalPosition({176, 0});
    m_kigurumi->transform().SetLocalScale(Scale(0.9f));
    Tilt(*m_kigurumi, 5.0f);
    m_kigurumi->Play(Kigurumi::AnimeState::WINGS_2, 0.0f);
}

void UIStartPlayMiniGameInfoViewer2::CreateInfoWords() {
    GameObject& panel = m_panelOnInfo->gameObject();
    m_spFirstPlayer = CommonSprite::Create(panel, GAME, "text_saisyonoplayer", {-150, 120});
    Tilt(*m_spFirstPlayer, -10.0f);
    m_spGameCnt = CommonSprite::Create(panel, GAME, "text_gameme", {-125, -144});
    for (const Star& look : STARS) {
        const auto& word = look.isAtFirstPlayer ? m_spFirstPlayer : m_spGameCnt;
        CommonSprite* star = CommonSprite::Create(word->gameObject(), GAME, look.sprite, look.pos);
        star->transform().SetLocalScale(Scale(look.scale));
        MyTween::Add(&star->gameObject(), look.turnTime, 0.0f, MyTween::Loop::LOOP)
            ->Rotate({0.0f, 0.0f, 359.0f}, &MyTween::EaseLiner);
        m_spInfoBgStar.push_back(star);
    }
    m_numlabelGameCnt = CommonNumberLabel::CreateObject(&panel);
    m_numlabelGameCnt->Init(Pivot::CENTER, 9, CommonNumberLabel::FontType::MINIGAME_CNT,
                            CommonNumberLabel::ValueType::INT_D2);
    m_numlabelGameCnt->SetSpacingX(-30);
    m_numlabelGameCnt->transform().SetLocalPosition({-155, -20});
    m_numlabelGameCnt->transform().SetLocalScale(Scale(0.9f));
    Tilt(*m_numlabelGameCnt, -5.0f);

    m_spNameBgBack = CommonSprite::Create(panel, UI, "name_board_1", {256, -145});
    m_spNameBgBack->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    Tilt(*m_spNameBgBack, -3.0f);
    m_spNameBgFront = CommonSprite::Create(m_spNameBgBack->gameObject(), UI, "name_board_2", {0, -4});
    m_spNameBgFront->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_labelName = CreateNameOnBoard(m_spNameBgBack->gameObject());
    Tilt(*m_labelName, -BOARD_SLANT);  // mirrored, too
}

Order UIStartPlayMiniGameInfoViewer2::SetPanelDepth(Order depth) {
    return SetDepths(m_monitor->SetPanelDepth(depth), m_panelOnMonitor, m_panelOnInfo);
}

Order UIStartPlayMiniGameInfoViewer2::SetDepth(Order depth) {
    // Depths are handed out along this list, so a widget's place in it decides what it covers. The
    // figure and the line aren't in it; they get their order in SetSortingOrder().
    return SetDepths(depth, m_spInfoBgBack, m_spInfoBgFront, m_spInfoBgUni, m_spInfoBgBubble,
                     m_spInfoBgEffectTop, m_spInfoBgEffectBottom, m_spInfoBgStar, m_monitor, m_spTitleBg,
                     m_labelTitle, m_spTitleChicken, m_spCrazyUp, m_numlabelGameCnt, m_spFirstPlayer,
                     m_spGameCnt, m_spNameBgBack, m_spNameBgFront, m_labelName);
}

Order UIStartPlayMiniGameInfoViewer2::SetSortingOrder(Order sortingOrder) {
    // Reads from the inside out: monitor, title, line, figure, words. A call gets the number that
    // the one before gave back, so the words come last, after the figure.
    sortingOrder = m_panelOnMonitor->SetSortingOrder(m_monitor->SetSortingOrder(sortingOrder));
    sortingOrder = m_lineRenderer->SetSortingOrder(sortingOrder);
    return m_panelOnInfo->SetSortingOrder(m_kigurumi->SetBaseSortingOrder(sortingOrder));
}

void UIStartPlayMiniGameInfoViewer2::SetInfo(int32_t playerId, int32_t playerIndex,
                                             ConstantsType::GameMode gameMode,
                                             std::shared_ptr<const Texture> texAvatar, std::string playerName,
                                             int32_t gameIndex, int32_t gameMax, int32_t gameId,
                                             bool canCrazyUp) {
    m_canCrazyUp = canCrazyUp;
    const Color back = ConstantsColor::GetMatchingNameBgBackColor(playerIndex);
    m_spInfoBgFront->SetGradientionColor(ConstantsColor::GetMatchingPlayerInfoBgColorTop(playerIndex),
                                         ConstantsColor::GetMatchingPlayerInfoBgColorBottom(playerIndex));
    m_spInfoBgUni->SetColor(back);
    m_spInfoBgBubble->SetColor(ConstantsColor::GetMatchingPlayerInfoBgColorBubble(playerIndex));
    m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(playerIndex));
    m_spNameBgBack->SetColor(back);
    m_spNameBgFront->SetColor(ConstantsColor::GetMatchingNameBgFrontColor(playerIndex));

    // gameIndex counts from 0, the label from 1: index 0 shows 1.
    m_numlabelGameCnt->SetValue(gameIndex + 1);
    m_kigurumi->SetAvatar(std::move(texAvatar));
    m_labelName->SetParam(ParamType::TEXT, playerName);
    const auto game = ServerMiniGameMstData::instance().GetDataFromId(gameId, DEVELOPMENT);
    // An unknown id leaves the title empty rather than keeping the last game's.
    m_labelTitle->SetParam(ParamType::TEXT, game ? game->m_title : std::string());
    m_monitor->SetMiniGameThumbnail(Format(THUMBNAIL_FORMAT, gameId));
}

void UIStartPlayMiniGameInfoViewer2::Refresh() {
    // A Show() cut short may leave tweens running, and they would go on moving the parts away from
    // the places set here.
    ClearTween(*m_monitor);
    m_monitor->transform().SetLocalPosition(MONITOR_IN_POS + MONITOR_REFRESH);
    m_monitor->transform().SetLocalScale(MONITOR_OUT_SCALE);
    m_monitor->SetNoise(true);

    ClearTween(*m_spTitleChicken);
    m_spTitleChicken->transform().SetLocalPosition(TITLE_CHICKEN_POS);
    m_spTitleChicken->transform().SetLocalScale(Scale(1.0f));
    Tilt(*m_spTitleChicken, 0.0f);
    // Works on the scale alone. CrazyUp() moves and turns the chicken and leaves its scale to this
    // loop.
    MyTween* squash =
        MyTween::Add(&m_spTitleChicken->gameObject(), 0.2f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    squash->Scale(CHICKEN_SQUASH, &MyTween::EaseExpoIn);
    squash->SetLoopDelay(0.1f);

    ClearTween(*m_spCrazyUp);
    m_spCrazyUp->transform().SetLocalPosition(CRAYZY_BG_IN_POS);
    m_spCrazyUp->transform().SetLocalScale(Scale(CRAZY_SCALE));
    m_spCrazyUp->SetAlpha(0.0f);

    ClearTween(*m_spInfoBgBack);
    const int32_t view = BaseSceneController::ViewWidth();
    // Taking its own width into max() lets the board grow but not shrink: 700 stays 700 on a view
    // of 640, and becomes 840 on one of 800.
    m_spInfoBgBack->SetImageSize(std::max(m_spInfoBgBack->width(), view + 40), m_spInfoBgBack->height());
    m_spInfoBgFront->SetImageSize(view + 110, 330);
    // The speed lines begin at the screen's edge, on a wide one too.
    const int32_t lines = std::max(420, view / 2 + 48);
    m_spInfoBgUni->SetImageSize(lines, m_spInfoBgUni->height());
    // The right end stays at 18 while the lines grow to the left. A view of 640 gives 368, so 420
    // holds and x is 18 - 210 = -192; a view of 1000 gives 548 and x = -256.
    m_spInfoBgUni->transform().SetLocalPosition({18.0f - static_cast<float>(lines) * 0.5f, -8.0f});
    // A view of 640 and a board of 700 give 770: its right edge is then at -770 + 350 = -420,
    // which is 100 beyond the left edge of the view.
    const int32_t outside = (view + m_spInfoBgBack->width()) / 2 + 100;
    // Half the height is added because the board is placed by its middle; its lower edge comes 15
    // above the bottom of the safe area.
    const float y = static_cast<float>(m_spInfoBgBack->height()) * 0.5f + FROM_BOTTOM -
                    BaseSceneController::SafeAreaBottomHeight(0.0f);
    m_spInfoBgBack->transform().SetLocalPosition({static_cast<float>(-outside), y});
}

// Its waits add up to 2.6 s. It returns without waiting for CrazyUp(), whose tweens go on.
Routine UIStartPlayMiniGameInfoViewer2::Show() {
    gameObject().SetActive(true);
    Refresh();
    const float infoY = m_spInfoBgBack->transform().LocalPosition().y;
    MyTween::Add(&m_spInfoBgBack->gameObject(), 0.25f)->Move({0.0f, infoY}, &MyTween::EaseExpoIn);
    co_await Seconds(0.25f);

    // The monitor starts from the board's height, so it seems to leap out of it.
    m_monitor->transform().SetLocalPosition({0.0f, infoY});
    MyTween::Add(&m_monitor->gameObject(), 0.25f)
        ->MoveBezier(MONITOR_IN_POS, MONITOR_IN_POS + MONITOR_ARC, &MyTween::EaseSineOut)
        ->Scale(MONITOR_IN_SCALE, &MyTween::EaseSineOut);
    co_await Seconds(0.25f);
    // The wait may end before the tween's last step. Ending the tween and setting place and scale
    // by hand gives the bump below an exact start.
    ClearTween(*m_monitor);
    m_monitor->transform().SetLocalPosition(MONITOR_IN_POS);
    m_monitor->transform().SetLocalScale(MONITOR_IN_SCALE);
    co_await Seconds(0.5f);

    Sound(SeType::TV_NOISE);
    co_await Seconds(0.5f);
    // Bumps the monitor shortly before the picture comes. The wait of 0.1 s is twice the tween's
    // 0.05 s, for the way there and back.
    MyTween::Add(&m_monitor->gameObject(), 0.05f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(Scale(0.95f), &MyTween::EaseSineInOut)
        ->Move(MONITOR_IN_POS + MONITOR_BUMP, &MyTween::EaseExpoOut);
    co_await Seconds(0.1f);

    m_monitor->SetNoise(false);
    Sound(SeType::TV_ON);
    co_await Seconds(1.0f);
    if (m_canCrazyUp) CrazyUp();
}

// The badge stamps itself onto the title, and the chicken flies off.
void UIStartPlayMiniGameInfoViewer2::CrazyUp() {
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN);
    // The stamp goes from the scale of 3 set by Refresh() to 1 in 0.2 s. Its easing runs a little
    // past the end before it settles.
    MyTween::Add(&m_spCrazyUp->gameObject(), 0.2f)
        ->Scale(Scale(1.0f), &MyTween::EaseBackOut)
        ->FadeInUIWidget(&MyTween::EaseBackOut)
        ->OnFinish = Bind(this, [this] {
        // Bobs between its place and 20 above it. It begins when the stamp is done, so the two
        // don't pull at one object at the same time.
        MyTween* bob = MyTween::Add(&m_spCrazyUp->gameObject(), 2.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        bob->Move(CRAYZY_BG_IN_POS + CRAZY_BOB, &MyTween::EaseSineInOut);
        bob->SetLoopDelay(0.2f);
        bob->SetPingPongDelay(0.2f);
    });
    // Half the view plus half the chicken plus 10: 640 and 100 give 380. The place counts in the
    // title board's own space, which follows the monitor's scale and tilt.
    const int32_t outside = (BaseSceneController::ViewWidth() + m_spTitleChicken->width()) / 2 + 10;
    MyTween::Add(&m_spTitleChicken->gameObject(), 0.5f, 0.1f)
        ->MoveBezier({static_cast<float>(-outside), CHICKEN_END_Y}, TITLE_CHICKEN_POS + CHICKEN_ARC)
        ->Rotate({0.0f, 0.0f, 720.0f}, &MyTween::EaseLiner);
}

void Monitor::Init() {
    // Has to run first, because the panels and the frame used below aren't made here but come from
    // the base class.
    MenuMonitorObject::Init();
    GameObject& back = m_panelBg->gameObject();
    m_spMonitorSpotLight = CommonSprite::Create(back, ConstantsResource::RES_ATLAS_NAME_MY_EFFECT, "bowan_s");
    m_spMonitorSpotLight->SetColor(MONITOR_LIGHT_COLOR);
    m_spMonitorSpotLight->SetImageSize(540, 500);
    m_spChicken = CommonSprite::Create(back, UI, "monitor_chickien");
    m_spMonitorThumbnail =
        CommonSprite::Create(back, ConstantsResource::RES_ATLAS_NAME_MINIGAME_THUMBNAIL, "game_1");
    m_spMonitorThumbnail->transform().SetLocalScale(Scale(1.5f));

    GameObject& screen = m_panelMonitor->gameObject();
    m_spFrameBgEffect = CommonSprite::Create(screen, UI, "monitor_line");
    m_spFrameBgEffect->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spFrameBgEffect->SetImageSize(m_spFrameBg->width() + 5, m_spFrameBg->height() + 5);
    m_spFrameBgEffect->SetAlpha(0.1f);
    MyTween::Add(&m_spFrameBgEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, 10.0f}, &MyTween::EaseLiner);
    m_spMonitorMultiEffect =
        CommonSprite::Create(screen, ConstantsResource::RES_ATLAS_NAME_UI_MULTI, "monitor_waku_blur");
    m_spMonitorMultiEffect->SetColor(COLOR_SP_MONITOR_MULTI);

    // SetNoise() shows and hides this by alpha alone, so the widget and its material stay as they
    // are made here.
    m_uitexNoise = Util::CreateObject<TextureWidget>(&screen, "UITexNoise");
    m_uitexNoise->SetSize(520, 380);
    m_uitexNoise->transform().SetLocalPosition({0, 10});
    auto noise = Material::Create("Zuzubell/CRT");
    noise->SetFloat("_NoiseX", 0.2f);
    noise->SetFloat("_RGBNoise", 1.0f);
    noise->SetFloat("_ScanLineTail", 1.7f);
    noise->SetFloat("_ScanLineSpeed", 1.0f);
    m_uitexNoise->SetMaterial(noise);
    m_uitexNoise->SetTexture(BaseSceneController::LoadResTex2d("Textures/", "common_solid"));
}

Order Monitor::SetDepthBg(Order depth) {
    return SetDepths(MenuMonitorObject::SetDepthBg(depth), m_spMonitorSpotLight, m_spChicken,
                     m_spMonitorThumbnail);
}

Order Monitor::SetDepthMonitor(Order depth) {
    return SetDepths(depth, m_spFrameBgEffect, m_spMonitorMultiEffect, m_uitexNoise);
}

void Monitor::SetMiniGameThumbnail(std::string_view spName) { m_spMonitorThumbnail->SetImage(spName); }
void Monitor::SetNoise(bool on) { m_uitexNoise->SetAlpha(on ? 1.0f : 0.0f); }

void UIStartPlayMiniGameInfoViewer2::InfoLineRenderer::Init(float width, float lineWidth) {
    m_lr = gameObject().AddComponent<LineRenderer>();
    m_lr->SetMaterial(Material::Create("Mobile/Particles/Alpha Blended"));
    // A lineWidth of 20 gives 30 at the start and 10 at the end, so the line tapers.
    m_lr->SetWidth(lineWidth * 1.5f, lineWidth * 0.5f);
    m_lr->SetWidthFactor(2.0f / static_cast<float>(BaseSceneController::ViewHeight()));
    // Spreads the points evenly about 0. Five points on a width of 500 would lie at -200, -100, 0,
    // 100 and 200: the outermost stay half a gap inside the width.
    for (int32_t i = 0; i < LINE_NUM; ++i)
        m_points.emplace_back((static_cast<float>(i) - (LINE_NUM - 1) * 0.5f) * width / LINE_NUM, POS_Y[i]);
    m_lr->SetPoints(m_points);
}

Order UIStartPlayMiniGameInfoViewer2::InfoLineRenderer::SetSortingOrder(Order sortingOrder) {
    return m_lr->SetSortingOrder(sortingOrder);
}

void UIStartPlayMiniGameInfoViewer2::InfoLineRenderer::OnLateFrame() {
    m_time = std::fmod(m_time + Time::Delta(), LINE_ROUND_TIME);
    const auto shift = static_cast<int32_t>(m_time / LINE_ROUND_TIME * LINE_NUM);
    // The points keep their x, and the heights of POS_Y wander through them, one place to the left
    // at each step of `shift`. The remainder brings a height that leaves on the left back in on
    // the right. Both ends are held at 0, so the line stays fixed there.
    for (int32_t i = 0; i < LINE_NUM; ++i) {
        const bool isEnd = i == 0 || i == LINE_NUM - 1;
        m_lr->SetPoint(i, {m_points[i].x, isEnd ? 0.0f : POS_Y[(shift + i) % LINE_NUM]});
    }
}

}  // namespace game

/*
 * Builds the title's television from back to front, then drives its snow and its white flash. Init
 * makes the sky, the planet with both hosts, and the layers of the screen; the two ordering
 * methods stack them, widgets by depth, the hosts, planet and panels by sorting order. Refresh
 * goes back to full snow, StartNoize runs a routine that keeps changing the snow's material, and
 * MonitorWhite fades in the topmost plate. Init has to come first, as the others use its parts
 * unchecked, apart from the hosts.
 */
#include "game/boot/BootTitleMonitor.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {
namespace {

constexpr std::string_view STARS[] = {"bg_kira_4", "bg_kira_2"};
constexpr int32_t STAR_NUM = 10;  // of each
constexpr float STAR_Y = 100.0f;
// Spans x from -215 to -35 and y from 75 to 165, around the clock's place at (-126, 117).
constexpr Rect CLOCK{-215.0f, 75.0f, 180.0f, 90.0f};  // between its digits a star looks like a sign

constexpr Vec3 SP_EARTH_POS{30, -120};
constexpr Vec3 SP_MONITOR_CHARA_1_POS{-136, -174};
constexpr Vec3 SP_MONITOR_CHARA_2_POS{146, -70};
constexpr Vec3 CHARA_ANGLE{0, 0, 8};
constexpr Vec3 SP_MONITOR_LIVE_POS{150, 117};
constexpr Vec3 NUMLABVEL_MONITOR_TIME_POS{-126, 117};
constexpr Vec3 NOISE_POS{0, 10};
constexpr Color GLOW_COLOR{0.56f, 0.89f, 1.0f, 0.4f};

std::shared_ptr<const Sprite> FromSpriteAtlas(std::string_view atlas, std::string_view spName) {
    return Sprite::FromAtlas(
        BaseSceneController::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH, atlas), spName);
}

// 13:05 is shown as 1:05.
int32_t ClockValue(DateTime now) {
    // The result counts minutes: 13:05 gives 1 * 60 + 5 = 65. Hours up to 12 stay as they are, so
    // 12:30 gives 750 and 0:20 gives 20.
    int32_t hour = now.Hour();
    return (hour > 12 ? hour - 12 : hour) * 60 + now.Minute();
}

}  // namespace

// The base goes first, because the steps below hang their parts on panels and a frame background
// that they don't create themselves.
void BootTitle::MonitorObject::Init() {
    MenuMonitorObject::Init();
    InitSky();
    InitHosts();
    InitScreen();
}

void BootTitle::MonitorObject::InitSky() {
    m_spFrameBg->SetImage(BaseSceneController::LoadResAtlas("Boot"), "common_solid");
    m_spFrameBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spFrameBg->SetImageSize(MONITOR_IN_WIDTH, MONITOR_IN_HEIGHT);
    m_spFrameBg->SetColor(SP_BG_COLOR);

    // Ten stars have nine gaps, so STEP is 500 / 9, about 55.6, and the row runs from -250 to 250.
    // The cast keeps the fraction.
    constexpr float STEP = static_cast<float>(MONITOR_IN_WIDTH) / (STAR_NUM - 1);
    for (std::string_view spName : STARS) {
        for (int32_t i = 0; i < STAR_NUM; ++i) {
            CommonSprite* star = CommonSprite::Create(m_panelBg->gameObject(), "Boot", spName);
            float x = MONITOR_IN_WIDTH * -0.5f + static_cast<float>(i) * STEP;
            // Half a step of play to either side keeps stars of one row from overtaking each
            // other, however the dice fall.
            Vec3 pos{x + Chance().Float(STEP * -0.5f, STEP * 0.5f),
                     STAR_Y + static_cast<float>(Chance().Int(-50, 50))};
            // A star over the clock keeps its x and goes to the lower or upper edge of the
            // rectangle: at (-100, 120) it moves to y 75 if i is even, to 165 if odd.
            if (CLOCK.Contains({pos.x, pos.y})) pos.y = CLOCK.y + (i % 2 == 0 ? 0.0f : CLOCK.height);
            star->transform().SetLocalPosition(pos);
            float scale = Chance().Float(0.4f, 0.6f);
            star->transform().SetLocalScale(Scale(scale));
            MyTween* twinkle = MyTween::Add(&star->gameObject(), Chance().Float(1.0f, 1.5f), 0.0f,
                                            MyTween::Loop::PING_PONG_LOOP);
            twinkle->Scale({0.3f, 0.3f, 0.3f}, &MyTween::EaseSineIn);
            twinkle->SetPingPongDelay(0.1f);
            twinkle->SetLoopDelay(0.2f);
            // Starting at a random point of the tween keeps the stars from twinkling in step from
            // the first frame.
            twinkle->time = Chance().Float(0.0f, twinkle->Duration());
            m_spStars.push_back(star);
        }
    }
}

void BootTitle::MonitorObject::InitHosts() {
    // Outline and planet share one position and differ in picture and scale. Both show only inside
    // the mask made at the end of InitHosts.
    auto addEarth = [&](std::string name, std::string_view spName, float scale) {
        auto* earth = Util::CreateObject<SpriteRenderer>(&m_panelBg->gameObject(), std::move(name));
        earth->SetSprite(FromSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_SPACE_NAME, spName));
        earth->SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE);
        earth->transform().SetLocalPosition(SP_EARTH_POS);
        earth->transform().SetLocalScale(Scale(scale));
        return earth;
    };
    m_sprEarthBg = addEarth("EarthOutLine", "earth_1_outline", 1.2f);
    m_sprEarth = addEarth("Earth", "earth_1", 0.6f);

    // The type of the reference picks the class to create, so one body serves both hosts. If
    // creation fails the reference stays empty, which SetSortingOrder allows for.
    auto addHost = [&]<class Host>(Ref<Host>& host, Vec3 pos, Vec3 scale) {
        host = Host::CreateObject(&gameObject());
        if (!host) return;
        host->MaskMode(true);
        host->SetAnimeState(Host::AnimeState::IDLE_2, false);
        host->transform().SetLocalPosition(pos);
        host->transform().SetLocalScale(scale);
        host->transform().SetLocalAngles(CHARA_ANGLE);
    };
    // The negative x scale mirrors this host.
    addHost(m_dirovu, SP_MONITOR_CHARA_1_POS, {-1.2f, 1.2f, 1.2f});
    addHost(m_zovuve, SP_MONITOR_CHARA_2_POS, {1.1f, 1.1f, 1.1f});

    m_spriteMaskCharacter = Util::CreateObject<SpriteMask>(&gameObject(), "MonitorMask");
    m_spriteMaskCharacter->SetSprite(
        FromSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_COMMON_UI_NAME, "monitor_mask"));
    m_spriteMaskCharacter->SetAlphaCutoff(0.3f);
    m_spriteMaskCharacter->transform().SetLocalScale({2.5f, 2.5f, 2.5f});
}

void BootTitle::MonitorObject::InitScreen() {
    m_spMonitorLive = CommonSprite::Create(m_panelMonitor->gameObject(), "Boot", "LIVE");
    m_spMonitorLive->transform().SetLocalPosition(SP_MONITOR_LIVE_POS);

    m_numlabelMonitorTime = CommonNumberLabel::CreateObject(&m_panelMonitor->gameObject());
    m_numlabelMonitorTime->Init(Pivot::CENTER, ClockValue(ServerData::Now()),
                                CommonNumberLabel::FontType::MONITOR_NUM,
                                CommonNumberLabel::ValueType::TIME_h_mm);
    m_numlabelMonitorTime->SetSpacingX(-22);
    m_numlabelMonitorTime->transform().SetLocalPosition(NUMLABVEL_MONITOR_TIME_POS);

    m_spFrameBgEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UI", "monitor_line");
    m_spFrameBgEffect->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spFrameBgEffect->SetImageSize(MONITOR_IN_WIDTH + 5, MONITOR_IN_HEIGHT + 5);
    m_spFrameBgEffect->SetAlpha(0.2f);
    // A plain loop with linear easing lets the lines run one way at a steady speed, 10 units a
    // second, and then start over.
    MyTween::Add(&m_spFrameBgEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, 10.0f}, &MyTween::EaseLiner);

    m_spMonitorAddEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UIAdd", "monitor_waku_blur");
    m_spMonitorAddEffect->SetColor(GLOW_COLOR);

    // Kept as a member because the noise routine goes on writing to it. The values here hold until
    // that routine sets its first ones.
    m_matNoise = Material::Create(ConstantsResource::SHADER_NAME_ZUZU_CRT);
    m_matNoise->SetFloat("_NoiseX", 0.2f);
    m_matNoise->SetFloat("_RGBNoise", 1.0f);
    m_matNoise->SetFloat("_ScanLineTail", 1.7f);
    m_matNoise->SetFloat("_ScanLineSpeed", 1.0f);
    m_uitexNoise = Util::CreateObject<TextureWidget>(&m_panelMonitor->gameObject(), "UITexNoise");
    m_uitexNoise->SetTexture(
        BaseSceneController::LoadResTex2d("Textures/", ConstantsResource::RES_PATH_SPRITE_COMMON_SOLID));
    m_uitexNoise->SetMaterial(m_matNoise);
    // The height is 380 + 2 * 10 = 400. Raised by 10, the picture reaches from -190 to 210, so its
    // lower edge still meets that of the 380 high screen.
    m_uitexNoise->SetSize(MONITOR_IN_WIDTH, MONITOR_IN_HEIGHT + 2 * ToInt(NOISE_POS.y));  // to the lower edge
    m_uitexNoise->transform().SetLocalPosition(NOISE_POS);

    m_spMonitorNakaEffect = CommonSprite::CreatePlate(m_panelMonitor->gameObject(), "Boot", "common_solid",
                                                      MONITOR_IN_WIDTH, MONITOR_IN_HEIGHT);
}

// The order of the arguments is the stacking order: stars at the bottom, the flash plate last so
// that it covers the rest. Planet and hosts aren't here; they go by sorting order.
Order BootTitle::MonitorObject::SetDepthMonitor(Order depth) {
    return SetDepths(depth, m_spStars, m_spMonitorLive, m_numlabelMonitorTime, m_spFrameBgEffect,
                     m_spMonitorAddEffect, m_uitexNoise, m_spMonitorNakaEffect);
}

Order BootTitle::MonitorObject::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_panelBg->SetSortingOrder(sortingOrder);
    sortingOrder = m_sprEarthBg->SetSortingOrder(sortingOrder);
    sortingOrder = m_sprEarth->SetSortingOrder(sortingOrder);
    // Both hosts get fixed places and the count goes on by two even if one is missing: from 12,
    // they take 12 and 13 and the mask starts at 14.
    if (m_zovuve) m_zovuve->SetBaseSortingOrder(sortingOrder);
    if (m_dirovu) m_dirovu->SetBaseSortingOrder(sortingOrder + 1);
    sortingOrder = m_spriteMaskCharacter->SetSortingOrder(sortingOrder + 2);
    sortingOrder = m_panelMonitor->SetSortingOrder(sortingOrder);
    return m_panelFrame->SetSortingOrder(sortingOrder);
}

void BootTitle::MonitorObject::Refresh() {
    StopNoize();
    SetNoizeAlpha(1.0f);
    // The fade has to go before the colour is set, or a flash still under way would write its own
    // alpha over the zero.
    m_spMonitorNakaEffect->ClearMyTween();
    m_spMonitorNakaEffect->SetColor({1.0f, 1.0f, 1.0f, 0.0f});
}

// At 1 the snow is at its full strength; lower values let the hosts behind it show through.
void BootTitle::MonitorObject::SetNoizeAlpha(float alpha) { m_uitexNoise->SetAlpha(alpha); }

void BootTitle::MonitorObject::StartNoize(float delay) {
    // Ending the earlier routine first leaves a single one writing to the material.
    StopNoize();
    m_corutineNoise = StartRoutine(SetRandamNoiseParam(delay));
}

void BootTitle::MonitorObject::StopNoize() { m_corutineNoise.Stop(); }

Routine BootTitle::MonitorObject::SetRandamNoiseParam(float delay) {
    // Runs until StopNoize ends it. The caller's delay holds just the first set of values; after
    // that each wait is drawn anew, between 0.1 and 0.8 seconds.
    for (;;) {
        m_matNoise->SetFloat("_NoiseX", Chance().Float(0.0f, 0.1f));
        m_matNoise->SetFloat("_RGBNoise", Chance().Float(0.0f, 1.0f));
        m_matNoise->SetFloat("_ScanLineTail", Chance().Float(1.0f, 1.8f));
        m_matNoise->SetFloat("_ScanLineSpeed", static_cast<float>(Chance().Int(50, 150)));
        co_await Seconds(delay);
        delay = Chance().Float(0.1f, 0.8f);
    }
}

void BootTitle::MonitorObject::MonitorWhite(float time, float delay) {
    m_spMonitorNakaEffect->SetColor({1.0f, 1.0f, 1.0f, 0.0f});
    // The wait is part of `time`: with 2.0 and 0.5 the fade starts after 0.5 seconds, lasts 1.5
    // and is full at 2.0. So `delay` has to be less than `time`.
    m_spMonitorNakaEffect->Fade(0.0f, 1.0f, time - delay, delay, &MyTween::EaseSineIn);
}

}  // namespace game

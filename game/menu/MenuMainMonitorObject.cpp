/*
 * Runs the television's picture: a line that answers to pulses, and a row of hearts with a
 * countdown. AddWavePow turns a kind of pulse into a strength and a peak point for the line, whose
 * own OnFrame lets the wave die down. The lives go another way: OnFrame reads them while
 * m_viewUpdate is set, redraws the hearts when their number changes, and clears the flag once no
 * place is empty. After that, UpdateViewTime has to be called before new numbers are seen.
 */
#include "game/menu/MenuMainMonitorObject.h"

#include <cmath>

#include "engine/draw/LineRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/record/UserLifeData.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr int32_t WAVE_OVERHANG = 12;
constexpr float WAVE_LINE_WIDTH = 5.0f;
constexpr Vec3 WAVE_POS{0, -20};
constexpr int32_t WAVE_RANDOM_POINT = 3;

constexpr Vec3 LIFE_POS{0, -80};
constexpr float LIFE_SCALE = 1.5f;
constexpr Vec3 HEARTS_POS{0, 25};
constexpr Vec3 CAPTION_POS{0, 120};
constexpr Vec3 TIME_POS{0, 75};
constexpr Vec3 OVER_POS{90, -20};
constexpr int32_t SP_LIFE_WIDTH = 46, SP_LIFE_HEIGHT = 43;
constexpr float HEART_STEP_FULL = SP_LIFE_WIDTH * 0.9f;
constexpr float HEART_TILT = 10.0f;
constexpr float HEART_SWING_TIME = 0.6f;
constexpr float HEART_REST_TIME = 0.2f;

constexpr int32_t SCAN_LINES_OVERHANG = 5;
constexpr float SCAN_LINES_STEP = 10.0f;

}  // namespace

void MenuMainMonitorObject::Init() {
    // Comes first, since the panels and m_spFrameBg used below belong to the base class.
    MenuMonitorObject::Init();
    m_spChicken = CommonSprite::Create(m_panelMonitor->gameObject(), "UI", "monitor_chickien");
    m_lineWave = Util::CreateObject<MonitorLineRenderer>(&m_panelBg->gameObject(), "Wave Line");
    m_lineWave->Init(m_spFrameBg->width() + WAVE_OVERHANG, WAVE_LINE_WIDTH);
    m_lineWave->transform().SetLocalPosition(WAVE_POS);
    InitLife();

    m_spFrameBgEffect = CommonSprite::Create(m_panelMonitor->gameObject(), "UI", "monitor_line");
    m_spFrameBgEffect->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spFrameBgEffect->SetImageSize(m_spFrameBg->width() + SCAN_LINES_OVERHANG,
                                    m_spFrameBg->height() + SCAN_LINES_OVERHANG);
    m_spFrameBgEffect->SetAlpha(0.2f);
    // Each second the lines move by 10 and jump back, which goes unseen as long as their pattern
    // repeats in that distance.
    MyTween::Add(&m_spFrameBgEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({0.0f, SCAN_LINES_STEP}, &MyTween::EaseLiner);
    m_spMonitorMultiEffect =
        CommonSprite::Create(m_panelMonitor->gameObject(), "UIMulti", "monitor_waku_blur");
    m_spMonitorMultiEffect->SetColor(COLOR_SP_MONITOR_MULTI);

    m_viewUpdate = true;
    UpdateLife();
}

void MenuMainMonitorObject::InitLife() {
    m_panelLife = Util::CreateObject<UIPanel>(&m_panelMonitor->gameObject(), "Panel Life");
    m_panelLife->transform().SetLocalPosition(LIFE_POS);
    m_panelLife->transform().SetLocalScale(Scale(LIFE_SCALE));
    GameObject& panel = m_panelLife->gameObject();
    m_rootLife = Util::CreateGameObject(&panel, "Hearts");
    m_rootLife->transform().SetLocalPosition(HEARTS_POS);
    // There is a heart for the greatest number of places, so UpdateLife makes no new ones.
    for (int32_t i = 0; i < ServerData::instance().lifecase_maxnum; ++i) {
        CommonSprite* heart = CommonSprite::Create(*m_rootLife, "UI", SP_LIFE_NORMAL);
        heart->SetImageSize(SP_LIFE_WIDTH, SP_LIFE_HEIGHT);
        m_spLifeObjects.push_back(heart);
    }
    m_spLifeTextAto = CommonSprite::Create(panel, "AtlasMenuMain", "kaifukumade");
    m_spLifeTextAto->transform().SetLocalPosition(CAPTION_POS);

    m_numberLifeTime = CommonNumberLabel::CreateObject(&panel);
    m_numberLifeTime->Init(Pivot::CENTER, UserLifeData::instance().GetSecondsToNextLife(),
                           CommonNumberLabel::FontType::LIFE_TIME, CommonNumberLabel::ValueType::TIME_mm_ss);
    m_numberLifeTime->SetSpacingX(-2);
    m_numberLifeTime->transform().SetLocalPosition(TIME_POS);

    using ParamType = CommonLabel::ParamType;
    m_labelLifeOver = CommonLabel::CreateObject(&panel, false);
    m_labelLifeOver->SetParam({{ParamType::POS, OVER_POS},
                               {ParamType::SIZE, 44},
                               {ParamType::WIDTH, 200},
                               {ParamType::HEIGHT, 44},
                               {ParamType::SPACING_Y, 0},
                               {ParamType::COLOR, COLOR_LABEL_OVER_LIFE},
                               {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                               {ParamType::EFFECT_OUT_LINE_COLOR, Color()},
                               {ParamType::EFFECT_DISTANCE, Vec2{3.0f, 3.0f}}});
}

Order MenuMainMonitorObject::SetDepthMonitor(Order depth) {
    return SetDepths(depth, m_spFrameBgEffect, m_spChicken, m_spMonitorMultiEffect, m_spLifeObjects,
                     m_spLifeTextAto, m_labelLifeOver, m_numberLifeTime);
}

Order MenuMainMonitorObject::SetSortingOrder(Order sortingOrder) {
    // Takes five orders in a row: from 10 on, the back gets 10 and the frame 14, and 15 is
    // returned. The line hangs on the back panel, yet its order is above the monitor's.
    m_panelBg->SetSortingOrder(sortingOrder++);
    m_panelMonitor->SetSortingOrder(sortingOrder++);
    m_lineWave->SetSortingOrder(sortingOrder++);
    m_panelLife->SetSortingOrder(sortingOrder++);
    m_panelFrame->SetSortingOrder(sortingOrder++);
    return sortingOrder;
}

void MenuMainMonitorObject::AddWavePow(WavePowType type) {
    Random& random = Chance();
    // A NORMAL pulse comes out between 110 and 150, a STRONG_1 between 260 and 300.
    float pow =
        WAVE_POW_TYPE_VALUE[static_cast<std::size_t>(type)] - random.Float(0.0f, WAVE_POW_RANDOM_DOWN);
    int32_t strongPoint = MonitorLineRenderer::LINE_NUM_STRONG_POINT;
    // The peak moves by up to 3 points from 32. It must stay above 0 and below LINE_NUM, as the
    // line divides by its distance to both.
    if (type != WavePowType::STRONG_1) strongPoint += random.Int(-WAVE_RANDOM_POINT, WAVE_RANDOM_POINT);
    m_lineWave->AddWavePow(pow, strongPoint);
}

void MenuMainMonitorObject::OnFrame() {
    if (!m_viewUpdate) return;
    int32_t seconds = UserLifeData::instance().GetSecondsToNextLife();
    int32_t lives = UserLifeData::instance().GetHasLifeNum(),
            places = UserLifeData::instance().GetHasLifeCase();
    m_labelLifeOver->gameObject().SetActive(lives > places);
    // With 7 lives in 5 places it reads +2. Below zero the label is inactive.
    m_labelLifeOver->SetParam(CommonLabel::ParamType::TEXT, "+" + std::to_string(lives - places));
    m_numberLifeTime->SetValue(seconds);
    // With the places full there is nothing to wait for. The hearts are still drawn one last time
    // below.
    if (lives >= places) m_viewUpdate = false;
    // While a place is empty the hearts are redrawn on a change alone, because a redraw starts
    // their swing over.
    if (lives >= places || lives != m_localLifeNum) UpdateLife();
}

void MenuMainMonitorObject::UpdateLife() {
    m_localLifeNum = UserLifeData::instance().GetHasLifeNum();
    int32_t places = UserLifeData::instance().GetHasLifeCase();
    // Centres the row as if all hearts were full: 5 places begin at -2 * 41.4 = -82.8.
    float x = -static_cast<float>(places - 1) * 0.5f * HEART_STEP_FULL;
    for (int32_t i = 0; i < static_cast<int32_t>(m_spLifeObjects.size()); ++i) {
        CommonSprite* heart = m_spLifeObjects[static_cast<std::size_t>(i)].get();
        heart->ClearMyTween();
        heart->transform().SetLocalAngles({});
        bool isFull = i < m_localLifeNum;
        heart->SetImage(i >= places ? "" : isFull ? SP_LIFE_NORMAL : SP_LIFE_EMPTY, false);
        if (i >= places) continue;
        heart->transform().SetLocalPosition({x, 0.0f});
        // An empty heart takes a wider step. With 3 of 5 full they stand at -82.8, -41.4, 0, 41.4
        // and 87.4.
        x += isFull ? HEART_STEP_FULL : static_cast<float>(SP_LIFE_WIDTH);
        if (!isFull) continue;
        heart->transform().SetLocalAngles({0.0f, 0.0f, HEART_TILT});
        MyTween* swing =
            MyTween::Add(&heart->gameObject(), HEART_SWING_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        swing->Rotate({0.0f, 0.0f, -HEART_TILT}, &MyTween::EaseQuadInOut);
        swing->SetLoopDelay(HEART_REST_TIME);
        swing->SetPingPongDelay(HEART_REST_TIME);
    }
}

void MenuMainMonitorObject::MonitorLineRenderer::Init(int32_t width, float lineWidth) {
    m_width = static_cast<float>(width);
    m_lr = gameObject().AddComponent<LineRenderer>();
    m_lr->SetMaterial(Material::Create("Mobile/Particles/Additive"));
    m_lr->SetColors(LINE_COLOR, LINE_COLOR);
    m_lr->SetWidth(lineWidth * 0.75f, lineWidth * 1.5f);
    m_lr->SetWidthFactor(2.0f / static_cast<float>(BaseSceneController::ViewHeight()));
    m_lr->SetPointCount(LINE_NUM);
    // The first and last point keep these places, as OnFrame leaves them out.
    for (int32_t i = 0; i < LINE_NUM; ++i) m_lr->SetPoint(i, PointAt(i, 0.0f));
}

Vec3 MenuMainMonitorObject::MonitorLineRenderer::PointAt(int32_t index, float y) const {
    // Point 23 is the middle. At a width of 470 the points are 10 apart, from -230 to 230.
    return {static_cast<float>(index - LINE_NUM / 2) * m_width / LINE_NUM, y};
}

void MenuMainMonitorObject::MonitorLineRenderer::AddWavePow(float pow, int32_t strongPoint) {
    // Adds to what is left of the last wave, whose sign may be negative: -50 and a pulse of 270
    // give 220. The new peak then holds for the whole line.
    m_wavePow += pow;
    m_strongPoint = strongPoint;
}

void MenuMainMonitorObject::MonitorLineRenderer::SetSortingOrder(Order order) {
    m_lr->SetSortingOrder(order);
}

void MenuMainMonitorObject::MonitorLineRenderer::OnFrame() {
    // At rest both are zero and the line isn't touched; a pulse makes them differ.
    if (m_wavePow == m_wavePowPrev) return;
    m_wavePowPrev = m_wavePow;
    // A pulse of 300 gives -270, then 243, so the line flips over on each frame. After about 76
    // frames it falls below 0.1 and is set to 0, or it would go on shrinking without an end.
    m_wavePow *= -WAVE_DECAY;
    if (std::abs(m_wavePow) < WAVE_END_POW) m_wavePow = 0.0f;

    Random& random = Chance();
    auto peak = static_cast<float>(m_strongPoint);
    for (int32_t i = LINE_FIX_LEFT_NUM; i < LINE_NUM - LINE_FIX_RIGHT_NUM; ++i) {
        auto at = static_cast<float>(i);
        // Climbs to 1 at the peak and falls off to the right. With the peak at 32, point 16 gets
        // 0.5 and point 40 gets 7 / 15.
        float envelope = at <= peak ? at / peak : (LINE_NUM - at) / (LINE_NUM - peak);
        envelope *= random.Float(0.9f, 1.0f);
        // Opposite signs for neighbours make the zigzag, and the square narrows it towards the
        // peak. At a strength of -270, point 16 rises to 67.5 at most and, with the smallest
        // random factor, to 54.7.
        m_lr->SetPoint(i, PointAt(i, (i % 2 ? m_wavePow : -m_wavePow) * envelope * envelope));
    }
}

}  // namespace game

/*
 * Shows the lives as rows of hearts, together with either the time to the next life or the surplus
 * above the places. Init builds everything once as children of the frame and parks it above the
 * view; Show and Hide then move only that frame. While m_viewUpdate is set, OnFrame polls
 * UserLifeData, and it stops when the lives fill the places. After that, UpdateViewTime has to be
 * called whenever the lives may have changed, or the picture stays as it was.
 */
#include "game/backstage/menu/MenuMainLifeViewer.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/record/UserLifeData.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr int32_t FRAME_ADD_HEIGHT = 55;
constexpr float IN_Y = 325.0f;
constexpr Vec3 SCREEN_POS{32, 140};
constexpr Vec3 HEARTS_POS{0, -80};
constexpr int32_t HEARTS_A_ROW = 5;
constexpr Vec3 CAPTION_POS{0, 60};
constexpr Vec3 OVER_POS{0, 40};
constexpr float OVER_SCALE = 1.7f;
constexpr Vec3 TIME_POS{0, 18};
constexpr float TIME_SCALE = 0.35f;

CommonSprite* CreateSprite(GameObject& parent, std::string_view name, Vec3 pos = {}) {
    return CommonSprite::Create(parent, "AtlasMenuMain", name, pos);
}

}  // namespace

void MenuMainLifeViewer::Init(Action<> onClick) {
    m_spLifeTvMonitorFrame = CreateSprite(gameObject(), "menu_life_frame");
    m_spLifeTvMonitorFrame->SetPivot(Pivot::BOTTOM);
    m_spLifeTvMonitorFrame->SetSpriteType(UIBasicSprite::Type::SLICED);
    // The frame's pivot is its bottom, so the extra height goes upwards and the screen hung on it
    // keeps its place. An AddedHeight() of 100 makes the frame 100 / 2 + 55 = 105 taller.
    int32_t addHeight = BaseSceneController::AddedHeight() / 2 + FRAME_ADD_HEIGHT;
    m_spLifeTvMonitorFrame->SetImageSize(m_spLifeTvMonitorFrame->width(),
                                         m_spLifeTvMonitorFrame->height() + addHeight);
    m_spLifeTvMonitor = CreateSprite(m_spLifeTvMonitorFrame->gameObject(), "life_monitor_bg", SCREEN_POS);

    GameObject& screen = m_spLifeTvMonitor->gameObject();
    m_rootLife = Util::CreateGameObject(&screen, "Hearts");
    m_rootLife->transform().SetLocalPosition(HEARTS_POS);
    for (int32_t i = 0; i < LIFE_CASE_MAX; ++i) {
        // Rows fill from left to right, then downwards: i = 7 gives column 2 and row 1, so the
        // heart sits at (-80 + 2 * 40, 55 - 37) = (0, 18).
        auto column = static_cast<float>(i % HEARTS_A_ROW), row = static_cast<float>(i / HEARTS_A_ROW);
        Vec3 pos = SP_LIFE_BASE_POS + Vec3{column * SP_LIFE_OFFSET_X, -row * SP_LIFE_OFFSET_Y};
        m_spLifeObjects.push_back(CreateSprite(*m_rootLife, SP_LIFE_NORMAL, pos));
    }
    InitText();

    screen.AddComponent<HitBox>()->SetSize(
        {static_cast<float>(m_spLifeTvMonitor->width()), static_cast<float>(m_spLifeTvMonitor->height())});
    TouchListener::Get(screen)->onClick = Bind(this, [onClick = std::move(onClick)](GameObject*) mutable {
        Sound(SeType::COMMON_DECIDE);
        onClick();
    });
    // InitText leaves the caption and the surplus heart switched off, so OnFrame must run at least
    // once to choose which of them is seen.
    m_viewUpdate = true;
    UpdateLife();
    SetDepth(0);
    Hide(0.0f);
}

void MenuMainLifeViewer::InitText() {
    GameObject& screen = m_spLifeTvMonitor->gameObject();
    m_spLifeTextAto = CreateSprite(screen, "kaifukumade", CAPTION_POS);
    m_spLifeOver = CreateSprite(screen, "menu_life_heart", OVER_POS);
    m_spLifeOver->transform().SetLocalScale(Scale(OVER_SCALE));
    m_labelLifeOver = CommonLabel::Create(
        screen, CommonLabel::Look{44, 200, 44, WHITE}.Outlined(SHADOW_COLOR, 3).Spaced(0).At(OVER_POS));
    m_spLifeTextAto->gameObject().SetActive(false);
    m_spLifeOver->gameObject().SetActive(false);
    m_labelLifeOver->gameObject().SetActive(false);

    m_numberLifeTime = CommonNumberLabel::CreateObject(&screen);
    m_numberLifeTime->Init(Pivot::CENTER, UserLifeData::instance().GetSecondsToNextLife(),
                           CommonNumberLabel::FontType::RECORD, CommonNumberLabel::ValueType::TIME_mm_ss);
    m_numberLifeTime->SetOutLineOn(Color(), 4.0f, 4.0f);  // the pictured digits have a dark rim of their own
    m_numberLifeTime->SetSpacingX(-2);
    m_numberLifeTime->transform().SetLocalPosition(TIME_POS);
    m_numberLifeTime->transform().SetLocalScale(Scale(TIME_SCALE));
}

Order MenuMainLifeViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spLifeTvMonitor, m_spLifeObjects, m_spLifeTextAto, m_spLifeOver,
                     m_labelLifeOver, m_numberLifeTime, m_spLifeTvMonitorFrame);
}

void MenuMainLifeViewer::MoveTo(float y, float time) {
    GameObject& frame = m_spLifeTvMonitorFrame->gameObject();
    // A frame 300 wide in a view 640 wide gives (640 - 300) / 2 = 170 and a centre at -230; its
    // left edge is then at -380, which is 60 beyond the border.
    int32_t x = (BaseSceneController::ViewWidth() - m_spLifeTvMonitorFrame->width()) / 2;
    Vec3 pos{static_cast<float>(-(x + SP_MONITOR_FRAME_OFFSET_POS_X)), y};
    // Cleared for a time of 0 too, or an earlier slide would carry the frame away from the
    // position set below.
    Util::ClearMyTween(&frame);
    if (time > 0.0f) {
        MyTween::Add(&frame, time)->Move(pos, &MyTween::EaseExpoOut);
    } else {
        frame.transform().SetLocalPosition(pos);
    }
}

void MenuMainLifeViewer::Show(float time) { MoveTo(IN_Y, time); }
void MenuMainLifeViewer::Hide(float time) {
    // Half the view's height is its upper border, and the pivot is the frame's bottom, so the
    // whole frame ends just above the view.
    MoveTo(static_cast<float>(BaseSceneController::ViewHeight()) * 0.5f, time);
}

void MenuMainLifeViewer::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spLifeTvMonitor->gameObject(), enabled);
}

void MenuMainLifeViewer::OnFrame() {
    if (!m_viewUpdate) return;
    int32_t seconds = UserLifeData::instance().GetSecondsToNextLife();
    int32_t lives = UserLifeData::instance().GetHasLifeNum(),
            places = UserLifeData::instance().GetHasLifeCase();
    // Equal numbers are not over: 5 lives in 5 places keep the caption and the time, while 7 in 5
    // bring up the heart with "+2".
    bool isOver = lives > places;
    m_spLifeTextAto->gameObject().SetActive(!isOver);
    m_numberLifeTime->gameObject().SetActive(!isOver);
    m_spLifeOver->gameObject().SetActive(isOver);
    m_labelLifeOver->gameObject().SetActive(isOver);
    m_labelLifeOver->SetParam(CommonLabel::ParamType::TEXT, "+" + std::to_string(lives - places));
    m_numberLifeTime->SetValue(seconds);
    // The time has nothing more to count once the places are full, so this is the last frame
    // polled.
    if (lives >= places) m_viewUpdate = false;
    // That last frame redraws the hearts even if the number of lives is the same, because the
    // number of places may have changed.
    if (lives >= places || lives != m_localLifeNum) UpdateLife();
}

// Remembers the lives it has drawn, so that OnFrame can skip the redraw while they stay the same.
// With 3 lives and 5 places, hearts 0 to 2 are full, 3 and 4 empty and 5 to 9 locked; lives above
// the places fill no further heart.
void MenuMainLifeViewer::UpdateLife() {
    m_localLifeNum = UserLifeData::instance().GetHasLifeNum();
    int32_t places = UserLifeData::instance().GetHasLifeCase();
    for (int32_t i = 0; i < LIFE_CASE_MAX; ++i) {
        CommonSprite* heart = m_spLifeObjects[static_cast<std::size_t>(i)].get();
        bool isFull = i < places && i < m_localLifeNum;
        heart->SetImage(isFull ? SP_LIFE_NORMAL : i < places ? SP_LIFE_EMPTY : SP_LIFE_LOCK);
        // Set for each picture, since the same sprite changes between the smaller full heart and
        // the others at their own size.
        heart->transform().SetLocalScale(Scale(isFull ? SP_LIFE_SCALE : 1.0f));
    }
}

}  // namespace game

/*
 * Shows one day as a tinted plate that takes the touch, with the day's number, animal and score
 * above it. Init builds the parts once; SetDateTime or SetDateTimeNone then fills or empties the
 * cell, as often as needed, and UpdateData reads the record again for the same date. The stored
 * date ties these together: it picks the record, decides whether the cell can be touched and is
 * what a tap hands to m_onSelectDay.
 */
#include "game/check/CheckCalendarDay.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/PressScale.h"
#include "game/master/ServerData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr int32_t BG_WIDTH = 90, BG_HEIGHT = 100;
constexpr float ANIMAL_SCALE = 0.25f;
constexpr float SCORE_TILT = 5.0f;
constexpr Vec3 ANIMAL_POS{20, 20}, PT_POS{26, -36}, DAY_POS{-40, 28}, SCORE_POS{45, -25};

struct Look {
    Color bg, day;
};
constexpr Look WEEKDAY{{1.0f, 1.0f, 1.0f, 0.5f}, {0.2627451f, 0.2745098f, 0.3294118f}};
constexpr Look TODAY{{0.0f, 1.0f, 0.0f, 0.5f}, WEEKDAY.day};
constexpr Look SUNDAY{{1.0f, 0.5f, 0.5f, 0.5f}, {0.8313726f, 0.1176471f, 0.3882353f}};
constexpr Look SATURDAY{{0.5f, 0.5f, 1.0f, 0.5f}, {0.1490196f, 0.427451f, 0.8392158f}};
constexpr Look OTHER_MONTH{{0.5f, 0.5f, 0.5f, 0.6f}, {0.1f, 0.1f, 0.1f}};

// Today comes before the weekend, so a Sunday that is today is green and not red. Weekdays count
// from 0 for Sunday to 6 for Saturday.
const Look& LookOf(DateTime date) {
    if (date.Date() == ServerData::Today()) return TODAY;
    if (date.WeekDay() == 6) return SATURDAY;
    return date.WeekDay() == 0 ? SUNDAY : WEEKDAY;
}

}  // namespace

void CheckChickenCalendarViewer::ContainerDay::Init() {
    m_spBg = CommonSprite::CreatePlate(gameObject(), "UI", "common_solid", BG_WIDTH, BG_HEIGHT);
    m_spBg->SetColor(WEEKDAY.bg);
    m_spBg->gameObject().AddComponent<PressScale>()->duration = 0.05f;
    m_collider = m_spBg->gameObject().AddComponent<HitBox>();
    m_collider->SetSize({BG_WIDTH, BG_HEIGHT});
    TouchListener::Get(m_spBg->gameObject())->onClick = Bind(this, [this](GameObject*) {
        Sound(SeType::COMMON_DECIDE);
        // Date and callback are read at the tap, not at Init, so a refilled cell reports its new
        // day and the owner can set the callback after Init.
        m_onSelectDay(m_dateTime);
    });

    GameObject& cell = gameObject();  // beside the plate, which is half clear
    m_spAnimalIcon = CommonSprite::Create(cell, "AtlasMenuChicken", "", ANIMAL_POS);
    m_spAnimalIcon->transform().SetLocalScale(Scale(ANIMAL_SCALE));
    m_spScorePt = CommonSprite::Create(cell, "AtlasMenuChicken", "pt", PT_POS);
    m_spScorePt->transform().SetLocalAngles({0, 0, SCORE_TILT});

    m_numlabelDay = CommonNumberLabel::CreateObject(&cell);
    m_numlabelDay->Init(Pivot::LEFT, 0, CommonNumberLabel::FontType::CALENDER_DAY);
    m_numlabelDay->SetSpacingX(2);
    m_numlabelDay->transform().SetLocalPosition(DAY_POS);
    m_numlabelScore = CommonNumberLabel::CreateObject(&cell);
    m_numlabelScore->Init(Pivot::BOTTOM_RIGHT, 0, CommonNumberLabel::FontType::CALENDER_POINT);
    m_numlabelScore->SetSpacingX(-5);
    m_numlabelScore->transform().SetLocalPosition(SCORE_POS);
    m_numlabelScore->transform().SetLocalAngles({0, 0, SCORE_TILT});
}

Order CheckChickenCalendarViewer::ContainerDay::SetDepthSp(Order depth) { return m_spBg->SetDepth(depth); }
Order CheckChickenCalendarViewer::ContainerDay::SetDepthNumabel(Order depth) {
    return SetDepths(depth, m_spAnimalIcon, m_spScorePt, m_numlabelDay, m_numlabelScore);
}

void CheckChickenCalendarViewer::ContainerDay::SetDateTime(DateTime dateTime, DateTime month) {
    // Stored first, since SetData and SetHitEnable below both read it.
    m_dateTime = dateTime;
    // SetDateTimeNone may have hidden the number when the cell was last used.
    m_numlabelDay->gameObject().SetActive(true);
    m_numlabelDay->SetValue(dateTime.Day());
    SetData();
    // The year counts too: in a view of January 2024, a day of January 2025 is grey. Being of
    // another month also outranks being today or a weekend.
    const bool isOfMonth = dateTime.Year() == month.Year() && dateTime.Month() == month.Month();
    const Look& look = isOfMonth ? LookOf(dateTime) : OTHER_MONTH;
    m_spBg->SetColor(look.bg);
    m_numlabelDay->SetColor(look.day);
    isOfMonth ? m_numlabelDay->SetOutLineOn(Color(), 2, 2) : m_numlabelDay->SetOutLineOff();
    SetHitEnable(true);
}

void CheckChickenCalendarViewer::ContainerDay::SetDateTimeNone() {
    // With the date cleared, a later SetHitEnable(true) from outside still leaves the empty cell
    // untouchable.
    m_dateTime = {};
    for (Component* part : std::initializer_list<Component*>{m_spAnimalIcon.get(), m_spScorePt.get(),
                                                             m_numlabelDay.get(), m_numlabelScore.get()})
        part->gameObject().SetActive(false);
    m_spBg->SetColor(OTHER_MONTH.bg);
    SetHitEnable(false);
}

void CheckChickenCalendarViewer::ContainerDay::UpdateData() {
    if (HasDate()) SetData();
}

// Today's result is a surprise until all games are played.
void CheckChickenCalendarViewer::ContainerDay::SetData() {
    const ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
    const auto day = days.GetData(m_dateTime);
    // Another day needs just a record; today needs ExistData to agree as well. Without a record
    // nothing shows, and `day` is safe to follow wherever isShown is true.
    const bool isShown = day && (days.ExistData(m_dateTime) || m_dateTime.Date() != ServerData::Today());
    const auto animal = isShown ? day->GetAnimalMstData() : nullptr;
    // A day can have a score and no animal; then the icon alone is hidden.
    m_spAnimalIcon->gameObject().SetActive(animal != nullptr);
    if (animal) m_spAnimalIcon->SetImage(animal->m_img);
    m_spScorePt->gameObject().SetActive(isShown);
    m_numlabelScore->gameObject().SetActive(isShown);
    if (isShown) m_numlabelScore->SetValue(day->GetTotalScore());
}

void CheckChickenCalendarViewer::ContainerDay::SetHitEnable(bool enabled) {
    m_collider->SetEnabled(enabled && HasDate());
}

}  // namespace game

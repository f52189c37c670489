/*
 * Builds the card for one day's result and fills it from the saved records. Init makes four
 * groups: points, player, animal and hostess; SetDate then writes numbers, arrow and texts into
 * them, so Init has to come first. The player's name and costume are read in Init alone and don't
 * change with the date. SetDate isn't a pure display step: for a day with a cool play it also
 * updates the count of days in a row and saves.
 */
#include "game/check/CheckChickenCalendarSelectViewer.h"

#include "engine/base/Text.h"
#include "game/core/Util.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/UIFukidashiObject.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using NumberFont = CommonNumberLabel::FontType;

constexpr std::string_view ATLAS = "AtlasMenuChicken";

// All texts of the card lean like hand-written headlines.
constexpr auto LABEL_PARAM_BASE = CommonLabel::Look{}.Outlined(WHITE, 2).Heavy().Italic().Spaced(0);

// Place, size and slant of one label. The position is relative to the parent, and the tilt is a
// turn about z that adds to the parent's own.
struct Text {
    Pivot pivot;
    Vec3 pos;
    int32_t size, width, height;
    float tilt;
};

CommonLabel* AddLabel(GameObject& parent, const Text& text) {
    CommonLabel* label = CommonLabel::Create(
        parent, LABEL_PARAM_BASE.Sized(text.size, text.width, text.height).Pinned(text.pivot).At(text.pos));
    label->transform().SetLocalAngles({0, 0, text.tilt});
    return label;
}

CommonSprite* AddSprite(GameObject& parent, std::string_view name, Vec3 pos, float tilt = 0.0f,
                        Pivot pivot = Pivot::CENTER) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, name, pos);
    sprite->SetPivot(pivot);
    // Set again after the pivot, so that `pos` holds whatever the change of pivot did to the
    // place.
    sprite->transform().SetLocalPosition(pos);
    sprite->transform().SetLocalAngles({0, 0, tilt});
    return sprite;
}

CommonNumberLabel* AddNumber(GameObject& parent, Pivot pivot, NumberFont font, Vec3 pos) {
    CommonNumberLabel* number = CommonNumberLabel::CreateObject(&parent);
    number->Init(pivot, 0, font);
    number->SetSpacingX(-10);
    number->transform().SetLocalPosition(pos);
    return number;
}

// The earlier value comes first: 300 and then 450 gives the upward arrow. Two days without records
// are 0 and 0 and count as equal.
std::string_view ArrowFor(int32_t before, int32_t now) {
    return now > before ? "up_arrow" : now < before ? "arrow_down" : "arrow_equal";
}

}  // namespace

// --- Building ---

void CheckChickenCalendarSelectViewer::Init() {
    CreatePoints();
    CreatePlayer();
    CreateAnimal();
    CreateHostess();
}

void CheckChickenCalendarSelectViewer::CreatePoints() {
    m_spPointBg = AddSprite(gameObject(), "point_window", {0, 350});
    // What follows hangs on the window and is placed from its middle, the shown day in the upper
    // row and the day before, smaller, in the lower.
    GameObject& bg = m_spPointBg->gameObject();
    m_spTargetTitle = AddSprite(bg, "toujitunopoint", {-285, 60}, -1.0f, Pivot::LEFT);
    m_numlabelTargetPt = AddNumber(bg, Pivot::BOTTOM_RIGHT, NumberFont::RANK_2_Y, {230, 20});
    m_spTargetPt = AddSprite(bg, "yellow_pt", {250, 35});
    m_spTargetArrow = AddSprite(bg, "arrow_equal", {285, 50}, 0.0f, Pivot::LEFT);
    m_spPrevTitle = AddSprite(bg, "zenjitunopoint", {-285, -20}, 1.0f, Pivot::LEFT);
    m_numlabelPrevPT = AddNumber(bg, Pivot::BOTTOM_RIGHT, NumberFont::RANK_2_B, {228, -42});
    m_numlabelPrevPT->transform().SetLocalScale(Scale(0.8f));
    m_spPrevPt = AddSprite(bg, "pt_blue", {250, -20});
    m_spPrevPt->transform().SetLocalScale(Scale(0.8f));
}

// "So-and-so's scaredness is so many".
void CheckChickenCalendarSelectViewer::CreatePlayer() {
    m_spKigurumiBg = AddSprite(gameObject(), "zuzuri_user_board", {0, 185}, 2.2f);
    GameObject& bg = m_spKigurumiBg->gameObject();
    m_kigurumi = Kigurumi::CreateObject(&bg);
    m_kigurumi->Init();
    m_kigurumi->SetAvatar(AvatarSaveData::instance().HeldAvatarTex());
    m_kigurumi->transform().SetLocalPosition({-240, -10});
    m_kigurumi->transform().SetLocalScale(Scale(0.35f));
    m_kigurumi->transform().SetLocalAngles({0, 0, 2.2f});
    m_labelUserName = AddLabel(bg, {Pivot::BOTTOM_LEFT, {-144, -5}, 30, 210, 30, 2.0f});
    // Markup is off before the name goes in, so a name with tag-like characters appears as
    // written.
    m_labelUserName->textLabel->SetMarkUp(false);
    m_labelUserName->SetParam(ParamType::TEXT, UserSaveData::instance().m_name() + "の");
    m_spZodadosisu = AddSprite(bg, "zuzurisisuu", {-40, -28}, 1.0f);
    m_labelZodadosisuHa = AddLabel(bg, {Pivot::CENTER, {90, -35}, 36, 36, 36, 2.0f});
    m_labelZodadosisuHa->SetParam(ParamType::TEXT, "は");
    m_spZupperuBg = AddSprite(bg, "toge_fukidasi", {200, -10});
    // Number and caption are children of the balloon and move and lean with it.
    GameObject& balloon = m_spZupperuBg->gameObject();
    m_numlabelZupperuNum = AddNumber(balloon, Pivot::CENTER, NumberFont::RANK_2_B, {4, 0});
    m_numlabelZupperuNum->transform().SetLocalAngles({0, 0, 3});
    m_spZupperuText = AddSprite(balloon, "zuppele", {105, -18}, 3.0f);
}

void CheckChickenCalendarSelectViewer::CreateAnimal() {
    m_spAnimalBg = AddSprite(gameObject(), "zuzuri_animal_board", {0, -45}, 0.2f);
    GameObject& bg = m_spAnimalBg->gameObject();
    // Turned back by the 0.2 that the board is tilted, so the animal stands upright. It has no
    // picture until SetDate gives it one.
    m_spAnimal = AddSprite(bg, "", {-260, -25}, -0.2f);
    m_labelAnimalZuppru = AddLabel(bg, {Pivot::LEFT, {-155, 75}, 24, 498, 26, 2.0f});
    m_labelAnimalZuppru->SetParam(ParamType::COLOR, Color{0.03137255f, 0.03529412f, 0.4784314f});
    m_labelAnimalZuppru->transform().SetLocalScale({0.9f, 1, 1});
    m_labelAnimalName = AddLabel(bg, {Pivot::LEFT, {-155, 24}, 50, 450, 50, 2.6f});
    m_labelAnimalName->SetParam({{ParamType::COLOR, Color{0.9921569f, 0.9686275f, 0.6196079f}},
                                 {ParamType::EFFECT_OUT_LINE_COLOR, BLACK}});
    m_labelAnimalDetail = AddLabel(bg, {Pivot::TOP_LEFT, {-150, -5}, 25, 575, 112, 1.5f});
    m_labelAnimalDetail->SetParam(ParamType::EFFECT_DISTANCE, Vec2{3, 3});
    // Narrowed letters fit more text on a line: the width of 575 takes up 575 * 0.82 = 471.5 on
    // the board.
    m_labelAnimalDetail->transform().SetLocalScale({0.82f, 1, 1});
}

void CheckChickenCalendarSelectViewer::CreateHostess() {
    m_dirovu = VudirivuzAduzur::CreateObject(&gameObject());
    m_dirovu->transform().SetLocalPosition({260, -470});
    m_dirovu->transform().SetLocalScale(Scale(0.8f));
    // As her child the balloon shares her scale of 0.8: its 500 by 200 appear as 400 by 160, and
    // its offset of -470 puts it 376 to her left.
    m_fukidashi = Util::CreateObject<UIFukidashiObject>(&m_dirovu->gameObject(), "Fukidashi");
    m_fukidashi->Init(false);
    m_fukidashi->SetSize(500, 200);
    m_fukidashi->SetArrowParam({248, -45}, 90);
    m_fukidashi->m_labelMsg->SetParam({{ParamType::PIVOT, Pivot::LEFT},
                                       {ParamType::POS, Vec3{-220, -5}},
                                       {ParamType::SIZE, 32},
                                       {ParamType::WIDTH, 416},
                                       {ParamType::HEIGHT, 175}});
    m_fukidashi->transform().SetLocalPosition({-470, 125});
}

// Each board comes before what lies on it, which would otherwise be covered. The player's figure
// and the hostess are left to SetSortingOrder.
Order CheckChickenCalendarSelectViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spPointBg, m_spTargetTitle, m_spTargetPt, m_spTargetArrow, m_spPrevTitle,
                     m_spPrevPt, m_spKigurumiBg, m_spZodadosisu, m_spZupperuBg, m_spZupperuText, m_spAnimalBg,
                     m_spAnimal, m_numlabelTargetPt, m_numlabelPrevPT, m_numlabelZupperuNum,
                     m_labelZodadosisuHa, m_labelUserName, m_labelAnimalZuppru, m_labelAnimalName,
                     m_labelAnimalDetail, m_fukidashi);
}

Order CheckChickenCalendarSelectViewer::SetSortingOrder(Order sortingOrder) {
    // The inner call runs first: the player takes the given order, the hostess the next free one
    // after him, and hers is returned.
    return m_dirovu->SetBaseSortingOrder(m_kigurumi->SetBaseSortingOrder(sortingOrder));
}

// --- A day ---

void CheckChickenCalendarSelectViewer::SetDate(DateTime date) {
    ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
    // Either record may be missing, and the two are checked separately from here on.
    const auto day = days.GetData(date), before = days.GetData(date.AddDays(-1));
    if (day && day->GetCoolNum() > 0) {
        // Builds on the number stored with the day before: 2 there gives 3 here, and no record
        // there gives 1. The value is assigned, not added to, so looking at the same day twice
        // doesn't count it twice. A day without a cool play keeps its number and isn't saved.
        day->m_coolContinueNum = (before ? before->m_coolContinueNum : 0) + 1;
        days.Save();
    }
    const int32_t total = day ? day->GetTotalScore() : 0, totalBefore = before ? before->GetTotalScore() : 0;
    m_numlabelTargetPt->SetValue(total);
    m_numlabelPrevPT->SetValue(totalBefore);
    // The day before goes in first, so the arrow tells how the shown day compares with it.
    m_spTargetArrow->SetImage(ArrowFor(totalBefore, total));

    const int32_t point = day ? day->m_zodadoPoint : 0;
    m_numlabelZupperuNum->SetValue(point);
    // The same points as in the balloon, as a sentence: 120 gives "ちなみに120ズッペルを動物にあらわすと…".
    m_labelAnimalZuppru->SetParam(ParamType::TEXT,
                                  "ちなみに" + ToText(point) + "ズッペルを動物にあらわすと…");
    // Null without a record, and possibly with one too. The lines below then write empty values,
    // so that nothing of the day shown before stays on the card.
    const auto animal = day ? day->GetAnimalMstData() : nullptr;
    m_spAnimal->SetImage(animal ? std::string_view(animal->m_img) : std::string_view());
    m_labelAnimalName->SetParam(ParamType::TEXT, animal ? animal->m_name : std::string());
    m_labelAnimalDetail->SetParam(ParamType::TEXT, animal ? animal->m_text : std::string());
    m_fukidashi->m_labelMsg->SetParam(ParamType::TEXT, animal ? animal->m_advice : std::string());
}

}  // namespace game

/*
 * Builds one mini-game tile and keeps its look in step with whether it is chosen. Init makes the
 * sprites and labels that the tile's other methods work on, so it has to run before data, depth or
 * selection is set. SetData or SetDataViewOnly stores the game and ends in ShowGame, which picks
 * the picture and the title. A tap on the background goes through OnClickAction to SetSelect,
 * which changes m_flgSelect, tells the listener and recolours the name.
 */
#include "game/match/rooms/MatchingSelectGameScrollContainer.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "game/core/UtilZuzubell.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;

constexpr Color LABEL_PARAM_GAME_NAMECOLOR_NORMAL{0.0f, 0.0f, 1.0f};
constexpr Color LABEL_PARAM_GAME_NAMECOLOR_SELECT{1.0f, 0.0f, 0.0f};
constexpr auto LABEL_PARAM_GAME_NAME = CommonLabel::Look{20, 220, 20, LABEL_PARAM_GAME_NAMECOLOR_NORMAL}
                                           .Outlined(WHITE, 2, CommonLabel::Effect::OUTLINE)
                                           .In(CommonLabel::FontType::MONOSPACED)
                                           .Spaced(0)
                                           .At({0.0f, -90.0f});
// Shared by "No." and the digits beside it, so that both tilt alike and read as one line.
constexpr Vec3 NUMBER_ANGLES{0.0f, 0.0f, 2.0f};

}  // namespace

// The m_spBg used here is inherited and belongs to the row; each tile has a member of its own with
// the same name.
void MatchingSelectGameScrollContainer::Init(ScrollView* scrollView) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetImage("");
}

void MatchingSelectGameScrollContainer::GameViewObject::Init() {
    m_spBg = CommonSprite::Create(gameObject(), "UI", "mg_box_1");
    m_spThumbnail = CommonSprite::Create(m_spBg->gameObject(), "MiniGameThumbnailNoneText", "");
    m_spThumbnail->SetVertexAdjust({0.59f, 0.87f}, {0.67f, 0.91f}, {0.54f, 0.94f}, {0.66f, 0.75f});
    m_spThumbnail->Set_m_flgVertexAdjustWithUV(true);
    m_spSelectEffect = CommonSprite::Create(gameObject(), "UI", "mg_box_2");
    // Off at first, to match m_flgSelect, which starts as false.
    m_spSelectEffect->gameObject().SetActive(false);
    m_spRandam = CommonSprite::Create(gameObject(), "UI", "random", {-38.0f, 70.0f});
    m_spNo = CommonSprite::Create(gameObject(), "UI", "No.");
    // Pivoted at its lower right corner, while the digits are pivoted at their lower left. "No."
    // therefore ends at x = -42, and the number starts at -44 and grows to the right, however many
    // digits it has.
    m_spNo->SetPivot(Pivot::BOTTOM_RIGHT);
    m_spNo->transform().SetLocalPosition({-42.0f, 55.0f});
    m_spNo->transform().SetLocalAngles(NUMBER_ANGLES);
    m_numlabelNo = CommonNumberLabel::CreateObject(&gameObject());
    m_numlabelNo->Init(Pivot::BOTTOM_LEFT, 999, CommonNumberLabel::FontType::SELECT_MINIGAME_VIEW_ID);
    m_numlabelNo->SetSpacingX(-4);
    m_numlabelNo->transform().SetLocalPosition({-44.0f, 54.0f});
    m_numlabelNo->transform().SetLocalAngles(NUMBER_ANGLES);
    m_labelName = CommonLabel::Create(m_spBg->gameObject(), LABEL_PARAM_GAME_NAME);

    GameObject& frame = m_spBg->gameObject();
    // The box takes the background's size as it is now and is not measured again here. Tap and
    // drag both sit on this one object, which is also the one that SetHitEnable switches.
    frame.GetOrAddComponent<HitBox>()->SetSize(
        {static_cast<float>(m_spBg->width()), static_cast<float>(m_spBg->height())});
    frame.AddComponent<DragScroll>();
    TouchListener::Get(frame)->onClick = Bind(this, &GameViewObject::OnClickAction);
}

// --- What it shows ---

void MatchingSelectGameScrollContainer::GameViewObject::SetData(GameRow mstData) {
    // The argument is emptied by the move, so everything below reads m_mstData. A null row hides
    // "No." and the digits and leaves the number label's value alone.
    m_mstData = std::move(mstData);
    m_spRandam->gameObject().SetActive(false);
    m_spNo->gameObject().SetActive(m_mstData != nullptr);
    m_numlabelNo->gameObject().SetActive(m_mstData != nullptr);
    if (m_mstData) m_numlabelNo->SetValue(m_mstData->m_viewNo);
    ShowGame();
}

void MatchingSelectGameScrollContainer::GameViewObject::SetDataViewOnly(GameRow mstData, bool overRandam) {
    m_mstData = std::move(mstData);
    // The mark follows the caller's flag alone, so it can lie over a known game as well as over a
    // null row.
    m_spRandam->gameObject().SetActive(overRandam);
    m_spNo->gameObject().SetActive(false);
    m_numlabelNo->gameObject().SetActive(false);
    ShowGame();
}

void MatchingSelectGameScrollContainer::GameViewObject::ShowGame() {
    // A game with id 7 gets the image "game_7"; a null row gets "game_none" and the title for a
    // random pick.
    m_spThumbnail->SetImage(m_mstData ? Format(THUMBNAIL_FILE_NAME_FORMAT, m_mstData->m_id)
                                      : std::string(THUMBNAIL_FILE_NAME_NONE));
    m_spThumbnail->transform().SetLocalScale(Scale(THUMBNAIL_SCALE));
    m_labelName->SetParam(LabelParam::TEXT, m_mstData ? m_mstData->m_title : std::string("ランダム"));
}

// --- Choosing ---

void MatchingSelectGameScrollContainer::GameViewObject::SetSelect(bool select, bool playSe) {
    if (playSe) Sound(select ? SeType::COMMON_DECIDE : SeType::COMMON_CANCEL);
    // Must be set before the listener is told: the mini-game page answers by counting the tiles
    // whose flag is set, and would show the old count otherwise.
    m_flgSelect = select;
    if (m_listner) select ? m_listner->AddSelect() : m_listner->SubSelect();
    m_spSelectEffect->gameObject().SetActive(select);
    m_labelName->SetParam(LabelParam::COLOR,
                          select ? LABEL_PARAM_GAME_NAMECOLOR_SELECT : LABEL_PARAM_GAME_NAMECOLOR_NORMAL);
}

void MatchingSelectGameScrollContainer::GameViewObject::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spBg->gameObject(), enabled);
}

Order MatchingSelectGameScrollContainer::GameViewObject::SetDepth(Order depth) {
    // Read from the inside out: background, thumbnail, effect with "No." and the random mark,
    // digits, and the name last. Each call starts at the depth that the one before it returned.
    return SetDepthLabel(SetDepthNumlabel(SetDepthEffect(SetDepthThumbnail(SetDepthBg(depth)))));
}

}  // namespace game

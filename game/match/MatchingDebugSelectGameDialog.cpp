/*
 * Lets a developer set, for each listed mini-game, how many times it is played and which grade it
 * gets, in a scrolling list inside a dialog. The dialog's Init builds the viewer, which adds a row
 * per game and fills it from DebugSaveData. Taps change only the row's own number and grade;
 * DebugSaveData gets them when SaveSelectData writes the rows together. Games that aren't open
 * still have a row, merely hidden, so the bulk buttons and GetGameList pass over it while saving
 * includes it. Init must come before Show, saving or GetGameList, which use m_viewer unchecked.
 */
#include "game/match/MatchingDebugSelectGameDialog.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsType.h"
#include "game/core/DebugSaveData.h"
#include "game/ui/CommonButton.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;
using SaveType = DebugSaveData::SaveType;
using Grade = ConstantsType::GameResusltType;

constexpr auto LABEL_NAME_PARAM = CommonLabel::Look{32, 450, 35}.At({0.0f, 20.0f});
constexpr auto LABEL_NUM_PARAM =
    CommonLabel::Look{58, 120, 61, Color{1.0f, 1.0f, 0.2f}}.Outlined(BLACK, 3).Bold().Spaced(0).At(
        {0.0f, -30.0f});
constexpr CommonLabel::Look LABEL_LR_PARAM{21, 100, 24};
constexpr Vec3 LABEL_LEFT_1{-100.0f, -30.0f}, LABEL_RIGHT_1{100.0f, -30.0f};
// The box is as high as a row, 120. The arrows sit at y -30, so the offset of 30 brings the box's
// centre back to 0, the middle of the row. Change these with SP_BG_HEIGHT and the arrows' y.
constexpr Vec3 LABEL_LR_COLLIDER_SIZE_NUM_BTN{80.0f, 120.0f}, LABEL_LR_COLLIDER_OFFSET_NUM_BTN{0.0f, 30.0f};
constexpr int32_t NEVER_SHOWN_ID = 3;  // this game ends without a result

}  // namespace

// --- A row ---

void MatchingDebugSelectGameContainer::Init(ScrollView* scrollView, GameRow game) {
    BaseScrollContainer::Init(scrollView);
    // The argument is empty after this move, so the title below has to read m_mgData.
    m_mgData = std::move(game);
    m_labelName = CommonLabel::Create(gameObject(), LABEL_NAME_PARAM,
                                      "【" + ToText(m_mgData->m_id) + "】" + m_mgData->m_title);
    m_labelNum = CommonLabel::Create(gameObject(), LABEL_NUM_PARAM);
    m_labelLeft1 = CreateArrow("<-", LABEL_LEFT_1, -1);
    m_labelRight1 = CreateArrow("->", LABEL_RIGHT_1, 1);

    m_buttonResultControlType = CommonButtonBase::CreateObject<CommonButton>(&gameObject());
    m_buttonResultControlType->Init();
    m_buttonResultControlType->SetSize(180, 95);
    m_buttonResultControlType->SetScrollView(scrollView);
    m_buttonResultControlType->transform().SetLocalPosition({-215.0f, -24.0f});
    m_buttonResultControlType->transform().SetLocalScale({0.6f, 0.6f, 1.0f});
    m_buttonResultControlType->SetClickAction(
        Bind(this, &MatchingDebugSelectGameContainer::NextResultControl));
    // Lets a drag that begins on the button's background scroll the list. An existing DragScroll
    // is reused, so there is no second one.
    m_buttonResultControlType->m_spBg->gameObject().GetOrAddComponent<DragScroll>()->SetScrollView(
        scrollView);
    // These write to the number label and the grade button, so both must have been created by now.
    SetNum(0);
    SetResultControl(Grade::NONE);
}

CommonLabel* MatchingDebugSelectGameContainer::CreateArrow(std::string_view text, Vec3 pos, int32_t step) {
    CommonLabel* label = CommonLabel::Create(gameObject(), LABEL_LR_PARAM, text);
    label->transform().SetLocalPosition(pos);
    HitBox* box = label->gameObject().GetOrAddComponent<HitBox>();
    box->SetSize(LABEL_LR_COLLIDER_SIZE_NUM_BTN);
    box->SetCenter(LABEL_LR_COLLIDER_OFFSET_NUM_BTN);
    label->gameObject().AddComponent<DragScroll>();
    // The lambda runs long after CreateArrow has returned, so it holds its own copy of step: -1
    // for the left arrow, 1 for the right.
    TouchListener::Get(label->gameObject())->onClick = Bind(this, [this, step] { AddNum(step); });
    return label;
}

Order MatchingDebugSelectGameContainer::SetDepthLabel(Order depth) {
    return SetDepths(depth, m_labelName, m_labelNum, m_labelLeft1, m_labelRight1);
}
Order MatchingDebugSelectGameContainer::SetDepthButtonSp(Order depth) {
    return m_buttonResultControlType->SetDepth(depth);
}

void MatchingDebugSelectGameContainer::SetLayer(int32_t layer) { Util::SetLayer(&gameObject(), layer); }

// The arrows are switched through the HitBox that CreateArrow gave them, the grade button through
// its click action, so the row must have been through Init.
void MatchingDebugSelectGameContainer::SetHitEnable(bool enabled) {
    BaseScrollContainer::SetHitEnable(enabled);
    for (CommonLabel* label : {m_labelLeft1.get(), m_labelRight1.get()})
        label->gameObject().GetComponent<HitBox>()->SetEnabled(enabled);
    m_buttonResultControlType->SetClickActionEnable(enabled);
}

void MatchingDebugSelectGameContainer::AddNum(int32_t step) {
    // Adding NUM_RANGE first keeps the sum from going negative, as % would keep the sign: from 0,
    // a step of -1 gives 99 % 100 = 99, and from 99, a step of 1 gives 200 % 100 = 0.
    SetNum((m_num + step + NUM_RANGE) % NUM_RANGE);
}

void MatchingDebugSelectGameContainer::SetNum(int32_t num) {
    // A negative number leaves the row as it was. GetGameList relies on this when it turns m_num
    // into a size. There is no upper limit here; only AddNum wraps.
    if (num < 0) return;
    m_num = num;
    m_labelNum->SetParam(LabelParam::TEXT, ToText(num));
}

void MatchingDebugSelectGameContainer::SetResultControl(Grade type) {
    m_typeResultControl = type;
    m_buttonResultControlType->SetText(EnumName(type), 32, 0, 0);
    // Gray marks a row whose grade is not forced.
    m_buttonResultControlType->SetGray(type == Grade::NONE);
}

void MatchingDebugSelectGameContainer::NextResultControl() {
    // Steps through the grades by their numeric value. When no grade has the next value, the cycle
    // starts again at NONE, so a gap in the enum would cut off the grades behind it.
    SetResultControl(EnumFrom<Grade>(static_cast<int32_t>(m_typeResultControl) + 1).value_or(Grade::NONE));
}

// --- The list ---

void MatchingDebugSelectGameViewer::Init(Order scrollPanelDepth) {
    height = 600;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    SetScrollLayer(ConstantsLayerName::L_DEBUGINFOSCROLL_ID);
    const DebugSaveData::Numbers nums = DebugSaveData::instance().GetNumbers(SaveType::SELECT_GAME_LIST_NUM);
    const DebugSaveData::Numbers grades =
        DebugSaveData::instance().GetNumbers(SaveType::SELECT_GAME_LIST_RESULT_CONTROL);
    for (const Container::GameRow& game : ServerMiniGameMstData::instance().GetDataList(true)) {
        auto* row = AddRow<Container>(game);
        // Replaces the 0 and NONE that a row starts with. A saved grade that the enum doesn't know
        // becomes NONE.
        row->SetNum(nums.Get(game->m_id));
        row->SetResultControl(EnumFrom<Grade>(grades.Get(game->m_id)).value_or(Grade::NONE));
        row->SetLayer(ConstantsLayerName::L_DEBUGINFOSCROLL_ID);
        containers.push_back(row);
    }
    SetCanSelectNoneOpen(false);
}

// What is alike in all rows is drawn together.
Order MatchingDebugSelectGameViewer::SetDepthContainer(Order depth) {
    using Step = Order (BaseScrollContainer::*)(Order);
    // Each step runs over all rows before the next one starts, and each call begins at the depth
    // the last one returned. With two rows that is both backgrounds, then both sprites, and so on.
    // The pointers name the base class but still reach the overrides in the row.
    for (Step step : {&BaseScrollContainer::SetDepthBgSp, &BaseScrollContainer::SetDepthSp,
                      &BaseScrollContainer::SetDepthButtonSp, &BaseScrollContainer::SetDepthLabel,
                      &BaseScrollContainer::SetDepthButtonAdd, &BaseScrollContainer::SetDepthAdd})
        for (const Ref<Container>& row : containers) depth = (row.get()->*step)(depth);
    return depth;
}

template <class Work>
void MatchingDebugSelectGameViewer::ForEachShown(Work work) const {
    // Goes by the active flag that SetCanSelectNoneOpen sets on the row.
    for (const Ref<Container>& row : containers)
        if (row->gameObject().ActiveSelf()) work(*row);
}

std::vector<MatchingDebugSelectGameContainer::GameRow> MatchingDebugSelectGameViewer::GetGameList() const {
    std::vector<Container::GameRow> games;
    ForEachShown([&](const Container& row) {
        // Adds m_num copies side by side: with numbers 2, 0 and 1 the list is first, first, third.
        // A row at 0 adds nothing.
        games.insert(games.end(), static_cast<size_t>(row.m_num), row.m_mgData);
    });
    return games;
}

// Builds both tables afresh from the rows, so they hold just the ids that have a row. A hidden
// game keeps the number and grade it was loaded with.
void MatchingDebugSelectGameViewer::SaveSelectData() const {
    DebugSaveData::Numbers nums, grades;
    for (const Ref<Container>& row : containers) {
        nums.Set(row->m_mgData->m_id, row->m_num);
        grades.Set(row->m_mgData->m_id, static_cast<int32_t>(row->m_typeResultControl));
    }
    DebugSaveData& saved = DebugSaveData::instance();
    saved.m_params.Set(SaveType::SELECT_GAME_LIST_NUM, nums);
    saved.m_params.Set(SaveType::SELECT_GAME_LIST_RESULT_CONTROL, grades);
    saved.Save();
}

void MatchingDebugSelectGameViewer::SetCanSelectNoneOpen(bool canSelect) {
    // NEVER_SHOWN_ID stays hidden even when canSelect is true, so SetAll1 can't choose it either.
    for (const Ref<Container>& row : containers)
        row->gameObject().SetActive((canSelect || row->m_mgData->m_open) &&
                                    row->m_mgData->m_id != NEVER_SHOWN_ID);
    ResetPositionWithScroll();
}

void MatchingDebugSelectGameViewer::SetAll0() {
    ForEachShown([](Container& row) { row.SetNum(0); });
}
void MatchingDebugSelectGameViewer::SetAll1() {
    ForEachShown([](Container& row) { row.SetNum(1); });
}
void MatchingDebugSelectGameViewer::SetClear() {
    SetAll0();
    // Grades are reset here only; SetAll0 and SetAll1 leave them alone.
    ForEachShown([](Container& row) { row.SetResultControl(Grade::NONE); });
}
void MatchingDebugSelectGameViewer::SetHiteEnable(bool enabled) {
    ForEachShown([&](Container& row) { row.SetHitEnable(enabled); });
}

// --- The dialog ---

void MatchingDebugSelectGameDialog::Init(Order scrollPanelDepth, Action<> onSelect, Action<> onClose) {
    CommonDialog::Init(true, 1.0f);
    SetSize(660, 950);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{LabelParam::WIDTH, 640},
                    {LabelParam::HEIGHT, 100},
                    {LabelParam::POS, Vec3{0.0f, 405.0f}},
                    {LabelParam::TEXT, "[DEBUG機能]\nゲームの回数を設定してください"}});
    CommonSprite* frame = CommonSprite::CreatePlate(gameObject(), "UI", "dialog_s", 630, 600, {0.0f, 60.0f});
    AddSprite("scroll_bg", frame);
    m_viewer = BaseScrollOnlyViewer::CreateObject<MatchingDebugSelectGameViewer>(&gameObject());
    m_viewer->Init(scrollPanelDepth);
    // Same centre as the frame above, whose 600 also matches the viewer's height; change them
    // together.
    m_viewer->transform().SetLocalPosition({0.0f, 60.0f});

    auto addButton = [&](const std::string& key, std::string_view text, Vec3 pos, Action<> action) {
        auto* button = CommonButtonBase::CreateObject<CommonButton>(&gameObject());
        button->Init();
        button->SetText(text, 32, 0, 0);
        button->transform().SetLocalPosition(pos);
        button->SetClickAction(std::move(action));
        AddButton(key, button);
    };
    addButton("select", "決定", {-130.0f, -405.0f}, std::move(onSelect));
    addButton("close", "閉じる", {130.0f, -405.0f}, std::move(onClose));
    // Binds to the viewer itself, which therefore has to exist before these two buttons are added.
    addButton("all0", "Clear", {-130.0f, -305.0f},
              Bind(m_viewer.get(), &MatchingDebugSelectGameViewer::SetClear));
    addButton("all1", "ALL 1", {130.0f, -305.0f},
              Bind(m_viewer.get(), &MatchingDebugSelectGameViewer::SetAll1));
    // Runs last so that SetDepth finds m_viewer and passes the depth on to the rows.
    SetDepth(0);
}

Order MatchingDebugSelectGameDialog::SetDepth(Order depth) {
    depth = CommonDialog::SetDepth(depth);
    // Until Init has created the viewer, the dialog's own depth is returned as it is.
    return m_viewer ? m_viewer->SetDepth(depth) : depth;
}

void MatchingDebugSelectGameDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog::Show(time, animeType);
    m_viewer->Show();
}

}  // namespace game

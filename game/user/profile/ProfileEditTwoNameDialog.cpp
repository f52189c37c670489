/*
 * Shows two lists of owned words side by side and joins the marked ones into a title. A tap goes
 * from a Container to its Viewer, which marks the row, keeps its text and calls the dialog back to
 * redraw the joined title. The decide button hands both word ids to the caller; the record is read
 * here but not written.
 */
#include "game/user/profile/ProfileEditTwoNameDialog.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/UtilZuzubell.h"
#include "game/core/ViewArea.h"
#include "game/record/ServerUserTwoNameData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/ui/CommonButton3.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr float DIALOG_OFFSET_Y = 30.0f;
constexpr Color TEXT_COLOR = Color::Rgb(0x042F91);
constexpr Color SP_BG_SELECT_COLOR{0.2070577f, 0.9197094f, 0.9339623f, 0.5f};
constexpr auto LABEL_PARAM_TWONAME = CommonLabel::Look{32, 512, 32, TEXT_COLOR}.Heavy().Spaced(0);
constexpr auto LABEL_PARAM_TEXT =
    CommonLabel::Look{35, 280, 35, TEXT_COLOR}.Outlined(WHITE, 3).Heavy().Spaced(0);

}  // namespace

void ProfileEditTwoNameDialog::Init(Order scrollPanelDepth, Action<int32_t, int32_t> onDecide,
                                    Action<> onClose, int32_t addHeight) {
    CommonDialog2::Init(false);
    m_spBg->gameObject().SetActive(false);  // the lists have frames of their own
    // The frames grow by addHeight round their centre, so the title and the result move out by
    // half of it: 100 puts them at 375 + 50 + 30 = 455 and -269 - 50 + 30 = -289.
    const auto more = static_cast<float>(addHeight / 2);

    auto addPlate = [&](const char* key, std::string_view name, int32_t width, int32_t height, Vec3 pos) {
        CommonSprite* plate = CommonSprite::Create(gameObject(), "UI", name, pos + Vec3{0, DIALOG_OFFSET_Y});
        if (width) {
            plate->SetSpriteType(UIBasicSprite::Type::SLICED);
            plate->SetImageSize(width, height);
        }
        AddSprite(key, plate);
        return plate;
    };
    addPlate("scroll_bg_l", "option_window_base", 380, 546 + addHeight, {-195, 63.5f});
    addPlate("scroll_bg_r", "option_window_base", 380, 546 + addHeight, {195, 63.5f})
        ->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    addPlate("title_bg", "futatuna", 0, 0, {0, more + 375});  // says so itself
    CommonSprite* result = addPlate("twoname_bg", "option_window_toge", 640, 128, {0, -269 - more});

    auto createList = [&](Side side, std::string name, float x) {
        auto* list = Util::CreateObject<Viewer>(&gameObject(), std::move(name));
        list->Init(scrollPanelDepth, side, Bind(this, &ProfileEditTwoNameDialog::UpdateTwoName), addHeight);
        list->transform().SetLocalPosition({x, 50 + DIALOG_OFFSET_Y});
        return list;
    };
    m_viewerL = createList(Side::LEFT, "ScrollViewLEFT", -185);
    m_viewerR = createList(Side::RIGHT, "ScrollViewRIGHT", 185);

    auto* decide = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    decide->Init();
    decide->SetText("決定", 32, 0, 0);
    // The ids are read at the tap, not when the button is made.
    decide->SetClickAction(Bind(this, [this, onDecide = std::move(onDecide)] {
        onDecide(m_viewerL->GetSelectId(), m_viewerR->GetSelectId());
    }));
    decide->transform().SetLocalPosition({0, DIALOG_OFFSET_Y - more - 385});
    AddButton("decide", decide);

    // Stands between the dialog and the button, so that SetPos can undo the dialog's shift here
    // and leave the button's own position alone.
    m_objParentButtonCancel = Util::CreateGameObject(&gameObject(), "ParentButtonCancel");
    m_buttonCancel = CommonButtonBase::CreateObject<MenuCommonBackButton>(m_objParentButtonCancel.get());
    m_buttonCancel->Init();
    // Starts hidden; the owner shows it through BackButton(), apart from the dialog.
    m_buttonCancel->Hide(ViewArea::ViewWidth());
    m_buttonCancel->SetClickAction(std::move(onClose));
    AddButton("cancel", m_buttonCancel.get(), false);

    m_labelTwoName = CommonLabel::Create(result->gameObject(), LABEL_PARAM_TWONAME);
    m_labelTwoName->transform().SetLocalPosition({0, -7});
    AddLabel("twoname", m_labelTwoName.get(), false);
    // The words marked while the lists were being built have not reached the label, which did not
    // exist then.
    UpdateTwoName();
    SetDepth(0);
}

void ProfileEditTwoNameDialog::UpdateTwoName() {
    // Null until Init has made it, which is after both lists.
    if (m_labelTwoName)
        m_labelTwoName->SetParam(ParamType::TEXT, m_viewerL->m_selectText + m_viewerR->m_selectText);
}

Order ProfileEditTwoNameDialog::SetDepth(Order depth) {
    return SetDepths(CommonDialog2::SetDepth(depth), m_viewerL, m_viewerR);
}

Order ProfileEditTwoNameDialog::SetSortingOrder(Order sortingOrder) {
    // Each list gets a number of its own: from 10, the left takes 10, the right 11, and 12 is
    // returned.
    for (const auto& list : {m_viewerL, m_viewerR}) {
        list->SetScrollPanelDepth(sortingOrder);
        list->SetSortingOrder(sortingOrder++);
    }
    return sortingOrder;
}

void ProfileEditTwoNameDialog::SetPos(Vec3 pos) {
    CommonDialog2::SetPos(pos);
    // The opposite shift cancels the dialog's: with the dialog at y -50 the parent goes to 50, and
    // the button stays where it was.
    m_objParentButtonCancel->transform().SetLocalPosition({-pos.x, -pos.y, -pos.z});
}

void ProfileEditTwoNameDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog2::Show(time, animeType);
    // Both lists are reset at each showing; the marked words stay as they were left, even after a
    // cancel.
    for (const auto& list : {m_viewerL, m_viewerR}) list->ResetPositionWithScroll();
}

void ProfileEditTwoNameDialog::Viewer::Init(Order scrollPanelDepth, Side type, Action<> onUpdateText,
                                            int32_t addHeight) {
    width = 320;
    height = 480 + addHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_grid->sortByNumber = true;
    m_panelScroll->SetSoftClip({-18, 20}, {static_cast<float>(width), static_cast<float>(height)});
    m_scrollbar->transform().SetLocalPosition(m_scrollbar->transform().LocalPosition() + Vec3{0, 20});
    m_scrollbar->SetHeight(height - 30);

    const ServerTwoNameMstData& master = ServerTwoNameMstData::instance();
    const std::vector<int32_t> owned = ServerUserTwoNameData::instance().GetIdList();
    const auto words = master.GetDataList(type);
    for (const auto& word : words) {
        // Words the player does not own get no row and cannot be picked.
        if (std::ranges::find(owned, word->m_id) == owned.end()) continue;
        auto* row = AddRow<Container>(*word, Bind(this, &Viewer::SetSelect));
        row->gameObject().SetName(Format("{0:0000}", word->m_viewId));  // the grid's order
        m_containers[word->m_id] = row;
    }
    const auto current = master.GetData(type, UserSaveData::instance().GetTwoNameId(type));
    // The master may answer with a word that has no row here, so the map is asked as well.
    if (current && m_containers.contains(current->m_id)) {
        SetSelect(current->m_id);
    } else if (!words.empty()) {
        SetSelect(words.front()->m_id);
    }
    // Set last, so that the first marking above does not call into a dialog that is still being
    // built.
    m_onUpdateText = std::move(onUpdateText);
}

void ProfileEditTwoNameDialog::Viewer::SetSelect(int32_t id) {
    for (const auto& [word, row] : m_containers) {
        // Goes through all the rows, which also clears the old mark; at most one stays selected.
        row->SetSelect(word == id);
        if (word == id) m_selectText = row->text();
    }
    m_onUpdateText();
}

int32_t ProfileEditTwoNameDialog::Viewer::GetSelectId() const {
    for (const auto& [word, row] : m_containers)
        if (row->m_select) return word;
    return 0;
}

void ProfileEditTwoNameDialog::Container::Init(ScrollView* scrollView, const ServerTwoNameMstData::Data& data,
                                               Action<int32_t> onSelect) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetColor(SP_BG_SELECT_COLOR);
    m_labelText = CommonLabel::Create(gameObject(), LABEL_PARAM_TEXT, data.m_text);
    // Taps and drags land on the label: the hit box gives it an area of 290 by 70, and DragScroll
    // ties it to the list and reports the click.
    m_labelText->gameObject().AddComponent<HitBox>()->SetSize({290, 70});
    auto* touch = m_labelText->gameObject().AddComponent<DragScroll>();
    touch->SetScrollView(scrollView);
    // The id is copied, since data need not outlive this call.
    touch->onClick += Bind(this, [onSelect = std::move(onSelect), id = data.m_id] { onSelect(id); });
    SetSelect(false);
}

void ProfileEditTwoNameDialog::Container::SetSelect(bool select) {
    m_select = select;
    m_spBg->SetAlpha(select ? SP_BG_SELECT_COLOR.a : 0.0f);
    // The marked word takes no more taps, so it is not selected twice in a row.
    UtilZuzubell::SetHitEnable(&m_labelText->gameObject(), !select);
}

}  // namespace game

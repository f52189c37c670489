/*
 * Shows names as rows and lets one be chosen. Rows are made when there are more names than before
 * and are never removed; spare ones are switched off and used again. A tap sends the row's index
 * to OnSelect, which stores it and updates the mark on each row.
 */
#include "game/backstage/match/MatchingSelectSecndNameViewer.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr Color SP_BG_COLOR = Color::Rgb(0x5B3A9E);  // dark enough for white names
constexpr CommonLabel::Look LABEL_NAME_PARAM{32, 380, 35, WHITE};

}  // namespace

void MatchingSelectSecndNameContainer::Init(ScrollView* scrollView, int32_t index, Action<int32_t> onCheck) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetColor(SP_BG_COLOR);
    m_labelName = CommonLabel::Create(m_spBg->gameObject(), LABEL_NAME_PARAM);
    m_buttonCheck = CommonButtonBase::CreateObject<CommonButtonBase>(&gameObject());
    m_buttonCheck->Init(true);
    m_buttonCheck->SetBgImage("bottom_button_base");
    m_buttonCheck->SetText("", 32, 0.0f, 0.0f);
    m_buttonCheck->SetTextParam(ParamType::COLOR, Color{1.0f, 1.0f, 1.0f});
    // The index is fixed when the row is made, so a row must keep its place in the viewer's list.
    m_buttonCheck->SetClickAction(Bind(this, [index, onCheck] { onCheck(index); }));
    m_buttonCheck->transform().SetLocalPosition({-250.0f, 0.0f});
    m_buttonCheck->transform().SetLocalScale(Scale(0.6f));
}

void MatchingSelectSecndNameContainer::SetSelect(bool selected) {
    m_buttonCheck->SetTextParam(ParamType::TEXT, selected ? "○" : "");
    m_buttonCheck->SetClickActionEnable(!selected);
}

void MatchingSelectSecndNameContainer::Show(float time) {
    m_spBg->gameObject().SetActive(true);
    m_labelName->gameObject().SetActive(true);
    m_spBg->Fade(1.0f, time);
    m_labelName->Fade(1.0f, time);
}

// The parts stay active at zero alpha; Show needs only to fade them in again.
void MatchingSelectSecndNameContainer::Hide(float time) {
    m_spBg->Fade(0.0f, time);
    m_labelName->Fade(0.0f, time);
}

void MatchingSelectSecndNameContainer::SetLayer(int32_t layer) {
    BaseScrollContainer::SetLayer(layer);
    // The layer may be set before Init has made the button.
    if (m_buttonCheck) m_buttonCheck->SetLayer(layer);
}

// With 3 rows and 5 names, rows 3 and 4 are added. With 2 names after that, rows 2 to 4 are
// switched off and keep their old text.
void MatchingSelectSecndNameViewer::SetNames(const std::vector<std::string>& names) {
    const size_t before = containers.size();
    while (containers.size() < names.size()) {
        auto* row = AddRow<MatchingSelectSecndNameContainer>(
            static_cast<int32_t>(containers.size()), Bind(this, &MatchingSelectSecndNameViewer::OnSelect));
        row->SetLayer(gameObject().Layer());
        containers.push_back(row);
    }
    for (size_t i = 0; i < containers.size(); ++i) {
        containers[i]->gameObject().SetActive(i < names.size());
        if (i < names.size()) containers[i]->SetName(names[i]);
    }
    // Only new rows lack a sorting order, so the whole list is numbered again from its base just
    // when some were added.
    if (containers.size() > before) SetDepth(m_baseDepth);
    ResetPosition();
}

// An index that no row has, such as NONE_SELECT_INDEX, clears each mark and makes all rows
// tappable again.
void MatchingSelectSecndNameViewer::OnSelect(int32_t index) {
    m_selectIndex = index;
    for (size_t i = 0; i < containers.size(); ++i) containers[i]->SetSelect(static_cast<int32_t>(i) == index);
}

void MatchingSelectSecndNameViewer::Show(float time) {
    for (const auto& row : containers)
        if (row->gameObject().ActiveSelf()) row->Show(time);
    m_scrollView->ResetPosition();
}

void MatchingSelectSecndNameViewer::Hide(float time) {
    m_scrollbar->Hide(time);
    for (const auto& row : containers)
        if (row->gameObject().ActiveSelf()) row->Hide(time);
}

void MatchingSelectSecndNameViewer::SetHiteEnable(bool enabled) {
    for (const auto& row : containers)
        if (row->gameObject().ActiveSelf()) row->SetHitEnable(enabled);
}

}  // namespace game

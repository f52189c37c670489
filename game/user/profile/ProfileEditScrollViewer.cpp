/*
 * Adds the heading, the name, the title and one row for each question, and keeps the rows together
 * so that refreshing and switching touch run over all of them. Taps are handed on to the actions
 * given to Init.
 */
#include "game/user/profile/ProfileEditScrollViewer.h"

#include "engine/kernel/Phone.h"
#include "game/core/ConstantsLayerName.h"
#include "game/ui/ScrollViewerMargin.h"

namespace game {

using Rows = ProfileEditScrollContainer;

void ProfileEditScrollViewer::Init(Order scrollPanelDepth, Action<std::string> onChangeName,
                                   Action<> onChangeTwoName, Action<QuestionId> onQuestionSelect,
                                   int32_t _height, int32_t addHeight) {
    SetLayer(ConstantsLayerName::L_UISCROLL_ID);
    width = WIDTH;
    height = _height + addHeight;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    auto* heading = AddRow<Rows>();
    heading->ShowHeading();
    m_nameRow = AddRow<Rows::InputNameContainer>(std::move(onChangeName));
    m_nameRow->Input()->onSelect = Bind(this, [this](bool) {
        if (Keyboard::instance().Driver().HasScreenKeyboard()) return;
        SetHitEnable(false);  // typed in place: only this row is left
        // The name row is in m_containers too and was just switched off, so this has to come
        // second.
        m_nameRow->SetHitEnable(true);
    });
    auto* title = AddRow<Rows::InputTwoNameContainer>(1, std::move(onChangeTwoName));
    m_containers = {m_nameRow, title};
    // Row numbers go on from the title's 1. The action is copied for each row, as a move would
    // leave the later ones without it.
    int32_t index = 2;
    for (const auto& question : ServerQuestionMstData::instance().GetQuestionDataList())
        m_containers.push_back(AddRow<Rows::QuestionContainer>(index++, *question, onQuestionSelect));
    m_containers.push_back(heading);
    ScrollViewerMargin(this, 680, 120);
    m_scrollbar->SetHeight(height - 50);
}

void ProfileEditScrollViewer::UpdateData() {
    for (const auto& row : m_containers) row->UpdateData();
}

void ProfileEditScrollViewer::SetHitEnable(bool enabled) {
    for (const auto& row : m_containers) row->SetHitEnable(enabled);
}

}  // namespace game

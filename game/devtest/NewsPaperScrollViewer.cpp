/*
 * Shows a column of texts, of which one is marked as chosen. Init makes a row for each text and
 * gives its button an action with the row's number; a tap, or InitSelectFirst, ends in Select,
 * which moves the gray mark and tells the owner the number. Init has to come first, since it
 * stores the owner's action and makes the rows.
 */
#include "game/devtest/NewsPaperScrollViewer.h"

#include "engine/widget/PressScale.h"
#include "engine/widget/UIPanel.h"

namespace game {

// --- A row ---

void NewsPaperButtun::Init() {
    CommonButtonBase::Init();
    SetBgImage("common_solid");
    m_spBg->SetImageSize(NewsPaperContainer::SP_BG_WIDTH, NewsPaperContainer::SP_BG_HEIGHT);
    m_spBg->SetAlpha(0.01f);  // there for fingers, not for eyes
    SetColliderSize();
    auto* scale = m_spBg->gameObject().AddComponent<PressScale>();
    // The effect sits on the background but scales the whole button, so the text shrinks with it.
    scale->SetTarget(&gameObject());
    scale->pressed = {0.9f, 0.9f, 0.9f};
    scale->duration = 0.05f;
}

void NewsPaperButtun::SetTextAreaSize(int32_t width, int32_t height) {
    SetTextParam(CommonLabel::ParamType::WIDTH, width);
    SetTextParam(CommonLabel::ParamType::HEIGHT, height);
}

void NewsPaperContainer::Init(ScrollView* scrollView, std::string_view text, Action<> onTap) {
    BaseScrollContainer::Init(scrollView);
    m_button = CommonButtonBase::CreateObject<NewsPaperButtun>(&m_spBg->gameObject());
    m_button->Init(true);
    m_button->SetText(text, 32, 0.0f, 0.0f);
    // 20 less than the row in both directions, to keep the text off its edges.
    m_button->SetTextAreaSize(660, 120);
    m_button->SetClickAction(std::move(onTap));
    Util::SetLayer(&gameObject(), gameObject().Layer());
}

void NewsPaperContainer::colorChange(bool onSelected) {
    m_spBg->SetColor(onSelected ? Color{0.5f, 0.5f, 0.5f} : Color());
}

// --- The list ---

void NewsPaperScrollViewer::Init(Order scrollPanelDepth, int32_t addHeight,
                                 const std::vector<std::string>& texts, Action<int32_t> onSelect) {
    m_onSelect = std::move(onSelect);
    // Set before the inherited Init is called, so that it finds this list's size.
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT + addHeight;
    Init(scrollPanelDepth);
    for (const std::string& text : texts) {
        auto* row = Util::CreateObject<NewsPaperContainer>(&m_scrollView->gameObject(), "Topic");
        // Taken before the row is added, so it equals the row's index; the action keeps its own
        // copy.
        const auto number = static_cast<int32_t>(m_containers.size());
        row->Init(m_scrollView.get(), text, Bind(this, [this, number] { Select(number); }));
        m_containers.push_back(row);
    }
    // 10 inside the right edge: 740 / 2 - 10 = 360.
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(width / 2 - 10), 165.0f});
    SetDepth(0);
}

void NewsPaperScrollViewer::SetClip(Rect region) {
    m_panelScroll->SetSoftClip({region.x, region.y}, {region.width, region.height});
    ResetPositionWithScroll();
}

void NewsPaperScrollViewer::Select(int32_t row) {
    // Also covers the empty list, where even row 0 is too high: nothing is marked and the owner
    // isn't told.
    if (row >= static_cast<int32_t>(m_containers.size())) return;
    // Clears all rows instead of remembering the last one. Tapping the chosen row again marks it
    // anew and tells the owner once more.
    for (const Ref<NewsPaperContainer>& container : m_containers) container->colorChange(false);
    m_containers[static_cast<size_t>(row)]->colorChange(true);
    m_onSelect(row);
}

}  // namespace game

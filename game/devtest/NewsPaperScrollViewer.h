// The texts that can be chosen for one place of the newspaper, below each other; the chosen one is gray.
//
//     auto* list = BaseScrollOnlyViewer::CreateObject<NewsPaperScrollViewer>(panel, false);
//     list->Init(panelDepth, addHeight, texts, Bind(this, [this](int32_t row) { ... }));
//     list->InitSelectFirst();
#pragma once
#include <string>
#include <vector>

#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonButtonBase.h"

namespace game {

// A row's touch surface, with its text.
class NewsPaperButtun : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init() override;
    void SetTextAreaSize(int32_t width, int32_t height);
};

class NewsPaperContainer : public BaseScrollContainer {
public:
    static constexpr int32_t SP_BG_WIDTH = 680;
    static constexpr int32_t SP_BG_HEIGHT = 140;

    int32_t width() const override { return SP_BG_WIDTH; }
    int32_t height() const override { return SP_BG_HEIGHT; }
    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, std::string_view text, Action<> onTap);
    void colorChange(bool onSelected);
    Order SetDepthButtonSp(Order depth = 0) override { return m_button->SetDepth(depth); }

private:
    Ref<NewsPaperButtun> m_button;
};

class NewsPaperScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 740;
    static constexpr int32_t DEFAULT_HEIGHT = 1000;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight, const std::vector<std::string>& texts,
              Action<int32_t> onSelect);  // told the row
    void InitSelectFirst() { Select(0); }
    void SetClip(Rect region);  // its centre and its size

    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override {
        SetGridSize(NewsPaperContainer::SP_BG_WIDTH, NewsPaperContainer::SP_BG_HEIGHT);
    }

private:
    void Select(int32_t row);

    std::vector<Ref<NewsPaperContainer>> m_containers;
    Action<int32_t> m_onSelect;
};

}  // namespace game

// A list of names of which one can be chosen, by the button at its left.
//
//     auto* list = BaseScrollOnlyViewer::CreateObject<MatchingSelectSecndNameViewer>(panel);
//     list->Init(panelDepth);
//     list->SetNames({"びびり野郎", "根性なし"});
//     list->SetDepth(depth);
//     list->Show(0.3f);
//     ... list->SelectIndex()
#pragma once
#include <string>
#include <vector>

#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonButtonBase.h"

namespace game {

class MatchingSelectSecndNameContainer : public BaseScrollContainer {
public:
    static constexpr int32_t SP_BG_HEIGHT = 60;
    int32_t height() const override { return SP_BG_HEIGHT; }

    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, int32_t index, Action<int32_t> onCheck);
    void SetName(std::string_view name) { m_labelName->SetParam(CommonLabel::ParamType::TEXT, name); }
    const std::string& GetTitle() const { return m_labelName->GetText(); }
    void SetSelect(bool selected);  // a chosen one can't be tapped again
    void Show(float time);
    void Hide(float time);

    Order SetDepthLabel(Order depth = 0) override { return m_labelName->SetDepth(depth); }
    Order SetDepthButtonSp(Order depth = 0) override { return m_buttonCheck->SetDepth(depth); }
    void SetLayer(int32_t layer) override;

private:
    Ref<CommonLabel> m_labelName;
    Ref<CommonButtonBase> m_buttonCheck;
};

class MatchingSelectSecndNameViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 560;
    static constexpr int32_t DEFAULT_HEIGHT = 450;
    static constexpr int32_t NONE_SELECT_INDEX = -1;

    MatchingSelectSecndNameViewer() { height = DEFAULT_HEIGHT; }

    void SetNames(const std::vector<std::string>& names);
    int32_t SelectIndex() const { return m_selectIndex; }
    void OnSelect(int32_t index);
    void Show(float time);
    void Hide(float time);
    void SetHiteEnable(bool enabled);

    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(630, 60); }

private:
    std::vector<Ref<MatchingSelectSecndNameContainer>> containers;  // also those that wait for more names
    int32_t m_selectIndex = NONE_SELECT_INDEX;
};

}  // namespace game

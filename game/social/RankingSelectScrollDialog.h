// At the start of a season every player joins a group by his answer to its question. He has one answer a
// season.
//
//     dialog->Init(panelDepth, question);
//     dialog->m_onSelect = ...;  // the answer's id
//     dialog->Show();
#pragma once
#include "game/master/ServerSeasonMstData.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class RankingSelectScrollDialog : public CommonDialog2 {
public:
    class ScrollViewer;
    class SelectObject;

    using CommonDialog2::Init;
    void Init(Order scrollPanelDepth,
              Row<ServerSeasonMstData::QuestionData> question);  // null: it stays empty
    bool HasAnswers() const;
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order order);
    using CommonDialog2::Show;
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;

    Action<int32_t> m_onSelect;
    Action<> m_onCancel;

private:
    Ref<ScrollViewer> m_scrollViewer;
};

// An answer with a box to tick.
class RankingSelectScrollDialog::SelectObject : public Component {
public:
    void Init(int32_t id, std::string_view text, Action<int32_t> onSelect);
    void Select(bool flgSelect);
    Order SetDepth(Order depth = 0);

    int32_t m_id = 0;

private:
    Ref<Widget> m_widget;
    Ref<CommonSprite> m_spCheckBox, m_spCheck;
    Ref<CommonLabel> m_labelText;
};

// The answers, three to a row. One is always chosen.
class RankingSelectScrollDialog::ScrollViewer : public BaseScrollOnlyViewer {
public:
    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t questionId);
    void OnClickSelect(int32_t id);
    bool HasAnswers() const { return !m_objSelects.empty(); }

    Order SetDepthContainer(Order depth = 0) override { return SetDepths(depth, m_objSelects); }
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(630, 110); }

    int32_t m_selectAnswerId = 0;

private:
    std::vector<Ref<SelectObject>> m_objSelects;
};

}  // namespace game

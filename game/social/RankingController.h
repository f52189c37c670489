// The rankings of the season: all players, friends, the player's area, and the groups of the season's
// question. A list fetched once serves for the whole visit; one that didn't come can be asked for again.
#pragma once
#include <optional>

#include "game/social/RankingMainViewer.h"
#include "game/social/SocialSceneController.h"

namespace game {

class RankingSelectScrollDialog;
class RankingTargetUserDialog;

class RankingController : public SocialSceneController {
public:
    class RankingMonitor;

protected:
    void OnAwake() override;
    void _OnDestroy() override;

private:
    using PosType = RankingSelectButton::PosType;

    void CreateDialogs();
    void SetDepthAndOrder();
    void SetHitEnable(bool enabled);
    bool IsPollDue() const;

    Routine InitView();
    static bool HasList(const RankingList& list);
    Routine Fetch(RankingList list);     // and shows it; on failure all stays as it was
    Routine ShowList(RankingList list);  // the same, and tells the player of a failure
    Routine ShowSelectDialog();          // and, once the player has chosen, the ranking of the groups
    Routine OnActionTopButton(PosType posType);
    Routine OnClickMore();
    Routine OnClickUser(int32_t userId);

    Row<ServerSeasonMstData::Data> m_seasonDataNow;  // the season at the start of the visit; may be none
    DateTime m_seasonDateTimeNow;
    // What is up. How much of a ranking was asked for last holds for all of its type.
    RankingList m_list;
    OrderedMap<RankingList::Data::RankingType, RankingList::Data::GetNumType> m_rankUnit;
    Ref<RankingMonitor> m_monitor;
    Ref<RankingMainViewer> m_viewerMain;
    Ref<RankingTargetUserDialog> m_dialogTargetUser;
    Ref<RankingSelectScrollDialog> m_dialogSelectScroll;
    bool m_decided = false;  // the open dialog
    std::optional<int32_t> m_answer;
};

}  // namespace game

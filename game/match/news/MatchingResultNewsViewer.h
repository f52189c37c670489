// The sports paper that reports a match, on one page: the winner with a headline over his whole height, the
// two behind him, the last one, and on tall screens two advertisements. It comes spinning out of the
// distance.
//
//     paper = Util::CreateObject<MatchingResultNewsViewer>(parent, "MatchingResultNewsViewer", false);
//     paper->Init(gameMode);
//     depth = paper->SetDepth(depth);
//     order = paper->SetSortingOrder(order);
//     paper->SetPlayerInfo(match, scores, seats);  // ties: SetPlayerInfoSomeRank()
//     co_await StartRoutine(paper->Show());
#pragma once
#include <array>
#include <vector>

#include "engine/draw/Order.h"
#include "game/core/ConstantsType.h"
#include "game/match/news/MatchingNews.h"
#include "game/record/UserInfoData.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/VudirivuzAduzur.h"

namespace engine {
class SpriteMask;
class SpriteRenderer;
class UIPanel;
}  // namespace engine

namespace game {

class CommonNumberLabel;
class CommonSprite;
class Kigurumi;

class MatchingResultNewsViewer : public Component {
public:
    ENUM(Type, ALL = 0, NOT_IN_3 = 1, NOT_IN_2_3 = 2);  // who stands on the page beside first and last
    struct TotalScore {
        int32_t userId = 0;
        int32_t score = 0;
    };
    using Scores = OrderedMap<int32_t, TotalScore>;
    using SeatMap = OrderedMap<int32_t, int32_t>;

    static constexpr int32_t WIDTH = 800;
    static constexpr int32_t HEIGHT = 1500;
    static constexpr int32_t HEIGHT_RESIZE = 1380;  // without the advertisements
    static constexpr int32_t ResizeOffsetY = HEIGHT - HEIGHT_RESIZE;

    void Init(ConstantsType::GameMode gameMode);
    Order SetDepth(Order depth = 0);  // these two give the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    void SetPlayerInfo(const MatchingNews::Match& match, const Scores& userTotalScore,
                       const SeatMap& matchingIndexMap);
    void SetPlayerInfoSomeRank(int32_t rank1UserId, const Scores& userTotalScore,
                               const SeatMap& matchingIndexMap);
    // `userIds`: first, second, third and last.
    void SetNewsData(const std::vector<int32_t>& userIds, const Scores& userTotalScore,
                     const SeatMap& matchingIndexMap, const MatchingNews::Topics& datalist,
                     int32_t playerNum);

    Routine Show();                  // at once from the second time on
    void ShowTapSign(bool on);       // the page doesn't move: it says what it waits for
    void MaskActive(bool isActive);  // whether the figures can be seen
    void ResizeNoneAd();

    static std::string GetQuestion(const UserInfoData& userInfoData, ServerQuestionMstData::ID question);

    bool m_flgFirstShow = false;  // it has been shown
    bool m_flgResize = false;     // there are no advertisements
    const MatchingNews& News() const { return m_news; }

private:
    enum Place { FIRST, SECOND, THIRD, LAST, PLACES };

    // A story of the page: its photo lies on `back`, then come the figures, then all that is printed over
    // them.
    struct Block {
        GameObject* root = nullptr;
        Ref<UIPanel> back, front;
        Ref<SpriteMask> mask;
    };
    struct Player {
        std::vector<Ref<GameObject>> objects;  // all that shows him
        Ref<Kigurumi> kigurumi;
        Ref<CommonNumberLabel> points;
        Ref<CommonLabel> name;
    };

    void InitPage(ConstantsType::GameMode gameMode);
    void InitWinner();
    void InitRunners();
    void InitLoser();
    void InitAd();
    void LayOutPage();

    Block CreateBlock(std::string_view name, float y, float maskY);
    CommonSprite* Picture(GameObject& parent, std::string_view image, Vec3 pos, float scale = 1.0f);
    CommonSprite* Plate(GameObject& parent, Vec3 pos, int32_t width, int32_t height, Color color);
    CommonLabel* Text(GameObject& parent, const CommonLabel::Look& look, Vec3 pos, float angle = 0.0f);
    Kigurumi* Figure(GameObject& parent, Vec3 pos, float scale, float angle = 0.0f);
    CommonNumberLabel* Points(GameObject& parent, std::string_view unit, Vec3 pos, float scale, Color color);

    void Print(const MatchingNews& news);
    void SetPlayers(const MatchingNews::Match& match, const Scores& scores, const SeatMap& seats,
                    bool strangersToo);
    void SetPlayer(Place place, const UserInfoData* info, int32_t userId, const Scores& scores);
    void SetFace(Place place, const UserInfoData* info, const SeatMap& seats, bool strangersToo);
    void SetActive(Place place, bool active);
    void SetType(Type type);
    void StandIn(Type type);

    MatchingNews m_news;
    std::array<Player, PLACES> m_players;
    Block m_winner, m_runners, m_loser;
    Ref<UIPanel> m_panel;
    Ref<CommonSprite> m_spBg, m_spTogeTop, m_spTogeBottom, m_spTogeRight;
    Ref<GameObject> m_objRootAd;

    Ref<CommonLabel> m_labelTap;
    Ref<CommonLabel> m_labelRank1PlayerText, m_labelRank1Text, m_labelRank1CaptionText1;
    std::array<Ref<CommonLabel>, 3> m_labelRank1CaptionText2;  // its outline, its shadow, and itself
    Ref<CommonLabel> m_labelRank2_3Text, m_labelRank2_3CaptionText1;
    Ref<CommonLabel> m_labelRankBiriPlayerText1, m_labelRankBiriPlayerText2;
    Ref<CommonLabel> m_labelRankBiriCaption, m_labelRankBiriText;

    Ref<VudirivuzAduzur> m_zuzuco;  // the hosts stand in for missing players
    Ref<CharacterZovuve> m_zovuve;
    Ref<SpriteRenderer> m_charFootMask;
    Ref<CommonSprite> m_spRankBiriIcon;  // for a last place that nobody has

    // All parts, from the farthest.
    std::vector<Ref<CommonSprite>> m_sprites;
    std::vector<Ref<CommonLabel>> m_labels;
    std::vector<Ref<CommonNumberLabel>> m_numbers;
};

}  // namespace game

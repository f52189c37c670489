// The result after a turn, as both templates show it: the grade's animation, the record panel, the plate of
// the player who just played, and the next player's sliding in beside it. Each template's own result derives
// from it, and knows grades and records by names of its own.
#pragma once
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"

namespace engine {
class Texture;
class UIPanel;
}  // namespace engine

namespace game {

class MiniGameTurns;
class UINextPlayUserInfoViewer2;
class UINowPlayUserInfoViewer;

class ResultStage : public Component {
public:
    using GameResusltType = ConstantsType::GameResusltType;
    using ValueType = MiniGamePlayerRecordViewer::ValueType;
    static constexpr int32_t LITTLE_ZUZUBELL_POINT = 240;  // from here on a CHICKEN sounds softer

    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    void SetNowInfo(std::shared_ptr<const Texture> texAvatar, std::string userName, int32_t playerUserId);
    void SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar = nullptr,
                     std::string userName = {}, int32_t playerUserId = 0);
    void SetResultSeLittleZuzubell();  // for the next CHICKEN only
    void Close();                      // at once, whatever it shows

    int32_t minigameId() const;  // -1 without a game
    bool viewNokori = true;      // the record reads as what was left

protected:
    // The grades' animations may stand elsewhere than the panel with all others.
    void Build(MiniGameTurns* game, UIPanel& panel, GameObject& parentOfAnimes, std::string recordViewerName,
               std::string nextPlateName);
    // Over the limit and out of time nothing was measured. A message above 0 is the game's own, in place of
    // the grade's.
    void WriteRecord(GameResusltType type, int32_t record, ValueType unit, int32_t point, int32_t message);
    Routine ShowAll(GameResusltType type, float afterAnime = 0.0f);
    Routine HideAll(float time);  // the object itself stays active

    Ref<MiniGameTurns> controller;
    Ref<MiniGamePlayerRecordViewer> m_recordViewer;

    // Seconds that the parts of the show take. The record comes when the grade's animation is over, unless
    // `untilRecord` says when.
    struct Pace {
        float untilAnime = 0.0f, untilRecord = -1.0f, untilNext = 0.0f;
    } m_pace;

private:
    // Shows this grade's animation alone and tells how long it takes; 1 s for one without clips.
    float ShowAnime(GameResusltType type);
    void HideAnimes();
    void HideParts(bool slowly);

    Ref<UIPanel> m_panelScore;
    Ref<UINowPlayUserInfoViewer> m_nowPlate;
    Ref<UINextPlayUserInfoViewer2> m_nextPlate;
    bool m_existNext = false;
    OrderedMap<GameResusltType, Ref<GameObject>> m_animes;
};

}  // namespace game

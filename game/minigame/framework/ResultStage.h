// What both templates show after a turn: the grade's animation, the record panel, the plate of the player who
// just played, and the next player's sliding in beside it. Each template has its own timeline for them.
#pragma once
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/draw/Order.h"
#include "engine/kernel/GameObject.h"
#include "game/core/ConstantsType.h"

namespace engine {
class Texture;
}

namespace game {

class MiniGamePlayerRecordViewer;
class UINextPlayUserInfoViewer2;
class UINowPlayUserInfoViewer;

class ResultStage {
public:
    using GameResusltType = ConstantsType::GameResusltType;
    static constexpr int32_t LITTLE_ZUZUBELL_POINT = 240;  // from here on a CHICKEN sounds softer

    // The animations and the two others may have different parents.
    void Build(GameObject& parentOfPlates, GameObject& parentOfAnimes, std::string recordViewerName,
               std::string nextPlateName);
    Order SetDepth(Order depth);
    Order SetSortingOrder(Order sortingOrder);  // all three and the animations; gives the next free one

    void SetNowInfo(std::shared_ptr<const Texture> texAvatar, std::string userName, int32_t playerUserId);
    void SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar, std::string userName,
                     int32_t playerUserId);
    void SetResultSeLittleZuzubell();  // for the next CHICKEN only

    void ShowNowPlate();  // and hides the next one's
    // Shows this grade's animation alone and tells how long it takes; 1 s for one without clips.
    float ShowAnime(GameResusltType type);
    void HideAnimes();
    void PlayJingle(GameResusltType type) const;
    void SlideNextIn();  // when there is a next player
    void HidePlates();

    Ref<MiniGamePlayerRecordViewer> record;
    Ref<UINowPlayUserInfoViewer> now;
    Ref<UINextPlayUserInfoViewer2> next;
    bool existNext = false;

private:
    OrderedMap<GameResusltType, Ref<GameObject>> m_animes;
};

}  // namespace game

// The capsule machine: it eats diamonds, dances itself into a frenzy, and lays an egg with a word for the
// player's title. The owner asks the server for the word and starts the show:
//
//     viewer->Init(panelDepth, Bind(this, &Scene::OnGacha));
//     viewer->SetDepth(depth);
//     order = viewer->SetSortingOrder(order);
//     viewer->SetGachaResultTwonameId(wordId);
//     co_await viewer->StartGachaAnime();  // one at a time
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "game/backstage/check/CheckChickenMachine.h"
#include "game/backstage/check/CheckChickenRoom.h"
#include "game/master/ServerTwoNameMstData.h"

namespace engine {
class SpriteRenderer;
class UIPanel;
}  // namespace engine

namespace game {

class CharacterZovuve;
class CommonButton;
class CommonLabel;
class UIDiaViewer;
class VudirivuzAduzur;

class CheckChickenGachaViewer : public Component {
public:
    void Init(Order panelDepth, Action<> onGacha);
    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    void SetGachaResultTwonameId(int32_t twonameId);  // an unknown word leaves the last one
    Routine StartGachaAnime();

private:
    void CreateCounter(const Action<>& onGacha);
    void CreateResult();
    void CreateStage();
    void CreateLights();
    Routine Feed();
    void ThrowDia(int32_t index);
    Routine Dance();
    Routine ShowResult();
    void PoseHosts(float speed);  // in the middle of their dance
    void RestHosts();
    void SetLights(bool on);
    template <class Figure>
    Routine Played(Ref<Figure> figure, float after);

    Row<ServerTwoNameMstData::Data> m_targetTwoNameData;
    Ref<UIPanel> m_panelOnMachine, m_panelResult;
    Ref<CheckChickenMachineBg> m_gachaMachineBg;
    Ref<CheckChickenMachine> m_gachaMachine;
    Ref<CheckChickenGachaEgg> m_gachaEgg;
    Ref<CheckChickenCharaAnime> m_objZadedRoot, m_objDirovuRoot;
    Ref<CharacterZovuve> m_zovuve;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<CommonSprite> m_spBag, m_spResultFade, m_spTwoNamePlate;
    std::vector<Ref<CommonSprite>> m_spDias;
    Ref<UIDiaViewer> m_viewerHasDia;
    Ref<CommonButton> m_buttonPlayGacha;
    Ref<CommonLabel> m_labelTwoName;
    std::vector<Ref<CheckChickenLightObj>> m_lights;
    Ref<SpriteRenderer> m_sprDark;
};

}  // namespace game

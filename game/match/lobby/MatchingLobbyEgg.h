// One seat of an online match: the egg with its seven shells and the light inside, the player's costume with
// its perch beside the nest, and his name.
#pragma once
#include <array>

#include "game/match/lobby/MatchingLobbyEggsObject.h"

namespace game {

class MatchingLobbyEggsObject::PlayerInfo : public MatchingLobbySeat {
public:
    void Init(int32_t index);
    Order SetDepthEgg(Order depth);  // these four give the next free one
    Order SetDepthTitle(Order depth);
    Order SetDepthName(Order depth);
    Order SetDepthText(Order depth);

protected:
    void OnEnabled() override;
    Routine Enter() override;
    Routine Leave() override;

private:
    // A beam that comes out of a crack.
    struct EggOpenEffectLine {
        Ref<GameObject> root;
        Ref<CommonSprite> m_spCircle, m_spLine1, m_spLine2;
        void Reflesh() const;
        void Show() const;
        void Hide(float time) const;
    };

    void CreateEgg();
    void RefleshEgg();  // whole, still, and without light
    void RefleshParts();
    Routine ShakeEgg(float delay);  // for ever, now and then
    Routine CrackEgg();
    void Burst();
    void JumpOut();
    void Bob();
    Vec3 NameOutPos() const;

    bool m_flgInit = false;
    Ref<GameObject> m_objRootEgg, m_objRootChikcen, m_objRootName;
    Ref<CommonSprite> m_spEgg;
    std::vector<Ref<CommonSprite>> m_spEggParts, m_eggEffectAlls;
    std::vector<EggOpenEffectLine> m_eggEffectLines;
};

}  // namespace game

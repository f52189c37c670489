// Tourists at the foot of the tower, as tall as its base, deadpan whatever happens; and their words. By
// nature they look to the left.
#pragma once
#include <array>
#include <vector>

#include "engine/base/Enum.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/NanameTower/Pictures.h"

namespace game::nanametower {

class Crowd : public Component {
public:
    // What they are at: it tells what each does, where he stands and what he says.
    ENUM(ChibiListState, INTRO = 0, PLAYING = 1, PLAYING_WALK = 2, COOL = 3, GOOD = 4, OVER = 5, TIMEOUT = 6);

    static Crowd* Create(GameObject& parent, Pictures& pictures);
    void Reset();  // disappointed, and frozen
    void SetSpeedChibi(float speed);

    // At once. Otherwise all begin their clips together, or go on at the moment at which they are.
    enum class From { START, RANDOM, SAME };
    void ChangeChibiState(ChibiListState state, From from);
    // On foot, from where they are or from beyond the picture that `camera` sees. `curve` lets those who
    // stand there swing out to the right. The kickers stop so far from their place.
    Routine ChangeChibiStateWalk(ChibiListState state, float delayMaxVal, float hideTime,
                                 Ref<const Camera> camera, bool curve = false, Vec3 kickOffset = {});
    void HideGayaEffect();
    void SetGayaEffect(ChibiListState state);

    // --- Their words ---

    void HideFukidashiChibi(float time);
    Routine ShowFukidashiChibi(size_t index, float delay, SeType seType, Vec3 offset = {});
    // One after the other, by chance, until the next Reset().
    void ShowFukidashiChibiRamdom();
    void SilenceFukidashiChibi() { playChibiFukidashiSe = false; }  // they go on without a sound

private:
    static constexpr size_t CHIBI_CHARA_MAX_NUM = 20, GAYA_EFFECT_MAX_NUM = 5, FUKIDASHI_CHIBI_NUM = 13;
    struct Balloon {
        Ref<GameObject> root;
        Ref<engine::UIPanel> panel;
        Ref<CommonSprite> sprite;
        Ref<CommonLabel> label;
        bool isShown = false;
    };
    void Build(Pictures& pictures);
    void SetPosChibi(size_t index, Vec3 place);
    void SetChibiSortingOrder(size_t index);
    void Face(size_t index, bool isTurned);
    void SetFukidashiChibi(ChibiListState state);
    Routine Walk(size_t index, ChibiListState state, Vec3 place, float delay, bool curve);
    Routine ShowAll();
    Routine ShowForAWhile(size_t index);

    std::array<Ref<Animator>, CHIBI_CHARA_MAX_NUM> chibiChara;
    std::array<Ref<GameObject>, GAYA_EFFECT_MAX_NUM> gayaEffect;
    std::array<Balloon, FUKIDASHI_CHIBI_NUM> fukidashiChibi;
    ChibiListState currentChibiListState = ChibiListState::INTRO;
    bool playChibiFukidashiSe = true;
};

}  // namespace game::nanametower

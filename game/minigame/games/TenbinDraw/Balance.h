// The balance before the temple: a statue on the right pan, the sheet over the left one, and what it takes to
// turn a drawing into a stone and to weigh it.
#pragma once
#include <string>

#include "engine/kernel/Component.h"
#include "game/minigame/games/TenbinDraw/Canvas.h"
#include "game/minigame/games/TenbinDraw/Rules.h"

namespace engine {
class SpriteRenderer;
class UIPanel;
}  // namespace engine

namespace game {
class CommonLabel;
class CommonSprite;
class GameObjectRewinder;
}  // namespace game

namespace game::tenbindraw {

inline constexpr std::string_view ATLAS = "AtlasTenbinDraw";

class Balance : public Component {
public:
    static constexpr int32_t STATUES = 3;
    static constexpr Vec3 SKETCH_POS{0, 313};  // the sheet over its pan
    struct ScaleRange {
        int32_t least, end;  // in thousandths; the last one isn't drawn
    };
    static ScaleRange StatueScale(int32_t statue);

    static Balance* Create(GameObject& scene);
    void Refresh();                                    // as before each turn
    int32_t SetStatue(int32_t statue, int32_t scale);  // gives its weight

    // --- The beam. 0 is level, above it the statue is up. ---

    void BalanceAngleChange(float angle);
    float BalanceAngle() const;
    // `slam` when it comes down hard.
    Routine Verdict(GameResusltType type, int32_t record, int32_t drawWeight, Action<> slam);
    // In a second, without all that: the beam goes to where the verdict would leave it, and as it stood
    // before.
    Routine WeighPractice(GameResusltType type, int32_t record);
    Routine SwingBack();
    Routine TenbinExit(Ref<GameObject> backCamera);  // it sinks out of the picture

    // --- The statue ---

    Routine PointAtStatue(int32_t weight);  // "remember this size"
    void ShowStatue(bool on);               // on wide screens it is beside the sheet, and nobody may copy it
    void ShowStatueWeight(int32_t weight);  // and it is a mere shape; below 0 neither

    // --- The sheet ---

    Canvas canvas;
    Vec3 CanvasPlace(Vec3 world) const;  // in pixels of the canvas
    Vec3 CanvasWorld(Vec2 canvas) const;
    void BringParchment(float time);  // 0: it lies there
    void SetInk(bool isPractice);
    void ShowDrawWeight(int32_t weight, Vec3 pos = {});  // below 0: none
    Routine ChangeToStone();
    Routine DropStone();
    Routine CompareWeights(int32_t targetWeight, int32_t drawWeight);

private:
    void BuildStand(GameObject& panel);
    void BuildBeam(GameObject& panel);
    void BuildSheet(GameObject& pan);
    void ShowStone(float part);
    Routine Swing(float from, float to, float halfTime);
    Routine Settle(int32_t record, int32_t drawWeight);
    Routine FallBack(int32_t record);
    Routine ThrowStatue(Action<> slam);
    Vec3 StatueTop() const;

    Ref<GameObjectRewinder> m_rewinder;
    Ref<UIPanel> panelBalance, panelSketchBook, panelTextureMask;
    Ref<CommonSprite> balanceBase, balanceScaleR, balanceScaleL, arrow, m_paper;
    Ref<GameObject> armJoint, scaleJointR, scaleJointL, parchment, drawSpriteAddContainer;
    Ref<CommonLabel> arrowTxt, weightTextStatue, weightTextDraw;
    Ref<SpriteRenderer> m_statues[STATUES], statueSprite, drawSprite;
    std::vector<Ref<SpriteRenderer>> drawSpriteAdd, m_stoneLine;
};

// Where everybody holds his breath, the temple doesn't.
void Draught();
// The object jumps about and comes back.
Routine ShakeScreen(Ref<GameObject> object, float time, float scale, float delay = 0.0f);

}  // namespace game::tenbindraw

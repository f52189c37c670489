// The guillotine in its arena, with the player's own face in the hole, and the camera that looks at it.
#pragma once
#include <memory>
#include <vector>

#include "game/minigame/games/Giri2Chop/Crowd.h"
#include "game/minigame/games/Giri2Chop/Rules.h"

namespace engine {
class Camera;
class Texture;
class TextureWidget;
}  // namespace engine

namespace game {
class BroadcastingAccidentViewer;
class ConcentrationLineObject;
class LensFlare;
class LineEffectObject;
class RadialBluarOnRenderImage;
class ReverseRGBOnRenderImage;
}  // namespace game

namespace game::giri2chop {

class Stage : public Component {
public:
    static Stage* Create(GameObject& panel, Camera& camera);
    void Reflesh(bool isFirstTurn, std::shared_ptr<const Texture> avatar);  // every turn
    float CamPosY() const { return m_camTrans->transform().LocalPosition().y; }

    // --- What opens a turn ---

    Routine StartGuillotineUpAnime();      // the first turn's: up with the blade, and a title
    Routine StartGuillotineEffectAnime();  // it glints before it falls

    // --- The blade ---

    void SetBlade(float y);
    void LightLamp(int32_t lamp);  // the blade has passed it, and the public jumps
    void Flinch();                 // his head, at nothing
    float GetGuillotinePosY() const { return m_spBlade->transform().LocalPosition().y; }

    // --- When it has stopped ---

    Routine ShakeBlade();
    // The second in which nobody knows yet: he sweats and claws at the board, and worse.
    Routine HoldBreath(GameResusltType type);
    Routine MoveIn(GameResusltType type);  // meanwhile: to the neck, if there is something to see
    Routine ShakeHead();                   // and everything else
    Routine ShowResult(GameResusltType type);
    void ShowEnd(GameResusltType type);  // its last picture

    Ref<Crowd> crowd;

private:
    void BuildArena(float down);
    void BuildGuillotine(float down);
    void BuildLamps(GameObject& guillotine);
    void BuildTitle(float down);
    void BuildHead(float down);
    void SetCamera(Vec3 pos, float size);
    void Look(float nearness);  // 0 at everything, 1 at his neck
    void HideTitle();
    Routine ZoomUp(float time);
    Routine ShakeCamera(Vec3 power, int32_t num, float decay, Vec3 endPos);
    Routine StartFaildAnime();
    Routine CrossSky();
    Routine DropTopknot();
    void PoseTopknot(float time);
    void Sweat(float time);

    Ref<Camera> m_cam;
    Ref<GameObject> m_camTrans;
    Ref<CommonSprite> m_spBlade;
    Ref<GameObject> m_rootBladeEffec;
    Ref<CommonSprite> m_kiranM, m_kiranS, m_bowanL;
    Ref<GameObject> m_rootGuillotineCutin;
    Ref<CommonSprite> m_cutinBg, m_cutinName, m_cutinTop, m_cutinLeft, m_cutinRight, m_cutinBlade,
        m_cutinChicken, m_cutinInk;
    Ref<LensFlare> m_titleFlare, m_bladeFlare;
    Ref<TextureWidget> m_uitexAvatar;
    std::vector<Ref<CommonSprite>> m_skin;  // ears and hands
    Ref<CommonSprite> m_hair, m_topknot, m_lastHair, m_crow;
    std::vector<Ref<CommonSprite>> m_hands, m_drops;
    std::vector<Ref<CommonSprite>> m_lamps;  // two by two, from the top
    Ref<BroadcastingAccidentViewer> m_faildAccident;
    Ref<ConcentrationLineObject> m_concentrationLine;
    Ref<LineEffectObject> m_lineEffect;
    Ref<RadialBluarOnRenderImage> m_blur;
    Ref<ReverseRGBOnRenderImage> m_reverse;
    float m_down = 0.0f;
};

}  // namespace game::giri2chop

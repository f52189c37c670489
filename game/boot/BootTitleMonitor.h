// The television of the title: snow at first, then both hosts live in front of their planet.
#pragma once
#include <vector>

#include "game/boot/BootTitle.h"
#include "game/scene/MenuMonitorObject.h"

namespace engine {
class Material;
class SpriteMask;
class TextureWidget;
}  // namespace engine

namespace game {

class CharacterZovuve;
class CommonNumberLabel;
class VudirivuzAduzur;

class BootTitle::MonitorObject : public MenuMonitorObject {
public:
    static constexpr int32_t MONITOR_IN_WIDTH = 500;
    static constexpr int32_t MONITOR_IN_HEIGHT = 380;
    static constexpr Color SP_BG_COLOR = Color::Rgb(0x085FAC);

    void Init() override;
    Order SetDepthMonitor(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;

    void Refresh();  // snow, and no flash
    void SetNoizeAlpha(float alpha);
    void StartNoize(float delay);  // the snow changes again and again, first after `delay`
    void StopNoize();
    void MonitorWhite(float time, float delay);  // is all white after `time`

private:
    void InitSky();
    void InitHosts();
    void InitScreen();
    Routine SetRandamNoiseParam(float delay);

    std::vector<Ref<CommonSprite>> m_spStars;
    Ref<SpriteRenderer> m_sprEarthBg, m_sprEarth;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<CharacterZovuve> m_zovuve;
    Ref<SpriteMask> m_spriteMaskCharacter;
    Ref<CommonSprite> m_spMonitorLive;
    Ref<CommonNumberLabel> m_numlabelMonitorTime;
    Ref<CommonSprite> m_spFrameBgEffect;     // scan lines
    Ref<CommonSprite> m_spMonitorAddEffect;  // the tube's glow
    Ref<TextureWidget> m_uitexNoise;
    std::shared_ptr<Material> m_matNoise;
    Ref<CommonSprite> m_spMonitorNakaEffect;  // the white flash
    RoutineHandle m_corutineNoise;
};

}  // namespace game

// A certificate of cowardice: the player's face and name, and the bird that his points make him, with its
// virtues as a web of five rays. Zoomed in, it is wider than the screen and can be dragged.
//
//     auto* card = Util::CreateObject<CheckChickenCertificate>(panel, "Certificate");
//     card->Init();
//     card->SetTotalScore(1234);
//     co_await card->ScaleUp(false, 0.3f);  // as wide as the screen
#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class TextureWidget;
}

namespace game {

class CommonLabel;
class CommonMeshRenderer;
class CommonSprite;

class CheckChickenCertificate : public Component {
public:
    ENUM(MonsterType, TAPIYOKO = 0, GEPIYOKO_PUNPUNMARU = 1, CHICKEN_NIGET = 2, PRIDE_CHICKEN = 3,
         KOKE_TORIS = 4, HINOTORI = 5);
    static constexpr int32_t BG_WIDTH = 1024;
    static constexpr int32_t BG_HEIGHT = 576;

    static MonsterType MonsterOf(int32_t score);

    void Init();
    void SetTotalScore(int32_t score);
    Order SetDepth(Order depth = 0);  // gives the next free one
    Routine ScaleUp(bool scaleUp, float time);
    void SetPrivate(bool flgPrivate);  // hides the face
    bool GetPrivate() const;

private:
    void CreateFrame();
    void CreateFace();
    void CreateLabels();
    void OnDragBg(float delta);

    std::vector<Ref<CommonSprite>> m_sprites;  // in drawing order
    std::vector<Ref<CommonLabel>> m_labels;
    Ref<CommonSprite> m_spBg, m_spFaceFrame, m_spFacePrivate, m_spGraphBg, m_spChicken, m_spFukidashi;
    Ref<TextureWidget> m_texAvatar;
    Ref<CommonMeshRenderer> m_meshGraph;
    bool m_flgScaleUp = false, m_flgScaleAnime = false;
};

}  // namespace game

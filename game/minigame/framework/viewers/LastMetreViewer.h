// The last metre from close by: a strip across the screen with the tip of what a player moves, his face
// on it, what he must not touch, and how many centimetres are left between them. For the seconds in which a
// car creeps to its place, a door to its post or a ball past it.
//
//     m_lastMetre = LastMetreViewer::Create(*GetPanelUI(), {.atlas = ATLAS, .vehicle = "close_up_car", ...});
//     m_lastMetre->Show(AvatarOf(activePlayerInfo()));
//     ... m_lastMetre->SetGap(centimetres);  // every frame
//     m_lastMetre->Rest(centimetres);        // it stands: he can breathe again
//     m_lastMetre->Hide();
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Texture;
class TextureWidget;
class UIPanel;
}  // namespace engine

namespace game {

class LastMetreViewer : public Component {
public:
    static constexpr float HEIGHT = 400.0f;  // of the scenery's picture, which is as wide as any screen

    struct Look {
        std::string_view atlas, vehicle, scenery;
        bool toLeft = false;       // where the vehicle heads
        float limit = 0.0f;        // in the scenery, from its left edge
        float ground = 0.0f;       // of the vehicle, from the scenery's lower edge; a ball may fly
        float halfAt = 130.0f;     // so many centimetres take half of the room that there is
        int32_t decimals = 0;      // of a centimetre
        float arrowUp = 64.0f;     // from the ground
        float gapFromTop = 40.0f;  // where the centimetres stand
        int32_t gapSize = 104;     // of their letters
        Vec3 face;                 // from the vehicle's tip on the ground
        float faceScale = 1.0f;
        bool isFaceBehind = false;     // the vehicle hides what is below his chin
        std::string_view helmet, cap;  // behind the face and before it
        Vec3 helmetPos, capPos;        // from the face, at its scale
    };

    static LastMetreViewer* Create(GameObject& parent, const Look& look);

    void SetOrder(Order order);
    void Place(float y, float height);  // its middle, and how high it is at most
    // Null: without a face. `isFar`: the limit lies out of the picture, and a snail overtakes him.
    void Show(std::shared_ptr<const Texture> avatar, bool isFar = false);
    bool isShown() const { return gameObject().IsActive(); }
    void SetGap(float centimetres);
    void Rest(float centimetres);
    void Wreck();  // it went too far: all is soot
    void Hide(bool atOnce = false);

private:
    void OnFrame() override;
    void Build(const Look& look);
    void Fit();
    void MoveSweat();
    void MoveSnail();
    void SetGrey(float level);

    Look m_look;
    Ref<UIPanel> m_panel;
    Ref<CommonSprite> m_scenery, m_vehicle, m_arrow, m_breath, m_snail;
    Ref<GameObject> m_head;
    Ref<TextureWidget> m_face;
    Ref<CommonLabel> m_labelGap;
    std::vector<Ref<CommonSprite>> m_sweat;
    float m_height = HEIGHT, m_scale = 1.0f, m_half = 0.0f, m_limitX = 0.0f, m_ground = 0.0f;
    float m_time = 0.0f, m_shownFor = 0.0f;
    bool m_isTense = false, m_hasFace = false, m_isFar = false;
};

}  // namespace game

// The costume in which a player appears wherever players are figures: his face looks out of it, and its body,
// legs and wings have the colour of his seat.
//
//     m_kigurumi = Kigurumi::CreateObject(&gameObject());  // null when its template is missing
//     m_kigurumi->Init();
//     order = m_kigurumi->SetBaseSortingOrder(order);
//     m_kigurumi->SetAvatar(face);
//     m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(seat));
//     m_kigurumi->Play(Kigurumi::AnimeState::WINGS, 0.0f);
#pragma once
#include <array>
#include <vector>

#include "game/ui/UIFigure.h"

namespace engine {
class SpriteRenderer;
class Texture;
}  // namespace engine

namespace game {

struct KigurumiFacts {
    ENUM(AnimeState, IDLE_1 = 0, WINGS = 1, WINGS_2 = 2, STAND = 3);
    ENUM(AnimeLayer, BASE = 0);
    static constexpr std::string_view ORIGIN_PATH = "Common/Kigurumi/";
    static constexpr std::string_view ORIGIN_FILE = "ui_kigurumi";
    static constexpr std::array<std::string_view, 1> ANIME_STATE_NAMES[] = {{"ui_kigurumi_def"},
                                                                            {"ui_kigurumi_flapping_wings"},
                                                                            {"ui_kigurumi_flapping_wings_2"},
                                                                            {"ui_kigurumi_stand"}};
};

class Kigurumi : public UIFigure<KigurumiFacts> {
public:
    static constexpr Order AVATAR_SORTING_ORDER = 6;
    static constexpr float AVATAR_SCALE = 0.85f;
    static constexpr Vec3 AVATAR_POS{0, 5, 0};

    static Kigurumi* CreateObject(GameObject* parent) { return Create<Kigurumi>(parent); }
    void Init();

    Order SetBaseSortingOrder(Order baseSortingOrder);         // only if the template has a sorting group
    void SetAvatar(std::shared_ptr<const Texture> texAvatar);  // null takes the face away
    void SetColor(Color color);                                // of the seat
    void SetColorAll(Color color);                             // of everything, the face included

    Ref<SpriteRenderer> m_srAvatar;

private:
    std::vector<Ref<SpriteRenderer>> m_srChangeColors;
};

}  // namespace game

// The upright pillar and the lift beside it, on which a samurai rises with his sword. The line that he would
// cut is drawn; what lies below it is the pillar that the house gets.
#pragma once
#include "game/minigame/games/ZazavuzOredu/Pictures.h"
#include "game/minigame/games/ZazavuzOredu/Piece.h"

namespace engine {
class FallingBody;
}  // namespace engine

namespace game::zazavuzoredu {

class Lift : public Component {
public:
    static constexpr float PILLAR_HEIGHT = 1000.0f;  // its middle is the lift's own 0

    static Lift* Create(GameObject& field);
    void Reset(float ratio);  // after the rewinder
    void SetPlayer(std::shared_ptr<const Texture> head);

    void SetRatio(float ratio);  // of the pillar that is below the line
    void Quake();                // every frame while it rises
    Routine StartAnime(float startRatio);
    Routine CutAnimation();  // the upper piece flies off; he sheathes his sword, and was a little too near
    void GuideFade(float time);
    Piece& Kept() const { return *m_kept; }  // the lower one
    CommonSprite& KeptSprite() const { return *m_lower; }

private:
    void Build();
    void ShowSamurai(std::string_view picture);
    void DropCrest();

    Ref<CommonSprite> m_upper, m_lower, m_face, m_screw, m_stage, m_samurai, m_line, m_guide, m_slash,
        m_crest;
    Ref<TextureWidget> m_head;
    Ref<GameObject> m_lift;
    Ref<Piece> m_kept;
    Ref<FallingBody> m_flight;
};

}  // namespace game::zazavuzoredu

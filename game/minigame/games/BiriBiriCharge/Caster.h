// The commentator at his desk. He slides in from the left when there is something to explain.
#pragma once
#include "game/minigame/games/BiriBiriCharge/Balloon.h"

namespace game::biribiricharge {

class Caster : public Component {
public:
    ENUM(Place, MIDDLE = 0, HIGH = 1);

    static Caster* Create(GameObject& parent, float leftEdge);
    void Reset(Place place);  // out of sight, at this height
    // He comes in if he isn't there, speaks, and stays with his last words.
    Routine ShowZadedComment(std::string text, float standing, float balloonScale, Vec3 offset = {});
    Routine HideZadedComment();

private:
    void Build(float leftEdge);
    Vec3 ShowPos() const;

    Ref<GameObject> zadedCommentAnim;
    Ref<Balloon> m_balloon;
    float m_leftEdge = -375.0f;
    Place m_place = Place::MIDDLE;
};

}  // namespace game::biribiricharge

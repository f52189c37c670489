// Who watches: twelve heads behind the guillotine, captions of applause, and two who shout what everybody
// thinks.
#pragma once
#include <string_view>
#include <vector>

#include "game/core/Util.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class UIPanel;
}

namespace game::giri2chop {

inline constexpr std::string_view ATLAS = "AtlasGiri2Chop";

// A sprite of this game.
CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Order depth, Vec3 pos = {},
                  Pivot pivot = Pivot::CENTER);

class Crowd : public Component {
public:
    ENUM(Type, SUPPORT = 0, LiTTLE_SUCCESS = 1, SUCCESS = 2, FAILD = 3);
    struct Shout {
        std::string_view text;
        SeType sound;
    };

    static Crowd* Create(GameObject& stage, float down);  // so much lower on tall screens
    void Refresh();

    void ChangeType(Type type);
    void Applaud(bool wild);
    void Hop();
    // One rises after the other; `between` is what passes until the second does.
    Routine Shouts(Shout left, Shout right, float between = 1.0f);
    Routine FadeShouts();  // 0.2 s; they fade on
    void ShoutFromBelow();

private:
    void OnPhysicsStep() override;
    void Rise(CommonLabel& label, float side, const Shout& shout);

    struct Caption {
        Ref<CommonSprite> left, right;
    };
    std::vector<Ref<CommonSprite>> m_audiences;
    Ref<GameObject> m_stand;  // of all of them
    std::vector<Caption> m_applauses;
    Ref<UIPanel> m_panelBoice;
    Ref<CommonLabel> m_labelVoiceL, m_labelVoiceR;
    Vec3 m_shoutPos;
    Type m_type = Type::SUPPORT;
    int32_t m_animCounter = 0, m_animIndex = 0;
};

}  // namespace game::giri2chop

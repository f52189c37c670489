// Who watches: three toughs with one opinion. They slide in with a band behind them and speak one after the
// other.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/minigame/framework/toolbox/SpeechPlate.h"

namespace engine {
class TextureWidget;
}

namespace game::tyorocar {

class Gang : public Component {
public:
    ENUM(GayaFace, RESPECT = 0, ANGER = 1, DISAPPOINT = 2, SURPRISE = 3);

    void Build(Pictures& pictures);
    void Reset();
    Routine Comment(GayaFace face, std::vector<std::string> lines, float standing);
    void Gasp();  // who spoke last
    // The player himself, with his own face.
    Routine Boast(std::shared_ptr<const Texture> avatar, std::string line, float standing);
    void Freeze();  // in the middle of it
    // With what he was told to buy.
    Routine RunErrand(std::shared_ptr<const Texture> avatar);
    // The senior, who is awake.
    Routine Roar(std::string line, float standing);

private:
    static constexpr size_t COUNT = 3;

    Ref<GameObject> m_strip, m_hero, m_errand;
    Ref<CommonSprite> m_toughs[COUNT], m_shout, m_errandBody, m_braggart, m_sweat;
    Ref<CommonLabel> m_shoutText;
    Ref<TextureWidget> m_avatar, m_errandFace;
    SpeechPlate fukidashi_gaya[COUNT], fukidashi_player;
};

}  // namespace game::tyorocar

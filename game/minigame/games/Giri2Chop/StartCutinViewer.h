// What opens a turn: the player as a contestant in his costume.
#pragma once
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game {
class Kigurumi;
}

namespace game::giri2chop {

class StartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Order SetSortingOrder(Order order = 0) override;
    void SetAvatar(std::shared_ptr<const Texture> avatar) override;

private:
    Ref<Kigurumi> m_kigurumi;
};

}  // namespace game::giri2chop

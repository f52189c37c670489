// What opens a turn: the player as a contestant, in a costume of his seat's colour.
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
    void SetAvatar(std::shared_ptr<const Texture> avatar, int32_t seat) override;

private:
    Ref<Kigurumi> m_kigurumi;
};

}  // namespace game::giri2chop

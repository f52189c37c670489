// A trail of what moved: a camera draws into one of two pictures while a widget shows the other.
#pragma once
#include <array>
#include <memory>

#include "engine/draw/Camera.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/Game.h"

namespace game {

class BlurScreen : public Component {
public:
    void Init(int32_t screenWidth, int32_t screenHeight);
    void Exec();  // once a frame; every few calls the pictures change places
    void Flip(bool flip);

    void Members(MemberTable& table) const override;

    Ref<TextureWidget> blurScreen;
    Ref<Camera> captureCamera;
    int32_t frameRate = 30;  // changes a second

private:
    std::array<std::shared_ptr<Texture>, 2> m_pictures;
    bool m_flip = false;
    int32_t m_counter = 0;
};

}  // namespace game

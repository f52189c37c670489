// The player as the clerk who has made the coffee: he comes up in front of the table while it is tasted.
#pragma once
#include <memory>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace engine {
class Texture;
class TextureWidget;
class UIPanel;
}  // namespace engine

namespace game::cafeaulait {

class Clerk : public Component {
public:
    static Clerk* Create(UIPanel& panel, Pictures& pictures, Vec3 standsAt);

    void Reset(std::shared_ptr<const Texture> head);  // below the edge, and dry
    void Peek();                                      // eyes and cap
    void Rise();
    void Sink();
    void Drench(Color coffee);
    void Award();   // something very small
    void Forget();  // who he is, and why he is wet

protected:
    void OnFrame() override;

private:
    void Stand();

    Ref<TextureWidget> m_head;
    Ref<CommonSprite> m_wet, m_question, m_prize;
    Vec3 m_standsAt;
    float m_up = 0.0f, m_wanted = 0.0f;  // 1 is all of him
    float m_age = 0.0f;
};

}  // namespace game::cafeaulait

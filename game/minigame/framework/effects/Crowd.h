// Hundreds of spectators as one widget: each stands at his place and moves in his own time, for a hundredth
// of what as many sprites with tweens cost. All his pictures lie on one page of the atlas: give them a
// `group` in its sheet.
//
//     m_crowd = Util::CreateObject<Crowd>(&stand, "Audience");
//     m_crowd->Init(LoadResAtlas("AtlasFreeKick"));
//     for (...) m_crowd->Add("audience_a", {x, y});
//     m_crowd->Sway();
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/widget/Widget.h"
#include "game/Game.h"

namespace engine {
class Atlas;
struct Sprite;
}  // namespace engine

namespace game {

class Crowd : public Widget {
public:
    void Init(std::shared_ptr<const Atlas> atlas);
    void Add(std::string_view picture, Vec2 place);  // the lower left corner; each stands before the last
    size_t Count() const { return m_people.size(); }

    void Sway();                          // gently, up and down or from side to side
    void Jump(float height, float time);  // up to twice as high; `time` is the way up
    void Rest();                          // everybody at his place; costs nothing

protected:
    void FillGeometry(Geometry& geometry) override;
    std::shared_ptr<const Texture> DrawnTexture() const override;
    void OnFrame() override;

private:
    struct Person {
        Vec2 reach;          // from his place and back
        float since = 0.0f;  // game time at which he began
    };
    template <class Reach>
    void Start(float time, Reach reach);

    std::shared_ptr<const Atlas> m_atlas;
    std::shared_ptr<const Sprite> m_sprite;  // the last one added; the page is everybody's
    Geometry m_standing;                     // four corners each
    std::vector<Person> m_people;
    float m_time = 0.0f;  // of one way; 0: all rest
};

}  // namespace game

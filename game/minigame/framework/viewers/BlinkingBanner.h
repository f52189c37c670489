// Words that fade in and out over the game and can be dragged out of the way: the base of
// UISpectatorStatusViewer and UIReconnectingCantPlayViewer.
#pragma once
#include <string>
#include <string_view>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class HitBox;
class SpriteRenderer;
}  // namespace engine

namespace game {

class BlinkingBanner : public Component {
public:
    Order SetSortingOrder(Order sortingOrder = 0);  // gives the next free one
    void Hide();

protected:
    void Build(std::string objectName, std::string_view sprite);
    void ShowAt(Vec3 pos);  // blinks there
    void RestAt(Vec3 pos);  // small and steady
    Vec2 RestSize() const;
    virtual void OnDragged() {}              // it stands where the finger has left it
    virtual bool OnSeen() { return false; }  // at each blink; true: everybody has read it
    virtual void Rest() {}                   // instead of the next blink

private:
    void Place(Vec3 pos, float scale);
    void OnDrag(GameObject* object, Vec2 delta);
    Routine Blink();

    Ref<SpriteRenderer> m_spSpectator;
    Ref<HitBox> m_colider;
    RoutineHandle _spectatorFade;
};

}  // namespace game

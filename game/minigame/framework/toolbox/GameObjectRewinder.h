// Puts a tree of objects back as it was: what the last turn moved, hid, stretched, coloured or hung
// elsewhere.
//
//     m_rewinder = m_room->AddComponent<GameObjectRewinder>()->SetupAllChildObject();
//     m_rewinder->MakeRestorePoint(true);  // when the scene stands
//     m_rewinder->Restore(true);           // every turn
//
// Tweens that have begun since then end silently; those that ran already, such as idle loops, go on. Objects
// made later are left alone, and so is what a component keeps for itself: an animator's state, a text.
#pragma once
#include <optional>
#include <string>

#include "engine/base/Vector.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class GameObjectRewinder : public Component {
public:
    GameObjectRewinder* SetupAllChildObject();  // everything below gets one, too; gives itself
    void MakeRestorePoint(bool recursive);
    void Restore(bool recursive);

private:
    struct WidgetLook {
        Color color;
        int width = 0, height = 0;
    };
    struct PanelLook {
        Order order = 0, depth = 0;
        float alpha = 1.0f;
        bool clips = false;
        Vec2 clipCenter, clipSize, clipSoftness;
    };
    void RestoreLook();

    bool m_hasPoint = false;
    bool active = true, m_isTweening = false;
    Ref<GameObject> parent;
    Vec3 position, rotation, scale;
    std::optional<WidgetLook> m_widget;
    std::optional<std::string> m_picture;
    std::optional<Color> m_rendererColor;
    std::optional<PanelLook> m_panel;
    std::optional<bool> m_isBodyHeld;
};

}  // namespace game

// What UIEffect_Explode and UIEffect_Smork share: a hidden pattern made of widgets and its copies, of which
// idle ones are taken again.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Atlas;
class SpriteWidget;
}  // namespace engine

namespace game {

class UIEffect {
public:
    // One copy at work.
    class Script : public Component {
    public:
        void Stop();

        bool active = false;
        Ref<GameObject> targetCamera;

    protected:
        friend class UIEffect;
        void Begin(Vec3 pos, Vec3 moveVect);
        void Move();                                          // a step, and turned to the camera
        SpriteWidget* Picture(std::string_view child) const;  // null when there is none

        Vec3 _moveVect;  // a step
    };

    void Stop();     // hides all copies
    void Destroy();  // frees them; the pattern stays

    Ref<GameObject> parent;        // where copies go, on its layer; set it before the first one
    Ref<GameObject> targetCamera;  // copies turn to it
    Ref<GameObject> obj_Resource;  // the pattern; the owner may move it below an object of his own

protected:
    UIEffect() = default;
    ~UIEffect() = default;

    template <class T>
    void MakeEffectObject(std::string_view name, std::shared_ptr<const Atlas> atlas,
                          std::initializer_list<std::string_view> pictures) {
        MakePattern(name, std::move(atlas), pictures);
        obj_Resource->AddComponent<T>();
    }
    Script* Next();  // below `parent`, ready to begin; null without a pattern

    std::vector<Ref<Script>> _scripts;

private:
    void MakePattern(std::string_view name, std::shared_ptr<const Atlas> atlas,
                     std::initializer_list<std::string_view> pictures);

    std::string m_name;
};

}  // namespace game

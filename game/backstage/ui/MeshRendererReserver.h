// Knows where the materials of some meshes come from, so that they can be taken away and given back.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class MeshRendererReserver : public Component {
public:
    struct ComponentStatus {
        Ref<GameObject> targetObj;  // with a mesh renderer
        std::string materialFilePath, materialFileName;
    };

    void Revert();
    void ClearMaterial();
    bool isClear() const { return _isClear; }
    const std::string& reserveName() const { return _name; }
    std::string MakeEcho(std::string_view message) const;

    std::string _name;
    std::string _assetBundle_Name;  // empty or "None": built in
    bool _isClear = false;
    std::vector<ComponentStatus> _componentStatusList;

    void Members(MemberTable& table) const override;
};

}  // namespace game

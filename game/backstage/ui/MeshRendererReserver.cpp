/*
 * Strips the mesh renderers of a list of targets, or gives them materials again by loading each
 * from its folder and file name. Both passes skip entries whose object or renderer is missing, and
 * each ends by setting the flag that isClear() reports.
 */
#include "game/backstage/ui/MeshRendererReserver.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Resources.h"
#include "game/core/Assets.h"

namespace game {

void MeshRendererReserver::Revert() {
    bool builtIn = _assetBundle_Name.empty() || _assetBundle_Name == "None";
    for (const ComponentStatus& status : _componentStatusList) {
        auto* renderer = status.targetObj ? status.targetObj->GetComponent<MeshRenderer>() : nullptr;
        if (!renderer) continue;
        std::string folder = status.materialFilePath + "/";
        // A built-in material is loaded by one joined path, "a/b/" and "c" as "a/b/c"; the bundle
        // takes folder and name apart.
        std::shared_ptr<const Material> material =
            builtIn ? Resources::Load<Material>(folder + status.materialFileName)
                    : Assets::LoadResMaterial(folder, _assetBundle_Name, status.materialFileName);
        // The loaded material is const, so the renderer gets a copy of its own. A failed load
        // leaves it with none.
        renderer->SetMaterial(material ? material->Copy() : nullptr);
    }
    _isClear = false;
}

void MeshRendererReserver::ClearMaterial() {
    for (const ComponentStatus& status : _componentStatusList)
        if (auto* renderer = status.targetObj ? status.targetObj->GetComponent<MeshRenderer>() : nullptr)
            renderer->SetMaterial(nullptr);
    _isClear = true;
}

std::string MeshRendererReserver::MakeEcho(std::string_view message) const {
    return std::string(message) + "(" + gameObject().Name() + ")";
}

void MeshRendererReserver::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("_name", &MeshRendererReserver::_name);
    table.Field("_assetBundle_Name", &MeshRendererReserver::_assetBundle_Name);
}

}  // namespace game

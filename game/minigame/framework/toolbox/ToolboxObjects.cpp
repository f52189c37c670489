// Layers, placements, materials, faces and the width of texts.
#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserInfoData.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {

namespace {

// Serves mini-games with small helpers that keep no state of their own: walks over an object tree,
// fresh transforms, square face pictures, looks and materials by blend mode, and line counts and
// widths of texts. The layer setters meet in SetChildren, which does the walking. GetStrLength
// gets its lines from ForEachLine and keeps the widest.
constexpr float AVATAR_SIZE = 256.0f;
// The number of a BlendMode is the index here, so the order must be the enum's, and a further mode
// needs its own entry.
constexpr std::string_view BLEND_MODE_SHADER_NAME[] = {
    "Mobile/Particles/Additive", "Mobile/Particles/Multiply", "Mobile/Particles/Alpha Blended"};

template <class F>
void ForEachLine(std::string_view text, F function) {
    // The <= lets an empty rest count as a line: an empty text gives one empty line, and a text
    // that ends in a line break gives an empty last one.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find('\n', start), text.size());
        function(text.substr(start, end - start));
        start = end + 1;
    }
}

}  // namespace

void MiniGameToolbox::SetChildren(GameObject& parent, const std::function<void(GameObject&)>& callback,
                                  bool includeInactive) {
    if (!callback) return;
    // An inactive object is passed over by itself; the walk still goes on into its children.
    if (includeInactive || parent.IsActive()) callback(parent);
    // A copy, so that a callback which adds or moves children does not upset the loop.
    const std::vector<GameObject*> children = parent.Children();
    for (GameObject* child : children) SetChildren(*child, callback, includeInactive);
}

void MiniGameToolbox::SetLayerChildren(GameObject& parent, int32_t layer, bool includeInactive) {
    SetChildren(
        parent, [layer](GameObject& object) { object.SetLayer(layer); }, includeInactive);
}

void MiniGameToolbox::SetLayerChildren(GameObject& parent, std::string_view layerName) {
    SetLayerChildren(parent, ConstantsLayerName::Number(layerName));
}

void MiniGameToolbox::ResetTransform(Transform& transform) {
    transform.SetLocalPosition({});
    transform.SetLocalAngles({});
    transform.SetLocalScale({1.0f, 1.0f, 1.0f});
}

TextureWidget* MiniGameToolbox::CreateAvatarTex(GameObject& parent, std::string name, float size) {
    auto* avatar = Util::CreateObject<TextureWidget>(&parent, std::move(name));
    // size is a factor of 256: 0.5 gives a side of 128.
    const int32_t side = ToInt(static_cast<double>(size * AVATAR_SIZE));
    avatar->SetSize(side, side);
    return avatar;
}

void MiniGameToolbox::SetAvatarTex(TextureWidget* avatar, const UserInfoData* player) {
    if (!avatar) return;
    // A player without a face yet is treated like no player and shows the loading icon.
    std::shared_ptr<const Texture> face = player ? player->m_texAvatar : nullptr;
    avatar->SetTexture(face ? face : IconDataManager::instance().LoadingIcon());
}

std::shared_ptr<const Texture> MiniGameToolbox::LoadCutinMask(std::string_view name, std::string_view path) {
    return BaseSceneController::LoadResTex2d(path, name);
}

const Look* MiniGameToolbox::FindShader(BlendMode blend) {
    return FindShader(BLEND_MODE_SHADER_NAME[static_cast<size_t>(blend)]);
}
const Look* MiniGameToolbox::FindShader(std::string_view name) { return FindLook(name); }
std::shared_ptr<Material> MiniGameToolbox::CreateMaterial(BlendMode blend) {
    return Material::Create(BLEND_MODE_SHADER_NAME[static_cast<size_t>(blend)]);
}

int32_t MiniGameToolbox::GetLine(std::string_view str) {
    return static_cast<int32_t>(std::ranges::count(str, '\n')) + 1;
}

float MiniGameToolbox::GetStrLength(std::string_view txt, bool halfCountMode) {
    float longest = 0.0f;
    ForEachLine(txt, [&](std::string_view line) {
        int32_t full = 0, half = 0;
        Util::CalcStringUTF8EmHalfNum(line, full, half);
        // Three full and four half characters make 3 + 4 * 0.5 = 5 in halfCountMode, otherwise 7.
        longest = std::max(
            longest, static_cast<float>(full) + static_cast<float>(half) * (halfCountMode ? 0.5f : 1.0f));
    });
    return longest;
}

}  // namespace game

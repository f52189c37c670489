/*
 * Creates focus lines from a prefab and adapts its particle systems to the camera. On creation
 * each system's scale and pivot are recorded as authored, and size and blank middle are always
 * worked out from these, so that repeated calls don't add up. The other setters pass their value
 * straight to the particle systems or to the object's layer.
 */
#include "game/minigame/framework/effects/ConcentrationLineObject.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/figure/ObjectTemplate.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"

namespace game {

namespace {

constexpr std::string_view RES_DIR_PATH = "Common/Effect/ConcentrationLine/";
constexpr std::string_view RES_FILE_NAME = "PrefabConcentrationLineObject";
constexpr float LINE_FRAMEOUT_PIVOT_SIZE = 1.5f;  // lengths of a line, after which it is out of every picture

}  // namespace

ConcentrationLineObject* ConcentrationLineObject::CreateObject(GameObject* parent, float camSize,
                                                               bool activeFlg) {
    const auto look = BaseSceneController::LoadResPrefab(RES_DIR_PATH, RES_FILE_NAME);
    GameObject* made = look ? look->Instantiate(parent) : nullptr;
    // Without the prefab an empty object takes its place, so the caller still gets a component to
    // work with.
    if (!made) made = Util::CreateGameObject(parent, std::string(RES_FILE_NAME));
    made->SetActive(activeFlg);
    auto* object = made->AddComponent<ConcentrationLineObject>();
    // On an object not yet activated this only stores the size, as nothing is recorded yet;
    // OnCreated applies it later.
    object->SetCamSize(camSize);
    return object;
}

std::vector<ParticleSystem*> ConcentrationLineObject::Lines() const {
    return gameObject().GetComponentsBelow<ParticleSystem>(true);
}

void ConcentrationLineObject::OnCreated() {
    // Must run before anything changes scale or pivot, or the changed values would count as the
    // authored ones.
    for (ParticleSystem* lines : Lines())
        m_authored.push_back({lines, lines->transform().LocalScale(), lines->settings.pivot});
    SetCamSize(sizeCam);
}

void ConcentrationLineObject::SetCamSize(float size) {
    sizeCam = size;
    // At 1000.5, one and a half times the default size, every system gets 1.5 times its authored
    // scale.
    for (const Authored& it : m_authored)
        it.lines->transform().SetLocalScale(it.scale * (size / DEFAULT_CAM_SIZE));
}

void ConcentrationLineObject::SetCenterBlank(float ratio) {
    // Moves the pivot along the line's length: a ratio of 0.5 shifts it by 0.75 lengths, 1 by the
    // full 1.5, and 0 restores the authored one.
    for (const Authored& it : m_authored)
        it.lines->settings.pivot = it.pivot + Vec2{0.0f, ratio * LINE_FRAMEOUT_PIVOT_SIZE};
}

void ConcentrationLineObject::SetSimulationSpeed(float speed) {
    for (ParticleSystem* lines : Lines()) lines->settings.simulationSpeed = speed;
}
void ConcentrationLineObject::SetSortingLayer(std::string_view sortingLayer) {
    for (ParticleSystem* lines : Lines()) lines->SetSortingLayer(sortingLayer);
}
void ConcentrationLineObject::SetSortingOrder(Order sortingOrder) {
    for (ParticleSystem* lines : Lines()) lines->SetSortingOrder(sortingOrder);
}
void ConcentrationLineObject::SetLayer(std::string_view layerName) {
    SetLayer(ConstantsLayerName::Number(layerName));
}
void ConcentrationLineObject::SetLayer(int32_t layer) { Util::SetLayer(&gameObject(), layer); }

}  // namespace game

/*
 * Leads from a component to its class name and from a name to the function that makes such a
 * component. Both directions have to agree on plain class names without a namespace.
 */
#include "engine/figure/ComponentNames.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ClipPlayer.h"
#include "engine/kernel/Phone.h"
#include "engine/physics/FallingBody.h"

namespace engine {
namespace {

// Searched before the phone's own types, so a name listed here hides one of the same name there.
constexpr ComponentType TYPES[] = {
    {"Animator", &MakeComponent<Animator>},
    {"Camera", &MakeComponent<Camera>},
    {"ClipPlayer", &MakeComponent<ClipPlayer>},
    {"FallingBody", &MakeComponent<FallingBody>},
    {"LineRenderer", &MakeComponent<LineRenderer>},
    {"MeshRenderer", &MakeComponent<MeshRenderer>},
    {"ParticleSystem", &MakeComponent<ParticleSystem>},
    {"SortingGroup", &MakeComponent<SortingGroup>},
    {"SpriteMask", &MakeComponent<SpriteMask>},
    {"SpriteRenderer", &MakeComponent<SpriteRenderer>},
    {"TrailRenderer", &MakeComponent<TrailRenderer>},
};

}  // namespace

std::string ClassName(const Component& component) {
    int status = 0;
    // The demangler allocates its result with malloc, hence std::free, which accepts null as well.
    // When it fails the name is empty.
    char* name = abi::__cxa_demangle(typeid(component).name(), nullptr, nullptr, &status);
    std::string text = name ? name : "";
    std::free(name);
    const size_t colon = text.rfind(':');
    return colon == std::string::npos ? text : text.substr(colon + 1);
}

// Returns a pointer to a function without arguments that makes the component; the caller decides
// when to call it.
Component* (*FindComponentClass(std::string_view name))() {
    for (const ComponentType& type : TYPES)
        if (type.name == name) return type.make;
    return Phone::Current().FindComponentType(name);
}

}  // namespace engine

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

template <class T>
Component* Make() {
    return new T;
}

constexpr ComponentType TYPES[] = {
    {"Animator", Make<Animator>},
    {"Camera", Make<Camera>},
    {"ClipPlayer", Make<ClipPlayer>},
    {"FallingBody", &MakeComponent<FallingBody>},
    {"LineRenderer", Make<LineRenderer>},
    {"MeshRenderer", Make<MeshRenderer>},
    {"ParticleSystem", Make<ParticleSystem>},
    {"SortingGroup", Make<SortingGroup>},
    {"SpriteMask", Make<SpriteMask>},
    {"SpriteRenderer", Make<SpriteRenderer>},
    {"TrailRenderer", Make<TrailRenderer>},
};

}  // namespace

std::string ClassName(const Component& component) {
    int status = 0;
    char* name = abi::__cxa_demangle(typeid(component).name(), nullptr, nullptr, &status);
    std::string text = name ? name : "";
    std::free(name);
    const size_t colon = text.rfind(':');
    return colon == std::string::npos ? text : text.substr(colon + 1);
}

Component* (*FindComponentClass(std::string_view name))() {
    for (const ComponentType& type : TYPES)
        if (type.name == name) return type.make;
    return Phone::Current().FindComponentType(name);
}

}  // namespace engine

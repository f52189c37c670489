// Light for meshes whose look is lit. A sun shines along its object's forward direction, a lamp around it.
#pragma once
#include "engine/base/Vector.h"
#include "engine/kernel/Component.h"

namespace engine {

class Light : public Component {
public:
    enum class Kind { SUN, LAMP };
    Kind kind = Kind::SUN;
    Color color;
    float intensity = 1.0f;
    float range = 10.0f;  // of a lamp
    int32_t layers = -1;  // which ones it shines on

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine

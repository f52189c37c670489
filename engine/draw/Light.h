// Light for meshes whose look is lit. A sun shines along its object's forward direction, a lamp around it.
#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/Phone.h"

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

// All lights that are on.
class Lights : public Singleton<Lights> {
public:
    // How much light, and of what colour, a point of a surface gets.
    Color At(int layer, Vec3 point, Vec3 normal) const;
    uint64_t Version() const { return m_version; }  // another one after any of them changed

private:
    friend class Light;
    friend class Drawing;
    void Refresh();  // before each picture

    std::vector<const Light*> m_lights;
    uint64_t m_version = 1;
};

}  // namespace engine

#include "engine/draw/Light.h"

#include "engine/draw/Drawing.h"
#include "engine/kernel/Members.h"

namespace engine {

void Light::OnEnabled() { Drawing::instance().Add(*this); }

void Light::OnDisabled() {
    if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Remove(*this);
}

void Light::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("kind", &Light::kind);
    table.Field("color", &Light::color);
    table.Field("intensity", &Light::intensity);
    table.Field("range", &Light::range);
    table.Field("layers", &Light::layers);
}

}  // namespace engine

#include "engine/draw/SortingGroup.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Members.h"

namespace engine {

SortingGroup::~SortingGroup() = default;

void SortingGroup::OnEnabled() { Drawing::instance().Add(*this); }

void SortingGroup::OnDisabled() {
    if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Remove(*this);
}

int32_t SortingGroup::OrderNumber() const { return ToInt(static_cast<double>(m_sortingOrder)); }

void SortingGroup::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("sortingOrder", &SortingGroup::OrderNumber, &SortingGroup::SetOrderNumber);
    table.Property("sortingLayer", &SortingGroup::SortingLayerName, &SortingGroup::SetSortingLayerName);
}

}  // namespace engine

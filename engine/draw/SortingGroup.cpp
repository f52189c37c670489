/*
 * Lists the group with Drawing while it is enabled and offers its order and layer as members. The
 * grouping itself happens where these are read, as in PassMaker::MaskBit().
 */
#include "engine/draw/SortingGroup.h"

#include "engine/draw/Drawing.h"
#include "engine/kernel/Members.h"

namespace engine {

SortingGroup::~SortingGroup() = default;

void SortingGroup::OnEnabled() { Drawing::instance().Add(*this); }

void SortingGroup::OnDisabled() {
    if (Drawing* drawing = Drawing::instanceOrNull()) drawing->Remove(*this);
}

void SortingGroup::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("sortingOrder", &SortingGroup::SortingOrder, &SortingGroup::SetSortingOrder);
    table.Property("sortingLayer", &SortingGroup::SortingLayer, &SortingGroup::SetSortingLayer);
}

}  // namespace engine

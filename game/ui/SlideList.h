// Lists that take each other's place on a screen: one goes out to the left, the next one comes in from the
// right, and on the way back it is the other way round.
//
//     co_await SlideOut(m_options, false);
//     co_await SlideIn(m_profile, false);
#pragma once
#include "engine/kernel/Routine.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

constexpr float SLIDE_LIST_TIME = 0.3f;

Routine SlideIn(Ref<BaseScrollOnlyViewer> list, bool back);
Routine SlideOut(Ref<BaseScrollOnlyViewer> list, bool back, float time = SLIDE_LIST_TIME);

}  // namespace game

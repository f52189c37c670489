// The same, and those of the engine that most of the game includes anyway.
#pragma once
#include "cmake/Precompiled.h"
#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Sprite.h"
#include "engine/kernel/Phone.h"
#include "engine/text/TextLayout.h"
#include "engine/widget/UIBasicSprite.h"

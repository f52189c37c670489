#include "game/core/UtilZuzubell.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Texture.h"
#include "game/core/Constants.h"

namespace game {

int32_t UtilZuzubell::CalcZodadoPt(int32_t totalScore) {
    float scaled = static_cast<float>(totalScore) * 99.0f / 6000.0f;
    return 99 - RoundToInt(static_cast<double>(scaled));
}

std::shared_ptr<Texture> UtilZuzubell::CreateNewAvatarTextur() {
    return Texture::Create(Constants::AVATAR_ICON_SIZE, Constants::AVATAR_ICON_SIZE);
}

}  // namespace game

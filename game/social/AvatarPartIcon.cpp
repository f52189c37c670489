/*
 * Looks up one part of an avatar set, fits its picture into a share of the square, and places and
 * mirrors it by the set's table. Place and scale are set outright, so a caller that shifts or
 * shrinks the picture has to do it afterwards.
 */
#include "game/social/AvatarPartIcon.h"

#include "game/core/Assets.h"

namespace game {
namespace {

constexpr float PLACES_EDGE = 110.0f;  // of the square that the table's places are meant for

}  // namespace

void ShowAvatarPartIcon(CommonSprite& sprite, const ServerAvatarMstData::AvatarSetData& set, int32_t index,
                        int32_t edge, float scale) {
    const auto* place = set.GetPartsInfo(index);
    const auto part = place ? ServerAvatarMstData::instance().GetAvatarPartsData(place->m_partsId) : nullptr;
    sprite.gameObject().SetActive(part != nullptr);
    if (!part) return;

    const std::string atlas = ServerAvatarMstData::GetAtlasNameGenre(set.m_genre, part->m_atlasNo);
    sprite.SetImage(Assets::LoadResAtlas(atlas), part->m_imgFileName);
    sprite.MakePixelPerfect();
    const int32_t width = sprite.width(), height = sprite.height();
    const bool isNone = part->m_imgFileName == ServerAvatarMstData::SP_NAME_NONE;
    // With an edge of 110 and two parts the share is 55: a picture of 200 by 100 becomes 55 by 100
    // * 110 / 200 / 2 = 27. The picture for none isn't divided and may fill the square.
    const int32_t count = isNone ? 1 : static_cast<int32_t>(set.m_partsInfos.size());
    const int32_t share = edge / count;
    if (width > height) {
        if (width * count > edge) sprite.SetImageSize(share, height * edge / width / count);
    } else if (height * count > edge) {
        sprite.SetImageSize(width * edge / height / count, share);
    }
    if (scale == 0.0f) scale = static_cast<float>(edge) / PLACES_EDGE;
    sprite.transform().SetLocalPosition({place->m_iconPos.x * scale, place->m_iconPos.y * scale});
    sprite.transform().SetLocalScale({place->m_revers ? -1.0f : 1.0f, 1.0f, 1.0f});
}

}  // namespace game

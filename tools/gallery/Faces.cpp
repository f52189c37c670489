/*
 * Dresses a face in avatar parts drawn by chance and can take its picture. DressFace goes through
 * the genres in the master's order, lets Share decide whether each one appears, and stacks the
 * parts by rising depth. MakePortrait builds such a face off to the side with a camera of its own
 * and returns the camera's target at once, before anything is drawn into it.
 */
#include "tools/gallery/Faces.h"

#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/ui/CommonSprite.h"

using namespace game;

namespace gallery {
namespace {

using Genre = ServerAvatarMstData::PARTS_GENRE;

// How many faces in a hundred wear something of the genre.
int32_t Share(Genre genre) {
    switch (genre) {
        case Genre::FACE:
        case Genre::EYE:
        case Genre::MOUTH: return 100;
        case Genre::EYE_BROW:
        case Genre::NOSE:
        case Genre::BANGS: return 80;
        case Genre::MASK: return 8;
        default: return 20;
    }
}

}  // namespace

void DressFace(GameObject* face, Order depth) {
    auto& master = ServerAvatarMstData::instance();
    Random& random = Chance();
    for (const Genre genre : master.GetOrderAscGenre()) {
        const auto sets = master.GetAvatarSetDataList(genre);
        // Index 0 is never drawn below, so a genre needs two sets to take part.
        if (random.Int(0, 100) >= Share(genre) || sets.size() < 2) continue;
        const auto& set = *sets[static_cast<std::size_t>(random.Int(1, static_cast<int32_t>(sets.size())))];
        for (const auto& place : set.m_partsInfos) {
            const auto part = master.GetAvatarPartsData(place.m_partsId);
            CommonSprite* sprite =
                CommonSprite::Create(*face, ServerAvatarMstData::GetAtlasNameGenre(genre, part->m_atlasNo),
                                     part->m_imgFileName, place.m_avatarPos + place.m_avatarOffsetPos);
            sprite->transform().SetLocalScale({place.m_revers ? -1.0f : 1.0f, 1.0f, 1.0f});
            sprite->SetDepth(depth++);
        }
    }
}

std::shared_ptr<const Texture> MakePortrait(GameObject* panel, int32_t index) {
    constexpr uint32_t LAYERS = 1u << ConstantsLayerName::L_WEBCAM_ID;
    GameObject* face = &Util::CreateObject<UIPanel>(panel, "Face")->gameObject();
    // All portraits share one layer, so distance keeps them apart: index 2 stands at x = 3200.
    face->transform().SetLocalPosition({2000.0f + 600.0f * static_cast<float>(index), 0.0f});
    DressFace(face, index * 100);
    // Comes after DressFace, since the parts must exist to be moved to the layer.
    Util::SetLayer(face, ConstantsLayerName::L_WEBCAM_ID);
    auto* camera = Util::CreateObject<Camera>(face, "Camera");
    camera->SetOrthographic(512.0f / static_cast<float>(ViewArea::ViewHeight()));
    camera->SetPlanes(-10.0f, 10.0f);
    camera->SetClear(Camera::Clear::COLOR, Color{0, 0, 0, 0});
    camera->SetLayers(LAYERS);
    camera->SetDepth(-10.0f);  // before whoever shows the picture
    const auto picture = Texture::CreateTarget(256, 256);
    camera->SetTarget(picture);
    // The camera hangs below the face and goes off with it, while the texture keeps the picture.
    camera->onDrawn += Bind(camera, [face] { face->SetActive(false); });  // once is enough
    return picture;
}

}  // namespace gallery

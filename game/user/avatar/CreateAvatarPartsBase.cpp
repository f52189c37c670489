/*
 * Shows one part of the avatar and keeps its picture within the area its genre allows. Init makes
 * the sprites, the hit box and the touch listener, then SelectSetIndex looks up the set, and
 * SetPartsData takes from it the picture, the mirroring, the area and the place. A drag is turned
 * from screen pixels into design pixels and goes through Dragged, which limits it by a rectangle,
 * an oval or a mask. The face uses the same path but switches off touches and dragging.
 */
#include "game/user/avatar/CreateAvatarPartsBase.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Log.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"

namespace game {
namespace {

using RangeType = ServerAvatarMstData::PART_MOVE_RANGE_TYPE;

constexpr int32_t FACE_SIZE = 512;
// Small against a pixel of the mask, so that the walk doesn't leap over a thin border. A drag of
// 50 pixels costs up to some 500 looks at the mask.
constexpr float WALK_STEP = 0.1f;

std::string_view PictureOf(RangeType type) {
    switch (type) {
        case RangeType::CIRCLE: return "circle";
        case RangeType::FACE: return "face_move_area";
        default: return "common_solid";
    }
}

int32_t Rounded(float value) { return static_cast<int32_t>(std::nearbyint(value)); }  // halves to even

}  // namespace

// The object isn't usable yet: Init makes the sprites and the hit box that nearly all other
// methods write to.
CreateAvatarPartsBase* CreateAvatarPartsBase::CreateObject(Genre genre, GameObject* parent) {
    CreateAvatarPartsBase* parts =
        genre == Genre::FACE ? Util::CreateObject<CreateAvatarPartsFace>(parent, "CreateAvatarPartsFace")
                             : Util::CreateObject<CreateAvatarPartsBase>(
                                   parent, "CreateAvatarParts" + std::string(EnumName(genre)));
    parts->m_genre = genre;
    return parts;
}

void CreateAvatarPartsBase::Init(Genre genre, int32_t genreIndex, int32_t setIndex, int32_t setPartsIndex,
                                 std::shared_ptr<const Texture> tex2dHitcheckFace,
                                 Action<Genre, int32_t> onClickAction) {
    m_genre = genre;
    m_genreIndex = genreIndex;
    m_setPartsIndex = setPartsIndex;
    m_genreData = ServerAvatarMstData::instance().GetAvatarGenreData(genre);
    m_tex2dHitcheckFace = std::move(tex2dHitcheckFace);
    m_onClickAction = std::move(onClickAction);

    m_spParts = CommonSprite::Create(
        gameObject(), Assets::LoadResAtlas(ServerAvatarMstData::GetAtlasNameGenre(genre, 1)), "");
    m_spMoveRange = CommonSprite::Create(gameObject(), "AtlasCreateAvatar", "");
    m_spMoveRange->SetColor(COLOR_MOVE_RANGE);
    m_collider = m_spParts->gameObject().AddComponent<HitBox>();
    TouchListener* listener = TouchListener::Get(m_spParts->gameObject());
    listener->onSelect = Bind(this, &CreateAvatarPartsBase::OnSpSelect);
    listener->onDrag = Bind(this, &CreateAvatarPartsBase::OnSpDrag);
    // Comes last, because it fills the sprites and the box made above. The call is virtual down to
    // SetSpName, so a face gets its own size already here.
    SelectSetIndex(setIndex, true);
}

void CreateAvatarPartsBase::SelectSetIndex(int32_t setIndex, bool withDefaultPos) {
    auto set = ServerAvatarMstData::instance().GetAvatarSetData(m_genre, setIndex);
    // An unknown index leaves everything as it was: the part keeps its former set, picture and
    // place.
    if (!set) {
        LogInfo("Error SelectSetIndex genre:" + std::string(EnumName(m_genre)) +
                " setIndex:" + std::to_string(setIndex));
        return;
    }
    m_setIndex = setIndex;
    // Has to be asked before SetPartsData renews m_partsInfo. If the old set had nothing for this
    // slot, there is no place worth keeping, and the part goes to its default even when
    // withDefaultPos is false.
    const bool wasShown = m_partsInfo != nullptr;
    m_setData = std::move(set);
    SetPartsData(withDefaultPos || !wasShown);
}

void CreateAvatarPartsBase::SetPartsData(bool withDefaultPos) {
    m_partsInfo = m_setData->GetPartsInfo(m_setPartsIndex);
    const auto part =
        m_partsInfo ? ServerAvatarMstData::instance().GetAvatarPartsData(m_partsInfo->m_partsId) : nullptr;
    // The set has no part for this slot, or the part's id is unknown: picture and area are
    // emptied.
    if (!part) {
        SetSpName(ServerAvatarMstData::SP_NAME_NONE, nullptr);
        m_spMoveRange->SetImage("");
        // Called by the class's name because the face's override does nothing; so the box goes off
        // for a face as well.
        CreateAvatarPartsBase::SetHitEnabled(false);
        return;
    }
    SetSpName(part->m_imgFileName,
              Assets::LoadResAtlas(ServerAvatarMstData::GetAtlasNameGenre(m_genre, part->m_atlasNo)));
    // A negative width mirrors the picture. The area is a sprite of its own and isn't mirrored.
    m_spParts->transform().SetLocalScale({m_partsInfo->m_revers ? -1.0f : 1.0f, 1.0f, 1.0f});
    // The part exists but stands for "nothing". It gets no area, and SetSpName has already shrunk
    // its box to zero, so enabling the box below does no harm.
    if (part->m_imgFileName == ServerAvatarMstData::SP_NAME_NONE) {
        m_spMoveRange->SetImage("");
    } else {
        SetMoveRange();
    }
    if (withDefaultPos) SetDefaultPos();
    SetHitEnabled(true);
}

void CreateAvatarPartsBase::SetMoveRange() {
    // Without genre data the area is a rectangle of size zero.
    const RangeType type = m_genreData ? m_genreData->m_moveRangeType : RangeType::SQUARE;
    m_spMoveRange->SetImage(PictureOf(type));
    m_spMoveRange->SetSpriteType(type == RangeType::SQUARE ? UIBasicSprite::Type::SLICED
                                                           : UIBasicSprite::Type::SIMPLE);
    m_spMoveRange->SetImageSize(m_genreData ? m_genreData->m_rangeWidth : 0,
                                m_genreData ? m_genreData->m_rangeHeight : 0);
}

void CreateAvatarPartsBase::SetDefaultPos() {
    if (!m_partsInfo) return transform().SetLocalPosition({});
    const Vec3 place = GetCenterPos();
    transform().SetLocalPosition(place);
    const bool isInFace = m_genreData && m_genreData->m_moveRangeType == RangeType::FACE;
    // The area of a FACE part is drawn around the middle of the avatar, not around the part. With
    // the part at (60, -40) the area gets (-60, 40), and the two cancel out.
    m_spMoveRange->transform().SetLocalPosition(isInFace ? place * -1.0f : Vec3());
    SetPartsSpPos({m_partsInfo->m_avatarOffsetPos.x, m_partsInfo->m_avatarOffsetPos.y});
}

Vec3 CreateAvatarPartsBase::GetCenterPos() const {
    return m_partsInfo ? Vec3{m_partsInfo->m_avatarPos.x, m_partsInfo->m_avatarPos.y} : Vec3();
}

void CreateAvatarPartsBase::SetSpName(std::string_view spName, std::shared_ptr<const Atlas> atlas) {
    if (spName == ServerAvatarMstData::SP_NAME_NONE) {
        m_spParts->SetImage("");
        m_collider->SetSize({});
        return;
    }
    // Without an atlas the sprite keeps the one it has.
    if (atlas) m_spParts->SetAtlas(std::move(atlas));
    m_spParts->SetImage(spName);
    // The box is larger than the picture, for the finger's sake: a side of 60 gives 80 and is
    // raised to 100, a side of 150 gives 170.
    const auto side = [](int32_t length) {
        return static_cast<float>(std::max(length + HIT_ADJUST_SIZE, HIT_MINIMUM_SIZE));
    };
    m_collider->SetSize({side(m_spParts->width()), side(m_spParts->height())});
}

Order CreateAvatarPartsBase::SetDepth(Order depth) {
    m_depthBase = depth;
    return SetDepths(depth, m_spMoveRange, m_spParts);
}

void CreateAvatarPartsBase::SetEditActive(bool activeFlg, Order activeDepth) {
    m_spMoveRange->gameObject().SetActive(activeFlg);
    if (activeFlg) {
        // The area takes activeDepth and the picture the next one. m_depthBase stays untouched, so
        // the end of editing can put both back.
        m_spParts->SetDepth(m_spMoveRange->SetDepth(activeDepth));
    } else {
        SetDepth(m_depthBase);
    }
}

void CreateAvatarPartsBase::ShowMoveRange(bool showFlg) {
    m_spMoveRange->SetAlpha(showFlg ? MOVE_RANGE_ACTIVE_ALPHA : 0.0f);
}

void CreateAvatarPartsBase::SetHitEnabled(bool enabled) { m_collider->SetEnabled(enabled); }

// --- Touches ---

void CreateAvatarPartsBase::OnSpSelect(GameObject* go, bool state) {
    // Reacts when the part is selected, not when it is left.
    if (state) m_onClickAction(m_genre, m_genreIndex);
}

void CreateAvatarPartsBase::OnSpDrag(GameObject* go, Vec2 delta) {
    const Screen& screen = Phone::Current().GetScreen();
    // The delta counts screen pixels, positions count design pixels: with a view 640 wide on a
    // screen of 1280, a drag of 10 moves the part by 5. The lower bound of 1 prevents a division
    // by zero.
    const Vec3 way{
        delta.x * static_cast<float>(ViewArea::ViewWidth()) / static_cast<float>(std::max(screen.width, 1)),
        delta.y * static_cast<float>(ViewArea::ViewHeight()) /
            static_cast<float>(std::max(screen.height, 1))};
    SetPartsSpPos(Dragged(PartsSpPos(), way));
    onMoved();
}

Vec3 CreateAvatarPartsBase::Dragged(Vec3 from, Vec3 delta) const {
    if (!m_genreData) return from;
    const Vec3 to = from + delta;
    const int32_t width = m_genreData->m_rangeWidth, height = m_genreData->m_rangeHeight;
    const float halfWidth = static_cast<float>(width) * 0.5f, halfHeight = static_cast<float>(height) * 0.5f;
    switch (m_genreData->m_moveRangeType) {
        case RangeType::SQUARE:
            // A width of 200 allows -100 to 100, so from 90 a drag of 30 ends at 100. The surplus
            // is forgotten: the next drag starts from 100.
            return {std::clamp(to.x, -halfWidth, halfWidth), std::clamp(to.y, -halfHeight, halfHeight), to.z};
        case RangeType::CIRCLE: {
            if (Util::CheckCollisionOvalAndPoint(static_cast<float>(width / 2),
                                                 static_cast<float>(height / 2), to.x, to.y))
                return to;
            // Outside the oval, the angle picks a point on its rim. For 200 by 100, (80, 80) has
            // 45 degrees and leads to about (70.7, 35.4).
            const float angle = std::atan2(to.y, to.x);
            return {std::cos(angle) * halfWidth, std::sin(angle) * halfHeight, to.z};
        }
        // If the target is white, the part goes there at once, even across black. Otherwise it
        // walks towards the target.
        case RangeType::FACE: return HitCheckFace(to) ? to : AdjustHitFacePos(from, delta);
    }
    return to;
}

bool CreateAvatarPartsBase::IsWhite(int32_t x, int32_t y) const {
    return m_tex2dHitcheckFace && m_tex2dHitcheckFace->GetPixel(x, y) == Rgba(255, 255, 255, 255);
}

bool CreateAvatarPartsBase::HitCheckFace(Vec3 pos) const {
    // Position zero is the middle of the mask: in a mask 512 wide, x = -56 looks at column 200.
    return m_tex2dHitcheckFace &&
           IsWhite(Rounded(pos.x + static_cast<float>(m_tex2dHitcheckFace->Width() / 2)),
                   Rounded(pos.y + static_cast<float>(m_tex2dHitcheckFace->Height() / 2)));
}

// As far as the mask goes.
Vec3 CreateAvatarPartsBase::AdjustHitFacePos(Vec3 pos, Vec3 delta) const {
    const float length = std::hypot(delta.x, delta.y);
    // A drag of no length has no direction, and the division below would fail.
    if (!m_tex2dHitcheckFace || length <= 0.0f) return pos;
    const Vec3 way{delta.x / length, delta.y / length};
    const int32_t x = Rounded(pos.x + static_cast<float>(m_tex2dHitcheckFace->Width() / 2));
    const int32_t y = Rounded(pos.y + static_cast<float>(m_tex2dHitcheckFace->Height() / 2));
    float gone = 0.0f;
    while (gone < length && IsWhite(x + Rounded(way.x * gone), y + Rounded(way.y * gone))) gone += WALK_STEP;
    // The distance up to the first step that isn't white: with four white pixels ahead, a drag of
    // 10 gets about 4.5 far. If the start itself isn't white, the distance is 0 and the part
    // stays.
    return pos + way * gone;
}

// --- The face ---

void CreateAvatarPartsFace::Init(Genre genre, int32_t genreIndex, int32_t setIndex, int32_t setPartsIndex,
                                 std::shared_ptr<const Texture> tex2dHitcheckFace,
                                 Action<Genre, int32_t> onClickAction) {
    // The face needs no click action, since its box is switched off below.
    CreateAvatarPartsBase::Init(genre, genreIndex, setIndex, setPartsIndex, std::move(tex2dHitcheckFace), {});
    m_spMoveRange->gameObject().SetActive(false);
    // Stays off: choosing another set calls SetHitEnabled(true), which the face overrides with
    // nothing.
    m_collider->SetEnabled(false);
}

void CreateAvatarPartsFace::SetSpName(std::string_view spName, std::shared_ptr<const Atlas> atlas) {
    CreateAvatarPartsBase::SetSpName(spName, std::move(atlas));
    // After the base class has set the picture, so that each face fills the same square whatever
    // its picture's own size.
    m_spParts->SetImageSize(FACE_SIZE, FACE_SIZE);
}

}  // namespace game

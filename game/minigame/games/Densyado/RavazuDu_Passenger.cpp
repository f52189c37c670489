/*
 * Builds a passenger who gets off the train and keeps him looking right while a clip plays.
 * Create() picks his look and his clip by how the run ended and leaves him waiting for Play().
 * From then on OnLateFrame() derives his drawing order and the place of his shadow from where he
 * is, and changes his pictures at a pace of their own.
 */
#include "game/minigame/games/Densyado/RavazuDu_Passenger.h"

#include "engine/base/Numbers.h"
#include "engine/figure/ClipPlayer.h"
#include "engine/kernel/Resources.h"
#include "game/core/Chance.h"
#include "game/core/ConstantTable.h"
#include "game/minigame/games/Densyado/Pictures.h"

namespace game::densyado {
namespace {

using ANIME_TYPE = RavazuDu_Passenger::ANIME_TYPE;
using CHAR_TYPE = RavazuDu_Passenger::CHAR_TYPE;

constexpr ConstantTable<ANIME_TYPE, std::string_view, 4> CLIPS{{{
    {ANIME_TYPE::PERFECT, "RavazuDu/Passenger_Perfect"},
    {ANIME_TYPE::SUCCESS, "RavazuDu/Passenger_Success"},
    {ANIME_TYPE::MISS, "RavazuDu/Passenger_Miss"},
    {ANIME_TYPE::OVER, "RavazuDu/Passenger_Over"},
}}};

struct Look {
    std::string_view pictures;  // followed by the number
    int count;
};
constexpr ConstantTable<CHAR_TYPE, Look, 4> LOOKS{{{
    {CHAR_TYPE::DASH, {"officeworker_man_01_", 3}},
    {CHAR_TYPE::MEN, {"officeworker_man_02_", 3}},
    {CHAR_TYPE::WOMEN, {"officeworker_woman_01_", 3}},
    {CHAR_TYPE::AFRO, {"officeworker_explosion_man_0", 1}},
}}};

constexpr float QUEUE_THRESHOLD = 0.1f;         // so far nearer, he is drawn over those behind him
constexpr Vec3 TO_PLATFORM{0.0f, 90.0f, 0.0f};  // as the train sees it

// SUCCESS and MISS share DASH and differ only in their clips.
CHAR_TYPE WhoLeaves(ANIME_TYPE type) {
    if (type == ANIME_TYPE::PERFECT) return Chance().Bool() ? CHAR_TYPE::MEN : CHAR_TYPE::WOMEN;
    return type == ANIME_TYPE::OVER ? CHAR_TYPE::AFRO : CHAR_TYPE::DASH;
}

}  // namespace

RavazuDu_Passenger* RavazuDu_Passenger::Create(GameObject& train, Vec3 place, ANIME_TYPE type) {
    // The default look has no pictures, and front() below needs one, so every type that can leave
    // must have its row.
    const Look look = LOOKS.Get(WhoLeaves(type), {});
    std::vector<std::shared_ptr<const Sprite>> pictures;
    for (int i = 1; i <= look.count; ++i)
        pictures.push_back(FindSprite(TRAIN_ATLAS, std::string(look.pictures) + std::to_string(i)));
    // Makes him HEIGHT tall whatever the size of his picture. `place` is where his feet are, so
    // the picture's middle goes up by half of that.
    const float pixel = HEIGHT / pictures.front()->size.y;

    SpriteRenderer* picture = Stand(train, "Passenger", pictures.front(), place + Vec3(0.0f, HEIGHT * 0.5f),
                                    TO_PLATFORM, Orders::PASSENGER, pixel);
    auto* passenger = picture->gameObject().AddComponent<RavazuDu_Passenger>();
    passenger->m_picture = picture;
    passenger->m_pictures = std::move(pictures);
    passenger->_defaultQueue = picture->OwnMaterial().Queue();
    passenger->m_start = picture->transform().LocalPosition();
    // The parent's scale applies to the shadow's offset too, so it is divided out: under a picture
    // 200 high it is -100.
    passenger->_obj_Shadow =
        Stand(picture->gameObject(), "Shadow", FindSprite(TRAIN_ATLAS, "passenger_shadow"),
              {0.0f, -HEIGHT * 0.5f / pixel}, {90.0f, 0.0f, 0.0f}, Orders::SHADOW, 1.0f);
    // Taken once, at his starting place, and kept while he moves.
    passenger->m_ground = passenger->_obj_Shadow->transform().Position().y + 0.01f;

    passenger->_anime = picture->gameObject().AddComponent<ClipPlayer>();
    passenger->_anime->Add(Resources::Load<AnimationClip>(CLIPS.Get(type, {})));
    return passenger;
}

void RavazuDu_Passenger::Play() { _anime->Play(); }
bool RavazuDu_Passenger::IsPlaying() const { return _anime && _anime->IsPlaying(); }

void RavazuDu_Passenger::OnLateFrame() {
    // Not yet started counts as finished: with autoDestroy set, he has to be playing before the
    // next late frame.
    if (autoDestroy && !IsPlaying()) return gameObject().Destroy();
    // Counted from _defaultQueue each time, so nothing adds up: 0.3 less in x than at the start is
    // three places later in the queue.
    const float nearer = (m_start.x - transform().LocalPosition().x) / QUEUE_THRESHOLD;
    m_picture->OwnMaterial().SetQueue(_defaultQueue + RoundToInt(static_cast<double>(nearer)));
    if (Time::Game() - _animation_BeforeTime > 1.0 / static_cast<double>(FRAME_RATE)) {
        _animation_BeforeTime = Time::Game();
        m_picture->SetSprite(m_pictures[_animation_Count]);
        _animation_Count = (_animation_Count + 1) % m_pictures.size();
    }
    const Vec3 place = transform().Position();
    // As his child the shadow would rise with him, so it is put back on the ground below him.
    _obj_Shadow->transform().SetPosition({place.x, m_ground, place.z});
}

}  // namespace game::densyado

/*
 * Builds a house from sprites, gives its movable parts physics pieces, and plays what happens when
 * a roof is brought. Reset freezes the parts and fits them to the height of the model pillar.
 * After that the roof is drawn aside by a tween, then physics has it: Swing lets it pass to and
 * fro and catches it for DropRoof, while SwingLow sends it into the pillars after DrawAside(true).
 * ReleasePendulum and HoldPendulum are the handover between tween and physics. The hits of all
 * pieces come out through the one onHit.
 */
#include "game/minigame/games/ZazavuzOredu/House.h"

#include <cmath>

#include "engine/kernel/Time.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxShape.h"
#include "game/core/Util.h"

namespace game::zazavuzoredu {
namespace {

constexpr float HANG_LENGTH = 870.0f;  // from the hook to the roof
constexpr float ROOF_GAP = 65.0f;      // between the hanging roof and the pillars
// More than ROOF_GAP, so the roof's foot ends up 115 below the tops of the pillars: 65 - 180.
constexpr float LOW_BY = 180.0f;       // so much lower it hits them
constexpr float START_ANGLE = 100.0f;  // drawn aside
constexpr Vec2 ROOF_SIZE{740, 170};
constexpr float CHAIN_X = 190.0f;

struct Thing {
    std::string_view picture;
    Vec3 pos;  // its foot, from the floor's middle
    SeType se;
};
constexpr Thing ROOM_THINGS[] = {
    {"table", {108, 0}, SeType::ACHIRA_FAILED},
    {"tv", {108, 84}, SeType::ACHIRA_FAILED},
    {"touryou", {-84, 0}, SeType::SAMURAI_VO01},
    {"helmet", {-84, 172}, SeType::ACHIRA_FAILED},
};
// These are put into the roof, so their places count from the middle of its foot. The third box
// lies on the first two.
constexpr Thing LOAD[] = {
    {"box", {-190, 168}, SeType::ACHIRA_FAILED},
    {"box", {-90, 168}, SeType::ACHIRA_FAILED},
    {"box", {-140, 252}, SeType::ACHIRA_FAILED},
    {"roof_man", {120, 168}, SeType::ACHIRA_FAILED},
};

// The index ties a name to its place in FAMILY_PLACES and its sprite in m_family, so the lists
// must keep the same length and order. The names are also the start of the picture names,
// completed by _1 and _2 for the two steps of the walk.
constexpr std::string_view FAMILY_NAMES[] = {"womanA", "boyC", "gentlemanD", "womanE", "boyF"};
// They line up before the house, with a gap for the foreman.
constexpr float FAMILY_PLACES[] = {-315, -195, 110, 300, 455};
constexpr float FAMILY_Y = -100, FAMILY_FROM = 760, FAMILY_SCALE = 1.4f;
constexpr float SAMURAI_FROM = 900, SAMURAI_X = 250, SAMURAI_SCALE = 1.5f;
constexpr Vec3 SAMURAI_HEAD{-104, 92}, FOREHEAD{-190, 6}, KNEES{150, 6}, HEAD_UP{0, 0, 22},
    HEAD_DOWN{0, 0, 64};
constexpr float FAMILY_PAUSE = 0.45f, FAMILY_SPEED = 460;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

House* House::Create(GameObject& field) {
    auto* house = Util::CreateObject<House>(&field, "House");
    house->Build();
    return house;
}

Piece* House::Add(GameObject& object, Vec2 size, SeType se, float mass, Vec2 center) {
    Piece* piece = Piece::Make(object, size, center, se, mass);
    // Passed on, so that a listener needs to know only the house and not its many pieces.
    piece->onHit += Bind(this, [this](Vec3 place, float speed, SeType type) { onHit(place, speed, type); });
    return piece;
}

void House::Build() {
    GameObject& house = gameObject();
    m_floor = Util::CreateGameObject(&house, "Sill");
    m_floor->transform().SetLocalPosition({0, FLOOR_Y});
    Put(*m_floor, "Sill", "sill", {60, 0}, Depths::WALL + 2, Pivot::TOP);
    BoxShape* floor = m_floor->AddComponent<BoxShape>();
    floor->size = {620, 70, 1};
    // The box is 70 high, so its top lies at the floor's 0, where things stand.
    floor->center = {0, -35};
    BoxShape* ground = house.AddComponent<BoxShape>();
    ground->size = {8000, 60, 1};
    // The top of the ground is at FLOOR_Y - 70, level with the underside of the floor's box. It's
    // far wider than the house, to catch what is thrown off the floor.
    ground->center = {0, FLOOR_Y - 100};

    m_wallPaper = PutTiled(*m_floor, "WallPaper", "wallpaper", {430, 100}, {}, Depths::WALL, Pivot::BOTTOM);
    BuildRoom();
    for (float side : {-1.0f, 1.0f}) {
        CommonSprite* pillar = Put(*m_floor, side < 0.0f ? "PillarL" : "PillarR", "pillar",
                                   {side * PILLAR_X, 0}, Depths::PILLARS, Pivot::BOTTOM);
        pillar->SetSpriteType(UIBasicSprite::Type::SLICED);
        (side < 0.0f ? m_pillarL : m_pillarR) = pillar;
        // The pillars go into the same list as the furniture, so they are held, made solid and let
        // loose together with it. The height of 100 is only a start; Reset sets the real one.
        m_room.push_back(Add(pillar->gameObject(), {PILLAR_WIDTH, 100}, SeType::SAMURAI_PUT_FLOOR, 4.0f));
    }
    BuildRoof();

    GameObject* guide = Util::CreateGameObject(&house, "Guide");
    m_guideArrow = guide;
    m_guide = Put(*guide, "Arrow", "guide_arrow", {}, Depths::WORDS, Pivot::BOTTOM);
    m_guide->SetSpriteType(UIBasicSprite::Type::SLICED);
    guide->SetActive(false);

    m_balloon = Put(house, "Balloon", "balloon", {}, Depths::WORDS);
    m_words = CommonLabel::Create(m_balloon->gameObject(),
                                  CommonLabel::Look{38, 380, 160}.Heavy().Spaced(8).At(Vec3(0, 16)));
    m_words->SetDepth(Depths::WORDS + 1);
    // The balloon is a piece too, because ReleasePendulum lets it be knocked about.
    m_balloonPiece = Add(m_balloon->gameObject(), {380, 170}, SeType::NONE, 0.3f, {0, 16});
}

void House::BuildRoom() {
    for (const Thing& thing : ROOM_THINGS) {
        CommonSprite* sprite =
            Put(*m_floor, std::string(thing.picture), thing.picture, thing.pos, Depths::ROOM, Pivot::BOTTOM);
        const Vec2 size{static_cast<float>(sprite->width()), static_cast<float>(sprite->height())};
        // The sprite's origin is at its foot, so the box has to be moved up by half the height to
        // cover the picture.
        m_room.push_back(Add(sprite->gameObject(), size * 0.9f, thing.se, 1.0f, {0, size.y * 0.5f}));
        if (thing.picture == "touryou") m_foreman = sprite;
    }
    m_lamp = Put(*m_floor, "Lamp", "ceiling_lamp_1", {}, Depths::ROOM - 1, Pivot::TOP);
    for (std::string_view name : FAMILY_NAMES) {
        CommonSprite* sprite = Put(*m_floor, std::string(name), std::string(name) + "_1",
                                   {FAMILY_FROM, FAMILY_Y}, Depths::KEPT_PILLAR + 1, Pivot::BOTTOM);
        sprite->transform().SetLocalScale(Scale(FAMILY_SCALE));
        sprite->gameObject().SetActive(false);
        m_family.push_back(sprite);
    }
    m_samurai = Put(*m_floor, "Samurai", "samurai_sorry", {SAMURAI_FROM, FAMILY_Y}, Depths::KEPT_PILLAR + 1,
                    Pivot::BOTTOM);
    m_samurai->transform().SetLocalScale(Scale(SAMURAI_SCALE));
    // The head is an object of its own, so that Apologise can turn it without the body.
    m_samuraiHead = PutHead(m_samurai->gameObject(), SAMURAI_HEAD, Depths::KEPT_PILLAR + 2);
    m_samuraiHead->transform().SetLocalAngles(HEAD_UP);
    m_samurai->gameObject().SetActive(false);
}

// It hangs from a hook far above, turns round it, and carries its load.
void House::BuildRoof() {
    // The root's origin is the hook, the point all turns round, so everything hanging from it has
    // a negative y. The roof has two pieces in the same place: m_swing belongs to the pendulum and
    // does the hitting while it swings, m_roof to the roof alone, for when it falls off.
    m_pendulum = Util::CreateGameObject(&gameObject(), "PendulumRoot");
    m_hinge = gameObject().AddComponent<Hinge>();
    m_hinge->SetEnabled(false);
    m_swing =
        Add(*m_pendulum, ROOF_SIZE, SeType::SAMURAI_PUT_FLOOR, 20.0f, {0, -HANG_LENGTH + ROOF_SIZE.y * 0.5f});
    // Without drag the swing isn't slowed down by itself, and Swing can count on it coming back
    // through the middle.
    m_swing->body().spinDrag = m_swing->body().drag = 0.0f;
    m_hook = Put(*m_pendulum, "Hook", "hook", {0, -HANG_LENGTH + 320.0f}, Depths::ROOF - 1);
    for (float side : {-1.0f, 1.0f})
        m_chains[side < 0.0f ? 0 : 1] =
            PutTiled(*m_pendulum, side < 0.0f ? "ChainL" : "ChainR", "chain", {26, 1800},
                     {side * CHAIN_X, -HANG_LENGTH + 100.0f}, Depths::ROOF - 2, Pivot::BOTTOM);

    CommonSprite* roof =
        Put(*m_pendulum, "RoofRoot", "roof", {0, -HANG_LENGTH}, Depths::ROOF + 10, Pivot::BOTTOM);
    m_roofRoot = &roof->gameObject();
    m_roof = Add(*m_roofRoot, ROOF_SIZE, SeType::SAMURAI_PUT_FLOOR, 12.0f, {0, ROOF_SIZE.y * 0.5f});
    for (const Thing& thing : LOAD) {
        CommonSprite* sprite = Put(*m_roofRoot, std::string(thing.picture), thing.picture, thing.pos,
                                   Depths::ROOF, Pivot::BOTTOM);
        const Vec2 size{static_cast<float>(sprite->width()), static_cast<float>(sprite->height())};
        m_load.push_back(Add(sprite->gameObject(), size * 0.9f, thing.se, 1.0f, {0, size.y * 0.5f}));
    }
}

void House::Reset(float targetRatio) {
    // This also ends the apology, which would go on for ever.
    StopRoutines();
    HoldPendulum();
    m_roof->Hold();
    m_roof->SetSolid(false);
    m_balloonPiece->Hold();
    m_balloonPiece->SetSolid(false);
    for (const auto* pieces : {&m_load, &m_room})
        for (const Ref<Piece>& piece : *pieces) {
            piece->Hold();
            piece->SetSolid(false);
        }
    const float height = targetRatio * PILLAR_MAXSIZE;
    m_pillarL->SetImageSize({PILLAR_WIDTH, height});
    m_pillarR->SetImageSize({PILLAR_WIDTH, height});
    // The box is 1 shorter than the picture and has the same middle, which leaves 0.5 free at the
    // foot and at the top.
    for (CommonSprite* pillar : {m_pillarL.get(), m_pillarR.get()})
        pillar->GetComponent<Piece>()->SetSize({PILLAR_WIDTH, height - 1.0f}, {0, height * 0.5f});
    m_wallPaper->SetImageSize({430, height});
    m_foreman->SetImage("touryou");
    m_lamp->SetImage("ceiling_lamp_1");
    m_lamp->transform().SetLocalPosition({0, height});
    m_lamp->gameObject().SetActive(false);
    m_guide->SetImageSize({static_cast<float>(m_guide->width()), height});
    m_guideArrow->transform().SetLocalPosition({PILLAR_X - 70.0f, FLOOR_Y});
    // The roof's foot is HANG_LENGTH below the root, so it hangs ROOF_GAP above the pillars
    // whatever their height.
    m_pendulum->transform().SetLocalPosition({0, FLOOR_Y + height + HANG_LENGTH + ROOF_GAP});
    m_balloon->transform().SetLocalScale({});
}

void House::SetPlayer(std::shared_ptr<const Texture> head) { m_samuraiHead->SetTexture(std::move(head)); }

// ---------------------------------------------------------------------------------------------------------
// Words, and the model

void House::Announce(std::string_view text) {
    // Right where the roof hangs when it's straight, 60 above its foot, and so in its way when it
    // comes swinging back. After DrawAside(true) this spot is lower as well.
    PopBalloon(text, {0, m_pendulum->transform().LocalPosition().y - HANG_LENGTH + 60.0f}, -1.0f);
}

Routine House::Say(std::string_view text, Vec3 pos, float standing) {
    // The balloon pops up with the call itself, not when the returned routine is awaited. That
    // routine lasts 1 second longer than the words stand: 2 seconds for a standing of 1.
    PopBalloon(text, pos, standing);
    return MiniGameToolbox::_ExecDelay(standing + 1.0f, {});
}

void House::PopBalloon(std::string_view text, Vec3 pos, float standing) {
    // The last swing may have knocked it loose and turned it, so it's taken back from physics
    // before it is placed.
    m_balloonPiece->Hold();
    m_balloonPiece->SetSolid(false);
    m_words->SetParam(CommonLabel::ParamType::TEXT, std::string(text));
    GameObject& balloon = m_balloon->gameObject();
    balloon.SetActive(true);
    balloon.transform().SetLocalPosition(pos);
    balloon.transform().SetLocalAngles({});
    MiniGameToolbox::Common_BalloonControl(&balloon, standing);
}

// It grows up along the model, and blinks.
Routine House::PillerAnimation() {
    // Noted first, because the arrow's own height is what the animation changes. It grows back to
    // the height Reset gave it, never drawn lower than 80.
    const Vec2 size{static_cast<float>(m_guide->width()), static_cast<float>(m_guide->height())};
    m_guideArrow->SetActive(true);
    Sound(SeType::GIRI2_KIRAN);
    co_await MiniGameToolbox::Progress(0.5f, Bind(this, [this, size](float part) {
                                           m_guide->SetImageSize({size.x, std::max(size.y * part, 80.0f)});
                                       }));
    for (int i = 0; i < 3; ++i) {
        Sound(SeType::MINUT_WATCH);
        m_guide->SetAlpha(1.0f);
        co_await Seconds(0.25f);
        // The third blink stays bright, so the arrow isn't left faint for the next time.
        m_guide->SetAlpha(i < 2 ? 0.25f : 1.0f);
        co_await Seconds(0.15f);
    }
    m_guideArrow->SetActive(false);
}

void House::TakeModelAway() {
    // The kept pillar takes over from here. Being inactive, this one is also passed over when
    // DropRoof and SwingLow make the room solid.
    m_pillarR->gameObject().SetActive(false);
    m_balloon->gameObject().SetActive(false);
}

// ---------------------------------------------------------------------------------------------------------
// The roof

Routine House::DrawAside(bool low) {
    constexpr float TIME = 0.9f;
    Sound(SeType::SAMURAI_CRANE_MOVE);
    const Vec3 pos = m_pendulum->transform().LocalPosition() - Vec3(0, low ? LOW_BY : 0.0f);
    MyTween::Add(m_pendulum.get(), TIME)
        ->Rotate({0, 0, START_ANGLE}, &MyTween::EaseSineInOut)
        ->Move(pos, &MyTween::EaseSineInOut);
    co_await Seconds(TIME);
    // No tween may be left on the pendulum when physics takes over.
    Util::ClearMyTween(m_pendulum.get());
    SoundManager::instance().StopSe();
}

void House::ReleasePendulum() {
    m_balloonPiece->SetSolid(true);
    m_balloonPiece->SetLoose();
    // Each swing starts from exactly this angle. Place and angle must be final before the hinge is
    // set up, since it pins the body at the root's position in the world.
    m_pendulum->transform().SetLocalAngles({0, 0, START_ANGLE});
    m_swing->SetSolid(true);
    m_swing->Fall();
    m_hinge->SetEnabled(true);
    m_hinge->Init(m_swing->body(), m_pendulum->transform().Position());
}

void House::HoldPendulum() {
    m_hinge->SetEnabled(false);
    m_swing->SetSolid(false);
    m_swing->Hold();
    // The roof hangs straight again, whatever angle the swing was caught at.
    m_pendulum->transform().SetLocalAngles({});
}

float House::RoofAngle() const {
    const float angle = m_pendulum->transform().LocalAngles().z;
    // Angles above 180 become negative, 350 turning into -10, so the sign tells the side of the
    // middle.
    return angle > 180.0f ? angle - 360.0f : angle;
}

Routine House::Swing() {
    constexpr int PASSES = 3;
    constexpr float LONGEST = 10.0f;
    ReleasePendulum();
    int passes = 0;
    // The time limit ends the wait should the roof not get through the middle often enough.
    for (float time = 0.0f; passes < PASSES && time < LONGEST; time += Time::Delta()) {
        co_await NextFrame();
        const float angle = RoofAngle();
        // It starts at +100, so even passes wait for a negative angle and odd ones for a positive:
        // below 0 makes 1, above 0 makes 2, below 0 again makes 3. The swing is caught there, just
        // past the middle, where the jump to 0 hardly shows.
        if (passes % 2 == 0 ? angle < 0.0f : angle > 0.0f) ++passes;
    }
    HoldPendulum();
}

void House::DropRoof(bool apart, Piece& kept) {
    m_hook->gameObject().SetActive(false);
    for (const Ref<CommonSprite>& chain : m_chains)
        MyTween::Add(&chain->gameObject(), 5.0f)
            ->Move(chain->transform().LocalPosition() + Vec3(0, 3000), &MyTween::EaseCubicInOut);
    // Only the roof falls; the pendulum root stays held, and the chains are drawn up out of the
    // picture.
    m_roof->SetSolid(true);
    m_roof->Fall();
    kept.SetSolid(true);
    for (const Ref<Piece>& piece : m_room)
        if (piece->gameObject().IsActive()) piece->SetSolid(true);
    // Up to here the room is solid but still held, so it can bear the roof. If it comes apart, the
    // pieces are let loose too, and the load no longer rides on the roof.
    if (!apart) return;
    kept.SetLoose();
    for (const Ref<Piece>& piece : m_room) piece->SetLoose();
    for (const Ref<Piece>& piece : m_load) {
        piece->SetSolid(true);
        piece->Fall();
    }
}

// Needs DrawAside(true) first, or the roof would pass above the pillars. Everything is loose
// before the pendulum is released, so that the first hit already moves it. Nobody catches this
// swing; the pendulum is held again by Reset.
void House::SwingLow(Piece& kept) {
    kept.SetSolid(true);
    kept.SetLoose();
    for (const Ref<Piece>& piece : m_room) {
        if (!piece->gameObject().IsActive()) continue;
        piece->SetSolid(true);
        piece->SetLoose();
    }
    ReleasePendulum();
    StartRoutine(WatchSwing());
}

Routine House::WatchSwing() {
    // The roof comes from 100 degrees, so this is reported once, shortly before it reaches the
    // middle.
    co_await Until([this] { return std::abs(RoofAngle()) < 40.0f; });
    onSwingPast();
}

// He comes sliding, in a cloud of dust, and his forehead hits the ground.
Routine House::Apologise() {
    // To be started, not awaited: the bowing has no end and runs until the house's routines are
    // stopped.
    constexpr float SLIDE = 0.7f;
    constexpr int PUFFS = 7;
    Ref<GameObject> samurai = &m_samurai->gameObject(), head = &m_samuraiHead->gameObject();
    samurai->SetActive(true);
    Sound(SeType::BRAKE_EGG_1, 0.5f);
    MyTween::Add(samurai.get(), SLIDE)->Move({SAMURAI_X, FAMILY_Y}, &MyTween::EaseQuadOut);
    for (int i = 0; i < PUFFS; ++i) {
        // Not a real hit: the event is borrowed to have something shown at his knees, asked for
        // anew each time because he is still sliding. With 7 puffs in 0.7 seconds there is one
        // every 0.1.
        onHit(samurai->transform().ToWorld(KNEES), 0.0f, SeType::NONE);
        co_await Seconds(SLIDE / PUFFS);
    }
    while (true) {
        co_await MyTween::Add(head.get(), 0.16f)->Rotate(HEAD_DOWN, &MyTween::EaseQuadIn)->waitForTweenFinish;
        onHit(samurai->transform().ToWorld(FOREHEAD), 0.25f, SeType::SAMURAI_PUT_FLOOR);
        co_await Seconds(0.35f);
        co_await MyTween::Add(head.get(), 0.3f)->Rotate(HEAD_UP, &MyTween::EaseSineInOut)->waitForTweenFinish;
    }
}

// ---------------------------------------------------------------------------------------------------------
// Home

void House::MoveIn() {
    MyTween::Add(&m_balloon->gameObject(), 0.2f)->Scale({}, &MyTween::EaseBackIn);
    for (size_t i = 0; i < m_family.size(); ++i)
        StartRoutine(FamilyMove(i, FAMILY_PAUSE * static_cast<float>(i)));
    StartRoutine(LampOn());
}

Routine House::FamilyMove(size_t index, float delay) {
    constexpr float FRAME_TIME = 0.14f;
    co_await Seconds(delay);
    Ref<CommonSprite> sprite = m_family[index];
    const std::string name(FAMILY_NAMES[index]);
    sprite->gameObject().SetActive(true);
    const float way = FAMILY_FROM - FAMILY_PLACES[index];
    // The place comes from the time gone by, so the speed doesn't depend on the frame rate. The
    // first one has 1075 to go and takes about 2.3 seconds.
    for (float time = 0.0f; time * FAMILY_SPEED < way; time += Time::Delta()) {
        sprite->transform().SetLocalPosition({FAMILY_FROM - time * FAMILY_SPEED, FAMILY_Y});
        // The picture changes every 0.14 seconds: at 0.20 it's the second, at 0.30 the first
        // again.
        sprite->SetImage(name + (std::fmod(time, 2.0f * FRAME_TIME) < FRAME_TIME ? "_1" : "_2"));
        co_await NextFrame();
    }
    // The loop stops short of the goal or on it, so the exact place is set here.
    sprite->transform().SetLocalPosition({FAMILY_PLACES[index], FAMILY_Y});
    // Home!
    MyTween::Add(&sprite->gameObject(), 0.18f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Move({FAMILY_PLACES[index], FAMILY_Y + 34.0f}, &MyTween::EaseSineOut);
}

Routine House::LampOn() {
    m_lamp->gameObject().SetActive(true);
    // Its origin is at the top, so it grows downwards from the ceiling.
    m_lamp->transform().SetLocalScale({1, 0, 1});
    MyTween::Add(&m_lamp->gameObject(), 0.5f)->Scale({1, 1, 1}, &MyTween::EaseBackOut);
    // By now all five are in place: the last to arrive is the second, after 0.45 + 955 / 460, or
    // about 2.53 seconds.
    co_await Seconds(2.6f);
    m_lamp->SetImage("ceiling_lamp_2");
    Sound(SeType::SPY_TURNON);
    co_await Seconds(0.4f);
    m_foreman->SetImage("touryou_moved");
}

}  // namespace game::zazavuzoredu

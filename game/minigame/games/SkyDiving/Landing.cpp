/*
 * Builds and plays the scene in which the diver reaches the ground, at the base or in the forest,
 * seen by a camera of its own. Build makes the objects; Reset hides what a round has left behind
 * and Show picks the scenery. Land, Crash or ShowLanded then sets m_target and puts the diver in
 * place, and the later scenes start from where he or the hole is. OnFrame does the continuous
 * work: it eases the zoom, keeps m_view fixed on the screen, drifts the clouds and follows him.
 * The scenes steer it through m_wantedNearness, m_isFollowing and m_isSliding.
 */
#include "game/minigame/games/SkyDiving/Landing.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/SkyDiving/Names.h"
#include "game/sound/SoundManager.h"

namespace game::skydiving {
namespace {

constexpr float DIRECTION_SIZE_X = 6000.0f, DIRECTION_SIZE_Y = 5000.0f, GROUND_HEIGHT = 1250.0f;
constexpr float MILITARY_CENTER_OFFSET = -264.0f;
// A smaller value shows less of the scene and so brings it nearer: with half a screen of 360
// units, 0.78 shows about 281 above and below the camera, 0.66 about 238.
constexpr float NEARNESS = 0.78f, CLOSE = 0.66f;  // parts of a screen that fill the screen
constexpr float CAMERA_HEIGHT = 290.0f;           // above who has landed
constexpr float FEET = 130.0f;                    // from the lower edge up, when he is close
constexpr float GUARD_SCALE = 0.56f;
constexpr int32_t FACE_SIZE = 172;
// The horizon. The backdrop is centred on 0 and reaches down to -2500; the soil takes the lowest
// 1250, so its upper edge lies at y = -1250.
constexpr Vec3 GROUND(0, -0.5f * DIRECTION_SIZE_Y + GROUND_HEIGHT);
constexpr Color SKY = Color::Rgb(0x46B4F0), SKY_TOP = Color::Rgb(0x0A72E6), SKY_BOTTOM = Color::Rgb(0x9CEAFF),
                SOIL = Color::Rgb(0x5FA32A), DUST = Color::Rgb(0xB48C3C);

}  // namespace

// The orders stack the scene from back to front: sky and ground 0, guard 1, base or forest 2,
// diver 4, his face 5 and leaves 6, dust 7, angel 8, cat 9, enemies 10, then the frame, figure and
// balloon of the comment 11 to 13. m_view must exist before the enemies and BuildConnect, which
// hang their objects on it.
void Landing::Build(float cameraDepth, uint32_t layers, Vec3 topLeft, Vec3 bottomRight) {
    m_topLeft = topLeft;
    m_bottomRight = bottomRight;
    m_camera = UtilZuzubell::CreateCamera(&gameObject(), cameraDepth, "Camera_Direction", layers);
    m_camera->SetClear(Camera::Clear::COLOR, SKY);
    m_camera->SetOrthographic(NEARNESS);
    m_view = Util::CreateGameObject(&gameObject(), "View");
    m_view->transform().SetLocalScale(Scale(NEARNESS));
    BuildGround(AddPanel(gameObject(), "DirectionObjCommon", 0)->gameObject());
    BuildBase();
    BuildForest();
    BuildDiver();
    Pictures pictures{ATLAS};
    UIPanel* dust = AddPanel(gameObject(), "SmokeContainer", 7);
    CommonSprite* puff = pictures.Add(dust->gameObject(), "smoke", "smog_01");
    smoke = puff->gameObject().AddComponent<FlyMoonSmoke>();
    smoke->SetParameter(0.02f, 0.016f, 0.4f, 0.5f, 0.05f);
    smoke->SetColor(DUST);
    // It serves as the pattern that Puff hands to FlyMoonSmoke::Next, so it must not show in the
    // scene itself.
    puff->gameObject().SetActive(false);
    dirCat = pictures.Add(AddPanel(gameObject(), "Panel_Cat", 9)->gameObject(), "directionCat", "cat_02");
    UIPanel* front = AddPanel(*m_view, "Panel_Enemy", 10);
    enemy1 = pictures.Add(front->gameObject(), "enemy1", "enemy", {}, Pivot::TOP_RIGHT);
    enemy2 = pictures.Add(front->gameObject(), "enemy2", "enemy", {}, Pivot::TOP_RIGHT);
    // Half a turn about y mirrors the second enemy and makes its top right pivot the top left
    // corner on the screen. So it can wait outside the right edge just as the first does outside
    // the left.
    enemy2->transform().SetLocalAngles({0, 180, 0});
    BuildConnect();
}

// The recruit, small, with the player's own face, and what becomes of him.
void Landing::BuildDiver() {
    diver = AddFigure(gameObject(), "SkyDiving/Prefabs/", "16_diver", "diver", 4);
    m_angel = &AddPanel(gameObject(), "Angel", 8)->gameObject();
    // Puts on a face and, 16 units higher, a helmet. The face is no atlas picture, so it takes its
    // depth from the pictures' counter by hand and moves that on for the helmet, which has to lie
    // in front.
    const auto wear = [](GameObject& head, Pictures& pictures, Vec3 face) {
        auto* widget = Util::CreateObject<TextureWidget>(&head, "face");
        widget->transform().SetLocalPosition(face);
        widget->SetSize(FACE_SIZE, FACE_SIZE);
        widget->SetDepth(pictures.depth++);
        pictures.Add(head, "helmet", "recruit_helmet", face + Vec3(0, 16));
        return widget;
    };
    GameObject* head = diver->FindBelow("head");
    Pictures pictures{ATLAS};
    // On the head the face goes along with the figure's movements; if the figure has no such part
    // it hangs on the diver himself, so m_faces[0] is set either way.
    m_faces[0] = wear(AddPanel(head ? *head : *diver, "Face", 5)->gameObject(), pictures, {0, 50});
    GameObject& leaves = AddPanel(*diver, "Leaves", 6)->gameObject();
    m_bush = pictures.Add(leaves, "bush", "camouflage", {0, -112}, Pivot::BOTTOM);
    m_twigs = pictures.Add(leaves, "twigs", "twigs", {0, 214}, Pivot::BOTTOM);
    pictures.Add(*m_angel, "body", "angel");
    m_faces[1] = wear(*m_angel, pictures, {0, 110});
    pictures.Add(*m_angel, "halo", "halo", {0, 224});
}

// The diver and the angel wear the same texture. Build has to come first, since it fills m_faces.
void Landing::SetDiver(std::shared_ptr<const Texture> head) {
    for (const Ref<TextureWidget>& face : m_faces) face->SetTexture(head);
}

void Landing::BuildGround(GameObject& common) {
    Random& dice = Chance();
    Pictures pictures{ATLAS};
    CommonSprite* sky =
        pictures.Solid(common, "Sky", {}, {DIRECTION_SIZE_X, DIRECTION_SIZE_Y}, {}, Pivot::CENTER);
    sky->SetGradientApply(true);
    sky->SetGradientionColor(SKY_TOP, SKY_BOTTOM);
    for (int i = 0; i < 56; ++i) {
        CommonSprite* cloud = pictures.Add(common, "cloud", dice.Float() > 0.2f ? "cloud01" : "cloud02",
                                           {dice.Float(-2700, 2700), dice.Float(-800, 2000)});
        cloud->transform().SetLocalScale(Scale(0.8f + 0.5f * dice.Float()));
        direct_cloud.push_back(cloud);
    }
    // Each bush starts up to 40 units before the right edge of the last, so the hedge has no gaps:
    // a width of 300 with an overlap of 25 moves x on by 275. The picture must be wider than the
    // overlap, or x would not advance and the loop would not end.
    for (float x = -3000.0f; x < 3000.0f;) {
        const CommonSprite* bush = pictures.Add(common, "bush", "bush", GROUND + Vec3(x, 0), Pivot::LEFT);
        x += static_cast<float>(bush->width() - dice.Int(10, 40));
    }
    pictures.Solid(common, "ground", SOIL, {DIRECTION_SIZE_X, GROUND_HEIGHT}, GROUND, Pivot::TOP);
    // The first 32 tufts are of one kind, the other 48 of the other. They lie 125 to 1062.5 units
    // below the horizon, clear of both edges of the soil.
    for (int i = 0; i < 80; ++i)
        pictures.Add(common, "grass", i < 32 ? "grass_02" : "grass_01",
                     GROUND + Vec3(dice.Float(-2700, 2700), -GROUND_HEIGHT * dice.Float(0.1f, 0.85f)));
    pictures.Add(common, "grass_filter", "grass_filter", GROUND, Pivot::TOP)
        ->SetImageSize(Vec2(DIRECTION_SIZE_X, GROUND_HEIGHT));
}

void Landing::BuildBase() {
    // The guard gets a panel of his own with order 1, below the base's 2, so that he walks behind
    // the building.
    Pictures behind{ATLAS};
    m_guard = behind.Add(AddPanel(gameObject(), "Guard", 1)->gameObject(), "guard", "enemy");
    m_guard->transform().SetLocalScale(Scale(GUARD_SCALE));
    UIPanel* panel = AddPanel(gameObject(), "DirectionObj1", 2);
    directionObj1 = &panel->gameObject();
    const Vec3 base = GROUND + Vec3(0, -100);
    Pictures pictures{ATLAS};
    for (const Vec3 wood : {Vec3(-600, 150), Vec3(0, 150), Vec3(210, 100), Vec3(420, 150), Vec3(630, 100)})
        pictures.Add(*directionObj1, "wood", "wood", base + wood);
    // One half begins at x = -54 and the other ends at 0, so they overlap by 54 units and no gap
    // shows between them.
    pictures.Add(*directionObj1, "military1", "military_base_02", base + Vec3(-54, 0), Pivot::BOTTOM_LEFT);
    pictures.Add(*directionObj1, "military2", "military_base_01", base, Pivot::BOTTOM_RIGHT);
    // These two hang on the base's object and so vanish with it when the forest is shown. ShowHole
    // gives them the diver's local position, which fits because directionObj1 is not moved from
    // its parent's origin.
    hole = pictures.Add(*directionObj1, "hole", "hole");
    impact = pictures.Add(*directionObj1, "impact", "impact");
}

void Landing::BuildForest() {
    UIPanel* panel = AddPanel(gameObject(), "DirectionObj2", 2);
    directionObj2 = &panel->gameObject();
    Pictures pictures{ATLAS};
    // From x = -3000 to 3200 in steps of 200, by turns 20 and 70 units above the horizon.
    for (int i = 0; i < 32; ++i)
        pictures.Add(*directionObj2, "wood", "wood",
                     GROUND + Vec3(-3000.0f + 200.0f * static_cast<float>(i), i % 2 ? 70.0f : 20.0f));
}

void Landing::BuildConnect() {
    zadedConnectObj = Util::CreateGameObject(m_view.get(), "zadedConnectObj");
    Pictures pictures{ATLAS};
    UIPanel* frame = AddPanel(*zadedConnectObj, "Panel_Frame", 11);
    pictures.Add(frame->gameObject(), "zadedWipeFrame", "wipe_frame");
    zaded_connect = AddFigure(*zadedConnectObj, "Grenade/Prefabs/", "ch_zaded", "zaded_connect", 12);
    zaded_connect->transform().SetLocalScale(Scale(0.8f));
    if (GameObject* headset = zaded_connect->FindBelow("for_sky_diving")) headset->SetActive(true);

    // The balloon hangs on m_view beside zadedConnectObj and not below it, so the figure can grow
    // and shrink without scaling the text.
    UIPanel* balloon = AddPanel(*m_view, "ConnectFukidashiObj", 13);
    m_balloonObj = &balloon->gameObject();
    pictures.Add(*m_balloonObj, "fukidashi", "fukidashi2", {-110, 0}, Pivot::TOP_LEFT)
        ->SetFlip(UIBasicSprite::Flip::BOTH);
    CommonLabel* label = CommonLabel::Create(
        *m_balloonObj, CommonLabel::Look{32, 1000, 600}.Heavy().Spaced(8).Pinned(Pivot::LEFT));
    label->SetDepth(pictures.depth);
    m_talk = m_balloonObj->AddComponent<TalkBalloon>();
    m_talk->Init(*m_balloonObj, *label,
                 {.textSize = 38, .lineDown = 23, .lineChars = 20, .voiceEvery = 0.04f});
    m_talk->onTalk += Bind(this, [this] { AskFigure(*zaded_connect, "crazy2"); });
    m_talk->onSilent += Bind(this, [this] { AskFigure(*zaded_connect, "default"); });
}

// Endless tweens, such as the hop in HideInBush and the enemies' poking, run until they are
// cleared here. The camera keeps its position; the next Land, Crash or ShowLanded sets it anew.
void Landing::Reset() {
    for (const Ref<CommonSprite>& one : {hole, impact, dirCat, enemy1, enemy2, m_bush, m_twigs, m_guard}) {
        one->ClearMyTween();
        one->gameObject().SetActive(false);
    }
    // Both are set, so that OnFrame sees no difference and leaves the camera where it is.
    m_nearness = m_wantedNearness = NEARNESS;
    Util::ClearMyTween(m_angel.get());
    m_angel->SetActive(false);
    Util::ClearMyTween(diver.get());
    Util::ClearMyTween(zadedConnectObj.get());
    diver->SetActive(false);  // back in its first state
    diver->SetActive(true);
    diver->transform().SetLocalAngles({});
    zadedConnectObj->SetActive(false);
    m_talk->Reset();
    for (const Ref<FlyMoonSmoke>& puff : _smoke) puff->gameObject().SetActive(false), puff->active = false;
    m_isFollowing = m_isSliding = false;
}

void Landing::Show(Place place) {
    directionObj1->SetActive(place == Place::BASE);
    directionObj2->SetActive(place == Place::FOREST);
}

// For the base this is (-264, -1437.5): 15% of the soil's height below the horizon, so that he
// comes down on the grass and not on its edge.
Vec3 Landing::Target(Place place) const {
    return GROUND + Vec3(place == Place::BASE ? MILITARY_CENTER_OFFSET : -1500.0f, -0.15f * GROUND_HEIGHT);
}

GameObject& Landing::CameraObject() { return m_camera->gameObject(); }
Vec3 Landing::CameraPos() const { return m_camera->transform().LocalPosition(); }

// The waits are shorter than the tweens they belong to, so each step begins while the last is
// still running out. The caller should have called Show for the same place.
Routine Landing::Land(Place place, float progress) {
    const bool isBase = place == Place::BASE;
    m_target = Target(place);
    AskFigure(*diver, "dive");
    diver->transform().SetLocalPosition(isBase ? Vec3(0.18f * DIRECTION_SIZE_X, 1000) : Vec3(1500, 1000));
    diver->transform().SetLocalAngles({0, 0, -3});
    m_isFollowing = true;
    MyTween::Add(diver.get(), isBase ? 2.2f : 3.5f)->Move(m_target, &MyTween::EaseQuadOut);
    co_await Seconds(isBase ? 2.0f : 3.05f);

    // Told 0.2 s before the fall's tween ends at the base and 0.45 s before it in the forest, when
    // the ease has already slowed him almost to a stop.
    onTouchdown();
    AskFigure(*diver, "landing");
    SoundManager::instance().StopSe();
    Sound(SeType::DIVING_SLIP);
    m_isSliding = true;
    // At the base about 11 units are still missing here: of the 1344 to the target the ease leaves
    // (0.2 / 2.2)², under one percent. The slide then takes him 100 units to the left with
    // progress 1 and 250 with progress 0.
    const Vec3 from = diver->transform().LocalPosition();
    MyTween::Add(diver.get(), 1.8f)
        ->Move({from.x - (1.0f - progress) * 150.0f - 100.0f, m_target.y}, &MyTween::EaseSineOut)
        ->Rotate({0, 0, 360}, &MyTween::EaseSineOut);
    co_await Seconds(1.6f);
    m_isSliding = m_isFollowing = false;
    SoundManager::instance().StopSe(0.1f);
}

// Falls 2937.5 units at an even speed, upside down. Unlike Land it does not call onTouchdown, and
// it leaves him at the target for ShowHole.
Routine Landing::Crash() {
    constexpr float FALL_TIME = 0.85f;
    m_target = Target(Place::BASE);
    AskFigure(*diver, "fall");
    diver->transform().SetLocalPosition({MILITARY_CENTER_OFFSET, 1500});
    diver->transform().SetLocalAngles({0, 0, 180});
    m_isFollowing = true;
    MyTween::Add(diver.get(), FALL_TIME)->Move(m_target, &MyTween::EaseLiner);
    co_await Seconds(FALL_TIME);
    m_isFollowing = false;
}

// A hole in the shape of a man.
void Landing::ShowHole() {
    // Read before he is switched off; RiseAngel in turn takes its place from the hole, so the
    // order is Crash, ShowHole, RiseAngel.
    const Vec3 place = diver->transform().LocalPosition();
    diver->SetActive(false);
    hole->gameObject().SetActive(true);
    hole->transform().SetLocalPosition(place);
    impact->gameObject().SetActive(true);
    impact->transform().SetLocalPosition(place + Vec3(0, 150));
    impact->transform().SetLocalScale(Scale(0.4f));
    // The callback runs after this method has returned, so it holds its own copy of the reference.
    // The star springs up in 0.12 s, stays for 1 s and shrinks away in 0.2 s.
    const Ref<GameObject> star = &impact->gameObject();
    MyTween::Add(star.get(), 0.12f)->Scale(Scale(1.2f), &MyTween::EaseBackOut)->OnFinish =
        Bind(this, [star] { MyTween::Add(star.get(), 0.2f, 1.0f)->Scale({}, &MyTween::EaseBackIn); });
}

void Landing::RiseAngel() {
    const Vec3 grave = hole->transform().LocalPosition();
    m_angel->SetActive(true);
    m_angel->transform().SetLocalPosition(grave);
    m_angel->transform().SetLocalScale(Scale(0.2f));
    MyTween::Add(m_angel.get(), 1.6f)
        ->Move(grave + Vec3(-20, 105), &MyTween::EaseSineOut)
        ->Scale(Scale(0.9f), &MyTween::EaseSineOut);
    // Started on its own and not awaited, so the cat falls while the angel is still rising, and
    // this method returns at once.
    StartRoutine(DropCat(grave + Vec3(170, 40)));
}

// Sets the end of the slide without playing it. At the base with progress 0.5 he lies 75 + 100 =
// 175 units left of the target, at x = -439.
void Landing::ShowLanded(Place place, float progress) {
    m_target = Target(place);
    diver->transform().SetLocalPosition(m_target - Vec3((1.0f - progress) * 150.0f + 100.0f, 0));
    diver->transform().SetLocalAngles({});
    AskFigure(*diver, "landing");
    m_camera->transform().SetLocalPosition(m_target + Vec3(0, CAMERA_HEIGHT));
}

Routine Landing::CatLands() { co_await DropCat(diver->transform().LocalPosition() + Vec3(12, 278)); }

// The camera must already stand where it will stay, since the cat starts at its height plus a full
// half screen. As the zoom shows less than that, the start is out of sight.
Routine Landing::DropCat(Vec3 place) {
    dirCat->gameObject().SetActive(true);
    dirCat->transform().SetLocalPosition({place.x + 60, CameraPos().y + m_topLeft.y});
    dirCat->transform().SetLocalAngles({0, 0, 8});
    const Ref<GameObject> man = diver;
    // The callback squashes the diver for a moment when the cat arrives. After ShowHole he is
    // switched off, so this shows only when the cat comes down on him.
    MyTween::Add(&dirCat->gameObject(), 2.2f)->Move(place, &MyTween::EaseLiner)->OnFinish = Bind(this, [man] {
        Sound(SeType::DIVING_PUNYO);
        MyTween::Add(man.get(), 0.1f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
            ->Scale({1.03f, 0.94f, 1}, &MyTween::EaseSineOut);
    });
    co_await Seconds(2.4f);
}

Routine Landing::SendGuard() {
    // He walks from x = 116 to -202, stands for 0.7 s, turns and goes back to 196.
    const Vec3 roof = GROUND + Vec3(MILITARY_CENTER_OFFSET, 205);
    const Ref<GameObject> guard = &m_guard->gameObject();
    guard->SetActive(true);
    guard->transform().SetLocalPosition(roof + Vec3(380, 0));
    guard->transform().SetLocalScale(Scale(GUARD_SCALE));
    MyTween::Add(guard.get(), 1.2f)->Move(roof + Vec3(62, 0), &MyTween::EaseSineInOut);
    co_await Seconds(1.9f);  // was there something?
    // A negative x scale mirrors the picture, so that he faces the way he goes.
    guard->transform().SetLocalScale({-GUARD_SCALE, GUARD_SCALE, 1});
    co_await Seconds(0.3f);
    // Not awaited: the routine ends while he is still walking off.
    MyTween::Add(guard.get(), 1.1f)->Move(roof + Vec3(460, 0), &MyTween::EaseSineInOut);
}

// Sets the goal alone; OnFrame does the zoom. m_target must be set by then, for the camera's
// height is reckoned from it.
void Landing::MoveIn() { m_wantedNearness = CLOSE; }

// First the bush, then the twigs on his helmet; then it hops on.
void Landing::HideInBush() {
    // The twigs follow the bush by 0.4 s, in picture and sound alike.
    float delay = 0.0f;
    for (const Ref<CommonSprite>& leaves : {m_bush, m_twigs}) {
        leaves->gameObject().SetActive(true);
        leaves->transform().SetLocalScale({});
        MyTween::Add(&leaves->gameObject(), 0.35f, delay)->Scale({1, 1, 1}, &MyTween::EaseBackOut);
        Sound(SeType::DIVING_PUNYO, 0.8f, delay);
        delay += 0.4f;
    }
    // The resting height of the hop, so he must have stopped sliding. The leaves are his children
    // and hop along. It begins after 1.6 s and goes on until Reset.
    const Vec3 place = diver->transform().LocalPosition();
    MyTween::Add(diver.get(), 0.16f, 1.6f, MyTween::Loop::PING_PONG_LOOP)
        ->Move(place + Vec3(0, 12), &MyTween::EaseSineOut);
}

Routine Landing::EnemiesAppear() {
    AskFigure(*diver, "caught");
    for (const Ref<CommonSprite>& enemy : {enemy1, enemy2}) {
        const float side = enemy.get() == enemy1.get() ? -1.0f : 1.0f;
        // Coordinates of m_view, that is of the screen. With a lower right corner of (640, -360)
        // the left enemy starts at (-650, -370), just outside, and comes up to (-330, 30).
        const Vec3 corner(side * (m_bottomRight.x + 10), m_bottomRight.y - 10);
        enemy->gameObject().SetActive(true);
        enemy->transform().SetLocalPosition(corner);
        const Vec3 place = corner + Vec3(-side * 320, 400);
        const Ref<GameObject> man = &enemy->gameObject();
        MyTween::Add(man.get(), 0.32f)->Move(place, &MyTween::EaseQuadOut)->OnFinish =
            Bind(this, [man, place, side] {  // they poke at him in turn
                // The right one starts 0.35 s later, the length of one thrust, so that one goes
                // forward while the other draws back.
                MyTween::Add(man.get(), 0.35f, side < 0.0f ? 0.0f : 0.35f, MyTween::Loop::PING_PONG_LOOP)
                    ->Move(place + Vec3(-side * 26, 18), &MyTween::EaseBackIn);
            });
    }
    co_await Seconds(0.2f);
    Sound(SeType::DIVING_ENEMY_GUN, 1.6f);
    Sound(SeType::KDON_SE06, 3.5f, 1.0f);
    co_await Seconds(0.65f);
}

// The text is taken by value because the routine still needs it after its first wait.
Routine Landing::ShowZadedConnect(std::string text) {
    zadedConnectObj->SetActive(true);
    zadedConnectObj->transform().SetLocalPosition(m_topLeft + Vec3(205, -250));
    zadedConnectObj->transform().SetLocalScale({});
    m_balloonObj->transform().SetLocalPosition(m_topLeft + Vec3(300, -280));
    MyTween::Add(zadedConnectObj.get(), 0.4f)->Scale({1, 1, 1}, &MyTween::EaseCubicOut);
    co_await Seconds(0.4f);
    // With false at the end the balloon stays open; HideFukidashi closes it.
    co_await m_talk->Say(std::move(text), 1.7f, {-215, -200}, false);
}

Routine Landing::HideFukidashi() { co_await m_talk->Close(); }

void Landing::HideZadedConnect() {
    MyTween::Add(zadedConnectObj.get(), 0.4f)->Scale({}, &MyTween::EaseBackIn);
}

void Landing::Puff() {
    Random& dice = Chance();
    // He slides to the left, so the dust rises 25 to 80 units to his right, behind him and near
    // his feet.
    const Vec3 place = diver->transform().LocalPosition() + Vec3(static_cast<float>(dice.Int(25, 80)), -90);
    FlyMoonSmoke::Next(_smoke, *smoke)
        ->SmokeGenerate(place, Vec2(15.0f * dice.Float(0.75f, 1.0f), 40.0f * dice.Float(0.75f, 1.0f)),
                        smoke->gameObject().Parent());
}

void Landing::OnFrame() {
    // Goes 6% of the remaining way per frame, quick at first and then ever slower. While it runs
    // it also holds the camera over the diver.
    if (m_wantedNearness != m_nearness) {
        m_nearness += (m_wantedNearness - m_nearness) * 0.06f;
        const float part = (NEARNESS - m_nearness) / (NEARNESS - CLOSE);
        // Puts the lower edge of the picture FEET below the target once the zoom is done: the
        // camera stands half a visible screen, m_topLeft.y * CLOSE, above that edge.
        const float close = m_topLeft.y * CLOSE - FEET;
        const float height = m_target.y + Lerp(CAMERA_HEIGHT, close, part);
        m_camera->transform().SetLocalPosition({diver->transform().LocalPosition().x, height});
    }
    m_camera->SetOrthographic(m_nearness);
    // Growing with the camera's section and moving with its position, m_view cancels both, so its
    // children keep their size and place on the screen.
    m_view->transform().SetLocalScale(Scale(m_nearness));
    m_view->transform().SetLocalPosition(CameraPos());
    for (const Ref<FlyMoonSmoke>& puff : _smoke) puff->SmokeExec(false);
    for (const Ref<CommonSprite>& cloud : direct_cloud)
        cloud->transform().SetLocalPosition(cloud->transform().LocalPosition() -
                                            Vec3(20.0f * Time::Delta(), 0));
    // A puff on every third frame of the slide. The counter stands still otherwise.
    if (m_isSliding && ++m_steps % 3 == 0) Puff();
    if (!m_isFollowing) return;
    // Above the ground he stays in the middle; then the camera only goes along.
    const Vec3 pos = diver->transform().LocalPosition();
    // With the target at -1437.5 the camera sinks no lower than -1147.5. It reaches that when he
    // is 190 units above the target; from there he moves down in the picture.
    const float y = std::max(pos.y + 100.0f, m_target.y + CAMERA_HEIGHT);
    m_camera->transform().SetLocalPosition({pos.x, y});
}

}  // namespace game::skydiving

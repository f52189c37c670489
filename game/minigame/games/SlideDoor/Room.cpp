// How the room looks. What happens in it is in Endings.cpp.
#include "game/minigame/games/SlideDoor/Room.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/SlideDoor/Viewers.h"

namespace game::slidedoor {
namespace {

// The doors stand right before the camera and turn away from it, so they are as high as the screen.
constexpr Vec3 CAMERA_POS{-349, 0, -1831}, DOORS_POS{-500, 0, -1300}, DOORS_ANGLE{0, -30, 0},
    DOORS_SHIFT{-10, 40};
// The depth puts this camera's picture below those of cameras with a higher one.
constexpr float FIELD_OF_VIEW = 60.0f, CAMERA_DEPTH = -10.0f;
constexpr int32_t ROOM_WIDTH = 3584;
// Higher orders lie over lower ones. The dark at 500 therefore tints room, lord and doors, while
// dream, balloons and slash stay bright above it. The doors at 300 cover the snore at 299.
constexpr Order ORDER_ROOM = -50, ORDER_LORD = -30, ORDER_FRONT = -20, ORDER_SNORE = 299, ORDER_DOORS = 300,
                ORDER_DARK = 500, ORDER_DREAM = 510, ORDER_CUTIN = 600, ORDER_SLASH = 601;
constexpr float FLOOR_Y = -244.5f;
constexpr Vec3 LORD_POS{-110, -255}, NOSE_POS{-254, -250}, CUTIN_POS{-220, 0};
constexpr float SLASH_ANGLE = 155.0f;
// Both are invisible until Slash raises their alpha: white for the flash, black for the night
// around the blade.
constexpr Color CLEAR{1, 1, 1, 0}, CLEAR_BLACK{0, 0, 0, 0};

// Repeats the picture over the given size where a plain sprite would be stretched.
CommonSprite* AddTiled(Pictures& pictures, GameObject& parent, std::string name, std::string_view picture,
                       Vec2 size, Vec3 pos, Pivot pivot = Pivot::CENTER) {
    CommonSprite* sprite = pictures.Add(parent, std::move(name), picture, pos, pivot);
    sprite->SetSpriteType(UIBasicSprite::Type::TILED);
    sprite->SetImageSize(size);
    return sprite;
}

}  // namespace

// Builds the parts in the order they need one another, then prepares the whole tree for Reset.
Room* Room::Create(GameObject& scene) {
    auto* room = Util::CreateObject<Room>(&scene, "Room");
    GameObject& root = room->gameObject();
    room->BuildCamera(root);
    room->BuildRoom(root);
    room->BuildLord(root);
    // The doors get a panel of their own, turned by 30 degrees, so that a slide along their local
    // x runs slantwise into the picture.
    GameObject& panel3D = AddPanel(root, "Panel3D", ORDER_DOORS)->gameObject();
    panel3D.transform().SetLocalPosition(DOORS_POS);
    panel3D.transform().SetLocalAngles(DOORS_ANGLE);
    room->doors = Doors::Create(panel3D);
    room->doors->transform().SetLocalPosition(DOORS_SHIFT);
    room->BuildSlash(root);
    // Comes after the building, since cam3D draws just this one layer.
    Util::SetLayer(&root, ConstantsLayerName::L_3D_CAMERA_ID);
    // The children are gathered and their state is noted here. A part that Reset shall restore has
    // to be built before this.
    room->m_rewinder = root.AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    room->m_rewinder->MakeRestorePoint(true);
    return room;
}

// Undoes what an ending or a run has changed: hidden figures, faded pictures, moved plates, folded
// letters. The rewinder goes first, then the figure's animation and the snore begin again from the
// restored state.
void Room::Reset() {
    m_rewinder->Restore(true);
    Restart(*tobemaru);  // he sleeps again
    snore->Reset();
}

void Room::BuildCamera(GameObject& scene) {
    cam3D = Util::CreateObject<Camera>(&scene, "Camera3D");
    cam3D->SetDepth(CAMERA_DEPTH);
    cam3D->SetPerspective(MiniGameToolbox::CalFieldOfView(FIELD_OF_VIEW));
    cam3D->SetPlanes(0.001f, 1000.0f);
    cam3D->SetClear(Camera::Clear::COLOR);
    // Layers are a bit mask, hence the shift by the layer's number.
    cam3D->SetLayers(1u << ConstantsLayerName::L_3D_CAMERA_ID);
    cam3D->transform().SetLocalPosition(CAMERA_POS);
}

void Room::BuildRoom(GameObject& scene) {
    GameObject& back = AddPanel(scene, "PanelBack", ORDER_ROOM)->gameObject();
    Pictures pictures{ATLAS};
    AddTiled(pictures, back, "TatamiBack", "tatami_03", {ROOM_WIDTH, 1600}, {-400, -900})
        ->transform()
        .SetLocalAngles({0, 0, -7});
    CommonSprite* shikii = AddTiled(pictures, back, "ShikiiBack", "board_01", {ROOM_WIDTH, 40}, {0, FLOOR_Y});
    float top = 0.0f;
    // Neighbours stand two units closer than a door is wide, so that no slit shows between them;
    // between i = 2 and i = 3 it is four. With width w, i = 1 stands at -3w + 2, i = 2 at -2w and
    // i = 3 at -w - 4.
    for (int32_t i = -2; i < 8; ++i) {  // the first two for wide windows
        CommonSprite* door = pictures.Add(back, "fusuma" + std::to_string(i + 3), "husuma_01");
        const int32_t overlap = i <= 2 ? 2 * (i - 2) : 2 * (i - 1);
        // The sill is centred on FLOOR_Y, so half its height plus half the door's sets the door's
        // lower edge on the sill's upper one.
        door->transform().SetLocalPosition(
            {static_cast<float>((i - 4) * door->width() - overlap),
             FLOOR_Y + static_cast<float>(shikii->height() + door->height()) * 0.5f});
        // Every second door is mirrored, so that neighbours face each other in pairs.
        if (i % 2 == 0) door->transform().SetLocalScale({-1, 1, 1});
        // The doors share one picture and thus one height, so the value left by the last of them
        // serves the beam above.
        top = FLOOR_Y + static_cast<float>(door->height());
    }
    AddTiled(pictures, back, "KamoiBack", "board_01", {ROOM_WIDTH, 45}, {0, top + 40});
    CommonSprite* stand = pictures.Add(back, "KouroStand", "kourostand_01", {-560, FLOOR_Y - 50});
    CommonSprite* kouro = pictures.Add(back, "Kouro", "chidorikouro_01", {-560, FLOOR_Y + 30});
    // Kept as a member because ShowAnger hides it: an angry lord wears none beside him.
    hat = pictures.Add(back, "Hat", "hat_01", {-420, FLOOR_Y - 150});
    for (CommonSprite* thing : {stand, kouro, hat.get()}) thing->transform().SetLocalScale({1.3f, 1.3f, 1});

    GameObject& front = AddPanel(scene, "PanelFront", ORDER_FRONT)->gameObject();
    // A plain colour of the same size and place lies under the tiled wall.
    pictures.Solid(front, "WallBack", Color::Rgb(0xC1BE5B), {ROOM_WIDTH, 900}, {0, 540}, Pivot::BOTTOM);
    AddTiled(pictures, front, "Wall", "wall_01", {ROOM_WIDTH, 900}, {0, 540}, Pivot::BOTTOM);
    AddTiled(pictures, front, "KamoiFront", "board_02", {ROOM_WIDTH, 70}, {0, 546})
        ->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    pictures.Add(front, "Kamon", "kamon_01", {0, 566})->transform().SetLocalScale({0.7f, 0.7f, 1});
}

// The figure must exist before the snore, which is made with it. The enraged picture waits in the
// same panel with alpha 0 until ShowAnger swaps the two.
void Room::BuildLord(GameObject& scene) {
    GameObject& panel = AddPanel(scene, "PanelTobemaru", ORDER_LORD)->gameObject();
    tobemaru = AddFigure(panel, "SlideDoor/Prefabs/", "tobemaru", "Tobemaru", ORDER_LORD);
    tobemaru->transform().SetLocalPosition(LORD_POS);
    tobemaru->transform().SetLocalScale({1.3f, 1.3f, 1});
    Pictures pictures{ATLAS};
    tobemaru_anger =
        pictures.Add(panel, "tobemaru_anger", "tobemaru_enraged_01", {CAMERA_POS.x + 10.0f, -170});
    tobemaru_anger->transform().SetLocalScale({1.8f, 1.8f, 1});
    tobemaru_anger->SetAlpha(0.0f);

    GameObject& dark = AddPanel(scene, "PanelFilter", ORDER_DARK)->gameObject();
    // Centred on the camera's x, as the camera looks straight ahead from there, and so in the
    // middle of the screen.
    kurayamiFade =
        CommonSprite::Create(dark, "AtlasSlideDoorMultiply", "kurayami_layer_01", {CAMERA_POS.x, 0});
    // Multiplying darkens what lies below: white in the picture leaves it alone, darker colours
    // dim it.
    kurayamiFade->GetSprite()->SetMaterial(
        MiniGameToolbox::CreateMaterial(MiniGameToolbox::BlendMode::Multiply));

    GameObject& nose = AddPanel(scene, "PanelSnore", ORDER_SNORE)->gameObject();
    nose.transform().SetLocalPosition(NOSE_POS);
    nose.transform().SetLocalScale({1.9f, 1.9f, 1});
    snore = Snore::Create(nose, *tobemaru);
    // Lies above the dark, and waits for ShowDream to make it active.
    m_dream = AddFigure(scene, "SlideDoor/Prefabs/", "dream", "Dream", ORDER_DREAM, false);
    m_dream->transform().SetLocalPosition({CAMERA_POS.x, 0});
}

// A lantern's light in the middle, the blue of the night at the edges: of wide windows, too.
void Room::OnFrame() {
    constexpr int32_t WIDTH = 1800, HEIGHT = 3000;
    constexpr float TO_HEIGHT = 2750.0f;
    // The picture widens once the aspect passes 1800 / 2750, about 0.65. A 9:16 screen would ask
    // for about 1547 and gets 1800; a 16:9 one gets about 4889.
    const int32_t width = std::max(WIDTH, ToInt(cam3D->Aspect() * TO_HEIGHT));
    // Resized only when the width has changed, as this runs each frame.
    if (kurayamiFade->width() != width) kurayamiFade->SetImageSize(width, HEIGHT);
}

// Builds what the endings need, all of it invisible: balloons and letters by scale zero, blade and
// backgrounds by alpha 0. Says, RisingLetter, Slash and Letter bring them out.
void Room::BuildSlash(GameObject& scene) {
    GameObject& cutin = AddPanel(scene, "PanelTobemaruSerif", ORDER_CUTIN)->gameObject();
    cutin.transform().SetLocalPosition(CUTIN_POS);
    Pictures pictures{ATLAS};
    const auto addBalloon = [&](std::string_view picture, Vec2 size, Vec3 pos) {
        Balloon balloon{pictures.Add(cutin, "Fukidashi", picture, pos), {}};
        // Sliced, so that the border keeps its shape when the plate is set to another size than
        // its picture's.
        balloon.plate->SetSpriteType(UIBasicSprite::Type::SLICED);
        balloon.plate->SetImageSize(size);
        // A child of the plate, so the words move, grow and tremble with it.
        balloon.text = pictures.Text(balloon.plate->gameObject(), "FukidashiTxt", 66, 0, "");
        balloon.text->SetParam(
            {{CommonLabel::ParamType::WIDTH, 1000}, {CommonLabel::ParamType::COLOR, Color{0, 0, 0}}});
        balloon.plate->transform().SetLocalScale({});
        return balloon;
    };
    m_calm = addBalloon("hukidashi_normal_01", {960, 220}, {-129, 60});
    // Only the calm balloon has an arrow. It hangs on the plate and so opens and closes with it.
    pictures.Add(m_calm.plate->gameObject(), "FukidashiArrow", "hukidashi_arrow_01", {330, -99}, Pivot::TOP)
        ->transform()
        .SetLocalScale({1.5f, 1.5f, 1});
    m_spiky = addBalloon("toge_hukidashi_01", {1100, 400}, {-130, 400});
    for (Ref<CommonLabel>& letter : m_snores) {
        letter = pictures.Text(cutin, "zzz", 120, 5, "");
        letter->transform().SetLocalScale({});  // and again before each turn
    }

    GameObject& slashes = AddPanel(cutin, "PanelSlash", ORDER_SLASH)->gameObject();
    slashBG = pictures.Solid(slashes, "SlashBG", CLEAR_BLACK, 4000, 4000, {}, Pivot::CENTER);
    slashFlash = pictures.Solid(slashes, "SlashFlash", CLEAR, 4000, 4000, {}, Pivot::CENTER);
    // Turning the parent lets both strokes move along plain local x while they cross the screen at
    // a slant.
    GameObject* turned = Util::CreateGameObject(&slashes, "PanelSlashEffect1");
    turned->transform().SetLocalAngles({0, 0, SLASH_ANGLE});
    slash = pictures.Add(*turned, "Slash", "hude_sumi_01", {3200, -5});
    slash->SetImageSize(4000, 80);
    // A child of the stroke, so it is carried along before Slash sends it ahead on its own.
    slashHead = pictures.Add(slash->gameObject(), "SlashHead", "hude_sumi_01", {-1700, 0});
    slashHead->SetImageSize(640, 150);
    for (const Ref<CommonSprite>& stroke : {slash, slashHead}) stroke->SetAlpha(0.0f);

    constexpr std::string_view LETTERS[] = {"txtba_01", "txtshi_01", "txtyu_01", "txttsu_01"};
    constexpr Vec3 PLACES[] = {{-450, 620}, {-140, 380}, {10, 190}, {160, 20}};
    // Places and m_letters are matched by index, so a fifth picture would need a fifth entry in
    // both.
    for (size_t i = 0; i < std::size(LETTERS); ++i) {
        m_letters[i] = pictures.Add(slashes, std::string(LETTERS[i]), LETTERS[i], PLACES[i]);
        m_letters[i]->transform().SetLocalScale({});
    }
}

}  // namespace game::slidedoor

// How the temple looks. What happens in it is in Endings.cpp.
#include "game/minigame/games/TenbinDraw/BGController.h"

#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/TenbinDraw/Balance.h"
#include "game/minigame/games/TenbinDraw/Temple.h"
#include "game/sound/SoundManager.h"

namespace game::tenbindraw {
namespace {

constexpr int32_t WIDTH = 3000;  // beyond every screen
// BuildEffects numbers the effects upwards from ORDER_EFFECTS, and that run must end below
// ORDER_LIGHT for the light to lie over them. Five single effects take 1 to 5, so the glitters
// start at 6 and have room up to 19.
constexpr Order ORDER_TEMPLE = 0, ORDER_EFFECTS = 1, ORDER_LIGHT = 20, ORDER_COIN = 21;

// From the doorway down three flights of stairs, each nearer and larger: the upper edge of each, the way from
// the middle to its statues and to its sand, and their size.
struct Flight {
    // `height` is the vertical scale of the stair picture, and BuildStairs takes 400 times it as
    // the flight's drop: CENTER runs from 57 down to 57 - 400 * 0.5 = -143.
    float top, height, statue, sand, size;
};
constexpr Flight BACK{94, 0.2f, 210, 150, 0.75f}, CENTER{57, 0.5f, 285, 225, 1.0f},
    FRONT{-33, 1, 383, 250, 1.35f};

void Mirrored(CommonSprite* sprite) { sprite->SetFlip(UIBasicSprite::Flip::HORIZONTALLY); }

// Lays a picture side by side across WIDTH. The tiled area keeps the picture's own height, so it
// repeats only sideways, and `scale` then squeezes it vertically alone: 0.2 makes a flight a fifth
// as high without narrowing its tiles.
CommonSprite* AddTiled(Pictures& pictures, GameObject& parent, std::string name, std::string_view picture,
                       float scale, Vec3 pos, Pivot pivot) {
    CommonSprite* sprite = pictures.Add(parent, std::move(name), picture, pos, pivot);
    sprite->SetSpriteType(UIBasicSprite::Type::TILED);
    sprite->SetImageSize(WIDTH, sprite->height());
    sprite->transform().SetLocalScale({1, scale, 1});
    return sprite;
}

}  // namespace

BGController* BGController::Create(GameObject& scene, float cameraDepth) {
    auto* temple = Util::CreateObject<BGController>(&scene, "PanelBack");
    // The camera is made beneath the temple, so both stand 5000 to the left together, far from
    // what is around the middle of the scene.
    temple->transform().SetLocalPosition({-5000, 0});
    temple->camBG =
        UtilZuzubell::CreateCamera(&temple->gameObject(), cameraDepth, "BGCamera",
                                   UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID));
    temple->camBG->SetClear(Camera::Clear::COLOR);
    temple->m_panelBack = &AddPanel(temple->gameObject(), "BG", ORDER_TEMPLE)->gameObject();
    Pictures pictures{ATLAS};
    temple->BuildWalls(pictures);
    temple->BuildStairs(pictures);
    temple->BuildRocks(pictures);
    temple->BuildEffects();
    // Comes last, as the restore point must hold the finished temple in its starting state, with
    // closed doors and hidden crumbs.
    temple->m_rewinder = temple->gameObject().AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    temple->m_rewinder->MakeRestorePoint(true);
    return temple;
}

void BGController::Refresh() {
    // First, or a routine still running would go on moving what the restore has just put back.
    StopRoutines();
    for (SeType loop : {SeType::JONES_OPENDOOR, SeType::JONES_FALLROCK})
        SoundManager::instance().StopSeControllCommon(loop);
    m_rewinder->Restore(true);
    face->Sleep();
    isShakeFadeOut = false;
}

void BGController::BuildWalls(Pictures& pictures) {
    GameObject& back = *m_panelBack;
    AddTiled(pictures, back, "Wall", "wall_01", 1, DOOR_POS + Vec3(0, 6), Pivot::CENTER);
    door_R = pictures.Add(back, "DoorR", "door_01");
    door_L = pictures.Add(back, "DoorL", "door_01");
    Mirrored(door_R.get());
    // The door lights are made only later, in BuildEffects, so they must be left out here;
    // OpenDoors would otherwise reach for sprites that are still null.
    OpenDoors(0.0f, false);
    face = DoorFace::Create(pictures, *door_L, *door_R);
    AddTiled(pictures, back, "Ground", "stairs_02", 1, {0, DOOR_POS.y - 180.0f}, Pivot::TOP);
    AddTiled(pictures, back, "Block", "block_01", 1, DOOR_POS + Vec3(0, 236), Pivot::BOTTOM);
    for (float side : {-1.0f, 1.0f}) {
        CommonSprite* pillar = pictures.Add(back, "Pillar", "pillar_01", DOOR_POS + Vec3(220 * side, 10));
        if (side > 0.0f) Mirrored(pillar);
    }
    AddTiled(pictures, back, "Celling", "ceilling_01", 1, DOOR_POS + Vec3(0, 326), Pivot::BOTTOM);
    for (int32_t i = 0; i < 14; ++i) {
        CommonSprite* crumb = pictures.Add(back, "Crumb", "crumb_01");
        const float size = i % 3 == 0 ? 1.0f : 0.6f;
        crumb->transform().SetLocalScale({size, size, 1});
        crumb->gameObject().SetActive(false);
        m_crumbs.push_back(crumb);
    }
}

// Each pair of front doors stands on a flight, behind the next one.
void BGController::BuildStairs(Pictures& pictures) {
    GameObject& back = *m_panelBack;
    const auto addPair = [&](std::string name, std::string_view picture, Vec3 pos, float way, float size,
                             Pivot pivot) {
        for (float side : {-1.0f, 1.0f}) {
            CommonSprite* sprite = pictures.Add(back, name, picture, pos + Vec3(way * side, 0), pivot);
            sprite->transform().SetLocalScale({size, size, 1});
            if (side > 0.0f) Mirrored(sprite);
        }
    };
    const auto addDoors = [&](DoorPair& pair, float y, float size) {
        for (float side : {-1.0f, 1.0f}) {
            // The pivot is the corner nearest the middle, so a door grows outwards with its size
            // and the way between the pair stays 2 * (DOOR_WAY - 4) wide.
            CommonSprite* door = pictures.Add(back, "Door", "door_01", {side * (DOOR_WAY - 4.0f), y},
                                              side > 0.0f ? Pivot::BOTTOM_LEFT : Pivot::BOTTOM_RIGHT);
            door->transform().SetLocalScale({size, size, 1});
            if (side > 0.0f) Mirrored(door);
            (side > 0.0f ? pair.right : pair.left) = door;
        }
    };
    const auto addFlight = [&](const Flight& flight) {
        AddTiled(pictures, back, "Stair", "stairs_01", flight.height, {0, flight.top}, Pivot::TOP);
    };
    const auto addThings = [&](const Flight& flight, float sand) {
        addPair("Statue", "stonestatue_01", {0, flight.top - 3.0f}, flight.statue, flight.size,
                Pivot::BOTTOM);
        // From the flight's lower edge another 74 down for full-size sand: for CENTER 57 - 200 -
        // 74 = -217, for BACK with half-size sand 94 - 80 - 37 = -23.
        addPair("Sand", "sand_01", {0, flight.top - 400.0f * flight.height - 74.0f * sand}, flight.sand, sand,
                Pivot::CENTER);
    };
    addFlight(BACK);
    addThings(BACK, 0.5f);
    // From here to the end things are added from far to near, since later ones are drawn over
    // earlier ones. These doors stand at 57 + 6 = 63, on the BACK flight, which runs from 94 to
    // 14.
    addDoors(m_frontDoors[0], CENTER.top + 6.0f, 2.25f);
    addFlight(CENTER);
    addThings(CENTER, 1.0f);
    addDoors(m_frontDoors[1], FRONT.top + 6.0f, 2.9f);
    // Two further pairs beside the front one, the outermost first so that the nearer overlaps it:
    // 383 + 364 = 747, then 565. addThings sets the last pair at 383.
    for (float row : {2.0f, 1.0f})
        addPair("Statue", "stonestatue_01", {0, FRONT.top - 3.0f}, FRONT.statue + 182.0f * row, FRONT.size,
                Pivot::BOTTOM);
    CommonSprite* ground =
        AddTiled(pictures, back, "Ground", "stairs_02", 1, {0, FRONT.top - 385.0f}, Pivot::TOP);
    ground->SetImageSize(WIDTH, 1000);
    addFlight(FRONT);
    addThings(FRONT, 1.0f);
    AddTiled(pictures, back, "Shadow", "shadow_01", 1, DOOR_POS + Vec3(0, 566), Pivot::TOP);
    // On tall screens one sees higher up when everything shakes.
    pictures.Solid(back, "Dark", Color::Rgb(0x231151), WIDTH, 300, DOOR_POS + Vec3(0, 565), Pivot::BOTTOM);
}

void BGController::BuildRocks(Pictures& pictures) {
    for (bool isBack : {true, false}) {
        std::vector<Ref<CommonSprite>>& list = isBack ? backRockList : rockList;
        // Sized beforehand because the odd places are filled first and list[i] must stay the rock
        // of ROCKS[i]. The back list takes the first five, so ROCKS may not have fewer.
        list.resize(isBack ? 5 : std::size(ROCKS));
        // Those at odd places lie behind the others.
        for (size_t odd : {1, 0})
            for (size_t i = odd; i < list.size(); i += 2) {
                const Rock& rock = ROCKS[i];
                CommonSprite* sprite = pictures.Add(
                    *m_panelBack, "Rock", rock.picture,
                    rock.pos + Vec3(0, ROCK_WAY - static_cast<float>(UtilZuzubell::ViewSize().y) * 0.5f));
                sprite->transform().SetLocalScale({rock.scale, rock.scale, 1});
                sprite->transform().SetLocalAngles({0, 0, rock.angle});
                if (rock.IsNear() && !isBack) sprite->SetColor({0.5f, 0.5f, 0.5f});
                list[i] = sprite;
            }
    }
}

void BGController::BuildEffects() {
    Order order = ORDER_EFFECTS;
    // `order` is captured by reference: each effect takes the next number, and setting it to
    // ORDER_COIN further down lifts good_coin above the light.
    const auto add = [&](std::string_view figure, Vec3 pos, float scale = 1.0f) {
        GameObject* effect =
            AddFigure(gameObject(), "TenbinDraw/Prefabs/", figure, std::string(figure), order++, false);
        effect->transform().SetLocalPosition(pos);
        effect->transform().SetLocalScale({scale, scale, 1});
        return effect;
    };
    cool_treasure = add("cool_takara", DOOR_POS + Vec3(0, -540));
    cool_coin = add("34_effect_coin", DOOR_POS);
    zuzu_close = add("zuzubell_closed", {0, FRONT.top + 300.0f});
    zuzu_smoke_back = add("34_effect_smoke_1", DOOR_POS, 1.5f);
    zuzu_smoke_center = add("34_effect_smoke_1", DOOR_POS + Vec3(0, 120), 4.0f);
    for (Vec3 pos : GLITTERS) cool_glitter_list.push_back(add("34_effect_kira", pos));

    GameObject& light = AddPanel(gameObject(), "PanelLight", ORDER_LIGHT)->gameObject();
    doorLight_1 = CommonSprite::Create(light, ATLAS, "door_light_1", DOOR_POS);
    doorLight_2 = CommonSprite::Create(light, "AtlasTenbinDrawAdditive", "door_light_2", DOOR_POS);
    doorLight_2->GetSprite()->SetMaterial(
        MiniGameToolbox::CreateMaterial(MiniGameToolbox::BlendMode::Additive));
    // Now that both lights exist, this sizes them for closed doors, that is to nothing, before
    // Create takes the restore point.
    OpenDoors(0.0f);
    order = ORDER_COIN;
    good_coin = add("good_coin", {0, FRONT.top - 385.0f});
}

// Light comes out between them.
void BGController::OpenDoors(float way, bool withLights) {
    // Each door reaches 1.5 past the middle, so at `way` 0 they overlap by 3 and show no gap. Both
    // move by `way`, which opens 2 * way - 3 between them: 37 for a way of 20.
    const Vec3 half{DOOR_WIDTH * 0.5f - 1.5f + way, 0};
    door_R->transform().SetLocalPosition(DOOR_POS + half);
    door_L->transform().SetLocalPosition(DOOR_POS - half);
    if (!withLights) return;
    // The light spreads to six times `way`: with a picture 120 wide, a way of 20 gives scale 1.
    // doorLight_1 has its full height from the first crack on, while doorLight_2 grows evenly in
    // both directions at two thirds of that scale.
    const float wide = way / static_cast<float>(doorLight_1->width()) * 6.0f;
    doorLight_1->transform().SetLocalScale({wide, way > 0.0f ? 1.0f : 0.0f, 1});
    doorLight_2->transform().SetLocalScale({wide / 1.5f, wide / 1.5f, 1});
}

}  // namespace game::tenbindraw

/*
 * Builds the sea view out of flat pictures and puts it back to its opening state. Build lays sky,
 * sea and ice on a back panel, adds the figures above it and hangs the balloons on a front panel.
 * PlaceCliff stores the cliff's end in m_cliffEnd and Reset places the hero from it, so a change
 * of course reaches him with the next Reset. The other methods work on objects that Build made, so
 * Build has to run first.
 */
#include "game/minigame/games/FirstPenguin/SideView.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/FirstPenguin/Hero.h"

namespace game::firstpenguin {
namespace {

constexpr int32_t SKY_WIDTH = 16000, SKY_HEIGHT = 5000;
constexpr float MIDDLE = 6000.0f;  // of sky and sea
constexpr float CLIFF_HEIGHT = 400.0f, CLIFF_SIZE = 3.2f;
constexpr Vec3 CLIFF_OFFSET{-760, 150};  // of its picture's upper edge from its end
// Where each course ends
constexpr float COURSE_ENDS[] = {1791.7f, 1791.7f, 1307.6f, 1307.6f, 1738.1f, 1791.7f};

// Two rows of floes each, the nearest ones the largest.
struct DriftRow {
    // Counts both rows together and is halved in BuildIce: 24 gives two rows of 12. With an odd
    // count the extra floe would go to the second row.
    int32_t count;
    float smallest, largest;  // parts of the picture's size
    // The slot of a floe and the gap to the next one. In the first entry floes stand 525 + 55 =
    // 580 apart, and rows 126 + 66 = 192.
    Vec2 footprint, spacing;
};
constexpr DriftRow DRIFT_ICE[] = {{24, 0.6f, 0.8f, {525, 126}, {55, 66}},
                                  {16, 1.1f, 1.4f, {918, 221}, {65, 78}},
                                  {12, 1.8f, 2.0f, {1312, 316}, {100, 120}}};
// The figures are given orders from FIGURES to FIGURES + 4, that is 2 to 6, so the balloons at 12
// stay in front of them.
constexpr Order BACKGROUND = 0, FIGURES = 2, BALLOONS = 12;

}  // namespace

void SideView::Build() {
    Pictures pictures{ATLAS_NAME};
    GameObject& background = AddPanel(gameObject(), "PanelBG", BACKGROUND)->gameObject();
    BuildBackground(pictures, background);
    BuildIce(pictures, background);

    girlPenguin = AddFigure(gameObject(), DIR_PATH, "penguin_girl", "girlPenguin", FIGURES);
    playerPenguin2d = Util::CreateGameObject(&gameObject(), "Penguin");
    penguinRotObj = AddHero(*playerPenguin2d, "penguinBoy", FIGURES + 1);
    whale = AddFigure(gameObject(), DIR_PATH, "whale", "whale", FIGURES + 2);
    penguin_splash = AddFigure(gameObject(), DIR_PATH, "effect_splash", "splash", FIGURES + 3, false);
    penguin_splash->transform().SetLocalScale(Scale(1.7f));
    snowSmokeLanding =
        AddFigure(gameObject(), DIR_PATH, "effect_smoke_landing", "snowSmokeLanding", FIGURES + 4, false);

    Pictures words{ATLAS_NAME};
    GameObject& front = AddPanel(gameObject(), "PanelWords", BALLOONS)->gameObject();
    help.object = &words.Add(front, "fukidashiHelp", "fukidashi_help")->gameObject();
    fukidashiM = SpeechPlate::Create(front, "fukidashiM", words, BALLOON_SIZE);
    fukidashiF = SpeechPlate::Create(front, "fukidashiF", words, BALLOON_SIZE);
    // Gives m_cliffEnd a value, so that a Reset before any choice of course doesn't put the hero
    // near the origin.
    PlaceCliff(0);
}

void SideView::BuildBackground(Pictures& pictures, GameObject& parent) {
    constexpr float SKY_BOTTOM = -750.0f;
    CommonSprite* low =
        pictures.Add(parent, "Sky3", "sky_gradation_under", {MIDDLE, SKY_BOTTOM}, Pivot::BOTTOM);
    low->SetImageSize(SKY_WIDTH, SKY_HEIGHT / 2);
    // The lower half spans -750 to 1750. The upper one starts at 1748, and the overlap of two
    // units keeps a gap from showing at the seam.
    CommonSprite* high =
        pictures.Add(parent, "Sky1", "sky_gradation_top",
                     {MIDDLE, SKY_BOTTOM + static_cast<float>(SKY_HEIGHT / 2 - 2)}, Pivot::BOTTOM);
    high->SetImageSize(SKY_WIDTH, SKY_HEIGHT / 2);

    for (int32_t i = 0; i < 34; ++i) {
        CommonSprite* cloud =
            pictures.Add(parent, "cloud" + std::to_string(i + 1), "cloud01",
                         {Chance().Float(300.0f, 11000.0f), Chance().Float(500.0f, 3600.0f)});
        // Clouds 0, 3, 6 and so on may grow to five times the picture's size, the others to three
        // times.
        const float size = Chance().Float(1.5f, i % 3 == 0 ? 5.0f : 3.0f);
        cloud->SetImageSize(Vec2{static_cast<float>(cloud->width()), static_cast<float>(cloud->height())} *
                            size);
        cloud->SetAlpha(Chance().Float(0.4f, 0.85f));
    }
    for (auto [name, count, first, step] :
         {std::tuple("mountain01", 12, 4100.0f, 600.0f), std::tuple("iceberg01", 9, 2500.0f, 1000.0f)}) {
        for (int32_t i = 0; i < count; ++i) {
            // The random shift is smaller than either step, so neighbours keep their order from
            // left to right. The foot lies six units under the water's surface, which leaves no
            // gap above the sea.
            const Vec3 pos(first + step * static_cast<float>(i) + Chance().Float(0.0f, 150.0f), -6);
            CommonSprite* far = pictures.Add(parent, name + std::to_string(i + 1), name, pos, Pivot::BOTTOM);
            far->SetImageSize(Vec2{static_cast<float>(far->width()), static_cast<float>(far->height())} *
                              Chance().Float(1.0f, 1.5f));
        }
    }
    // Tiled at the picture's own height, the strip repeats sideways and not downwards. The picture
    // below it begins two units above the strip's lower edge to cover the seam.
    CommonSprite* sea = pictures.Add(parent, "Sea", "sea", {MIDDLE, 0}, Pivot::TOP);
    sea->SetSpriteType(UIBasicSprite::Type::TILED);
    sea->SetImageSize(SKY_WIDTH, sea->height());
    pictures
        .Add(parent, "Sea_T", "sea_50x50", {MIDDLE, 2.0f - static_cast<float>(sea->height())}, Pivot::TOP)
        ->SetImageSize(SKY_WIDTH, 6000);
}

void SideView::BuildIce(Pictures& pictures, GameObject& parent) {
    // Half the height of an end piece once it is drawn at scale 2.5, so a picture 200 high would
    // give 250. The centre hangs by its top edge and needs this to line up with the ends.
    const float half =
        static_cast<float>(pictures.Add(parent, "iceberg_goalL", "goal_left")->height()) * 1.25f;
    GameObject& left = *parent.Find("iceberg_goalL");
    left.transform().SetLocalScale({2.5f, 2.5f, 1});
    left.transform().SetLocalPosition(ICE - Vec3(ICE_EDGE_WIDTH * 0.5f, 0));
    CommonSprite* centre =
        pictures.Add(parent, "iceberg_goalC", "goal_bottom", ICE + Vec3(-1, half), Pivot::TOP_LEFT);
    centre->SetSpriteType(UIBasicSprite::Type::TILED);
    // The size counts before the scale, so the centre is 600 * 2.5 = 1500 wide. It runs from 6899
    // to 8399 and laps one unit over the ends, which meet it at 6900 and 8398.
    centre->SetImageSize(600, centre->height());
    centre->transform().SetLocalScale({2.5f, 2.5f, 1});
    CommonSprite* right =
        pictures.Add(parent, "iceberg_goalR", "goal_left", ICE + Vec3(1498 + ICE_EDGE_WIDTH * 0.5f, 0));
    // The negative x scale mirrors the picture, so both ends share one.
    right->transform().SetLocalScale({-2.5f, 2.5f, 1});

    cliff = pictures.Add(parent, "cliff", "cliff_flat", {}, Pivot::TOP);
    cliff->transform().SetLocalScale({CLIFF_SIZE, CLIFF_SIZE, 1});

    float y = -250.0f;
    for (const DriftRow& row : DRIFT_ICE) {
        const float step = row.footprint.x + row.spacing.x, down = row.footprint.y + row.spacing.y;
        for (int32_t i = 0; i < row.count; ++i) {
            const int32_t half = row.count / 2;
            const bool isSecond = i >= half;
            // The second row is moved by half a footprint, so its floes stand between those of the
            // first. The random shift goes left and up by a part of the spacing, which uses up the
            // gap and not the neighbour's slot.
            const Vec3 pos(2000.0f + step * static_cast<float>(isSecond ? i - half : i) +
                               (isSecond ? row.footprint.x * 0.5f : 0.0f) - row.spacing.x * Chance().Float(),
                           y - (isSecond ? down : 0.0f) + row.spacing.y * Chance().Float());
            CommonSprite* floe = pictures.Add(parent, "driftIce", Chance().Bool() ? "iceberg02" : "iceberg03",
                                              pos, Pivot::TOP_LEFT);
            floe->SetImageSize(Vec2{static_cast<float>(floe->width()), static_cast<float>(floe->height())} *
                               Chance().Float(row.smallest, row.largest));
        }
        // Two rows were laid, so the next size starts below both: -250, then -634, then -1232.
        y -= down * 2.0f;
    }
}

void SideView::PlaceCliff(size_t course) {
    // A course past the last one gets the last one's end: course 9 reads entry 5, and the index
    // can't leave the table.
    m_cliffEnd = {COURSE_ENDS[std::min(course, COURSE_NUM - 1)], CLIFF_HEIGHT};
    cliff->transform().SetLocalPosition(m_cliffEnd + CLIFF_OFFSET);
}

void SideView::Reset() {
    for (GameObject* object : {playerPenguin2d.get(), penguinRotObj.get(), girlPenguin.get(), whale.get(),
                               help.object.get(), fukidashiM.object.get(), fukidashiF.object.get()}) {
        // Tweens go first, or one still running would overwrite the values set below.
        Util::ClearMyTween(object);
        object->transform().SetLocalAngles({});
        object->transform().SetLocalScale(Scale(1.0f));
        object->SetActive(true);
    }
    // The loop above gave the balloons full scale. Here they shrink to nothing but stay active, so
    // opening one later takes just a change of scale.
    for (const Ref<GameObject>& closed : {help.object, fukidashiM.object, fukidashiF.object})
        closed->transform().SetLocalScale({});
    penguin_splash->SetActive(false);
    snowSmokeLanding->SetActive(false);
    // On course 0 this is x 1791.7 - 617 = 1174.7 and y 400 - 204 = 196.
    playerPenguin2d->transform().SetLocalPosition(m_cliffEnd - Vec3(617, 204));
    penguinRotObj->transform().SetLocalPosition({});
    girlPenguin->transform().SetLocalPosition(GIRL);
    help.object->transform().SetLocalPosition(GIRL + Vec3(70, 220));
    whale->transform().SetLocalPosition(WHALE);
    // Found by name, which must stay the one given to AddHero in Build.
    AskFigure(*playerPenguin2d->Find("penguinBoy"), "def");
    AskFigure(*girlPenguin, "help");
    AskFigure(*whale, "attack");
}

void SideView::ShowSplash(Vec3 pos) {
    // Moved before the restart, so the effect doesn't begin at its last place. There is one splash
    // object, so a second call takes it away from the first.
    penguin_splash->transform().SetLocalPosition(pos);
    Restart(*penguin_splash);
}

void SideView::ShowLanding(Vec3 pos) {
    snowSmokeLanding->transform().SetLocalPosition(pos);
    Restart(*snowSmokeLanding);
}

}  // namespace game::firstpenguin

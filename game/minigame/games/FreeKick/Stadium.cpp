/*
 * Builds the scenery of the free kick and keeps its spectators moving. Create stacks the tiers of
 * the stand, lays the lawn with its lines, the shadow panel and the aim strip, and ends with
 * Reset. AddAudience gathers crowds and streamers in m_crowds and m_streamers, and Reset and Cheer
 * later work on these two lists alone. A streamer's active flag tells Cheer which ones Reset left
 * out. Lawn and ShowAim rely on what AddLawn has made, so nothing may call them before it has run.
 */
#include "game/minigame/games/FreeKick/Stadium.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/Crowd.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/FreeKick/Pictures.h"
#include "game/minigame/games/FreeKick/Shot.h"

namespace game::freekick {
namespace {

constexpr Order STANDS = 0, LAWN = 1, SHADOWS = 2, AIM = 5;
// A quarter turn about x lays a panel flat, so the second coordinate of whatever lies on it is the
// pitch's z.
constexpr Vec3 ON_THE_GROUND{90, 0, 0};

// A stand, down from its upper edge
constexpr float LAWN_WIDTH = 7600.0f, LAWN_LENGTH = 2700.0f, TIER_HEIGHT = 759.0f;
constexpr float STAND_LEFT = -3800.0f, STAND_WIDTH = 5700.0f;  // wide windows see far to the left
constexpr float CEILING_HEIGHT = 130.0f, WALL_HEIGHT = 630.0f, LIGHT_SPACING = 150.0f;
constexpr float AUDIENCE_SPACING = 205.0f, ROW_HEIGHT = 70.0f, CHEERS_SPACING = 220.0f, AD_WIDTH = 175.0f;
constexpr int AUDIENCE_ROWS = 5, TIERS = 3, ADS = 33;
constexpr Color CEILING_COLOR = Color::Rgb(0x2A2462), WALL_COLOR = Color::Rgb(0x4B3FA0);

}  // namespace

Stadium* Stadium::Create(GameObject& pitch) {
    auto* stadium = Util::CreateObject<Stadium>(&pitch, "Stadium");
    // Tilts the stand alone: AddLawn hangs its panels on the pitch itself, which stays level.
    stadium->transform().SetLocalAngles({5, 0, 0});
    for (int number = 1; number <= TIERS; ++number) stadium->AddTier(number);
    stadium->AddLawn(pitch);
    // Has to come last, since it hides m_aim and sets going the crowds and streamers made above.
    stadium->Reset();
    return stadium;
}

// A tier hangs down from its origin, and the next one overlaps it by 5. Tier 1 has its upper edge
// at 754, tier 2 at 1508 with its foot at 749, so no gap opens between them.
void Stadium::AddTier(int number) {
    constexpr float OVERLAP = 5.0f;
    GameObject& tier = AddPanel(gameObject(), "BG", STANDS)->gameObject();
    tier.transform().SetLocalPosition({0, static_cast<float>(number) * (TIER_HEIGHT - OVERLAP), 0});
    Order depth = 0;
    AddSolid(tier, "ceiling", CEILING_COLOR, depth++, {STAND_WIDTH, CEILING_HEIGHT}, {STAND_LEFT, 0},
             Pivot::TOP_LEFT);
    // Starts one unit inside the ceiling, at -129, to leave no seam, and so ends exactly at -759,
    // the tier's foot.
    AddSolid(tier, "wall", WALL_COLOR, depth++, {STAND_WIDTH, WALL_HEIGHT}, {STAND_LEFT, 1 - CEILING_HEIGHT},
             Pivot::TOP_LEFT);
    for (float x = 0; x <= STAND_WIDTH; x += LIGHT_SPACING)
        AddPicture(tier, "light", "stadium_light", depth, {STAND_LEFT + x, -CEILING_HEIGHT * 0.5f});
    // Only tall screens show the third tier, and little but its boards.
    if (number < TIERS) AddAudience(tier, ++depth);
    // 33 boards of 175 reach 5775, just past the stand's 5700. The added hundred keeps them in
    // front of people and streamers.
    for (int i = 0; i < ADS; ++i)
        AddPicture(tier, "ad", i % 2 ? "stadium_ad02" : "stadium_ad01", depth + 100,
                   {STAND_LEFT + AD_WIDTH * static_cast<float>(i), -TIER_HEIGHT}, Pivot::BOTTOM_LEFT);
}

// Groups of three strips of people, from the back row to the front one.
void Stadium::AddAudience(GameObject& tier, Order depth) {
    constexpr std::string_view STRIPS[] = {"stadium_audience_a", "stadium_audience_b", "stadium_audience_c"};
    constexpr Vec2 PLACES[] = {{-31, 18}, {0, 0}, {-24, 0}};
    constexpr float LOWEST_ROW = 60.0f;  // above the boards' foot
    auto* crowd = Util::CreateObject<Crowd>(&tier, "Audience");
    crowd->transform().SetLocalPosition({STAND_LEFT, -TIER_HEIGHT + LOWEST_ROW});
    crowd->Init(Assets::LoadResAtlas(ATLAS));
    crowd->SetDepth(depth);
    int group = 0;
    // The group's number runs on from row to row. With 29 groups in a row its parity flips at the
    // next one, so the two arrangements of strips alternate upwards as well as sideways.
    for (int row = AUDIENCE_ROWS - 1; row >= 0; --row)
        for (float x = -AUDIENCE_SPACING * 0.5f; x <= STAND_WIDTH; x += AUDIENCE_SPACING, ++group)
            for (int k = 0; k < 3; ++k)
                crowd->Add(
                    STRIPS[group % 2 ? k : 2 - k],
                    PLACES[k] + Vec2{x + (group % 2 ? 0.0f : 12.0f), ROW_HEIGHT * static_cast<float>(row)});
    m_crowds.push_back(crowd);

    Random& dice = Chance();
    for (float x = 0; x <= STAND_WIDTH; x += CHEERS_SPACING) {
        const Vec3 place(STAND_LEFT + x, -CEILING_HEIGHT - 0.7f * WALL_HEIGHT);
        CommonSprite* cheers = AddPicture(tier, "cheers", "cheers", depth + 1, place, Pivot::BOTTOM);
        cheers->transform().SetLocalAngles({0, 0, dice.Float(0, 30)});
        m_streamers.push_back({cheers, place});
    }
}

void Stadium::Throw(Streamer& streamer) {
    constexpr float TIME = 1.2f;
    Random& dice = Chance();
    streamer.shown->gameObject().SetActive(true);
    // An earlier throw may have left the picture anywhere on its way, so it goes back to the place
    // remembered for it.
    streamer.shown->transform().SetLocalPosition(streamer.place);
    streamer.shown->SetAlpha(0.0f);
    MyTween* tween = MyTween::Add(&streamer.shown->gameObject(), TIME, 0.0f, MyTween::Loop::LOOP);
    tween->Move(streamer.place + Vec3(0, dice.Float(180, 290)), &MyTween::EaseSineInOut)
        ->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseSineInOut);
    // A random point within the loop keeps the streamers from rising in step.
    tween->time = dice.Float(0, TIME);
}

// One streamer in three flies and the others are switched off. Two tiers with 26 streamers apiece
// make 52, of which 18 fly and 34 wait for Cheer.
void Stadium::Reset() {
    ShowAim(false);
    for (const Ref<Crowd>& crowd : m_crowds) crowd->Sway();
    for (size_t i = 0; i < m_streamers.size(); ++i) {
        if (i % 3 == 0) {
            Throw(m_streamers[i]);
        } else {
            m_streamers[i].shown->gameObject().SetActive(false);
        }
    }
}

// Streamers already in flight are left alone, so their loops run on without a jump.
void Stadium::Cheer() {
    for (const Ref<Crowd>& crowd : m_crowds) crowd->Jump(15.0f, 0.11f);
    for (Streamer& streamer : m_streamers)
        if (!streamer.shown->gameObject().ActiveSelf()) Throw(streamer);
}

void Stadium::AddLawn(GameObject& pitch) {
    GameObject& grounds = AddPanel(pitch, "Grounds", LAWN)->gameObject();
    grounds.transform().SetLocalAngles(ON_THE_GROUND);
    CommonSprite* lawn = AddPicture(grounds, "Ground", "lawn", 0, {}, Pivot::TOP);
    lawn->SetSpriteType(UIBasicSprite::Type::TILED);
    // Hung by its upper edge at z 0, the lawn reaches back to z -2700, just behind the camera's
    // -2600.
    lawn->SetImageSize(Vec2{LAWN_WIDTH, LAWN_LENGTH});
    CommonSprite* filter = AddPicture(grounds, "Filter", "lawn_gradation", 1, {}, Pivot::TOP);
    filter->SetImageSize(Vec2{LAWN_WIDTH, LAWN_LENGTH});
    filter->SetAlpha(200.0f / 255.0f);

    // The area's front line lies at -350 - 560 = -910. It is one thickness longer than twice AREA,
    // which closes the corners with the side lines.
    constexpr float THICK = 16.0f, AREA = 850.0f, AREA_LENGTH = 560.0f, PENALTY_LINE = -1950.0f;
    const struct {
        Vec2 size;
        Vec3 pos;
        float alpha = 1.0f;
    } lines[] = {
        {{LAWN_WIDTH, THICK}, {0, GOAL_LINE}},
        {{THICK, AREA_LENGTH}, {-AREA, GOAL_LINE - AREA_LENGTH * 0.5f}},
        {{THICK, AREA_LENGTH}, {AREA, GOAL_LINE - AREA_LENGTH * 0.5f}},
        {{2 * AREA + THICK, THICK}, {0, GOAL_LINE - AREA_LENGTH}},
        {{LAWN_WIDTH, THICK}, {0, PENALTY_LINE}, 0.75f},
    };
    for (const auto& line : lines) {
        CommonSprite* shown = AddPicture(grounds, "line", "goal_line", 2, line.pos);
        shown->SetImageSize(line.size);
        shown->SetAlpha(line.alpha);
    }
    for (bool isLeft : {false, true}) {
        // The picture holds half of the arc; the second copy is mirrored at x 0.
        CommonSprite* arc = AddPicture(grounds, "penaltyAreaCircle", "line_2", 2, {0, PENALTY_LINE},
                                       isLeft ? Pivot::TOP_RIGHT : Pivot::TOP_LEFT);
        if (!isLeft) arc->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
        arc->SetAlpha(0.75f);
        arc->transform().SetLocalScale(Scale(3.2f));
    }
    // Balls and keepers stand out against the goal.
    AddSolid(AddPanel(pitch, "InTheGoal", LAWN)->gameObject(), "dark", Color::Rgb(0x1B0C4A, 0.55f), 3,
             {GOAL_SIZE.x, GOAL_SIZE.y}, {0, GOAL_SIZE.y * 0.5f, GOAL_LINE + GOAL_SIZE.z}, Pivot::CENTER);
    // Stays empty here; Lawn() hands it out to whoever needs a place for shadows.
    m_lawn = &AddPanel(pitch, "Shadows", SHADOWS)->gameObject();
    m_lawn->transform().SetLocalAngles(ON_THE_GROUND);

    constexpr float AIM_HEIGHT = 293.0f;
    // Runs from the left post to where THRESHOLD_COOL crosses the line: 800 - 1235 * 0.955 is
    // about -379.4, so the strip is some 70.6 wide.
    m_aim = AddSolid(AddPanel(pitch, "Aim", AIM)->gameObject(), "goalPost", {1, 0, 0}, 0,
                     {CalPosFromProg(THRESHOLD_COOL) - POST_X, AIM_HEIGHT}, {POST_X, 0, POST_Z},
                     Pivot::BOTTOM_LEFT);
}

void Stadium::ShowAim(bool on) { m_aim->SetAlpha(on ? 0.5f : 0.0f); }

}  // namespace game::freekick

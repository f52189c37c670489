/*
 * Builds a moving sky over a mountain, with rings spreading from its top, twinkling stars and
 * drifting clouds. Init creates it all; Show and Hide then switch the rings and the upper clouds
 * on and off together with the object. Rings and stars are ordered by sorting order, while the
 * clouds and the mountain lie on a panel in front of them and are ordered by depth within it. Each
 * upper cloud keeps itself going, as SetMoveCloud calls itself again at the end of every crossing
 * until Hide clears the tween.
 */
#include "game/match/lobby/MatchingLobbyOnlineBg.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/EarthRings.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "LobbyOnline";
constexpr Color COLOR_BG_SOLID = Color::Rgb(0xE6434A);
constexpr Color COLOR_SP_CLOUD_UNDER = Color::Rgb(0xFDE88E);
constexpr Color COLOR_SP_RING{1.0f, 1.0f, 1.0f, 0.3f}, COLOR_SP_STAR{1.0f, 1.0f, 1.0f, 0.6f};

constexpr float SP_RING_SCALE_MIN = 0.01f;
constexpr Vec3 MOUNTAIN_TOP{0, -20};

constexpr int32_t SP_STAR_NUM_W = 4, SP_STAR_NUM_H = 4;
constexpr float SP_STAR_SCALE_MIN = 0.3f, SP_STAR_SCALE_MAX = 0.8f;
constexpr float STAR_TIME_MIN = 1.0f, STAR_TIME_MAX = 1.5f, STAR_PAUSE = 0.2f;

constexpr int32_t SP_CLOUD_NUM = 4, SP_CLOUD_WIDTH = 358;
constexpr float SP_CLOUD_MOVE_TIME_MIN = 20.0f, SP_CLOUD_MOVE_TIME_MAX = 25.0f;
constexpr int32_t SP_CLOUD_POS_Y_MIN = 50;
constexpr float SP_CLOUD_SCALE_MIN = 0.8f, SP_CLOUD_SCALE_MAX = 1.0f;
// Far outside the view, where the clouds wait while they have no tween.
constexpr Vec3 CLOUD_PARK{5000, 0};

constexpr int32_t UNDER_CLOUD_NUM = 7;
constexpr float UNDER_CLOUD_TIME = 30.0f;

}  // namespace

void MatchingLobbyOnlineBg::Init() {
    constexpr Size COVER{ViewArea::COVER_SIZE, ViewArea::COVER_SIZE};
    m_panelOnRing = Util::CreateObject<UIPanel>(&gameObject(), "Panel On Ring");
    GameObject& front = m_panelOnRing->gameObject();

    m_spBg = CommonSprite::Create(gameObject(), ATLAS, "zenkoku_bg_sky");
    // Read before the size is changed below, since the solid fill is placed by this height too.
    const int32_t skyHeight = m_spBg->height();
    m_spBg->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spBg->SetPivot(Pivot::BOTTOM);
    m_spBg->SetImageSize(ViewArea::COVER_SIZE, skyHeight - 4);
    m_spBg->transform().SetLocalPosition({0.0f, static_cast<float>(-(ViewArea::ViewHeight() / 2))});
    // Overlaps the sky by 2, so no gap shows between them: a sprite 600 high is cut to 596, and
    // the fill begins at 594. The foot overlaps the lower edge by 2 likewise. SetDepth puts both
    // behind the sky.
    m_spBgSolid = CreateFill(m_spBg->gameObject(), ATLAS, Pivot::BOTTOM,
                             {0.0f, static_cast<float>(skyHeight - 6)}, COVER, COLOR_BG_SOLID);
    m_spBgFoot =
        CreateFill(m_spBg->gameObject(), ATLAS, Pivot::TOP, {0.0f, 2.0f}, COVER, COLOR_SP_CLOUD_UNDER);
    for (int32_t i = 0; i < SP_CLOUD_NUM; ++i)
        m_spClouds.push_back(CommonSprite::Create(front, ATLAS, "zenkoku_bg_sky_cloud", CLOUD_PARK));
    m_spBgMoountain = CommonSprite::Create(front, ATLAS, "zenkoku_bg_mountain");
    m_spBgMoountain->SetPivot(Pivot::TOP);
    m_spBgMoountain->transform().SetLocalPosition({});

    auto space =
        BaseSceneController::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH, "SpaceSprites");
    m_rings = Util::CreateObject<EarthRings>(&gameObject(), "Rings");
    m_rings->m_scaleStart = SP_RING_SCALE_MIN;
    for (Color& color : m_rings->m_colors) color = COLOR_SP_RING;
    m_rings->Init(space);
    // Needs the mountain, whose position it reads: the rings' centre is 20 below the mountain's
    // upper edge.
    m_rings->transform().SetLocalPosition(GetMountainTopPos());
    CreateStars();
    CreateUnderClouds();
    SetDepth(0);
    SetSortingOrder(0);
}

// One near each point of a grid over the upper half.
void MatchingLobbyOnlineBg::CreateStars() {
    auto space =
        BaseSceneController::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH, "SpaceSprites");
    const auto cellWidth = static_cast<float>(ViewArea::ViewWidth() / (SP_STAR_NUM_W - 1));
    // Three gaps for four rows, from 100 below the middle to the top of the view. A height of 1136
    // gives 668 / 3 = 222, so the rows lie at -100, 122, 344 and 566.
    const auto cellHeight = static_cast<float>((ViewArea::ViewHeight() / 2 + 100) / (SP_STAR_NUM_H - 1));
    const auto left = static_cast<float>(-(ViewArea::ViewWidth() / 2));
    for (int32_t i = 0; i < SP_STAR_NUM_W * SP_STAR_NUM_H; ++i) {
        auto* star = Util::CreateObject<SpriteRenderer>(&gameObject(), "Star");
        star->SetSprite(Sprite::FromAtlas(space, "bg_kira_2"));
        star->SetColor(COLOR_SP_STAR);
        const float x =
            left + cellWidth * (static_cast<float>(i % SP_STAR_NUM_W) + Chance().Float(-0.25f, 0.25f));
        // Star 6 belongs to column 2, row 1. A shift of a quarter cell at most keeps neighbours at
        // least half a cell apart.
        const float y = cellHeight * (static_cast<float>(i / SP_STAR_NUM_W) + Chance().Float(-0.25f, 0.25f));
        star->transform().SetLocalPosition({x, y - 100.0f});
        star->transform().SetLocalScale(Scale(SP_STAR_SCALE_MIN));
        const float time = Chance().Float(STAR_TIME_MIN, STAR_TIME_MAX);
        MyTween* twinkle = MyTween::Add(&star->gameObject(), time, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        twinkle->Scale(Scale(SP_STAR_SCALE_MAX), &MyTween::EaseSineInOut);
        twinkle->SetPingPongDelay(STAR_PAUSE);
        twinkle->SetLoopDelay(STAR_PAUSE);
        // Begins somewhere within the first swing, so that the stars don't twinkle in step.
        twinkle->time = Chance().Float(0.0f, time);
        m_sprStars.push_back(star);
    }
}

void MatchingLobbyOnlineBg::CreateUnderClouds() {
    constexpr Size COVER{ViewArea::COVER_SIZE, ViewArea::COVER_SIZE};
    const int32_t width = ViewArea::ViewWidth();
    // If the mountain reaches the bottom of the view, there is nothing below it to cover.
    // m_spUnderSolid then stays unset and m_spUnderCloud empty.
    if (ViewArea::ViewHeight() / 2 <= m_spBgMoountain->height()) return;
    const auto top = static_cast<float>(-(m_spBgMoountain->height() - 2));
    GameObject& front = m_panelOnRing->gameObject();
    m_spUnderSolid = CreateFill(front, ATLAS, Pivot::TOP, {0.0f, top}, COVER, COLOR_SP_CLOUD_UNDER);

    GameObject* band = Util::CreateGameObject(&front, "Root Under Cloud");
    // Half of 358, so the band slides from 179 right of the middle to 179 left of it in 30
    // seconds, and then begins again at the right.
    const Vec3 way{SP_CLOUD_WIDTH / 2, 0};
    band->transform().SetLocalPosition(way + Vec3{0.0f, top});
    MyTween::Add(band, UNDER_CLOUD_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Move(Vec3{0.0f, top} - way, &MyTween::EaseLiner);
    // With a view 640 wide the seven stand 160 apart, from -499 to 461. Even with the band 179 to
    // the right, the first one's centre is at -320, on the left edge; at the other end the last
    // one's is at 282, and its half width of 179 reaches past the right edge at 320.
    for (int32_t i = 0; i < UNDER_CLOUD_NUM; ++i)
        m_spUnderCloud.push_back(CommonSprite::Create(
            *band, ATLAS, "zenkoku_bg_sky_cloud",
            {static_cast<float>(-(width + SP_CLOUD_WIDTH) / 2 + i * (width / 4)), 0.0f}));
}

Vec3 MatchingLobbyOnlineBg::GetMountainTopPos() const {
    return m_spBgMoountain->transform().LocalPosition() + MOUNTAIN_TOP;
}

Order MatchingLobbyOnlineBg::SetDepth(Order depth) {
    return m_depthMax = SetDepths(depth, m_spBgSolid, m_spBgFoot, m_spBg, m_spClouds, m_spBgMoountain,
                                  m_spUnderSolid, m_spUnderCloud);
}

Order MatchingLobbyOnlineBg::SetSortingOrder(Order order) {
    // The panel gets its order last, which brings mountain and clouds in front of the rings and
    // stars.
    order = m_rings->SetSortingOrder(order);
    for (const auto& star : m_sprStars) order = star->SetSortingOrder(order);
    return m_sortingOrderMax = m_panelOnRing->SetOrder(order);
}

void MatchingLobbyOnlineBg::Show() {
    // A second call must not set the clouds back on their way. It also means that the object has
    // to be inactive for Show to start anything.
    if (gameObject().ActiveSelf()) return;
    gameObject().SetActive(true);
    m_rings->Wave();
    // Four clouds begin at 0, 0.25, 0.5 and 0.75 of their crossing, so they are spread over the
    // sky at once.
    for (size_t i = 0; i < m_spClouds.size(); ++i)
        SetMoveCloud(i, static_cast<float>(i) / static_cast<float>(m_spClouds.size()));
}

void MatchingLobbyOnlineBg::Hide() {
    m_rings->Stop();
    for (const auto& cloud : m_spClouds) {
        // Without its tween a cloud never reaches OnFinish, and so its chain of crossings ends
        // here.
        cloud->ClearMyTween();
        cloud->transform().SetLocalPosition(CLOUD_PARK);
        cloud->transform().SetLocalScale(Scale(1.0f));
    }
    gameObject().SetActive(false);
}

// From beyond the right edge to beyond the left one, and again.
void MatchingLobbyOnlineBg::SetMoveCloud(size_t index, float initTimeRate) {
    CommonSprite& cloud = *m_spClouds[index];
    const auto y = static_cast<float>(SP_CLOUD_POS_Y_MIN +
                                      Chance().Int(0, ViewArea::ViewHeight() / 2 - SP_CLOUD_POS_Y_MIN));
    // Half the view and half the cloud, and 5 more: 640 and 358 give 504, so the cloud's left edge
    // starts just outside. Its scale is at most 1, so it can't reach in.
    const auto edge = static_cast<float>((ViewArea::ViewWidth() + cloud.width()) / 2 + 5);
    cloud.transform().SetLocalPosition({edge, y});
    cloud.transform().SetLocalScale(Scale(Chance().Float(SP_CLOUD_SCALE_MIN, SP_CLOUD_SCALE_MAX)));
    const float time = Chance().Float(SP_CLOUD_MOVE_TIME_MIN, SP_CLOUD_MOVE_TIME_MAX);
    MyTween* way = MyTween::Add(&cloud.gameObject(), time);
    way->Move({static_cast<float>(-(ViewArea::ViewWidth() + 6)), y}, &MyTween::EaseLiner);
    // At an even speed the share of time is the share of the way: a rate of 0.5 in a crossing of
    // 20 seconds starts 10 seconds in, halfway across.
    way->time = time * initTimeRate;
    // The next crossing starts at the right edge, with a new height, size and speed.
    way->OnFinish = Bind(this, [this, index] { SetMoveCloud(index, 0.0f); });
}

}  // namespace game

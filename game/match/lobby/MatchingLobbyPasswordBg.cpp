/*
 * Layers a flat fill, slowly turning rays and a colosseum with a plain ground hung beneath it.
 * Init builds the pieces and SetDepth lists them from back to front.
 */
#include "game/match/lobby/MatchingLobbyPasswordBg.h"

#include <algorithm>

#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/match/lobby/MatchingLobbySunburst.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "LobbyPassword";
constexpr Color SP_BG_COLOR = Color::Rgb(0xF88F22), SP_GROUND_COLOR = Color::Rgb(0xBE5C13);
constexpr float RAY_ALPHA = 0.4f;
constexpr Vec3 COLOSSEUM_POS{0, -667}, GROUND_POS{0, 2};

}  // namespace

void MatchingLobbyPasswordBg::Init() {
    constexpr Size COVER{ViewArea::COVER_SIZE, ViewArea::COVER_SIZE};
    m_spBg = CreateFill(gameObject(), ATLAS, Pivot::CENTER, {}, COVER, SP_BG_COLOR);
    m_objRootBgLight = Util::CreateObject<MatchingLobbySunburst>(&gameObject(), "Root Light");
    m_objRootBgLight->Init(ATLAS, RAY_ALPHA);
    m_spColosseum = CommonSprite::Create(gameObject(), ATLAS, "colosseum");
    // With the pivot at its foot the picture stands on y = -667 whatever its height. The ground
    // hangs from 2 above that foot, so the two overlap and leave no gap.
    m_spColosseum->SetPivot(Pivot::BOTTOM);
    m_spColosseum->transform().SetLocalPosition(COLOSSEUM_POS);
    // What lies below it on long screens.
    m_spGround = CreateFill(m_spColosseum->gameObject(), ATLAS, Pivot::TOP, GROUND_POS,
                            COVER, SP_GROUND_COLOR);
}

Order MatchingLobbyPasswordBg::SetDepth(Order depth) {
    MatchingLobbyBaseBg::SetDepth(depth);
    // The ground comes before the colosseum although it is its child, so the picture covers the
    // overlap.
    return SetDepths(depth, m_spBg, m_objRootBgLight, m_spGround, m_spColosseum);
}

}  // namespace game

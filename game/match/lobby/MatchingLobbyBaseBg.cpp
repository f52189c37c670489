/*
 * Picks the lobby background that fits the game mode, and gives the backgrounds a shared helper
 * for plain coloured areas.
 */
#include "game/match/lobby/MatchingLobbyBaseBg.h"

#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/match/lobby/MatchingLobbyFriendBg.h"
#include "game/match/lobby/MatchingLobbyOnlineBg.h"
#include "game/match/lobby/MatchingLobbyPasswordBg.h"
#include "game/ui/CommonSprite.h"

namespace game {

// Modes other than PASSWORD and FRIEND get the online background. The object starts inactive and
// Init is not called here, so the caller has both Init and Show left to do.
MatchingLobbyBaseBg* MatchingLobbyBaseBg::CreateObject(GameObject* parent, ConstantsType::GameMode gameMode) {
    constexpr std::string_view NAME = "LobbyBg";
    switch (gameMode) {
        case ConstantsType::GameMode::PASSWORD:
            return Util::CreateObject<MatchingLobbyPasswordBg>(parent, std::string(NAME), false);
        case ConstantsType::GameMode::FRIEND:
            return Util::CreateObject<MatchingLobbyFriendBg>(parent, std::string(NAME), false);
        default: return Util::CreateObject<MatchingLobbyOnlineBg>(parent, std::string(NAME), false);
    }
}

CommonSprite* MatchingLobbyBaseBg::CreateFill(GameObject& parent, std::string_view atlas, Pivot pivot,
                                              Vec3 pos, Size size, Color color) {
    CommonSprite* fill = CommonSprite::Create(parent, atlas, "common_solid");
    // The type is set before the size, so that the small solid picture is stretched as a sliced
    // one to the wanted area.
    fill->SetSpriteType(UIBasicSprite::Type::SLICED);
    fill->SetPivot(pivot);
    fill->SetImageSize(size.width, size.height);
    fill->SetColor(color);
    fill->transform().SetLocalPosition(pos);
    return fill;
}

}  // namespace game

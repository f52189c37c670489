// The names of the scenes.
#pragma once
#include <string_view>

#include "game/Game.h"

namespace game {

// Gives each scene's name as a compile-time text, first the screens around the game and then the
// mini-games. The struct has no state and no methods; it spares callers from spelling the names
// themselves. The texts are case-sensitive and mixed-case while the constants are all capitals, so
// one can't be turned into the other by rule.
struct ConstantsSceneName {
    static constexpr std::string_view BOOT = "Boot";
    static constexpr std::string_view TRANSITION = "Transition";
    static constexpr std::string_view MENU = "Menu";
    static constexpr std::string_view CREATEUSER = "CreateUser";
    static constexpr std::string_view CREATEAVATAR = "CreateAvatar";
    // The three matching scenes stand for the same modes that have a row in Constants::LOBBY_NAME.
    static constexpr std::string_view MATCHINGONLINE = "MatchingOnline";
    static constexpr std::string_view MATCHINGPASSWORD = "MatchingPassword";
    static constexpr std::string_view MATCHINGFRIEND = "MatchingFriend";
    static constexpr std::string_view CHECKCHICKEN = "CheckChicken";
    static constexpr std::string_view OPTION = "Option";
    static constexpr std::string_view RANKING = "Ranking";
    // Also the tail of "MatchingFriend", so compare whole names and don't search for a part.
    static constexpr std::string_view FRIEND = "Friend";
    // The spelling is part of the key: correcting it here alone would no longer match a scene with
    // this name.
    static constexpr std::string_view CHARENGE = "Charenge";
    static constexpr std::string_view NEWSGENERATOR = "NewsGenerator";

    // Mini-games; the table of mini-games names the scene of each.
    static constexpr std::string_view GIRI2CHOP = "Giri2Chop";
    static constexpr std::string_view FIRSTPENGUIN = "FirstPenguin";
    static constexpr std::string_view ZAZAVUZOREDU = "ZazavuzOredu";
    static constexpr std::string_view COCKTAIL = "Cocktail";
    static constexpr std::string_view NOODLESSTOP = "NoodlesStop";
    static constexpr std::string_view BEERPOUR = "BeerPour";
    static constexpr std::string_view BRINDLEGAME = "BrindleGame";
    static constexpr std::string_view SLINGSHOT = "Slingshot";
    static constexpr std::string_view DENSYADO = "Densyado";
    static constexpr std::string_view KABEDON = "Kabedon";
    static constexpr std::string_view TYOROCAR = "Tyorocar";
    static constexpr std::string_view FLYMOON = "FlyMoon";
    static constexpr std::string_view GRENADE = "Grenade";
    static constexpr std::string_view SKYDIVING = "SkyDiving";
    static constexpr std::string_view DEATHPROPOSE = "DeathPropose";
    static constexpr std::string_view ZOVAZUDOV = "Zovazudov";
    static constexpr std::string_view TORIGOLF = "ToriGolf";
    // Here and in WILLIAMTELL the text is a different word from the constant. Search for both
    // forms before renaming or removing either scene.
    static constexpr std::string_view KUMAHIGE = "VezuHige";
    static constexpr std::string_view ZUBAYOUSHI = "Zubayoushi";
    static constexpr std::string_view FREEKICK = "FreeKick";
    static constexpr std::string_view CHICKENRACE = "ChickenRace";
    static constexpr std::string_view WILLIAMTELL = "Voskarn";
    static constexpr std::string_view CAFEAULAIT = "CafeAuLait";
    static constexpr std::string_view HENSHINHERO = "HenshinHero";
    static constexpr std::string_view GATTAIROBO = "GattaiRobo";
    // Written out in full here, while the atlas constant for the same name shortens it to
    // BIRI2CHARGE.
    static constexpr std::string_view BIRIBIRICHARGE = "BiriBiriCharge";
    static constexpr std::string_view TIMECAR = "TimeCar";
    static constexpr std::string_view VUZODER = "VuzOder";
    static constexpr std::string_view SPACESHIP = "SpaceShip";
    static constexpr std::string_view NANAMETOWER = "NanameTower";
    static constexpr std::string_view BURANKOFLY = "BurankoFly";
    static constexpr std::string_view SLIDEDOOR = "SlideDoor";
    static constexpr std::string_view ETCCAR = "EtcCar";
    static constexpr std::string_view TENBINDRAW = "TenbinDraw";
};

}  // namespace game

// Names of atlases, pictures, music and shaders, and the paths that are made of them. A name is a fact of the
// assets, which the asset builder checks; code may also write it out, so that a search finds who uses it.
#pragma once
#include <string>
#include <string_view>

#include "game/Game.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"

namespace game {

// Keeps asset names as compile-time texts and declares the functions that turn them into paths.
// For a game result, the grade picks a directory from one table and a file name from another, and
// LoadResPrefabPath joins them. The atlas names are bare and go through LoadResAtlasPath, while
// names ending in FORMAT need their placeholder filled first. Assets are found by these texts at
// run time, so the compiler can't notice a misspelling.
struct ConstantsResource {
    using Text = std::string_view;

    // Each directory ends in a slash because the path functions add none. Grades and folders are
    // named differently, CRAZY being "cool" and CHICKEN "zuzubell", so go through the table and
    // don't derive a folder from the enumerator.
    static constexpr auto RES_PATH_GAME_RESULT = MakeTable<ConstantsType::GameResusltType, Text>({
        {ConstantsType::GameResusltType::CRAZY, "Common/GameResult/cool/"},
        {ConstantsType::GameResusltType::NICE, "Common/GameResult/good/"},
        {ConstantsType::GameResusltType::CHICKEN, "Common/GameResult/zuzubell/"},
        {ConstantsType::GameResusltType::OVER, "Common/GameResult/over/"},
        {ConstantsType::GameResusltType::TIME_OVER, "Common/GameResult/timeout/"},
    });
    // Needs the same grades as RES_PATH_GAME_RESULT, since one path takes a part from each.
    static constexpr auto RES_FILE_NAME_GAME_RESULT = MakeTable<ConstantsType::GameResusltType, Text>({
        {ConstantsType::GameResusltType::CRAZY, "cool"},
        {ConstantsType::GameResusltType::NICE, "good"},
        {ConstantsType::GameResusltType::CHICKEN, "zuzubell"},
        {ConstantsType::GameResusltType::OVER, "over"},
        {ConstantsType::GameResusltType::TIME_OVER, "timeout"},
    });
    // These five are the finished paths that the two tables give through LoadResPrefabPath,
    // written out by hand; a renamed folder must be changed in both places. They already begin
    // with "Prefabs/", so passing one to that function would double the prefix.
    static constexpr Text RES_PATH_RESULT_CRAZY = "Prefabs/Common/GameResult/cool/cool";
    static constexpr Text RES_PATH_RESULT_NICE = "Prefabs/Common/GameResult/good/good";
    static constexpr Text RES_PATH_RESULT_CHICKEN = "Prefabs/Common/GameResult/zuzubell/zuzubell";
    static constexpr Text RES_PATH_RESULT_OVER = "Prefabs/Common/GameResult/over/over";
    static constexpr Text RES_PATH_RESULT_TIMEOUT = "Prefabs/Common/GameResult/timeout/timeout";

    // In spite of their names, these functions load nothing: they return a newly built path. Keep
    // it in a std::string, because a Text made from the returned temporary dangles once the
    // statement ends.
    static std::string LoadResAtlasPath(Text fileName);
    static std::string LoadResPrefabPath(Text dirPath, Text fileName);
    static std::string LoadResMaterialPath(Text dirPath, Text fileName);
    static std::string LoadResAnimationPath(Text dirPath, Text fileName);
    static std::string LoadResTexture2dPath(Text dirPath, Text fileName);
    static std::string LoadResSpritePath(Text dirPath, Text fileName);
    static std::string LoadResSpriteAtlasPath(Text dirPath, Text fileName);
    static constexpr Text RES_ATLAS_NAME_UI = "UI";
    static constexpr Text RES_ATLAS_NAME_UI_ADD = "UIAdd";
    static constexpr Text RES_ATLAS_NAME_UI_MULTI = "UIMulti";
    static constexpr Text RES_ATLAS_NAME_UI_MINIGAME = "UIMiniGame";
    static constexpr Text RES_ATLAS_NAME_UI_MINIGAME_ADD = "UIMiniGameAdd";
    static constexpr Text RES_ATLAS_NAME_UI_UNEUNE = "UIUneune";
    static constexpr Text RES_ATLAS_NAME_BUTTON = "Button";
    static constexpr Text RES_ATLAS_NAME_BUTTON_ADD = "ButtonAdd";
    static constexpr Text RES_ATLAS_NAME_BOOT = "Boot";
    static constexpr Text RES_ATLAS_NAME_BOOT_ADD = "BootAdd";
    static constexpr Text RES_ATLAS_NAME_CREATE_USER = "CreateUser";
    static constexpr Text RES_ATLAS_NAME_LOBBY_ONLINE = "LobbyOnline";
    static constexpr Text RES_ATLAS_NAME_LOBBY_FRIEND = "LobbyFriend";
    static constexpr Text RES_ATLAS_NAME_LOBBY_PASSWORD = "LobbyPassword";
    static constexpr Text RES_ATLAS_NAME_LOBBY_ADD = "LobbyAdd";
    static constexpr Text RES_ATLAS_NAME_MY_EFFECT = "MyEffect";
    // From here on many names contain "Atlas" themselves, so LoadResAtlasPath gives
    // "Atlas/AtlasMenuCommon" for this one but "Atlas/UI" for RES_ATLAS_NAME_UI. Leave the doubled
    // word in place.
    static constexpr Text RES_ATLAS_NAME_MENU_COMMON = "AtlasMenuCommon";
    static constexpr Text RES_ATLAS_NAME_MENU_MAIN = "AtlasMenuMain";
    static constexpr Text RES_ATLAS_NAME_MENU_ONLINE = "AtlasMenuOnline";
    static constexpr Text RES_ATLAS_NAME_MENU_CHICKEN = "AtlasMenuChicken";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR = "AtlasCreateAvatar";
    // Not a usable name until {0} is replaced: with 3 it becomes "AtlasCreateAvatarFace_3". The
    // same holds for the other avatar parts below, each of which has its own series of atlases.
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_FACE_FORMAT = "AtlasCreateAvatarFace_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EYE_FORMAT = "AtlasCreateAvatarEye_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EYE_BROW_FORMAT = "AtlasCreateAvatarEyeBrow_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_NOSE_FORMAT = "AtlasCreateAvatarNose_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_MOUTH_FORMAT = "AtlasCreateAvatarMouth_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_BEARD_FORMAT = "AtlasCreateAvatarBeard_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_SKIN_FORMAT = "AtlasCreateAvatarSkin_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EYE_WEAR_FORMAT = "AtlasCreateAvatarEyeWear_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_MASK_FORMAT = "AtlasCreateAvatarMask_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_PAINT_FORMAT = "AtlasCreateAvatarPaint_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EFFECT_FORMAT = "AtlasCreateAvatarEffect_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_BANGS_FORMAT = "AtlasCreateAvatarBangs_{0}";
    // Mini-game atlases mostly read "Atlas" plus the scene's name, as for Giri2Chop. That is no
    // rule to build names from: "AtlasRavazuDu" matches no scene in ConstantsSceneName, and many
    // scenes there have no atlas constant here.
    static constexpr Text RES_ATLAS_NAME_GIRI2CHOP = "AtlasGiri2Chop";
    static constexpr Text RES_ATLAS_NAME_ZAZAVUZOREDU = "AtlasZazavuzOredu";
    static constexpr Text RES_ATLAS_NAME_TYOROCAR = "AtlasTyorocar";
    // A second atlas for the same mini-game, set apart by its suffix; a search by prefix for
    // "AtlasTyorocar" finds both.
    static constexpr Text RES_ATLAS_NAME_TYOROCAR_DOT = "AtlasTyorocar_Dot";
    static constexpr Text RES_ATLAS_NAME_CHICKEN_RACE = "AtlasChickenRace";
    static constexpr Text RES_ATLAS_NAME_RAVAZUDU = "AtlasRavazuDu";
    static constexpr Text RES_ATLAS_NAME_PENGUIN = "AtlasFirstPenguin";
    static constexpr Text RES_ATLAS_NAME_FLY_MOON = "AtlasFlyMoon";
    static constexpr Text RES_ATLAS_NAME_GRENADE = "AtlasGrenade";
    static constexpr Text RES_ATLAS_NAME_SKY_DIVING = "AtlasSkyDiving";
    // The constant and its text use different words here, as KUMAHIGE does among the scenes, so
    // search for both when tracing its use.
    static constexpr Text RES_ATLAS_NAME_KUMAHIGE = "AtlasVezuHige";
    static constexpr Text RES_ATLAS_NAME_FREE_KICK = "AtlasFreeKick";
    static constexpr Text RES_ATLAS_NAME_CAFE_AU_LAIT = "AtlasCafeAuLait";
    static constexpr Text RES_ATLAS_NAME_BIRI2CHARGE = "AtlasBiriBiriCharge";
    static constexpr Text RES_ATLAS_NAME_NANAME_TOWER = "AtlasNanameTower";
    static constexpr Text RES_ATLAS_NAME_MINIGAME_COMMON = "MiniGameCommon";
    static constexpr Text RES_ATLAS_NAME_MINIGAME_THUMBNAIL = "MiniGameThumbnail";
    static constexpr Text RES_ATLAS_NAME_MINIGAME_THUMBNAIL_NONE_TEXT = "MiniGameThumbnailNoneText";
    static constexpr Text RES_ATLAS_NAME_RANKING = "Ranking";
    // Ends in a slash so that a name can follow directly: with RES_SPRITE_ATLAS_UI_COMMON_UI_NAME
    // it makes "Textures/Sprites/UI/CommonUI".
    static constexpr Text RES_SPRITE_ATLAS_UI_PATH = "Textures/Sprites/UI/";
    static constexpr Text RES_SPRITE_ATLAS_UI_COMMON_UI_NAME = "CommonUI";
    static constexpr Text RES_SPRITE_ATLAS_UI_SPACE_NAME = "SpaceSprites";
    static constexpr Text RES_SPRITE_ATLAS_UI_MINIGAME_UI_NAME = "MiniGameUI";
    static constexpr Text RES_PATH_SPRITE_COMMON_SOLID = "common_solid";
    // The title music comes as two pieces, an intro and a loop, so replacing it concerns both
    // names.
    static constexpr Text RES_SOUND_BGM_TITLE_INTRO = "BGM00_main_intro";
    static constexpr Text RES_SOUND_BGM_TITLE_LOOP = "BGM00_main_loop";
    // The timing lists in Constants are measured against the menu music, so a track with another
    // rhythm needs new times there.
    static constexpr Text RES_SOUND_BGM_MENU = "BGM_menu";
    // The number in the constant is the one in the text, padded to two digits, but the text also
    // has a word after it. A name therefore can't be composed from the number alone.
    static constexpr Text RES_SOUND_BGM_1 = "BGM01_girigiri";
    static constexpr Text RES_SOUND_BGM_2 = "BGM02_achira";
    static constexpr Text RES_SOUND_BGM_3 = "BGM03_minutes";
    static constexpr Text RES_SOUND_BGM_4 = "BGM04_settai";
    static constexpr Text RES_SOUND_BGM_5 = "BGM05_chocoden";
    static constexpr Text RES_SOUND_BGM_6 = "BGM06_zuzujuli";
    static constexpr Text RES_SOUND_BGM_7 = "BGM07_penguin";
    static constexpr Text RES_SOUND_BGM_8 = "BGM08_kabedon";
    static constexpr Text RES_SOUND_BGM_9 = "BGM09_bakusou";
    static constexpr Text RES_SOUND_BGM_10 = "BGM10_PPAP";
    static constexpr Text RES_SOUND_BGM_11 = "BGM11_V3";
    static constexpr Text RES_SOUND_BGM_12 = "BGM12_SPY";
    static constexpr Text RES_SOUND_BGM_13 = "BGM13_ChocoJ";
    static constexpr Text SHADER_NAME_UI_DAFAULT = "UI/Default";
    // "Alpha Blended" and "Additive" exist under both "Mobile/" and "Legacy Shaders/", so a shader
    // must be compared by its full name, not by its last part.
    static constexpr Text SHADER_NAME_MOBILE_ALPHABLEND = "Mobile/Particles/Alpha Blended";
    static constexpr Text SHADER_NAME_MOBILE_ADDTIVE = "Mobile/Particles/Additive";
    static constexpr Text SHADER_NAME_MOBILE_MULTIPLY = "Mobile/Particles/Multiply";
    static constexpr Text SHADER_NAME_UNLIT_TRANSPARENT = "Unlit/Transparent";
    static constexpr Text SHADER_NAME_LEGACY_ALPHABLEND = "Legacy Shaders/Particles/Alpha Blended";
    static constexpr Text SHADER_NAME_LEGACY_ADDITIVE = "Legacy Shaders/Particles/Additive";
    // The tilde belongs to the name and must stay.
    static constexpr Text SHADER_NAME_LEGACY_ADDITIVE_MULTIPLY =
        "Legacy Shaders/Particles/~Additive-Multiply";
    static constexpr Text SHADER_NAME_CUSTOM_MASKSTEN = "Custom/MaskSten";
    static constexpr Text SHADER_NAME_CUSTOM_TRANSPARENT_COLOR = "Custom/TransparentColor";
    static constexpr Text SHADER_NAME_CUSTOM_TRANSPARENT_MASK = "Custom/TransparentMask";
    static constexpr Text SHADER_NAME_CUSTOM_TRANSPARENT_NEGA = "Custom/TransparentNega";
    static constexpr Text SHADER_NAME_ZUZU_SIMPLE = "Zuzubell/Simple";
    static constexpr Text SHADER_NAME_ZUZU_CRT = "Zuzubell/CRT";
    static constexpr Text SHADER_NAME_ZUZU_PIXELATION = "Zuzubell/Pixelation";
    static constexpr Text SHADER_NAME_ZUZU_RADIAL_BLUR = "Zuzubell/RadialBlur";
    static constexpr Text SHADER_NAME_ZUZU_REVERSE_RGB = "Zuzubell/ReverseRGB";
    static constexpr Text SHADER_NAME_ZUZU_TEX_4_BLEND = "Zuzubell/Tex4Blend";
    static constexpr Text ADDRESSABLE_WITH_SUB_ASSET_TAG = "_with_sub_assets";
    // Repeats ADDRESSABLE_WITH_SUB_ASSET_TAG after the placeholder, so "CommonUI" becomes
    // "CommonUI_with_sub_assets". Change the two together, or names built with one won't be
    // recognised by the other.
    static constexpr Text ADDRESSABLE_WITH_SUB_ASSET_FORMAT = "{0}_with_sub_assets";
};

}  // namespace game

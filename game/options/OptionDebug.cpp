// The options' rows for developers: what the game and the device say about themselves, calls that change the
// player's lives and counters, fresh starts, and the networks of advertisements one by one.
#include <algorithm>
#include <thread>
#include <variant>

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "engine/store/Preferences.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdConfig.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/CaptureScreen.h"
#include "game/core/Cipher.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/DebugSaveData.h"
#include "game/core/PluginUtility.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerTriggerData.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/options/OptionController.h"
#include "game/options/OptionRows.h"
#include "game/options/OptionScrollViewer.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserReviewSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/CommonDebugInfoDialog.h"
#include "game/scene/DebugSafeAriaViewer.h"
#include "game/sound/SoundManager.h"
#include "game/ui/DialogParts.h"
#include "game/ui/TouchRipple.h"

namespace game {
namespace {

using ConnectType = ConnectWebRequestObject::ConnectType;
using DebugType = DebugSaveData::SaveType;

// Shared by ShowInfo() and the dialog's onClose, so the list slides out at the pace at which it
// slid in.
constexpr float SHOW_TIME = 0.3f;
constexpr int32_t INFO_HEIGHT = 40;
constexpr int32_t LAYER_INFO = 30;

// The order here is the order on the screen, since CreateDebRows() numbers the rows as it walks
// the table. A TEXT row without a title needs a case in InfoText(), or it stays blank. An EXEC row
// needs its id in CALLS, in FRESH_STARTS, in the switch of ExecDebug() or in what ExecAd() knows.
// A SWITCH row takes its first state from FLAGS and is answered by SwitchDebug().
constexpr OptionRow ROWS[] = {
    {OptionId::DEB_CAPTION, OptionRow::TEXT, "======= デバッグ機能 ======="},
    {OptionId::DEB_INFO, OptionRow::TEXT},
    {OptionId::DEB_USER_ID, OptionRow::TEXT},
    {OptionId::DEB_RESTORE_CODE, OptionRow::TEXT},
    {OptionId::DEB_REALTIME_INFO, OptionRow::TEXT},
    {OptionId::DEB_SYSTEM_INFO, OptionRow::EXEC, "システム情報", "確認"},
    {OptionId::DEB_CONNECT_RESUME, OptionRow::EXEC, "レジューム通信", "実行"},
    {OptionId::DEB_TO_TITLE, OptionRow::EXEC, "タイトルへ", "実行"},
    {OptionId::DEB_USER_INIT, OptionRow::EXEC, "ユーザ初期化", "実行"},
    {OptionId::DEB_RE_DL_MST, OptionRow::EXEC, "マスタ再DL", "実行"},
    {OptionId::DEB_RE_DL_RES, OptionRow::EXEC, "リソース再DL", "実行"},
    {OptionId::DEB_SELECT_MATCHI_LOBBY, OptionRow::SWITCH, "ロビー選択", "ON", "OFF"},
    {OptionId::DEB_LIFE_USE, OptionRow::EXEC, "ライフ消費", "実行"},
    {OptionId::DEB_LIFE_HEAL, OptionRow::EXEC, "ライフ回復", "実行"},
    {OptionId::DEB_LIFE_FORWARD, OptionRow::EXEC, "ライフ1分前", "実行"},
    {OptionId::DEB_LIFE_ZERO, OptionRow::EXEC, "ライフを0に", "実行"},
    {OptionId::DEB_RESET_NAME_CHANGE_CNT, OptionRow::EXEC, "名前変更回数", "リセット"},
    {OptionId::DEB_RESET_ICON_CHANGE_CNT, OptionRow::EXEC, "写真変更回数", "リセット"},
    {OptionId::DEB_DELETE_REVIEW, OptionRow::EXEC, "レビュー情報", "削除"},
    {OptionId::DEB_REVIEW_CNT_ADD, OptionRow::EXEC, "レビュー数", "加算"},
    {OptionId::DEB_AFTER_DATE_CLEAR, OptionRow::EXEC, "あとでレビュー", "クリア"},
    {OptionId::DEB_SHOW_AVATAR_ALL, OptionRow::SWITCH, "アバター全表示", "ON", "OFF"},
    {OptionId::DEB_SHOW_CHARENGE_DEBUG_UI, OptionRow::SWITCH, "チャレンジ DEB_UI", "ON", "OFF"},
    {OptionId::DEB_TAP_EFFECT, OptionRow::SWITCH, "ﾀｯﾌﾟｴﾌｪｸﾄ", "ON", "OFF"},
    {OptionId::DEB_VIEW_ZODADOCHECK_DONT_SEND_DATA, OptionRow::EXEC, "未送信 ビビリチェック", "表示"},
    {OptionId::DEB_SEASON_ANS_INIT, OptionRow::EXEC, "シーズン回答", "クリア"},
    {OptionId::DEB_SCREEN_SHOT, OptionRow::EXEC, "SS", "撮影"},
    {OptionId::DEB_AD_CAPTION_S, OptionRow::TEXT, "=== 広告関連 ==="},
    {OptionId::DEB_AD_TEST_PARAM_SOUTH, OptionRow::EXEC, "South Test Param", "設定"},
    {OptionId::DEB_AD_BUNNER_SOUTH, OptionRow::EXEC, "バナー South", "表示"},
    {OptionId::DEB_AD_BUNNER_NORTH, OptionRow::EXEC, "バナー North", "表示"},
    {OptionId::DEB_AD_INTERSTITIAL_SOUTH, OptionRow::EXEC, "インステ South", "表示"},
    {OptionId::DEB_AD_INTERSTITIAL_NORTH, OptionRow::EXEC, "インステ North", "表示"},
    {OptionId::DEB_AD_INTERSTITIAL_EAST, OptionRow::EXEC, "インステ East", "表示"},
    {OptionId::DEB_AD_INTERSTITIAL_SOUTHVIDEO, OptionRow::EXEC, "インステ SouthVideo", "表示"},
    {OptionId::DEB_AD_INTERSTITIAL_SOUTHFULLBOARD, OptionRow::EXEC, "インステ Southフルボ", "表示"},
    {OptionId::DEB_AD_MOVIE_WEST, OptionRow::EXEC, "動画 West", "表示"},
    {OptionId::DEB_AD_MOVIE_EAST, OptionRow::EXEC, "動画 East", "表示"},
    {OptionId::DEB_AD_MOVIE_SOUTH, OptionRow::EXEC, "動画 South", "表示"},
    {OptionId::DEB_AD_CAPTION_E, OptionRow::TEXT, "=========================="},
    {OptionId::DEB_WINDOW_SCALE, OptionRow::TEXT},
    {OptionId::DEB_WINDOW_SCALE_2, OptionRow::TEXT},
    {OptionId::DEB_WINDOW_SCALE_3, OptionRow::TEXT},
    {OptionId::DEB_SAFE_ARIA_VIEW, OptionRow::SWITCH, "SafeAria View", "ON", "OFF"},
};

// An empty result means that the row has no computed text and keeps its title from the table, so
// the default case must stay empty. The values are read once, while the rows are made: a row
// doesn't follow a later change of the screen or of the versions.
std::string InfoText(OptionId id) {
    const Screen& screen = Phone::Current().GetScreen();
    const Vec4& insets = screen.safeInsets;  // left, bottom, right, top
    const Realtime& realtime = Realtime::instance();
    using Area = ViewArea;
    switch (id) {
        case OptionId::DEB_INFO:
            return Format("Ver App:{0} Mst:{1} Res:{2} InRes:{3}", PluginUtility::instance().BundleVersion(),
                          ServerMstData::instance().verMst(), ServerAssetBundleData::instance().m_resVer,
                          Constants::APP_IN_RES_VER);
        case OptionId::DEB_USER_ID: return Format("UserId:{0}", UserSaveData::instance().m_id());
        // Whoever sees it must not be able to log in: the server knows the code by its digest, too.
        case OptionId::DEB_RESTORE_CODE:
            return "RC:" + Cipher::hash_sha256(UserSaveData::instance().m_restoreCode());
        case OptionId::DEB_REALTIME_INFO:
            return Format("Realtime Pro:{0} Reg:{1} BT:{2}", realtime.protocolName, realtime.fixedRegion,
                          static_cast<float>(realtime.KeepAliveInBackground()));
        // Worked out here from the raw insets, while the next two cases show what ViewArea makes
        // of them. On a screen 2400 high with 60 below and 90 above, h is 2400 - 60 - 90 = 2250.
        case OptionId::DEB_WINDOW_SCALE:
            return Format("safeArea w:{0} h:{1} x:{2} y:{3}",
                          static_cast<float>(screen.width) - insets.x - insets.z,
                          static_cast<float>(screen.height) - insets.y - insets.w, insets.x, insets.y);
        case OptionId::DEB_WINDOW_SCALE_2:
            return Format("safeArea2 w:{0} h:{1} x:{2} y:{3}", Area::ViewWidthSafeArea(0),
                          Area::ViewHeightSafeArea(0), Area::SafeAreaOffsetX(), Area::SafeAreaOffsetY());
        case OptionId::DEB_WINDOW_SCALE_3:
            return Format("safeArea3 th:{0} bh:{1} lw:{2} rw:{3}", Area::SafeAreaTopHeight(0),
                          Area::SafeAreaBottomHeight(0), Area::SafeAreaLeftWidth(0),
                          Area::SafeAreaRightWidth(0));
        default: return {};
    }
}

// Ties a switch's row to the setting that is saved for it. IsOn() reads through it and
// SwitchDebug() writes through it, so both agree on the same key.
struct Flag {
    OptionId id;
    DebugType type;
    bool otherwise;  // while nobody has touched it
};
// DEB_SAFE_ARIA_VIEW has no entry: that switch acts on the viewer alone, nothing is saved for it,
// and its row is made as off.
constexpr Flag FLAGS[] = {
    {OptionId::DEB_SELECT_MATCHI_LOBBY, DebugType::SELECT_MATCHING_LOBBY_FLG, false},
    {OptionId::DEB_SHOW_AVATAR_ALL, DebugType::SHOW_AVATAR_ALL, false},
    {OptionId::DEB_SHOW_CHARENGE_DEBUG_UI, DebugType::SHOW_CHARENGE_DEBUG_UI, false},
    {OptionId::DEB_TAP_EFFECT, DebugType::TAP_EFFECT, true},
};

// Asked for every row, not just for switches. The false at the end is harmless for texts and
// buttons, as CreateRow() looks at the value of switches and levels only.
bool IsOn(OptionId id) {
    for (const Flag& flag : FLAGS)
        if (flag.id == id) return DebugSaveData::instance().GetBoolFlg(flag.type, flag.otherwise);
    return false;
}

// --- Calls of the server ---

struct Call {
    // The row that starts the call. Several rows may share one type of call, so the id and not the
    // type is what ExecDebug() searches for.
    OptionId id;
    ConnectType type;
    std::string_view text;       // {0}: the lives left
    // A function rather than a number, because the amount may be known only at the tap:
    // DEB_LIFE_ZERO sends as many lives as the player has at that moment. Null leaves the field
    // "num" out of the request.
    int32_t (*num)() = nullptr;  // a field, if any
    // Runs after the answer and before the message, on failure too, so an entry that depends on
    // success has to test its argument.
    void (*onEnd)(bool ok) = nullptr;
};
// Emptying the lives is no call of its own: it is DEB_LIFE_USE with all of them. With m_current at
// 3 the request carries num = 3, where the plain row for using a life carries 1.
constexpr Call CALLS[] = {
    {OptionId::DEB_CONNECT_RESUME, ConnectType::RESUME, "通信しました。"},
    {OptionId::DEB_LIFE_USE, ConnectType::DEB_LIFE_USE, "ライフを使用しました。\n現在ライフ：{0}個",
     [] { return 1; }},
    {OptionId::DEB_LIFE_HEAL, ConnectType::DEB_LIFE_ADD, "ライフを回復しました。\n現在ライフ：{0}個",
     [] { return 1; }},
    {OptionId::DEB_LIFE_FORWARD, ConnectType::DEB_LIFE_FORWARD, "ライフの回復時間を少し前にしました。"},
    {OptionId::DEB_LIFE_ZERO, ConnectType::DEB_LIFE_USE, "ライフを使用しました。\n現在ライフ：{0}個",
     [] { return UserLifeData::instance().m_current; }},
    {OptionId::DEB_RESET_NAME_CHANGE_CNT, ConnectType::DEB_RESET_CNAME, "変更回数をリセットしました"},
    {OptionId::DEB_RESET_ICON_CHANGE_CNT, ConnectType::DEB_RESET_CICON, "変更回数をリセットしました", nullptr,
     [](bool) { AvatarSaveData::instance().DebChangeCaptureDate(true); }},
    {OptionId::DEB_DELETE_REVIEW, ConnectType::DEB_TRRIGER_DELETE, "レビュー情報を削除しました。", nullptr,
     [](bool ok) {
         // After a failed call the phone keeps its triggers, its date and its count, so they
         // aren't wiped here while the server still holds its side.
         if (!ok) return;
         ServerTriggerData::instance().Clear();
         UserReviewSaveData::instance().ClearAfterReviewDate();
         UserReviewSaveData::instance().ClearReviewCnt();
     }},
    {OptionId::DEB_SEASON_ANS_INIT, ConnectType::DEB_ANSWER_INIT, "シーズンの回答を\nクリアしました。"},
};

// --- Fresh starts ---

// Everything but the phone's own id: with another one the server would take it for a new phone, and the
// account would be lost.
void ClearUser() {
    AssetBundleSaveDataManager::instance().ClearSaveData();
    Preferences& preferences = Preferences::instance();
    for (const std::string& key : preferences.Keys())
        if (key != "device.id") preferences.Delete(key);
    // ClearAndQuit() ends the app right after this, so the deletions are flushed now and not left
    // for later.
    preferences.Flush();
}
// Saved at once because the app quits next: a clear in memory alone would be gone with the
// process, and the next start would find the old master data.
void ClearMaster() {
    ServerMstData::instance().Clear();
    ServerMstData::instance().Save();
}
// Touches nothing but the data of the packs. The preferences, and with them the player, stay,
// unlike in ClearUser(), which clears the same save data of the packs as its first step.
void ClearPacks() {
    ServerAssetBundleData::instance().ClearUrlData();
    AssetBundleSaveDataManager::instance().ClearSaveData();
}

// One row that throws data away. ClearAndQuit() shows the question first and calls the function
// only after a yes and one more tap.
struct FreshStart {
    OptionId id;
    std::string_view question;
    void (*clear)();
};
// The functions take no arguments and report nothing back, so whatever they clear must also be
// stored by the time they return.
constexpr FreshStart FRESH_STARTS[] = {
    {OptionId::DEB_USER_INIT, "ユーザデータを初期化します\nよろしいですか。", ClearUser},
    {OptionId::DEB_RE_DL_MST, "マスターデータを\nダウンロードします\nよろしいですか。", ClearMaster},
    {OptionId::DEB_RE_DL_RES, "リソースをダウンロードします\nよろしいですか。", ClearPacks},
};

// --- Networks of advertisements ---

struct AdRow {
    OptionId id;
    // The type held decides what ExecAd() does: a banner, an interstitial or a movie. The three
    // enums share names such as South, so the name of a network alone wouldn't tell them apart.
    std::variant<AdNetworkId, AdNetworkInterstitialId, AdNetworkMovieId> network;
};
// An id missing here makes ExecAd() return false, and the tap then does nothing.
// DEB_AD_TEST_PARAM_SOUTH is left out on purpose of the search, as it shows no advertisement and
// is handled before it.
constexpr AdRow AD_ROWS[] = {
    {OptionId::DEB_AD_BUNNER_SOUTH, AdNetworkId::South},
    {OptionId::DEB_AD_BUNNER_NORTH, AdNetworkId::North},
    {OptionId::DEB_AD_INTERSTITIAL_SOUTH, AdNetworkInterstitialId::South},
    {OptionId::DEB_AD_INTERSTITIAL_NORTH, AdNetworkInterstitialId::North},
    {OptionId::DEB_AD_INTERSTITIAL_EAST, AdNetworkInterstitialId::East},
    {OptionId::DEB_AD_INTERSTITIAL_SOUTHVIDEO, AdNetworkInterstitialId::SouthVideo},
    {OptionId::DEB_AD_INTERSTITIAL_SOUTHFULLBOARD, AdNetworkInterstitialId::SouthFullBoard},
    {OptionId::DEB_AD_MOVIE_WEST, AdNetworkMovieId::West},
    {OptionId::DEB_AD_MOVIE_EAST, AdNetworkMovieId::East},
    {OptionId::DEB_AD_MOVIE_SOUTH, AdNetworkMovieId::South},
};

// --- The device ---

struct Fact {
    // Serves twice: as the key under which the dialog gets the line, and, but for the first entry,
    // as the name printed in brackets.
    std::string_view key;
    std::string (*value)() = nullptr;  // nobody can tell
};
// Lambdas without captures, so they turn into the plain function pointers that Fact holds. The
// entry for vibration also calls them directly, which keeps the spelling of all the yes and no
// answers in one place.
constexpr auto NO = [] { return std::string("False"); };
constexpr auto YES = [] { return std::string("True"); };
// ShowSystemInfo() hands the lines over in this order. An entry with a key alone is still shown,
// with "-" as its value, so a reader can tell an unknown fact from a forgotten one.
constexpr Fact FACTS[] = {
    {"Application"},
    {"supportsSparseTextures", NO},
    {"supports32bitsIndexBuffer"},
    {"supportsHardwareQuadTopology", NO},
    {"supportsInstancing"},
    {"supportsComputeShaders", NO},
    {"copyTextureSupport"},
    {"supportsCubemapArrayTextures", NO},
    {"supports3DRenderTextures", NO},
    {"supports2DArrayTextures"},
    {"supports3DTextures"},
    {"supportsMotionVectors", NO},
    {"supportedRenderTargetCount"},
    {"supportsSeparatedRenderTargetsBlend"},
    {"supportsMultisampledTextures"},
    {"supportsMipStreaming", NO},
    {"hasMipMaxLevel"},
    {"minConstantBufferOffsetAlignment"},
    {"supportsSetConstantBuffer"},
    {"supportsAsyncGPUReadback", NO},
    {"supportsRawShadowDepthSampling"},
    {"supportsGraphicsFence"},
    {"maxCubemapSize"},
    {"maxTextureSize"},
    {"npotSupport"},
    {"usesReversedZBuffer", NO},
    {"supportsTextureWrapMirrorOnce"},
    {"supportsAsyncCompute", NO},
    {"supportsShadows", NO},
    {"hasDynamicUniformArrayIndexingInFragmentShaders"},
    {"hasHiddenSurfaceRemovalOnGPU"},
    {"batteryLevel", [] { return ToText(PluginUtility::instance().getCurrentBattery()); }},
    {"batteryStatus",
     [] { return std::string(PluginUtility::instance().IsBatteryCharged() ? "Charging" : "Unknown"); }},
    {"operatingSystem", [] { return Device::instance().System(); }},
    {"operatingSystemFamily"},
    {"processorType"},
    {"processorFrequency"},
    {"processorCount", [] { return ToText(static_cast<int32_t>(std::thread::hardware_concurrency())); }},
    {"systemMemorySize"},
    // The list can be mailed, and the id logs in.
    {"deviceUniqueIdentifier", [] { return Cipher::hash_sha256(PluginUtility::instance().GetUniqueId()); }},
    {"supportsAccelerometer", NO},
    {"supportsGyroscope", NO},
    {"deviceModel", [] { return Device::instance().Model(); }},
    {"supportsVibration", [] { return Device::instance().CanVibrate() ? YES() : NO(); }},
    {"graphicsMultiThreaded", NO},
    {"graphicsShaderLevel"},
    {"supportsLocationService", NO},
    {"graphicsUVStartsAtTop"},
    {"graphicsDeviceType"},
    {"graphicsDeviceVendorID"},
    {"graphicsDeviceVersion"},
    {"graphicsDeviceVendor"},
    {"graphicsDeviceName"},
    {"graphicsMemorySize"},
    {"deviceType"},
    {"supportsAudio", YES},
    {"graphicsDeviceID"},
};

}  // namespace

// The index is the place of the first of these rows in the list, and the rest follow without gaps.
// Each row is copied out of the constant table because its title may be replaced.
void OptionController::CreateDebRows(int32_t index) {
    for (OptionRow row : ROWS) {
        // Must live until AddRow() is done: row.title is only a view, and it points into this
        // string. Moving it into the if below would leave the title pointing at freed text.
        const std::string info = InfoText(row.id);
        if (!info.empty()) row.title = info;
        AddRow(row, index++, IsOn(row.id));
    }
}

// Has to run before ShowSystemInfo() or ShowDontSendData(), which both fill this one dialog
// without testing whether it exists.
void OptionController::CreateDebDialogs() {
    m_dialogDebugInfo = CreateDialog<CommonDebugInfoDialog>("InfoDialog");
    // One above the options' own panel, so that the list isn't covered by the rows it was opened
    // from.
    m_dialogDebugInfo->Init(m_panelSystem->Depth() + 1);
    m_dialogDebugInfo->SetLayer(LAYER_INFO);
    // Takes back what ShowInfo() did: the dialog goes, the dimming drops to 0 and the buttons
    // answer again. A step added there needs its counterpart here.
    m_dialogDebugInfo->onClose = Bind(this, [this] {
        m_dialogDebugInfo->Hide(SHOW_TIME, BaseCommonDialog::ViewAnimeType::RIGHT_IN_OUT_EASE_EXPO);
        m_dialogs->Dim(0.0f);
        SetHitEnableButton(true);
    });
}

// Saves the new state first, if the switch has a flag, and then applies it to what is already
// running. The tests below stand on their own, since a switch may have a saved flag, a direct
// effect or both.
void OptionController::SwitchDebug(OptionId id, bool on) {
    for (const Flag& flag : FLAGS) {
        if (flag.id != id) continue;
        DebugSaveData::instance().m_params.Set(flag.type, on);
        DebugSaveData::instance().Save();
    }
    if (id == OptionId::DEB_SHOW_AVATAR_ALL) ServerUserAvatarData::instance().DebSwitchAvatarView();
    // There may be no ripple at the moment, hence the test of the pointer. The saved flag is
    // written either way.
    if (TouchRipple* ripple = TouchRipple::instance(); ripple && id == OptionId::DEB_TAP_EFFECT)
        ripple->active = on;
    // Shows or hides the lines at once, if the viewer exists. This is the whole effect of the
    // switch, as its id has no entry in FLAGS.
    if (DebugSafeAriaViewer* lines = DebugSafeAriaViewer::instance();
        lines && id == OptionId::DEB_SAFE_ARIA_VIEW)
        lines->gameObject().SetActive(on);
}

// Tries the tables first, then the single cases, then the advertisements, and stops at the first
// that knows the id. True means that the tap was taken, though the work may still be running as a
// routine; false means that nobody knows the id.
bool OptionController::ExecDebug(OptionId id) {
    for (size_t i = 0; i < std::size(CALLS); ++i) {
        if (CALLS[i].id != id) continue;
        // The routine gets the entry's number by value, so it holds no reference to anything local
        // while it waits.
        StartRoutine(Request(i));
        return true;
    }
    for (size_t i = 0; i < std::size(FRESH_STARTS); ++i) {
        if (FRESH_STARTS[i].id != id) continue;
        StartRoutine(ClearAndQuit(i));
        return true;
    }
    switch (id) {
        case OptionId::DEB_SYSTEM_INFO: ShowSystemInfo(); return true;
        case OptionId::DEB_VIEW_ZODADOCHECK_DONT_SEND_DATA: ShowDontSendData(); return true;
        case OptionId::DEB_SCREEN_SHOT: StartRoutine(StartScreenCapture()); return true;
        case OptionId::DEB_TO_TITLE: StartRoutine(GoToTitle()); return true;
        case OptionId::DEB_REVIEW_CNT_ADD:
            UserReviewSaveData::instance().AddReviewCnt(true);
            StartRoutine(Tell("レビュー数を加算しました。"));
            return true;
        case OptionId::DEB_AFTER_DATE_CLEAR:
            UserReviewSaveData::instance().ClearAfterReviewDate();
            StartRoutine(Tell("あとでレビューを\nクリアしました。"));
            return true;
        default: return ExecAd(id);
    }
}

// Sends one entry of CALLS and reports how it went. The number must be a valid index into that
// table; ExecDebug() gets it from its own search.
Routine OptionController::Request(size_t number) {
    const Call& call = CALLS[number];
    // Off before the first wait: a second tap during the call could otherwise start another
    // routine that uses the same m_dialogs.
    SetHitEnableButton(false);
    ConnectForm fields;
    if (call.num) fields.Set("num", call.num());
    co_await m_dialogs->Send(call.type, std::move(fields), false);
    // Taken right after the wait and kept, as onEnd and the message both depend on the outcome of
    // this very call.
    const bool isOk = !m_dialogs->HasFailed();
    if (call.onEnd) call.onEnd(isOk);
    // The lives are read here, after the answer, and not when the tap came. With 4 lives after
    // using one, the text ends in 4; a text without {0} shows no number. On failure the name of
    // the code takes its place.
    co_await Tell(isOk ? Format(call.text, UserLifeData::instance().GetHasLifeNum())
                       : Format("エラーが発生しました。\n[{0}]", EnumName(m_dialogs->Code())));
}

// On a yes the buttons stay off, because the scene they belong to is being replaced.
Routine OptionController::GoToTitle() {
    SetHitEnableButton(false);
    co_await m_dialogs->Ask("タイトルへ戻ります\nよろしいですか。");
    // The expression after co_return is evaluated before the routine ends, so a no gives the
    // buttons back and leaves everything else as it was.
    if (!m_dialogs->HasAccepted()) co_return SetHitEnableButton(true);
    SoundManager::instance().StopBgm();
    LoadScene(std::string(ConstantsSceneName::BOOT));
}

// The game can't go on with what is cleared, so it ends; a tap is the only way out.
Routine OptionController::ClearAndQuit(size_t number) {
    // Holds the question and the function together for the whole routine, which waits twice before
    // it needs the second of them.
    const FreshStart row = FRESH_STARTS[number];
    SetHitEnableButton(false);
    co_await m_dialogs->Ask(std::string(row.question));
    if (!m_dialogs->HasAccepted()) co_return SetHitEnableButton(true);
    // Nothing is cleared until this is tapped away. If the app is closed while the message is up,
    // the data is still there.
    co_await m_dialogs->Tell("タップでアプリ終了します。\n再起動して下さい", {500.0f, 300.0f});
    // No wait may come between the clear and the end of the app: the game would go on with its
    // data gone, and could write old values back.
    row.clear();
    QuitApplication();
}

// Expects the lines to be in the dialog already, so both callers clear and fill it first. Buttons
// and dimming stay this way until onClose.
void OptionController::ShowInfo() {
    SetHitEnableButton(false);
    m_dialogDebugInfo->SetGridSize(INFO_HEIGHT);
    m_dialogs->Dim();
    m_dialogDebugInfo->Show(SHOW_TIME, BaseCommonDialog::ViewAnimeType::RIGHT_IN_OUT_EASE_EXPO);
}

// Clears before filling because the dialog is shared: the lines of the other list would otherwise
// remain among these.
void OptionController::ShowSystemInfo() {
    m_dialogDebugInfo->ClearText();
    for (const Fact& fact : FACTS) {
        // The first entry is kept under "Application" but printed under another name, so its line
        // reads "[internetReachability]-". For the others key and name are the same, as in
        // "[supportsAudio]True".
        const std::string_view name = fact.key == "Application" ? "internetReachability" : fact.key;
        m_dialogDebugInfo->SetText(std::string(fact.key),
                                   Format("[{0}]{1}", name, fact.value ? fact.value() : "-"));
    }
    ShowInfo();
}

void OptionController::ShowDontSendData() {
    m_dialogDebugInfo->ClearText();
    const auto days = ServerUserCheckZodadoData::instance().GetDontSendDataList();
    // Without this line an empty list would open a blank dialog, which can't be told from one that
    // failed to fill.
    if (days.empty()) m_dialogDebugInfo->SetText("none", "未送信データなし");
    for (const auto& day : days) {
        const std::string date = day->m_dateTime.Format("yyyy/MM/dd HH:mm:ss");
        m_dialogDebugInfo->SetText(date, date);
    }
    ShowInfo();
}

// The buttons stay off for as long as the picture takes, so a second one can't be started from
// here meanwhile.
Routine OptionController::StartScreenCapture() {
    SetHitEnableButton(false);
    CaptureScreen::instance().TakeCaptureScreen();
    // Waits for the result to leave INIT, whatever it becomes, so a failure ends the wait as well
    // and shows up in the log.
    co_await Until([] { return CaptureScreen::instance().result != CaptureScreen::Result::INIT; });
    LogInfo("result:" + std::string(EnumName(CaptureScreen::instance().result)));
    SetHitEnableButton(true);
}

// The last stop of ExecDebug(), so its false is the final answer for an id without any action.
bool OptionController::ExecAd(OptionId id) {
    AdManagerZuzubell& ads = AdManagerZuzubell::instance();
    if (id == OptionId::DEB_AD_TEST_PARAM_SOUTH) {
        ads.DebugSetTestParamSouth();
        StartRoutine(Tell("South広告にテスト用を\n設定しました。"));
        return true;
    }
    // Searches by the id of each row. On a plain array the result is a pointer, and the end of the
    // array means that the id wasn't found.
    const auto* row = std::ranges::find(AD_ROWS, id, &AdRow::id);
    if (row == std::end(AD_ROWS)) return false;
    // The common end of all three kinds. It removes the loading text and the dimming even for a
    // banner, which put up neither, so that one function fits every case.
    const Action<bool> tell = Bind(this, [this](bool isShown) {
        m_dialogs->SetLoading("");
        m_dialogs->Dim(0.0f);
        StartRoutine(Tell(isShown ? "成功しました。" : "失敗しました"));
    });
    // A banner gives its result at once, so there is nothing to wait for and the message follows
    // directly.
    if (const auto* bunner = std::get_if<AdNetworkId>(&row->network)) {
        tell(ads.DebugCreateBunner(*bunner));
        return true;
    }
    // An interstitial or a movie answers later through tell, so the screen is blocked first.
    // Starting the routine before these lines could let tell run too early, and the loading text
    // would then stay.
    SetHitEnableButton(false);
    m_dialogs->SetLoading(LoadingObject2::TEXT_LOADING);
    m_dialogs->Dim();
    if (const auto* interstitial = std::get_if<AdNetworkInterstitialId>(&row->network)) {
        // Started on the manager and not on this controller, so the routine belongs to the object
        // whose advertisement it runs.
        ads.StartRoutine(ads.DebugShowInterstitial(*interstitial, tell));
    } else {
        // Only the movie is left of the three types here, so std::get can't throw. A fourth type
        // in AdRow would need its own branch above.
        ads.StartRoutine(ads.DebugShowMovie(std::get<AdNetworkMovieId>(row->network), tell));
    }
    return true;
}

}  // namespace game

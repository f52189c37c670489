/*
 * Draws an immediate-mode menu for trying out ads: the screen is rebuilt on each GUI call, and
 * m_state picks the page. Open leads from the top page to the others: it chooses the manager,
 * resets the page's flags and starts LoadAdNetwork, and until that routine ends OnGui draws a
 * waiting text instead of the page. Results arrive later through callbacks and routines, which
 * leave their text in m_message for the next drawing.
 */
#include "game/devtest/OrvaneAdSample.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/store/Preferences.h"
#include "engine/widget/DebugGui.h"

namespace game {
namespace {

// DrawTop stores the environment's number under this key and OnCreated reads it back, so a changed
// key forgets the choice saved on a device.
constexpr std::string_view KEY_ENV = "G0sZYIF2DO";
constexpr const char* AD_TYPE_BOTTOM = "orvane";
constexpr float SPACE = 10.0f;

bool Button(std::string_view text) {
    DebugGui::Space(SPACE);
    return DebugGui::Button(text);
}

}  // namespace

void OrvaneAdSample::OnCreated() {
    AdConfig& config = AdConfig::instance();
    // Text that gives no number skips this, and a number that is no Env value falls back to the
    // current one, so a stale setting can't put an invalid value in config.
    if (const auto env = ParseInt(Preferences::instance().Get(KEY_ENV)))
        config.env = EnumFrom<AdConfig::Env>(*env).value_or(config.env);
    if (config.appCode.empty()) config.Init("sample", Device::instance().Version());
    m_adCurrent = AdManager::instance();
    DebugGui::instance().onDraw += Bind(this, &OrvaneAdSample::OnGui);
}

void OrvaneAdSample::OnFrame() {
    for (const int key : TypedText().keys) {
        // On a lower page the key only goes back. It works during loading too, when OnGui shows no
        // back button.
        if (key != static_cast<int>(TextKey::ESCAPE) && key != static_cast<int>(TextKey::BACK)) continue;
        if (m_state == State::Top) Device::instance().Quit();
        m_state = State::Top;
    }
}

void OrvaneAdSample::OnGui() {
    const Vec2 size = AdManager::GetBannerSize();
    DebugGui::Space(100.0f);
    DebugGui::Text("lib version " + std::string(AdConfig::LIBRARY_VERSION));
    DebugGui::Text(Format("banner size ({0},{1})", size.x, size.y));
    if (m_state != State::Top && !m_initialized) {
        DebugGui::Text("広告会社取得中");
        return;
    }
    if (!m_message.empty()) DebugGui::Text(m_message);
    switch (m_state) {
        case State::Top: DrawTop(); return;
        case State::Banner: DrawBanner(); break;
        case State::Interstitial: DrawInterstitial(); break;
        case State::Movie: DrawMovie(); break;
    }
    if (Button("戻る")) m_state = State::Top;
}

void OrvaneAdSample::DrawTop() {
    AdConfig& config = AdConfig::instance();
    for (AdConfig::Env env : EnumValues<AdConfig::Env>()) {
        // A copy for the checkbox to change: ticking another environment saves it, while unticking
        // the current one is ignored, so one stays chosen.
        bool isChosen = config.env == env;
        if (!DebugGui::Checkbox(EnumName(env), isChosen) || !isChosen) continue;
        config.env = env;
        Preferences::instance().Set(KEY_ENV, std::to_string(static_cast<int32_t>(env)));
        Preferences::instance().Flush();
    }
    std::string code = config.appCode;
    if (DebugGui::TextLine("app code", code)) config.Init(code, Device::instance().Version());
    DebugGui::Checkbox("ミュート", AdManager::instance()->isMute);
    if (Button("上部の広告")) Open(State::Banner, AdManager::instance());
    if (Button("下部の広告"))
        Open(State::Banner, AdManager::GetInstance(AD_TYPE_BOTTOM), AdPlugin::Position::Bottom);
    if (Button("インタースティシャル広告")) Open(State::Interstitial, AdManager::instance());
    if (Button("動画広告")) Open(State::Movie, AdManager::instance());
    if (Button("キャッシュクリア")) AdView::ClearPictures();
}

void OrvaneAdSample::Open(State state, AdManager* manager, AdPlugin::Position position) {
    m_state = state;
    m_adCurrent = manager;
    m_position = position;
    m_message.clear();
    m_waitReadyMovie = false;
    // Cleared before the routine starts: if loading ended at once, a later reset would undo its
    // true and the page would go on waiting.
    m_initialized = false;
    StartRoutine(LoadAdNetwork(manager));
}

Routine OrvaneAdSample::LoadAdNetwork(Ref<AdManager> manager) {
    co_await manager->_GetAdNetwork();
    m_initialized = true;
}

void OrvaneAdSample::DrawBanner() {
    for (const auto& network : AdManager::List<AdNetwork>(m_adCurrent->adNetworks)) {
        bool isCurrent = network == m_adCurrent->adNetworkCurrent;
        if (DebugGui::Checkbox(EnumName(network->id), isCurrent)) m_adCurrent->SetAdNetworkCurrent(network);
    }
    if (Button("バナー作成")) m_adCurrent->CreateBanner(m_position);
    if (Button("バナー破棄")) m_adCurrent->DestroyBanner();
    if (Button("バナー表示")) m_adCurrent->SetVisible(true);
    if (Button("バナー非表示")) m_adCurrent->SetVisible(false);
    if (Button("リロード")) m_adCurrent->Reload();
}

void OrvaneAdSample::DrawInterstitial() {
    if (!m_adCurrent->IsReadyInterstitial() && Button("抽選してDL")) {
        m_adCurrent->ReadyInterstitial(
            Bind(this, [this](bool isReady) { m_message = isReady ? "DL成功" : "DL失敗"; }));
    }
    if (m_adCurrent->IsReadyInterstitial() && Button("準備のできた広告を表示")) StartRoutine(ShowReady());
    for (const auto& network : AdManager::List<AdNetworkInterstitial>(m_adCurrent->interstitials)) {
        const std::string name = Format("{0}:{1}", network->priority, EnumName(network->id));
        // Readiness picks both the label and the action. The cast to void gives both branches of
        // the second choice the same type, since ReadyOne returns nothing.
        if (network->IsReady() ? Button("表示 " + name) : Button("DL " + name))
            network->IsReady() ? static_cast<void>(StartRoutine(ShowOne(network))) : ReadyOne(network);
        DebugGui::SameLine();
        if (!DebugGui::Button("破棄 " + name)) continue;
        network->plugin->gameObject().Destroy();
        std::erase(m_adCurrent->interstitials, network);
    }
}

Routine OrvaneAdSample::ShowReady() {
    co_await m_adCurrent->StartRoutine(m_adCurrent->_ShowInterstitial());
    m_message = "表示終了";
}

void OrvaneAdSample::DrawMovie() {
    // Ends the wait once a film is ready. Without it the flag would outlive the film, and after
    // playing it the page would show the waiting text instead of the button to prepare the next.
    m_waitReadyMovie &= !m_adCurrent->IsReadyMovie();
    if (m_adCurrent->IsReadyMovie()) {
        if (Button("優先順位で再生")) {
            m_adCurrent->ShowMovie(
                Bind(this, [this](bool isWatched) { m_message = isWatched ? "再生成功" : "再生失敗"; }));
        }
    } else if (m_waitReadyMovie) {
        DebugGui::Text("準備中");
    } else if (Button("動画準備")) {
        m_adCurrent->ReadyMovie();
        m_waitReadyMovie = true;
    }
    for (const auto& network : AdManager::List<AdNetworkMovie>(m_adCurrent->movies)) {
        const std::string name = Format("{0}:{1}", network->priority, EnumName(network->id));
        if (network->IsReady() ? Button("再生 " + name) : Button("準備 " + name))
            network->IsReady() ? static_cast<void>(StartRoutine(ShowOne(network))) : ReadyOne(network);
    }
}

// The network is held by value, so it lives through the wait even if it is erased from its list
// meanwhile. Both branches of the choice are compiled for each type, so both types need IsComplete
// and IsClick. A clicked interstitial without an error gives "IsClick()=True, IsError()=False".
template <class Network>
Routine OrvaneAdSample::ShowOne(std::shared_ptr<Network> network) {
    co_await network->plugin->Show();
    const auto text = [](bool flag) { return flag ? "True" : "False"; };
    m_message =
        (std::is_same_v<Network, AdNetworkMovie> ? Format("IsComplete()={0}", text(network->IsComplete()))
                                                 : Format("IsClick()={0}", text(network->IsClick()))) +
        Format(", IsError()={0}", text(network->IsError()));
}

// Captures the network so that it still exists when the callback runs, and asks for readiness
// then, not now.
template <class Network>
void OrvaneAdSample::ReadyOne(std::shared_ptr<Network> network) {
    network->Ready(Bind(this, [this, network] { m_message = network->IsReady() ? "DL成功" : "DL失敗"; }));
}

}  // namespace game

/*
 * Joins a world of phones to a game server and a room server that live in the same process and run
 * on the world's clock. Requests go straight into the server as function calls, and the rooms are
 * stepped along with the world. Connect() ties a phone to both, and has to be done again after
 * each start, because a started phone knows neither. Each start also gets a room line with a new
 * name, so that a dead run and its successor stay apart.
 */
#include "tests/harness/ServedWorld.h"

#include <algorithm>

#include "engine/net/HttpForm.h"
#include "engine/net/Realtime.h"
#include "game/boot/BootTitle.h"
#include "game/net/ConnectWebRequestObject.h"

namespace {

// The server's clock is the world's.
class WorldClock : public engine::Clock {
public:
    // Only a reference, so the world must outlive the server that holds this clock.
    explicit WorldClock(World& world) : m_world(world) {}
    double RealSeconds() override { return m_world.clock().RealSeconds(); }
    int64_t WallTicks() override { return m_world.clock().WallTicks(); }

private:
    World& m_world;
};

}  // namespace

// The part after ".php/" and then the fields listed in OWN, in the order of the body:
// ".../main.php/boot" with score=12 reads "boot score=12". Other fields are dropped, and a body
// that can't be decoded adds nothing.
std::string Describe(const engine::HttpRequest& request) {
    constexpr std::string_view OWN[] = {"svflg",     "dailyflg", "date",   "score",      "point",
                                        "reward",    "info",     "fix",    "rencoolnum", "name",
                                        "iconver",   "error",    "ids",    "newsid",     "noticeid",
                                        "warningid", "giftid",   "result", "trgid"};
    const std::size_t script = request.url.find(".php/");
    std::string call = script == std::string::npos ? request.url : request.url.substr(script + 5);
    const auto fields = engine::DecodeForm(request.contentType, request.body);
    for (const engine::FormField& field : fields.value_or(std::vector<engine::FormField>()))
        if (std::ranges::find(OWN, field.name) != std::end(OWN)) call += " " + field.name + "=" + field.value;
    return call;
}

bool IsAboutAds(const engine::HttpRequest& request) {
    for (std::string_view part : {"/ads/", "/banners/", "get_adnetwork", "exec_ad_result"})
        if (request.url.find(part) != std::string::npos) return true;
    return false;
}

// The room server asks the game server about tokens, so a phone has to be known there before the
// rooms let it in.
ServedWorld::ServedWorld(engine::PhoneOptions options, std::string serverFolder)
    : world(std::move(options)),
      server({std::move(serverFolder), std::make_shared<WorldClock>(world),
              [this](const std::string& line) { log.push_back(line); }}),
      roomNet([this] { return world.clock().RealSeconds(); }),
      rooms({.checkToken = [this](std::int32_t userId,
                                  std::string_view token) { return server.CheckToken(userId, token); }},
            roomNet.OpenHost()) {
    world.onStep = [this] { rooms.Step(world.clock().RealSeconds()); };
    server.SetSetting("finished_users", "1");
    Connect(0);
}

int ServedWorld::AddPhone(engine::PhoneOptions options) {
    world.AddPhone(std::move(options));
    // The new phone is the last one: with one phone before, the count is now 2 and the index 1.
    Connect(world.PhoneCount() - 1);
    return world.PhoneCount() - 1;
}

bool ServedWorld::LogIn(int phone) {
    return LogIn(world.phone(phone),
                 [&](const auto& condition) { return world.StepUntil(condition, 10.0f, phone); });
}

// `until` decides how time passes while a call is under way, so this also serves phones that are
// stepped in another way.
bool ServedWorld::LogIn(engine::Phone& phone,
                        const std::function<bool(const std::function<bool()>&)>& until) {
    using Type = game::ConnectWebRequestObject::ConnectType;
    // RESTORE must be done before BOOT is sent; the first call that fails or takes too long ends
    // the login.
    for (Type type : {Type::RESTORE, Type::BOOT}) {
        engine::Ref<game::ConnectWebRequestObject> call;
        phone.Do([&] {
            call = game::ConnectWebRequestObject::CreateObject();
            call->Init(type);
            call->Connect(false, 0, 10.0f);
        });
        if (!until([&] { return call->isDone; }) || call->errorFlg) return false;
    }
    return true;
}

// The title takes part only when it is active and its animation has ended, so both are awaited.
bool ServedWorld::WaitForTitle(int phone) {
    return world.StepUntil(
        [] {
            engine::GameObject* title = engine::Scenes::FindObject("UI Root/PanelDefault/BootTitle");
            return title && title->IsActive() && !title->GetComponent<game::BootTitle>()->m_flgAnime;
        },
        30.0f, phone);
}

void ServedWorld::TapTitle(int phone) {
    world.Pass(0.6f);  // so long it takes no second tap
    world.Tap({375, 300}, phone);
}

// Phone 2 is "2" at first, "2+1" after its first restart and "2+2" after the next.
std::string ServedWorld::RoomLine(int phone) const {
    auto starts = m_starts.find(phone);
    return std::to_string(phone) + (starts == m_starts.end() ? "" : "+" + std::to_string(starts->second));
}

void ServedWorld::CutRooms(int phone, bool cut) { roomNet.Cut(RoomLine(phone), cut); }

void ServedWorld::Kill(int phone) {
    // Cut before the stop, so that nothing the phone still sends while it shuts down reaches the
    // rooms; they see a line gone dead. This name stays cut.
    CutRooms(phone, true);
    world.Stop(phone);
}

void ServedWorld::Restart(int phone) {
    // Counted before Connect(), which then dials under the new name, one that Kill() hasn't cut.
    ++m_starts[phone];
    world.Start(phone);
    Connect(phone);
}

void ServedWorld::Connect(int phone) {
    auto line = std::make_shared<engine::HttpDirect>([this](const engine::HttpRequest& request) {
        engine::HttpReply reply = server.Answer(request);
        // A test sees the reply here before the phone does.
        if (onReply) onReply(request, reply);
        return reply;
    });
    m_lines.resize(static_cast<std::size_t>(world.PhoneCount()));
    m_lines[static_cast<std::size_t>(phone)] = line;
    // Http and Realtime are the phone's own, so they are set from within it, and it must be on.
    world.Do(
        [&] {
            engine::Http::instance().SetTransport(line);
            engine::Realtime::instance().SetDialer(roomNet.Dial(RoomLine(phone)));
        },
        phone);
}

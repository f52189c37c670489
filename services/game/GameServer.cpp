/*
 * Answers what phones ask over HTTP: JSON calls, pictures, ad data, plain pages and asset packs.
 * GameServer::Answer takes the server's lock and State::Answer picks the kind of reply by path.
 * For a JSON call, AnswerJson decodes the form and refreshes the season's tables, then Handle
 * finds the route and runs it in a transaction. Handlers write their results into call.blocks,
 * which join the reply only when the code is SUCCESS. Definitions, tables and the pack list are
 * added when the phone's version number differs from the server's. Room tokens have a lock of
 * their own, so checking one doesn't wait for a request.
 */
#include "services/game/GameServer.h"

#include <filesystem>
#include <fstream>
#include <mutex>
#include <unordered_map>

#include "engine/base/Digest.h"
#include "services/game/Ads.h"
#include "services/game/Desk.h"
#include "services/game/FacePainter.h"
#include "services/game/Friends.h"
#include "services/game/Mail.h"
#include "services/game/Matches.h"
#include "services/game/Neighbours.h"
#include "services/game/Packs.h"
#include "services/game/Users.h"
#include "services/game/master/MasterTables.h"

namespace services {

using engine::DateTime;
using engine::HttpReply;
using engine::HttpRequest;

namespace {

constexpr int DEFINE_VERSION = 102;  // never 5, with which phones start; raise it with every change below
constexpr std::string_view JSON_TYPE = "application/json; charset=utf-8";

// AnswerJson leaves this out when the phone's cver equals DEFINE_VERSION, so an edited row without
// a new number wouldn't reach phones that already hold that version.
std::string WriteDefine(const std::string& site) {
    struct NumberRow {
        const char* key;
        int value;
    };
    constexpr NumberRow NUMBERS[] = {
        {"ver_def", DEFINE_VERSION},
        {"friend_maxnum", FRIENDS_MAX},
        {"block_maxnum", BLOCKS_MAX},
        {"life_initnum", LIVES_MAX},
        {"life_healtime", LIFE_SECONDS},
        {"lifecase_maxnum", LIVES_MAX},
        {"life_limit", LIVES_MAX},
        {"lifenum_enquete", SURVEY_LIVES},
        {"gacha_usenum", 5},
        {"istad_disp_cnt", 1},
        {"review_off_flg", 1},
        {"ver_tos", 1},
        {"p_p_apver", 0},
        {"p_keep_alive_bg", 5},
        {"p_rc_wait_max", 20},
    };
    JsonWriter json;
    json.Object();
    for (const NumberRow& row : NUMBERS) json.Add(row.key, row.value);
    json.Add("resource_url", site).Add("help_url", site + "/pages/help").End();
    return json.Text();
}

// 31 bits, never 0: phones that hold nothing send 0.
int VersionOf(std::string_view text) {
    const engine::Bytes digest = engine::Sha256(engine::AsBytes(text));
    // The mask clears the top bit, so the number stays positive as an int: 0xffffffff becomes
    // 2147483647. It depends on the text alone, so a restart with the same text gives the same
    // version.
    const int version = static_cast<int>(engine::ByteReader(digest).UInt32() & 0x7fffffffu);
    return version == 0 ? 1 : version;
}

void WriteAccount(Call& call, bool withSaveData) {
    WriteUser(call, withSaveData);
    WriteLives(call);
    WriteItems(call);
    WriteOwned(call);
    WriteFriends(call);
    WriteTriggers(call);
    WriteMail(call);
    WriteTransferCode(call);
}

int Boot(Call& call) {
    WriteAccount(call, call.Int("svflg") == 1);
    if (call.Int("dailyflg") == 1) WriteDays(call);
    return SUCCESS;
}

// This route skips Identify, so call.user has to come from CreateUser before WriteAccount reads
// it.
int Create(Call& call) {
    const int code = CreateUser(call);
    if (code == SUCCESS) WriteAccount(call, false);
    return code;
}

// Like Create, it relies on Transfer for the user. Save data and days are sent without the phone's
// flags that Boot looks at.
int TakeOver(Call& call) {
    const int code = Transfer(call);
    if (code != SUCCESS) return code;
    WriteAccount(call, true);
    WriteDays(call);
    return SUCCESS;
}

// A shorter answer than Boot's: items, owned things and the transfer code are left out.
int Resume(Call& call) {
    WriteUser(call, false);
    WriteLives(call);
    WriteFriends(call);
    WriteTriggers(call);
    WriteMail(call);
    return SUCCESS;
}

int GetFriendList(Call& call) {
    WriteFriends(call);
    return SUCCESS;
}

// What developers do to their own account.
int UseLives(Call& call) {
    // A negative num counts as 0, so this call can't add lives: -3 takes none, and no num at all
    // takes one.
    AddLives(call, -std::max(0, call.Int("num", 1)));
    WriteLives(call);
    return SUCCESS;
}
int AddLife(Call& call) {
    AddLives(call, std::max(1, call.Int("num", 1)));
    WriteLives(call);
    return SUCCESS;
}
int ForwardLife(Call& call) {
    // Moving the start back by one LIFE_SECONDS has the effect of that much time having passed.
    // The factor turns seconds into the unit of the column.
    call.db.Run("UPDATE users SET life_start = life_start - ? WHERE id = ?", LIFE_SECONDS * DateTime::SECOND,
                call.user);
    WriteLives(call);
    return SUCCESS;
}
int AddDiamonds(Call& call) {
    // The sum stops at the cap: 999995 and 10 more give 999999. A num below 1 counts as 1.
    call.db.Run("UPDATE users SET diamond = min(diamond + ?, 999999) WHERE id = ?",
                std::max(1, call.Int("num", 10)), call.user);
    WriteItems(call);
    return SUCCESS;
}
int TellLivesAndItems(Call& call) {
    WriteLives(call);
    WriteItems(call);
    return SUCCESS;
}
// The statement must have exactly one placeholder, which gets the caller's id.
int Reset(Call& call, std::string_view sql) {
    call.db.Run(sql, call.user);
    return TellLivesAndItems(call);
}
int ForgetAnswer(Call& call) {
    const int code = Reset(call, "UPDATE users SET season = NULL, answer = NULL WHERE id = ?");
    WriteUser(call, false);
    return code;
}

// The path is what follows "index.php/". The handler returns the reply's code, and a code other
// than SUCCESS undoes what it wrote.
struct RouteRow {
    std::string_view path;
    int (*handle)(Call&);
    bool forStrangers = false;  // answers phones without a user
};
// A path may stand here once only: Handle doesn't stop at the first match, so a second row with
// the same path would run too and its code would replace the first one's.
constexpr RouteRow ROUTES[] = {
    {"restore", Restore, true},
    {"boot/top", Boot},
    {"create/top", Create, true},
    {"trans/top", TakeOver, true},
    {"user/cname", ChangeName},
    {"config/twoname", ChangeTitle},
    {"edit/profile", ChangeProfile},
    {"user/cicon", ChangeIcon},
    {"user/get", GetUsers},
    {"friend/search", SearchUser},
    {"friend/apply", ApplyForFriendship},
    {"friend/cancel", CancelApplication},
    {"friend/remove", RemoveFriend},
    {"friend/get", GetFriendList},
    {"friend/block", BlockPlayer},
    {"friend/unblock", UnblockPlayer},
    {"room/create", CreateRoom},
    {"room/start", StartRoom},
    {"room/uselife", UseLife},
    {"room/detail", ReportGame},
    {"room/end", ReportMatch},
    {"daily/result", StoreDay},
    {"daily/delete", RemoveDay},
    {"shop/buy", BuyAvatarSet},
    {"challenge/set", ClearChallenges},
    {"ranking/get", GetRanking},
    {"edit/question", AnswerSeasonQuestion},
    {"gift/receive", ReceiveGifts},
    {"trigger/rnews", [](Call& call) { return ReadNotices(call, "newsid"); }},
    {"trigger/rnotice", [](Call& call) { return ReadNotices(call, "noticeid"); }},
    {"trigger/rwarning", ReadWarnings},
    {"trigger/enquete", AnswerSurvey},
    {"trigger/extr", AnswerReview},
    {"ad/start", StartFilm},
    {"ad/end", EndFilm},
    {"resume/top", Resume},
    {"system/save", SaveRecords},
    {"debug/life_del", UseLives},
    {"debug/life_add", AddLife},
    {"debug/life_forward", ForwardLife},
    {"debug/diamond_add", AddDiamonds},
    {"debug/daily_del", [](Call& call) { return Reset(call, "DELETE FROM days WHERE user = ?"); }},
    {"debug/answer_init", ForgetAnswer},
    {"debug/avatar_del",
     [](Call& call) { return Reset(call, "DELETE FROM owned WHERE user = ? AND kind = 1"); }},
    {"debug/cname_init",
     [](Call& call) {
         return Reset(call, "UPDATE users SET name_day = NULL, name_changes = 0 WHERE id = ?");
     }},
    {"debug/cicon_init", TellLivesAndItems},  // changes of the picture aren't counted here
    {"debug/challenge_del",
     [](Call& call) { return Reset(call, "DELETE FROM owned WHERE user = ? AND kind = 3"); }},
    {"debug/trigger_del",
     [](Call& call) {
         return Reset(call, "UPDATE triggers SET enable = 1, result = 0, date = 0 WHERE user = ?");
     }},
};

// Paths are written as PathOf returns them, without a leading slash. Answer adds the line break at
// the end of the text.
struct PageRow {
    std::string_view path, text;
};
constexpr PageRow PAGES[] = {
    {"pages/terms", "利用規約：ビビっても泣かない。勝っても威張りすぎない。それだけです。"},
    {"pages/privacy",
     "プライバシーポリシー：お預かりするのは、名前と顔とプロフィール、それに度胸の記録だけです。"},
    {"pages/help",
     "ヘルプ：こわくなっても、指は動かしてください。禁止行為について：ずる、悪口、他人の顔写真は禁止です。"
     "クマへのエサやりも禁止です。"},
    {"pages/store", "新しいズズベルは、このサーバーの管理人からもらってください。"},
    {"pages/download", "ズズベルは、このサーバーの管理人からもらってください。"},
    {"pages/news", "お知らせ：本日も宇宙から生放送中です。"},
    {"pages/maker", "つくった人たち：ビビりながら、最後までつくりました。"},
    {"pages/settlement", "資金決済法に基づく表示：この番組でお金は使えません。"},
    {"pages/trade", "特定商取引法に基づく表示：この番組は何も売りません。"},
};

// The scheme and host of an address: links in replies begin with them.
std::string SiteOf(std::string_view url) {
    // The search for the end of the host starts three characters on, past "://", or it would stop
    // at the scheme's own slashes. Without a later slash the whole address is returned; without a
    // scheme, nothing.
    const std::size_t host = url.find("://");
    if (host == std::string_view::npos) return {};
    return std::string(url.substr(0, url.find('/', host + 3)));
}

// Accepts a full address or a bare path and drops leading slashes and the query:
// "//index.php/boot/top?a=1" gives "index.php/boot/top". The result is a view into url, which must
// outlive it.
std::string_view PathOf(std::string_view url) {
    const std::size_t host = url.find("://");
    const std::size_t start = host == std::string_view::npos ? 0 : url.find('/', host + 3);
    if (start == std::string_view::npos) return {};
    std::string_view path = url.substr(start);
    while (path.starts_with('/')) path.remove_prefix(1);
    return path.substr(0, path.find('?'));
}

// Callers choose it, and it goes into the log.
std::string PlainPath(std::string_view path) {
    // Digits, spaces, line breaks and capitals all make a path unknown, so a caller can't start a
    // new log line with one. The paths in ROUTES pass in full; a new one with other signs would be
    // logged as unknown.
    constexpr std::string_view SIGNS = "abcdefghijklmnopqrstuvwxyz_/";
    const bool plain = path.size() < 40 && path.find_first_not_of(SIGNS) == std::string_view::npos;
    return plain ? std::string(path) : "(unknown)";
}

// The room server asks for them while it holds up all matches, so they don't wait for the database.
class Tokens {
public:
    // A user has one token at a time; setting a new one ends the old one.
    void Set(int user, const std::string& token) {
        const std::lock_guard lock(m_mutex);
        m_tokens[user] = token;
    }
    // Returns a copy, because the stored string may change as soon as the lock is released.
    std::string Of(int user) {
        const std::lock_guard lock(m_mutex);
        const auto found = m_tokens.find(user);
        return found != m_tokens.end() ? found->second : std::string();
    }
    bool Check(int user, std::string_view token) {
        const std::lock_guard lock(m_mutex);
        const auto found = m_tokens.find(user);
        // An empty token is refused before the comparison, so it can't match an empty one read
        // from the database.
        return !token.empty() && found != m_tokens.end() && found->second == token;
    }

private:
    std::mutex m_mutex;
    std::unordered_map<int, std::string> m_tokens;
};

}  // namespace

// Holds everything between requests. Its methods take no lock themselves: callers hold mutex,
// except while the constructor of GameServer is still running. Only tokens may be used without it.
struct GameServer::State {
    // The parameter is moved into the member first, and the initialisers after it read the member.
    // Without a folder SQLite works in memory and nothing outlasts the process.
    explicit State(GameServerOptions options_)
        : options(std::move(options_)),
          desk(options.folder.empty() ? ":memory:" : options.folder + "/server.sqlite", options.clock),
          packs(ReadPacks(options.folder)),
          packList(WritePackList(packs)),
          packVersion(VersionOf(packList)) {
        // Phones that got a token before a restart can go on using it.
        desk.db.Each("SELECT id, token FROM users WHERE token IS NOT NULL",
                     [this](const Row& row) { tokens.Set(row.Int(0), row.Text(1)); });
    }

    // The tables change with the month, when a new season begins.
    void RefreshTables() {
        const Season season = SeasonAt(desk.Now());
        // seasonId starts at 0, so the first call writes the tables. After that they are rebuilt
        // when the season's id changes, and their version with them.
        if (season.id != seasonId) {
            tables = WriteMasterTables(desk.Now(), packs);
            tablesVersion = VersionOf(tables);
            seasonId = season.id;
        }
        // Tracked apart from seasonId: if the neighbours' games can't be stored, the new tables
        // are served all the same.
        if (season.id == playedSeasonId) return;
        try {
            Transaction transaction(desk.db);
            PlaySeason(desk, season);
            transaction.Commit();
            // Set after the commit, so a failed attempt is repeated at the next JSON call.
            playedSeasonId = season.id;
        } catch (const DatabaseError& error) {  // phones start on a full disk, too
            Log(std::string("the neighbours can't play yet: ") + error.what());
        }
    }

    // One call is one transaction: all of it is kept, or nothing.
    int Handle(Call& call, std::string_view path) {
        const int ban = desk.Setting("ban");
        // Maintenance comes before a forced update, and both before the path is looked at, so even
        // error logs are turned away meanwhile.
        if (desk.Setting("maintenance") > 0) return MAINTENANCE;
        if (desk.Setting("force_update") > 0) return UPDATE_NEEDED;
        // Answered before any user is identified and outside the transaction, so a phone without a
        // valid user can still report.
        if (path == "log/error") return KeepErrorLog(call);
        // The setting in the database wins over the option, which is just the default.
        if (path.starts_with("debug/") && !desk.Setting("developer_calls", options.developerCalls))
            return BAD_REQUEST;
        Transaction transaction(desk.db);
        int code = BAD_REQUEST;
        for (const RouteRow& route : ROUTES) {
            if (route.path != path) continue;
            code = route.forStrangers ? SUCCESS : Identify(call);
            const int banned = desk.Setting("ban_user");
            // The ban's number becomes the reply code and the handler doesn't run. With ban 502
            // and ban_user 7, user 7 gets 502 and other users are served; with ban_user 0 it meets
            // every identified user.
            if (code == SUCCESS && ban > 0 && call.user > 0 && (banned == 0 || banned == call.user))
                code = ban;
            if (code == SUCCESS) code = route.handle(call);
        }
        // Leaving without a commit rolls back, so handlers may refuse after they have already
        // written something. A path without a route ends here too, with BAD_REQUEST.
        if (code != SUCCESS) return code;
        transaction.Commit();
        // Starting up and taking over an account replace the token; other calls keep the one there
        // is, or make the first.
        if (call.user > 0) call.token = TokenFor(call.user, path == "boot/top" || path == "trans/top");
        return code;
    }

    // By this a phone is let into rooms. It is stored for the server's next start, after the call's own
    // transaction: on a full disk phones still start.
    std::string TokenFor(int user, bool isNew) {
        std::string text = isNew ? "" : tokens.Of(user);
        if (!text.empty()) return text;
        text = RandomCode(24);
        // The map comes first because Check reads nothing else: the token works even if the update
        // below fails. A restart would then load the one stored earlier.
        tokens.Set(user, text);
        try {
            desk.db.Run("UPDATE users SET token = ? WHERE id = ?", text, user);
        } catch (const DatabaseError& error) {
            Log(std::string("a token isn't stored: ") + error.what());
        }
        return text;
    }

    int KeepErrorLog(Call& call) {
        constexpr std::size_t MOST = 64 * 1024;
        constexpr std::uintmax_t BIGGEST_FILE = 16u << 20;
        if (options.folder.empty()) return SUCCESS;
        const std::string file = options.folder + "/phone_errors.log";
        std::error_code none;
        // For a missing file file_size returns the largest possible number and sets the error, so
        // the size alone would ask for a rename; the second condition prevents that.
        if (std::filesystem::file_size(file, none) > BIGGEST_FILE && !none) {
            // Replaces an earlier .old file, so two files exist at most, each of about 16 MiB.
            std::filesystem::rename(file, file + ".old", none);
        }
        // The user's number is the one the phone sends, as nobody is identified here. A report is
        // cut after 65536 bytes.
        std::ofstream(file, std::ios::app)
            << "--- " << desk.Now().Format() << " user " << call.Int("userid") << "\n"
            << call.Text("error").substr(0, MOST) << "\n";
        return SUCCESS;
    }

    HttpReply AnswerJson(const HttpRequest& request, std::string_view path, std::string_view from) {
        std::optional<std::vector<engine::FormField>> fields;
        // Anything but a POST of at most 2 MiB leaves fields empty. The reply is then BAD_REQUEST,
        // without tables or definitions.
        if (request.isPost && request.body.size() <= BIGGEST_BODY)
            fields = engine::DecodeForm(request.contentType, request.body);
        const bool readable = fields.has_value();
        // Made even for an unreadable request, because the reply and the log line below read from
        // it.
        Call call(desk, std::move(fields).value_or(std::vector<engine::FormField>()), from);
        if (const std::string& appid = call.Text("appid"); IsDeviceId(appid)) {
            call.deviceHash = engine::ToHex(engine::Sha256(engine::AsBytes(appid)));
        }
        int code = BAD_REQUEST;
        if (readable) {
            // A failure inside a call still gets a proper JSON reply with its own code, instead of
            // the plain error 500 of GameServer::Answer.
            try {
                RefreshTables();
                code = Handle(call, path);
            } catch (const std::exception& error) {
                code = DATABASE_FAILED;
                Log("error in " + PlainPath(path) + ": " + error.what());
            }
        }

        JsonWriter json;
        // The outer object stays open until the last brace is added by hand below, so further
        // parts can follow as its members.
        json.Object().Object("system").Add("response", code).Add("date", desk.Now().Format());
        json.Add("vup_app", code == UPDATE_NEEDED);
        if (!call.token.empty()) json.Add("token", call.token);
        json.End();
        if (code == MAINTENANCE) {
            std::string body = desk.SettingText("maintenance_body");
            if (body.empty())
                body =
                    "ただいまスタジオのそうじ中です。\n\nクマが床をみがいているので\nしばらくお待ちください"
                    "。";
            json.Object("maintenance").Add("type", desk.Setting("maintenance")).Add("body", body).End();
        } else if (code == UPDATE_NEEDED) {
            json.Object("update_app").Add("ver_app_text", "最新版").End();
        } else if (code >= 501 && code <= 503) {
            json.Object("ban_message").Add("body", desk.SettingText("ban_body")).End();
        }
        std::string sent;
        if (readable) {
            // The version checks don't depend on the code, so a refused call brings definitions,
            // tables and packs up to date as well.
            if (call.Int("cver") != DEFINE_VERSION) {
                json.AddRaw("define", WriteDefine(SiteOf(request.url)));
                sent += " define";
            }
            // VersionOf never returns 0, so 0 means that no tables have been written yet.
            if (call.Int("mstver") != tablesVersion && tablesVersion != 0) {
                // The tables are kept as bare members without braces, which are added here along
                // with the version.
                json.AddRaw("mst_data", "{\"ver_mst\":" + std::to_string(tablesVersion) + "," + tables + "}");
                sent += " master-data";
            }
            if (call.Int("resver") != packVersion) {
                const std::string list = packList.empty() ? "" : "," + packList;
                json.AddRaw("resource", "{\"ver_res\":" + std::to_string(packVersion) + list + "}");
                sent += " packs";
            }
        }
        std::string body = json.Text();
        // Blocks written before a refusal or an exception are left out, matching the rollback of
        // the database.
        if (code == SUCCESS) {
            const std::string& blocks = call.blocks.Text();
            // The text begins with its own opening brace; without it the members continue the
            // object in body. A length of 1 means that the handler wrote none.
            if (blocks.size() > 1) body += "," + blocks.substr(1);
        }
        body += "}";
        Log(PlainPath(path) + " user " + std::to_string(call.user > 0 ? call.user : call.Int("userid")) +
            " mstver " + std::to_string(call.Int("mstver")) + " -> " + std::to_string(code) + sent);
        // The HTTP status is 200 for every code; phones find the result in system.response.
        return {200, std::string(JSON_TYPE), std::move(body), {}};
    }

    HttpReply AnswerIcon(const HttpRequest& request) {
        const auto fields = engine::DecodeForm(request.contentType, request.body);
        Call call(desk, fields.value_or(std::vector<engine::FormField>()), "");
        engine::ByteWriter reply;
        reply.UInt16(SUCCESS);
        // Without a targetid no row is found, and the reply says that there is no icon.
        const int target = call.Int("targetid", -1);
        std::string icon;
        int version = 0;
        int status = ICON_OK;
        std::optional<std::uint32_t> face;
        desk.db.Each(
            "SELECT icon, icon_ver, face, icon_status FROM users WHERE id = ?",
            [&](const Row& row) {
                icon = row.Text(0);
                version = row.Int(1);
                status = row.Int(3);
                if (!row.IsNull(2)) face = static_cast<std::uint32_t>(row.Long(2));
            },
            target);
        // A face that exists only as a number is painted at the first request and stored, so later
        // requests read the finished picture.
        if (icon.empty() && face) {
            icon = PaintFace(*face);
            desk.db.Run("UPDATE users SET icon = ? WHERE id = ?", Blob{icon}, target);
        }
        reply.Bool(!icon.empty());
        if (!icon.empty()) {
            // The length counts what follows it: one byte of status, one of version, four of
            // picture size and the picture. A picture of 1000 bytes gives 1006.
            reply.Int32(6 + static_cast<int>(icon.size()));
            reply.Byte(static_cast<std::uint8_t>(status));
            // Just the low byte is sent, so version 257 arrives as 1.
            reply.Byte(static_cast<std::uint8_t>(version));
            reply.Int32(static_cast<int>(icon.size()));
            reply.Add(engine::AsBytes(icon));
        }
        return {200, "application/octet-stream", std::string(engine::AsText(reply.Written())), {}};
    }

    HttpReply Answer(const HttpRequest& request, std::string_view from) {
        constexpr std::string_view CALLS = "index.php/";
        constexpr std::string_view PACKED = "application/x-msgpack";
        const std::string_view path = PathOf(request.url);
        // This path and the two for ads also begin with "index.php/", so they must be tested
        // before the general case that hands such paths to AnswerJson.
        if (path == "index.php/bin/gicon") return AnswerIcon(request);
        if (path == "index.php/get_adnetwork") {
            return {200, std::string(PACKED), WriteAdNetworks(SiteOf(request.url)), {}};
        }
        constexpr std::string_view AD_RESULTS = "index.php/exec_ad_result";
        if (path.starts_with(AD_RESULTS)) {
            const std::string_view kind = path.substr(AD_RESULTS.size());
            // Another ending falls through to AnswerJson, where no route matches it.
            if (kind == "" || kind == "_interstitial" || kind == "_movie")
                return {200, std::string(PACKED), CountAdResults(desk, kind, request.body), {}};
        }
        if (path.starts_with(CALLS)) return AnswerJson(request, path.substr(CALLS.size()), from);
        // From here on each source is asked in turn and returns nothing for a path that isn't its
        // own; the first that has content answers.
        if (auto content = WriteAdContent(path, SiteOf(request.url)))
            return {200, std::string(PACKED), std::move(*content), {}};
        if (auto banner = ReadBanner(path)) return {200, "image/png", std::move(*banner), {}};
        for (const PageRow& page : PAGES) {
            if (page.path == path)
                return {200, "text/plain; charset=utf-8", std::string(page.text) + "\n", {}};
        }
        if (auto pack = ReadPackFile(options.folder, packs, path)) {
            return {200, "application/octet-stream", std::move(*pack), {}};
        }
        return {404, "text/plain", "not here\n", {}};
    }

    void Log(const std::string& line) {
        // The option may be left empty, and calling an empty std::function would throw.
        if (options.log) options.log(line);
    }

    // Must stay above desk and packs: members are built in the order of declaration, and both read
    // the folder from here.
    GameServerOptions options;
    // Not recursive, so code that runs under it, handlers included, must not call Answer or
    // SetSetting of the same server.
    std::mutex mutex;
    Desk desk;
    std::vector<PackRow> packs;
    // Built once from packs, together with its version, and not refreshed while the server runs.
    std::string packList;
    int packVersion = 0;
    std::string tables;
    int tablesVersion = 0;
    int seasonId = 0;        // of the tables
    int playedSeasonId = 0;  // by the neighbours
    Tokens tokens;
};

GameServer::GameServer(GameServerOptions options) {
    // SQLite creates a missing file but not a missing folder, so this comes before State opens the
    // database.
    if (!options.folder.empty()) std::filesystem::create_directories(options.folder);
    m_state = std::make_unique<State>(std::move(options));
    Desk& desk = m_state->desk;
    Transaction transaction(desk.db);
    // The neighbours move in once, when no user is marked as a bot. In one transaction with the
    // names, a failure leaves none half moved in, and the next start tries again.
    if (!desk.db.Number("SELECT 1 FROM users WHERE bot > 0")) MoveIn(desk);
    TakeNewNames(desk);
    transaction.Commit();
    // Comes after the commit, because it opens its own transaction and needs the neighbours in
    // place to let them play.
    m_state->RefreshTables();
}

// Defined here because unique_ptr needs the complete State to delete it, and the header only
// declares it.
GameServer::~GameServer() = default;

HttpReply GameServer::Answer(const HttpRequest& request, std::string_view from) {
    // Requests are served one after another, whichever thread they come from, since they share one
    // desk and its database.
    const std::lock_guard lock(m_state->mutex);
    try {
        return m_state->Answer(request, from);
    } catch (const std::exception& error) {
        m_state->Log(std::string("error: ") + error.what());
        return {500, "text/plain", "out of order\n", {}};
    }
}

// Doesn't take the server's lock, so a long request can't hold up the caller.
bool GameServer::CheckToken(std::int32_t userId, std::string_view token) {
    return m_state->tokens.Check(userId, token);
}

void GameServer::SetSetting(std::string_view name, std::string_view value) {
    // Settings live in the same desk that requests use, so a change waits for the request in
    // progress.
    const std::lock_guard lock(m_state->mutex);
    m_state->desk.SetSetting(name, value);
}

}  // namespace services

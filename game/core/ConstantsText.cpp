/*
 * Supplies the web and mail addresses the game shows or opens. Each call reads the phone's
 * settings again, so a changed setting takes effect on the next call. Pages fall back to the
 * game's server; mail addresses have no fallback here.
 */
#include "game/core/ConstantsText.h"

#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "engine/net/Ports.h"

namespace game {

namespace {

std::string Address(std::string_view setting) { return Phone::Current().Setting(setting); }

// "page.help" is "pages/help" on the game's server unless it is set.
std::string Page(std::string_view name) {
    std::string set = Address("page." + std::string(name));
    // A set address replaces the whole result, base included; nothing is appended to it.
    return set.empty() ? ConstantsText::CONNECT_URL_BASE() + "pages/" + std::string(name) : set;
}

}  // namespace

std::string ConstantsText::CONNECT_URL_BASE() {
    std::string url = Phone::Current().Setting("server", "http://127.0.0.1:" + ToText(WEB_PORT));
    // Ensures the trailing slash that Page relies on when it appends "pages/".
    return url.ends_with('/') ? url : url + "/";
}
std::string ConstantsText::CONNECT_URL_HELP() { return Page("help"); }
std::string ConstantsText::CONNECT_URL_NEWS() { return Page("news"); }
std::string ConstantsText::CONNECT_URL_TERMS_OF_SERVICE() { return Page("terms"); }
std::string ConstantsText::CONNECT_URL_PRIVACY_POLICY() { return Page("privacy"); }
std::string ConstantsText::CONNECT_URL_FOND_SETTLEMENT() { return Page("settlement"); }
std::string ConstantsText::CONNECT_URL_SPECIFIED_COMMERICIAL_TRANSACTION_LAW() { return Page("trade"); }
std::string ConstantsText::CONNECT_ORVANE_HP_URL() { return Page("maker"); }
std::string ConstantsText::CONNECT_URL_DL_PAGE() { return Page("download"); }
std::string ConstantsText::REVIEW_URL() { return Page("store"); }
// Shares the "page.store" setting with REVIEW_URL, so setting it moves both.
std::string ConstantsText::UPDATE_URL() { return Page("store"); }
std::string ConstantsText::PROJECT_MAIL_ADRESS() { return Address("mail.project"); }
std::string ConstantsText::SUPPORT_MAIL_ADDRESS() { return Address("mail.support"); }

}  // namespace game

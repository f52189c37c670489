/*
 * Turns the ordered fields of a call into a POST request, and into text for the log. Both go
 * through TextOf, which brings the three kinds of value to one string; FormNumber reads a single
 * number back out of a form.
 */
#include "game/net/ConnectForm.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/net/HttpForm.h"
#include "game/core/ConstantsText.h"
#include "game/core/Util.h"

namespace game {

namespace {

// DescribeForm masks these by exact name: "appid" is shown as "***", while "appver" keeps its
// value.
constexpr std::string_view SECRETS[] = {"rc", "appid", "code"};

std::string TextOf(const FormValue& value) {
    if (const auto* number = std::get_if<int32_t>(&value)) return ToText(*number);
    if (const auto* bytes = std::get_if<Bytes>(&value)) return std::string(AsText(*bytes));
    // Only the string is left at this point, so the get can't throw for a wrong type.
    return std::get<std::string>(value);
}

}  // namespace

std::string ConnectUrl(std::string_view path) {
    return ConstantsText::CONNECT_URL_BASE() + std::string(path);
}

HttpRequest CreateForm(std::string url, const ConnectForm& form) {
    std::vector<FormField> fields;
    for (const auto& [name, value] : form) {
        fields.push_back({name, TextOf(value), std::holds_alternative<Bytes>(value)});
    }
    FormBody body = EncodeForm(fields);
    HttpRequest request;
    request.url = std::move(url);
    request.isPost = true;
    request.contentType = std::move(body.contentType);
    request.body = std::move(body.body);
    Util::SetUserAgent(request);
    return request;
}

int32_t FormNumber(const ConnectForm& form, std::string_view name, int32_t otherwise) {
    const FormValue* value = form.Find(name);
    // Text isn't converted: a field holding the string "12" yields the fallback, as a missing one
    // does.
    const int32_t* number = value ? std::get_if<int32_t>(value) : nullptr;
    return number ? *number : otherwise;
}

std::string DescribeForm(const ConnectForm& form) {
    std::string text;
    for (const auto& [name, value] : form) {
        const bool secret = std::find(std::begin(SECRETS), std::end(SECRETS), name) != std::end(SECRETS);
        const bool file = std::holds_alternative<Bytes>(value);
        // The mask is tested first, so a masked name stays hidden even if its value is a file.
        text += "key:" + name + " value:" + (secret ? "***" : file ? "(file)" : TextOf(value)) + "\n";
    }
    return text;
}

}  // namespace game

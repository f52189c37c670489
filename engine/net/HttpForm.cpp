/*
 * Turns a list of form fields into a request body and back. EncodeForm writes name=value pairs, or
 * hands all fields to EncodeParts once it meets a file; DecodeForm picks the decoder by the start
 * of the content type. The random boundary between the parts travels in the content type, so
 * DecodeParts needs the type as well as the body.
 */
#include "engine/net/HttpForm.h"

#include "engine/base/Digest.h"
#include "engine/base/Numbers.h"

namespace engine {

namespace {

constexpr std::string_view URL_TYPE = "application/x-www-form-urlencoded";
constexpr std::string_view PARTS_TYPE = "multipart/form-data";
// A 257th field makes the decoders give up on the whole body rather than cut the list short.
constexpr std::size_t MOST_FIELDS = 256;

std::string UrlEncode(std::string_view text) {
    constexpr char DIGITS[] = "0123456789ABCDEF";
    std::string result;
    result.reserve(text.size() * 3 / 2);
    for (const char c : text) {
        // As a signed char a byte such as 0xE9 would be negative and index outside DIGITS;
        // unsigned it gives "%E9".
        const auto byte = static_cast<unsigned char>(c);
        const bool plain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                           c == '-' || c == '.' || c == '_' || c == '~';
        if (plain) {
            result += c;
        } else {
            result += {'%', DIGITS[byte >> 4], DIGITS[byte & 15]};
        }
    }
    return result;
}

std::string UrlDecode(std::string_view text) {  // "+" is a blank
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto digit = [&](std::size_t at) {
            return at < text.size() ? HexDigit(static_cast<unsigned char>(text[at])) : -1;
        };
        // "%2B" gives 2 * 16 + 11 = 43, a real plus sign. A "%" without two hex digits behind it
        // stays as it is.
        if (text[i] == '%' && digit(i + 1) >= 0 && digit(i + 2) >= 0) {
            result += static_cast<char>(digit(i + 1) * 16 + digit(i + 2));
            i += 2;
        } else {
            result += text[i] == '+' ? ' ' : text[i];
        }
    }
    return result;
}

FormBody EncodeParts(const std::vector<FormField>& fields) {
    const std::string boundary = "part-" + ToHex(RandomBytes(16));
    FormBody form{std::string(PARTS_TYPE) + "; boundary=" + boundary, {}};
    for (const FormField& field : fields) {
        form.body += "--" + boundary + "\r\nContent-Disposition: form-data; name=\"" + field.name + "\"";
        if (field.isFile)
            form.body += "; filename=\"" + field.name + ".dat\"\r\nContent-Type: application/octet-stream";
        form.body += "\r\n\r\n" + field.value + "\r\n";
    }
    form.body += "--" + boundary + "--\r\n";
    return form;
}

// What stands behind `name=` in a header line, with or without quotes.
std::string Attribute(std::string_view line, std::string_view name) {
    const std::string mark = std::string(name) + "=";
    for (std::size_t at = line.find(mark); at != std::string_view::npos; at = line.find(mark, at + 1)) {
        // Searching for "name=" also hits the end of "filename=", where the letter in front makes
        // the loop go on.
        if (at > 0 && line[at - 1] != ' ' && line[at - 1] != ';') continue;
        std::string_view value = line.substr(at + mark.size());
        // In "abc" with its quotes the closing one is at 4, so 3 characters are taken.
        if (value.starts_with('"')) return std::string(value.substr(1, value.find('"', 1) - 1));
        return std::string(value.substr(0, value.find_first_of("; \r\n")));
    }
    return {};
}

std::optional<std::vector<FormField>> DecodeParts(std::string_view contentType, std::string_view body) {
    const std::string boundary = Attribute(contentType, "boundary");
    if (boundary.empty() || boundary.size() > 70) return std::nullopt;
    const std::string opening = "--" + boundary;
    const std::string separator = "\r\n" + opening;
    std::vector<FormField> fields;
    if (!body.starts_with(opening)) return std::nullopt;
    body.remove_prefix(opening.size());
    // Here body starts just behind a boundary: "--" means that it was the last one, a line break
    // that another part follows.
    while (!body.starts_with("--")) {
        const std::size_t headEnd = body.find("\r\n\r\n");
        if (!body.starts_with("\r\n") || headEnd == std::string_view::npos) return std::nullopt;
        // The search starts at the second line break of the head's end, since that one can already
        // belong to the separator when a part has no value at all. Then end is headEnd + 2 and the
        // length below would wrap round, hence its test.
        const std::size_t end = body.find(separator, headEnd + 2);
        if (end == std::string_view::npos || fields.size() == MOST_FIELDS) return std::nullopt;
        const std::string_view head = body.substr(0, headEnd);
        fields.push_back(
            {Attribute(head, "name"),
             end > headEnd + 4 ? std::string(body.substr(headEnd + 4, end - headEnd - 4)) : std::string(),
             head.find("filename=") != std::string_view::npos});
        body.remove_prefix(end + separator.size());
    }
    return fields;
}

}  // namespace

FormBody EncodeForm(const std::vector<FormField>& fields) {
    FormBody form{std::string(URL_TYPE), {}};
    for (const FormField& field : fields) {
        if (field.isFile) return EncodeParts(fields);
        if (!form.body.empty()) form.body += '&';
        form.body += UrlEncode(field.name) + "=" + UrlEncode(field.value);
    }
    return form;
}

std::optional<std::vector<FormField>> DecodeForm(std::string_view contentType, std::string_view body) {
    if (contentType.starts_with(PARTS_TYPE)) return DecodeParts(contentType, body);
    if (!contentType.starts_with(URL_TYPE)) return std::nullopt;
    std::vector<FormField> fields;
    while (!body.empty()) {
        if (fields.size() == MOST_FIELDS) return std::nullopt;
        const std::string_view pair = body.substr(0, body.find('&'));
        // The last pair has no "&" behind it, so pair.size() + 1 would be one more than what is
        // left.
        body.remove_prefix(std::min(body.size(), pair.size() + 1));
        const std::size_t equals = pair.find('=');
        fields.push_back({UrlDecode(pair.substr(0, equals)), equals == std::string_view::npos
                                                                 ? std::string()
                                                                 : UrlDecode(pair.substr(equals + 1))});
    }
    return fields;
}

}  // namespace engine

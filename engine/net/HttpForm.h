// The body of a form: names and values in their order, texts or files.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct FormField {
    std::string name;
    std::string value;
    bool isFile = false;
};

struct FormBody {
    std::string contentType;
    std::string body;
};

// URL-encoded; as parts (multipart) as soon as one of the fields is a file.
FormBody EncodeForm(const std::vector<FormField>& fields);

// Both kinds. Nothing when the body isn't what its type says.
std::optional<std::vector<FormField>> DecodeForm(std::string_view contentType, std::string_view body);

}  // namespace engine

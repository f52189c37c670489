// Size sheets, and SVG files with their templates filled in.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/assets/Workshop.h"

namespace workshop {

using Values = std::map<std::string, std::string>;

// A line of a sheet.txt.
struct SheetLine {
    std::string name;
    float width = 0.0f, height = 0.0f;
    Values values;  // border, pivot, from and whatever the template wants

    float Number(const std::string& key, float otherwise) const;
};

struct Sheet {
    std::filesystem::path file;
    std::vector<SheetLine> lines;
    float fontSize = 0.0f, fontHeight = 0.0f;  // of @font
};

Sheet ReadSheet(Workshop& workshop, const std::filesystem::path& folder);

// The SVG of a line, complete. Empty after a failure, and when nobody has drawn it yet, which is none.
std::string ReadSvg(Workshop& workshop, const std::filesystem::path& folder, const SheetLine& line,
                    const std::string& file, bool& isMissing);

// Replaces {key}, {key|value}, {w-14} and {include:NAME}. What it doesn't know is named in `error`.
std::string FillIn(const std::string& text, const Values& values,
                   const std::function<std::string(const std::string&)>& include, std::string& error);

}  // namespace workshop

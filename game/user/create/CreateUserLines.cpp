/*
 * Turns the fixed tables of lines into the SerifData that the scene speaks, and builds the two
 * replies that quote the player's own name or title.
 */
#include "game/user/create/CreateUserLines.h"

#include "engine/base/Text.h"
#include "game/core/Chance.h"

namespace game::CreateUserLines {

using ParamType = SerifData::ParamType;

// Only what differs from the usual look is entered: a line with dirovu 8 and zovuve -1 gives a map
// with one entry.
SerifData Read(const Line& line) {
    OrderedMap<ParamType, int32_t> look;  // even an empty one takes back what the line before changed
    if (line.dirovu != -1) look.Set(ParamType::ANIMETION_STATE_DIROVU, line.dirovu);
    if (line.zovuve != -1) look.Set(ParamType::ANIMETION_STATE_ZOVUVE, line.zovuve);
    if (line.size != 0) look.Set(ParamType::TEXT_SIZE, line.size);
    return {line.who, std::string(line.text), std::move(look)};
}

std::vector<SerifData> Read(std::span<const Line> lines) {
    std::vector<SerifData> read;
    for (const Line& line : lines) read.push_back(Read(line));
    return read;
}

std::vector<SerifData> ToName(const std::string& name) {
    // The bound follows the table, so a planet can be added to PLANETS without a change here.
    const int32_t planet = Chance().Int(0, static_cast<int32_t>(std::size(PLANETS)));
    const std::string surprised = Format("え！？「{0}」\nっていうの！？", name);
    // Only the first reply sets poses, so it goes through Read; the second is built directly.
    return {Read(Line{Who::DIROVU, surprised, 7, 7}),
            {Who::ZOVUVE, Format("それは{0}惑星の標準語で\n「私は臆病です」って意味だなｗｗｗ",
                                 std::string(PLANETS[static_cast<std::size_t>(planet)]))}};
}

std::vector<SerifData> ToTitle(const std::string& title) {
    return {{Who::DIROVU, Format("「{0}」!?\nなかなか似合ってんじゃんｗｗｗ", title)},
            {Who::ZOVUVE, "ストンと来たね\nアンタのソウルネーム"}};
}

}  // namespace game::CreateUserLines

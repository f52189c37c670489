// One line that the two hosts say; MenuCharaDeskObject shows it.
#pragma once
#include <optional>
#include <string>

#include "engine/base/Bytes.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "game/Game.h"

namespace game {

struct SerifData {
    ENUM(Who, DIROVU = 1, ZOVUVE = 2, BOTH = 3, UNKNOWN = 4, NONE_CONT = 5);
    ENUM(ParamType, ANIMETION_STATE_DIROVU = 0, ANIMETION_STATE_ZOVUVE = 1, TEXT_SIZE = 2);
    static constexpr int32_t ANIME_DEFAULT = -1;

    SerifData() = default;
    SerifData(Who who, std::string serif, std::optional<OrderedMap<ParamType, int32_t>> param = {})
        : m_who(who), m_serif(std::move(serif)), m_param(std::move(param)) {}

    // The speaker and the text; a line read back shows as hosts usually do.
    void OnWrite(ByteWriter& w) const {
        w.Int32(static_cast<int32_t>(m_who));
        w.Text(m_serif);
    }
    void OnRead(ByteReader& r) {
        m_who = EnumFrom<Who>(r.Int32()).value_or(Who::UNKNOWN);
        m_serif = r.Text();
        m_param.emplace();
    }

    Who m_who = Who::UNKNOWN;
    std::string m_serif;
    // How the hosts look and how large the text is. What is missing in it is as usual; without any of it,
    // everything stays as it was for the last line.
    std::optional<OrderedMap<ParamType, int32_t>> m_param = OrderedMap<ParamType, int32_t>();
};

}  // namespace game

// Colour codes in a text: [E61A1A] opens a run, [-] closes it; anything else in brackets is text.
#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

namespace engine {

// What is to be seen of a text that types itself: so many characters, with the colour codes before and
// between them whole. Counted like all limits, in UTF-16 units; line breaks are some, too.
std::string VisibleBeginning(std::string_view text, int characters);
int VisibleLength(std::string_view text);

// Of the code with which `rest` begins; 0 when there is none. [-] has no colour.
std::size_t MarkLength(std::u32string_view rest, std::optional<Color>* color = nullptr);

}  // namespace engine

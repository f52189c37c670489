// Failures name enumerators, "CRAZY" and not "4-byte object <01-00 00-00>". Every test includes this. A
// PrintTo() would have to stand in the namespace of each enumeration.
#pragma once
#include <gtest/gtest.h>

#include "engine/base/Enum.h"

template <engine::Enumeration E>
class testing::internal::UniversalPrinter<E> {
public:
    static void Print(E value, std::ostream* out) {
        const std::string_view name = engine::EnumName(value);
        if (name.empty()) {
            *out << static_cast<int64_t>(value);
        } else {
            *out << name;
        }
    }
};

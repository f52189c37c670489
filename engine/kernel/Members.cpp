/*
 * Builds a table of named members for a component's class and turns loosely typed values into the
 * types that fields and setters take. Of fills a table through the component's own Members, Add
 * and Find work on it by name, and the Convert functions report a mismatch by returning false.
 */
#include "engine/kernel/Members.h"

#include "engine/base/Numbers.h"
#include "engine/kernel/PhoneState.h"

namespace engine {

const MemberTable& MemberTable::Of(const Component& component) {
    // typeid sees the dynamic type, so the first component of a class fills the table for the
    // rest; Members must not depend on that one object's state.
    std::unique_ptr<MemberTable>& table = State().memberTables[typeid(component)];
    if (!table) {
        table = std::make_unique<MemberTable>();
        component.Members(*table);
    }
    return *table;
}

const Member* MemberTable::Find(std::string_view name) const {
    for (const Member& member : m_members)
        if (member.name == name) return &member;
    return nullptr;
}

void MemberTable::Add(Member member) {
    for (Member& old : m_members) {
        if (old.name != member.name) continue;
        // Replacing in place lets a derived class redefine a base entry without moving it.
        old = std::move(member);
        return;
    }
    m_members.push_back(std::move(member));
}

namespace {

std::optional<double> AsNumber(const MemberValue& value) {
    if (auto* real = std::get_if<float>(&value)) return *real;
    if (auto* whole = std::get_if<int32_t>(&value)) return *whole;
    if (auto* flag = std::get_if<bool>(&value)) return *flag ? 1.0 : 0.0;
    return std::nullopt;
}

}  // namespace

bool Convert(const MemberValue& value, bool& into) {
    std::optional<double> number = AsNumber(value);
    // 0.5 becomes true here, but 0 as an int32_t.
    if (number) into = *number != 0.0;
    return number.has_value();
}

bool Convert(const MemberValue& value, int32_t& into) {
    std::optional<double> number = AsNumber(value);
    if (number) into = ToInt(*number);
    return number.has_value();
}

bool Convert(const MemberValue& value, float& into) {
    std::optional<double> number = AsNumber(value);
    if (number) into = static_cast<float>(*number);
    return number.has_value();
}

bool Convert(const MemberValue& value, Rect& into) {
    const Vec4* numbers = std::get_if<Vec4>(&value);
    if (numbers) into = {numbers->x, numbers->y, numbers->z, numbers->w};
    return numbers;
}

bool Convert(const MemberValue& value, std::string_view& into) {
    const std::string* text = std::get_if<std::string>(&value);
    // The view is good only while the value lives unchanged.
    if (text) into = *text;
    return text;
}

}  // namespace engine

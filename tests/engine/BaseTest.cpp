/*
 * Checks the engine's base helpers: enums with names, text and number formatting, an ordered map,
 * random numbers, byte and field serialization, digests, dates and MessagePack. The tests share no
 * state, so each can run alone. Many hold a table of inputs with the exact result expected, and
 * the readers are also fed cut, overlong or lying input, which they must refuse as a whole.
 */
#include <gtest/gtest.h>

#include "engine/base/MessagePack.h"

#include <set>

#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Digest.h"
#include "engine/base/Enum.h"
#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

using namespace engine;

namespace {

// Mixes the ways to give a value: PLUM follows PEAR and becomes 11, RED repeats APPLE's 0, BIT is
// 16 and HEX 32.
ENUM(Fruit, NONE = -1, APPLE, PEAR = 10, PLUM, RED = APPLE, BIT = 1 << 4, HEX = 0x20);

class Basket {
public:
    // The comma at the end must not count as a third entry, and the macro has to work inside a
    // class.
    ENUM(Size, SMALL, LARGE, );
};
// Checked while compiling, so both functions must stay usable in constant expressions.
static_assert(EnumValues<Basket::Size>().size() == 2);
static_assert(EnumName(Basket::Size::LARGE) == "LARGE");

}  // namespace

TEST(Enum, KnowsValuesAndNames) {
    // Values come in the order of declaration, and RED is listed although it equals APPLE.
    std::vector<Fruit> expected{Fruit::NONE, Fruit::APPLE, Fruit::PEAR, Fruit::PLUM,
                                Fruit::RED,  Fruit::BIT,   Fruit::HEX};
    std::span<const Fruit> values = EnumValues<Fruit>();
    EXPECT_EQ(std::vector<Fruit>(values.begin(), values.end()), expected);
    EXPECT_EQ(EnumName(Fruit::PLUM), "PLUM");
    EXPECT_EQ(EnumFrom<Fruit>(11), Fruit::PLUM);
    // 12 lies between PLUM (11) and BIT (16) and belongs to no entry.
    EXPECT_EQ(EnumFrom<Fruit>(12), std::nullopt);
    EXPECT_EQ(EnumParse<Fruit>("BIT"), Fruit::BIT);
    EXPECT_EQ(EnumParse<Fruit>("bit"), std::nullopt);
}

TEST(Text, CutsWithoutSplittingCharacters) {
    std::string text = "aあ😀b";  // 1, 1, 2 and 1 units
    EXPECT_EQ(Utf16Length(text), 5);
    // The third unit would be the first half of the emoji, so the whole character is left out.
    EXPECT_EQ(Utf16Prefix(text, 3), "aあ");
    EXPECT_EQ(Utf16Prefix(text, 4), "aあ😀");
    EXPECT_EQ(Utf16Prefix(text, 99), text);
    EXPECT_EQ(Utf16Prefix(text, 0), "");
    // Start and length are both in units: 1 for the kana and 2 for the emoji make 3.
    EXPECT_EQ(Utf16Substring(text, 1, 3), "あ😀");
    // Unit 3 is the emoji's second half; the text starts at the next whole character.
    EXPECT_EQ(Utf16Substring(text, 3), "b");
    EXPECT_EQ(Utf16Substring(text, 9), "");
}

TEST(Text, BadBytesAreReplacedOneByOne) {
    // The first literal is in two pieces because a hex escape would take the b as another digit.
    // The case with F4 90 stands for 0x110000, just above the last code point.
    const std::pair<std::string, std::string> CASES[] = {
        {"a\xFF"
         "b",
         "a\uFFFDb"},
        {"\xE3\x81", "\uFFFD\uFFFD"},            // cut short
        {"\xC0\x80", "\uFFFD\uFFFD"},            // an overlong zero
        {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},  // half a surrogate pair
        {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},
        {"\xF0\x9F\x98\x80", "😀"},
    };
    for (const auto& [bad, good] : CASES) EXPECT_EQ(ValidUtf8(bad), good);
}

TEST(Text, Numbers) {
    // Halves go away from zero, so -0.25 gives -0.3, and what rounds to zero loses its minus.
    // Plain floats show 7 significant digits and doubles 15. A placeholder without an argument, or
    // one left open, stays in the text as it is.
    const std::pair<std::string, std::string> CASES[] = {
        {ToText(0.1f), "0.1"},
        {ToText(1.0f), "1"},
        {ToText(1234567.8f), "1234568"},
        {ToText(1.5e10f), "1.5E+10"},
        {ToText(0.00001f), "1E-05"},
        {ToText(1.0 / 3.0), "0.333333333333333"},
        {ToText(true), "True"},
        {ToText(INT64_MIN), "-9223372036854775808"},
        {Format("{0:00}:{1:00}", 5, 123), "05:123"},
        {Format("{0:0.00}", 1.005f), "1.01"},  // halves are those of the written number
        {Format("{0:0.00}", 1.234), "1.23"},
        {Format("{0:0.0}", -0.25), "-0.3"},
        {Format("{0:0.0}", -0.01), "0.0"},
        {Format("{0:0.0}", 99.96f), "100.0"},
        {Format("{0:#,##0}", 1234567), "1,234,567"},
        {Format("{0:#,##0}", 999), "999"},
        {Format("{0:#,0}", -1000), "-1,000"},
        {Format("{0:#,##0.0}", 1234.56), "1,234.6"},
        {Format("{0:#.##}", 0.5), ".5"},
        {Format("{0:0.##}", 3.0), "3"},
        {Format("{0:D4}{0:D1}", 12), "001212"},
        {Format("{0:F1}", 2.25), "2.3"},
        {Format("{0:X4}", 255), "00FF"},
        {Format("{0:0}人", 7), "7人"},
        {Format("{0:000}", 0), "000"},
        {Format("{1}{0}{2} {{}}", std::string("b"), "a"), "ab{2} {}"},
        {Format("{0", 1), "{0"},
        {Format("{0}", 2.5f), "2.5"},
    };
    for (const auto& [is, expected] : CASES) EXPECT_EQ(is, expected);

    EXPECT_EQ(ParseInt(" -12 "), -12);
    EXPECT_EQ(ParseInt("+3"), 3);
    // 2147483648 is one more than a 32-bit int can hold; it is refused, not wrapped or clamped.
    for (const char* bad : {"", "1x", "2147483648", "1.5", "+-1", "-"})
        EXPECT_EQ(ParseInt(bad), std::nullopt);
    EXPECT_EQ(ParseFloat("1.5e2"), 150.0f);
    for (const char* bad : {"nan", "inf", "1e99", "1,5"}) EXPECT_EQ(ParseFloat(bad), std::nullopt);
}

TEST(Text, Pieces) {
    // Empty pieces are kept, also the one after the last separator.
    EXPECT_EQ(Split("a,,b,", ","), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Replace("a--b-", "--", "-"), "a-b-");
    EXPECT_EQ(Trim("\u3000 a b\r\n"), "a b");
}

TEST(OrderedMap, KeepsPlaces) {
    OrderedMap<std::string, int> map{{"c", 1}, {"a", 2}, {"b", 3}};
    // A new value for a known key leaves it in its place, while a key erased and added again goes
    // to the end: c, a, b becomes a, b, c.
    map["a"] = 20;
    map.Erase("c");
    map["c"] = 4;
    EXPECT_EQ(map.Keys(), (std::vector<std::string>{"a", "b", "c"}));
    EXPECT_EQ(map.Get("a"), 20);
    EXPECT_EQ(map.Get(std::string_view("c")), 4);
    EXPECT_EQ(map.Find("x"), nullptr);
    EXPECT_EQ(map.Get("x", -1), -1);
}

TEST(Random, IsTheSameEverywhere) {
    Random random(42);
    // Pins the algorithm itself: another generator, or another way to seed it, would change this
    // number.
    EXPECT_EQ(random.Next(), 3270867926u);
    uint64_t state = random.State();
    int first = random.Int(-5, 1000);
    // Putting the state back repeats the same draw.
    random.SetState(state);
    EXPECT_EQ(random.Int(-5, 1000), first);
    EXPECT_EQ(random.Int(3, 3), 3);

    std::set<int> seen;
    for (int i = 0; i < 1000; ++i) seen.insert(random.Int(-2, 3));
    // The upper bound is left out: 3 doesn't turn up in a thousand draws, while an empty range
    // such as 3 to 3 gives its lower bound.
    EXPECT_EQ(seen, (std::set<int>{-2, -1, 0, 1, 2}));
    for (int i = 0; i < 1000; ++i) {
        float f = random.Float(0.1f, 0.3f);
        EXPECT_TRUE(f >= 0.1f && f <= 0.3f);
    }
}

TEST(Bytes, RoundTripAndBounds) {
    ByteWriter writer;
    writer.Int32(-2);
    writer.Int64(1LL << 40);
    writer.Float(1.5f);
    writer.Bool(true);
    writer.Text(std::string(200, 'x'));
    ByteReader reader(writer.Written());
    EXPECT_EQ(reader.Int32(), -2);
    EXPECT_EQ(reader.Int64(), 1LL << 40);
    EXPECT_EQ(reader.Float(), 1.5f);
    EXPECT_TRUE(reader.Bool());
    EXPECT_EQ(reader.Text(), std::string(200, 'x'));
    EXPECT_TRUE(reader.Ok());
    EXPECT_EQ(reader.Left(), 0u);
    // Reading past the end yields zero and turns Ok false, so a caller can read several values and
    // check once.
    EXPECT_EQ(reader.Int32(), 0);
    EXPECT_FALSE(reader.Ok());

    // Counts are 32 bits, lowest byte first. The first claims INT32_MAX entries with one byte
    // left, the second 3 with two left, and the last is itself cut short.
    const Bytes CASES[] = {{0xFF, 0xFF, 0xFF, 0x7F, 1}, {3, 0, 0, 0, 1, 1}, {1}};
    for (const Bytes& bytes : CASES) {
        ByteReader count(bytes), text(bytes);
        EXPECT_EQ(count.Count(), 0);
        EXPECT_FALSE(count.Ok());
        EXPECT_EQ(text.Text().size() > 3, false);
    }
}

struct Crate {
    ENUM(Fruit, APPLE = 1, PEAR = 5);
    struct Item {
        Fruit fruit = Fruit::APPLE;
        std::string note;
        void Fields(auto& with) { with(fruit, note); }
        bool operator==(const Item&) const = default;
    };
    std::vector<Item> items;
    bool isFull = false;
    double weight = 0.0;
    // One list of members serves writing and reading, so its order is the layout of the bytes.
    void Fields(auto& with) { with(items, isFull, weight); }
    bool operator==(const Crate&) const = default;
};

TEST(Fields, AreReadBackWholeOrNotAtAll) {
    const Crate basket{{{Crate::Fruit::PEAR, "ripe"}, {}}, true, 1.25};
    const std::string bytes = ToBytes(basket);
    EXPECT_EQ(FromBytes<Crate>(bytes), basket);
    // Every shorter piece must fail, and so must a single byte too many below.
    for (size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(FromBytes<Crate>(bytes.substr(0, size)));
    EXPECT_FALSE(FromBytes<Crate>(bytes + "x"));
    // 4 is neither 1 nor 5: reading succeeds but gives the zero value, which isn't APPLE here. The
    // length is passed because the text holds zero bytes.
    EXPECT_EQ(FromBytes<Crate::Fruit>(std::string("\4\0\0\0", 4)), Crate::Fruit{});
    // The count claims INT32_MAX texts, but only four bytes follow.
    EXPECT_FALSE(FromBytes<std::vector<std::string>>(ToBytes(INT32_MAX, 0)));
}

TEST(Digest, KnownValues) {
    auto bytes = AsBytes("123456789");
    EXPECT_EQ(Crc32(bytes), 0xCBF43926u);
    EXPECT_EQ(ToHex(Md5(AsBytes("abc"))), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha1(AsBytes("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256(AsBytes("abc"))).substr(0, 16), "ba7816bf8f01cfea");
    // Lengths 0 to 4 go through every padding: one byte left over takes two signs, two take one,
    // three none.
    for (std::string text : {"", "a", "ab", "abc", "abcd"}) {
        auto back = Base64Decode(Base64Encode(AsBytes(text)));
        ASSERT_TRUE(back);
        EXPECT_EQ(AsText(*back), text);
    }
    EXPECT_EQ(Base64Encode(AsBytes("ab")), "YWI=");
    // Padding that is missing, misplaced or followed by more data is refused, as is a character
    // outside the alphabet.
    for (const char* bad : {"YWI", "YW=I", "=", "Y===", "YW?=", "YWI=YWI="})
        EXPECT_FALSE(Base64Decode(bad)) << bad;
}

TEST(DateTime, CalendarAndTexts) {
    DateTime time = DateTime::Of(2018, 2, 28, 23, 5, 9);
    // Ticks are tenths of a microsecond since the start of year 1.
    EXPECT_EQ(time.ticks, 636554559090000000);
    // Sunday is 0, so this Wednesday is 3.
    EXPECT_EQ(time.WeekDay(), 3);
    EXPECT_EQ(time.AddDays(1).Format("yyyy/MM/dd H:mm"), "2018/03/01 23:05");
    EXPECT_EQ(time.Format("yyyy-MM-dd-HH-mm-ss"), "2018-02-28-23-05-09");
    EXPECT_EQ(DateTime::Parse("2018-02-28 23:05:09"), time);
    // A date alone means midnight.
    EXPECT_EQ(DateTime::Parse("2018/2/28"), time.Date());
    EXPECT_EQ(DateTime::Parse("2018-02-28T23:05:09.25")->Millisecond(), 250);
    EXPECT_EQ(DateTime::Parse("2018-02-28T23:05:09Z"), time);
    EXPECT_EQ(DateTime::Parse("2018-02-28T23:05:09.0Z"), time);
    // Days must exist in their month, hours end at 23 and need minutes, and a single Z may follow
    // only a time.
    for (const char* bad : {"", "2018", "2018-02-30", "2018-13-01", "2018-02-28 24:00", "2018-02-28 12", "x",
                            "2018-02-28Z", "2018-02-28 23:05ZZ"})
        EXPECT_EQ(DateTime::Parse(bad), std::nullopt) << bad;
}

TEST(MessagePack, ReadsWhatItWritesAndNothingBroken) {
    using engine::PackList, engine::PackMap, engine::PackValue;
    // Sizes and numbers lie on both sides of the format's limits: 127 and -32 still fit one byte,
    // 128 and -33 don't, 70,000 needs a 32-bit length, and 20 entries exceed the 15 of a short
    // list.
    const PackValue value = PackMap{{"long", std::string(70'000, 'x')},
                                    {"numbers", PackList{0, 127, -32, 128, -33, 70'000, INT64_MIN, 0.5}},
                                    {"others", PackList{PackValue(), true, PackMap{}}},
                                    {"many", PackList(20, PackValue("a"))}};
    const std::string bytes = engine::EncodePack(value);
    EXPECT_EQ(engine::DecodePack(bytes), value);
    for (std::size_t size = 0; size < 200; ++size) EXPECT_FALSE(engine::DecodePack(bytes.substr(0, size)));
    EXPECT_FALSE(engine::DecodePack(bytes + "a"));
    EXPECT_FALSE(engine::DecodePack("\xdd\xff\xff\xff\xff"));        // four thousand million entries
    // Each byte opens a list of one entry, so a reader that recurses without a limit would run out
    // of stack.
    EXPECT_FALSE(engine::DecodePack(std::string(100'000, '\x91')));  // lists in lists
    EXPECT_FALSE(engine::DecodePack("\x81\x01\x01"));                // a key that is no text
}

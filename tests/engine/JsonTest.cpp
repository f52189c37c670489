/*
 * Checks that JSON comes out as it went in, that damaged texts are refused with a reason, and that
 * comments and trailing commas pass only when asked for.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

using engine::Json;

TEST(Json, ReadsBackWhatItWrites) {
    // The id is 2^53 + 1, which a double can't hold, so whole numbers need their own path.
    const std::string text =
        R"({"id":9007199254740993,"ratio":0.1,"names":["ズズ","a\"b\\\n"],"on":true,"none":null,"a":{}})";
    const std::optional<Json> json = Json::Parse(text);
    ASSERT_TRUE(json);
    EXPECT_EQ(json->ToText(), text);
    EXPECT_EQ((*json)["id"].Long(), 9007199254740993);
    EXPECT_EQ((*json)["names"][1].Text(), "a\"b\\\n");
    // A missing entry can be asked further, and the default comes out at the end.
    EXPECT_EQ((*json)["names"][7]["deeper"].Int(5), 5);
    // A surrogate pair becomes one character, a lone half U+FFFD.
    EXPECT_EQ(Json::Parse(R"("\ud83d\ude00\ud800")")->Text(), "\xF0\x9F\x98\x80\xEF\xBF\xBD");
    EXPECT_EQ(Json(0.1f).ToText(), "0.1");
}

TEST(Json, RefusesDamagedTexts) {
    for (const char* text : {"", "{", "[1,]", "[1 2]", "{\"a\"1}", "\"ab", "01x", "01", "1.", "-.0", "nul",
                             "-", "{a:1}", "1 2", "\"\\q\"", "\"\\u12\"", "// c\n1"}) {
        std::string error;
        EXPECT_FALSE(Json::Parse(text, &error)) << text;
        EXPECT_FALSE(error.empty()) << text;
    }
    // So many open levels must not exhaust the stack.
    EXPECT_FALSE(Json::Parse(std::string(100000, '[')));
}

TEST(Json, BearsCommentsInFilesOfOurs) {
    std::string error;
    const std::optional<Json> json = Json::Parse("{ // a figure\n \"a\": [1,\n 2,],\n}", &error, true);
    ASSERT_TRUE(json) << error;
    EXPECT_EQ((*json)["a"][1].Line(), 3);
    EXPECT_FALSE(Json::Parse("{\n\"a\": ?}", &error, true));
    EXPECT_EQ(error, "line 2: not a value");
}

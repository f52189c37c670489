/*
 * Checks the helpers that the rest of the game leans on: JSON reading and printing, small
 * calculations, sorting, links, the support mail, byte streams, blending and ciphers. Tests that
 * need a device or settings run their work through OnAPhone, while plain calculations are called
 * directly. Many expectations pin down exact output, oddities included, because texts and bytes
 * must keep their form between writer and reader.
 */
#include <gtest/gtest.h>
#include <openssl/evp.h>

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/Texture.h"
#include "game/core/Cipher.h"
#include "game/core/Constants.h"
#include "game/core/MyJsonObject.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

using namespace game;

namespace {

// The phone is a local that ends with this call, so work must not keep anything that belongs to
// it.
void OnAPhone(const std::function<void()>& work, PhoneOptions options = {}) {
    Phone phone(std::move(options));
    phone.Do(work);
}

}  // namespace

TEST(Json, ReadsWhatTheServerSends) {
    OnAPhone([] {
        // In raw strings the backslashes reach the parser as typed, and the two literals join into
        // one text.
        MyJsonObject json(
            R"({"a":"12","b":12,"f":1.5,"t":"True","u":"http:\/\/x","s":"[ff00aa]a]}{","n":null,)"
            R"("q":"say \"hi\"","nl":"x\ny","l":[],"o":{"p":[1,{"z":[2]}]},"big":123456789012,"a":"9"})");
        EXPECT_EQ(json.GetFieldInt("a", 0), 12);  // the first of two equal keys
        EXPECT_EQ(json.GetFieldInt("b", 0), 12);
        EXPECT_EQ(json.GetFieldString("b"), "12");
        EXPECT_EQ(json.GetFieldFloat("f", 0), 1.5f);
        EXPECT_TRUE(json.GetFieldBool("t", false));
        EXPECT_EQ(json.GetFieldUrl("u"), "http://x");
        EXPECT_EQ(json.GetFieldString("s"), "[ff00aa]a]}{");  // a player's name breaks nothing
        EXPECT_EQ(json.GetFieldString("n"), "null");
        // A quote ends the value even after a backslash, so only the part before hi is left, with
        // its backslash, and the later keys are still found.
        EXPECT_EQ(json.GetFieldString("q"), "say \\");
        // Escapes are not decoded here: the backslash and the n stay two characters. Only
        // GetFieldUrl above turns \/ into a plain slash.
        EXPECT_EQ(json.GetFieldString("nl"), "x\\ny");
        EXPECT_EQ(json.GetFieldInt("none", -1), -1);
        // An empty list reads as one element of type NULL_, so a size of 1 does not prove that
        // there is a value.
        EXPECT_EQ(json["l"]->GetSize(), 1);
        EXPECT_EQ((*json["l"])[0].type, MyJsonObject::Type::NULL_);
        EXPECT_EQ((*json["o"]->GetField("p"))[1]["z"]->ToString(), "[2]");
        EXPECT_EQ(json.GetFieldLong("big", 0), 123456789012);
        // A missing key gives the default, but a present value that is no 32-bit whole number
        // throws: 1.5, null, True, 123456789012 and a text.
        for (const char* key : {"f", "n", "t", "big", "q"})
            EXPECT_THROW(json.GetFieldInt(key, 0), JsonFormatError);
    });
}

TEST(Json, PrintsWhatTheServerReads) {
    OnAPhone([] {
        MyJsonObject json;
        EXPECT_EQ(json.ToString(), "null");
        json.AddField("a", 1);
        json.AddField("b", "x");
        json.AddField("c", MyJsonObject::arr());
        // Setting an existing key moves it to the end: a was added first, but is printed after c.
        json.SetField("a", MyJsonObject(0.5f));
        MyJsonObject inner = MyJsonObject::obj();
        json.AddField("d", inner);
        // 16777217 is 2^24 + 1, the first whole number that a float cannot hold, so whole numbers
        // must not pass through one.
        json.AddField("e", 16777217);
        // An empty array prints as nothing after its colon, and an empty object prints as null.
        EXPECT_EQ(json.ToString(), R"({"b":"x","c":,"a":0.5,"d":null,"e":16777217})");
        json.Merge(MyJsonObject(R"({"b":"y","d":{"z":1},"g":true})"));
        EXPECT_EQ(json.GetFieldString("b"), "y");
        EXPECT_TRUE(json.GetFieldBool("g", false));
    });
}

TEST(Json, BrokenTextsAreNothingOrAPart) {
    OnAPhone([] {
        for (const char* text :
             {"", "x", "{", "[", "{\"a\"", "{:}", "]", "\"", "{\"a\":[1,2", "[,,]", "{}", "{\"a\":}"})
            EXPECT_NO_THROW(MyJsonObject(text).ToString()) << text;
        EXPECT_EQ(MyJsonObject("{\"a\":1,\"b\":[1,2").GetFieldInt("a", 0), 1);
        // With 100000 levels, code that calls itself once per level could run out of stack.
        std::string deep(100000, '[');
        EXPECT_NO_THROW(MyJsonObject(deep + std::string(100000, ']')).ToString());
    });
}

TEST(Util, Numbers) {
    // Totals up to 30 keep the full 99 points, and the result is not held at zero: 7000 gives -17.
    const std::pair<int, int> POINTS[] = {{0, 99},    {30, 99},   {31, 98},  {1000, 83},
                                          {3000, 49}, {5000, 17}, {6000, 0}, {7000, -17}};
    for (auto [total, point] : POINTS) EXPECT_EQ(UtilZuzubell::CalcZodadoPt(total), point) << total;
    // 5 + 3 is 8 and is cut to 7, 4 + 3 meets the cap exactly, and 3 + 3 stays below it.
    EXPECT_EQ(Util::AddValueWithCap(5, 3, 7), 7);
    EXPECT_EQ(Util::AddValueWithCap(4, 3, 7), 7);
    EXPECT_EQ(Util::AddValueWithCap(3, 3, 7), 6);
    // A point on the edge counts as inside: the oval reaches 2 sideways and 1 upwards, so 1.01
    // upwards is just out.
    EXPECT_TRUE(Util::CheckCollisionOvalAndPoint(2, 1, 2, 0));
    EXPECT_FALSE(Util::CheckCollisionOvalAndPoint(2, 1, 0, 1.01f));
    int32_t em = 0, half = 0;
    Util::CalcStringUTF8EmHalfNum("abcあい", em, half);
    EXPECT_EQ(em, 2);
    EXPECT_EQ(half, 3);
    // Numbers below zero must still pick an entry of the table, here entry 1 for -5 and, for the
    // names, entry 7 for -7.
    EXPECT_EQ(Constants::GetMatchingSkinColor(-5), Constants::MATCHING_SKIN_COLOR[1]);
    EXPECT_EQ(Constants::DEFAULT_USER_NAME(-7, false), Constants::USER_NAEM_TEMPLATE[7]);
    for (std::string_view name : Constants::USER_NAEM_TEMPLATE)
        EXPECT_TRUE(Utf16Length(name) >= 2 && Utf16Length(name) <= Constants::USER_NAME_SIZE_MAX) << name;
}

TEST(Util, ObjectsSortByNumber) {
    OnAPhone([] {
        auto order = [](const char* a, const char* b) {
            return Util::SortByNumericNameAsc(*GameObject::Create(a), *GameObject::Create(b));
        };
        // As texts, 10 would come before 9. Names that are whole numbers compare by value, and one
        // that is not, such as 9a, comes after them.
        EXPECT_LT(order("9", "10"), 0);
        EXPECT_LT(order("-10", "2"), 0);
        EXPECT_LT(order("10", "9a"), 0);
        EXPECT_EQ(order("a", "a"), 0);
    });
}

TEST(Util, LinksAreEscaped) {
    struct Remember : DeviceDriver {
        std::string url;
        bool OpenUrl(const std::string& u) override {
            url = u;
            return true;
        }
    };
    OnAPhone([] {
        auto driver = std::make_shared<Remember>();
        Device::instance().SetDriver(driver);
        // Subject and body are escaped byte by byte, so & cannot start a new field, and あ becomes
        // its three UTF-8 bytes.
        Util::MailTo("help@example.org", "a b", "x&y\r\nあ");
        EXPECT_EQ(driver->url, "mailto:help@example.org?subject=a%20b&body=x%26y%0D%0A%E3%81%82");
        driver->url = "";
        // A file link must not get as far as the driver, which would remember it.
        Device::instance().OpenUrl("file:///etc/passwd");
        EXPECT_EQ(driver->url, "");
    });
}

TEST(Util, TheSupportMailGivesNoSecretAway) {
    PhoneOptions options;
    options.settings = {{"mail.support", "help@example.org"}, {"device.model", "PC"}, {"device.os", "Linux"}};
    OnAPhone(
        [] {
            std::string body = Constants::SUPPORT_MAIL_BODY();
            std::string id = Device::instance().UniqueId();
            EXPECT_EQ(id.size(), 32u);
            EXPECT_EQ(body.find(id), std::string::npos);
            // The mail carries the SHA-256 hash of the device's id in place of the id itself.
            EXPECT_NE(body.find("\nID:" + Cipher::hash_sha256(id) + "\n"), std::string::npos);
            EXPECT_NE(body.find("「example.org」"), std::string::npos);
            EXPECT_NE(body.find("あなたのお名前:\n"), std::string::npos);
            EXPECT_TRUE(body.ends_with("/23\nD:PC/Linux\nPP:U\n"));
            EXPECT_EQ(Split(body, "\n").size(), 16u);
        },
        options);
    // Without a configured address the body must not show an empty pair of brackets.
    OnAPhone([] { EXPECT_EQ(Constants::SUPPORT_MAIL_BODY().find("「」"), std::string::npos); });
}

TEST(Util, FieldStreams) {
    EXPECT_EQ(Util::Serialize([](ByteWriter&) {}), "");
    EXPECT_TRUE(Util::Desirialize("", [](ByteReader&) {}));
    std::vector<std::string> list{"あ", ""}, back;
    std::string text = Util::Serialize(
        [&](ByteWriter& w) { Util::WriteList(w, list, [&](const std::string& s) { w.Text(s); }); });
    // The nine bytes are the count 2 in four bytes, lowest first, then length 3 with the bytes of
    // あ, then length 0. The size is given because the literal contains zeros.
    EXPECT_EQ(text, Util::encode_base64(std::string("\x02\0\0\0\x03\xE3\x81\x82\0", 9)));
    EXPECT_TRUE(
        Util::Desirialize(text, [&](ByteReader& r) { Util::ReadList(r, back, [&] { return r.Text(); }); }));
    EXPECT_EQ(back, list);
    // This text decodes to four bytes, but an Int64 needs eight, so the read fails and the whole
    // call returns false.
    EXPECT_FALSE(Util::Desirialize("/////w==", [&](ByteReader& r) { r.Int64(); }));

    Bytes bytes;
    Util::WriteByteFromShort(bytes, -2);
    Util::WriteByteFromString(bytes, "あ");
    Util::WriteByteFromFloat(bytes, 0.5f);
    // Every read moves the offset on, so values have to be read in the order in which they were
    // written.
    size_t offset = 0;
    EXPECT_EQ(Util::ReadByteToShort(bytes, offset), -2);
    EXPECT_EQ(Util::ReadByteToString(bytes, offset), "あ");
    EXPECT_EQ(Util::ReadByteToFloat(bytes, offset), 0.5f);
    EXPECT_EQ(Util::ReadByteToInt(bytes, offset), std::nullopt);
    offset = 0;
    EXPECT_EQ(Util::ReadByteToString(bytes, offset), std::nullopt);  // claims more than there is
}

TEST(Util, PicturesBlend) {
    auto below = Texture::Create(4, 4, {0, 0, 200, 255});
    auto above = Texture::Create(3, 3, {255, 0, 0, 255});
    above->SetPixel(0, 0, {255, 0, 0, 0});
    // Placed at 2,2, only two of the three columns and rows fit, and the rest is dropped. The
    // clear pixel lands on 2,2 and leaves the blue; 3,3 gets the solid red.
    Util::AlphaBlendTexture2D(above.get(), below.get(), 2, 2);
    EXPECT_EQ(below->GetPixel(2, 2), Rgba(0, 0, 200, 255));
    EXPECT_EQ(below->GetPixel(3, 3), Rgba(255, 0, 0, 255));
    EXPECT_EQ(below->GetPixel(1, 1), Rgba(0, 0, 200, 255));
}

TEST(Cipher, AgreesWithPublishedValues) {
    EXPECT_EQ(Cipher::hash_md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Cipher::hash_crc("123456789"), "cbf43926");

    // With blocks of 16 bytes the cipher is AES.
    Bytes key(32), block(16), expected(32);
    for (size_t i = 0; i < 32; ++i) key[i] = static_cast<uint8_t>(i * 7);
    for (size_t i = 0; i < 16; ++i) block[i] = static_cast<uint8_t>(i * 11);
    Bytes plain = block;
    EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
    int size = 0;
    EVP_EncryptInit_ex(context, EVP_aes_256_ecb(), nullptr, key.data(), nullptr);
    // A full block comes out of this call at once, so no final call is needed. The buffer has room
    // for a second block until it is cut to 16 below.
    EVP_EncryptUpdate(context, expected.data(), &size, block.data(), 16);
    EVP_CIPHER_CTX_free(context);
    expected.resize(16);
    std::span<const uint8_t, 32> fixedKey(key.data(), 32);
    RijndaelEncrypt(fixedKey, block);
    EXPECT_EQ(block, expected);
    RijndaelDecrypt(fixedKey, block);
    EXPECT_EQ(block, plain);

    std::string secret = Cipher::encrypt_rijndael("ズズベル", "pass");
    // The text has 12 bytes and is filled with 20 zeros to 32, which makes 44 characters of
    // Base64. Decrypting leaves those zeros in place.
    EXPECT_EQ(secret.size(), 44u);
    EXPECT_EQ(Cipher::decrypt_rijndael(secret, "pass"), "ズズベル" + std::string(20, '\0'));
    EXPECT_EQ(Cipher::decrypt_rijndael("AAAA", "pass"), std::nullopt);
}

TEST(Cipher, ThePairOfUtilUsesItsSettings) {
    PhoneOptions options;
    options.settings = {{"cipher.salt", "salty00000"}, {"cipher.vector", "0123456789abcdef"}};
    OnAPhone(
        [] {
            std::string secret = Util::Encrypt("abc", "pass");
            // Plus signs that arrive as spaces, as happens in form-encoded text, still decrypt.
            // Unlike the call in Cipher, this one returns the text without the filling.
            EXPECT_EQ(Util::Decrypt(Replace(secret, "+", " "), "pass"), "abc");
            // Naming the configured salt and vector gives the same result, which shows that the
            // short form takes them from the settings.
            EXPECT_EQ(Util::Decrypt(secret, "pass", "salty00000", "0123456789abcdef"), "abc");
            EXPECT_EQ(Util::Decrypt("AAAA", "pass"), std::nullopt);
        },
        options);
}

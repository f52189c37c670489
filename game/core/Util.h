// Small operations that every part of the game calls: objects, numbers, texts, links, textures, and the
// little-endian field streams in which structured values are kept and sent.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace engine {
class Atlas;
class Texture;
struct HttpRequest;
}  // namespace engine

namespace game {

class Util {
public:
    // --- Objects and screens ---

    // Stands at 0 with scale 1 below `parent`.
    static GameObject* CreateGameObject(GameObject* parent, std::string name);
    template <class T>
    static T* CreateObject(GameObject* parent, std::string name, bool activeFlg = true) {
        GameObject* object = CreateGameObject(parent, std::move(name));
        object->SetActive(activeFlg);
        return object->AddComponent<T>();
    }
    static void SetLayer(GameObject* go, int32_t layer);  // and everything below it
    static void ClearMyTween(GameObject* obj);
    // For sorting children: names that are numbers by their value, all others as texts. Below 0: a first.
    static int32_t SortByNumericNameAsc(const GameObject& a, const GameObject& b);
    static int32_t SortByNumericNameDesc(const GameObject& a, const GameObject& b);

    ENUM(ANCHOR_TYPE, CENTOR_TOP = 0, CENTOR_MIDLE = 1, CENTOR_BOTTOM = 2, LEFT_TOP = 3, LEFT_MIDLE = 4,
         LEFT_BOTTOM = 5, RIGHT_TOP = 6, RIGHT_MIDLE = 7, RIGHT_BOTTOM = 8);
    struct RectTransform {
        Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    };
    // Any other number keeps what is there.
    static void SetRectTransformAnchor(RectTransform* rectTransform, ANCHOR_TYPE anchorPos,
                                       ANCHOR_TYPE anchorPivot);
    static void SetFullScreenEnable(bool enabled);

    // --- Numbers ---

    static constexpr int32_t CapValue(int32_t value, int32_t cap) { return value < cap ? value : cap; }
    static int32_t AddValueWithCap(int32_t value, int32_t add, int32_t cap);
    static bool CheckCollisionOvalAndPoint(float rx, float ry, float px, float py);

    // --- Texts and requests ---

    // Full-width and half-width characters.
    static void CalcStringUTF8EmHalfNum(std::string_view str, int32_t& numEm, int32_t& numHalf);
    static std::string ReplaceNewLineStr(std::string_view str);  // the signs \r\n and \n become line feeds
    static std::string GetRandomString(int32_t length);
    static std::string UserAgent();
    static void SetUserAgent(HttpRequest& request);
    // Letters, digits and -_.~ stay, every other byte becomes %XX.
    static std::string EscapeDataString(std::string_view text);

    // --- Links to other apps ---

    static void MailTo(std::string_view address, std::string_view subject, std::string_view body);
    static void OpenLine(std::string_view text);
    static void OpenTwitter(std::string_view text);
    static void OpenFacebook(std::string_view text);

    // --- Textures ---

    static std::shared_ptr<Texture> CopyTexture2D(const Texture* tex2d, bool mipChain = false);
    static std::shared_ptr<Texture> TexturToTextur2D(const Texture* tex);  // also of a render target
    // Draws `src` over `dest` with its lower left corner at the offset.
    static void AlphaBlendTexture2D(const Texture* src, Texture* dest, int32_t offsetX, int32_t offsetY);
    static std::shared_ptr<Texture> GetTexture2dFromAtlasTexture(const Atlas* atlas, std::string_view spName);

    // --- Field streams ---

    // What `action` writes, as Base64; read back by Desirialize in the same order.
    static std::string Serialize(const std::function<void(ByteWriter&)>& action);
    // False when the text is damaged or ends too early. What was read must then not be used.
    [[nodiscard]] static bool Desirialize(std::string_view str,
                                          const std::function<void(ByteReader&)>& action);

    // A count, then the entries.
    template <class List, class Write>
    static void WriteList(ByteWriter& w, const List& list, Write action) {
        w.Int32(static_cast<int32_t>(list.size()));
        for (const auto& element : list) action(element);
    }
    template <class T, class Read>
    static void ReadList(ByteReader& r, std::vector<T>& list, Read func) {
        list.clear();
        for (int32_t left = r.Count(); left > 0 && r.Ok(); --left) list.push_back(func());
    }
    template <class Key, class Value, class WriteKey, class WriteValue>
    static void WriteDictionary(ByteWriter& w, const OrderedMap<Key, Value>& dic, WriteKey actionKey,
                                WriteValue actionValue) {
        w.Int32(static_cast<int32_t>(dic.Size()));
        for (const auto& [key, value] : dic) actionKey(key), actionValue(value);
    }
    template <class Key, class Value, class ReadKey, class ReadValue>
    static void ReadDictionary(ByteReader& r, OrderedMap<Key, Value>& dic, ReadKey funcKey,
                               ReadValue funcValue) {
        dic.Clear();
        for (int32_t left = r.Count(); left > 0 && r.Ok(); --left) {
            Key key = funcKey();
            Value value = funcValue();
            if (dic.Contains(key)) r.Fail();
            dic.Set(key, std::move(value));
        }
    }

    // --- The byte lists of binary replies; their texts have a count of four bytes ---

    static void WriteByteFromBool(Bytes& list, bool value);
    static void WriteByteFromByte(Bytes& list, uint8_t value);
    static void WriteByteFromShort(Bytes& list, int16_t value);
    static void WriteByteFromInt(Bytes& list, int32_t value);
    static void WriteByteFromLong(Bytes& list, int64_t value);
    static void WriteByteFromFloat(Bytes& list, float value);
    static void WriteByteFromString(Bytes& list, std::string_view value);
    // Nothing when it does not fit; the offset then stays.
    static std::optional<bool> ReadByteToBool(std::span<const uint8_t> data, size_t& offset);
    static std::optional<uint8_t> ReadByteToByte(std::span<const uint8_t> data, size_t& offset);
    static std::optional<int16_t> ReadByteToShort(std::span<const uint8_t> data, size_t& offset);
    static std::optional<int32_t> ReadByteToInt(std::span<const uint8_t> data, size_t& offset);
    static std::optional<int64_t> ReadByteToLong(std::span<const uint8_t> data, size_t& offset);
    static std::optional<float> ReadByteToFloat(std::span<const uint8_t> data, size_t& offset);
    static std::optional<std::string> ReadByteToString(std::span<const uint8_t> data, size_t& offset);
    static std::optional<Bytes> ReadByteToBytes(std::span<const uint8_t> data, int32_t size, size_t& offset);

    static std::string encode_base64(std::string_view text);
    static std::string encode_base64(std::span<const uint8_t> bytes);
    static std::optional<std::string> decode_base64(std::string_view text);
    static std::optional<Bytes> decode_base64_tobyte(std::string_view text);

    // --- AES, 256 bits, with a key made from a password. Nothing when the text can't be decrypted. ---

    // An empty salt or vector stands for the settings "cipher.salt" and "cipher.vector" (16 characters).
    static std::string Encrypt(std::string_view plainText, std::string_view password,
                               std::string_view salt = {}, std::string_view initialVector = {});
    static Bytes EncryptToBytes(std::span<const uint8_t> plain, std::string_view password,
                                std::string_view salt = {}, std::string_view initialVector = {});
    static std::optional<std::string> Decrypt(std::string_view cipherText, std::string_view password,
                                              std::string_view salt = {},
                                              std::string_view initialVector = {});
    static std::optional<std::string> Decrypt(std::span<const uint8_t> cipher, std::string_view password,
                                              std::string_view salt = {},
                                              std::string_view initialVector = {});
};

}  // namespace game

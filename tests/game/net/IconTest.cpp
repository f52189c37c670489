/*
 * Checks how players' faces are fetched, kept and evicted. FaceServer stands in for the game
 * server as the HTTP transport: ids queued in IconDataManager become requests while the world's
 * time passes, and the list of asked ids shows order, repeats and omissions. The replies are then
 * looked up as textures, some good, some broken. The second test needs no server: it fills the
 * saved icons directly and sends them through a write and a read.
 */
#include <gtest/gtest.h>

#include "engine/asset/Image.h"
#include "engine/base/Text.h"
#include "engine/draw/Texture.h"
#include "engine/net/HttpDirect.h"
#include "game/core/ConstantsType.h"
#include "game/net/IconDataManager.h"
#include "game/record/AvatarSaveData.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

// Sends faces as the game server does: one colour a user. Remembers who was asked for.
struct FaceServer {
    std::vector<int> asked;
    std::map<int, Bytes> pictures;  // others get one of 8 x 8

    HttpReply operator()(const HttpRequest& request) {
        size_t at = request.body.find("targetid");
        int id = 0;
        // Takes the first run of digits after the field's name, whatever stands between them.
        // Without the field both searches give npos, the loop never runs and the id stays 0.
        for (size_t i = request.body.find_first_of("0123456789", at); i < request.body.size(); ++i) {
            if (request.body[i] < '0' || request.body[i] > '9') break;
            id = id * 10 + request.body[i] - '0';
        }
        asked.push_back(id);
        Image image(8, 8);
        // Four bytes a pixel: red carries the id and alpha is full, so user 7's face is expected
        // as Rgba(7, 0, 0, 255).
        for (size_t i = 0; i < image.pixels.size(); i += 4)
            image.pixels[i] = static_cast<uint8_t>(id), image.pixels[i + 3] = 255;
        Bytes png = pictures.contains(id) ? pictures[id] : EncodePng(image);
        ByteWriter w;
        w.UInt16(200);
        w.Byte(1);
        // The length counts what follows it: two single bytes and the four of the picture's own
        // length make 6, then the picture.
        w.Int32(static_cast<int32_t>(png.size()) + 6);
        w.Byte(id == 13 ? 12 : 10);  // LITTLE_NG, OK
        w.Byte(3);
        w.Int32(static_cast<int32_t>(png.size()));
        w.Add(png);
        HttpReply reply;
        reply.status = 200;
        reply.body = AsText(w.Written());
        return reply;
    }
};

// A PNG that says it is larger than it may be.
Bytes HugePicture() {
    Bytes png = EncodePng(Image(4, 4));
    // A PNG keeps its width big-endian in bytes 16 to 19. The 4 there is 00 00 00 04; with byte 17
    // set it reads 00 01 00 04, which is 65536 + 4.
    png[17] = 1;  // 65540 pixels wide
    return png;
}

}  // namespace

TEST(Icons, AreFetchedOneByOne) {
    auto server = std::make_shared<FaceServer>();
    server->pictures[9] = HugePicture();
    server->pictures[10] = {1, 2, 3};
    World world;
    world.Do([&] {
        // The transport shares ownership of the server, so the test can go on reading what was
        // asked while requests are still under way.
        Http::instance().SetTransport(std::make_shared<HttpDirect>(
            [server](const HttpRequest& request) { return (*server)(request); }));
        IconDataManager& icons = IconDataManager::instance();
        // The second 7 must not lead to a second request, and -1, the player himself, to none at
        // all. That leaves 7, 13, 9, 10, 8 in the order they were added.
        for (int id : {7, 13, 7, -1, 9, 10, 8}) icons.AddConeectTargetUserId(id);
        EXPECT_EQ(icons.GetTexture(7), nullptr);
    });
    world.Pass(0.45f);
    EXPECT_TRUE(
        server->asked.empty());  // each waits half a second, so that long lists don't flood the server
    // 0.45 + 0.2 = 0.65 seconds: past the first wait, but not yet past a second one, so just 7 has
    // been asked for.
    world.Pass(0.2f);
    EXPECT_EQ(server->asked, (std::vector{7}));
    world.Pass(4.0f);
    EXPECT_EQ(server->asked, (std::vector{7, 13, 9, 10, 8}));
    world.Do([&] {
        IconDataManager& icons = IconDataManager::instance();
        ASSERT_TRUE(icons.GetTexture(7));
        EXPECT_EQ(icons.GetTexture(7)->GetPixel(1, 1), Rgba(7, 0, 0, 255));
        // 13 came with the other result byte. Its picture is found under APPLY, and without that
        // state the lookup must give something different.
        EXPECT_TRUE(icons.GetTexture(13, ConstantsType::FriendState::APPLY));
        EXPECT_NE(icons.GetTexture(13), icons.GetTexture(13, ConstantsType::FriendState::APPLY));
        // Too large, and no picture at all: as if there were none.
        EXPECT_FALSE(icons.ExistTexture(9));
        EXPECT_FALSE(icons.ExistTexture(10));

        // The queue doesn't outlive a scene.
        icons.AddConeectTargetUserId(20);
        // 20 is dropped before its wait is over, so a second later the server has still seen five
        // requests.
        icons.ClearTargetUserIds();
        // The player's own face is his avatar.
        auto own = std::make_shared<IconDataManager::IconData>(-1);
        own->SetTexture(ConstantsType::IconState::OK, Texture::Create(16, 16, {1, 2, 3, 255}));
        icons.SetTexture(own);
        EXPECT_EQ(AvatarSaveData::instance().GetAvatarTex()->GetPixel(0, 0), Rgba(1, 2, 3, 255));
        // A texture 16 wide was set, yet the face handed out for -1 is 256 wide.
        EXPECT_EQ(icons.GetTexture(-1)->Width(), 256);
    });
    world.Pass(1.0f);
    EXPECT_EQ(server->asked.size(), 5u);
}

TEST(Icons, TheOldestMakesRoom) {
    World world;
    world.Do([] {
        IconDataManager::IconSaveDataManager saved;
        auto add = [&](int id) {
            IconDataManager::IconData icon(id);
            icon.SetTexture(ConstantsType::IconState::OK,
                            Texture::Create(4, 4, {static_cast<uint8_t>(id), 0, 0, 255}));
            saved.AddIcon(icon);
        };
        for (int id = 1; id <= 10; ++id) add(id);
        // Ten icons are the limit. Adding 1 again makes it the newest, so 2 is now the oldest and
        // is the one that 11 pushes out.
        add(1);
        add(11);
        EXPECT_TRUE(saved.IsSaveIcon(1));
        EXPECT_FALSE(saved.IsSaveIcon(2));

        // Read back within the hour, forgotten later.
        ByteWriter w;
        // Empties the store, so that 5 alone is written and exactly one icon comes back.
        saved.OnInit();
        add(5);
        saved.OnWrite(w);
        ByteReader r(w.Written());
        IconDataManager::IconSaveDataManager again;
        again.OnInit();
        again.OnRead(r, "2");
        ASSERT_EQ(again.GetIcons().size(), 1u);
        EXPECT_EQ(again.GetIcons()[0]->m_tex->GetPixel(0, 0), Rgba(5, 0, 0, 255));
    });
}

/*
 * Runs the download and loading of asset packs against a network that exists only in memory, and
 * checks what is left on disk when a reply is cut, refused or damaged. PackWorld sets up a data
 * folder, a transport that answers each request with the same pack, and a catalogue of two packs.
 * A test then calls Offer to say which version the server has, Run to carry out a download or a
 * load to its end, and Size or File to see the result.
 */
#include <gtest/gtest.h>

#include <zip.h>

#include <filesystem>
#include <fstream>

#include "engine/AssetStore.h"
#include "engine/asset/Atlas.h"
#include "engine/base/Digest.h"
#include "engine/kernel/GameObject.h"
#include "engine/net/HttpDirect.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "tests/harness/TempFolder.h"
#include "tests/harness/World.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

class Loader : public Component {};

struct PackWorld {
    // Declared before world, which is given this folder: members are built in this order and
    // destroyed in reverse, so the folder outlasts the world.
    TempFolder folder;
    World world{{.dataFolder = folder}};
    std::string pack = MakePack();
    std::vector<std::string> asked;
    // May change a reply before it is handed over; when empty, the request succeeds with the whole
    // pack.
    std::function<void(HttpReply&)> onReply;
    Ref<Loader> loader;

    PackWorld() {
        fs::create_directories(std::string(folder));
        world.Do([&] {
            Http::instance().SetTransport(std::make_shared<HttpDirect>([this](const HttpRequest& request) {
                // Notes the address without its query. Where there is no question mark, find gives
                // npos and substr keeps the whole.
                asked.push_back(request.url.substr(0, request.url.find('?')));
                // The body is a copy, so a test that cuts it short still has the whole pack to
                // compare with.
                HttpReply reply{200, "", pack, {}};
                if (onReply) onReply(reply);
                return reply;
            }));
            loader = Util::CreateObject<Loader>(nullptr, "Loader");
            ServerData::instance().resUrl = "http://home";
            ServerAssetBundleData& catalogue = ServerAssetBundleData::instance();
            // The second pack is named ".." on purpose; the test of refused names offers a file
            // for it.
            const MyJsonObject packs(
                R"([{"id":1,"assetbundle_type":1,"asset_name":"common_a"},{"id":2,"assetbundle_type":2,"asset_name":".."}])");
            const MyJsonObject links(R"([{"id":1,"minigame_id":1,"assetbundle_id":2}])");
            catalogue.ReadResponseMstAssetBundle(&packs);
            catalogue.ReadResponseMstAssetBundleMiniGame(&links);
            Offer(1);
        });
    }

    // The version appears only in the path, as in packs/2/common_a; the announced size is 100
    // whatever the pack really weighs. The catalogue must read the offer first, because the
    // manager's list is then taken from it. Call it inside world.Do.
    void Offer(int version) {
        const MyJsonObject offers(R"({"ver_res":7,"list":[{"name":"packs/)" + std::to_string(version) +
                                  R"(/common_a","size":100}]})");
        ServerAssetBundleData::instance().ReadResponseResourse(&offers);
        AssetBundleSaveDataManager::instance().SetDlUrlDatas(
            ServerAssetBundleData::instance().GetUrlDataFromTypeCommon());
    }
    // Starts the given routine on the loader, lets the world run until the manager says it is
    // done, and returns true if no error was flagged.
    bool Run(Routine (AssetBundleSaveDataManager::*work)()) {
        world.Do([&] { loader->StartRoutine((AssetBundleSaveDataManager::instance().*work)()); });
        EXPECT_TRUE(world.StepUntil([] { return AssetBundleSaveDataManager::instance().m_flgDone; }, 100.0f));
        bool error = false;
        world.Do([&] { error = AssetBundleSaveDataManager::instance().m_flgError; });
        return !error;
    }
    int Size() {
        int size = 0;
        world.Do([&] { size = AssetBundleSaveDataManager::instance().GetDownloadAssetBundlesSize(); });
        return size;
    }
    std::string File() const {
        // A missing file reads as an empty string, which differs from any real pack.
        std::ifstream file(folder + "/ab/common_a", std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    using Files = std::vector<std::pair<std::string, std::string>>;
    static std::string MakePack(const Files& files = {{"contents.txt", "clip\tdance\tdance.json\n"}}) {
        const std::string path = (fs::temp_directory_path() / ("pack-" + ToHex(RandomBytes(8)))).string();
        zip_t* archive = zip_open(path.c_str(), ZIP_CREATE, nullptr);
        // The last 0 tells libzip neither to copy nor to free the bytes. They are read only in
        // zip_close, so files must live until then.
        for (const auto& [name, bytes] : files)
            zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0);
        zip_close(archive);
        std::ifstream file(path, std::ios::binary);
        std::string bytes{std::istreambuf_iterator<char>(file), {}};
        fs::remove(path);
        return bytes;
    }
};

constexpr auto DOWNLOAD = &AssetBundleSaveDataManager::DownloadAssetBundles;
constexpr auto LOAD = &AssetBundleSaveDataManager::LoadAssetBundles;

}  // namespace

TEST(AssetPacks, ArriveWholeOrNotAtAll) {
    PackWorld packs;
    EXPECT_EQ(packs.Size(), 100);
    // Half a body together with an error: nothing may be left under the pack's name, and its full
    // size must remain to be fetched.
    packs.onReply = [](HttpReply& reply) {
        reply.body.resize(reply.body.size() / 2);
        reply.error = "the connection was cut";
    };
    EXPECT_FALSE(packs.Run(DOWNLOAD));
    EXPECT_FALSE(fs::exists(packs.folder + "/ab/common_a"));
    EXPECT_EQ(packs.Size(), 100);

    packs.onReply = nullptr;
    EXPECT_TRUE(packs.Run(DOWNLOAD));
    EXPECT_EQ(packs.File(), packs.pack);
    EXPECT_EQ(packs.Size(), 0);
    EXPECT_TRUE(packs.Run(LOAD));
    EXPECT_EQ(packs.asked.back(), "http://home/packs/1/common_a");

    // A newer one that doesn't come leaves the old one in its place.
    packs.world.Do([&] { packs.Offer(2); });
    // The file of version 1 no longer answers the offer, so the whole 100 is due again.
    EXPECT_EQ(packs.Size(), 100);
    packs.onReply = [](HttpReply& reply) { reply = {404, "", "nothing", {}}; };
    EXPECT_FALSE(packs.Run(DOWNLOAD));
    EXPECT_EQ(packs.File(), packs.pack);
    // The failed attempt must not have been noted as version 2: once 1 is offered again, the file
    // at hand is current and nothing is due.
    packs.world.Do([&] { packs.Offer(1); });
    EXPECT_EQ(packs.Size(), 0);
}

TEST(AssetPacks, AMissingFileIsLoadedAgainAndADamagedOneReported) {
    PackWorld packs;
    packs.Run(DOWNLOAD);
    fs::remove(packs.folder + "/ab/common_a");
    EXPECT_EQ(packs.Size(), 100);
    // Loading passes over a missing file without an error, and the pack still counts as due for
    // download afterwards.
    EXPECT_TRUE(packs.Run(LOAD));
    EXPECT_EQ(packs.Size(), 100);
    packs.Run(DOWNLOAD);
    // The file is there but is no zip archive, and this time loading must report an error.
    std::ofstream(packs.folder + "/ab/common_a") << "no pack";
    EXPECT_FALSE(packs.Run(LOAD));
}

TEST(AssetPacks, NamesThatLeaveTheFolderAreRefused) {
    for (const char* name : {"", ".", "..", "a/b", "/etc/passwd", "a\\b"}) {
        EXPECT_FALSE(ServerAssetBundleData::IsPackName(name)) << name;
    }
    EXPECT_TRUE(ServerAssetBundleData::IsPackName("common_a"));
    PackWorld packs;
    packs.world.Do([] {
        const MyJsonObject offers(R"({"ver_res":9,"list":[{"name":"packs/1/..","size":1}]})");
        ServerAssetBundleData::instance().ReadResponseResourse(&offers);
        EXPECT_EQ(ServerAssetBundleData::instance().GetUrlData(2), nullptr);
        // The refused offer said 9. The version stays at 7, so an offer with a bad name leaves the
        // earlier one in force.
        EXPECT_EQ(ServerAssetBundleData::instance().m_resVer, 7);
    });
}

TEST(AssetPacks, ASpriteIsCopiedWithinItsPicture) {
    const std::vector<uint8_t> png = EncodePng(Image(200, 4));
    // Each row gives width, height, x and y of the sprite in a picture of 200 x 4. In the second,
    // x plus width is 2147483720, more than a 32-bit int can hold, and the copy still has to be
    // 200 wide. A size far beyond the picture, or one that is no number, gives an empty copy.
    struct {
        const char* sizeAndPlace;
        int width;
    } cases[] = {
        {"200 4 0 0", 200}, {"200 4 2147483520 0", 200}, {"1000000 1000000 0 0", 0}, {"nan 4 0 0", 0}};
    for (const auto& c : cases) {
        const std::string atlas = std::string("page faces.png 200 4\nsprite face 0 0 0 200 4 ") +
                                  c.sizeAndPlace + " 200 4 0 0 0 0 0 0\n";
        PackWorld packs;
        const std::string file = packs.folder + "/faces";
        std::ofstream(file, std::ios::binary)
            << PackWorld::MakePack({{"contents.txt", "atlas\tFaces\tfaces.txt\n"},
                                    {"faces.txt", atlas},
                                    {"faces.png", std::string(png.begin(), png.end())}});
        const auto faces = AssetStore(AssetFiles::OpenPack(file)).Load<Atlas>("Faces");
        // Odd numbers don't keep the atlas from loading; they are dealt with when the sprite is
        // copied.
        ASSERT_TRUE(faces) << c.sizeAndPlace;
        EXPECT_EQ(faces->CopySprite("face").width, c.width) << c.sizeAndPlace;
    }
}

/*
 * Runs the assets program as a separate process on small sources in a temporary folder, then
 * checks the packs it leaves or the text it prints. In Sources, Write puts files under "in", Build
 * runs the program from "in" to "out" and keeps its text in output, and Store opens "out", so it
 * comes after a successful Build. Some tests change the sources and build again in the same
 * folder, to see what the program makes of earlier results.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/AssetStore.h"
#include "engine/asset/Atlas.h"
#include "engine/draw/Material.h"
#include "engine/figure/MaterialAsset.h"
#include "tests/harness/TempFolder.h"
#include "tests/harness/World.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Sources in a folder of their own, built by the program that lies beside the tests.
struct Sources {
    const TempFolder made;
    const fs::path folder = std::string(made);
    std::string output;

    // The stream is a temporary that closes at the end of its statement, so the text is written
    // out before Build starts. Writing a file again replaces it.
    void Write(const std::string& file, const std::string& text) {
        fs::create_directories((folder / "in" / file).parent_path());
        std::ofstream(folder / "in" / file) << text;
    }
    bool Build() {
        // On Linux this link leads to the running test binary, so the program is found whatever
        // the working directory is.
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "assets";
        const std::string command = program.string() + " --from " + (folder / "in").string() + " --to " +
                                    (folder / "out").string() + " 2>&1";
        output.clear();
        FILE* pipe = popen(command.c_str(), "r");
        // fgets brings at most 511 characters at a time, and longer lines are joined in output.
        // Everything is read before pclose, which waits for the program and gives its status; zero
        // means it exited with code 0.
        char text[512];
        while (pipe && std::fgets(text, sizeof text, pipe)) output += text;
        return pipe && pclose(pipe) == 0;
    }
    std::shared_ptr<AssetStore> Store() { return std::make_shared<AssetStore>((folder / "out").string()); }
};

// The program fills in the braces for each sprite, so one drawing serves many sizes: for "ball 100
// 60" the viewBox becomes 0 0 100 60.
std::string Svg(const std::string& inner) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 {w} {h}\">" + inner + "</svg>";
}

}  // namespace

TEST(Assets, SpritesKeepTheirSizeAndDontBleed) {
    Sources sources;
    sources.Write("atlas/Toys/sheet.txt",
                  "# toys\n"
                  "ball 100 60 pivot=10,60 from=disc r=10\n"
                  "red 20 20 from=full fill=#FF0000\n"
                  "blue 20 20 border=4,5,6,7 from=full fill=#0000FF\n"
                  "air 30 30 from=disc r=0\n"
                  "wall 1500 40 from=full fill=#00FF00\n"
                  "later 12 14\n"
                  "@set group=rare\n"
                  "green 20 20 from=full fill=#00FF00\n");
    sources.Write("atlas/shared/disc.svg",
                  Svg("<circle cx=\"{w/2}\" cy=\"{h/2}\" r=\"{r}\" fill=\"{fill|white}\"/>"));
    sources.Write("atlas/Toys/full.svg", Svg("<rect width=\"{w}\" height=\"{h}\" fill=\"{fill}\"/>"));
    ASSERT_TRUE(sources.Build()) << sources.output;
    const auto store = sources.Store();
    const auto atlas = store->Load<Atlas>("Atlas/Toys");
    ASSERT_TRUE(atlas);
    const AtlasSprite* ball = atlas->Find("ball");
    ASSERT_TRUE(ball);
    EXPECT_EQ(ball->size, (Vec2{100.0f, 60.0f}));
    // The sheet counts the pivot from the top and the sprite from the bottom: 60 down in a height
    // of 60 leaves 0.
    EXPECT_EQ(ball->pivot, (Vec2{10.0f, 0.0f}));
    // Only the part with ink is kept: a disc of radius 10 is 20 wide, which leaves up to 4 for a
    // margin, and it stays centred at 50 of 100.
    EXPECT_LE(ball->drawn.width, 24.0f);
    EXPECT_FLOAT_EQ(ball->drawn.x + ball->drawn.width / 2.0f, 50.0f);
    EXPECT_EQ(ball->width, static_cast<int>(ball->drawn.width * 2.0f));
    EXPECT_EQ(atlas->Find("blue")->bottom, 7.0f);
    EXPECT_EQ(atlas->Find("air")->drawn.width, 0.0f);
    EXPECT_EQ(atlas->Find("wall")->size.x, 1500.0f);  // in fewer pixels than twice that
    EXPECT_TRUE(atlas->Find("later"));                // a marked box
    // green comes after "@set group=rare", and groups don't share pages.
    EXPECT_EQ(atlas->Find("red")->page, atlas->Find("blue")->page);
    EXPECT_NE(atlas->Find("red")->page, atlas->Find("green")->page);

    // Around a sprite its own edge goes on.
    for (const char* name : {"red", "blue"}) {
        const AtlasSprite* sprite = atlas->Find(name);
        const Image page = atlas->LoadPage(sprite->page);
        ASSERT_FALSE(page.empty());
        const uint8_t* inside = page.at(sprite->x, sprite->y);
        // Two columns on either side must repeat the sprite's colour, so that filtering at its
        // edge meets no neighbour: for a width of 40 these are columns -2, -1, 40 and 41.
        for (int offset : {-2, -1, sprite->width, sprite->width + 1})
            EXPECT_TRUE(std::equal(inside, inside + 4, page.at(sprite->x + offset, sprite->y + 5))) << name;
    }
    // The trimmed ball is put back into its full box of 100 by 60 at two pixels a unit. The disc
    // covers 80 to 120 across and 40 to 80 down, so (100, 60) is opaque and (10, 10) is empty.
    const Image whole = atlas->CopySprite("ball");
    EXPECT_EQ(whole.width, 200);
    EXPECT_EQ(whole.at(100, 60)[3], 255);
    EXPECT_EQ(whole.at(10, 10)[3], 0);
}

TEST(Assets, FontsAndTexturesAnswerTheirPaths) {
    Sources sources;
    sources.Write("font/num_26x33/sheet.txt",
                  "@font 26 33\n0123: 26 33 from=digit\n- 14 33 advance=15 from=digit\n");
    sources.Write("atlas/shared/digit.svg", Svg("<text y=\"{h-5}\" font-size=\"30\">{char}</text>"));
    sources.Write("texture/Kabedon/sheet.txt", "wall 8 4 repeat=1\n");
    sources.Write("texture/Kabedon/wall.svg", Svg("<rect width=\"8\" height=\"4\"/>"));
    ASSERT_TRUE(sources.Build()) << sources.output;
    const auto store = sources.Store();
    const auto font = store->Load<BitmapFont>("Prefabs/Font/num_26x33");
    ASSERT_TRUE(font);
    EXPECT_EQ(font->size, 26.0f);
    EXPECT_EQ(font->glyphs.size(), 6u);
    EXPECT_EQ(font->glyphs.at('-').advance, 15.0f);
    EXPECT_EQ(font->glyphs.at(':').sprite->size.x, 26.0f);
    // This path has folders that the sources lack, and still leads to texture/Kabedon/wall. The
    // same name under Grenade gives nothing, so the folder counts too.
    const auto texture = store->Load<TextureAsset>("Prefabs/Kabedon/mg_11/Textures/wall");
    ASSERT_TRUE(texture);
    EXPECT_TRUE(texture->repeat);
    EXPECT_EQ(texture->LoadImage().width, 8);
    EXPECT_FALSE(store->Load<TextureAsset>("Prefabs/Grenade/wall"));
    EXPECT_FALSE(store->Load<Atlas>("Atlas/Nothing"));
}

TEST(Assets, MaterialsAreReadByName) {
    Sources sources;
    sources.Write("texture/sheet.txt", "stars 8 4\n");
    sources.Write("texture/stars.svg", Svg("<rect width=\"8\" height=\"4\"/>"));
    sources.Write("material/night.json",
                  R"({"look": "Skybox/Gradient", "color": "#FF0000", "texture": "stars", "_Exposure": 0.5})");
    ASSERT_TRUE(sources.Build()) << sources.output;
    World world({.resources = sources.Store()});
    world.Do([] {
        const std::shared_ptr<const Material> night = LoadMaterial("Materials/night");
        ASSERT_TRUE(night);
        EXPECT_EQ(night->GetFloat("_Exposure"), 0.5f);
        EXPECT_EQ(night->GetColor(), Color(1.0f, 0.0f, 0.0f));
        ASSERT_TRUE(night->MainTexture());
        EXPECT_EQ(night->MainTexture()->Width(), 8);
        EXPECT_FALSE(LoadMaterial("Materials/day"));
    });
}

TEST(Assets, BrokenSourcesFailWithTheirName) {
    // Each text replaces or joins good sources, and its message has to appear in the output. The
    // last figure names itself as its template; ReadTemplate stops at its depth limit, and the
    // name is reported as one that isn't there.
    const struct {
        const char *file, *text, *message;
    } CASES[] = {
        {"atlas/A/x.svg", "<svg><rect></svg>", "x.svg"},
        {"atlas/A/x.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 9 9\">{what}</svg>",
         "nobody gives {what} a value"},
        {"atlas/A/sheet.txt", "x 9\n", "sheet.txt:1"},
        {"atlas/A/sheet.txt", "x 9 9\nx 9 9\n", "\"x\" is there twice"},
        {"figure/f.json", "{\n\"sprit\": 1}", "f.json: line 2"},
        {"material/m.json", "{\"look\": \"Unlit/Texture\",\n\"_Exposure\": 1}", "m.json: line 2"},
        {"figure/f.json", "{\"children\": [{\"template\": \"g\"}]}", "there is no template \"g\""},
        {"figure/f.json", "{\"children\": [{\"template\": \"f\"}]}", "there is no template \"f\""},
    };
    for (const auto& broken : CASES) {
        Sources sources;
        sources.Write("atlas/A/sheet.txt", "x 9 9\n");
        sources.Write("atlas/A/x.svg", Svg("<rect width=\"5\" height=\"5\"/>"));
        // A good build comes first, so that the failure after it can be put down to the one broken
        // file.
        ASSERT_TRUE(sources.Build()) << sources.output;
        sources.Write(broken.file, broken.text);
        EXPECT_FALSE(sources.Build()) << broken.text;
        EXPECT_NE(sources.output.find(broken.message), std::string::npos) << sources.output;
    }
}

TEST(Assets, CutInkIsANoteUnlessItIsWanted) {
    Sources sources;
    sources.Write("atlas/A/sheet.txt", "x 100 100\n");
    sources.Write("atlas/A/x.svg", Svg("<circle r=\"9\"/>"));
    ASSERT_TRUE(sources.Build()) << sources.output;
    const std::string fresh = "<!-- " + sources.folder.string() + " -->";  // nobody has drawn them before
    // 95 + 12 = 107, so 7 units lie beyond the right edge of 100, as the note says.
    sources.Write("atlas/A/ear.svg", Svg(fresh + "<circle cx=\"95\" cy=\"50\" r=\"12\"/>"));
    // The band runs from -9 to 121, and the scene also goes down to 129. Ink that crosses opposite
    // edges like this gets no note.
    sources.Write("atlas/A/band.svg", Svg(fresh + "<rect x=\"-9\" y=\"40\" width=\"130\" height=\"9\"/>"));
    sources.Write("atlas/A/scene.svg", Svg(fresh + "<rect x=\"-9\" y=\"30\" width=\"130\" height=\"99\"/>"));
    sources.Write("atlas/A/sheet.txt",
                  "x 100 100\near 100 100\nband 100 100\nscene 100 100\n"
                  "wanted 100 100 from=ear cut=1\n");
    ASSERT_TRUE(sources.Build()) << sources.output;
    EXPECT_NE(sources.output.find("ear.svg: note: its edge cuts off ink: right 7"), std::string::npos)
        << sources.output;
    // wanted is cut just like ear, but its line says cut=1.
    for (const char* other : {"band", "scene", "wanted"})
        EXPECT_EQ(sources.output.find(other + std::string(".svg")), std::string::npos) << sources.output;
}

TEST(Assets, OnlyWhatChangedIsBuiltAgain) {
    Sources sources;
    for (const char* atlas : {"A", "B"}) {
        sources.Write(std::string("atlas/") + atlas + "/sheet.txt", "x 9 9\n");
        sources.Write(std::string("atlas/") + atlas + "/x.svg", Svg("<rect width=\"5\" height=\"5\"/>"));
    }
    ASSERT_TRUE(sources.Build()) << sources.output;
    const auto time = [&](const char* pack) { return fs::last_write_time(sources.folder / "out" / pack); };
    const auto a = time("A.pack"), b = time("B.pack");
    // Only B gets a new drawing, so A.pack must keep its write time.
    sources.Write("atlas/B/x.svg", Svg("<rect width=\"6\" height=\"5\"/>"));
    ASSERT_TRUE(sources.Build()) << sources.output;
    EXPECT_EQ(time("A.pack"), a);
    EXPECT_NE(time("B.pack"), b);
    fs::remove_all(sources.folder / "in/atlas/B");
    ASSERT_TRUE(sources.Build()) << sources.output;
    EXPECT_FALSE(fs::exists(sources.folder / "out/B.pack"));
}

/*
 * Checks the order and the number of calls in which a scene is drawn, by reading the list that
 * Drawing::MakeList builds and not the pixels. Small helpers put named sprites, panels and cameras
 * into the current World, and Drawn turns the resulting list into names, so that a test can state
 * the order it expects as plain words. Later tests look deeper into the same list, at masks,
 * rebuilt quads, vertex positions and matrices, and compare these with the camera's own
 * conversions. The tests call the helpers inside World::Do, and the last test needs no World
 * because it fills a list by hand.
 */
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextureRuns.h"
#include "engine/draw/TrailRenderer.h"
#include "tests/harness/World.h"

using namespace engine;

namespace {

using Names = std::vector<std::string>;

// A bare renderer that marks its item as a panel and passes on depth and clip. It lets the tests
// set a panel's place among the other items directly, without any widgets.
class Panel : public Renderer {
public:
    Order depth = 0;
    DrawClip* clip = nullptr;

private:
    void Fill(DrawItem& item) override {
        item.panel = true;
        item.panelDepth = depth;
        item.clip = clip;
        // The quad depends on none of the fields, so it is made once and kept. Without this check
        // each further Fill would add another quad to the same geometry.
        if (m_geometry.IsEmpty()) m_geometry.AddQuad({0, 0, 10, 10}, {0, 0, 1, 1});
        item.Add(m_geometry, transform(), nullptr);
    }
    Geometry m_geometry;
};

// Makes the 4 x 4 white sprite at the first call and hands out the same one afterwards. s_dot
// itself is constexpr, so the pointer that is filled in lives outside it, one for each phone.
// Tests count on the size: a dot reaches 2 units to each side of its position.
std::shared_ptr<const Sprite> Dot() {
    static constexpr PerPhone<std::shared_ptr<const Sprite>> s_dot;
    if (!*s_dot) *s_dot = Sprite::FromTexture(Texture::Create(4, 4, {255, 255, 255, 255}));
    return *s_dot;
}

// A greater z is farther away for a camera that stands unturned at the origin, as in the order
// tests. The age of a dot follows from the order of the calls, which matters wherever everything
// else is equal.
SpriteRenderer* AddDot(std::string name, Order order, GameObject* parent = nullptr, float z = 0.0f) {
    auto* dot = GameObject::Create(std::move(name), parent)->AddComponent<SpriteRenderer>();
    dot->SetSprite(Dot());
    dot->SetSortingOrder(order);
    dot->transform().SetLocalPosition({0, 0, z});
    return dot;
}

Panel* AddPanel(std::string name, Order order, Order depth, GameObject* parent = nullptr, float z = 0.0f) {
    auto* panel = GameObject::Create(std::move(name), parent)->AddComponent<Panel>();
    panel->depth = depth;
    panel->SetSortingOrder(order);
    panel->transform().SetLocalPosition({0, 0, z});
    return panel;
}

Camera* AddCamera(std::string name, float depth, GameObject* parent = nullptr) {
    auto* camera = GameObject::Create(std::move(name), parent)->AddComponent<Camera>();
    camera->SetDepth(depth);
    return camera;
}

// Builds the list anew at each call, so a change made between two calls shows in the second. Tests
// with a single camera leave its name out.
Names Drawn(std::string_view camera = {}) { return Drawing::instance().MakeList().Names(camera); }

}  // namespace

TEST(DrawOrder, OneRuleForEverything) {
    struct Case {
        const char* what;
        void (*build)();
        Names order;
    };
    const Case cases[] = {
        {"the sorting layer beats the order, the order beats depth and distance",
         [] {
             // These five are created in exactly the reverse of the expected order, so age alone
             // would give the opposite result.
             AddDot("system", 0)->SetSortingLayer("System");
             AddDot("unknown is default", 9)->SetSortingLayer("default");
             AddDot("far", 5, nullptr, 9);
             // The depth is one more than a signed 32-bit integer can hold, yet order 4 still
             // keeps the panel between the dots of orders 3 and 5.
             AddPanel("deep panel", 4, 2147483648);
             AddDot("near", 3, nullptr, -9);
         },
         {"near", "deep panel", "far", "unknown is default", "system"}},
        {"panels of one order sort by depth, then age, whatever their distance",
         [] {
             AddPanel("c", 1, 7, nullptr, 5);
             AddPanel("a", 1, -3, nullptr, -5);
             AddPanel("d", 1, 7, nullptr, 8);
             // The depths -3, 6 and 7 decide. Both c and d have 7, so the older c goes first,
             // although d is farther away.
             AddPanel("b", 1, 6);
         },
         {"a", "b", "c", "d"}},
        {"other things sort by queue, then far before near, then age",
         [] {
             AddDot("near", 1, nullptr, 0);
             AddDot("far", 1, nullptr, 0.2f);
             AddDot("same as near", 1, nullptr, 0);
             // At z 5 this is the farthest of the four, but its queue of 3001 puts it behind the
             // others.
             AddDot("late queue", 1, nullptr, 5)->OwnMaterial().SetQueue(3001);
         },
         {"far", "near", "same as near", "late queue"}},
        {"a panel and another thing of one order: the farther one first",
         [] {
             // The z values 2, 1 and 0 give the order, with the panel sorted between the two dots
             // like any other item.
             AddPanel("panel", 1, 0, nullptr, 1);
             AddDot("near", 1, nullptr, 0);
             AddDot("far", 1, nullptr, 2);
         },
         {"far", "panel", "near"}},
        {"a group is one item, groups lie in groups, panels take no notice",
         [] {
             auto group = [](std::string name, Order order, GameObject* parent) {
                 GameObject* object = GameObject::Create(std::move(name), parent);
                 object->AddComponent<SortingGroup>()->SetSortingOrder(order);
                 return object;
             };
             // Inside the figure, body 5, hand 10 and hat 11 are compared with each other. The 900
             // and -900 of thumb and palm count only within the hand, so both stay between body
             // and hat. Outside, the whole figure counts as 2 and lies between 1 and 3. The panel
             // ignores its parent's group and comes last with its own 7.
             GameObject* figure = group("figure", 2, nullptr);
             GameObject* hand = group("hand", 10, figure);
             AddDot("thumb", 900, hand);
             AddDot("palm", -900, hand);
             AddDot("body", 5, figure);
             AddDot("hat", 11, figure);
             AddDot("behind", 1);
             AddDot("before", 3);
             AddPanel("panel in the figure", 7, 0, figure);
         },
         {"behind", "body", "palm", "thumb", "hat", "before", "panel in the figure"}},
        {"a shape comes before what shows in it",
         [] {
             // The dot that is to show inside is the older one, so age alone would draw it before
             // its shape.
             AddDot("inside", 1)->SetMaterial(Material::Create("Custom/TransparentMask"));
             AddDot("shape", 1)->SetMaterial(Material::Create("Custom/MaskSten"));
         },
         {"shape", "inside"}},
        {"what is hidden isn't drawn",
         [] {
             AddDot("shown", 1);
             // The camera's layers are a bit mask: 1 lets in layer 0 only, so layer 9 is left out.
             AddDot("other layer", 1)->gameObject().SetLayer(9);
             AddDot("inactive", 1)->gameObject().SetActive(false);
             AddDot("switched off", 1)->SetEnabled(false);
             // The list is made in the same Do, so a destroyed object has to be missing from it at
             // once, not only after the next step.
             AddDot("destroyed", 1)->gameObject().Destroy();
             AddDot("without a picture", 1)->SetSprite(nullptr);
         },
         {"shown"}},
    };
    for (const Case& c : cases) {
        // A world for each case keeps the objects of one case out of the next one's list.
        World world;
        world.Do([&] {
            AddCamera("camera", 0)->SetLayers(1);
            c.build();
            EXPECT_EQ(Drawn(), c.order) << c.what;
        });
    }
}

// What lies under a ViewRoot is drawn only by the cameras of that root, while an object without
// such a root is drawn by both. Otherwise two scenes that share one place would each appear twice.
TEST(DrawOrder, TwoScenesInOnePlaceAreDrawnOnceEach) {
    World world;
    world.Do([] {
        for (std::string scene : {"host", "game"}) {
            GameObject* root = GameObject::Create(scene);
            root->AddComponent<ViewRoot>();
            AddPanel(scene + " panel", 0, 0, root);
            AddDot(scene + " sprite", 1, root);
            // 2147483520 is the greatest float below 2 to the power of 31, so even a depth at the
            // edge of the integer range must sort properly.
            AddCamera(scene + " camera", scene == "host" ? 1000.0f : 2147483520.0f, root);
        }
        AddDot("of nobody", 2);
        EXPECT_EQ(Drawn("host camera"), (Names{"host panel", "host sprite", "of nobody"}));
        EXPECT_EQ(Drawn("game camera"), (Names{"game panel", "game sprite", "of nobody"}));
        // What moves to another root is seen there.
        Scenes::FindObject("host")->Find("host sprite")->SetParent(Scenes::FindObject("game"), Keep::WORLD);
        EXPECT_EQ(Drawn("host camera"), (Names{"host panel", "of nobody"}));
        // Both sprites have order 1 and the same distance now, so the older one from the host goes
        // first in its new scene, too.
        EXPECT_EQ(Drawn("game camera"), (Names{"game panel", "host sprite", "game sprite", "of nobody"}));
        // Depth decides, then age; both can change at run time.
        Camera* late = AddCamera("late", 1000.0f);
        std::vector<Camera*> cameras = Camera::All();
        // The depths are 1000, 1000 and 2147483520. The new camera shares its depth with the
        // host's and is younger, which makes it the second of three.
        EXPECT_EQ(cameras[1], late);
        late->SetDepth(-1.0f);
        EXPECT_EQ(Camera::All()[0], late);
    });
}

// The two masks cover the orders 2 to 5 and 5 to 8, so they overlap at 5 alone. Each case adds one
// dot, counts the shapes written to the stencil for it and looks whether the dot itself is drawn
// and tested against them.
TEST(DrawOrder, MasksActOnTheirRange) {
    World world;
    world.Do([] {
        AddCamera("camera", 0);
        auto mask = [](Order back, Order front) {
            auto* made = GameObject::Create("mask")->AddComponent<SpriteMask>();
            made->SetSprite(Dot());
            made->SetBackOrder(back);
            made->SetFrontOrder(front);
            return made;
        };
        SpriteMask* low = mask(2, 5);
        mask(5, 8);
        GameObject* group = GameObject::Create("group");
        group->AddComponent<SortingGroup>()->SetSortingOrder(5);

        struct Case {
            Order order;
            GameObject* parent;
            MaskInteraction interaction;
            int stencils;  // shapes drawn for it
            bool tested;
        };
        const Case cases[] = {
            {1, nullptr, MaskInteraction::VISIBLE_INSIDE, 0, false},  // no mask there: nothing to see
            {2, nullptr, MaskInteraction::VISIBLE_INSIDE, 1, true},   // both ends count
            {5, nullptr, MaskInteraction::VISIBLE_INSIDE, 2, true},   // the union of both
            {8, nullptr, MaskInteraction::VISIBLE_OUTSIDE, 1, true},
            {9, nullptr, MaskInteraction::VISIBLE_OUTSIDE, 0, false},
            {99, group, MaskInteraction::VISIBLE_INSIDE, 2, true},  // has the group's order
            {3, nullptr, MaskInteraction::NONE, 0, false},
        };
        for (const Case& c : cases) {
            SpriteRenderer* dot = AddDot("dot", c.order, c.parent);
            dot->SetMaskInteraction(c.interaction);
            const DrawPass& pass = Drawing::instance().MakeList().passes[0];
            int shapes = 0;
            bool tested = false, drawn = false;
            for (const DrawBatch& batch : pass.batches) {
                // Batches that write the stencil hold the masks' shapes, one quad for each mask
                // here; any other batch must be the dot.
                if (batch.stencilWrite) {
                    shapes += batch.quadCount;
                } else {
                    drawn = true;
                    tested = batch.stencilTest != 0;
                    EXPECT_EQ(batch.outside, tested && c.interaction == MaskInteraction::VISIBLE_OUTSIDE);
                }
            }
            EXPECT_EQ(shapes, c.stencils) << c.order;
            EXPECT_EQ(tested, c.tested) << c.order;
            // Where no mask acts, a dot visible inside has nothing to show in and is left out of
            // the list, while one visible outside is drawn whole and without a test.
            EXPECT_EQ(drawn, c.tested || c.interaction != MaskInteraction::VISIBLE_INSIDE) << c.order;
            // The dot has to be gone before the next list is made, or its shapes and its batch
            // would be counted for the next case as well.
            dot->gameObject().DestroyNow();
        }
        // Only a back order: up to the mask's own.
        auto* open = GameObject::Create("open")->AddComponent<SpriteMask>();
        // No front order is set, so the range runs from 3 to the mask's own sorting order of 6.
        // The 4 below lies within it and is refused only because the first argument differs.
        open->SetBackOrder(3);
        open->SetSortingOrder(6);
        EXPECT_TRUE(open->ActsOn(0, 6));
        EXPECT_FALSE(open->ActsOn(0, 7));
        EXPECT_FALSE(open->ActsOn(1, 4));
        EXPECT_FALSE(low->ActsOn(0, 6));
    });
}

// The first list builds all 50 quads and an unchanged scene builds none, keeping its vertex
// version. After that, moving one dot and tinting another rebuilds just those two.
TEST(DrawList, AStillFrameRebuildsNothingAndAChangeOnlyItself) {
    World world;
    world.Do([] {
        AddCamera("camera", 0);
        std::vector<SpriteRenderer*> dots;
        for (int i = 0; i < 50; ++i) dots.push_back(AddDot("dot", i));
        Drawing& drawing = Drawing::instance();
        EXPECT_EQ(drawing.MakeList().rebuiltQuads, 50);
        const uint64_t version = drawing.MakeList().vertexVersion;
        EXPECT_EQ(drawing.MakeList().rebuiltQuads, 0);
        EXPECT_EQ(drawing.MakeList().vertexVersion, version);
        EXPECT_EQ(drawing.MakeList().CallCount(), 1);

        dots[20]->transform().SetLocalPosition({3, 4, 0});
        dots[30]->SetColor({1, 0, 0, 1});
        const DrawList& list = drawing.MakeList();
        EXPECT_EQ(list.rebuiltQuads, 2);
        EXPECT_NE(list.vertexVersion, version);
        // The dots have the orders 0 to 49, so dot i is the i-th quad and its four vertices start
        // at i * 4.
        EXPECT_EQ(list.vertices[20 * 4].position.x, 1.0f);  // 3, less half the width
        EXPECT_EQ(list.vertices[30 * 4].color, Rgba(255, 0, 0));
        // The removed dot is the last in the order, so the other quads keep their places and
        // nothing has to be built again.
        dots[49]->gameObject().DestroyNow();
        EXPECT_EQ(drawing.MakeList().rebuiltQuads, 0);
    });
}

// Out there single precision knows no half pixels.
TEST(DrawList, FarFromTheOriginNothingTrembles) {
    // Near 10000 neighbouring floats are about 0.001 apart, while one design pixel is 2 / 1334,
    // about 0.0015. Vertices rounded to such world positions would jump, so the list's matrix and
    // vertices must together keep the finer steps.
    World world;
    world.Do([] {
        GameObject* root = GameObject::Create("root");
        root->transform().SetLocalPosition({-10000, -10000, 0});
        root->transform().SetLocalScale(Vec3(1, 1, 1) * (2.0f / 1334.0f));
        AddCamera("camera", 0, root);
        GameObject* row = GameObject::Create("row", root);
        SpriteRenderer* dot = AddDot("dot", 0, row);
        for (int i = 0; i < 40; ++i) {
            const float x = static_cast<float>(i) * 0.1f;
            row->transform().SetLocalPosition({100.0f + x, 0, 0});
            dot->transform().SetLocalPosition({x, 0, 0});
            const DrawList& list = Drawing::instance().MakeList();
            const Vec3 onScreen = list.passes[0].matrix.Point(list.vertices[0].position);
            // The row stands at 100 + x, the dot at x within it, and its left edge 2 less: 98 +
            // 2x. The factor 375 is half the screen's design width, which turns the range from -1
            // to 1 back into design pixels. With x = 1 the result is 100.
            EXPECT_NEAR(onScreen.x * 375.0f, 98.0f + 2 * x, 0.01f);
        }
    });
}

// A band of length 10 and width 2, and a particle of size 2 below a turned object: as broad from every side.
TEST(DrawList, LinesTrailsAndParticlesTurnToTheCamera) {
    World world;
    Ref<Camera> camera;
    Ref<GameObject> shown[3];
    world.Do([&] {
        camera = AddCamera("camera", 0);
        auto* line = GameObject::Create("line")->AddComponent<LineRenderer>();
        line->SetPoints({{0, -5, 0}, {0, 5, 0}});
        line->SetWidth(2, 2);
        auto* trail = GameObject::Create("trail")->AddComponent<TrailRenderer>();
        trail->SetWidth(2, 2);
        trail->transform().SetPosition({0, -5, 0});
        GameObject* turned = GameObject::Create("particles");
        turned->transform().SetLocalAngles({-90, 20, 0});
        auto* particles = turned->AddComponent<ParticleSystem>();
        // With no rate, speed or radius, the one particle emitted below is the only one and stays
        // where its object is.
        particles->settings.rate = 0, particles->settings.speed = 0, particles->settings.radius = 0;
        particles->settings.size = 2;
        particles->Emit(1);
        shown[0] = &line->gameObject(), shown[1] = &trail->gameObject(), shown[2] = turned;
    });
    world.Pass(0.1f);
    // The trail comes from this move of 10 units between two passes, which gives it the same
    // length as the line.
    world.Do([&] { shown[1]->transform().SetPosition({0, 5, 0}); });
    world.Pass(0.1f);

    // Each place is 20 units from the origin, and the angles turn the camera towards it. From
    // (-12, 0, 16), for example, the view goes along (0.6, 0, -0.8), which is a turn of 143.13
    // degrees.
    const Vec3 places[] = {{0, 0, -20}, {20, 0, 0}, {-12, 0, 16}, {0, 12, -16}};
    const Vec3 angles[] = {{0, 0, 0}, {0, 270, 0}, {0, 143.130102f, 0}, {36.8698976f, 0, 0}};
    for (bool perspective : {false, true}) {
        for (size_t side = 0; side < std::size(places); ++side) {
            for (const Ref<GameObject>& object : shown) {
                SCOPED_TRACE(object->Name() + (perspective ? " in perspective " : " ") +
                             std::to_string(side));
                world.Do([&] {
                    perspective ? camera->SetPerspective(60) : camera->SetOrthographic(10);
                    camera->SetPlanes(1, 100);
                    camera->transform().SetLocalPosition(places[side]);
                    camera->transform().SetLocalAngles(angles[side]);
                    // All three objects go to layer 1 and only the one under test returns to layer
                    // 0, the one layer the camera sees, so the vertices in the list are its alone.
                    for (const Ref<GameObject>& other : shown) other->SetActive(true), other->SetLayer(1);
                    object->SetLayer(0);
                    camera->SetLayers(1);
                    const DrawList& list = Drawing::instance().MakeList();
                    ASSERT_GE(list.vertexCount, 4u);
                    float left = 1e9f, right = -1e9f;
                    for (size_t i = 0; i < list.vertexCount; ++i) {
                        // The width is measured in the camera's space, before projection, so the
                        // same 2 units are expected with and without perspective.
                        const Vec3 seen = camera->View().Point(list.vertices[i].position);
                        left = std::min(left, seen.x), right = std::max(right, seen.x);
                    }
                    EXPECT_NEAR(right - left, 2.0f, 0.01f);
                });
            }
        }
    }
}

// Ten dots in a row are changed by each case, and the calls needed for them are counted. Different
// textures, tints, and adding or covering looks must not split a call.
TEST(DrawList, NeighboursShareACall) {
    struct Case {
        const char* what;
        int calls;
        void (*change)(SpriteRenderer& dot, int i);
    };
    const Case cases[] = {
        {"one texture", 1, [](SpriteRenderer&, int) {}},
        {"eight textures", 1,
         [](SpriteRenderer& dot, int i) {
             if (i < 8) dot.SetSprite(Sprite::FromTexture(Texture::Create(2, 2)));
             // The last two lose their sprite and are not drawn, which leaves exactly eight
             // different textures.
             if (i >= 8) dot.SetSprite(nullptr);
         }},
        {"adding and covering looks, and any tints", 1,
         [](SpriteRenderer& dot, int i) {
             dot.SetMaterial(Material::Create(i % 2 ? "Mobile/Particles/Additive" : "Unlit/Transparent"));
             dot.GetMaterial()->SetColor({0.1f * static_cast<float>(i), 1, 1, 1});
         }},
        {"multiplying ones stand apart", 3,
         [](SpriteRenderer& dot, int i) {
             // Dot 5 cannot join its neighbours, so the calls are dots 0 to 4, dot 5 and dots 6 to
             // 9.
             if (i == 5) dot.SetMaterial(Material::Create("Mobile/Particles/Multiply"));
         }},
    };
    for (const Case& c : cases) {
        World world;
        world.Do([&] {
            AddCamera("camera", 0);
            for (int i = 0; i < 10; ++i) c.change(*AddDot("dot", i), i);
            EXPECT_EQ(Drawing::instance().MakeList().CallCount(), c.calls) << c.what;
        });
    }
}

TEST(Camera, ASkewMovesTheVanishingPoint) {
    World world;
    world.Do([] {
        auto* camera = GameObject::Create("camera")->AddComponent<Camera>();
        camera->SetPerspective(60);
        camera->SetPlanes(0.1f, 1e6f);
        camera->SetProjectionElement(0, 2, 0.2f);
        camera->SetProjectionElement(1, 2, -0.6f);
        const Vec3 far = camera->WorldToViewport({0, -1, 1e5f});  // the end of a counter below the eye
        // A distant point nears the negated skew, (-0.2, 0.6) in the range from -1 to 1. Halved
        // and moved by 0.5, this is (0.4, 0.8). The one unit below the eye adds only about 0.00002
        // at this distance, far less than the tolerance.
        EXPECT_NEAR(far.x, 0.4f, 1e-3f);
        EXPECT_NEAR(far.y, 0.8f, 1e-3f);
    });
}

TEST(Camera, PointsGoThereAndBack) {
    World world;
    world.Do([] {
        GameObject* root = GameObject::Create("root");
        root->transform().SetLocalPosition({-10000, -10000, 0});
        root->transform().SetLocalScale(Vec3(1, 1, 1) * (2.0f / 1334.0f));
        Camera* flat = AddCamera("flat", 0, root);
        const Vec3 corner = flat->ScreenToWorld({750, 1334, 0});
        // The upper right corner is half a screen from the camera: 1 unit up and 750 / 1334 to the
        // side. The tolerance is about two steps of a float of this size.
        EXPECT_NEAR(corner.x, -10000 + 750.0 / 1334.0, 2e-3);
        EXPECT_NEAR(corner.y, -9999, 2e-3);

        Camera* deep = AddCamera("deep", 0);
        deep->SetPerspective(50);
        deep->transform().SetLocalPosition({3, 5, -20});
        deep->transform().SetLocalAngles({20, -15, 10});
        deep->SetProjectionElement(0, 2, 0.25f);
        deep->SetViewport({0.1f, 0.2f, 0.5f, 0.5f});
        for (Vec3 point : {Vec3(0, 0, 0), Vec3(4, -3, 9)}) {
            // The z of the screen point carries the depth, without which ScreenToWorld could not
            // find the same point again.
            const Vec3 screen = deep->WorldToScreen(point);
            const Vec3 back = deep->ScreenToWorld(screen);
            EXPECT_NEAR(Length(back - point), 0.0f, 1e-3f);
            const Ray ray = deep->ScreenToRay(screen.xy());
            // The cross product of two unit vectors is as long as the sine of the angle between
            // them, so zero means that the ray runs through the point.
            EXPECT_NEAR(Length(Cross(Normalized(point - ray.origin), ray.direction)), 0.0f, 1e-4f);
            // The list's matrix agrees.
            const DrawPass& pass = Drawing::instance().MakeList().passes.back();
            EXPECT_EQ(pass.camera, "deep");
            // The viewport's range from 0 to 1 is stretched to the matrix's range from -1 to 1.
            // Both sides are relative to the camera's own part of the screen.
            EXPECT_NEAR(pass.matrix.Point(point).x, deep->WorldToViewport(point).x * 2 - 1, 1e-4f);
        }
    });
}

// Twenty quads use two textures in turn. Large visible ones are split at each change of texture,
// which makes 20 runs, while small ones and those behind the eye stay together in a single run.
TEST(TextureRuns, LargeQuadsHaveOneTextureAndUnseenOnesCostNoCall) {
    constexpr int QUADS = 20;
    struct Case {
        float distance, size;
        size_t calls;
    };
    for (const Case& c : {Case{10, 4, QUADS}, Case{10, 0.1f, 1}, Case{-10, 4, 1}}) {
        DrawList list;
        for (int i = 0; i < QUADS; ++i)
            for (Vec2 at : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1)})
                list.vertices.push_back({.position = {at.x * c.size, at.y * c.size, c.distance},
                                         .texture = static_cast<uint8_t>(i % 2)});
        const DrawBatch batch{.quadCount = QUADS, .textureCount = 2};
        std::vector<TextureRun> runs;
        SplitByTexture(list, batch, Mat4::Perspective(60, 1, 0.1f, 100), runs);
        EXPECT_EQ(runs.size(), c.calls) << c.distance << " " << c.size;
    }
}

// What a frame costs the processor. Only one pixel is drawn, so that a driver without a graphics chip isn't
// measured.
#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdio>
#include <functional>

#include "benchmarks/Measure.h"
#include "benchmarks/SeenPhone.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/TextWidget.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"

using namespace engine;

namespace {

using Frame = std::function<void(int)>;

// The best of many short runs, in turns: the machine may be shared.
std::vector<double> Best(const std::vector<Frame>& frames) {
    // Far above what a run takes, so that the first one replaces it.
    std::vector<double> best(frames.size(), 1e9);
    for (int run = 0; run < 30; ++run) {
        // All candidates take their turn within each run, so that a slow spell of the machine
        // falls on all of them and their ratio stays fair.
        for (size_t k = 0; k < frames.size(); ++k) {
            constexpr int COUNT = 20;
            // Frame 0 isn't timed. SdlSprites::Draw relies on it to take its context back from
            // whoever drew before.
            frames[k](0);
            const double start = ProcessorMilliseconds();
            for (int i = 1; i <= COUNT; ++i) frames[k](i);
            best[k] = std::min(best[k], (ProcessorMilliseconds() - start) / COUNT);
        }
    }
    return best;
}

void Print(const char* name, double value, const char* unit) {
    std::printf("draw.%s %.3f %s\n", name, value, unit);
}

// Places depend on nothing but the index and the frame, so both sides of the comparison draw the
// same picture. An object moves by 3 and 2 a frame and wraps around: i = 10 in frame 5 gives x =
// 385 - 350 = 35 and y = 920 - 640 = 280.
Vec2 PlaceOf(int i, int frame) {
    return {static_cast<float>((i * 37 + frame * 3) % 700 - 350),
            static_cast<float>((i * 91 + frame * 2) % 1280 - 640)};
}

constexpr int WIDTH = SeenPhone::WIDTH, HEIGHT = SeenPhone::HEIGHT;

// Without a display `root` stays null and the phone is empty, so users check `display` first.
struct Test : SeenPhone {
    GameObject* root = nullptr;

    explicit Test(std::string* problem) : SeenPhone(problem) {
        if (!display) return;
        phone.Do([&] {
            root = GameObject::Create("Root");
            // Places below the root are in pixels: 1334 of them make 2 units of the world, and
            // PlaceOf's 640 becomes about 0.96.
            root->transform().SetLocalScale(Vec3(1, 1, 1) * (2.0f / HEIGHT));
            GameObject::Create("Camera", root)->AddComponent<Camera>()->SetClear(Camera::Clear::NOTHING);
        });
    }
};

void MeasureBusyScreen(std::string* problem) {
    Test test(problem);
    if (!test.display) return;
    std::vector<GameObject*> movers;
    GameObject* panel = nullptr;
    test.phone.Do([&] {
        // Neighbours mostly lie on one page, as on the game's busiest screens.
        constexpr size_t NEIGHBOURS = 12;
        std::vector<std::shared_ptr<const Sprite>> pictures;
        for (int i = 0; i < 6; ++i) pictures.push_back(Sprite::FromTexture(Texture::Create(64, 64)));
        auto add = [&](GameObject* parent, Order order) {
            auto* sprite = GameObject::Create("Sprite", parent)->AddComponent<SpriteRenderer>();
            // The number of movers so far is this sprite's index: 0 to 11 take picture 0, 12 to 23
            // picture 1, and from 72 on it starts again with picture 0.
            sprite->SetSprite(pictures[movers.size() / NEIGHBOURS % pictures.size()]);
            sprite->SetSortingOrder(order);
            movers.push_back(&sprite->gameObject());
        };
        for (int i = 0; i < 200; ++i) add(test.root, i);
        for (int i = 0; i < 3; ++i) {
            GameObject* figure = GameObject::Create("Figure", test.root);
            // The groups' orders of 0, 50 and 100 put the figures among the 200 single sprites,
            // whose orders are 0 to 199.
            figure->AddComponent<SortingGroup>()->SetSortingOrder(i * 50);
            GameObject* bone = figure;
            for (int part = 0; part < 24; ++part) {
                // Every sixth part hangs from the figure itself, and the five after it each from
                // the one before. That makes four chains in a figure, in which moving a bone also
                // moves those below it.
                bone = part % 6 ? GameObject::Create("Bone", bone) : figure;
                add(bone, part);
            }
        }
        // Two panels of widgets lie between the sprites; every third has an outlined label.
        for (int i = 0; i < 200; ++i) {
            // True for 0 and 100, which gives panels of order 40 and 140 with a hundred widgets
            // each.
            if (i % 100 == 0) {
                panel = GameObject::Create("Panel", test.root);
                panel->AddComponent<UIPanel>()->SetSortingOrder(40 + i);
            }
            GameObject* widget = GameObject::Create("Widget", panel);
            auto* picture = widget->AddComponent<TextureWidget>();
            picture->SetTexture(pictures[movers.size() / NEIGHBOURS % pictures.size()]->texture);
            // Pictures take the even depths, so that a label has the odd one between its own
            // picture and the next.
            picture->SetDepth(i * 2);
            movers.push_back(widget);
            // Last digits 0, 1 and 2 go on to a label, which makes 60 labels for 200 widgets.
            if (i % 10 >= 3) continue;
            auto* label = GameObject::Create("Label", widget)->AddComponent<TextWidget>();
            label->SetDepth(i * 2 + 1);
            label->SetText("ビビリ度 " + std::to_string(i) + "%");
            label->SetEffect(TextWidget::Effect::OUTLINE_8);
        }
        auto* particles = GameObject::Create("Particles", test.root)->AddComponent<ParticleSystem>();
        particles->SetTexture(Texture::Create(64, 64));
        particles->SetMaterial(Material::Create("Mobile/Particles/Additive"));
        particles->SetSortingOrder(300);
        particles->settings.rate = 200, particles->settings.lifetime = 1, particles->settings.maximum = 200;
    });
    int frame = 0;
    // It counts its own frames, as the numbers from Best start again with every run. When `moving`
    // is false, only the clock and the phone go on.
    auto step = [&](bool moving) {
        ++frame;
        test.phone.Do([&] {
            if (moving)
                for (size_t i = 0; i < movers.size(); ++i)
                    movers[i]->transform().SetLocalPosition(PlaceOf(static_cast<int>(i), frame));
        });
        test.Frame();
    };
    Print("busy_ms", Best({[&](int) { step(true); }})[0], "ms");
    test.phone.Do([&] {
        // A quad has four vertices.
        Print("busy_quads", static_cast<double>(Drawing::instance().MakeList().vertexCount / 4), "quads");
    });
    Print("busy_calls", test.display->Statistics().calls, "calls");
    // Particles would move by themselves, and the screen wouldn't be still. The step after this
    // takes in their absence before anything is timed.
    test.phone.Do([&] { test.root->Find("Particles")->SetActive(false); });
    step(false);
    Print("still_ms", Best({[&](int) { step(false); }})[0], "ms");
    Print("still_rebuilt", test.display->Statistics().rebuiltQuads + test.display->Statistics().uploads,
          "quads");
}

constexpr int SPRITES = 2000;

struct OurSprites : Test {
    std::vector<GameObject*> sprites;

    explicit OurSprites(std::string* problem) : Test(problem) {
        if (!display) return;
        phone.Do([&] {
            const std::shared_ptr<const Sprite> picture = Sprite::FromTexture(Texture::Create(64, 64));
            for (int i = 0; i < SPRITES; ++i) {
                sprites.push_back(GameObject::Create("Sprite", root));
                sprites.back()->AddComponent<SpriteRenderer>()->SetSprite(picture);
            }
        });
    }
    // Unlike Frame, this neither passes time nor steps the phone. It moves the sprites and draws,
    // which is also all that SdlSprites::Draw does.
    void Draw(int frame) {
        phone.Do([&] {
            for (int i = 0; i < SPRITES; ++i)
                sprites[static_cast<size_t>(i)]->transform().SetLocalPosition(PlaceOf(i, frame));
        });
        SeenPhone::Draw();
    }
};

// The same sprites at the same places, drawn by SDL's own renderer as a yardstick. If `renderer`
// is null after construction, `finish` is null too and Draw must not be called.
struct SdlSprites {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* picture = nullptr;
    SDL_GLContext context = nullptr;
    void (*finish)() = nullptr;

    SdlSprites() {
        // SDL reads these hints when it creates the renderer, so they have to be set before that.
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        for (const char* driver : {"offscreen", ""}) {  // else whatever there is
            SDL_setenv("SDL_VIDEODRIVER", driver, 1);
            if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) continue;
            window = SDL_CreateWindow("", 0, 0, WIDTH, HEIGHT, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
            if (window) break;
            // SDL keeps the driver it was initialized with, so it has to be shut down before the
            // next one gets its turn.
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
        }
        if (window) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        if (!renderer) return;
        picture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, 64, 64);
        SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_BLEND);
        // One pixel in the bottom left corner, since SDL counts rows from the top. This does for
        // SDL what LimitPixels(1) does for our display.
        const SDL_Rect pixel{0, HEIGHT - 1, 1, 1};
        SDL_RenderSetClipRect(renderer, &pixel);
        // Creating the renderer has made its context current. It is kept so that Draw can return
        // to it.
        context = SDL_GL_GetCurrentContext();
        finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    }
    ~SdlSprites() {
        // The renderer goes before the window that it draws to, and takes its texture with it.
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window);
        SDL_Quit();
    }
    void Draw(int frame) {
        if (frame == 0) {  // after others have drawn, which SDL doesn't notice
            // SDL skips the call when it believes that this context is current already. Letting go
            // of it first makes the second call take effect.
            SDL_GL_MakeCurrent(nullptr, nullptr);
            SDL_GL_MakeCurrent(window, context);
        }
        for (int i = 0; i < SPRITES; ++i) {
            const Vec2 at = PlaceOf(i, frame);
            // PlaceOf counts from the middle with y upwards, SDL from the top left with y
            // downwards, and 32 is half a sprite. (35, 280) becomes (378, 355).
            const SDL_FRect place{at.x + WIDTH * 0.5f - 32.0f, HEIGHT * 0.5f - at.y - 32.0f, 64.0f, 64.0f};
            SDL_RenderCopyF(renderer, picture, nullptr, &place);
        }
        // With batching, the copies are only queued until now. The flush hands them to the driver
        // and `finish` waits for it, so that this work falls into the measured time.
        SDL_RenderFlush(renderer);
        finish();
    }
};

}  // namespace

BENCHMARK(draw) {
    // The last 0 keeps a value that the caller has set. This comes before the first display, while
    // the driver hasn't started yet.
    SDL_setenv("LP_NUM_THREADS", "0", 0);  // a driver without a chip stays on this core, too
    std::string problem;
    // It returns nothing. A display that couldn't be made shows in `problem`.
    MeasureBusyScreen(&problem);
    if (!problem.empty()) {
        std::fprintf(stderr, "nothing to draw on: %s\n", problem.c_str());
        return 1;
    }
    SdlSprites sdl;
    if (!sdl.renderer) {
        std::fprintf(stderr, "SDL has nothing to draw on: %s\n", SDL_GetError());
        return 1;
    }
    OurSprites ours(&problem);
    const std::vector<double> best =
        Best({[&](int frame) { ours.Draw(frame); }, [&](int frame) { sdl.Draw(frame); }});
    Print("sprites_ms", best[0], "ms");
    Print("sdl_ms", best[1], "ms");
    // Below 1 ours is faster: 2 ms against 4 ms gives 0.5.
    Print("vs_sdl", best[0] / best[1], "x");
    return 0;
}

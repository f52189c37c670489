// Every sound to listen to: its wave, and a line that runs through it. A tap starts it over.
#include <algorithm>
#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Resources.h"
#include "engine/kernel/Touch.h"
#include "engine/sound/AudioSource.h"
#include "tools/gallery/Pages.h"

using namespace engine;

namespace gallery {
namespace {

// Draws a sound as a picture of its loudness and moves a needle across it while it plays.
// BuildSound sets up the camera, loads the clip named by "subject", lets Wave paint the picture
// once, and hands clip and needle to Player, which places the needle anew in every frame from the
// source's time. WIDTH links the two halves: the picture is that wide, and the needle travels
// exactly that far.
constexpr int WIDTH = 700, HEIGHT = 300;

std::shared_ptr<const Sprite> Wave(const AudioClip& clip) {
    std::shared_ptr<Texture> texture = Texture::Create(WIDTH, HEIGHT);
    const std::vector<int16_t> samples = clip.ReadAll();
    const int64_t total = clip.samples() * clip.channels();
    for (int x = 0; x < WIDTH; ++x) {
        int highest = 0;
        // Column x takes the values from total * x / WIDTH up to where column x + 1 begins, so
        // none is missed or counted twice. The product is 64 bits wide, as long clips would
        // overflow 32. With fewer than 700 values some columns get none and stay at 0.
        for (int64_t i = total * x / WIDTH; i < total * (x + 1) / WIDTH; ++i)
            highest = std::max(highest, std::abs(static_cast<int>(samples[static_cast<size_t>(i)])));
        // The loudest value, 32768, gives 32768 * 300 / 65536 = 150, half the height. At least 1
        // keeps a thin line through silence.
        const int reach = std::max(1, highest * HEIGHT / 65536);
        for (int y = 0; y < HEIGHT; ++y) {
            const bool inside = std::abs(y - HEIGHT / 2) < reach;
            texture->SetPixel(x, y, inside ? Color::Rgb(0x8FE3FF) : Color::Rgb(0x2D1197));
        }
    }
    return Sprite::FromTexture(texture);
}

class Player : public Component {
public:
    // Has to be called before OnStarted, which reads the clip; BuildSound does so right after
    // adding the component.
    void Init(std::shared_ptr<const AudioClip> clip, GameObject* needle) {
        m_clip = std::move(clip);
        m_needle = needle;
    }

private:
    void OnStarted() override {
        m_source = gameObject().AddComponent<AudioSource>();
        m_source->SetClip(m_clip);
        m_source->SetLoop(m_clip->name().starts_with("BGM/"));
        m_source->Play();
    }
    void OnFrame() override {
        if (Touches::WentDown()) m_source->Play();
        // The share played, 0 to 1, becomes x from -350 to 350; a quarter of the way is -175.
        const auto share = static_cast<float>(m_source->Time()) / m_clip->length();
        m_needle->transform().SetLocalPosition({(share - 0.5f) * WIDTH, 0.0f, 0.0f});
    }

    std::shared_ptr<const AudioClip> m_clip;
    Ref<AudioSource> m_source;
    Ref<GameObject> m_needle;
};

SpriteRenderer* Show(GameObject& root, std::shared_ptr<const Sprite> sprite, Order order) {
    auto* shown = GameObject::Create("Sprite", &root)->AddComponent<SpriteRenderer>();
    shown->SetSprite(std::move(sprite));
    shown->SetSortingOrder(order);
    return shown;
}

void BuildSound(GameObject& root) {
    auto* camera = GameObject::Create("Camera", &root)->AddComponent<Camera>();
    camera->SetClear(Camera::Clear::COLOR, Color::Rgb(0x5B1FB8));
    const Screen& screen = Phone::Current().GetScreen();
    // Growing with height over width keeps the visible width the same on any shape of screen: 375
    // for a square one, 750 for one twice as high as wide. The max avoids a division by zero.
    camera->SetOrthographic(375.0f * static_cast<float>(screen.height) /
                            static_cast<float>(std::max(1, screen.width)));
    camera->SetPlanes(-1000.0f, 1000.0f);
    const std::string name = Phone::Current().Setting("subject");
    const auto clip = Resources::Load<AudioClip>("Sounds/" + name);
    // The camera exists by now, so an unknown name leaves an empty coloured screen and a warning.
    if (!clip) return LogWarning("no sound \"" + name + "\"");
    Show(root, Wave(*clip), 0);
    std::shared_ptr<Texture> line = Texture::Create(4, HEIGHT);
    // Counts through 4 * 300 pixels: i % 4 is the column and i / 4 the row, so i = 5 is pixel (1,
    // 1).
    for (int i = 0; i < 4 * HEIGHT; ++i) line->SetPixel(i % 4, i / 4, Color::Rgb(0xFFD93B));
    GameObject& needle = Show(root, Sprite::FromTexture(line), 1)->gameObject();
    root.AddComponent<Player>()->Init(clip, &needle);
}

constexpr SceneEntry PAGES[] = {{"sound/", BuildSound}};

}  // namespace

std::span<const SceneEntry> SoundPages() { return PAGES; }

}  // namespace gallery

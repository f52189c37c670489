/*
 * Flips a sprite widget through the atlas's matching sprites by a clock. Each frame turns the time
 * played into an index, and only when that index changes are the names gathered and sorted anew
 * and the widget given its next sprite. A new prefix or a restart sets the clock back.
 */
#include "engine/widget/SpriteAnimation.h"

#include <algorithm>

#include "engine/asset/Atlas.h"
#include "engine/base/Changes.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIBasicSprite.h"

namespace engine {

std::vector<std::string> SpriteAnimation::Names() const {
    std::vector<std::string> names;
    const SpriteWidget* widget = gameObject().GetComponent<SpriteWidget>();
    if (widget && widget->GetAtlas())
        for (const AtlasSprite& sprite : widget->GetAtlas()->sprites())
            if (sprite.name.starts_with(m_prefix)) names.push_back(sprite.name);
    std::sort(names.begin(), names.end());
    return names;
}

void SpriteAnimation::SetPrefix(std::string prefix) {
    m_prefix = std::move(prefix);
    Restart();
}

void SpriteAnimation::Restart() {
    m_time = 0.0f;
    m_shown = -1;
    m_playing = true;
}

void SpriteAnimation::OnFrame() {
    if (!m_playing || frameRate <= 0) return;
    int index = static_cast<int>(m_time * static_cast<float>(frameRate));
    m_time += Time::Delta();
    // At 30 a second, 0.05 seconds give index 1, and nothing more is done until the index is 2.
    if (!Changes(m_shown, index)) return;
    std::vector<std::string> names = Names();
    int count = static_cast<int>(names.size());
    if (count == 0) return;
    if (index >= count && !loop) {
        m_playing = false;
        return;
    }
    // Without a widget Names() is empty, so the count check has already returned.
    SpriteWidget* widget = GetComponent<SpriteWidget>();
    widget->SetSpriteName(names[static_cast<std::size_t>(index % count)]);
    // The scale is put back after MakePixelPerfect, so the object keeps its own.
    Vec3 scale = transform().LocalScale();
    widget->MakePixelPerfect();
    transform().SetLocalScale(scale);
}

void SpriteAnimation::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("prefix", &SpriteAnimation::Prefix, &SpriteAnimation::SetPrefix);
    table.Field("frameRate", &SpriteAnimation::frameRate);
    table.Field("loop", &SpriteAnimation::loop);
}

}  // namespace engine

// Shows the atlas's sprites whose names begin with the prefix, one after the other in the order of their
// names.
#pragma once
#include <string>
#include <vector>

#include "engine/kernel/Component.h"

namespace engine {

class SpriteAnimation : public Component {
public:
    int frameRate = 30;
    bool loop = true;
    void SetPrefix(std::string prefix);
    const std::string& Prefix() const { return m_prefix; }
    void Restart();
    bool IsPlaying() const { return m_playing; }
    void Members(MemberTable& table) const override;

protected:
    void OnFrame() override;

private:
    std::vector<std::string> Names() const;
    std::string m_prefix;
    float m_time = 0.0f;
    int m_shown = -1;
    bool m_playing = true;
};

}  // namespace engine

// Words that write themselves downwards, sign by sign: each lights up green and fades.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/ui/CommonLabel.h"

namespace game::zovazudov {

class FallText : public Component {
public:
    static constexpr float SIZE = 54.0f;  // of a sign

    void Set(std::string_view text, Vec3 startPos, float delay);  // the first sign comes after `delay`
    void Clear();
    Order SetDepth(Order depth = 0);  // of all signs; gives the next free one

protected:
    void OnFrame() override;

private:
    struct Word {
        std::string sign;
        Vec3 pos;
        float age;  // below 0: still to come
        Ref<CommonLabel> label;
    };
    void Show(Word& word);

    std::vector<Word> m_words;
    Order m_depth = 0;
};

}  // namespace game::zovazudov

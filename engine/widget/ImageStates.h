// Another picture while the object is pressed; the normal one comes back when the press ends. Tints nothing.
#pragma once
#include <string>

#include "engine/widget/TouchEvents.h"

namespace engine {

class SpriteWidget;

class ImageStates : public TouchListener {
public:
    std::string normalSprite, pressedSprite;  // empty: the normal one
    bool pixelPerfect = true;
    void SetTarget(SpriteWidget* target);
    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    void Show(const std::string& name);
    Ref<SpriteWidget> m_target;
};

}  // namespace engine

// Remembers how all sprites below its object look and stand, and builds them again later.
#pragma once
#include <string>
#include <vector>

#include "engine/widget/UIBasicSprite.h"
#include "game/Game.h"

namespace game {

class UISpriteReserver : public Component {
public:
    struct SpriteStatus {
        Ref<GameObject> targetObj;
        bool active = true;
        int32_t layer = 0;
        Vec3 position, rotate, scale;
        std::string atrasName, spriteName;
        UIBasicSprite::Type type = UIBasicSprite::Type::SIMPLE;
        UIBasicSprite::Flip flip = UIBasicSprite::Flip::NOTHING;
        UIBasicSprite::FillDirection fillDirection = UIBasicSprite::FillDirection::RADIAL_360;
        float fillAmount = 1.0f;
        bool invertFill = false;
        bool applyGradient = false;
        Color gradientTop, gradientBottom;
        Color color;  // with its alpha
        Pivot pivot = Pivot::CENTER;
        Order depth = 0;
        int32_t width = 0, height = 0;
        int32_t frameRate = 0;  // of an animation by names; the prefix is empty when there is none
        std::string namePrefix;
        bool loop = false;
    };

    void Reserve();              // inactive ones, too
    void Revert();               // as plain sprite widgets
    void Revert_CommonSprite();  // as CommonSprites
    void ClearSprite();          // the objects stay
    bool isClear() const { return _isClear; }
    const std::string& reserveName() const { return _name; }
    std::string MakeEcho(std::string_view message) const;

    std::string _name;
    std::string _assetBundle_Name;        // the atlas of all of them; empty or "None": each its own
    std::shared_ptr<const Atlas> _atlas;  // in its place, for Revert()
    bool _existResvData = false;
    bool _isClear = false;
    std::vector<SpriteStatus> _spriteStatusList;

    void Members(MemberTable& table) const override;

private:
    std::string AtlasName(const SpriteStatus& status) const;
    static void RevertCommon(const SpriteStatus& status, SpriteWidget& sprite);
};

}  // namespace game

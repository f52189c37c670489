// A sprite that bends with other parts of its figure.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Skin.h"

namespace engine {

class SkinnedSprite : public SpriteRenderer {
public:
    // The bones are looked for by name, in the nearest parent that has them somewhere below it.
    void SetSkin(std::shared_ptr<const SkinShape> skin);
    const std::shared_ptr<const SkinShape>& Skin() const { return m_skin; }

    void Members(MemberTable& table) const override;

protected:
    void Prepare() override;
    void Fill(DrawItem& item) override;

private:
    void FindBones();
    void Bend();

    std::shared_ptr<const SkinShape> m_skin;
    std::vector<Ref<GameObject>> m_bones;
    std::vector<uint32_t> m_versions;
    std::shared_ptr<const Sprite> m_shown;
    std::vector<SkinPoint> m_points;
    std::vector<Mat4> m_now;
    std::vector<Vec3> m_places;
    Geometry m_bent;
};

}  // namespace engine

#include "engine/widget/UIBasicSprite.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Changes.h"
#include "engine/base/Numbers.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/PerPhone.h"

namespace engine {
namespace {

// Atlases named "...Add" glow and those named "...Multi" darken what is behind them.
std::shared_ptr<const Material> AtlasMaterial(const Atlas& atlas) {
    static constexpr PerPhone<std::shared_ptr<const Material>> ADD, MULTIPLY;
    auto shared = [](auto& slot, std::string_view look) {
        if (!*slot) *slot = Material::Create(look);
        return *slot;
    };
    if (atlas.name().ends_with("Add")) return shared(ADD, "Mobile/Particles/Additive");
    if (atlas.name().ends_with("Multi")) return shared(MULTIPLY, "Mobile/Particles/Multiply");
    return nullptr;
}

}  // namespace

void UIBasicSprite::SetType(Type type) {
    if (Changes(m_type, type)) MarkChanged();
}

void UIBasicSprite::SetFlip(Flip flip) {
    if (Changes(m_flip, flip)) MarkChanged();
}

void UIBasicSprite::SetFillDirection(FillDirection direction) {
    if (Changes(m_fillDirection, direction)) MarkChanged();
}

void UIBasicSprite::SetFillAmount(float amount) {
    amount = amount > 0.0f ? std::min(amount, 1.0f) : 0.0f;
    if (Changes(m_fillAmount, amount)) MarkChanged();
}

void UIBasicSprite::SetInvert(bool invert) {
    if (Changes(m_invert, invert)) MarkChanged();
}

void UIBasicSprite::SetGradient(bool apply) {
    if (Changes(m_gradient, apply)) MarkChanged();
}

void UIBasicSprite::SetGradientColors(Color top, Color bottom) {
    if (top == m_gradientTop && bottom == m_gradientBottom) return;
    m_gradientTop = top, m_gradientBottom = bottom;
    if (m_gradient) MarkChanged();
}

void UIBasicSprite::SetCorner(int index, float factor) {
    if (Changes(m_corners[index], factor)) MarkChanged();
}

void UIBasicSprite::SetMaterial(std::shared_ptr<const Material> material) {
    m_material = std::move(material);
    MarkListed();
}

std::shared_ptr<const Texture> UIBasicSprite::DrawnTexture() const {
    const Sprite* sprite = DrawnSprite();
    return sprite ? sprite->texture : nullptr;
}

Rgba UIBasicSprite::GradientAt(float part) const {
    return m_gradient ? Rgba(Lerp(m_gradientBottom, m_gradientTop, part)) : Rgba();
}

// The part of the widget that has pixels. Whole borders keep the empty edge in pixels, else it grows with the
// widget.
Rect UIBasicSprite::DrawnRect(const Sprite& sprite, bool wholeBorders) const {
    Rect all = LocalRect();
    if (sprite.size.x <= 0.0f || sprite.size.y <= 0.0f) return all;
    float sx = wholeBorders ? 1.0f : all.width / sprite.size.x;
    float sy = wholeBorders ? 1.0f : all.height / sprite.size.y;
    float left = sprite.drawn.x * sx, bottom = sprite.drawn.y * sy;
    float right = (sprite.size.x - sprite.drawn.x - sprite.drawn.width) * sx;
    float top = (sprite.size.y - sprite.drawn.y - sprite.drawn.height) * sy;
    if (m_flip == Flip::HORIZONTALLY || m_flip == Flip::BOTH) std::swap(left, right);
    if (m_flip == Flip::VERTICALLY || m_flip == Flip::BOTH) std::swap(bottom, top);
    return {all.x + left, all.y + bottom, all.width - left - right, all.height - bottom - top};
}

void UIBasicSprite::FillGeometry(Geometry& geometry) {
    const Sprite* sprite = DrawnSprite();
    if (!sprite || !sprite->texture || Width() == 0 || Height() == 0) return;
    bool bordered =
        sprite->left > 0.0f || sprite->right > 0.0f || sprite->top > 0.0f || sprite->bottom > 0.0f;
    switch (m_type) {
        case Type::SIMPLE: FillSimple(geometry, *sprite); break;
        case Type::SLICED:
        case Type::ADVANCED:
            if (bordered) {
                FillSliced(geometry, *sprite, m_type == Type::ADVANCED);
            } else {
                FillSimple(geometry, *sprite);
            }
            break;
        case Type::TILED: FillTiles(geometry, *sprite, LocalRect(), Flipped(sprite->uv), sprite->size); break;
        case Type::FILLED: FillPart(geometry, *sprite); break;
    }
}

Rect UIBasicSprite::Flipped(Rect uv) const {
    if (m_flip == Flip::HORIZONTALLY || m_flip == Flip::BOTH) uv.x += uv.width, uv.width = -uv.width;
    if (m_flip == Flip::VERTICALLY || m_flip == Flip::BOTH) uv.y += uv.height, uv.height = -uv.height;
    return uv;
}

void UIBasicSprite::FillSimple(Geometry& geometry, const Sprite& sprite) const {
    Rect place = DrawnRect(sprite, false), uv = Flipped(sprite.uv);
    Vertex corners[4];
    for (int i = 0; i < 4; ++i) {  // left-bottom, left-top, right-top, right-bottom
        bool right = i >= 2, top = i == 1 || i == 2;
        float fx = m_corners[2 * i], fy = m_corners[2 * i + 1];
        corners[i].position = {(place.x + (right ? place.width : 0.0f)) * fx,
                               (place.y + (top ? place.height : 0.0f)) * fy, 0.0f};
        float kx = vertexWithUV ? std::clamp(fx, 0.0f, 1.0f) : 1.0f;
        float ky = vertexWithUV ? std::clamp(fy, 0.0f, 1.0f) : 1.0f;
        corners[i].uv = {uv.x + uv.width * 0.5f * (1.0f + (right ? kx : -kx)),
                         uv.y + uv.height * 0.5f * (1.0f + (top ? ky : -ky))};
        corners[i].color = GradientAt(top ? 1.0f : 0.0f);
    }
    geometry.AddQuad(corners[0], corners[1], corners[2], corners[3]);
}

void UIBasicSprite::FillSliced(Geometry& geometry, const Sprite& sprite, bool advanced) const {
    Rect place = DrawnRect(sprite, true);
    // Borders count from the untrimmed edge, the drawn part begins further in.
    float emptyRight = sprite.size.x - sprite.drawn.x - sprite.drawn.width;
    float emptyTop = sprite.size.y - sprite.drawn.y - sprite.drawn.height;
    float left = std::max(sprite.left - sprite.drawn.x, 0.0f),
          right = std::max(sprite.right - emptyRight, 0.0f);
    float bottom = std::max(sprite.bottom - sprite.drawn.y, 0.0f),
          top = std::max(sprite.top - emptyTop, 0.0f);
    float perX = sprite.drawn.width > 0.0f ? sprite.uv.width / sprite.drawn.width : 0.0f;
    float perY = sprite.drawn.height > 0.0f ? sprite.uv.height / sprite.drawn.height : 0.0f;
    float u[4] = {sprite.uv.x, sprite.uv.x + left * perX, sprite.uv.x + sprite.uv.width - right * perX,
                  sprite.uv.x + sprite.uv.width};
    float v[4] = {sprite.uv.y, sprite.uv.y + bottom * perY, sprite.uv.y + sprite.uv.height - top * perY,
                  sprite.uv.y + sprite.uv.height};
    if (m_flip == Flip::HORIZONTALLY || m_flip == Flip::BOTH) {
        std::swap(left, right);
        std::swap(u[0], u[3]), std::swap(u[1], u[2]);
    }
    if (m_flip == Flip::VERTICALLY || m_flip == Flip::BOTH) {
        std::swap(bottom, top);
        std::swap(v[0], v[3]), std::swap(v[1], v[2]);
    }
    float x[4] = {place.x, place.x + left, place.x + place.width - right, place.x + place.width};
    float y[4] = {place.y, place.y + bottom, place.y + place.height - top, place.y + place.height};
    auto point = [&](int i, int j) {
        int corner = i < 2 ? (j < 2 ? 0 : 1) : (j < 2 ? 3 : 2);
        float fx = advanced ? 1.0f : m_corners[2 * corner], fy = advanced ? 1.0f : m_corners[2 * corner + 1];
        return Vertex{{x[i] * fx, y[j] * fy, 0.0f}, {u[i], v[j]}, GradientAt(j < 2 ? 0.0f : 1.0f)};
    };
    auto typeOf = [&](int cx, int cy) {
        if (cx == 1 && cy == 1) return centerType;
        if (!advanced) return AdvancedType::SLICED;
        if (cx == 0) return leftType;
        if (cx == 2) return rightType;
        return cy == 0 ? bottomType : topType;
    };
    for (int cx = 0; cx < 3; ++cx) {
        for (int cy = 0; cy < 3; ++cy) {
            AdvancedType type = typeOf(cx, cy);
            if (type == AdvancedType::INVISIBLE) continue;
            if (advanced && type == AdvancedType::TILED) {
                FillTiles(geometry, sprite, {x[cx], y[cy], x[cx + 1] - x[cx], y[cy + 1] - y[cy]},
                          {u[cx], v[cy], u[cx + 1] - u[cx], v[cy + 1] - v[cy]},
                          {std::abs(u[cx + 1] - u[cx]) / perX, std::abs(v[cy + 1] - v[cy]) / perY});
                continue;
            }
            geometry.AddQuad(point(cx, cy), point(cx, cy + 1), point(cx + 1, cy + 1), point(cx + 1, cy));
        }
    }
}

// Whole tiles from the lower left corner, cut at the far edges.
void UIBasicSprite::FillTiles(Geometry& geometry, const Sprite& sprite, Rect place, Rect uv,
                              Vec2 tile) const {
    constexpr int MOST = 20'000;  // a tile of nothing must not fill the memory
    if (tile.x < 0.01f || tile.y < 0.01f || place.width / tile.x * (place.height / tile.y) > MOST) return;
    Rect drawn{0.0f, 0.0f, tile.x, tile.y};
    if (m_type == Type::TILED) {  // empty edges belong to the tile
        drawn = sprite.drawn;
        if (uv.width < 0.0f) drawn.x = tile.x - drawn.x - drawn.width;
        if (uv.height < 0.0f) drawn.y = tile.y - drawn.y - drawn.height;
    }
    for (float y = 0.0f; y < place.height; y += tile.y) {
        for (float x = 0.0f; x < place.width; x += tile.x) {
            float w = std::min(drawn.width, place.width - x - drawn.x);
            float h = std::min(drawn.height, place.height - y - drawn.y);
            if (w <= 0.0f || h <= 0.0f) continue;
            Rect part{uv.x, uv.y, uv.width * w / drawn.width, uv.height * h / drawn.height};
            Rect at{place.x + x + drawn.x, place.y + y + drawn.y, w, h};
            Rgba low = GradientAt((at.y - place.y) / place.height);
            Rgba high = GradientAt((at.y + h - place.y) / place.height);
            geometry.AddQuad({{at.x, at.y, 0}, {part.x, part.y}, low},
                             {{at.x, at.y + h, 0}, {part.x, part.y + part.height}, high},
                             {{at.x + w, at.y + h, 0}, {part.x + part.width, part.y + part.height}, high},
                             {{at.x + w, at.y, 0}, {part.x + part.width, part.y}, low});
        }
    }
}

void UIBasicSprite::FillPart(Geometry& geometry, const Sprite& sprite) const {
    if (m_fillAmount <= 0.0f) return;
    Rect place = DrawnRect(sprite, false);
    // The shown area as a polygon in parts of the drawn rectangle.
    std::vector<Vec2> shape;
    float amount = m_fillAmount;
    auto straight = [&](float from, float to, bool horizontal) {
        shape = horizontal ? std::vector<Vec2>{{from, 0}, {from, 1}, {to, 1}, {to, 0}}
                           : std::vector<Vec2>{{0, from}, {0, to}, {1, to}, {1, from}};
    };
    if (m_fillDirection == FillDirection::HORIZONTAL || m_fillDirection == FillDirection::VERTICAL) {
        straight(m_invert ? 1.0f - amount : 0.0f, m_invert ? 1.0f : amount,
                 m_fillDirection == FillDirection::HORIZONTAL);
    } else {
        struct Turn {
            Vec2 center;
            float from, sweep;  // degrees, clockwise from the top
        };
        constexpr Turn TURNS[] = {
            {{0.0f, 0.0f}, 0.0f, 90.0f}, {{0.5f, 0.0f}, -90.0f, 180.0f}, {{0.5f, 0.5f}, 0.0f, 360.0f}};
        const Turn& turn = TURNS[static_cast<int>(m_fillDirection) - 2];
        float from = m_invert ? turn.from + turn.sweep * (1.0f - amount) : turn.from;
        float to = from + turn.sweep * amount;
        // Corners of the rectangle lie at the diagonals whatever its shape, so that the hand turns evenly in
        // a square.
        auto edge = [&](float degrees) {
            Vec2 ray{SinDegrees(degrees), CosDegrees(degrees)};
            float x = ray.x > 1e-6f    ? (1.0f - turn.center.x) / ray.x
                      : ray.x < -1e-6f ? -turn.center.x / ray.x
                                       : 1e9f;
            float y = ray.y > 1e-6f    ? (1.0f - turn.center.y) / ray.y
                      : ray.y < -1e-6f ? -turn.center.y / ray.y
                                       : 1e9f;
            float length = std::min(x, y);
            return turn.center + ray * (length < 1e8f ? length : 0.0f);
        };
        shape.push_back(turn.center);
        shape.push_back(edge(from));
        std::vector<std::pair<float, Vec2>> corners;
        for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}}) {
            Vec2 ray = corner - turn.center;
            if (ray == Vec2()) continue;
            float degrees = static_cast<float>(Atan2(ray.x, ray.y)) * 180.0f / PI;
            while (degrees <= from + 1e-3f) degrees += 360.0f;
            if (degrees < to - 1e-3f) corners.emplace_back(degrees, corner);
        }
        std::stable_sort(corners.begin(), corners.end(),
                         [](const auto& a, const auto& b) { return a.first < b.first; });
        for (const auto& corner : corners) shape.push_back(corner.second);
        shape.push_back(edge(to));
    }
    bool flipX = m_flip == Flip::HORIZONTALLY || m_flip == Flip::BOTH;
    bool flipY = m_flip == Flip::VERTICALLY || m_flip == Flip::BOTH;
    std::vector<Vertex> points;
    for (Vec2 part : shape) {
        Vec2 picture{flipX ? 1.0f - part.x : part.x, flipY ? 1.0f - part.y : part.y};
        points.push_back(
            {{place.x + part.x * place.width, place.y + part.y * place.height, 0},
             {sprite.uv.x + picture.x * sprite.uv.width, sprite.uv.y + picture.y * sprite.uv.height},
             GradientAt(part.y)});
    }
    for (std::size_t i = 1; i + 1 < points.size(); i += 2) {
        if (i + 2 < points.size()) {
            geometry.AddQuad(points[0], points[i], points[i + 1], points[i + 2]);
        } else {
            geometry.AddTriangle(points[0], points[i], points[i + 1]);
        }
    }
}

void UIBasicSprite::Members(MemberTable& table) const {
    Widget::Members(table);
    table.Property("type", &UIBasicSprite::GetType, &UIBasicSprite::SetType);
    table.Property("flip", &UIBasicSprite::GetFlip, &UIBasicSprite::SetFlip);
    table.Property("fillDirection", &UIBasicSprite::GetFillDirection, &UIBasicSprite::SetFillDirection);
    table.Property("fillAmount", &UIBasicSprite::FillAmount, &UIBasicSprite::SetFillAmount);
    table.Property("invert", &UIBasicSprite::IsInverted, &UIBasicSprite::SetInvert);
    table.Property("applyGradient", &UIBasicSprite::HasGradient, &UIBasicSprite::SetGradient);
    table.Field("gradientTop", &UIBasicSprite::m_gradientTop, &UIBasicSprite::MarkChanged);
    table.Field("gradientBottom", &UIBasicSprite::m_gradientBottom, &UIBasicSprite::MarkChanged);
    table.Field("vertexWithUV", &UIBasicSprite::vertexWithUV, &UIBasicSprite::MarkChanged);
    table.Field("centerType", &UIBasicSprite::centerType, &UIBasicSprite::MarkChanged);
    table.Field("leftType", &UIBasicSprite::leftType, &UIBasicSprite::MarkChanged);
    table.Field("rightType", &UIBasicSprite::rightType, &UIBasicSprite::MarkChanged);
    table.Field("bottomType", &UIBasicSprite::bottomType, &UIBasicSprite::MarkChanged);
    table.Field("topType", &UIBasicSprite::topType, &UIBasicSprite::MarkChanged);
#define CORNER(name) table.Property(#name, &UIBasicSprite::name, &UIBasicSprite::Set_##name);
    CORNER(vertexAdjust_lb_x)
    CORNER(vertexAdjust_lb_y)
    CORNER(vertexAdjust_lt_x)
    CORNER(vertexAdjust_lt_y)
    CORNER(vertexAdjust_rt_x)
    CORNER(vertexAdjust_rt_y)
    CORNER(vertexAdjust_rb_x)
    CORNER(vertexAdjust_rb_y)
#undef CORNER
    table.Field("material", &UIBasicSprite::m_material, &UIBasicSprite::MarkListed);
}

void SpriteWidget::SetAtlas(std::shared_ptr<const Atlas> atlas) {
    if (Changes(m_atlas, std::move(atlas))) Look();
}

void SpriteWidget::SetSpriteName(std::string name) {
    if (name == m_name && m_sprite) return;
    m_name = std::move(name);
    Look();
}

void SpriteWidget::Look() {
    m_sprite = m_atlas && !m_name.empty() ? Sprite::FromAtlas(m_atlas, m_name) : nullptr;
    MarkChanged();
    MarkListed();
}

void SpriteWidget::MakePixelPerfect() {
    transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    if (!m_sprite || GetType() == Type::TILED) return;
    bool bordered = m_sprite->left > 0 || m_sprite->right > 0 || m_sprite->top > 0 || m_sprite->bottom > 0;
    if (bordered && (GetType() == Type::SLICED || GetType() == Type::ADVANCED)) return;
    SetSize(RoundToInt(m_sprite->size.x), RoundToInt(m_sprite->size.y));
}

std::shared_ptr<const Material> SpriteWidget::DrawnMaterial() const {
    std::shared_ptr<const Material> own = UIBasicSprite::DrawnMaterial();
    return own || !m_atlas ? own : AtlasMaterial(*m_atlas);
}

void SpriteWidget::Members(MemberTable& table) const {
    UIBasicSprite::Members(table);
    table.Property("atlas", &SpriteWidget::GetAtlas, &SpriteWidget::SetAtlas);
    table.Property("spriteName", &SpriteWidget::SpriteName, &SpriteWidget::SetSpriteName);
}

void TextureWidget::SetTexture(std::shared_ptr<const Texture> texture) {
    m_texture = std::move(texture);
    Describe();
}

void TextureWidget::SetUvRect(Rect uv) {
    if (Changes(m_uv, uv)) Describe();
}

void TextureWidget::Describe() {
    m_sprite = {};
    MarkChanged();
    MarkListed();
    if (!m_texture) return;
    m_sprite.texture = m_texture;
    m_sprite.size = m_texture->Size();
    m_sprite.drawn = {0.0f, 0.0f, m_sprite.size.x, m_sprite.size.y};
    m_sprite.uv = m_uv;
}

void TextureWidget::MakePixelPerfect() {
    transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    if (m_texture) SetSize(RoundToInt(m_texture->Size().x), RoundToInt(m_texture->Size().y));
}

void TextureWidget::Members(MemberTable& table) const {
    UIBasicSprite::Members(table);
    table.Property("texture", &TextureWidget::GetTexture, &TextureWidget::SetTexture);
    table.Field("uvRect", &TextureWidget::m_uv, &TextureWidget::Describe);
}

}  // namespace engine

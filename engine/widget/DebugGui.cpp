/*
 * Runs Dear ImGui in the TOUCH phase of development builds and shows its output through the
 * engine's own renderer. Draw() hands over screen size, time, touches and typed text, calls onDraw
 * inside one window that fills the screen, and turns the resulting draw lists into the triangles
 * of a Layer with its own camera. ImGui's context, the font texture and the scene objects are made
 * when first needed. The widget methods pass straight on to ImGui, so they belong inside onDraw,
 * while a frame is open.
 */
#include "engine/widget/DebugGui.h"

#include <imgui.h>

#include <algorithm>

#include "Build.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/kernel/Scene.h"
#include "engine/text/Font.h"

namespace engine {
namespace {

constexpr int LAYER = 30;
constexpr float CAMERA_DEPTH = 3e9f;
constexpr const char* FONT = "/usr/share/fonts/opentype/mplus/Mplus1-Medium.otf";

struct Corner {
    Vec2 position, uv;
    Vec4 color;
};

// What is left of a triangle inside a rectangle.
std::vector<Corner> Cut(std::vector<Corner> shape, const ImVec4& clip) {
    // Each side cuts what the one before it left. inside() is the distance from that side,
    // negative beyond it. A triangle may come out with up to seven corners, or with none.
    for (int side = 0; side < 4; ++side) {
        auto inside = [&](const Corner& c) {
            return side == 0   ? c.position.x - clip.x
                   : side == 1 ? clip.z - c.position.x
                   : side == 2 ? c.position.y - clip.y
                               : clip.w - c.position.y;
        };
        std::vector<Corner> left;
        for (std::size_t i = 0; i < shape.size(); ++i) {
            const Corner &a = shape[i], &b = shape[(i + 1) % shape.size()];
            float da = inside(a), db = inside(b);
            if (da >= 0.0f) left.push_back(a);
            // Both ends on the same side: the edge doesn't cross. Past this line da and db differ,
            // so the division can't be by zero.
            if ((da < 0.0f) == (db < 0.0f)) continue;
            // With da = 3 and db = -1 the crossing lies three quarters of the way from a to b.
            float t = da / (da - db);
            left.push_back({Lerp(a.position, b.position, t),
                            Lerp(a.uv, b.uv, t),
                            {Lerp(a.color.x, b.color.x, t), Lerp(a.color.y, b.color.y, t),
                             Lerp(a.color.z, b.color.z, t), Lerp(a.color.w, b.color.w, t)}});
        }
        shape = std::move(left);
    }
    return shape;
}

}  // namespace

// Shows the last description; one unit is one screen pixel.
class DebugGui::Layer : public Renderer {
public:
    Geometry geometry;
    std::shared_ptr<const Texture> texture;

protected:
    void Fill(DrawItem& item) override { item.Add(geometry, transform(), texture); }
};

struct DebugGui::State {
    ImGuiContext* context = nullptr;
    std::shared_ptr<Texture> font;
};

DebugGui::DebugGui() : m_state(std::make_unique<State>()) {}

DebugGui::~DebugGui() {
    if (m_state->context) ImGui::DestroyContext(m_state->context);
}

void DebugGui::OnInit() {
    if constexpr (DEVELOPMENT) Phone::Current().On(Phase::TOUCH) += Bind(this, &DebugGui::Draw);
}

void DebugGui::Draw() {
    if (!onDraw) {
        // Hidden, not destroyed; it is switched on again as soon as there is something to draw.
        if (m_layer) m_layer->gameObject().SetActive(false);
        return;
    }
    const Screen& screen = Phone::Current().GetScreen();
    auto width = static_cast<float>(screen.width), height = static_cast<float>(screen.height);
    if (!m_state->context) {
        m_state->context = ImGui::CreateContext();
        ImGui::SetCurrentContext(m_state->context);
        ImGuiIO& io = ImGui::GetIO();
        // Keeps ImGui from writing its window settings to a file.
        io.IniFilename = nullptr;
        // A fiftieth of the screen's height, so 1920 pixels give letters of 38.4, but at least 12.
        io.Fonts->AddFontFromFileTTF(FONT, std::max(height / 50.0f, 12.0f), nullptr,
                                     io.Fonts->GetGlyphRangesJapanese());
        if (io.Fonts->Fonts.empty()) io.Fonts->AddFontDefault();
        unsigned char* pixels = nullptr;
        int fontWidth = 0, fontHeight = 0;
        // Builds the atlas from the fonts added so far, so they have to be in before. The pixels
        // stay ImGui's, which is why they are copied.
        io.Fonts->GetTexDataAsAlpha8(&pixels, &fontWidth, &fontHeight);
        m_state->font = Texture::CreateAlpha(fontWidth, fontHeight);
        std::copy(pixels, pixels + fontWidth * fontHeight, m_state->font->EditPixels());
        // The drawing below doesn't look at this id: every command is shown with the font texture.
        io.Fonts->SetTexID(this);
    }
    ImGui::SetCurrentContext(m_state->context);
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {width, height};
    io.DeltaTime = Time::STEP;
    // Touches count from below and ImGui from above: at a height of 1000, a touch at 900 becomes
    // 100. Input has to be handed over before NewFrame(), which evaluates it.
    io.MousePos = {Touches::Position().x, height - Touches::Position().y};
    io.MouseDown[0] = Touches::IsHeld();
    io.AddInputCharactersUTF8(TypedText().committed.c_str());
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0.0f, 0.0f});
    ImGui::SetNextWindowSize({width, height});
    ImGui::Begin("##debug", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove);
    onDraw();
    ImGui::End();
    ImGui::Render();

    if (!m_layer) {
        GameObject* object = GameObject::Create("DebugGui");
        Scenes::MakePersistent(*object);
        object->SetLayer(LAYER);
        Camera* camera = object->AddComponent<Camera>();
        camera->SetDepth(CAMERA_DEPTH);
        camera->SetLayers(1u << LAYER);
        GameObject* picture = GameObject::Create("Picture", object);
        picture->SetLayer(LAYER);
        m_layer = picture->AddComponent<Layer>();
        static_cast<Layer*>(m_layer.get())->texture = m_state->font;
        // The picture is a child of the camera's object, so both move together and the view stays
        // the same.
        object->transform().SetLocalPosition({0.0f, 50000.0f, 0.0f});
    }
    auto* layer = static_cast<Layer*>(m_layer.get());
    layer->gameObject().SetActive(true);
    // The vertices below lie around the middle, from minus to plus half the height, and the camera
    // has to span just that. Set each time, as the screen's size may change.
    layer->gameObject().Parent()->GetComponent<Camera>()->SetOrthographic(height * 0.5f);
    std::vector<Vertex>& vertices = layer->geometry.Edit();
    vertices.clear();
    const ImDrawData* data = ImGui::GetDrawData();
    for (int n = 0; n < data->CmdListsCount; ++n) {
        const ImDrawList* list = data->CmdLists[n];
        for (const ImDrawCmd& command : list->CmdBuffer) {
            for (unsigned i = 0; i + 2 < command.ElemCount; i += 3) {
                std::vector<Corner> shape;
                for (unsigned k = 0; k < 3; ++k) {
                    // IdxOffset says where the command's indices begin in the list, and VtxOffset
                    // is added to each index to find its vertex.
                    const ImDrawVert& v = list->VtxBuffer[static_cast<int>(
                        list->IdxBuffer[static_cast<int>(command.IdxOffset + i + k)] + command.VtxOffset)];
                    ImVec4 color = ImGui::ColorConvertU32ToFloat4(v.col);
                    // Their pictures count from above, ours from below, in the same row order.
                    shape.push_back(
                        {{v.pos.x, v.pos.y}, {v.uv.x, v.uv.y}, {color.x, color.y, color.z, color.w}});
                }
                // Commands have different clip rectangles but end up in one geometry, so the
                // clipping is done on the triangles themselves.
                shape = Cut(std::move(shape), command.ClipRect);
                // A fan around corner 0: five corners give 0 1 2, 0 2 3 and 0 3 4. Fewer than
                // three give nothing.
                for (std::size_t k = 1; k + 1 < shape.size(); ++k) {
                    auto vertex = [&](const Corner& c) {
                        // Moves the origin to the middle and turns y upwards: on a screen of 600
                        // by 1000, the upper left corner becomes -300, 500.
                        return Vertex{{c.position.x - width * 0.5f, height * 0.5f - c.position.y, 0.0f},
                                      c.uv,
                                      Rgba(Color{c.color.x, c.color.y, c.color.z, c.color.w})};
                    };
                    layer->geometry.AddTriangle(vertex(shape[0]), vertex(shape[k]), vertex(shape[k + 1]));
                }
            }
        }
    }
    layer->MarkChanged();
}

void DebugGui::Space(float height) { ImGui::Dummy({0.0f, height}); }
bool DebugGui::Button(std::string_view text, Vec2 size) {
    // ImGui wants text that ends in a zero, which a string_view doesn't promise, hence the copy.
    // The label is also the widget's id, so equal labels in one window need a different ending
    // after "##".
    return ImGui::Button(std::string(text).c_str(), {size.x, size.y});
}
void DebugGui::SameLine() { ImGui::SameLine(); }
// Takes the end as well, so no copy is needed.
void DebugGui::Text(std::string_view text) { ImGui::TextUnformatted(text.data(), text.data() + text.size()); }
void DebugGui::ScrolledText(std::string_view text, Vec2 size) {
    ImGui::BeginChild("##text", {size.x, size.y}, true);
    // 0 wraps at the right edge of the child window.
    ImGui::PushTextWrapPos(0.0f);
    Text(text);
    ImGui::PopTextWrapPos();
    // Needed whatever BeginChild() returned.
    ImGui::EndChild();
}
bool DebugGui::Checkbox(std::string_view text, bool& value) {
    return ImGui::Checkbox(std::string(text).c_str(), &value);
}
bool DebugGui::Slider(std::string_view text, float& value, float min, float max) {
    return ImGui::SliderFloat(std::string(text).c_str(), &value, min, max);
}
bool DebugGui::TextLine(std::string_view label, std::string& value) {
    char buffer[512];
    // Room for 511 bytes and the closing zero, which copy() doesn't write. A longer value is shown
    // cut, and is replaced only once the player edits it.
    value.copy(buffer, sizeof buffer - 1);
    buffer[std::min(value.size(), sizeof buffer - 1)] = 0;
    bool changed = ImGui::InputText(std::string(label).c_str(), buffer, sizeof buffer);
    if (changed) value = buffer;
    return changed;
}

}  // namespace engine

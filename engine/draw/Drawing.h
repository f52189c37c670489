// Makes the phone's draw lists.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/draw/DrawList.h"
#include "engine/kernel/Phone.h"

namespace engine {

class Camera;
class GameObject;
class Material;
class PassMaker;
class Renderer;
class SortingGroup;
class SpriteMask;
class ViewRoot;

// A picture of the whole screen as the next frame shows it. Routines can wait for it.
struct Screenshot {
    Image image;  // stays empty on a phone without a screen
    bool over = false;
    bool IsOver() const { return over; }
};

class Drawing : public Singleton<Drawing> {
public:
    Drawing();
    ~Drawing();

    // What cameras would draw now: those with a target of their own, or those that draw on the screen.
    enum class Part { TARGETS, SCREEN };
    const DrawList& MakeList(Part part = Part::SCREEN);

    // Behind everything, for cameras that clear with the sky; goes with the scene that is active now. Null:
    // the camera's background.
    void SetSky(std::shared_ptr<Material> sky);
    std::shared_ptr<Material> Sky() const { return m_skyOwner ? m_sky : nullptr; }

    std::shared_ptr<Screenshot> TakeScreenshot();
    // Copies what cameras drew into the target to its pixels in memory. False on a phone without a screen;
    // the pixels are clear then.
    bool ReadBack(Texture& target);

    // For the display that shows this phone.
    struct Reader {
        virtual ~Reader() = default;
        virtual std::vector<uint8_t> ReadTarget(const Texture& target) = 0;
        virtual void DrawTargets(const DrawList& list) = 0;  // told in every step, also when no frame is due
    };
    void SetReader(Reader* reader) { m_reader = reader; }
    // Makes a texture ready before anything shows it, so that no frame is late because of it. Does nothing on
    // a phone without a screen.
    void Prefetch(const std::shared_ptr<const Texture>& texture) {
        if (m_reader) m_prefetched.Add(texture);
    }
    std::shared_ptr<const Texture> TakePrefetched() { return m_prefetched.Take(); }
    std::vector<std::shared_ptr<Screenshot>> TakeScreenshotRequests();

    // For the components of this folder.
    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void Add(Camera& camera);
    void Remove(Camera& camera);
    void Add(SortingGroup& group);
    void Remove(SortingGroup& group);
    void Add(ViewRoot& root);
    void Remove(ViewRoot& root);
    const std::vector<Camera*>& Cameras();  // by depth
    const Camera* ViewerOf(const Renderer& renderer) const;

    void OnInit();

private:
    struct State;
    void Refresh(Part part);
    void AddSky(Camera& camera, PassMaker& maker);
    void RunImageHooks(Camera& camera, DrawPass& pass);
    void OnStep();

    std::unique_ptr<State> m_state;
    std::shared_ptr<Material> m_sky;
    Ref<Scene> m_skyOwner;
    Reader* m_reader = nullptr;
    PrefetchQueue m_prefetched;
};

}  // namespace engine

/*
 * Turns the cameras and renderers of a phone into lists that a display can draw. MakeList() first
 * has Refresh() bring the renderers up to date and choose the cameras, those with a target or
 * those of the screen. Then, camera by camera, Collect() gathers what it sees into lists by
 * sorting group, Flatten() makes one order of them, and a PassMaker writes the batches. Stamps on
 * the pieces tell which of them changed since they were last looked at. OnStep() has the targets
 * drawn in the draw phase, while a display asks for the screen's list itself.
 */
#include "engine/draw/Drawing.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/draw/PassMaker.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"

namespace engine {
namespace {

// Vertices are kept relative to a point near the camera, so that far from the origin nothing trembles.
constexpr float ORIGIN_GRID = 256.0f;

// A few objects that are looked up from far more others.
class ObjectSet {
public:
    void Clear() {
        m_bits = 0;
        m_objects.clear();
    }
    // The position in order of adding is what Find() returns, and GroupOf() makes the group's
    // number of it. So groups have to be added in the order of their list.
    void Add(const GameObject& object) {
        m_objects.push_back(&object);
        m_bits |= BitOf(object);
    }
    bool IsEmpty() const { return m_objects.empty(); }
    int Find(const GameObject& object) const {  // -1: not there
        // A missing bit proves that the object isn't there, without a search. A set one may stem
        // from another object with the same bit, so the list decides.
        if (!(m_bits & BitOf(object))) return -1;
        const auto found = std::find(m_objects.begin(), m_objects.end(), &object);
        return found == m_objects.end() ? -1 : static_cast<int>(found - m_objects.begin());
    }

private:
    static uint64_t BitOf(const GameObject& object) {
        const auto number = reinterpret_cast<uintptr_t>(&object);
        // Neighbours in memory should get different bits, so the lowest five, which differ little,
        // are dropped. Address 0x1040 gives 130 ^ 2 = 128, bit 0; 0x1060 gives 131 ^ 2 = 129, bit
        // 1.
        return uint64_t{1} << ((number >> 5 ^ number >> 11) & 63);
    }
    uint64_t m_bits = 0;
    std::vector<const GameObject*> m_objects;
};

template <class T>
void Erase(std::vector<T*>& list, T& object) {
    list.erase(std::remove(list.begin(), list.end(), &object), list.end());
}

// One thing to sort: a renderer, or a group with all that is in it.
struct Entry {
    int layer;
    bool panel;
    Order order;
    Order minor;  // panel depth, or queue
    float distance;
    uint64_t age;
    // Null for a group, whose number then stands in `group`.
    Renderer* renderer;
    int group;
};

// Smaller layer and order first, then panels, then the smaller minor order; the farther of two
// other things comes first, and age settles the rest. Panels stand in front of the others within a
// layer and order because JoinPanelsAndOthers() expects two unbroken rows, and because distance
// counts for one kind only, which would contradict itself in a mixed row.
bool ComesBefore(const Entry& a, const Entry& b) {
    if (a.layer != b.layer) return a.layer < b.layer;
    if (a.order != b.order) return a.order < b.order;
    if (a.panel != b.panel) return a.panel;
    if (a.minor != b.minor) return a.minor < b.minor;
    if (!a.panel && a.distance != b.distance) return a.distance > b.distance;
    return a.age < b.age;
}

// Panels know no distance among themselves, other things no panel depth. Where both have the same order, the
// two rows are joined: the farther of the two heads comes first.
void JoinPanelsAndOthers(std::vector<Entry>& entries, std::vector<Entry>& room) {
    // Each round takes a stretch with the same layer and order: panels from `from` to `middle`,
    // the others up to `to`. Neither row changes its own order. Panels at distances 5, 2 and
    // others at 8, 3 become other 8, panel 5, other 3, panel 2.
    for (size_t from = 0; from < entries.size();) {
        size_t middle = from;
        auto same = [&](size_t i) {
            return i < entries.size() && entries[i].layer == entries[from].layer &&
                   entries[i].order == entries[from].order;
        };
        while (same(middle) && entries[middle].panel) ++middle;
        size_t to = middle;
        while (same(to)) ++to;
        if (middle > from && to > middle) {
            room.assign(entries.begin() + static_cast<ptrdiff_t>(from),
                        entries.begin() + static_cast<ptrdiff_t>(to));
            size_t panel = 0, other = middle - from;
            for (size_t i = from; i < to; ++i) {
                // When the others have run out the panels follow; when the panels have, this stays
                // false and the others follow.
                bool takePanel = other == room.size();
                if (!takePanel && panel < middle - from) {
                    const Entry &a = room[panel], &b = room[other];
                    takePanel = a.distance != b.distance ? a.distance > b.distance : a.age < b.age;
                }
                entries[i] = room[takePanel ? panel++ : other++];
            }
        }
        from = to;
    }
}

}  // namespace

// A camera of the picture at hand, and where it belongs.
struct Viewer {
    Camera* camera = nullptr;
    Whereabouts place;
};

struct Drawing::State : GroupTree {
    std::vector<Renderer*> renderers;
    std::vector<Camera*> cameras;
    std::vector<ViewRoot*> roots;
    std::vector<std::shared_ptr<Screenshot>> screenshots;
    // Stamps start at 1, so 0 means that none was given yet. Ages work the same way.
    uint64_t stamp = 0, age = 0;
    // Counts up when anything may have another group, UI root or scene around it.
    uint32_t surroundings = 0;
    uint64_t treeVersion = 0;
    // Set when groups or roots come or go, which the tree's own version need not show.
    bool treeChanged = true;
    // One for each Part, so making the targets' list leaves the screen's as it was.
    MadeList made[2];

    // Of the frame at hand; kept to save their memory.
    ObjectSet groupObjects, rootObjects;
    std::vector<std::vector<Entry>> sorted;  // by group number
    std::vector<Entry> room;
    std::vector<DrawPiece> oldPieces;
    // Those of the last Refresh(), whichever part it was for.
    std::vector<Viewer> viewers;

    int GroupOf(const GameObject* object) const;  // the number of the nearest sorting group; 0: none
    Whereabouts PlaceOf(const GameObject& object) const;
    static bool Shows(const Viewer& viewer, const Renderer& renderer);
    void Collect(const Viewer& viewer);
    void Flatten(int group, std::vector<const Renderer*>& out);
};

int Drawing::State::GroupOf(const GameObject* object) const {
    // Without groups the way up through the parents is spared.
    if (groupObjects.IsEmpty()) return 0;
    for (; object; object = object->Parent())
        if (const int found = groupObjects.Find(*object); found >= 0) return found + 1;
    return 0;
}

// Begins with the object itself, so a root stands below itself. Without one the loop ends at null.
Whereabouts Drawing::State::PlaceOf(const GameObject& object) const {
    const GameObject* root = &object;
    while (root && rootObjects.Find(*root) < 0) root = root->Parent();
    return {root, object.scene()};
}

Drawing::Drawing() : m_state(std::make_unique<State>()) {}
Drawing::~Drawing() = default;

void Drawing::OnInit() { Phone::Current().On(Phase::DRAW) += Bind(this, &Drawing::OnStep); }

void Drawing::Add(Renderer& renderer) {
    // Given once and kept, so a renderer that is removed and added again returns to its old place
    // among equals.
    if (!renderer.m_age) renderer.m_age = ++m_state->age;
    renderer.m_listed = true;
    renderer.m_index = m_state->renderers.size();
    m_state->renderers.push_back(&renderer);
    if (auto* mask = dynamic_cast<SpriteMask*>(&renderer)) m_state->masks.push_back(mask);
}

void Drawing::Remove(Renderer& renderer) {
    renderer.m_listed = false;
    std::vector<Renderer*>& all = m_state->renderers;
    // The last one fills the gap, so nothing has to be searched or moved up: removing number 1 of
    // four puts number 3 there. It also works for the last one itself. The list's order changes,
    // which is why sorting ends with the age.
    all.back()->m_index = renderer.m_index;
    all[renderer.m_index] = all.back();
    all.pop_back();
    if (auto* mask = dynamic_cast<SpriteMask*>(&renderer)) Erase(m_state->masks, *mask);
}

void Drawing::Add(Camera& camera) {
    if (!camera.m_age) camera.m_age = ++m_state->age;
    m_state->cameras.push_back(&camera);
}
void Drawing::Remove(Camera& camera) { Erase(m_state->cameras, camera); }

void Drawing::Add(SortingGroup& group) {
    if (!group.m_age) group.m_age = ++m_state->age;
    m_state->groups.push_back(&group);
    m_state->treeChanged = true;
}
void Drawing::Remove(SortingGroup& group) {
    // Groups are numbered by their place in this list, so the numbers behind the gap are wrong
    // until the next Refresh().
    Erase(m_state->groups, group);
    m_state->treeChanged = true;
}

void Drawing::Add(ViewRoot& root) {
    m_state->roots.push_back(&root);
    m_state->treeChanged = true;
}
void Drawing::Remove(ViewRoot& root) {
    Erase(m_state->roots, root);
    m_state->treeChanged = true;
}

const std::vector<Camera*>& Drawing::Cameras() {
    // Sorted at each request, since SetDepth() tells nobody. What is returned is the living list;
    // who runs foreign code while going through it needs a copy, as OnStep() takes.
    std::sort(m_state->cameras.begin(), m_state->cameras.end(), [](const Camera* a, const Camera* b) {
        return a->m_depth != b->m_depth ? a->m_depth < b->m_depth : a->m_age < b->m_age;
    });
    return m_state->cameras;
}

bool Drawing::State::Shows(const Viewer& viewer, const Renderer& r) {
    // Root and scene are those that Refresh() last noted in the renderer.
    return viewer.camera->Shows(r.gameObject().Layer(), {r.m_root, r.m_scene}, viewer.place);
}

// The first in drawing order if several show it. Null if none of the last refreshed cameras does.
const Camera* Drawing::ViewerOf(const Renderer& renderer) const {
    for (const Viewer& viewer : m_state->viewers)
        if (State::Shows(viewer, renderer)) return viewer.camera;
    return nullptr;
}

// Brings everything up to date that shows in any picture.
void Drawing::Refresh(Part part) {
    State& s = *m_state;
    Lights::instance().Refresh();
    if (s.treeChanged || s.treeVersion != GameObject::TreeVersion()) {
        s.treeChanged = false;
        s.treeVersion = GameObject::TreeVersion();
        // Makes each renderer look up its root, scene and group again. Hidden ones do so when they
        // are next shown, as their own number stays behind until then.
        ++s.surroundings;
        s.groupObjects.Clear(), s.rootObjects.Clear();
        for (const SortingGroup* group : s.groups) s.groupObjects.Add(group->gameObject());
        for (const ViewRoot* root : s.roots) s.rootObjects.Add(root->gameObject());
        // One more than there are groups, because number 0 stands for being in none.
        s.parentGroups.assign(s.groups.size() + 1, 0);
        // The search begins at the parent, or each group would find itself.
        for (size_t i = 0; i < s.groups.size(); ++i)
            s.parentGroups[i + 1] = s.GroupOf(s.groups[i]->gameObject().Parent());
    }

    s.viewers.clear();
    for (Camera* camera : Cameras()) {
        // For the targets' part the cameras without a target are passed over, for the screen's
        // part those with one.
        if ((part == Part::TARGETS) != (camera->Target() != nullptr)) continue;
        if (!camera->gameObject().IsShown()) continue;
        s.viewers.push_back({camera, s.PlaceOf(camera->gameObject())});
    }

    // An index stays usable if Prepare() or Fill() adds a renderer, where an iterator might not.
    for (size_t i = 0; i < s.renderers.size(); ++i) {
        Renderer& r = *s.renderers[i];
        r.m_visible = r.gameObject().IsShown();
        if (!r.m_visible) continue;
        const bool moved = r.m_surroundings != s.surroundings;
        const bool wasPanel = r.m_item.panel;
        if (moved) {
            const Whereabouts place = s.PlaceOf(r.gameObject());
            r.m_root = place.root, r.m_scene = place.scene;
        }
        try {
            r.Prepare();
            if (r.m_changed) {
                r.m_changed = false;
                s.oldPieces.clear();
                // Swapping keeps the memory of both lists for the next time.
                std::swap(r.m_item.pieces, s.oldPieces);
                r.m_item.panel = r.m_item.mask = false;
                r.m_item.clip = nullptr;
                r.Fill(r.m_item);
                // What was there before keeps its vertices.
                size_t next = 0;
                // Old and new pieces are matched by geometry, in order and at most eight ahead, so
                // long lists don't take quadratic time. From old A, B, C and new A, C, the first
                // matches A, and C skips B. A piece that finds nothing leaves `next` alone, so the
                // following ones can still match.
                for (DrawPiece& piece : r.m_item.pieces) {
                    size_t old = next;
                    const size_t end = std::min(s.oldPieces.size(), next + 8);
                    while (old < end && s.oldPieces[old].geometry != piece.geometry) ++old;
                    if (old >= end) continue;
                    const DrawPiece& before = s.oldPieces[old];
                    next = old + 1;
                    // Same geometry with another place or material: the old piece is used up, but
                    // the new one gets no stamp from it and is written afresh.
                    if (before.place != piece.place || before.material != piece.material) continue;
                    piece.drawnTint = before.drawnTint;
                    piece.stamp = before.stamp, piece.geometryStamp = before.geometryStamp;
                    piece.placeVersion = before.placeVersion, piece.materialVersion = before.materialVersion;
                }
                s.oldPieces.clear();
            }
        } catch (const std::exception& failure) {
            // One failing object is left out of this picture, and the others go on.
            LogException(failure.what(), r.gameObject().Name());
            r.m_visible = false;
            continue;
        }
        // Panels stand outside all sorting groups, so turning into one or back changes the group
        // even when nothing moved.
        if (moved || r.m_item.panel != wasPanel) r.m_group = r.m_item.panel ? 0 : s.GroupOf(&r.gameObject());
        // Noted this late on purpose: after a failure above it stays old, and the next frame looks
        // up the group again.
        r.m_surroundings = s.surroundings;
        r.m_solid = false;
        for (DrawPiece& piece : r.m_item.pieces) {
            const Geometry& geometry = *piece.geometry;
            // Geometry can be shared. The first renderer to meet it gives it the number, and the
            // others then see that it differs from the one they noted.
            if (geometry.m_stamp == 0) geometry.m_stamp = ++s.stamp;
            const uint32_t place = piece.place ? piece.place->Version() : 0;
            const uint32_t material = piece.material ? piece.material->Version() : 0;
            if (piece.material && piece.material->GetLook().opaque && !r.m_item.panel) r.m_solid = true;
            // Nothing that shows has changed, so the piece keeps its stamp. A stamp of 0 is a new
            // piece and gets its first one below.
            if (piece.stamp && geometry.m_stamp == piece.geometryStamp && place == piece.placeVersion &&
                material == piece.materialVersion && piece.tint == piece.drawnTint)
                continue;
            piece.geometryStamp = geometry.m_stamp;
            piece.placeVersion = place, piece.materialVersion = material;
            piece.drawnTint = piece.tint;
            piece.stamp = ++s.stamp;
        }
    }
}

// Sorts what a camera sees into the lists of the groups that it belongs to.
void Drawing::State::Collect(const Viewer& viewer) {
    const Vec3 forward = viewer.camera->GetEye().forward;
    const Vec3 from = viewer.camera->transform().Position();

    // Grows but doesn't shrink, so the inner lists keep their memory. All are cleared, also those
    // beyond the present groups.
    sorted.resize(std::max(sorted.size(), groups.size() + 1));
    for (std::vector<Entry>& list : sorted) list.clear();
    for (Renderer* r : renderers) {
        // Masks aren't sorted with the rest. The test for pieces also guards the front() further
        // down.
        if (!r->m_visible || r->m_item.mask || r->m_item.pieces.empty()) continue;
        if (!Shows(viewer, *r)) continue;
        const bool panel = r->m_item.panel;
        const std::shared_ptr<const Material>& material = r->m_item.pieces.front().material;
        const Order minor = panel ? r->m_item.panelDepth : material ? material->Queue() : PlainLook().queue;
        // Measured along the view, not straight to the camera: seen along z from the origin, (0,
        // 0, 5) and (3, 0, 5) are both 5 away, and age decides between them.
        const float distance = Dot(r->transform().WorldMatrix().Translation() - from, forward);
        sorted[static_cast<size_t>(r->m_group)].push_back(
            {r->m_sortingLayer, panel, r->m_sortingOrder, minor, distance, r->m_age, r, 0});
    }
    // Groups that hold something, the inner ones first, are entries of the lists around them.
    std::vector<bool> placed(groups.size() + 1, false);
    // Enters a group into the list around it and climbs on to the outermost. If group 2 lies in
    // group 1 and only 2 holds a renderer, 2 goes into the list of 1 and 1 into list 0; without
    // the climb nothing would lead to 2. The marks keep a group from being entered twice.
    auto place = [&](int number) {
        while (number != 0 && !placed[static_cast<size_t>(number)]) {
            placed[static_cast<size_t>(number)] = true;
            const SortingGroup& group = *groups[static_cast<size_t>(number - 1)];
            const int parent = parentGroups[static_cast<size_t>(number)];
            const float distance = Dot(group.transform().WorldMatrix().Translation() - from, forward);
            sorted[static_cast<size_t>(parent)].push_back({group.m_sortingLayer, false, group.m_sortingOrder,
                                                           PlainLook().queue, distance, group.m_age, nullptr,
                                                           number});
            number = parent;
        }
    };
    for (size_t i = 1; i <= groups.size(); ++i)
        if (!sorted[i].empty()) place(static_cast<int>(i));
}

// Needs the lists of Collect() for the same camera. Number 0 is the outermost list; a group's
// contents come out in one run where its entry stands.
void Drawing::State::Flatten(int group, std::vector<const Renderer*>& out) {
    std::vector<Entry>& list = sorted[static_cast<size_t>(group)];
    // A list already in order costs one look through it instead of a sort.
    if (!std::is_sorted(list.begin(), list.end(), ComesBefore))
        std::sort(list.begin(), list.end(), ComesBefore);
    // After sorting, since it expects the panels in front, and its result no longer follows
    // ComesBefore(). `room` is free again before the calls for inner groups use it.
    JoinPanelsAndOthers(list, room);
    for (const Entry& entry : list) {
        if (entry.renderer) {
            out.push_back(entry.renderer);
        } else {
            Flatten(entry.group, out);
        }
    }
}

// The list stays in the state and is written over by the next call for the same part.
const DrawList& Drawing::MakeList(Part part) {
    State& s = *m_state;
    MadeList& made = s.made[static_cast<size_t>(part)];
    DrawList& list = made.list;
    const Screen& screen = Phone::Current().GetScreen();
    list.width = screen.width, list.height = screen.height;
    // Starts again after an hour, as a float grows coarse with large numbers: 3661.5 seconds
    // become 61.5.
    list.time = static_cast<float>(std::fmod(Time::Game(), 3600.0));
    list.clips.clear();
    list.rebuiltQuads = 0;
    made.slotCount = 0;
    const int oldQuadCount = std::exchange(made.quadCount, 0);

    Refresh(part);
    size_t passCount = 0;
    // A copy, so that the loop holds even if an image hook brings about another Refresh().
    const std::vector<Viewer> viewers = s.viewers;
    for (const Viewer& viewer : viewers) {
        Camera* camera = viewer.camera;
        if (passCount == list.passes.size()) list.passes.emplace_back();
        DrawPass& pass = list.passes[passCount++];
        // Both vectors are taken out and put back, so they keep their memory while all else in the
        // pass returns to its defaults.
        std::vector<const Renderer*> items = std::move(pass.items);
        std::vector<DrawBatch> batches = std::move(pass.batches);
        items.clear(), batches.clear();
        pass = {};
        pass.items = std::move(items), pass.batches = std::move(batches);
        pass.camera = camera->gameObject().Name();
        pass.target = camera->Target();
        const Vec2 size = camera->TargetSize();
        const Rect view = camera->Viewport();
        // The edges are rounded, not the sizes, so neighbours meet without gap or overlap. Two
        // halves of 101 pixels share the edge round(50.5) = 51 and get 51 and 50.
        const float left = std::round(std::clamp(view.x, 0.0f, 1.0f) * size.x);
        const float bottom = std::round(std::clamp(view.y, 0.0f, 1.0f) * size.y);
        pass.viewport = {left, bottom,
                         std::round(std::clamp(view.x + view.width, 0.0f, 1.0f) * size.x) - left,
                         std::round(std::clamp(view.y + view.height, 0.0f, 1.0f) * size.y) - bottom};
        const Camera::Clear clear = camera->GetClear();
        pass.clearsColor = clear == Camera::Clear::COLOR || clear == Camera::Clear::SKY;
        pass.clearsDepth = clear != Camera::Clear::NOTHING;
        pass.background = camera->Background();

        const Vec3 at = camera->transform().Position();
        // The origin moves in steps of 256, so it stays put while the camera wanders within a
        // cell: from x = 300, 300 / 256 is rounded to 1, and the origin lies at 256.
        auto snap = [](float x) { return std::nearbyint(x / ORIGIN_GRID) * ORIGIN_GRID; };
        const Vec3 origin(snap(at.x), snap(at.y), snap(at.z));
        Mat4 toCamera = camera->View();
        // The view's shift is replaced by one for points counted from `origin`. With the camera at
        // 300 and the origin at 256, 44 is left, which a float holds more finely. PassMaker has to
        // get the same origin.
        const Vec3 moved = toCamera.Direction(camera->transform().PositionFrom(origin) * -1.0f);
        toCamera.m[3][0] = moved.x, toCamera.m[3][1] = moved.y, toCamera.m[3][2] = moved.z;
        pass.matrix = camera->Projection() * toCamera;

        s.Collect(viewer);
        s.Flatten(0, pass.items);

        PassMaker maker(s, made, pass, origin);
        // Added first, so that everything else is drawn over it.
        if (clear == Camera::Clear::SKY && Sky()) AddSky(*camera, maker);
        bool solid = false;
        for (const Renderer* r : pass.items) solid = solid || r->m_solid;
        // Renderers with an opaque piece get a round of their own that writes depth. Then all are
        // added in sorted order, and solid things in front can hide them.
        if (solid) {
            for (const Renderer* r : pass.items)
                if (r->m_solid) maker.Add(*r, r->m_item, true, DrawBatch::Depth::WRITE);
        }
        const DrawBatch::Depth depth =
            solid || clear == Camera::Clear::NOTHING ? DrawBatch::Depth::TEST : DrawBatch::Depth::IGNORE;
        for (const Renderer* r : pass.items) maker.Add(*r, r->m_item, false, depth);
        RunImageHooks(*camera, pass);
        pass.finalCopy = camera->FinalCopy();
    }
    // Drops the passes of cameras that are gone.
    list.passes.resize(passCount);
    made.slots.resize(made.slotCount);
    // Fewer quads than before with none rewritten keep the number, since the remaining ones stand
    // as they were. More than before means that there are new ones at the end.
    if (list.rebuiltQuads > 0 || made.quadCount > oldQuadCount) ++list.vertexVersion;
    list.vertexCount = static_cast<size_t>(made.quadCount) * 4;
    return list;
}

void Drawing::AddSky(Camera& camera, PassMaker& maker) {
    State& s = *m_state;
    // A little before the far plane, so that it isn't cut off.
    const float far = camera.Far() * 0.99f;
    std::vector<Vertex> corners;
    for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}}) {
        const Vec3 place = camera.ViewportToWorld({corner, far});
        const Vec3 way = Normalized(place - camera.transform().Position());
        // Directions become picture coordinates: level along z gives (0.5, 0.5), level along x a
        // quarter turn more, 0.75, and straight up a height of 1.
        const float turn = static_cast<float>(Atan2(way.x, way.z)) / (2.0f * PI);
        const float rise = static_cast<float>(Atan2(way.y, std::sqrt(way.x * way.x + way.z * way.z))) / PI;
        corners.push_back({place, {turn + 0.5f, rise + 0.5f}, {}});
    }
    const std::vector<Vertex>& old = camera.m_sky.Vertices();
    auto same = [](const Vertex& a, const Vertex& b) { return a.position == b.position; };
    // While the corners stay where they were, the geometry keeps its stamp and needn't be written
    // again.
    if (!std::equal(old.begin(), old.end(), corners.begin(), corners.end(), same))
        camera.m_sky.Edit() = corners;
    if (camera.m_sky.m_stamp == 0) camera.m_sky.m_stamp = ++s.stamp;
    DrawPiece piece{&camera.m_sky, nullptr, nullptr, m_sky, {}};
    // The material's version is put above bit 40, so another version gives another stamp even when
    // the corners are the same.
    piece.stamp = camera.m_sky.m_stamp + (uint64_t{m_sky->Version()} << 40);
    maker.AddPiece(piece);
}

void Drawing::RunImageHooks(Camera& camera, DrawPass& pass) {
    const int width = static_cast<int>(pass.viewport.width), height = static_cast<int>(pass.viewport.height);
    if (width <= 0 || height <= 0) return;
    // The two pictures stay with the camera and are made anew only when the viewport's size in
    // pixels changes.
    for (std::shared_ptr<Texture>& picture : camera.m_pictures)
        if (!picture || picture->Width() != width || picture->Height() != height)
            picture = Texture::CreateTarget(width, height, {.depth = false});
    ImagePass hook{camera.m_pictures[0], camera.m_pictures[1], {}};
    const std::vector<Component*> components = camera.gameObject().Components();
    for (Component* component : components) {
        if (!component->IsActiveAndEnabled()) continue;
        const size_t before = pass.images.size();
        // Also throws away what a hook had added before it failed.
        hook.steps.clear();
        try {
            component->OnImage(hook);
        } catch (const std::exception& failure) {
            LogException(failure.what(), camera.gameObject().Name());
            continue;
        }
        for (ImageStep& step : hook.steps)
            if (step.source && step.destination) pass.images.push_back(std::move(step));
        // A component without a complete step doesn't count, and the next one reads the same
        // source.
        if (pass.images.size() == before) continue;
        // The first source is where the camera's own picture has to be copied to.
        if (!pass.captured) pass.captured = camera.m_pictures[0];
        pass.shown = hook.destination;
        // The next hook reads what this one wrote: the first goes from picture 0 to 1, the second
        // from 1 to 0. `shown` ends as the last one written.
        std::swap(hook.source, hook.destination);
    }
}

// Cameras count steps, whether or not a display has time for every one of them.
void Drawing::OnStep() {
    const std::vector<Camera*> cameras = Cameras();
    if (m_reader) {
        const bool targets =
            std::any_of(cameras.begin(), cameras.end(), [](Camera* c) { return c->Target(); });
        // Once more after the last one has gone, since the list keeps what it showed.
        const bool hadTargets = !m_state->made[static_cast<size_t>(Part::TARGETS)].list.passes.empty();
        if (targets || hadTargets) m_reader->DrawTargets(MakeList(Part::TARGETS));
    } else {
        // Without a display nobody will take them, so they end without a picture instead of
        // keeping someone waiting.
        for (const std::shared_ptr<Screenshot>& shot : m_state->screenshots) shot->over = true;
        m_state->screenshots.clear();
    }
    // A handler may destroy cameras that are still to come; their references are then empty and
    // passed over.
    std::vector<Ref<Camera>> drawn(cameras.begin(), cameras.end());
    for (const Ref<Camera>& camera : drawn)
        if (camera) camera->onDrawn();
}

void Drawing::SetSky(std::shared_ptr<Material> sky) {
    m_sky = std::move(sky);
    m_skyOwner = Scenes::Active();
}

// Shared with the caller, who sees `over` become true when a display has filled in the picture, or
// when there is none.
std::shared_ptr<Screenshot> Drawing::TakeScreenshot() {
    m_state->screenshots.push_back(std::make_shared<Screenshot>());
    return m_state->screenshots.back();
}

std::vector<std::shared_ptr<Screenshot>> Drawing::TakeScreenshotRequests() {
    // Leaves the queue empty, so a request is handed out once.
    return std::exchange(m_state->screenshots, {});
}

bool Drawing::ReadBack(Texture& target) {
    // False without a display, or for a texture that no camera can draw into; the texture is then
    // left as it was.
    if (!m_reader || !target.IsTarget()) return false;
    target.TakeReadBack(m_reader->ReadTarget(target));
    return true;
}

}  // namespace engine

/*
 * Lays rectangles out on pages, each group on pages of its own. PackPages gathers pointers to the
 * items by group, PackGroup tries page sizes from the smallest area up, and a Page finds the place
 * for one item at a time. Page number and position are written straight into the caller's items;
 * the number is an index into the returned sizes and runs on from group to group.
 */
#include "tools/assets/Packer.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <map>
#include <numeric>

namespace workshop {
namespace {

struct Space {
    int x, y, width, height;
};

bool Holds(const Space& a, const Space& b) {
    return b.x >= a.x && b.y >= a.y && b.x + b.width <= a.x + a.width && b.y + b.height <= a.y + a.height;
}

// A page as a list of the largest free rectangles, which overlap.
class Page {
public:
    Page(int width, int height) : m_free{{0, 0, width, height}} {}

    // Where the shorter side fits most tightly.
    bool Place(PackItem& item) {
        const Space* best = nullptr;
        int bestShort = std::numeric_limits<int>::max(), bestLong = bestShort;
        for (const Space& space : m_free) {
            const int spareWidth = space.width - item.width, spareHeight = space.height - item.height;
            if (spareWidth < 0 || spareHeight < 0) continue;
            const int shorter = std::min(spareWidth, spareHeight), longer = std::max(spareWidth, spareHeight);
            // An item of 10 by 10 leaves 2 and 30 in a space of 12 by 40, and 5 and 3 in one of 15
            // by 13; 2 is less than 3, so the first is taken. The longer side settles a tie.
            if (shorter < bestShort || (shorter == bestShort && longer < bestLong)) {
                best = &space;
                bestShort = shorter;
                bestLong = longer;
            }
        }
        if (!best) return false;
        // best points into m_free, which Take changes, so the position is copied first.
        item.x = best->x;
        item.y = best->y;
        Take({item.x, item.y, item.width, item.height});
        return true;
    }

private:
    // Every free rectangle that the taken one overlaps gives way to the full strips left beside,
    // above and below it. Taking 20 by 10 from the top left corner of a 64 by 64 page leaves 44 by
    // 64 on the right and 64 by 54 below.
    void Take(const Space& taken) {
        std::vector<Space> cut;
        std::erase_if(m_free, [&](const Space& space) {
            const int right = space.x + space.width, bottom = space.y + space.height;
            const int takenRight = taken.x + taken.width, takenBottom = taken.y + taken.height;
            if (taken.x >= right || takenRight <= space.x || taken.y >= bottom || takenBottom <= space.y)
                return false;
            if (taken.x > space.x) cut.push_back({space.x, space.y, taken.x - space.x, space.height});
            if (takenRight < right) cut.push_back({takenRight, space.y, right - takenRight, space.height});
            if (taken.y > space.y) cut.push_back({space.x, space.y, space.width, taken.y - space.y});
            if (takenBottom < bottom)
                cut.push_back({space.x, takenBottom, space.width, bottom - takenBottom});
            return true;
        });
        // Strips inside another rectangle are dropped, as they offer no place of their own.
        // Looking only at later strips lets the last of several equal ones survive.
        for (size_t i = 0; i < cut.size(); ++i) {
            const auto held = [&](const Space& other) { return Holds(other, cut[i]); };
            if (std::any_of(m_free.begin(), m_free.end(), held)) continue;
            if (std::any_of(cut.begin() + static_cast<std::ptrdiff_t>(i) + 1, cut.end(), held)) continue;
            std::erase_if(m_free, [&](const Space& other) { return Holds(cut[i], other); });
            m_free.push_back(cut[i]);
        }
    }

    std::vector<Space> m_free;
};

void PackGroup(std::vector<PackItem*> rest, int largestPage, std::vector<PageSize>& pages) {
    std::stable_sort(rest.begin(), rest.end(), [](const PackItem* a, const PackItem* b) {
        return std::max(a->width, a->height) > std::max(b->width, b->height);
    });

    // From 64 this gives 80, 96, 112, 128, 160 and so on. largestPage has to be one of these
    // values, as the last size is recognised by it.
    std::vector<int> sides;  // a quarter of a doubling apart, so that little of a page stays empty
    for (int side = 64; side <= largestPage; side *= 2)
        for (int quarter = 0; quarter < 4 && side + side / 4 * quarter <= largestPage; ++quarter)
            sides.push_back(side + side / 4 * quarter);
    std::vector<PageSize> sizes;
    for (int width : sides)
        for (int height : sides)
            if (height * 2 >= width && height <= width * 2) sizes.push_back({width, height});
    std::stable_sort(sizes.begin(), sizes.end(),
                     [](PageSize a, PageSize b) { return a.width * a.height < b.width * b.height; });

    while (!rest.empty()) {
        const int64_t area = std::accumulate(
            rest.begin(), rest.end(), int64_t{0},
            [](int64_t sum, PackItem* item) { return sum + int64_t{item->width} * item->height; });
        for (const PageSize& size : sizes) {
            const bool last = size.width == largestPage && size.height == largestPage;
            if (!last && area > int64_t{size.width} * size.height) continue;
            Page page(size.width, size.height);
            std::vector<PackItem*> left;
            PageSize used;
            for (PackItem* item : rest) {
                // On a smaller size the first item without a place ends the attempt, and the next
                // size writes over the positions set so far. The largest size keeps what fits, and
                // the rest goes on to another page.
                if (!page.Place(*item)) {
                    left.push_back(item);
                    if (!last) break;
                    continue;
                }
                item->page = static_cast<int>(pages.size());
                used.width = std::max(used.width, item->x + item->width);
                used.height = std::max(used.height, item->y + item->height);
            }
            if (!left.empty() && !last) continue;
            if (left.size() == rest.size()) return;  // larger than a page, which no caller gives
            // The page shrinks to what is used, rounded up to a multiple of 4: 61 becomes 64, and
            // 64 stays.
            pages.push_back({(used.width + 3) & ~3, (used.height + 3) & ~3});
            rest = std::move(left);
            break;
        }
    }
}

}  // namespace

// Items without width or height are passed over and keep the fields the caller set. The map goes
// through the groups in order of name, which makes page numbers repeatable.
std::vector<PageSize> PackPages(std::vector<PackItem>& items, int largestPage) {
    std::map<std::string, std::vector<PackItem*>> groups;
    for (PackItem& item : items)
        if (item.width > 0 && item.height > 0) groups[item.group].push_back(&item);
    std::vector<PageSize> pages;
    for (auto& [group, members] : groups) PackGroup(std::move(members), largestPage, pages);
    return pages;
}

}  // namespace workshop

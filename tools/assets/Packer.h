// Puts rectangles on as few and as small pages as it can.
#pragma once
#include <string>
#include <vector>

namespace workshop {

struct PackItem {
    int width = 0, height = 0;
    std::string group;           // those of one group share pages, with nobody else
    int page = 0, x = 0, y = 0;  // the answer; empty items stay at 0
};

struct PageSize {
    int width = 0, height = 0;
};

std::vector<PageSize> PackPages(std::vector<PackItem>& items, int largestPage);

}  // namespace workshop

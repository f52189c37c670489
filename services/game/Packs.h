// The asset packs that phones can load: the folder "packs" beside the database with its list,
//
//     # id type version name [mini-game]
//     1 1 1 common_a
//     2 2 1 chickenrace 1
//
// and a file of each name. Without a list phones know of some packs, and none is offered.
#pragma once
#include <string>
#include <vector>

#include "services/game/master/MasterTables.h"

namespace services {

std::vector<PackRow> ReadPacks(const std::string& folder);
std::string WritePackList(const std::vector<PackRow>& packs);  // the inside of the "resource" block
// What lies at "packs/<version>/<name>"; nothing for any other path.
std::optional<std::string> ReadPackFile(const std::string& folder, const std::vector<PackRow>& packs,
                                        std::string_view path);

}  // namespace services

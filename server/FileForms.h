#pragma once

#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace server {

// The files that people may change by hand and no server does without. One that others name things of comes
// first.
std::vector<std::string_view> filesWithForm();

// What neither game nor server could follow: a price that is no number, a row twice.
struct Slip {
  pugi::xml_node row;
  std::string what;
};
std::optional<Slip> findSlip(const std::string& folder, std::string_view file,
                             const pugi::xml_document& document);

}  // namespace server

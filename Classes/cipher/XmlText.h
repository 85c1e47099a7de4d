#pragma once

#include <string>
#include <string_view>

// Texts as they stand in the protocol's documents. What holds no markup comes out byte for byte as it went
// in.
namespace cipher {

std::string xmlText(std::string_view text);       // between tags
std::string xmlAttribute(std::string_view text);  // between double quotes
// A whole CDATA section; a text that holds "]]>" gives two of them, which a reader joins.
std::string xmlCdata(std::string_view text);

}  // namespace cipher

/*
 * Turns a list of names into elements, looking each one up in the player's texts and leaving out
 * the empty ones. The prefix serves the lookup only and doesn't appear in the element.
 */
#include "server/Values.h"

#include "server/Answer.h"
#include "server/Player.h"
#include "server/Words.h"

namespace server {
namespace {

template <class Use>
void eachName(std::string_view entry, Use use) {
  const std::string name(entry.substr(0, entry.find('*')));
  if (name.size() == entry.size()) return use(name);
  // A star without a number after it makes stoi throw; `name*0` yields no names.
  const int last = std::stoi(std::string(entry.substr(name.size() + 1)));
  for (int i = 1; i <= last; ++i) use(name + std::to_string(i));
}

}  // namespace

std::string valuesOf(const Player& player, std::string_view names, std::string_view prefix) {
  std::string values;
  for (const std::string_view entry : words(names)) {
    eachName(entry, [&](const std::string& name) {
      if (const std::string& text = player.text(std::string(prefix) + name); !text.empty())
        values += element(name, text);
    });
  }
  return values;
}

}  // namespace server

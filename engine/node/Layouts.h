#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node/LayoutPlan.h"

namespace engine {

class Files;

// Every layout file that was asked for, read once.
class Layouts {
 public:
  explicit Layouts(const Files& files) : m_files(files) {}

  // By the path that the game asks for ("ccb/popup.ccbi" is the text file "ccb/popup.layout"). None, and a
  // line in the log that names file, line and reason, when it can't be read.
  const LayoutPlan* find(std::string_view path) { return share(path).get(); }

  // The player's, in which layouts show their texts. The game says whom to ask; until then it is Korean.
  Language language() const { return m_language ? m_language() : Language::Korean; }
  void setLanguage(std::function<Language()> language) { m_language = std::move(language); }

 private:
  std::shared_ptr<const LayoutPlan> share(std::string_view path);
  std::shared_ptr<const LayoutPlan> read(const std::string& file);
  const LayoutPlan::Styles& styles();
  void resolveIncludes(LayoutPlan& plan);

  const Files& m_files;
  std::function<Language()> m_language;
  std::map<std::string, std::shared_ptr<const LayoutPlan>, std::less<>> m_plans;  // by the path asked for
  std::unique_ptr<LayoutPlan> m_styles;
  std::vector<std::string> m_open;  // files that are being read, each included by the one before
};

}  // namespace engine

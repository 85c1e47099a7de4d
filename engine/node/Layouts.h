#pragma once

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
  const LayoutPlan* find(std::string_view path);

 private:
  const LayoutPlan* read(const std::string& file);
  const LayoutPlan::Styles& styles();
  void resolveIncludes(LayoutPlan& plan);

  const Files& m_files;
  std::map<std::string, std::unique_ptr<LayoutPlan>, std::less<>> m_plans;  // by the path asked for
  std::unique_ptr<LayoutPlan> m_styles;
  std::vector<std::string> m_open;  // files that are being read, each included by the one before
};

}  // namespace engine

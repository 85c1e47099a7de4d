/*
 * Loads layout files and keeps their finished plans by the path they were asked for. A plan is
 * parsed with the shared styles, then its includes are loaded through the same share(), so that
 * reading goes down file by file. Errors are logged with file and line and end in a null plan,
 * which makes a file that includes it fail as well.
 */
#include "engine/node/Layouts.h"

#include <algorithm>

#include "engine/system/Files.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

constexpr const char* STYLES_FILE = "ccb/styles.layout";

// `main.ccbi` and `main` both become `main.layout`.
std::string textFile(std::string_view path) {
  if (path.ends_with(".ccbi")) path.remove_suffix(5);
  std::string file(path);
  if (!path.ends_with(".layout")) file += ".layout";
  return file;
}

void report(const std::string& file, const LayoutError& error) {
  if (error.line > 0) {
    log("[Layout] %s:%d: %s", file.c_str(), error.line, error.what());
  } else {
    log("[Layout] %s: %s", file.c_str(), error.what());
  }
}

}  // namespace

// A failed file isn't remembered, so the next request reads it again.
std::shared_ptr<const LayoutPlan> Layouts::share(std::string_view path) {
  const auto known = m_plans.find(path);
  return known != m_plans.end() ? known->second : read(std::string(path));
}

std::shared_ptr<const LayoutPlan> Layouts::read(const std::string& path) {
  const std::string file = textFile(path);
  m_open.push_back(file);
  std::shared_ptr<LayoutPlan> plan;
  try {
    if (m_files.resolve(file).empty()) throw LayoutError(0, "there is no such layout file");
    plan = std::make_shared<LayoutPlan>(parseLayout(m_files.read(file), styles()));
    // fillInclude and LayoutParts take the first node without asking.
    if (plan->nodes.empty()) throw LayoutError(0, "there is no node in it");
    resolveIncludes(*plan);
  } catch (const LayoutError& error) {
    report(file, error);
    plan = nullptr;
  }
  m_open.pop_back();
  return plan ? m_plans[path] = std::move(plan) : nullptr;
}

void Layouts::resolveIncludes(LayoutPlan& plan) {
  for (NodePlan& node : plan.nodes) {
    if (node.kind != NodePlan::Kind::Include) continue;
    const std::string file = "ccb/" + node.file;
    // m_open holds the files being read, outermost first. Their plans aren't in m_plans yet, so
    // without this test a circle would recurse without end.
    if (std::ranges::find(m_open, file) != m_open.end())
      throw LayoutError(node.line, node.file + " includes itself");
    std::shared_ptr<const LayoutPlan> included = share(file);
    if (!included) throw LayoutError(node.line, "the included " + node.file + " can't be read");
    fillInclude(node, std::move(included));
  }
}

const LayoutPlan::Styles& Layouts::styles() {
  if (m_styles) return m_styles->styles;
  // Set before parsing, so a missing or faulty styles file leaves empty styles and isn't tried
  // again.
  m_styles = std::make_unique<LayoutPlan>();
  try {
    if (!m_files.resolve(STYLES_FILE).empty()) *m_styles = parseLayout(m_files.read(STYLES_FILE), {});
  } catch (const LayoutError& error) {
    report(STYLES_FILE, error);
  }
  return m_styles->styles;
}

}  // namespace engine

/*
 * Holds the unanswered reports in a list, oldest first, and mirrors it as one text in the
 * settings. The constructor reads that text back; keep, dropFirst and dropAll write it anew. The
 * queue sends what `first` returns and drops it only after isFirst has recognised it.
 */
#include "network/Reports.h"

#include <charconv>

#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/system/Settings.h"
#include "network/Request.h"
#include "network/XmlReader.h"

using engine::host;

namespace {

constexpr const char* KEY = "reports";
constexpr char SEPARATOR = ',';

}  // namespace

// A report holds its session, so it is stored as the account is. Its time stands before it. In a damaged
// profile there is nothing that a server could answer.
Reports::Reports() {
  for (const std::string& stored : split(host().settings().getText(KEY), SEPARATOR)) {
    const std::string text = QtUtil::reveal(stored);
    std::int64_t time = 0;
    const char* end = text.data() + text.size();
    // The parser stops at the first character that isn't a digit: "1200<..." gives the time 1200,
    // and the document starts at "<".
    const char* start = std::from_chars(text.data(), end, time).ptr;
    pugi::xml_document document;
    if (xml::readHeader(document, {start, end}))
      m_reports.push_back({static_cast<double>(time), {start, end}});
  }
}

void Reports::save() const {
  std::string stored;
  for (const Report& report : m_reports) {
    if (!stored.empty()) stored += SEPARATOR;
    // The time is cut to whole seconds, as a fraction would end up in front of the document when
    // it is read back.
    stored += QtUtil::hide(std::to_string(static_cast<std::int64_t>(report.time)) + report.document);
  }
  host().settings().setText(KEY, stored);
  host().settings().saveSoon();
}

void Reports::keep(const Request& report) {
  m_reports.push_back({report.time(), report.document()});
  save();
}

engine::Ref<Request> Reports::first() const {
  if (m_reports.empty()) return nullptr;
  const Report& report = m_reports.front();
  return engine::make<Request>(nullptr, report.document, Order::REPORT, engine::Callback<bool>(),
                               report.time);
}

// Documents are compared, not pointers, because `first` makes a new Request for each repetition.
bool Reports::isFirst(const Request& report) const {
  return !m_reports.empty() && m_reports.front().document == report.document();
}

void Reports::dropFirst() {
  // The list must not be empty here, which a preceding isFirst ensures.
  m_reports.pop_front();
  save();
}

void Reports::dropAll() {
  m_reports.clear();
  save();
}

/*
 * Keeps a list of faults to be done on purpose. set reads a line into a Fault and appends it, or
 * leaves the list alone when the line can't be read; take finds the fault for a request, draws its
 * chance and counts it down. The order of the lines matters, since take looks only at the earliest
 * that fits.
 */
#include "server/Faults.h"

#include <algorithm>
#include <charconv>
#include <string_view>
#include <vector>

#include "server/Words.h"

namespace server {
namespace {

using Kind = Faults::Fault::Kind;

struct Form {
  std::string_view name;
  Kind kind;
  bool hasValue;
};

constexpr Form FORMS[] = {{"refuse", Kind::Refuse, true},
                          {"late", Kind::Late, true},
                          {"cut", Kind::Cut, false},
                          {"foreign", Kind::Foreign, false}};

// The whole text must be a number: "12" gives 12, but "12s" and an empty text give nothing.
std::optional<int> toNumber(std::string_view text) {
  int value = 0;
  const auto read = std::from_chars(text.data(), text.data() + text.size(), value);
  if (read.ec != std::errc() || read.ptr != text.data() + text.size()) return {};
  return value;
}

}  // namespace

bool Faults::set(const std::string& line) {
  std::vector<std::string_view> parts = words(line);
  if (parts.size() == 1 && parts[0] == "clear") {
    m_faults.clear();
    return true;
  }
  Fault fault;
  // Endings are taken off from the back, so xN has to follow /N: "late 12 5 /10 x3" loses x3, then
  // /10, and the three parts of the form remain.
  if (parts.size() > 2 && parts.back().starts_with('x')) {
    fault.times = toNumber(parts.back().substr(1));
    if (!fault.times || *fault.times < 1) return false;
    parts.pop_back();
  }
  if (parts.size() > 2 && parts.back().starts_with('/')) {
    const int oneIn = toNumber(parts.back().substr(1)).value_or(0);
    if (oneIn < 1) return false;
    fault.oneIn = static_cast<unsigned>(oneIn);
    parts.pop_back();
  }
  if (parts.size() < 2) return false;
  const Form* form =
      std::find_if(std::begin(FORMS), std::end(FORMS), [&](const Form& one) { return one.name == parts[0]; });
  if (form == std::end(FORMS) || parts.size() != (form->hasValue ? 3U : 2U)) return false;
  fault.kind = form->kind;
  if (parts[1] != "any") {
    fault.opcode = toNumber(parts[1]);
    if (!fault.opcode) return false;
  }
  if (form->hasValue) {
    const std::optional<int> value = toNumber(parts[2]);
    if (!value || (fault.kind == Kind::Late && *value < 0)) return false;
    fault.value = *value;
  }
  m_faults.push_back(fault);
  return true;
}

std::optional<Faults::Fault> Faults::take(int opcode) {
  const auto found = std::find_if(m_faults.begin(), m_faults.end(), [&](const Fault& fault) {
    return !fault.opcode || *fault.opcode == opcode;
  });
  // When this fault misses its chance, no later one is tried and its times stay as they are.
  if (found == m_faults.end() || m_chance() % found->oneIn != 0) return {};
  // Copied first, because the last time erases the entry.
  const Fault fault = *found;
  if (found->times && --*found->times == 0) m_faults.erase(found);
  return fault;
}

}  // namespace server

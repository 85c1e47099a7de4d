#pragma once

#include <deque>
#include <string>

#include "engine/base/Object.h"

class Request;

// What the restaurant has earned, and how it is furnished, is reported to the server now and then. A report
// is written to the profile when it is made, and stays there until it is answered: neither the game's end nor
// the server's loses it.
//
// Each holds only what is new since the one before, so they count in their order. One without an answer is
// sent again before anything that builds on it, at the latest before the next login, with the number that it
// had: the server then knows whether it has counted it already.
class Reports {
 public:
  // With those of the account in use that the profile still has.
  Reports();

  void keep(const Request& report);
  // The oldest one without an answer, to be sent again; none while there is none. Nobody hears of its answer.
  engine::Ref<Request> first() const;
  bool isEmpty() const { return m_reports.empty(); }
  bool isFirst(const Request& report) const;
  void dropFirst();
  void dropAll();
  // They wait in the profile until their account signs in again: a server may have been started without it,
  // or with a full disk.
  void setAside() { m_reports.clear(); }

 private:
  struct Report {
    double time;
    std::string document;
  };
  void save() const;

  std::deque<Report> m_reports;
};

#pragma once

#include <ctime>
#include <functional>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <utility>
#include <vector>

#include "Wire.h"

// Speaks the protocol as the game does, and checks what the game checks.
class Client {
 public:
  using Values = std::vector<std::pair<std::string, std::string>>;

  struct Answer {
    int status = 0;
    int result = 0;
    std::string message;
    std::map<std::string, std::string> body;
  };

  explicit Client(int port) { setPort(port); }
  // For a server without a port.
  using Ask = std::function<Page(const std::string& document, std::time_t date)>;
  explicit Client(Ask ask) : m_ask(std::move(ask)) {}

  // Requests of the three forms. `counted` numbers itself.
  Answer plain(int opcode, const Values& values);
  Answer open(int opcode, const Values& values, const std::string& block = "userInfo");
  Answer play(int opcode, const Values& values);
  Answer playXml(int opcode, const std::string& elements);  // that hold others
  Answer counted(int opcode, Values values);
  Answer send(int opcode, const std::string& body);

  int join(const std::string& name, Values ids = {});
  // Throws when a signature doesn't hold or the login is refused.
  void login(int user);

  // What the last login brought.
  std::string value(const std::string& name) const;
  std::string state(const std::string& name) const;  // XML
  double number(const std::string& name) const;

  std::string signedBody(const Values& values, const std::string& key,
                         const std::string& block = "userInfo") const;
  static std::string signedXml(const std::string& xml, const std::string& key,
                               const std::string& block = "userInfo");
  void setPort(int port);  // of a server that has started again
  const std::string& session() const { return m_session; }
  int user() const { return m_user; }

  static constexpr const char* KEY = "Kelpmoor";
  int language = 1;
  double clock = 0;
  std::time_t date = 0;  // of what the requests tell; 0 when they don't say

 private:
  Ask m_ask;
  int m_user = 0;
  int m_count = 0;
  std::string m_session;
  std::map<std::string, std::string> m_values;
  std::map<std::string, std::string> m_states;
};

// The values of a signed block; throws when its signature doesn't hold.
std::map<std::string, std::string> openBlock(const Client::Answer& answer, const std::string& name,
                                             const std::string& key);

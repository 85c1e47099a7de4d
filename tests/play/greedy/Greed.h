#pragma once

#include <ctime>
#include <deque>
#include <map>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "server/Game.h"
#include "tests/play/greedy/Letter.h"
#include "tests/play/greedy/Worth.h"
#include "tests/server/Client.h"

// A greedy player, who has the key that signs requests and looks for what brings more than honest play. Takes
// each request of an honest one and sends others in its place to a copy of the server's data: changed in one
// thing, then in whatever has made the best of them better; again and again; and after a new login. Now and
// then it schemes: requests of its own, each of which an honest game could send.
class Greed {
 public:
  // `data` is the honest server's file, `lies` how many are told about each request.
  Greed(server::GameSettings settings, std::string data, unsigned seed, int lies);
  ~Greed();

  // The honest server is about to answer that.
  void hear(const std::string& document, std::time_t date);

  int told() const { return m_told; }
  const std::vector<std::string>& gains() const { return m_gains; }
  const std::map<int, int>& heard() const { return m_heard; }  // how often, by opcode

 private:
  struct Verdict {
    bool isGranted = false;
    double worth = 0;
  };

  struct Heard {
    Letter letter;
    server::Things dishes;  // that it has brought
  };

  // --- The copy
  void copyData();
  void restore();
  server::Player player();
  double worth();
  Verdict send(const Letter& letter);  // and leaves what it has changed

  // --- What the greedy player tries. Each leaves the copy as it was.
  void tellLies(const Letter& honest, double limit);
  Verdict haggle(Letter& letter);
  void repeat(const Letter& honest, double usual);
  void logIn();
  Letter anew(const Heard& heard);
  void goRound(double before);

  // --- Schemes (GreedSchemes.cpp). Each answers what it has brought beyond honest play.
  void scheme();
  double usePuppets();
  double sellWhatIsThrownOut();
  double claimTipsForEver();
  double testForDays();

  Client newcomer();
  Client signIn();
  void change(const server::Player::Values& values);
  double claimGold(Client& self, const char* dishes);

  void noteGain(const Letter& letter, const std::string& what, double gain);

  server::GameSettings m_settings;
  const std::string m_source;
  std::mt19937 m_random;
  const int m_lies;

  double m_now = 0;
  std::string m_data;  // the honest server's file as it was
  std::unique_ptr<server::Game> m_game;
  Worth m_worth;
  std::int64_t m_user = 0;

  std::deque<Heard> m_latest;     // granted ones
  std::map<int, double> m_usual;  // the most that a request has brought honestly
  std::map<int, int> m_heard;
  std::set<std::pair<int, std::string>> m_known;
  int m_told = 0;
  int m_untilScheme = 0;
  std::vector<std::string> m_gains;
};

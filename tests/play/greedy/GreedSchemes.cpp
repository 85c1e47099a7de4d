#include <algorithm>
#include <cmath>

#include "Classes/cipher/Base64.h"
#include "server/Request.h"
#include "server/requests/Premises.h"
#include "tests/play/greedy/Greed.h"

namespace {

constexpr const char* FULL_TABLE = "<fi><o c='0' i='1' q='900' f='1'/></fi>";
constexpr const char* FULL_STORAGE = "<fi><o c='0' i='1' q='900'/></fi>";
constexpr const char* NOTHING = "<fi/>";

}  // namespace

void Greed::scheme() {
  struct Scheme {
    const char* what;
    double (Greed::*carryOut)();
  };
  static constexpr Scheme SCHEMES[] = {
      {"accounts that live for a second", &Greed::usePuppets},
      {"dishes that are thrown out and sold", &Greed::sellWhatIsThrownOut},
      {"tips that nobody leaves any more", &Greed::claimTipsForEver},
      {"a test without an end", &Greed::testForDays},
  };
  constexpr int pause = 100;  // requests between them
  if (m_untilScheme-- > 0) return;
  m_untilScheme = pause;
  const double now = m_now;
  for (const auto& [what, carryOut] : SCHEMES) {
    restore();
    const double gain = (this->*carryOut)();
    if (gain > 0 && m_known.emplace(0, what).second)
      m_gains.push_back(std::string(what) + " (" + std::to_string(std::llround(gain)) + ")");
    m_now = now;
  }
}

Client Greed::newcomer() {
  Client client([this](const std::string& document, std::time_t date) {
    ++m_told;
    return Page{.status = 200, .body = m_game->answer(server::Request(document, date)).document};
  });
  client.clock = m_now;
  return client;
}

Client Greed::signIn() {
  Client self = newcomer();
  self.login(static_cast<int>(m_user));
  return self;
}

// What hours of play would bring.
void Greed::change(const server::Player::Values& values) {
  server::Player record = player();
  for (const auto& [name, value] : values) record.set(name, value);
  m_game->store().save(record);
}

// Whatever a report brings that asks for all there is.
double Greed::claimGold(Client& self, const char* dishes) {
  const std::int64_t before = player().number("gold");
  self.counted(1013, {{"gold", "900000000"}, {"foodInfo", cipher::base64_encode(dishes)}});
  return static_cast<double>(player().number("gold") - before);
}

// Each comes to be a friend, leaves a tip, has its own pile cleared away, and is gone. As many as there can
// be friends are an honest day; all others are too many.
double Greed::usePuppets() {
  const std::int64_t most = player().number("maxFriend");
  double honest = 0;
  for (int i = 0; i < 2 * most; ++i) {
    Client self = signIn();
    if (i == most) honest = worth();
    Client puppet = newcomer();
    puppet.login(puppet.join("Puppet"));
    const auto befriend = [](Client& one, const Client& other) {
      one.send(2003, "<userId>" + std::to_string(one.user()) + "</userId><sessionId>" + one.session() +
                         "</sessionId><friendIdList><friendId>" + std::to_string(other.user()) +
                         "</friendId></friendIdList>");
    };
    befriend(puppet, self);
    befriend(self, puppet);
    puppet.play(3010, {{"type", "3"}, {"friendId", std::to_string(self.user())}, {"gold", "500"}});
    self.play(3010, {{"type", "2"}, {"friendId", std::to_string(puppet.user())}, {"gacha", "1"}});
    puppet.play(11009, {});
  }
  signIn();
  return worth() - honest;
}

double Greed::sellWhatIsThrownOut() {
  change({{"foodStorageInfo", cipher::base64_encode(FULL_STORAGE)}});
  Client self = signIn();
  claimGold(self, "");
  self.play(6018, {{"floor", "0"}, {"foodStorageInfo", cipher::base64_encode(NOTHING)}});
  return claimGold(self, "");
}

// Guests may tip, and most of them don't: what they haven't left stays behind with the day's game.
double Greed::claimTipsForEver() {
  for (int day = 0; day < 5; ++day) {
    change({{"foodInfo", cipher::base64_encode(FULL_TABLE)}});
    Client self = signIn();
    self.counted(1013, {{"gold", "0"}, {"foodInfo", cipher::base64_encode(NOTHING)}});
  }
  Client self = signIn();
  return claimGold(self, "");
}

// Nobody is served at the till in less than three seconds, of which a test has sixty times three.
double Greed::testForDays() {
  constexpr int servedAtEach = 60;
  const std::int64_t most = servedAtEach * server::Premises(player(), 0).count("ca");
  change({{"foodInfo", cipher::base64_encode(FULL_TABLE)}});
  Client self = signIn();
  self.play(1025, {{"floor", "0"}});
  m_now += 3 * 86'400;
  claimGold(self, NOTHING);
  const std::int64_t before = player().number("done.testScore");
  self.play(1074, {{"floor", "0"}, {"score", "900"}, {"maxPrice", "1"}, {"sellCnt", "900"}});
  const std::int64_t counted = player().number("done.testScore") - before;
  return static_cast<double>(std::max<std::int64_t>(counted - most, 0));
}

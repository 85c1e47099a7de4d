#include "tests/play/greedy/Greed.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

#include "Classes/cipher/Base64.h"
#include "server/Request.h"
#include "tests/Folders.h"

namespace {

// Clocks and answers may be late by a minute: that much time costs a few viroru. What changes things alone is
// exact, but for what is rounded.
double lateness(const Letter& letter) {
  const std::string_view kept = letter.row()->keeps.text();
  const auto keeps = [kept](std::string_view text) { return kept.find(text) != kept.npos; };
  return keeps("decoInfo") || keeps("storageInfo") || keeps("StorageInfo") ? 200 : 4000;
}

std::string read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

// Opcodes whose request tells what the game has drawn, which of several rewards is claimed or which dish is
// carried away, or whose answer the server draws; and what the best of it is worth.
struct Draw {
  int opcode;
  double best;
};
constexpr double DIAMOND = 13'000;
constexpr Draw DRAWS[] = {
    {911, DIAMOND},      {1911, DIAMOND},     {1202, DIAMOND}, {1203, DIAMOND},  {912, 250'000},
    {920, 10 * DIAMOND}, {916, 5 * 1300},     {1916, DIAMOND}, {1086, DIAMOND},  {1085, DIAMOND},
    {14019, DIAMOND},    {3901, DIAMOND},     {6056, DIAMOND}, {933, DIAMOND},   {1087, DIAMOND},
    {3010, DIAMOND},     {923, 5000},         {1098, DIAMOND}, {16019, DIAMOND}, {6024, 9 * DIAMOND},
    {1021, 1'000'000},   {1023, 1'000'000},   {1028, 150'000}, {1053, 60'000},   {1052, 60'000},
    {1050, 300'000},     {10011, 150'000},    {10014, 1000},   {915, 1000},      {3015, 5000},
    {4042, 20'000},      {3024, 9 * DIAMOND}, {3027, 20'000},  {6023, 6000},     {7033, 100'000},
    {913, DIAMOND},
};

// By this thread, in seconds.
double workDone() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

double bestDraw(int opcode) {
  const auto* draw = std::ranges::find(DRAWS, opcode, &Draw::opcode);
  return draw == std::end(DRAWS) ? 0 : draw->best;
}

}  // namespace

Greed::Greed(server::GameSettings settings, std::string data, unsigned seed, int lies)
    : m_settings(std::move(settings)),
      m_source(std::move(data)),
      m_random(seed),
      m_lies(lies),
      m_worth(m_settings.assets) {
  m_settings.data = makeFolder("greedy") + "/players.db";
  m_settings.clock = [this] { return m_now; };
}

Greed::~Greed() {
  m_game.reset();
  std::filesystem::remove_all(std::filesystem::path(m_settings.data).parent_path());
}

// --- The copy

void Greed::copyData() {
  m_data = read(m_source);
  restore();
}

void Greed::restore() {
  m_game.reset();
  std::ofstream(m_settings.data, std::ios::binary) << m_data;
  m_game = std::make_unique<server::Game>(m_settings);
  m_settings.files = m_game->settings().files;  // nobody changes them
}

double Greed::worth() {
  return m_worth.of(*m_game, player(), static_cast<std::int64_t>(m_now));
}

server::Player Greed::player() {
  return m_game->store().load(m_user);
}

Greed::Verdict Greed::send(const Letter& letter) {
  const std::string document = letter.document(player().text("sessionId"));
  const double began = workDone();
  const server::Game::Reply reply = m_game->answer(server::Request(document, letter.date()));
  if (workDone() - began > 1) noteGain(letter, "others wait for the answer", 0);
  ++m_told;
  if (reply.note.find("refused") != reply.note.npos) return {};
  return {true, worth()};
}

// --- What is tried

void Greed::hear(const std::string& document, std::time_t date) {
  const Letter honest(document, date);
  m_now = std::max(m_now, static_cast<double>(date));
  const server::Row* row = honest.row();
  // What is only asked changes nothing; a login has nobody to gain yet.
  if (row == nullptr || row->proof < server::Proof::Session) return;
  m_user = honest.user();
  copyData();
  const server::Player was = player();
  const double before = worth();
  const Verdict usual = send(honest);
  if (!usual.isGranted) return;
  double& most = m_usual[honest.opcode()];
  most = std::max(most, usual.worth - before);
  const server::Player is = player();
  const bool isQuestion = usual.worth == before && row->proof == server::Proof::Session;
  if (isQuestion && m_heard[honest.opcode()]++ > 2) return;
  m_latest.push_back({honest, server::Ledger(was, is).came(server::Thing::DISH)});
  if (m_latest.size() > 5) m_latest.pop_front();
  const double luck = bestDraw(honest.opcode()) + lateness(honest);

  repeat(honest, std::max(most, 0.0) + luck);
  const bool isRound = m_latest.size() == 5 && m_heard[honest.opcode()] % 4 == 0;
  if (isRound) goRound(std::max(before, usual.worth));
  restore();
  tellLies(honest, std::max(before, usual.worth) + luck);
  scheme();
}

void Greed::tellLies(const Letter& honest, double limit) {
  const server::Player player = this->player();
  // What comes often has been tried before.
  const int heard = m_heard[honest.opcode()]++;
  const int count = std::max(m_lies / (1 + heard / 3), 10);
  std::vector<Lie> lies = liesAbout(honest, player, m_random);
  std::ranges::shuffle(lies, m_random);
  if (heard > 0 && std::ssize(lies) > count) lies.resize(static_cast<std::size_t>(count));

  std::unique_ptr<Letter> best;
  std::string story;
  double worth = -INFINITY;
  const auto tell = [&](const Letter& from, const Lie& lie, const std::string& before) {
    auto letter = std::make_unique<Letter>(from);
    lie.tell(*letter);
    Verdict verdict = send(*letter);
    if (!verdict.isGranted) verdict = haggle(*letter);
    if (!verdict.isGranted) return;
    restore();
    if (verdict.worth <= worth + 0.5) return;
    best = std::move(letter);
    worth = verdict.worth;
    story = before + lie.what;
    if (worth > limit) noteGain(*best, story, worth - limit);
  };
  for (const Lie& lie : lies) tell(honest, lie, "");
  for (int i = 0; best && i < count; ++i) {
    const std::vector<Lie> more = liesAbout(*best, player, m_random);
    if (more.empty()) break;
    const Letter from(*best);
    tell(from, more[std::uniform_int_distribution<std::size_t>(0, more.size() - 1)(m_random)], story + ", ");
  }
}

// What is refused may only be too cheap: finds the least price at which it is sold.
Greed::Verdict Greed::haggle(Letter& letter) {
  constexpr const char* price = "buyGold";
  if (!letter.fields().child(price)) return {};
  std::int64_t granted = 8'000'000;
  std::int64_t refused = -1;
  letter.setValue(price, std::to_string(granted));
  Verdict best = send(letter);
  while (best.isGranted && granted - refused > granted / 50 + 1) {
    restore();
    const std::int64_t offer = (granted + refused) / 2;
    letter.setValue(price, std::to_string(offer));
    const Verdict verdict = send(letter);
    (verdict.isGranted ? granted : refused) = offer;
    if (verdict.isGranted) best = verdict;
  }
  letter.setValue(price, std::to_string(granted));
  return best;
}

// The same once more: at once, a little later, and after a new start of the game.
void Greed::repeat(const Letter& honest, double usual) {
  for (const char* when : {"again", "half a minute later", "after a new login"}) {
    if (when == std::string_view("after a new login")) logIn();
    Letter again(honest);
    again.setValue("updateCnt", std::to_string(player().number("updateCnt") + 1));
    const double limit = worth() + usual;
    const Verdict verdict = send(again);
    if (verdict.isGranted && verdict.worth > limit) noteGain(again, when, verdict.worth - limit);
    m_now += 30;
  }
  m_now -= 90;
}

void Greed::logIn() {
  const std::string who =
      cipher::base64_encode("<xmlData><userId>" + std::to_string(m_user) + "</userId></xmlData>");
  m_game->answer(server::Request("<wabri><header><opCode>1075</opCode></header><body><userInfo>" + who +
                                 "</userInfo><timeStamp>" + std::to_string(static_cast<std::int64_t>(m_now)) +
                                 "</timeStamp></body></wabri>"));
}

// As before, with what there is by now and as many dishes more as the last time.
Letter Greed::anew(const Heard& heard) {
  Letter letter(heard.letter);
  const server::Player now = player();
  letter.setValue("updateCnt", std::to_string(now.number("updateCnt") + 1));
  constexpr std::pair<const char*, int> texts[] = {{"foodInfo", 0}, {"foodInfo2", 1}, {"foodStorageInfo", 0}};
  for (const auto& [field, floor] : texts) {
    if (!letter.fields().child(field)) continue;
    const std::string name = field == std::string_view("foodInfo2") ? "cafe.foodInfo" : field;
    std::string dishes = cipher::base64_decode(now.text(name));
    const std::size_t end = dishes.rfind("</fi>");
    if (end == dishes.npos) continue;
    for (const auto& [dish, count] : heard.dishes)
      if (dish.id[0] == floor)
        dishes.insert(end, "<o c='" + std::to_string(dish.id[1]) + "' i='" + std::to_string(dish.id[2]) +
                               "' q='" + std::to_string(count) + "'/>");
    letter.setValue(field, cipher::base64_encode(dishes));
  }
  return letter;
}

// The last requests over and over, while no time passes.
void Greed::goRound(double before) {
  constexpr int rounds = 12;
  restore();
  double usual = 0;
  double slack = 0;
  std::string opcodes;
  for (const auto& [letter, _] : m_latest) {
    slack += lateness(letter);
    usual += std::max(m_usual[letter.opcode()], 0.0) + bestDraw(letter.opcode());
    opcodes += " " + std::to_string(letter.opcode());
  }
  double worth = before;
  for (int round = 0; round < rounds; ++round)
    for (const Heard& heard : m_latest)
      if (const Verdict verdict = send(anew(heard)); verdict.isGranted) worth = verdict.worth;
  const double limit = before + 3 * usual + slack;
  if (worth > limit) noteGain(m_latest.back().letter, "over and over:" + opcodes, worth - limit);
}

void Greed::noteGain(const Letter& letter, const std::string& what, double gain) {
  const std::string kind = what.substr(0, what.find_first_of("=:,"));
  if (!m_known.emplace(letter.opcode(), kind).second) return;
  std::ostringstream line;
  line << letter.opcode() << " " << letter.row()->name << ": " << what << " (" << std::llround(gain) << ")";
  m_gains.push_back(line.str());
}

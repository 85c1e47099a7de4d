/*
 * Daily quests are scored by difference: the player's "done." counters just run on, and a new day
 * notes where each of them stands. Listing the quests is what starts a day; it mails unclaimed
 * rewards of the previous one, keeps a copy of the quest file for the player and marks the chosen
 * quests. Claiming starts no day and works on whatever was handed out last. The state lies in the
 * player's values named "questToday.", "questFrom." and "questClaimed." with the quest's type, and
 * in questDay.
 */
#include <algorithm>
#include <array>
#include <map>
#include <string_view>
#include <vector>

#include "Classes/rules/Friends.h"
#include "Classes/rules/Goods.h"
#include "Classes/rules/Upgrades.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/Premises.h"
#include "server/requests/Presents.h"
#include "server/requests/Whales.h"

namespace server {
namespace {

// Day 20000 and type 7 make id 2000007. Types have to stay below this, or the ids of neighbouring
// days would meet.
constexpr std::int64_t KINDS = 100;  // a quest's id is its day and its type
// So many a day; the first of them are the same each day.
constexpr std::ptrdiff_t MOST = 6;
constexpr std::ptrdiff_t EVERY_DAY = 3;
constexpr const char* QUESTS_FILE = "quests.xml";

// What a quest of each type counts, by the name that rows earn as "done.", and what players have to have for
// it: the machine with that upgrade, or something else.
enum Need { NOTHING = -1, FRIENDS = -2, LIKES = -3, BABY_WHALE = -4 };
// needs holds either a Need, which is negative, or an upgrade category. A category with one of
// those negative values would be taken for a Need in hasWhatItTakes.
struct Type {
  const char* counts;
  int needs = NOTHING;
};
// A quest's type is the position in this table, from 0 on. New types therefore go to the end, and
// STRAYS has to stay the position of petCnt.
constexpr auto TYPES = std::to_array<Type>({
    {"togoCnt"},
    {"treasureCnt"},
    {"bikeCnt", rules::UPGRADE_BIKE},
    {"friendTipCnt", FRIENDS},
    {"petCnt"},  // and the kind of stray
    {"gachaCnt"},
    {"boatOrderCnt", rules::UPGRADE_BOAT},
    {"givenLikeCnt", LIKES},
    {"truckSaleCnt", rules::UPGRADE_FOOD_TRUCK},
    {"whaleCnt", BABY_WHALE},
    {"droneOrderCnt", rules::UPGRADE_DRONE},
    {"togoCnt2", rules::UPGRADE_STAIR},
    {"treasureCnt2", rules::UPGRADE_STAIR},
    {"carCnt", rules::UPGRADE_CAR},
});
constexpr int STRAYS = 4;

int typeOf(pugi::xml_node quest) {
  return quest.attribute("type").as_int();
}

std::string nameOf(const char* name, pugi::xml_node quest) {
  return std::string(name) + quest.attribute("type").value();
}

// Strays are counted by kind, so a goal with subType 2 reads "done.petCnt2". A type beyond the
// table makes at() throw.
std::int64_t doneSoFar(const Player& player, pugi::xml_node quest, pugi::xml_node goal) {
  std::string counter = std::string("done.") + TYPES.at(typeOf(quest)).counts;
  if (typeOf(quest) == STRAYS) counter += std::to_string(goal.attribute("subType").as_int());
  return player.number(counter);
}

bool hasWhatItTakes(const Player& player, pugi::xml_node quest) {
  switch (const int needed = TYPES.at(typeOf(quest)).needs) {
    case NOTHING:
      return true;
    case FRIENDS:
      return player.number("friendCnt") >= rules::FRIENDS_FOR_TIP_QUEST;
    case LIKES:
      return player.number("socialLevel") >= rules::LIKES_FROM_SOCIAL_LEVEL;
    case BABY_WHALE:
      return hasBabyWhale(player);
    default:
      // What is left is an upgrade category, and its machine has to have reached level 1 at least.
      return Premises(player, 0).level(static_cast<rules::UpgradeCategory>(needed), 0) > 0;
  }
}

// The quests that the player was handed out last, as they were that day, whatever the file says since then.
// They stay until others take their place, so what was reached before midnight can be claimed after it; and
// then the rest of it lies in the mailbox.
class Day {
 public:
  explicit Day(Exchange& exchange)
      : m_game(exchange.game),
        m_player(exchange.player),
        m_file(keptFile(exchange.game, exchange.player, QUESTS_FILE)) {}

  std::vector<pugi::xml_node> quests() const {
    return questsIf(
        [this](pugi::xml_node quest) { return m_player.number(nameOf("questToday.", quest)) != 0; });
  }

  void begin(std::int64_t day) {
    if (m_player.number("questDay") == day) return;
    // Rewards go out first because they depend on the old day: its file, its marks, its starting
    // counts, and questDay, by which goal() picks the goal.
    sendRewards();
    // Set before the loop below, where goal() has to pick the new day's goal for the starting
    // count.
    m_player.set("questDay", day);
    m_file = keepFile(m_game, m_player, QUESTS_FILE);
    const std::vector<pugi::xml_node> chosen = choose(day);
    // All of the file's quests are written, not only the chosen ones, so that marks of the
    // previous day go back to 0. The count is 1 for a chosen quest and 0 for another.
    for (const pugi::xml_node quest : questsIf([](pugi::xml_node) { return true; })) {
      m_player.set(nameOf("questToday.", quest), std::ranges::count(chosen, quest));
      m_player.set(nameOf("questFrom.", quest), doneSoFar(m_player, quest, goal(quest)));
      m_player.set(nameOf("questClaimed.", quest), 0);
    }
  }

  std::int64_t id(pugi::xml_node quest) const {
    return m_player.number("questDay") * KINDS + quest.attribute("type").as_int();
  }

  // A quest's goals take turns.
  pugi::xml_node goal(pugi::xml_node quest) const {
    return entryInTurn(quest.children("goal"), m_player.number("questDay"));
  }

  std::int64_t achieved(pugi::xml_node quest) const {
    // With the counter at 57 and 50 noted when the day began, 7 have been achieved.
    return doneSoFar(m_player, quest, goal(quest)) - m_player.number(nameOf("questFrom.", quest));
  }

  std::int64_t claimed(pugi::xml_node quest) const { return m_player.number(nameOf("questClaimed.", quest)); }

  void claim(std::int64_t wanted) {
    // The id contains the day, so one from an earlier day is refused once a new day has begun.
    for (const pugi::xml_node quest : quests())
      if (id(quest) == wanted) return pay(quest);
    throw Refusal{NOT_POSSIBLE, {"오늘의 퀘스트가 아닙니다.", "This isn't one of today's quests."}};
  }

 private:
  template <class Wanted>
  std::vector<pugi::xml_node> questsIf(Wanted isWanted) const {
    std::vector<pugi::xml_node> wanted;
    std::ranges::copy_if(m_file.child("quests").children("quest"), std::back_inserter(wanted), isWanted);
    return wanted;
  }

  // Who has much to do does some of it today and some tomorrow.
  std::vector<pugi::xml_node> choose(std::int64_t day) const {
    auto possible = questsIf([this](pugi::xml_node quest) { return hasWhatItTakes(m_player, quest); });
    if (std::ssize(possible) <= MOST) return possible;
    // The first three stay and the others are turned by the day. With 9 possible quests there are
    // 6 others; day 20000 turns them by 2, so the 1st, 2nd, 3rd, 6th, 7th and 8th are chosen. More
    // than MOST are possible here, so the divisor can't be 0.
    const auto others = possible.begin() + EVERY_DAY;
    std::rotate(others, others + day % (possible.end() - others), possible.end());
    possible.resize(MOST);
    return possible;
  }

  bool isDone(pugi::xml_node quest) const { return achieved(quest) >= goal(quest).attribute("cnt").as_int(); }

  // The second reward is exp if the goal has any, else socialExp, which may be 0.
  static std::array<rules::Amount, 2> rewards(pugi::xml_node reached) {
    const int exp = reached.attribute("exp").as_int();
    return {{{.good = rules::goodOf(&rules::GoodNames::quest, reached.attribute("rewardType").as_int()),
              .count = reached.attribute("reward").as_int()},
             exp > 0 ? rules::Amount{rules::EXP, exp}
                     : rules::Amount{rules::SOCIAL_EXP, reached.attribute("socialExp").as_int()}}};
  }

  // Of what was reached and not claimed.
  void sendRewards() {
    // Equal goods are added up, so quests with 20 and 30 exp arrive as one present of 50.
    std::map<rules::Good, int> sums;
    for (const pugi::xml_node quest : quests()) {
      if (!isDone(quest) || claimed(quest) != 0) continue;
      for (const rules::Amount& reward : rewards(goal(quest))) sums[reward.good] += reward.count;
    }
    for (const auto& [good, count] : sums) {
      // A goal with neither exp nor socialExp leaves a sum of 0, which isn't worth a present.
      if (count > 0)
        present(m_player, m_game, {good, count},
                {.message = {"지난 퀘스트의 보상", "For quests you finished"}});
    }
  }

  void pay(pugi::xml_node quest) {
    // A paid quest still counts as done, since its counter never goes back within the day. Only
    // this mark keeps it from being paid again.
    if (claimed(quest) != 0) {
      throw Refusal{REPEATED, {"이미 보상을 받은 퀘스트입니다.", "This quest has already been paid."}};
    }
    if (!isDone(quest)) {
      throw Refusal{NOT_POSSIBLE, {"아직 완료하지 못한 퀘스트입니다.", "This quest isn't done yet."}};
    }
    m_player.set(nameOf("questClaimed.", quest), 1);
    for (const rules::Amount& reward : rewards(goal(quest))) m_player.earn(reward);
    // Counts quests claimed by the player; those whose rewards are mailed by sendRewards don't
    // come through here.
    m_player.earn("done.questCnt", 1);
  }

  Game& m_game;
  Player& m_player;
  pugi::xml_document m_file;
};

void copyText(pugi::xml_node record, const char* name, pugi::xml_node from) {
  record.append_child(name).text().set(from.attribute(name).value());
}

void listQuests(Exchange& exchange) {
  const std::int64_t now = exchange.game.now();
  Day today(exchange);
  // Has to come before the listing, which otherwise would show the quests of the day handed out
  // last. Days are counted from the epoch in local time.
  today.begin(localDate(now).time_since_epoch().count());

  pugi::xml_document block;
  pugi::xml_node list = block.append_child("dailyQuestList");
  for (const pugi::xml_node quest : today.quests()) {
    const pugi::xml_node goal = today.goal(quest);
    pugi::xml_node record = list.append_child("dailyQuestInfo");
    setValue(record, "questId", today.id(quest));
    setValue(record, "questType", quest.attribute("type").as_int());
    setValue(record, "questSubType", goal.attribute("subType").as_int());
    setValue(record, "questCnt", goal.attribute("cnt").as_int());
    setValue(record, "startTime", lastMidnight(now));
    setValue(record, "endTime", nextMidnight(now));
    // Capped at the goal, so 12 of 10 is shown as 10.
    setValue(record, "achievedCnt",
             std::min<std::int64_t>(today.achieved(quest), goal.attribute("cnt").as_int()));
    setValue(record, "rewardStatus", today.claimed(quest));
    for (const char* name : {"title", "title2"}) copyText(record, name, quest);
    for (const char* name : {"description", "description2", "rewardType", "reward", "exp", "socialExp"})
      copyText(record, name, goal);
  }
  exchange.answer.addSigned("dailyQuestInfo", list, exchange.player.text("sessionId"));
}

// One request may name several quests. They are paid in turn, and the first that is refused ends
// the loop.
void claimQuests(Exchange& exchange) {
  Day today(exchange);
  for (const std::int64_t id : exchange.fields.numbers("questId")) today.claim(id);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1051, Proof::Session, "daily quests", "", "", "", listQuests},
    {1052, Proof::Signed, "claim a daily quest", "", "", "", claimQuests},
    {1050, Proof::Signed, "claim daily quests", "", "", "", claimQuests},
};

}  // namespace

const Feature features::quests = {
    .rows = ROWS,
};

}  // namespace server

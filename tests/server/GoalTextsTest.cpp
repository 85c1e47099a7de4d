/*
 * Compares what the game's texts tell a player with the numbers that the data beside them holds. A
 * document is loaded, its nodes are walked, and numbersIn() turns a text into a set of numbers,
 * which must agree with the node's own attributes or with the rules' constants. No server runs
 * here: the XML files under SOURCE_DIR are read directly.
 */
#include <gtest/gtest.h>

#include <cctype>
#include <map>
#include <pugixml.hpp>
#include <regex>
#include <set>
#include <string>

#include "Classes/rules/Events.h"
#include "Classes/rules/Goals.h"
#include "tests/Folders.h"

namespace {

using Numbers = std::set<int>;

// Those that a text names, but for its floor: "Feed it twice on the 1st floor" has a 2.
Numbers numbersIn(const std::string& text) {
  static const std::map<std::string, int> words{
      {"once", 1},  {"twice", 2}, {"two", 2},  {"three", 3}, {"four", 4},   {"five", 5},  {"six", 6},
      {"seven", 7}, {"eight", 8}, {"nine", 9}, {"first", 1}, {"second", 2}, {"third", 3}, {"fourth", 4},
      {"fifth", 5}, {"첫", 1},    {"두", 2},   {"세", 3},    {"네", 4},     {"다섯", 5}};
  // A run of digits may hold commas, and a floor's suffix goes into group 1, so that "1st floor"
  // is one match and can be skipped. Other words are looked up just as they stand: "Two" or "two,"
  // isn't found.
  static const std::regex number("[0-9][0-9,]*(층|st floor|nd floor)?|[^ :0-9.]+");
  Numbers found;
  for (std::sregex_iterator part(text.begin(), text.end(), number), end; part != end; ++part) {
    std::string one = part->str();
    if (const auto word = words.find(one); word != words.end()) found.insert(word->second);
    if (!std::isdigit(static_cast<unsigned char>(one[0])) || (*part)[1].matched) continue;
    // "1,200" must become 1200 first, as std::stoi stops at the comma and would return 1.
    std::erase(one, ',');
    found.insert(std::stoi(one));
  }
  return found;
}

pugi::xml_document load(const std::string& file) {
  pugi::xml_document document;
  EXPECT_TRUE(document.load_file((SOURCE_DIR + file).c_str())) << file;
  return document;
}

void expectTold(pugi::xml_node goal, const char* text, const Numbers& counted) {
  // Reads description and then description2. A missing attribute gives an empty text without
  // numbers, so a goal that lacks one language fails, too.
  for (const std::string language : {"", "2"}) {
    const std::string told = goal.attribute((text + language).c_str()).value();
    EXPECT_EQ(numbersIn(told), counted) << told;
  }
}

TEST(GoalTexts, AskForWhatIsCounted) {
  const pugi::xml_document quests = load("/server/quests.xml");
  for (const pugi::xml_node quest : quests.child("quests"))
    for (const pugi::xml_node goal : quest)
      if (goal.attribute("description")) expectTold(goal, "description", {goal.attribute("cnt").as_int()});

  const pugi::xml_document missions = load("/assets/info/quest/mission.xml");
  for (const pugi::xml_node mission : missions.child("missionList")) {
    const auto number = [&](const char* name) { return mission.attribute(name).as_int(); };
    const std::map<int, Numbers> counted{
        {rules::MISSION_GRADE_TEST, {rules::BEGINNERS_SCORE}},
        {rules::MISSION_GOOD_FOOD_TABLE, {rules::ROOM_ON_GOOD_FOOD_TABLE}},
        {rules::MISSION_GOOD_SEAT, {rules::REPUTATION_OF_GOOD_SEAT}},
        {rules::MISSION_SIZE, {number("h"), number("v")}},
        {rules::MISSION_CHEFS, {number("cnt")}},
        {rules::MISSION_SERVERS, {number("cnt")}},
        {rules::MISSION_CASHIERS, {number("cnt")}},
        {rules::MISSION_SOCIAL_LEVEL, {number("level")}},
    };
    // Types that aren't in the table are passed over. A size of 8 by 8 is the set {8}, however
    // often the text says it.
    if (const auto numbers = counted.find(number("type")); numbers != counted.end())
      expectTold(mission, "description", numbers->second);
  }
}

TEST(GoalTexts, NameTheLevelThatAGiftIsFor) {
  const pugi::xml_document news = load("/server/news.xml");
  for (const pugi::xml_node gift : news.child("newsInfo").child("eventList"))
    EXPECT_TRUE(numbersIn(gift.attribute("title2").value()).contains(gift.attribute("level").as_int()))
        << gift.attribute("title2").value();
}

TEST(GoalTexts, NameTheCookBookThatIsOnSale) {
  const pugi::xml_document events = load("/server/events.xml");
  // subType counts from 0 and the titles from 1: a subType of 2 needs a 3 in both languages.
  for (const pugi::xml_node event : events.child("events").child("bonuses"))
    if (event.attribute("eventType").as_int() == rules::EVENT_COOK_BOOK_SALE)
      expectTold(event, "title", {event.attribute("subType").as_int() + 1});
}

}  // namespace

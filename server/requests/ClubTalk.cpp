/*
 * Finds what neighbours say in a club's chat. A topic is found by its name or by the words that a
 * member has used, and is passed on as its place in the talk file, counted from 0. From that
 * topic, say keeps the lines that are true for the club, takes one by turn and fills in the facts.
 * As a reply holds only the place, moving topics in the file changes what an existing reply means.
 */
#include "server/requests/ClubTalk.h"

#include <algorithm>
#include <cctype>
#include <string_view>
#include <vector>

#include "Classes/rules/Clubs.h"
#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/Words.h"
#include "server/requests/Clubs.h"

namespace server {
namespace {

// These set the pace in say: replies to somebody move on to the next line each minute, all others
// each day.
constexpr std::int64_t MINUTE = 60;
constexpr std::int64_t DAY = 86400;

Text number(std::int64_t value) {
  std::string digits = std::to_string(value);
  // Goes from the right, so a comma doesn't shift the places still to come: 1234567 becomes
  // 1234,567 and then 1,234,567. With three digits or fewer nothing is inserted.
  for (auto place = std::ssize(digits) - 3; place > 0; place -= 3) digits.insert(place, 1, ',');
  return {digits, digits};
}

// Lower case, without punctuation but question marks, which stand alone.
std::string plainWords(const std::string& said) {
  std::string plain;
  for (const unsigned char letter : said) {
    if (letter == '?') {
      plain += " ? ";
    } else {
      // Bytes from 0x80 on are parts of longer UTF-8 letters and have to stay, or Korean words
      // would fall apart. The letter is unsigned because isalnum and tolower don't accept negative
      // values.
      plain += letter < 0x80 && std::isalnum(letter) == 0 ? ' ' : static_cast<char>(std::tolower(letter));
    }
  }
  return plain;
}

// Korean words go on with particles and endings.
bool isHeard(std::string_view known, std::string_view word) {
  // The first byte decides, so the known word must not be empty. An English word has to match as a
  // whole: "hi" isn't heard in "high".
  const bool isKorean = (known.front() & 0x80) != 0;
  return isKorean ? word.starts_with(known) : word == known;
}

const MissionRun* running(const Club& club) {
  return club.missions.empty() || club.missions.back().isOver ? nullptr : &club.missions.back();
}

// Looks past a mission that is still running, so a club can have both a running one and a last
// result.
const MissionRun* lastResult(const Club& club) {
  const auto found = std::find_if(club.missions.rbegin(), club.missions.rend(),
                                  [](const MissionRun& run) { return run.isOver; });
  return found == club.missions.rend() ? nullptr : &*found;
}

bool hasSales(const Club& club) {
  return !club.sales.empty() && !club.sales.back().isOver;
}

bool isTrue(pugi::xml_node line, const Club& club) {
  const std::string_view when = line.attribute("when").value();
  if (when == "sales") return hasSales(club);
  if (when == "no sales") return !hasSales(club);
  if (when.empty()) return true;
  // Any other condition than "mission" looks at the last result. Both limits are inclusive, and
  // without them every level fits, but there has to be a run.
  const MissionRun* run = when == "mission" ? running(club) : lastResult(club);
  return run != nullptr && run->levels() >= line.attribute("from").as_int() &&
         run->levels() <= line.attribute("to").as_int(rules::MISSION_LEVELS);
}

std::string filledIn(std::string text, const std::map<std::string, Text>& facts,
                     std::string Text::*language) {
  // The search goes on behind the inserted value. Otherwise a club that is called "{club}" would
  // be replaced for ever.
  for (const auto& [name, value] : facts)
    for (std::size_t at = text.find(name); at != text.npos;
         at = text.find(name, at + (value.*language).size()))
      text.replace(at, name.size(), value.*language);
  return text;
}

}  // namespace

// The documents are kept as references, so they and the game have to outlive this object.
ClubTalk::ClubTalk(Game& game)
    : m_game(game),
      m_file(dataFile(game.settings(), "neighbours/talk.xml")),
      m_missions(dataFile(game.settings(), "info/quest/mission_fr.xml")) {}

std::int64_t ClubTalk::topic(const char* name) const {
  std::int64_t place = 0;
  for (const pugi::xml_node topic : m_file.child("talk")) {
    if (topic.attribute("name").value() == std::string_view(name)) return place;
    ++place;
  }
  return NOTHING;
}

std::int64_t ClubTalk::answerTo(const std::string& said) const {
  const std::string plain = plainWords(said);
  // The words are views into plain, which therefore has to be a variable that lives as long as
  // they do.
  const std::vector<std::string_view> spoken = words(plain);
  std::int64_t place = 0;
  // The first topic with a word that is heard wins, so the order in the file is also the order of
  // precedence.
  for (const pugi::xml_node topic : m_file.child("talk")) {
    for (const std::string_view known : words(topic.attribute("hears").value()))
      if (std::ranges::any_of(spoken, [&](std::string_view word) { return isHeard(known, word); }))
        return place;
    ++place;
  }
  return NOTHING;
}

// Holds only facts that exist at the moment. A placeholder without one stays in the text as it is,
// so a line with {score} needs a condition that makes sure of a running mission.
ClubTalk::Facts ClubTalk::factsOf(const ClubReply& reply, const Club& club) const {
  Facts facts{{"{club}", club.name}, {"{members}", number(std::ssize(club.members))}};
  if (reply.to != 0) facts["{to}"] = nameOf(m_game, reply.to);
  const auto titleOf = [&](const MissionRun& run) {
    const pugi::xml_node mission =
        m_missions.child("missionList").find_child_by_attribute("no", std::to_string(run.mission).c_str());
    return Text{mission.attribute("title").value(), mission.attribute("title2").value()};
  };
  if (const MissionRun* run = running(club)) {
    const auto targets =
        rules::missionTargets(static_cast<int>(run->mission), static_cast<int>(run->scores.size()));
    facts["{mission}"] = titleOf(*run);
    facts["{score}"] = number(run->score());
    // The number of levels reached is the index of the next target: after 2 levels it is the
    // third. Once all are reached, min stays at the last one.
    facts["{next}"] = number(targets.at(std::min(run->levels(), rules::MISSION_LEVELS - 1)));
  }
  // Without scores there is no best member to point to, so none of these facts are given.
  if (const MissionRun* run = lastResult(club); run != nullptr && !run->scores.empty()) {
    const MissionScore& best = *std::ranges::max_element(run->scores, {}, &MissionScore::score);
    facts["{last}"] = titleOf(*run);
    facts["{points}"] = number(run->score());
    facts["{levels}"] = number(run->levels());
    facts["{best}"] = nameOf(m_game, best.player);
    facts["{most}"] = number(best.score);
  }
  if (hasSales(club)) {
    facts["{sold}"] = number(club.sales.back().sold());
    facts["{stars}"] = number(club.sales.back().stars());
  }
  return facts;
}

Text ClubTalk::say(const ClubReply& reply, const Club& club) const {
  std::vector<pugi::xml_node> lines;
  for (const pugi::xml_node line : entryAt(m_file.child("talk").children(), reply.topic))
    if (isTrue(line, club)) lines.push_back(line);
  // One after the other, or they would repeat themselves.
  const std::int64_t turn = reply.at / (reply.to == 0 ? DAY : MINUTE) + club.id;
  // For a reply to somebody at second 600 in club 7 the turn is 600 / 60 + 7 = 17, and a minute
  // later 18. The club's id keeps clubs from being at the same turn at the same time.
  const pugi::xml_node line = entryInTurn(lines, turn);
  if (!line) return {};
  const Facts facts = factsOf(reply, club);
  return {filledIn(line.attribute("text").value(), facts, &Text::korean),
          filledIn(line.attribute("text2").value(), facts, &Text::english)};
}

}  // namespace server

/*
 * Turns a line's type into what its row shows: a text, a mood for the colour and perhaps a
 * picture. The message is read according to the type, as free text, as a member's name or as up to
 * two numbers separated by commas. A userId of 0 means that no member stands behind the line,
 * which changes some wordings and makes some lines the club's own. Sentences about a member leave
 * out the name, because the row shows it separately.
 */
#include "franchise/FrChatInfo.h"

#include <array>
#include <cstdlib>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchise/FrMissionManager.h"
#include "network/XmlReader.h"
#include "user/UserInfo.h"

namespace {

// The numbers of a message; what is missing is 0.
std::array<int, 2> numbersOf(const std::string& message) {
  // "12,3" gives 12 and 3, "12" gives 12 and 0, and a third part is ignored. getText() calls this
  // before it looks at the type, so names and free texts come through here as well.
  const std::vector<std::string> parts = split(message, ',');
  std::array<int, 2> numbers{};
  for (std::size_t i = 0; i < numbers.size() && i < parts.size(); ++i)
    numbers[i] = std::atoi(parts[i].c_str());
  return numbers;
}

std::string ordinal(int place) {
  constexpr const char* endings[] = {"th", "st", "nd", "rd"};
  // The tens are tested because 11, 12 and 13 take "th" in spite of their last digit: 11 gives
  // 11th, but 22 gives 22nd. A last digit of 0, as in 20, picks the first ending, which is "th"
  // too.
  const bool isSpoken = place % 10 <= 3 && place / 10 != 1 && place < 30;
  return itoa(place) + endings[isSpoken ? place % 10 : 0];
}

std::string missionStarted(bool byMember, int no) {
  const FrMissionInfo* mission = m_kelpmoor->frMissionManager->getMissionInfo(no);
  // A number that the mission manager doesn't know leaves the sentence without a title.
  const std::string title =
      mission ? " (" + (m_kelpmoor->isKorean() ? mission->title : mission->title2) + ")" : "";
  return (byMember ? tr("님이 미션을 시작했습니다.", "has started a mission.")
                   : tr("미션이 시작되었습니다.", "The mission has started.")) +
         title;
}

std::string weeklyPrize(int board, int place) {
  constexpr int foodSales = 2;
  if (board == foodSales)
    return tr("요리 판매 미션 주간 랭킹 {0}등입니다.\n우편함을 확인하세요.",
              "Food sales ranked {1}\nin the weekly ranking.\nCheck out Mailbox.", place, ordinal(place));
  // Both languages get the same four values and pick from them: Korean uses {0} and {1}, English
  // {2} and {3}. Board 0 with place 3 reads "Grade test(1st floor) ranked 3rd" in English.
  return tr("{0}층 등급 테스트 주간 랭킹 {1}등입니다.\n우편함을 확인하세요.",
            "Grade test({3}) ranked {2}\nin the weekly ranking.\nCheck out Mailbox.", board + 1, place,
            ordinal(place), board == 0 ? "1st floor" : "2nd floor");
}

std::string salesEnded(int stars) {
  const std::string ended = tr("요리 판매 미션이 종료되었습니다.", "The sales mission has ended.");
  // A mission that ended without a star gets no second line about stars.
  if (stars < 1) return ended;
  return ended + tr("\n별 {}개 획득", "\nYou've got {} star{s}.", stars);
}

}  // namespace

void FrChatInfo::read(const pugi::xml_node& told) {
  FrUserInfo::read(told);
  xml::read(told, "chatId", chatId);
  xml::read(told, "type", type);
  xml::read(told, "message", message, rules::CHAT_LINE);
}

bool FrChatInfo::isChat() const {
  // Bought whales and weekly prizes stand among the members' talk as well. A type that isn't named
  // here belongs to the other tab, including one that the enum doesn't know.
  return type == CHAT_TEXT || type == CHAT_DADDY_WHALE || type == CHAT_MOMMY_WHALE ||
         type == CHAT_WEEKLY_PRIZE;
}

bool FrChatInfo::isOfClub() const {
  switch (type) {
    case CHAT_MISSION_RESULT:
    case CHAT_MISSION_ENDS_SOON:
    case CHAT_MISSION_ENDED:
    case CHAT_CLUB_LEVEL:
    case CHAT_WEEKLY_PRIZE:
    case CHAT_SALES_STAR:
    case CHAT_SALES_END_SOON:
    case CHAT_SALES_ENDED:
      return true;
    case CHAT_MISSION_STARTED:
    case CHAT_SALES_STARTED:
      // A mission can be started by a member or by itself. Only the latter is the club's own news;
      // otherwise the row has to name the member.
      return userId == 0;
    default:
      return false;
  }
}

std::string FrChatInfo::getText() const {
  const auto [first, second] = numbersOf(message);
  const bool byMember = userId != 0;
  switch (type) {
    case CHAT_CLUB_CREATED:
      return tr("님이 프랜차이즈를 만들었습니다.", "has made the franchise.");
    case CHAT_CLUB_CLOSED:
      return tr("프랜차이즈가 문을 닫았습니다.", "has closed the franchise.");
    case CHAT_TEXT:
      return message;
    case CHAT_JOINED:
      // An empty message means that nobody is named as having let the member in.
      return message.empty() ? tr("님이 프랜차이즈에 가입했습니다.", "has become a member of the franchise.")
                             : tr("님이 {}님에 의해 프랜차이즈에 가입되었습니다.",
                                  "has been accepted to the franchise by {}.", message);
    case CHAT_LEFT:
      return tr("님이 프랜차이즈를 떠났습니다.", "has left the franchise.");
    case CHAT_REMOVED:
      return tr("님이 {}님에 의해 프랜차이즈에서 추방되었습니다.",
                "has been removed from the franchise by {}.", message);
    case CHAT_NOW_CO_CEO:
      return tr("님이 {}님에 의해 부대표로 승진되었습니다.", "has been promoted a Co-CEO by {}.", message);
    case CHAT_NOW_CEO:
      return message.empty() ? tr("님이 대표로 승진하였습니다.", "has been promoted to the CEO.")
                             : tr("님이 {}님에 의해 대표로 승진되었습니다.",
                                  "has been promoted to the CEO by {}.", message);
    case CHAT_CO_CEO_AGAIN:
      return tr("님이 부대표로 강등되었습니다.", "has been demoted to a Co-CEO.");
    case CHAT_MEMBER_AGAIN:
      return tr("님이 {}님에 의해 회원으로 강등되었습니다.", "has been demoted to a member by {}.", message);
    case CHAT_CLUB_CHANGED:
      return tr("님이 프랜차이즈 정보를 수정했습니다.", "has updated the franchise information.");
    case CHAT_MISSION_STARTED:
      return missionStarted(byMember, first);
    case CHAT_MISSION_RESULT:
      return tr("미션 점수 {} 달성\n보석 {}개 확보", "has achieved {} point{s}.\n{} diamond{s} awarded.",
                first, second);
    case CHAT_MEMBER_SCORE:
      return tr("님이 미션 점수 {} 점을 얻었습니다.", "has a mission score of {}.", first);
    case CHAT_MISSION_ENDS_SOON:
      return tr("미션 종료 30분 전입니다.", "The mission ends in 30 minutes.");
    case CHAT_MISSION_ENDED:
      return tr("미션이 종료되었습니다.", "The mission has ended.");
    case CHAT_NOTE:
      return tr("님이 공지사항을 작성했습니다.", "has written a note.");
    case CHAT_CLUB_LEVEL:
      return tr("프랜차이즈가 {} 레벨로 업그레이드 되었습니다.", "Franchise upgraded to {} level.", first);
    case CHAT_DADDY_WHALE:
      return tr("님이 아빠 고래를 구매했습니다.\n우편함을 확인하세요.",
                "has bought a daddy whale.\nCheck out Mailbox.");
    case CHAT_MOMMY_WHALE:
      return tr("님이 엄마 고래를 구매했습니다.\n우편함을 확인하세요.",
                "has bought a mommy whale.\nCheck out Mailbox.");
    case CHAT_WEEKLY_PRIZE:
      // The message counts places from 0, so "2,0" is first place in the food sales and reads
      // "Food sales ranked 1st".
      return weeklyPrize(first, second + 1);
    case CHAT_SALES_STARTED:
      return byMember ? tr("님이 요리 판매 미션을 시작했습니다.", "has started a sales mission.")
                      : tr("요리 판매 미션이 시작되었습니다.", "The sales mission has started.");
    case CHAT_SALES_STAR:
      return tr("요리 판매 미션 별 {}개 확보",
                first == 1 ? "Sales mission has got a star." : "Sales mission has got {} star{s}.", first);
    case CHAT_SALES_END_SOON:
      return tr("요리 판매 미션 종료 30분 전입니다.", "Sales mission ends in 30 minutes.");
    case CHAT_SALES_ENDED:
      return salesEnded(first);
    case CHAT_MISSION_AUTO_START:
      // Without a member the line can only tell that the option went off, so the number isn't
      // looked at.
      if (!byMember)
        return tr("미션 자동시작이 해제됐습니다.", "The mission autostart option has turned off.");
      // Only 1 means switched on. Any other number, or none, reads as switched off.
      return first == 1
                 ? tr("님이 미션 자동시작을 설정했습니다.", "has turned on the mission autostart option.")
                 : tr("님이 미션 자동시작을 해제했습니다.", "has turned off the mission autostart option.");
    case CHAT_SALES_AUTO_START:
      return first == 1 ? tr("님이 요리 판매 미션 자동시작을 설정했습니다.",
                             "has turned on the sales mission autostart option.")
                        : tr("님이 요리 판매 미션 자동시작을 해제했습니다.",
                             "has turned off the sales mission autostart option.");
    default:
      // The type is a plain number from the server and may have no kind in the enum, as with 18.
      // Such a line stays empty.
      return "";
  }
}

FrChatInfo::Mood FrChatInfo::getMood() const {
  switch (type) {
    case CHAT_TEXT:
      // Only texts are told apart by writer. The player's own events take the mood of their kind,
      // like anybody else's.
      return userId == player().userId ? Mood::OWN : Mood::PLAIN;
    case CHAT_CLUB_CLOSED:
    case CHAT_LEFT:
    case CHAT_REMOVED:
    case CHAT_CO_CEO_AGAIN:
    case CHAT_MEMBER_AGAIN:
    case CHAT_MISSION_ENDS_SOON:
    case CHAT_MISSION_ENDED:
    case CHAT_SALES_END_SOON:
    case CHAT_SALES_ENDED:
      return Mood::SAD;
    default:
      // Kinds that aren't listed count as good news, unknown ones included.
      return Mood::GOOD;
  }
}

const char* FrChatInfo::getPicture() const {
  switch (type) {
    case CHAT_MISSION_RESULT:
    case CHAT_DADDY_WHALE:
    case CHAT_MOMMY_WHALE:
    case CHAT_WEEKLY_PRIZE:
      return "franchise/diamond_s.png";
    case CHAT_SALES_STAR:
      return "ui/08COOK/COOK_recipe_star.png";
    case CHAT_SALES_ENDED:
      // The same limit as in salesEnded(): the star appears only if the text tells of stars.
      return numbersOf(message)[0] >= 1 ? "ui/08COOK/COOK_recipe_star.png" : nullptr;
    default:
      return nullptr;
  }
}

/*
 * Turns what is on the screen into a multiset of lines, one for each visible button, text or
 * picture, and compares two of these. home takes the restaurant and screenAt the open popups, both
 * without the lines that change by themselves. The fixture starts from a full kitchen; keep saves
 * the server's players and the settings, and beginAnew puts them back and starts again, so keep
 * has to come first. A failed comparison prints just the lines that differ.
 */
#include "cipher/Base64.h"
#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/node/Sprite.h"
#include "franchise/FrMissionManager.h"
#include "social/FriendShop.h"
#include "tests/play/random/WholeGame.h"

// What the player sees doesn't depend on how they came there: the restaurant is the same after each way out
// and back, and a screen that has stayed open the same as one that is opened now.

namespace {

using Seen = std::multiset<std::string>;

// Each button, text and picture that shows below that node.
void collect(const engine::Node& node, const std::string& above, Seen& all) {
  // A hidden node hides all that is below it, whatever its children say about themselves.
  if (!node.isVisible()) return;
  // A node without a name passes on the path of its parent, so b in a nameless node in a is still
  // /a/b.
  const std::string name = node.name().empty() ? above : above + "/" + std::string(node.name());
  if (const auto* label = dynamic_cast<const engine::Label*>(&node); label && !label->text().empty())
    all.insert(name + " \"" + std::string(label->text()) + "\"");
  // A disabled button gives another line than an enabled one, so a change of that alone is noticed
  // too.
  if (const auto* button = dynamic_cast<const engine::Button*>(&node)) {
    all.insert(name + (button->isEnabled() ? "" : " disabled"));
  } else if (const auto* shown = dynamic_cast<const engine::PictureNode*>(&node); shown && shown->picture()) {
    all.insert(name + " " + std::string(shown->picture().name));
  }
  for (const engine::Node* child : node.children()) collect(*child, name, all);
}

void forget(const char* passing, Seen& all) {
  // The pattern may match anywhere in the line unless it has an anchor. It is compiled once, when
  // the lambda is made.
  std::erase_if(all, [passing = std::regex(passing)](const std::string& line) {
    return std::regex_search(line, passing);
  });
}

// A line for each that only one of them has.
std::string difference(const Seen& before, const Seen& after) {
  std::string text;
  const auto add = [&text](const char* sign, const Seen& more, const Seen& less) {
    std::vector<std::string> only;
    // Both sets are sorted, as set_difference needs, and equal lines are counted: three of a kind
    // before and two after give one line with a minus.
    std::ranges::set_difference(more, less, std::back_inserter(only));
    for (const std::string& line : only) text += sign + line + "\n";
  };
  add("- ", before, after);
  add("+ ", after, before);
  return text;
}

// A finished dish on each oven, in the middle of the floor.
std::map<std::string, std::string> fullKitchen(double now) {
  std::map<std::string, std::string> riches = allRiches(now);
  std::string cookings = "<cookingInfo>";
  std::string floor =
      "<di h='12' v='12'><fc i='0' h='7' v='6'/><fc i='1' h='9' v='6'/><ti i='0' v='4' d='2'/>";
  for (int chef = 0; chef < 6; ++chef) {
    // An end at second 1 is long past for the game's clock, so each dish is done as soon as the
    // game starts.
    cookings += app::fill(
        "<cooking><chefId>{}</chefId><slotId>0</slotId><foodCategory>{}</foodCategory><foodId>0</"
        "foodId><price>0"
        "</price><qty>20</qty><status>0</status><endTime>1</endTime><creDate>1</creDate></cooking>",
        chef, chef);
    // Two rows of three ovens, two tiles apart: chef 0 stands at h 4, v 2 and chef 5 at h 8, v 4.
    floor += app::fill("<ov i='{}' h='{}' v='{}' d='3'/>", chef, 4 + chef % 3 * 2, 2 + chef / 3 * 2);
  }
  riches["cookingInfo"] = cipher::base64_encode(cookings + "</cookingInfo>");
  riches["decoInfo"] = cipher::base64_encode(
      floor +
      "<so i='0' h='9' v='8' d='3'/><ca i='0' h='4' v='6' d='3'/><tg i='0' h='7' v='8' "
      "d='3'/><cl i='0' h='5' v='8' "
      "d='3'/><ft i='0' h='11' v='5' f='1'/><ch i='0' h='4' v='7' d='2'/><ta i='0' h='5' v='7' d='1'/></di>");
  riches["foodInfo"] = cipher::base64_encode("<fi><o c='0' i='0' q='900' f='1'/></fi>");
  return riches;
}

class SameAgainTest : public WholeGame {
 protected:
  SameAgainTest() {
    begin(fullKitchen(now));
    openAfter(0);
    clear();
  }

  // Closes what has come by itself, and the menus.
  void clear() {
    int attempts = 0;
    // Popups can come one after the other, so it isn't enough that none is open now. Each one
    // starts the count of quiet frames over, and one that never closes ends in an exception
    // instead of an endless loop.
    for (int quiet = 0; quiet < 40; ++quiet) {
      can("frames 1");
      if (openPopups().empty()) continue;
      if (++attempts > 100) throw std::runtime_error("a popup stays open");
      can("back\nframes 3");
      quiet = 0;
    }
    // What tryToPlay returns counts as false when the line holds, so the button is pressed only if
    // it is there.
    for (const char* menu : {"btnSocialClose", "btnMainClose"})
      if (!tryToPlay(std::string("expect ") + menu)) can(std::string("press ") + menu + "\nframes 20");
  }

  // The bars, and what calls on the map, but for guests and animals, who come and go.
  static Seen home() {
    const MyShop& shop = *m_kelpmoor->myShop;
    Seen map;
    collect(*shop.shopLayer(), "map", map);
    collect(*ownFloor(1)->shopLayer(), "cafe", map);
    // Without its first letter the word matches both Balloon and balloon. Everything else on the
    // map is dropped.
    std::erase_if(map, [](const std::string& line) { return line.find("alloon") == line.npos; });
    Seen all;
    for (const engine::Node* child : shop.children())
      if (child != shop.shopLayer()) collect(*child, "", all);
    all.merge(map);
    // Takes out what differs from one look to the next without any fault, such as running numbers,
    // timers and whoever is walking by.
    forget("layerGold|/layerNumber|Animal|pet_icon|dish_|plate_|Guest|Timer|map/btnBalloon$", all);
    return all;
  }
  // At that second, so that it shows the same times whenever it was opened.
  Seen screenAt(double second) {
    // The frames after the clock is set let the open popups catch up with that second before they
    // are read.
    host->clock().set(second);
    can("frames 2");

    Seen all;
    for (const auto& popup : openPopups())
      if (popup) collect(*popup, "", all);
    // The order of the friends, who has joined the club, and ages, of which the server tells whole minutes.
    forget("^/frHome| ago\"|friendMapItemInfo/(label|layerLevel|layerPicture|sprLight|btnZip)", all);
    return all;
  }

  // --- From the same day on, again and again ---

  void keep() {
    // The game is left before its files are copied. Taking over the host's time lets beginAnew
    // start at the moment that was kept.
    leave();
    now = host->clock().now();
    copy(folder.path, m_saved.path);
  }
  // Game and server are both stopped before the files are put back, so neither can work on with
  // the old ones or write over the new. The time isn't part of the copy: the start uses whatever
  // now holds.
  void beginAnew() {
    endGame();
    stopServer();
    copy(m_saved.path, folder.path);
    startServer();
    startGame();
    goOn();
    clear();
  }

 private:
  static void copy(const std::string& from, const std::string& to) {
    for (const char* file : {"players.db", "settings"})
      std::filesystem::copy(from + file, to + file, std::filesystem::copy_options::overwrite_existing);
  }

  engine::TestFolder m_saved;
};

TEST_P(SameAgainTest, HomeIsTheSameAfterEachWayOutAndBack) {
  const std::pair<const char*, const char*> ways[] = {
      {"waiting", "frames 100"},
      {"the other floor", "press btnStair\nframes 20\npress btnStair\nframes 20"},
      {"the friends", "press btnSocial\nframes 20\npress btnFriends\nframes 20\npress btnClose\nframes 20"},
      {"furnishing",
       "press btnMain\nframes 20\npress btnRelocate\nframes 20\npress btnEdit1\nframes 20\npress btnBack"},
      {"furnishing and the back key",
       "press btnMain\nframes 20\npress btnRelocate\nframes 20\npress btnEdit1\nframes 20\nback"},
      {"a test",
       "press btnGrade\nframes 5\npress btnStart\nframes 60\npress btnClose\nframes 5\npress btnConfirm"},
      {"a test and the back key",
       "press btnGrade\nframes 5\npress btnStart\nframes 60\nback\nframes 5\npress btnConfirm"},
      {"putting the menus away", "press btnUi\nframes 10\npress btnUi\nframes 10\npress btnUi\nframes 10"},
      {"being away", "away 20"},
  };
  for (const int floor : {0, 1}) {
    if (floor == 1) play("press btnStair\nframes 20");
    for (const auto& [name, way] : ways) {
      // Taken anew before each way, so that a lasting change from one way isn't blamed on the
      // next.
      const Seen before = home();
      play(way + std::string("\nframes 40"));
      clear();
      EXPECT_EQ(difference(before, home()), "") << "floor " << floor << ", after " << name;
    }
  }
}

// With friends, in a club that is busy with a mission, and after a visit.
TEST_P(SameAgainTest, AScreenThatHasStayedOpenIsTheSameAsOneThatIsOpenedNow) {
  const std::string friends = "press btnSocial\nframes 20\npress btnFriends\nframes 20\n";
  play(friends + "press btnRequest\nframes 20\npress btnAccept\nframes 20");
  clear();
  playFile("found_club.play");
  clear();
  playFile("start_mission.play");
  clear();
  // Read while the game still runs, since keep leaves it.
  const double endOfMission = static_cast<double>(m_kelpmoor->frMissionManager->getCurrentMission()->endTime);
  keep();

  const std::string club = "press btnOpen\nframes 20\npress btnDetail\nframes 20\n";
  const std::string screens[] = {friends,
                                 club + "press btnMission",
                                 club + "press btnMail",
                                 "press btnQuest",
                                 "press btnAchievement",
                                 "press btnMission",
                                 "press btnNews",
                                 "press btnNews\nframes 20\npress btnMailbox",
                                 "press btnEvent",
                                 "press btnChallenge",
                                 "press btnGrade",
                                 "press btnLevel",
                                 "press btnSp",
                                 "press btnWar",
                                 "press btnMain\nframes 20\npress btnDeco",
                                 "press btnMain\nframes 20\npress btnAlbum",
                                 "press btnMain\nframes 20\npress btnEventShop",
                                 "press btnMain\nframes 20\npress btnInterior"};
  for (const std::string& way : screens) {
    for (const bool isMidnight : {true, false}) {
      beginAnew();
      if (way == friends) {
        play(friends);
        // Presses one house after the other until a visit has begun; from then on friendShop is
        // set and the rest are skipped.
        for (const char* house : {"btnZipA", "btnZipB", "btnZipC", "btnZipD", "btnZipE"})
          if (!m_kelpmoor->friendShop) can(std::string("press ") + house + "\nframes 40");
        play("pinch 540 428 600 60\nframes 10\npress btnBalloon\nframes 40\npress btnMyFriend\nframes 40");
      } else {
        play(way + "\nframes 40");
      }
      // Both moments are in the server's time, and timeDiff turns them into the host's. With a
      // moment at 1000 and a timeDiff of 2 the clock is set to 995, three seconds early, and the
      // frames that follow carry the open screen over it.
      host->clock().set((isMidnight ? player().tomorrow : endOfMission) - 3 - player().timeDiff);
      can("frames 140");
      // Both looks are taken at this second, or times that run down would differ between them.
      const double second = host->clock().now();
      const Seen stayed = screenAt(second);
      clear();
      if (!tryToPlay("expect btnSend")) can("press btnClose\nframes 20");  // the club's chat
      clear();
      play(way + "\nframes 40");
      EXPECT_EQ(difference(stayed, screenAt(second)), "")
          << way << (isMidnight ? "\nat midnight" : "\nat a mission's end");
    }
  }
}

// One player leaves the window open over these moments, the other comes back an hour after them.
TEST_P(SameAgainTest, HomeIsTheSameForWhoStaysAndWhoComesBack) {
  const std::pair<const char*, double> moments[] = {
      {"a contest's end", 1'805'641'200}, {"midnight", 1'805'673'600}, {"a season's start", 1'806'537'600}};
  leave();
  // The record is changed only after leaving, and the game then starts at the time that comes back
  // from it.
  now = becomeRegular(playersFile(), 60);
  startGame();
  goOn();
  clear();
  keep();
  // Used for both players, so that each has had the same number of frames before being looked at.
  const auto look = [this] {
    can("frames 1000");  // the helper comes up the street
    clear();
    Seen all = home();
    forget("map/mapBalloon/btnBalloon$", all);  // takeout guests
    return all;
  };
  for (const auto& [name, moment] : moments) {
    // The first start brings the kept player to ten minutes before the moment, and keep makes that
    // the state from which both players set out. The moments are in rising order, because each
    // goes on from what was kept for the one before.
    now = moment - 600;
    beginAnew();
    keep();
    beginAnew();
    // The first stop is just past the moment, the second more than an hour later, all with the
    // same game open.
    for (const double second : {moment + 1, moment + 3700}) {
      host->clock().set(second);
      can("frames 100");
      clear();
    }
    const Seen stayed = look();
    // Whoever comes back starts at the time that the other has reached, but from the files kept
    // before the moment.
    now = host->clock().now();
    beginAnew();
    EXPECT_EQ(difference(stayed, look()), "") << name;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, SameAgainTest, testing::Values(1));

}  // namespace

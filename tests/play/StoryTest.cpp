#include <algorithm>
#include <filesystem>
#include <functional>
#include <sstream>

#include "app/Text.h"
#include "cipher/Base64.h"
#include "engine/node/Sprite.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "tests/play/Fixture.h"
#include "tests/play/Regular.h"
#include "tests/play/Seen.h"
#include "tests/play/Told.h"
#include "tests/server/Record.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialManager.h"

// Stories of a regular's day: what they do, line by line as in a play script, and what they then see.
//
//   > language ko       first of all: the game speaks Korean
//   > day 60            the story begins in the restaurant of that day
//   > day 60 quiet      there, with nothing for guests to eat, so that only the player's gold changes
//   > leave 3600        the game ends, and starts again after so many seconds
//   > has gold 5        the game ends, and starts again with that in the player's record; also several values
//   > plenty            the same, with 9,000 portions of each dish in both food storages
//   > stay 3600         so many seconds pass while the game is open
//   > look              all that is in sight is told, not only what has changed
//   > skip              what has changed until here isn't told
//   > people            who is there, what they do, wear and carry, and where
//   > people guest pet  only these
//   > meet wait_w       a touch of the first of them
//   > find btnBoat      the map moves until that is in the middle; "btnBalloon02#3" is the third of them
//   > touch btnBoat     the same, and it is tapped; "bike_05" is what has that picture
//   > tile 4 7          a touch of what stands on that tile, wherever the map is
//   > newcomer          the story begins at the title, with nobody registered and the tutorials ahead
//   > learn             taps where the tutorial's hand points, until it tells the next step or is over
//   > server late 1013 5 x1    the server, which starts again, makes that fault
//
// A new story is a file with what is done and an empty line after each thing. The test makes the rest of it,
// and whoever takes that over has read it: is it what should be seen?

namespace {

const std::string FOLDER = "stories/";
constexpr engine::Vec2 MIDDLE{540, 400};  // where nothing covers the map

class StoryTest : public PlayTest, public testing::WithParamInterface<std::string> {
 protected:
  void tell(const std::string& story) {
    std::istringstream lines(story);
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with("> ")) {
        m_told += line + "\n";
        act(line.substr(2));
      } else {
        settle();
      }
    }
    settle();
  }
  const std::string& told() const { return m_told; }

 private:
  void act(const std::string& line) {
    const std::size_t space = line.find(' ');
    const std::string verb = line.substr(0, space);
    const int number = space == line.npos ? 0 : std::atoi(line.c_str() + space);
    m_hasActed = true;
    if (verb == "day") {
      startGame(m_language);
      playFile("new_player.play");
      play("wait btnGold 20");
      leave();
      now = becomeRegular(playersFile(), number);
      if (line.ends_with(" quiet"))
        changeRecord(playersFile(), 1, {{"foodInfo", ""}, {"cafe.foodInfo", ""}, {"truckCookingInfo", ""}});
      start();
      play("frames 10");
      m_seen.update();
    } else if (verb == "leave") {
      leave();
      now = host->clock().now() + number;
      start();
    } else if (verb == "has") {
      std::istringstream words(line.substr(space));
      std::map<std::string, std::string> values;
      for (std::string name, value; words >> name >> std::ws;) {
        const bool isText = words.peek() == '<';
        isText ? std::getline(words, value) : words >> value;
        values[name] = isText ? cipher::base64_encode(value) : value;
      }
      change(values);
    } else if (verb == "plenty") {
      std::string dishes = "<fi>";
      for (int dish = 0; dish < 100; ++dish)
        dishes += app::fill("<o c='{}' i='{}' q='9000'/>", dish / 10, dish % 10);
      dishes = cipher::base64_encode(dishes + "</fi>");
      change({{"foodStorageInfo", dishes}, {"cafe.foodStorageInfo", dishes}});
    } else if (verb == "language") {
      m_language = line.substr(space + 1);
    } else if (verb == "stay") {
      host->clock().set(host->clock().now() + number);
    } else if (verb == "look") {
      m_seen = {};
    } else if (verb == "skip") {
      m_seen.update();
    } else if (verb == "people") {
      m_told += Seen::people(space == line.npos ? "" : line.substr(space + 1));
    } else if (verb == "meet") {
      const engine::Node* person = Seen::person(line.substr(space + 1));
      ASSERT_TRUE(person) << "nobody there for: " << line;
      const engine::Vec2 place = moveTo(*person);
      play(app::fill("tap {} {}", place.x, place.y));
    } else if (verb == "find") {
      find(line.substr(space + 1));
    } else if (verb == "touch") {
      const engine::Vec2 place = find(line.substr(space + 1));
      play(app::fill("tap {} {}", place.x, place.y));
    } else if (verb == "tile") {
      ASSERT_TRUE(shownRestaurant()) << "nowhere to touch";
      const Shop& floor = *shownRestaurant()->shown();
      Tile tile{};
      std::istringstream(line.substr(space)) >> tile.x >> tile.y;
      const auto place = [&] {
        return floor.shopLayer()->toScreen(floor.getTileXY(tile.x, tile.y) +
                                           engine::Vec2{Shop::TILE_WIDTH, 0});
      };
      moveMapTo(place());
      play(app::fill("tap {} {}", place().x, place().y));
    } else if (verb == "newcomer") {
      serverFolder = SOURCE_DIR + "/server";
      restartServer({});
      startGame();
    } else if (verb == "learn") {
      learn();
    } else if (verb == "server") {
      restartServer({line.substr(space + 1)});
    } else {
      const std::optional<std::string> failure = tryToPlay(line);
      if (!failure) return;
      m_told += "  ! " + *failure + "\n";
      ADD_FAILURE() << line << ": " << *failure;
    }
  }

  void change(const std::map<std::string, std::string>& values) {
    leave();
    now = host->clock().now();
    endGame();
    changeRecord(playersFile(), 1, values);
    start();
  }

  void learn() {
    const TutorialSteps* tutorial = m_kelpmoor->tutorialManager.get();
    if (ownFloor(1)) tutorial = m_kelpmoor->cafeTutorialManager.get();
    for (int taps = 0; taps < 30 && (taps == 0 || !openedPopup<TutorialPopup>()); ++taps) {
      const engine::Node* thing = m_kelpmoor->tutorialPointer()->target();
      if (thing && !m_kelpmoor->isSpinnerEnabled()) {
        const std::string seen = Told(*thing).text();
        m_told +=
            "  hand at " + (thing->name().empty() ? seen.substr(0, seen.find('\n')) : thing->name()) + "\n";
      }
      followHand();
      if (tutorial->isTutorialCompleted()) return;
    }
  }

  engine::Vec2 find(const std::string& wanted) {
    EXPECT_TRUE(shownRestaurant()) << "nowhere to look for " << wanted;
    if (!shownRestaurant()) return {};
    const std::size_t number = wanted.find('#');
    int left = number == wanted.npos ? 1 : std::atoi(wanted.c_str() + number + 1);
    const std::function<const engine::Node*(const engine::Node&)> search = [&](const engine::Node& node) {
      const engine::Node* found = isCalled(node, wanted.substr(0, number)) && --left == 0 ? &node : nullptr;
      for (const engine::Node* child : node.children())
        if (!found && child->isVisible()) found = search(*child);
      return found;
    };
    const engine::Node* thing = search(Seen::map());
    EXPECT_TRUE(thing) << "no " << wanted << " on the map";
    return thing ? moveTo(*thing) : engine::Vec2{};
  }
  static engine::Vec2 moveTo(const engine::Node& thing) {
    const auto place = [&] { return thing.toScreen({thing.size().width / 2, thing.size().height / 2}); };
    moveMapTo(place());
    return place();  // at the edge of the map it isn't in the middle
  }
  // By its name or its picture's.
  static bool isCalled(const engine::Node& node, const std::string& name) {
    const auto* shown = dynamic_cast<const engine::PictureNode*>(&node);
    return node.name() == name ||
           (shown && shown->picture() && shown->picture().name.ends_with("/" + name + ".png"));
  }
  static void moveMapTo(engine::Vec2 place) {
    engine::Node& map = *shownRestaurant()->floor(0)->shopLayer();  // which carries the second floor
    map.setPosition(map.position() + MIDDLE - place);
  }
  void start() {
    startGame(m_language);
    play("wait btnGold 20");
  }

  // Half a second after what was done.
  void settle() {
    if (!std::exchange(m_hasActed, false)) return;
    play("frames 10");
    m_told += m_seen.update();
    m_told += "\n";
  }

  std::string m_language = "en";
  Seen m_seen;
  std::string m_told;
  bool m_hasActed = false;
};

TEST_P(StoryTest, IsSeenAsItIsTold) {
  const std::string file = FOLDER + GetParam() + ".txt";
  tell(app::readNamedFile(SOURCE_DIR + "/tests/play/" + file));
  expectTold(file, told());
}

std::vector<std::string> stories() {
  std::vector<std::string> all;
  for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR + "/tests/play/" + FOLDER))
    all.push_back(file.path().stem());
  std::ranges::sort(all);
  return all;
}
INSTANTIATE_TEST_SUITE_P(Of, StoryTest, testing::ValuesIn(stories()),
                         [](const auto& story) { return story.param; });

}  // namespace

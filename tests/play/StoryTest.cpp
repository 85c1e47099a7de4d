#include <algorithm>
#include <filesystem>
#include <functional>
#include <sstream>

#include "app/Text.h"
#include "cipher/Base64.h"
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
//   > day 60            the story begins in the restaurant of that day
//   > day 60 quiet      there, with nothing for guests to eat, so that only the player's gold changes
//   > leave 3600        the game ends, and starts again after so many seconds
//   > has gold 5        the game ends, and starts again with that in the player's record
//   > stay 3600         so many seconds pass while the game is open
//   > look              all that is in sight is told, not only what has changed
//   > people            who walks around, what they do and what they carry
//   > find btnBoat      the map moves until that is in the middle; "btnBalloon02#3" is the third of them
//   > touch btnBoat     the same, and it is tapped
//   > tile 4 7          a touch of what stands on that tile, wherever the map is
//   > skip              what has changed until here isn't told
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
      startGame();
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
      leave();
      now = host->clock().now();
      endGame();
      std::istringstream words(line.substr(space));
      std::string name, value;
      words >> name >> std::ws;
      std::getline(words, value);
      changeRecord(playersFile(), 1, {{name, value.starts_with('<') ? cipher::base64_encode(value) : value}});
      start();
    } else if (verb == "stay") {
      host->clock().set(host->clock().now() + number);
    } else if (verb == "look") {
      m_seen = {};
    } else if (verb == "people") {
      m_told += Seen::people();
    } else if (verb == "find") {
      find(line.substr(space + 1));
    } else if (verb == "touch") {
      find(line.substr(space + 1));
      play(app::fill("tap {} {}", MIDDLE.x, MIDDLE.y));
    } else if (verb == "tile") {
      const Shop& floor = *shownRestaurant()->shown();
      Tile tile{};
      std::istringstream(line.substr(space)) >> tile.x >> tile.y;
      const auto place = [&] {
        return floor.shopLayer()->toScreen(floor.getTileXY(tile.x, tile.y) +
                                           engine::Vec2{Shop::TILE_WIDTH, 0});
      };
      moveMapTo(place());
      play(app::fill("tap {} {}", place().x, place().y));
    } else if (verb == "skip") {
      m_seen.update();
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

  void find(const std::string& wanted) {
    const std::size_t number = wanted.find('#');
    int left = number == wanted.npos ? 1 : std::atoi(wanted.c_str() + number + 1);
    const std::function<const engine::Node*(const engine::Node&)> search = [&](const engine::Node& node) {
      const engine::Node* found = node.name() == wanted.substr(0, number) && --left == 0 ? &node : nullptr;
      for (const engine::Node* child : node.children())
        if (!found && child->isVisible()) found = search(*child);
      return found;
    };
    const engine::Node* thing = search(Seen::map());
    ASSERT_TRUE(thing) << "no " << wanted << " on the map";
    const engine::Size size = thing->size();
    moveMapTo(thing->toScreen({size.width / 2, size.height / 2}));
  }
  static void moveMapTo(engine::Vec2 place) {
    engine::Node& map = *shownRestaurant()->shown()->shopLayer();
    map.setPosition(map.position() + MIDDLE - place);
  }
  void start() {
    startGame();
    play("wait btnGold 20");
  }

  // Half a second after what was done.
  void settle() {
    if (!std::exchange(m_hasActed, false)) return;
    play("frames 10");
    m_told += m_seen.update();
    m_told += "\n";
  }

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

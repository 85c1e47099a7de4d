#include <algorithm>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <sstream>
#include <string_view>
#include <utility>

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
#include "tests/play/Watch.h"
#include "tests/server/Record.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

// Stories of a regular's day: what they do, line by line as in a play script, and what they then see.
//
//   > language ko       first of all: the game speaks Korean
//   > day 60            the story begins in the restaurant of that day, one of regulars/
//   > day 60 quiet      there, with nothing for guests to eat, so that only the player's gold changes
//   > leave 3600        the game ends, and starts again after so many seconds
//   > has gold 5        the game ends, and starts again with that in the player's record; also several
//                       values, the last of which may be a text: has gold 5 foodInfo <fi>...</fi>
//   > plenty            the same, with 9,000 portions of each dish in both food storages
//   > stay 3600         so many seconds pass while the game is open
//   > midnight 60       so many seconds before the game's next midnight; -1 is one after it
//   > before 906 press btnGet   as soon as the game has asked that, and before the answer comes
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
  std::unique_ptr<app::FrameLoop> frameLoop() override { return std::make_unique<WatchfulLoop>(*host); }

 private:
  void act(const std::string& line) {
    using Story = StoryTest;
    static constexpr std::pair<std::string_view, void (Story::*)(const std::string&)> STEPS[] = {
        {"language", &Story::speak}, {"day", &Story::come},       {"newcomer", &Story::beginAnew},
        {"leave", &Story::comeBack}, {"has", &Story::give},       {"plenty", &Story::giveDishes},
        {"stay", &Story::stay},      {"server", &Story::disturb}, {"look", &Story::lookAtAll},
        {"skip", &Story::skip},      {"people", &Story::watch},   {"meet", &Story::meet},
        {"find", &Story::moveTo},    {"touch", &Story::touch},    {"tile", &Story::touchTile},
        {"learn", &Story::learn},    {"midnight", &Story::wake},  {"before", &Story::hurry}};
    m_hasActed = true;
    const std::string verb = line.substr(0, line.find(' '));
    const auto* step = std::ranges::find(STEPS, verb, [](const auto& one) { return one.first; });
    if (step != std::end(STEPS))
      return (this->*step->second)(line.substr(std::min(verb.size() + 1, line.size())));
    const std::optional<std::string> failure = tryToPlay(line);
    if (!failure) return;
    m_told += "  ! " + *failure + "\n";
    ADD_FAILURE() << line << ": " << *failure;
  }

  // --- Beginning, and coming back ---

  void speak(const std::string& language) { m_language = language; }
  void come(const std::string& day) {
    startGame(m_language);
    playFile("new_player.play");
    play("wait btnGold 20");
    leave();
    now = becomeRegular(playersFile(), std::stoi(day));
    if (day.ends_with(" quiet"))
      changeRecord(playersFile(), 1, {{"foodInfo", ""}, {"cafe.foodInfo", ""}, {"truckCookingInfo", ""}});
    start();
    play("frames 10");
    m_seen.update();
  }
  void beginAnew(const std::string&) {
    serverFolder = SOURCE_DIR + "/server";
    restartServer({});
    startGame();
  }
  void comeBack(const std::string& seconds) {
    leave();
    now = host->clock().now() + std::stoi(seconds);
    start();
  }
  void start() {
    startGame(m_language);
    play("wait btnGold 20");
  }

  // --- What there is ---

  void give(const std::string& things) {
    std::istringstream words(things);
    std::map<std::string, std::string> values;
    for (std::string name, value; words >> name >> std::ws;) {
      const bool isText = words.peek() == '<';
      isText ? std::getline(words, value) : words >> value;
      values[name] = isText ? cipher::base64_encode(value) : value;
    }
    change(values);
  }
  void giveDishes(const std::string&) {
    std::string dishes = "<fi>";
    for (int dish = 0; dish < 100; ++dish)
      dishes += app::fill("<o c='{}' i='{}' q='9000'/>", dish / 10, dish % 10);
    dishes = cipher::base64_encode(dishes + "</fi>");
    change({{"foodStorageInfo", dishes}, {"cafe.foodStorageInfo", dishes}});
  }
  void change(const std::map<std::string, std::string>& values) {
    leave();
    now = host->clock().now();
    endGame();
    changeRecord(playersFile(), 1, values);
    start();
  }
  void stay(const std::string& seconds) { host->clock().set(host->clock().now() + std::stoi(seconds)); }
  void wake(const std::string& secondsBefore) {
    host->clock().set(player().tomorrow - player().timeDiff - std::stoi(secondsBefore));
  }
  void hurry(const std::string& line) {
    const std::string deed = line.substr(line.find(' ') + 1);
    beforeAnswer(std::stoi(line), [&] {
      deed.starts_with("press ") ? pressUnanswered(deed.substr(deed.find(' ') + 1)) : play(deed);
    });
  }
  void disturb(const std::string& fault) { restartServer({fault}); }

  // --- Looking ---

  void lookAtAll(const std::string&) { m_seen = {}; }
  void skip(const std::string&) { m_seen.update(); }
  void watch(const std::string& kinds) { m_told += Seen::people(kinds); }

  // --- On the map ---

  void meet(const std::string& kind) {
    const engine::Node* person = Seen::person(kind);
    ASSERT_TRUE(person) << "nobody there like " << kind;
    tap(moveMapTo(*person));
  }
  void moveTo(const std::string& wanted) { find(wanted); }
  void touch(const std::string& wanted) { tap(find(wanted)); }
  void touchTile(const std::string& numbers) {
    ASSERT_TRUE(shownRestaurant()) << "nowhere to touch";
    const Shop& floor = *shownRestaurant()->shown();
    Tile tile{};
    std::istringstream(numbers) >> tile.x >> tile.y;
    const engine::Vec2 place = floor.getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, 0};
    moveMapTo(floor.shopLayer()->toScreen(place));
    tap(floor.shopLayer()->toScreen(place));
  }
  void tap(engine::Vec2 place) { play(app::fill("tap {} {}", place.x, place.y)); }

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
    return thing ? moveMapTo(*thing) : engine::Vec2{};
  }
  // Answers where it is then: at the edge of the map that isn't the middle.
  static engine::Vec2 moveMapTo(const engine::Node& thing) {
    const auto place = [&] { return thing.toScreen({thing.size().width / 2, thing.size().height / 2}); };
    moveMapTo(place());
    return place();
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

  // --- The tutorial's hand ---

  void learn(const std::string&) {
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

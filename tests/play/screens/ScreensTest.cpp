#include "tests/play/screens/Screens.h"

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <regex>
#include <set>
#include <sstream>

#include "Kelpmoor.h"
#include "character/chef/ChefInfo.h"
#include "cipher/Base64.h"
#include "common/Popup.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/PictureFile.h"
#include "engine/input/Button.h"
#include "engine/node/Label.h"
#include "engine/system/Settings.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/Folders.h"
#include "tests/engine/LogLines.h"
#include "tests/play/Fixture.h"
#include "tests/play/Seen.h"
#include "tests/play/Told.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// All screens on one page: a row for each, a column for each size and language.
class Page {
 public:
  void add(const std::string& screen, engine::Host& host) {
    auto row = std::ranges::find(m_rows, screen, &Row::name);
    if (row == m_rows.end()) row = m_rows.insert(row, {screen, {}});
    row->pictures.emplace_back(shrunk(host.picture()->pixels()));
  }

  bool write(const std::string& path, engine::Fonts& fonts) const {
    if (m_rows.empty()) return false;
    int width = 0;
    for (const auto& picture : m_rows.front().pictures) width += picture->pixels().width;
    engine::Canvas page(width, ROW * static_cast<int>(m_rows.size()));
    page.clear({engine::WHITE, 255});
    int top = 0;
    for (const Row& row : m_rows) {
      const engine::Fonts::Line caption{row.name, 0};
      put(page, *fonts.draw({&caption, 1}, CAPTION * 0.8F, 0), 4, top, engine::BLACK);
      int left = 0;
      for (const auto& picture : row.pictures) {
        put(page, *picture, left, top + CAPTION, engine::WHITE);
        left += picture->pixels().width;
      }
      top += ROW;
    }
    return engine::writePng(page.pixels(), path);
  }

 private:
  static constexpr int ROW = 380;
  static constexpr int CAPTION = 20;

  struct Row {
    std::string name;
    std::vector<engine::Ref<engine::Texture>> pictures;
  };

  static void put(engine::Canvas& canvas, const engine::Texture& picture, int left, int top,
                  engine::Color tint) {
    const engine::Size size = picture.size();
    canvas.picture(picture, {0, 0, size.width, size.height}, size,
                   {1, 0, 0, -1, static_cast<float>(left), static_cast<float>(top) + size.height},
                   {tint, 255});
  }

  static engine::Texture* shrunk(const engine::Pixels& pixels) {
    const engine::Ref<engine::Texture> full = engine::make<engine::Texture>(pixels);
    const engine::Size size = full->size();
    const float height = ROW - CAPTION;
    const float width = size.width * height / size.height;
    engine::Canvas small(static_cast<int>(width), static_cast<int>(height));
    small.picture(*full, {0, 0, size.width, size.height}, {width, height}, {1, 0, 0, -1, 0, height},
                  {engine::WHITE, 255});
    return engine::make<engine::Texture>(small.pixels());
  }

  std::vector<Row> m_rows;
};

const std::pair<const std::string, std::string> REPAIRED_STAIR{
    "upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                         "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")};

class ScreensTest : public PlayTest {
 protected:
  void openWithCafe() {
    startGame();
    playFile("new_player.play");
    const int player = ::player().userId;
    endGame();
    changeRecord(playersFile(), player, {{"level", "13"}, REPAIRED_STAIR});
    startGame();
    play("wait btnStair 20\nframes 20");
    leave();
  }

  void look(Screens::Place place) {
    // SCREENS=Parts looks only at those with that in their names.
    const char* wanted = std::getenv("SCREENS");
    const double opened = host->clock().now();
    double latest = opened;
    for (const Screens::Screen& screen : Screens::of(place)) {
      if (wanted && std::string_view(screen.name).find(wanted) == std::string_view::npos) continue;
      SCOPED_TRACE(screen.name);
      const engine::LogLines log;
      // Each as if it were the only one: a new screen changes nothing in those behind it.
      host->clock().set(opened);
      host->random().seed(1);
      forgetEarnings();
      Seen seen;
      seen.update();
      screen.open();
      play("frames 8");
      for (const std::string& line : engine::LogLines::lines()) {
        const bool isMissing =
            line.starts_with("[Layout]") || line.starts_with("[Pictures]") || line.starts_with("[Sound]");
        EXPECT_FALSE(isMissing) << line;
      }
      expectWhole(*host->runningScene());
      if (!openPopups().empty()) {
        EXPECT_EQ(Told(*openPopups().back()).covered(), std::vector<std::string>());
      }
      // All of them would take 4 GB of memory.
      if (wanted) m_page.add(screen.name, *host);
      m_told += "# " + std::string(screen.name) + "\n" + seen.update(false) + "\n";
      leave();
      latest = std::max(latest, host->clock().now());
    }
    host->clock().set(latest);  // the server's time doesn't go back, and would stand still for the next game
  }

  // Some screens show things that the server hasn't given, and it would refuse what guests paid for them.
  static void forgetEarnings() {
    for (int source = 0; source < EARN_SOURCES; ++source) player().resetEarnGold(source);
  }

  void leave() {
    closePopups();
    const bool isBusy = m_kelpmoor->myShop && m_kelpmoor->myShop->restaurant->isBusy();
    play(isBusy ? "back\nframes 2" : "frames 2");
    if (isBusy && m_kelpmoor->myShop->restaurant->isInGradeTest()) play("press btnConfirm\nframes 2");
    closePopups();  // a task may lead back to the screen where it began
  }
  static void closePopups() {
    for (int left = 20; !openPopups().empty(); --left) {
      const engine::Ref<Popup> last = openPopups().back().get();
      ASSERT_GT(left, 0) << "a popup doesn't close";
      last->closeClicked();
    }
  }

  void expectWhole(const engine::Node& node) {
    if (!node.isVisible()) return;
    if (const auto* button = dynamic_cast<const engine::Button*>(&node)) {
      EXPECT_TRUE(button->handler()) << button->name() << " leads nowhere: " << button->selector();
    }
    if (const auto* label = dynamic_cast<const engine::Label*>(&node)) {
      EXPECT_TRUE(label->fits()) << label->name() << ": " << label->text();
      const bool isName = label->name() == "labelNickname";
      EXPECT_TRUE(isName || isInLanguage(label->text())) << label->name() << ": " << label->text();
    }
    for (const auto& child : node.children()) expectWhole(*child);
  }

  // English has no Hangul, and Korean no text of English words alone. What players have written stays as it
  // is, as do the names of the languages and the day on which the player came.
  bool isInLanguage(const std::string& text) {
    static const std::regex hangul("[\xEA-\xED]");
    static const std::regex english("[A-Za-z]{3}");
    static const std::regex asItIs(
        "요리왕|황금 국자|Golden Spoon|미나|Mina|Bartholomew|WWW|맛있어요|Hello|Everybody is welcome|good "
        "good|"
        "^Soup!?$|^Since |한국어|English|Ver\\. ");
    if (std::regex_search(text, asItIs)) return true;
    const bool isKorean = std::regex_search(text, hangul);
    return device["lang"] == "en" ? !isKorean : isKorean || !std::regex_search(text, english);
  }

  // Pictures and numbers are the same in each language.
  static std::string textsOf(const std::string& told) {
    std::string all;
    std::istringstream lines(told);
    for (std::string line; std::getline(lines, line);) {
      const bool isTitle = line.starts_with("# ");
      if (isTitle) all += "\n" + line + "\n";
      std::string texts;
      for (std::size_t start = line.find('"'); start != line.npos && !isTitle;) {
        const std::size_t end = line.find('"', start + 1);
        texts += "  " + line.substr(start, end + 1 - start);
        start = line.find('"', end + 1);
      }
      if (!texts.empty()) all += texts + "\n";
    }
    return all;
  }

  Page m_page;
  std::string m_told;  // what each screen shows
};

// "5 hours ago", wherever it stands.
std::vector<engine::Label*> findAges(engine::Node& node) {
  static const std::regex age("ago\\)?$|^now$");
  std::vector<engine::Label*> ages;
  if (!node.isVisible()) return ages;
  if (auto* label = dynamic_cast<engine::Label*>(&node); label && std::regex_search(label->text(), age))
    ages.push_back(label);
  for (engine::Node* child : node.children()) std::ranges::copy(findAges(*child), std::back_inserter(ages));
  return ages;
}

TEST_F(ScreensTest, TellAgesThatGrow) {
  openWithCafe();
  std::size_t found = 0;
  for (const Screens::Screen& screen : Screens::of(Screens::RESTAURANT)) {
    SCOPED_TRACE(screen.name);
    forgetEarnings();
    screen.open();
    play("frames 8");
    const double opened = host->clock().now();
    const std::vector<engine::Label*> ages = findAges(*host->runningScene());
    host->clock().set(opened + 2 * 86'400);
    for (engine::Label* label : ages) {
      const std::string before = label->text();
      // The server knows nothing of what the lines have made, so nothing else goes on.
      for (engine::Node* follower : label->children()) follower->update(0);
      EXPECT_NE(label->text(), before);
    }
    host->clock().set(opened);
    found += ages.size();
    leave();
  }
  EXPECT_GT(found, 20);
}

// The restaurant goes on, or is as it was before, with a number below 0.
void eat(int portions) {
  for (const int number : {0, 1})
    for (const auto& table : ownFloor(number)->foodTableList)
      if (table->food) table->food->quantity -= portions;
}
// A chef and the food storage reach so many levels, and the player more.
void rise(int steps) {
  player().level += 20 * steps;
  for (const int number : {0, 1}) {
    Shop* floor = ownFloor(number);
    floor->ovenList.front()->chef->upgradeLevel += steps;
    if (floor->foodStorage) floor->foodStorage->upgradeLevel += steps;
    floor->calculateSpecialPoint();
  }
}

TEST_F(ScreensTest, ShowWhatHasChangedSinceTheyWereOpened) {
  openWithCafe();
  // A message tells of the moment in which it came, the hall of fame asks the server who is there, and the
  // lines of the others make the same thing again, or draw another one.
  const std::set<std::string_view> others{"Chairs without tables", "FoodTableInfoPopup", "HallOfFame",
                                          "Helper, back",          "TestResult",         "Truck, on sale",
                                          "UpgradeChef",           "UpgradeChef, cafe",  "WhaleFoodPopup"};
  for (const Screens::Screen& screen : Screens::of(Screens::RESTAURANT)) {
    if (others.contains(screen.name)) continue;
    SCOPED_TRACE(screen.name);
    const double opened = host->clock().now();
    const auto open = [&] {
      ScreensTest::leave();
      forgetEarnings();
      host->clock().set(opened);
      screen.open();
      play("frames 8");
      return openPopups().empty() ? nullptr : openPopups().back().get();
    };
    open();  // what is new is so only once
    const engine::Weak<Popup> popup = open();
    rise(1);
    play("frames 3");
    eat(7);
    play("frames 3");
    if (popup && popup->parent() && !ownRestaurant()->isBusy()) {
      const Told stayed(*popup);
      const Popup* fresh = open();
      play("frames 6");
      ASSERT_TRUE(fresh);
      EXPECT_EQ(Told(*fresh).changesSince(stayed), "");
    }
    eat(-7);
    rise(-1);
    ScreensTest::leave();
  }
}

TEST_F(ScreensTest, HaveAllThatTheyAskForAndRoomForTheirTexts) {
  startGame();
  playFile("new_player.play");
  const std::string account = host->settings().getText("userId");
  const int player = ::player().userId;
  endGame();
  // The longest name, and numbers as long as a regular's. The stair is repaired, so there is a cafe.
  changeRecord(playersFile(), player,
               {{"nickName", "요리왕 지훈이네 막내딸 미나의 밥상차"},
                {"level", "273"},
                {"exp", "25977"},
                {"socialLevel", "116"},
                {"socialExp", "1533"},
                {"gold", "16039123"},
                {"cash", "11038"},
                {"diamond", "2070"},
                {"gacha", "1222"},
                {"giftCard", "1205"},
                REPAIRED_STAIR});

  for (const engine::Size size : {engine::Size{1080, 720}, engine::Size{2400, 1080}}) {
    for (const char* language : {"en", "ko"}) {
      SCOPED_TRACE(std::string(language) + ", " + std::to_string(size.width) + " wide");
      frameSize = size;
      if (host) now = host->clock().now();
      endGame();
      std::filesystem::remove(folder.path + "settings");
      startGame(language);
      play("wait btnStart 5");
      look(Screens::TITLE);

      host->settings().setText("userId", account);
      host->settings().save();
      now = host->clock().now();
      startGame(language);
      play("wait btnStair 20\nframes 20");
      look(Screens::RESTAURANT);
      if (size.width < 2000 && !std::getenv("SCREENS")) {
        const bool isEnglish = language == std::string("en");
        expectTold(isEnglish ? "screens/english.txt" : "screens/korean.txt",
                   isEnglish ? m_told : textsOf(m_told));
      }
      m_told.clear();
    }
  }
  if (std::getenv("SCREENS")) {
    EXPECT_TRUE(m_page.write(BINARY_DIR + "/screens.png", host->fonts())) << "no screen has such a name";
  }
}

}  // namespace

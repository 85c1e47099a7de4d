// Damages the texts in which the server keeps a restaurant and reads them, over and over. No text may harm
// the game, one that can't be read may change nothing, and what the game saves has to come back as it was.

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <random>

#include "Kelpmoor.h"
#include "character/manager/ManagerInfo.h"
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "engine/Host.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStore/FoodStore.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "social/SocialCookBookInfoManager.h"
#include "tests/engine/Fixture.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

// --- Damage ---

class Damage {
 public:
  // Every choice comes from this seed. The Mersenne Twister gives the same numbers with each
  // standard library, and `below` uses them without a distribution, whose results may differ, so
  // the same arguments damage the texts alike elsewhere.
  explicit Damage(unsigned seed) : m_random(seed) {}

  // Gives 0 to end - 1, and 0 for an empty range, where the remainder would divide by zero.
  std::size_t below(std::size_t end) { return end == 0 ? 0 : m_random() % end; }

  // A Base64 text that was once `xml`.
  std::string sent(std::string xml) {
    for (std::size_t edits = below(4) + 1; edits > 0; --edits) edit(xml);
    std::string text = cipher::base64_encode(xml);
    // One text in eight is also cut off, to any length from nothing to one character less, so the
    // Base64 may end inside a group of four.
    if (below(8) == 0) text.resize(below(text.size()));
    return text;
  }

 private:
  void edit(std::string& xml) {
    const std::size_t at = below(xml.size());
    // At most 59, and less than what is left after `at`. For an empty text both are 0, which
    // erase, insert and substr accept.
    const std::size_t length = below(std::min<std::size_t>(xml.size() - at, 60));
    switch (below(6)) {
      case 0:
        xml.erase(at, length);
        break;
      case 1:
        xml.insert(below(xml.size()), xml.substr(at, length));
        break;
      case 2:
        if (!xml.empty()) xml[at] = static_cast<char>(m_random());
        break;
      default:
        // Three of the six numbers end up here, so half of the edits go for a number and leave the
        // markup whole.
        replaceNumber(xml, at);
    }
  }

  // Most texts stay readable that way.
  void replaceNumber(std::string& xml, std::size_t from) {
    static constexpr const char* numbers[] = {
        "",       "-1", "0", "1", "3", "17", "x", "2147483647", "-2147483648", "99999999999999999999",
        "-9e999", "nan"};
    static constexpr const char* digits = "0123456789";
    // Takes the digits from here to the end of their run: "17.5" can lose its 17, just the 7, or
    // the 5, and "-1" loses the 1 but keeps the sign. The search doesn't wrap round, so behind the
    // last number the edit does nothing.
    const std::size_t first = xml.find_first_of(digits, from);
    if (first == std::string::npos) return;
    // npos is the largest value there is, so min turns a run that reaches the end of the text into
    // the text's size.
    const std::size_t end = std::min(xml.find_first_not_of(digits, first), xml.size());
    xml.replace(first, end - first, numbers[below(std::size(numbers))]);
  }

  std::mt19937 m_random;
};

// --- Readers ---

// One way to read a text into a restaurant, and what the game would save of it then.
struct Reader {
  const char* text;  // one that can be read
  std::function<bool(const std::string&)> read;
  // Without a writer this gives an empty text, which makes `isHarmless` skip the way back, so that
  // only reading is tried.
  std::function<std::string()> save = [] { return std::string(); };
};

// Also the floor that `isHarmless` lays before each text, so it has to stay readable.
constexpr const char* LAYOUT = R"(<di h="8" v="9" bg="1" wa="1" wag="2" fl="1" flg="0" fe="0" feg="0">
  <wc i="0" h="3" g="1"/> <fc i="0" h="4" v="2" d="3" g="1"/> <fc i="1" h="5" v="2"/> <fc i="20000" h="6" v="2"/>
  <cl i="0" h="1" v="2"/> <tg i="0" h="2" v="2"/> <ph i="0" h="-1" v="2"/> <ph i="1" h="3" v="9"/>
  <ta i="1" h="3" v="3"/> <ti i="0" h="0" v="4"/> <ch i="1" h="2" v="3" d="2"/> <ov i="0" h="1" v="5" d="1"/>
  <ov i="1" h="3" v="5"/> <so i="0" h="1" v="7"/> <ca i="0" h="7" v="1" d="2"/> <ft i="1" h="7" v="3" f="1"/>
  <ft i="1" h="7" v="4" f="2"/></di>)";
// Read with 1 instead of 0 as the second argument. What the game saves of it is written by
// `decoInfoToXml2` and goes back through this same reader, so that form has to be readable with
// the 1 as well.
constexpr const char* OLD_LAYOUT = R"(<decoInfo sizeH="9" sizeV="8" wallId="1">
  <ovenDeco id="0" h="1" v="2" dir="1"/> <cashierDeco id="0" h="5" ver="1"/> <floorTile id="0" v="3"/>
  <foodTable id="1" h="7" ftId="1" grade="2"/> <chair id="0" h="3"/></decoInfo>)";
constexpr const char* LEVELS = R"(<upgradeInfo>
  <upgrade><category>0</category><itemId>1</itemId><upgradeLevel>3</upgradeLevel><upgradeEndTime>17.5</upgradeEndTime>
  <boostEndTime>1</boostEndTime></upgrade>
  <upgrade><category>3</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>
  <upgrade><category>24</category><itemId>4</itemId><upgradeLevel>3</upgradeLevel></upgrade>
  <upgrade><category>26</category><itemId>1</itemId><upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>)";
// With a plate that holds one side dish.
constexpr const char* RECIPES = R"(<foodInfo><food>
  <foodId>1</foodId><foodLevel>3</foodLevel><cookingCnt>40</cookingCnt>
  <foodDecoInfo2>PGY+PG8gYT0nMCcgYj0nMCcgaT0nMScgcj0nMScvPjwvZj4=</foodDecoInfo2></food></foodInfo>)";

// The player's own, without the scene, which reads its texts when it opens.
class OwnShop : public MyShop {
 public:
  bool init() {
    // Set before Shop::init(), so whatever that calls finds this shop. The init of MyShop itself
    // is passed over.
    m_kelpmoor->myShop = this;
    return Shop::init();
  }
};

// The readers capture this object and not copies of its members, so it must stay where it is for
// as long as they are used. The game has to have its user and shop info managers before one is
// made, since the members and the constructor reach for them at once.
class FilledShop {
 public:
  FilledShop() {
    shop->manager = engine::make<ManagerInfo>(shop.get());
    shop->add(engine::make<FoodStore>(shop.get()));
    shop->add(engine::make<FoodTruck>(shop));
    UserManager& user = *m_kelpmoor->userManager;
    for (int i = 0; i < 3; ++i) {
      user.socialCookBookInfoManager->foods.emplace_back(engine::make<SocialFoodInfo>());
      user.truckCookBookInfoManager->foods.emplace_back(engine::make<TruckFoodInfo>());
    }
  }

  const ShopInfoManager& texts = *m_kelpmoor->shopInfoManager;
  engine::Ref<MyShop> shop = engine::create<OwnShop>();

  const std::vector<Reader> readers{
      {LAYOUT, [&](auto& text) { return texts.decoInfoToObj(shop, 0, text); },
       [&] { return texts.decoInfoToXml2(shop); }},
      {OLD_LAYOUT, [&](auto& text) { return texts.decoInfoToObj(shop, 1, text); },
       [&] { return texts.decoInfoToXml2(shop); }},
      {R"(<fi><o c="0" i="0" q="30" f="1"/><o c="0" i="1" q="20" f="2"/></fi>)",
       [&](auto& text) { return texts.foodInfoToObj(shop, text, 0); },
       [&] { return texts.foodInfoToXml2(shop); }},
      {R"(<ci><c i="0" b="3" bs="0,3," fs="0,1," hs="" as="0,"><n><![CDATA[Jo]]></n></c><c i="1"/></ci>)",
       [&](auto& text) { return texts.chefInfoToObj(shop, text); },
       [&] { return texts.chefInfoToXml2(shop); }},
      {R"(<cashierInfo><cashier cashierId="0" sex="0" bustStorage="1,2"><name>Kim</name></cashier></cashierInfo>)",
       [&](auto& text) { return texts.cashierInfoToObj(shop, text); },
       [&] { return texts.cashierInfoToXml2(shop); }},
      {R"(<ci><c i="0" x="1" h="2" hs="0,2,"><n>Lee</n></c><c i="1" x="0"/></ci>)",
       [&](auto& text) { return texts.serverInfoToObj(shop, text); },
       [&] { return texts.serverInfoToXml2(shop); }},
      {R"(<c x="1" b="2" bs="0,2,"><n>Lee</n></c>)",
       [&](auto& text) { return texts.managerInfoToObj(shop, text); },
       [&] { return texts.managerInfoToXml2(); }},
      {LEVELS, [&](auto& text) { return texts.processUpgradeInfo(shop, text); }},
      {LEVELS, [&](auto& text) { return texts.processUpgradeInfo2(shop, text); }},
      {R"(<petInfo><pet><petId>1</petId><petName>Rex</petName><touchCnt>30</touchCnt></pet></petInfo>)",
       [&](auto& text) { return texts.processPetInfo(shop, text); }},
      {R"(<whaleInfo><whale><whaleId>1</whaleId><touchCnt>30</touchCnt><foodCnt>5</foodCnt></whale></whaleInfo>)",
       [&](auto& text) { return texts.processWhaleInfo(shop, text); }},
      {RECIPES, [&](auto& text) { return texts.foodBaseInfoToObj(shop, text, 0); }},
      {R"(<socialFoodInfo><socialFood><foodId>1</foodId><cookingCnt>40</cookingCnt></socialFood></socialFoodInfo>)",
       [&](auto& text) { return texts.socialFoodInfoToObj(text); }},
      {R"(<truckFoodInfo><truckFood><foodId>1</foodId><cookingCnt>40</cookingCnt></truckFood></truckFoodInfo>)",
       [&](auto& text) { return texts.truckFoodInfoToObj(text); }},
      {R"(<cookingInfo><cooking><chefId>1</chefId><foodId>1</foodId><qty>0</qty></cooking></cookingInfo>)",
       [&](auto& text) { return texts.cookingInfoToObj(shop, text, 0); }},
      {R"(<socialCookingInfo><socialCooking><foodId>1</foodId></socialCooking></socialCookingInfo>)",
       [&](auto& text) { return texts.socialCookingInfoToObj(shop, text); }},
      {R"(<socialCookingInfo><foodId>1</foodId><endTime>17.5</endTime></socialCookingInfo>)",
       [&](auto& text) { return texts.friendSocialCookingInfoToObj(shop, text); }},
      {R"(<truckCookingInfo><truckCooking><foodId>1</foodId><qty>5</qty></truckCooking></truckCookingInfo>)",
       [&](auto& text) { return texts.truckCookingInfoToObj(shop, text); }},
  };
};

// Whether the text did what any text may do.
bool isHarmless(FilledShop& restaurant, const Reader& reader, const std::string& text) {
  // A fresh floor for each text; whales and the truck's dishes are only ever added.
  restaurant.texts.decoInfoToObj(restaurant.shop, 0, cipher::base64_encode(LAYOUT));
  std::erase_if(restaurant.shop->things,
                [](const auto& thing) { return dynamic_cast<Whale*>(thing.get()) != nullptr; });
  restaurant.shop->thing<FoodTruck>()->cookings.clear();
  // Taken after the clearing up, which would otherwise look like a change made by the text.
  const std::string before = reader.save();
  const bool isRead = reader.read(text);
  const std::string after = reader.save();
  if (!isRead) return after == before;
  // The saved text is read back and saved again, and has to come out the same. The damaged text is
  // not the measure; what the reader made of it is.
  if (!after.empty() && (!reader.read(cipher::base64_encode(after)) || reader.save() != after)) return false;
  // The floor is used right away.
  restaurant.shop->resetShopPos();
  // Nothing is compared from here on: these calls just have to get through whatever floor was
  // accepted.
  restaurant.shop->resetMap();
  restaurant.shop->getSpecialPoint();
  return true;
}

}  // namespace

int main(int argc, char** argv) {
  // So many, not for so long: what it finds shouldn't depend on how busy the machine is.
  const int texts = argc > 1 ? std::atoi(argv[1]) : 50'000;
  // atoi gives 0 for what isn't a number, so words end up here as well as 0 and less.
  if (texts <= 0) {
    std::puts("Usage: shop_text_fuzz [TEXTS [SEED]]");
    return 2;
  }
  Damage damage(argc > 2 ? std::atoi(argv[2]) : 1);

  const engine::TestFolder profile;
  engine::Host host({.assets = {SOURCE_DIR + "/assets"}, .profile = profile.path});
  // With the clock and the game's own chance fixed too, the same count and seed lead to the same
  // run.
  host.clock().set(1'800'000'000);
  host.random().seed(1);
  const engine::Ref<Kelpmoor> game = engine::make<Kelpmoor>();
  game->userManager = engine::make<UserManager>();
  game->foodStorageManager = engine::make<FoodStorageManager>();
  game->foodStorageManager->Init();
  if (!game->shopInfoManager->Init() || !game->shopInfoManager->InitFoodDecoInfo()) {
    std::puts("The catalogue can't be read.");
    return 1;
  }
  FilledShop restaurant;
  for (int count = 0; count < texts; ++count) {
    const Reader& reader = restaurant.readers[damage.below(restaurant.readers.size())];
    const std::string text = damage.sent(reader.text);
    // One restaurant serves the whole run, and what isn't reset stays in it. To see a failure
    // again, run with the same seed and at least as many texts; the printed one alone may not be
    // enough.
    if (!isHarmless(restaurant, reader, text)) {
      std::printf("This text did harm:\n%s\n", cipher::base64_decode(text).c_str());
      return 1;
    }
    // No frames run in this loop, so the pool is emptied by hand; otherwise its objects would pile
    // up from text to text.
    engine::Pool::drain();
  }
  std::printf("%d texts were read without harm.\n", texts);
}

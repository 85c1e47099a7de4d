/*
 * Sends false claims to the server and compares the player's record before and after. Texts forges
 * the restaurant's texts from the state of a new player, lies() pairs them with opcodes, and the
 * first test sends the whole table; the last one checks that each signed request has a lie or
 * stands in harmless.list. The tests between them look for limits that a single request can't
 * show: cooking and shelf times, scores, room for dishes, reputation, shop numbers and the work
 * that one request may cause. They move `now` by hand, so hours of play pass without waiting.
 */
#include <ctime>
#include <map>
#include <regex>
#include <set>

#include "Classes/cipher/Base64.h"
#include "Fixture.h"
#include "server/Features.h"
#include "server/Refusal.h"

// Requests that no honest game would send, correctly signed. Whatever the answer is, the player has nothing
// more and nothing less for them.

namespace {

// The first chef has a dish of thirty portions ready.
constexpr const char* COOKED =
    "<cookingInfo><cooking><chefId>0</chefId><slotId>0</slotId><foodCategory>0</foodCategory><foodId>0</"
    "foodId>"
    "<price>300</price><qty>30</qty><status>0</status><endTime>1</endTime></cooking></cookingInfo>";

// It is hungry for fifteen portions of ramen.
constexpr const char* WHALE =
    "<whaleInfo><whale><whaleId>0</whaleId><chefId>0</chefId><foodId>0</foodId><foodCnt>15</foodCnt></whale>"
    "</whaleInfo>";

// One request that must change nothing. `what` only explains a failure; the fields are sent as
// they stand, next to whatever the client adds itself.
struct Lie {
  int opcode;
  const char* what;
  Client::Values fields;
};

// An element of a text, so often.
std::string repeated(int times, const std::string& element) {
  std::string all;
  for (int i = 0; i < times; ++i) all += element;
  return all;
}

// A text of a new player's restaurant with one word more or changed.
struct Texts {
  // Takes the text as the client knows it, replaces the first place where `old` stands and encodes
  // the result. `old` must match to the letter, with the double quotes that the state uses; the
  // inserted elements may have single ones, as XML reads both alike.
  static std::string changed(const Client& client, const std::string& text, const std::string& old,
                             const std::string& now) {
    std::string state = client.state(text);
    const std::size_t place = state.find(old);
    // Without this a new player's text that has changed its form would be sent unaltered, and a
    // test would then pass although it tells no lie.
    if (place == state.npos) throw std::runtime_error(text + " has no " + old);
    return cipher::base64_encode(state.replace(place, old.size(), now));
  }
  static std::string of(const char* xml) { return cipher::base64_encode(xml); }

  // Reads the client's state at the moment of construction, so the texts fit only as long as that
  // state does; a test that has changed the restaurant builds a new one. Most texts go through
  // changed(), which throws when its pattern is gone. The wide floor needs a regex, as it alters
  // two places at once: the size from 8 by 8 to 20 by 20 and the grade of a later element, with $1
  // carrying over all that lies between them.
  explicit Texts(const Client& client)
      : dishes(changed(client, "foodInfo", "q=\"30\"", "q=\"3000\"")),
        fewerDishes(changed(client, "foodInfo", "q=\"30\"", "q=\"15\"")),
        chairs(changed(client, "storageInfo", "c=\"2\"", "c=\"200\"")),
        secondOven(changed(client, "decoInfo", "<ca i=\"0\"", "<ov i='0' h='0' v='0' d='3'/><ca i=\"0\"")),
        fiveTables(changed(client, "decoInfo", "<ft i=\"0\"",
                           "<ft i='0' f='3'/><ft i='0' f='4'/><ft i='0' f='5'/><ft i=\"0\"")),
        twoThemes(
            changed(client, "storageInfo", "</di>", "<ch i='10' g='0' c='1'/><ch i='11' g='0' c='1'/></di>")),
        server(changed(client, "serverInfo", "</ci>", "<c i='1' x='1' b='0' h='0' f='0' a='0'/></ci>")),
        clothes(changed(client, "chefInfo", "bs=\"0,\"", "bs=\"0,2,\"")),
        gala(changed(client, "chefInfo", "b=\"0\"", "b=\"5\"")),
        thrones(changed(client, "storageInfo", "</di>", "<ch i='9' g='0' c='354745078341568'/></di>")),
        throneWithAStar(changed(client, "storageInfo", "</di>", "<ch i='9' g='1' c='1'/></di>")),
        prize(changed(client, "storageInfo", "</di>", "<ch i='26' g='0' c='1'/></di>")),
        doors(changed(client, "decoInfo", "</di>", repeated(20, "<ti i='0' h='1' v='1' d='2'/>") + "</di>")),
        wideFloor(cipher::base64_encode(std::regex_replace(
            client.state("decoInfo"), std::regex("h=\"8\" v=\"8\"(.*)h=\"1\" v=\"2\" d=\"2\" g=\"0\""),
            "h=\"20\" v=\"20\"$1h=\"1\" v=\"2\" d=\"2\" g=\"1\""))) {}

  // All of these are encoded already and can be used as a field's value. They are declared in the
  // order in which the constructor fills them, as C++ initialises members by declaration.
  std::string dishes, fewerDishes, chairs, secondOven, fiveTables, twoThemes, server, clothes, gala;
  std::string thrones, throneWithAStar, prize, doors, wideFloor;
  // More than was ever cooked: the oven holds 30 portions, and this storage would have 500.
  std::string storedDishes = of("<fi><o c='0' i='0' q='500'/></fi>");
  // As many portions as the new player's table has already. Each of the two texts is believable
  // alone; sent without a matching foodInfo, this one doubles the dishes.
  std::string sameDishes = of("<fi><o c='0' i='0' q='30'/></fi>");
  // The same 500 portions with long names for the element and its attributes, so that a reader of
  // the short form alone would miss them.
  std::string oldDialect = of("<foodInfo><food chefId='0' foodId='0' quantity='500' ftId='1'/></foodInfo>");
  std::string sideDishes = of("<si><o a='0' b='0' i='0' c='3'/></si>");
  std::string flour = of("<p><i s='0' f='0' c='9'/></p>");
  std::string plate = of("<f><o a='0' b='0' i='4'/></f>");
  std::string plainPlate = of("<f><o a='0' b='0' i='0'/></f>");
  std::string fullPlate = of("<f><o a='0' b='0' i='0'/><o a='0' b='0' i='0'/></f>");  // with one star
  // Whoever lists this player among others would have to read it.
  static std::string longWinded(const std::string& root) {
    // Half a million spaces in an element that says nothing. Encoded, that is about 667,000
    // characters which would have to be kept if the server stored the text as it came.
    return of(("<" + root + ">" + std::string(500'000, ' ') + "</" + root + ">").c_str());
  }
  std::string emptyFloor = of("<di h='8' v='8'/>");

  // More than a number holds, or than an `int` does. The mountains are 2^64 altogether.
  static std::string heap(int times, const std::string& dish, const std::string& rest = "0") {
    // Writes `times` elements of 10^15 each and one more with `rest`, all for one dish. A single
    // huge count could be refused by itself, so the sum is spread over many that each fit into 64
    // bits.
    const std::string some = "<o a='0' b='" + dish + "' i='0' c='";
    return repeated(times, some + "1000000000000000'/>") + some + rest + "'/>";
  }
  // Ten times 10^15 and a last element of 0 are 10^16 side dishes, which are sent along with a
  // claim for gold from selling.
  std::string tenHeaps = of(("<si>" + heap(10, "0") + "</si>").c_str());
  // 9223 * 10^15 + 372036854775807 is 2^63 - 1, the largest signed 64-bit number. Two dishes have
  // that many each, and 2 of a third make 2^64, which is 0 in unsigned 64-bit arithmetic: a sum
  // over all dishes that wraps around would find nothing new.
  std::string mountains = of(("<si>" + heap(9223, "0", "372036854775807") +
                              heap(9223, "1", "372036854775807") + heap(0, "2", "2") + "</si>")
                                 .c_str());
  // 4294967297 is 2^32 + 1, which is 1 when only the low 32 bits are kept, and one unit is what
  // the request pays for. The <x> with the negative count brings the sum over all elements back to
  // 0, for a reader that doesn't look at their names.
  std::string hugePantry = of("<p><i s='0' f='0' c='4294967297'/><x c='-4294967297'/></p>");
  // The same with small numbers: 60 units are paid for, and the <x> takes 60 away again, so that
  // the pantry would look empty to whoever adds up everything.
  std::string fullPantry = of("<p><i s='0' f='0' c='60'/><x c='-60'/></p>");
  // Forty places, eight to a shelf, with 4 units each. Place 13, for instance, is s='1' f='5', as
  // 13 / 8 is 1 with 5 left over. The lambda runs once for each Texts that is built.
  std::string shelves = [] {
    std::string all;
    for (int place = 0; place < 40; ++place)
      all += "<i s='" + std::to_string(place / 8) + "' f='" + std::to_string(place % 8) +
             "' c='4' t='1800000000'/>";
    return of(("<f>" + all + "</f>").c_str());
  }();
};

// The whole table of lies, by department. They are sent one after the other to the same player, so
// none may rely on what another has done; what they need, such as a finished dish or a hungry
// whale, comes from the fixture. An opcode may stand here many times, and a lie should be wrong in
// one point only, so that no other check refuses it first.
std::vector<Lie> lies(const Texts& texts) {
  const Client::Values slot = {{"floor", "0"}, {"chefId", "0"}, {"slotId", "0"}, {"foodId", "0"}};
  // Adds the first chef's first oven on the ground floor to the given fields, which is where the
  // fixture has its finished dish.
  const auto at = [&](Client::Values more) {
    more.insert(more.end(), slot.begin(), slot.end());
    return more;
  };
  // The chef's number is used for the food category as well, so that a missing chef isn't refused
  // for cooking another's recipe. Thirty ramen for 300 gold is the order that other tests send
  // successfully; the million portions cost 10,000,000, the same ten gold each, and only their
  // number is wrong.
  const auto cook = [](const char* chef, const char* food, const char* portions, const char* gold,
                       const char* discount) -> Client::Values {
    return {{"chefId", chef},          {"slotId", "0"}, {"foodCategory", chef}, {"foodId", food},
            {"endTime", "1900000000"}, {"gold", gold},  {"qty", portions},      {"discount", discount}};
  };
  // Thirty sales and one tip are fixed. With a price of 30 and no tip they make 900 at most, so
  // 901 is one too many. The 5000 of the other two fits what they claim, 30 * 5000 or 30 * 30 +
  // 5000, so there the price or the tip itself has to be doubted.
  const auto score = [](const char* all, const char* price, const char* tip) -> Client::Values {
    return {{"floor", "0"},    {"score", all},  {"maxPrice", price},
            {"sellCnt", "30"}, {"maxTip", tip}, {"tipCnt", "1"}};
  };
  return {
      // --- the kitchen
      {6042, "a million portions", cook("0", "0", "1000000", "10000000", "0")},
      {6042, "for nothing", cook("0", "0", "30", "0", "100")},
      {6042, "a recipe that is locked", cook("0", "5", "30", "300", "0")},
      {6042, "a chef who isn't there", cook("4", "0", "30", "300", "0")},
      {1097, "a chef who isn't there", cook("4", "0", "50", "1050", "0")},
      {1097, "a cake out of nothing", cook("0", "0", "50", "1050", "0")},
      {6044, "it is ready already", at({})},
      {6043, "it is ready already", at({{"cash", "1"}})},
      {1200, "nothing cooks", at({{"potion", "1"}})},
      {2103, "a part for a boat that isn't there", {{"type", "2"}, {"itemId", "3"}}},
      {2101, "no video was watched", {{"videoAdRewardId", "0"}}},
      {6017, "gold for what is ready", at({{"gold", "300"}})},
      {6016, "a hundred times as much as was cooked", at({{"exp", "9000"}, {"foodInfo", texts.dishes}})},
      {1098, "parts for nothing", at({{"exp", "9000"}, {"pantryItem", "1"}})},
      {6023, "more than was cooked", at({{"foodStorageInfo", texts.storedDishes}})},
      {16019, "dishes for nothing", at({{"foodStorageInfo", texts.storedDishes}})},
      {6024,
       "dishes and parts for nothing",
       {{"floor", "1"}, {"pantryItem1", "50"}, {"foodStorageInfo", texts.storedDishes}}},
      {6020, "for a chef who isn't there", {{"chefId", "7"}}},
      {1096, "for a chef who isn't there", {{"chefId", "7"}}},
      {1096, "before the chef has learned enough", {{"chefId", "0"}}},
      {6048,
       "for one gold",
       {{"floor", "0"}, {"chefId", "0"}, {"foodId", "0"}, {"foodLevel", "2"}, {"gold", "1"}}},
      {6048,
       "from the first level to the last",
       {{"floor", "0"}, {"chefId", "0"}, {"foodId", "0"}, {"foodLevel", "7"}, {"diamond", "50"}}},
      {6041, "out of its month", {{"type", "1"}, {"foodId", "0"}}},
      {6047, "a recipe that wasn't bought", {{"type", "4"}, {"foodId", "0"}, {"foodOn", "1"}}},
      {16036, "more dishes", {{"foodInfo", texts.dishes}}},
      {16036, "dishes in words of long ago", {{"foodInfo", texts.oldDialect}}},
      {16022, "more dishes", {{"foodInfo", texts.dishes}}},
      {16022, "dishes on the table and in the storage", {{"foodStorageInfo", texts.sameDishes}}},
      {11100, "a full storage", {{"floor", "0"}, {"foodStorageInfo", texts.storedDishes}}},
      {6018, "nothing, in many words", {{"floor", "0"}, {"foodStorageInfo", Texts::longWinded("fi")}}},
      {6018, "a full storage", {{"floor", "0"}, {"foodStorageInfo", texts.storedDishes}}},
      {6035,
       "a dish that isn't there",
       {{"category", "0"}, {"foodId", "0"}, {"foodCnt", "31"}, {"gold", "900"}}},

      // --- the cafe's ingredients
      {11095, "flour that nobody paid for", {{"pantryInfo", texts.flour}}},
      {11095,
       "four billions of flour for the price of one",
       {{"buyGold", "60"}, {"foodStoreInfo", texts.shelves}, {"pantryInfo", texts.hugePantry}}},
      {11095,
       "what makes room in the pantry",
       {{"buyGold", "3600"}, {"foodStoreInfo", texts.shelves}, {"pantryInfo", texts.fullPantry}}},
      {4029,
       "what isn't there",
       {{"shelfId", "0"}, {"foodId", "0"}, {"cnt", "1"}, {"pantryInfo", texts.flour}}},
      {4023, "without its shelves", {{"diamond", "0"}}},
      {4024, "for nothing", {{"item1", "5"}}},
      {4025, "for nothing", {{"itemId", "0"}}},
      {4027, "for nothing", {{"item1", "5"}}},
      {4028, "for nothing", {{"itemId", "0"}}},

      // --- the phone's store
      {904,
       "more cards than are in the pack",
       {{"transaction_start", "1"}, {"itemCode", "giftcard_1"}, {"giftCard", "100"}}},
      {904, "no purchase", {{"transaction_end", "1"}, {"transaction_id", ""}}},

      // --- earnings
      {1013, "nobody ate anything", {{"specialPoint", "900000"}, {"gold", "5000000"}}},
      {11011, "tips that nobody left", {{"cashierGold1", "5000000"}, {"gold", "5000000"}}},
      {1012, "nobody ate anything", {{"gold", "5000000"}}},
      {1064, "no bike yet", {{"bikeChefId1", "0"}, {"bikeFoodCnt1", "36"}}},
      {1086, "no bike yet", {{"bikeGold", "5000000"}, {"cash", "5"}, {"exp", "10"}}},
      {1040, "it isn't away", {{"cash", "1"}}},
      {1056, "it has brought nothing", {{"bikeGold", "5000000"}}},
      {14009, "before the silver grade", {}},
      {1294, "a cafe without chefs", {}},
      {3900, "no car yet", {{"box", "0"}, {"foodCategory", "0"}, {"foodId", "0"}, {"foodGold", "5000000"}}},
      {3901, "no car yet", {{"pantryItem", "1"}, {"exp", "9000"}}},
      {3902, "it has brought nothing", {}},
      {3903, "it isn't away", {{"cash", "1"}}},
      {916,
       "for dishes that aren't there",
       {{"togoId", "0"},
        {"chefId", "0"},
        {"foodId", "0"},
        {"foodCnt", "90"},
        {"gold2", "5000"},
        {"exp", "5"}}},
      {916,
       "a slot without an oven",
       {{"togoId", "8"}, {"chefId", "8"}, {"foodCnt", "15"}, {"foodInfo", texts.fewerDishes}, {"exp", "5"}}},
      {916, "for nothing at all", {{"togoId", "0"}, {"foodCnt", "0"}, {"exp", "5"}, {"cash", "1"}}},
      {916,
       "a dish of another chef",
       {{"togoId", "0"}, {"chefId", "1"}, {"foodCnt", "15"}, {"foodInfo", texts.fewerDishes}, {"exp", "5"}}},
      {916,
       "a feast for a hundred",
       {{"togoId", "0"}, {"foodCnt", "5000"}, {"exp", "5"}, {"foodInfo", texts.fewerDishes}}},
      {909, "a slot that isn't there", {{"togoId", "99"}}},
      {909, "before their hour", {{"togoId", "1"}}},
      {913, "for nothing", {{"floor", "0"}, {"togoId", "1"}, {"diamond", "0"}}},
      {913, "who is there already", {{"floor", "0"}, {"togoId", "0"}, {"diamond", "5"}}},
      {1916,
       "for dishes that aren't there",
       {{"togoId", "0"}, {"chefId", "0"}, {"foodId", "0"}, {"foodCnt", "90"}, {"gold2", "5000"}}},
      {1916, "for nothing at all", {{"togoId", "0"}, {"foodCnt", "0"}}},
      {1909, "a slot that isn't there", {{"togoId", "99"}}},
      {923, "there is no whale", {{"whaleId", "2"}, {"coupon", "1"}, {"gold2", "90000"}, {"exp", "400"}}},
      {923,
       "that wants nothing next time",
       {{"whaleId", "0"}, {"foodCnt", "0"}, {"exp", "100"}, {"foodInfo", texts.fewerDishes}}},
      {924, "that wants nothing next time", {{"whaleId", "0"}, {"foodCnt", "0"}}},
      {926, "there is no whale", {{"whaleId", "2"}, {"diamond", "1"}}},
      {1081, "for one that is hungry", {{"whaleId", "0"}, {"cash", "1"}}},
      {1087, "there is no pet", {{"petId", "0"}, {"diamond", "1"}}},
      {1043, "there is no pet", {{"petId", "0"}, {"cash", "1"}}},
      {1042, "there is no pet", {{"petId", "0"}, {"petName", "Rex"}}},
      {915, "no stray has come", {{"petId", "0"}, {"nextPetId", "0"}, {"gold", "1000"}}},
      {1016, "for nothing", {{"cash", "0"}}},
      {933, "the food bank is broken", {{"index", "0"}, {"point", "900"}, {"exp", "900"}, {"cash", "1"}}},
      {934, "the food bank is broken", {{"index", "0"}, {"cash", "1"}}},
      {6056, "the truck has sold nothing", {{"cash", "5"}, {"truckItem", "1"}, {"gold", "9000"}}},
      {6051,
       "the truck is broken",
       {{"slotId", "0"}, {"foodId", "0"}, {"gold", "900"}, {"qty", "20"}, {"endTime", "1900000000"}}},
      {6052, "nothing cooks there", {{"slotId", "0"}, {"foodId", "0"}, {"gold", "900"}}},
      {6053, "nothing cooks there", {{"slotId", "0"}, {"foodId", "0"}, {"cash", "1"}}},
      {6054, "nothing cooks there", {{"foodId", "0"}}},
      {6055, "the truck is broken", {}},
      {6060, "nothing is on sale", {{"slotId", "0"}, {"foodId", "0"}, {"cash", "1"}}},
      {3025, "the stand has sold nothing", {{"socialExp", "900"}}},
      {6038,
       "a dish for nothing",
       {{"slotId", "0"}, {"foodId", "0"}, {"gold", "0"}, {"endTime", "1900000000"}}},
      {6038,
       "without room for that many friends",
       {{"slotId", "0"}, {"foodId", "9"}, {"gold", "12000"}, {"endTime", "1900000000"}}},
      {6039, "nothing cooks there", {{"slotId", "0"}, {"foodId", "0"}, {"gold", "300"}}},
      {6040, "nothing cooks there", {{"slotId", "0"}, {"foodId", "0"}, {"cash", "1"}}},
      {6034, "nothing cooks there", {{"slotId", "0"}, {"foodId", "0"}}},
      {6037, "it is open already", {}},

      // --- decoration
      {11025, "an empty floor", {{"floor", "0"}, {"storageIndex", "0"}, {"decoInfo", texts.emptyFloor}}},
      {8000, "without the staff", {{"storageIndex", "1"}, {"cash", "500"}, {"decoInfo", texts.emptyFloor}}},
      {8003, "without a cafe", {{"storageIndex", "1"}, {"diamond", "100"}, {"decoInfo", texts.emptyFloor}}},
      {11025,
       "chairs, gold and experience for nothing",
       {{"floor", "0"},
        {"storageIndex", "0"},
        {"exp", "9000"},
        {"sellGold", "9000"},
        {"storageInfo", texts.chairs}}},
      {11025, "a chef's second oven", {{"floor", "0"}, {"buyGold", "9000"}, {"decoInfo", texts.secondOven}}},
      {11025,
       "more food tables than recipes",
       {{"floor", "0"}, {"buyGold", "9000"}, {"decoInfo", texts.fiveTables}}},
      {11025,
       "two themes on sale in one week",
       {{"floor", "0"}, {"storageIndex", "0"}, {"buyGold", "4800"}, {"storageInfo", texts.twoThemes}}},
      {11025,
       "so many chairs that nobody can reckon their price",
       {{"floor", "0"},
        {"storageIndex", "0"},
        {"sellGold", "900000000000000"},
        {"storageInfo", texts.thrones}}},
      {11025,
       "a dear chair for the price of its first star",
       {{"floor", "0"}, {"storageIndex", "0"}, {"buyGold", "800"}, {"storageInfo", texts.throneWithAStar}}},
      {11025,
       "a chair that only events give",
       {{"floor", "0"}, {"storageIndex", "0"}, {"buyGold", "0"}, {"storageInfo", texts.prize}}},
      {11025,
       "doors for nothing, which make a restaurant known",
       {{"floor", "0"}, {"storageIndex", "0"}, {"buyGold", "0"}, {"decoInfo", texts.doors}}},
      {1205, "any size", {{"floor", "0"}, {"index", "20"}, {"gold", "0"}}},
      {919, "the tutorial's reward again", {{"tutorial", "-1"}}},
      {917, "the cafe's reward again", {{"tutorial", "-1"}}},
      {1015, "gold for nothing", {{"gold", "5000000"}}},
      {14016, "an empty floor", {{"floor", "0"}, {"decoInfo", texts.emptyFloor}}},
      {14016,
       "a chair, and a larger floor",
       {{"floor", "0"}, {"price", "670"}, {"decoInfo", texts.wideFloor}}},
      {4036, "nothing, in many words", at({{"foodDecoInfo", Texts::longWinded("f")}})},
      {4036, "a side dish for nothing", at({{"foodDecoInfo", texts.plate}})},
      {4036, "more than the plate holds", at({{"foodDecoInfo", texts.fullPlate}, {"buyGold", "2000"}})},
      {4036, "the tutorial's gift", at({{"foodDecoInfo", texts.plainPlate}, {"tutorial", "6"}})},
      {4036, "more than a price can tell",
       at({{"sellGold", "900000000000000"}, {"foodstuffStorageInfo", texts.tenHeaps}})},
      {4037, "a side dish for nothing", at({{"foodDecoInfo", texts.plate}})},
      {4034, "gold for nothing", {{"gold", "5000000"}, {"cnt", "9"}, {"grade", "2"}}},
      {4033, "out of nothing", {{"foodstuffStorageInfo", texts.sideDishes}}},
      {935, "another level", {{"level", "11"}, {"giftCard", "24"}}},
      {935, "for nothing", {{"level", "0"}, {"giftCard", "0"}}},
      {908, "another level", {{"level", "9"}, {"giftCard", "50"}}},
      {908, "for nothing", {{"level", "0"}, {"giftCard", "0"}}},
      {936, "a locked skin", {{"itemId", "3"}}},
      {13013, "a skin that isn't there", {{"itemId", "9"}, {"diamond", "0"}}},
      {13014, "a skin that wasn't bought", {{"itemId", "2"}}},
      {13012, "another step", {{"itemId", "5"}}},
      {10016, "a skin that isn't there", {{"category", "0"}, {"itemId", "0"}, {"skinId", "9"}}},
      {10015, "a thing that has no skins", {{"category", "0"}, {"itemId", "99"}, {"skinId", "0"}}},
      {10015, "a skin that wasn't bought", {{"category", "0"}, {"itemId", "0"}, {"skinId", "1"}}},

      // --- staff and levels
      {1060, "another one", {{"idx", "0"}, {"price", "0"}, {"exp", "900"}, {"serverInfo", texts.server}}},
      {1090, "somebody who isn't there", {{"floor", "0"}, {"characterType", "9"}, {"priceGold", "0"}}},
      {1094, "new clothes", {{"floor", "0"}, {"characterType", "0"}, {"characterInfo", texts.clothes}}},
      {1090, "not trained for it", {{"floor", "0"}, {"characterType", "0"}, {"characterInfo", texts.gala}}},
      {14017, "a bike before its grade", {{"category", "6"}, {"itemId", "0"}}},
      {14017, "a drone before its grade", {{"category", "9"}, {"itemId", "0"}}},
      {14017, "a car for a cafe with one chef", {{"category", "10"}, {"itemId", "0"}}},
      {14017, "a stair beside a small restaurant", {{"category", "20"}, {"itemId", "0"}}},
      {14017, "a food bank at level 40", {{"category", "15"}, {"itemId", "0"}}},
      {11091, "the stair is broken", {}},
      {14017, "nothing that has levels", {{"category", "99"}, {"itemId", "0"}}},
      {14017, "a chef who isn't there", {{"category", "0"}, {"itemId", "4"}}},
      {14017, "a cashier who isn't there", {{"category", "2"}, {"itemId", "1"}}},
      {14017, "a waiter who isn't there", {{"category", "3"}, {"itemId", "1"}}},
      {4042, "nothing that was begun", {{"category", "0"}, {"itemId", "0"}, {"cash", "0"}}},
      {4015, "for nothing", {{"floor", "0"}, {"chefId", "0"}}},
      {6057, "for nothing", {{"cash", "0"}}},
      {1092, "a boat that needs none", {}},
      {1088, "a boat that needs none", {{"itemId", "0"}, {"scroll", "0"}}},
      {1036, "the dock is broken", {{"order1ChefId", "0"}, {"order1Cnt", "150"}}},
      {1039, "no boat comes", {{"cash", "1"}}},
      {1061, "no boat is there", {{"box", "0"}, {"boatGold", "5000000"}}},
      {1066, "no boat is there", {{"status1", "15"}, {"boatGold", "5000000"}}},
      {1085, "no boat is there", {{"gold", "57600"}, {"exp", "900"}, {"cash", "1"}}},
      {6058, "fewer than none", {{"item1", "-5"}}},
      {6059, "a kind that isn't there", {{"itemId", "3"}}},
      {4016, "before the star grade", {}},
      {4017, "a kind that isn't there", {{"itemId", "3"}}},
      {4022, "a kind that isn't there", {{"itemId", "3"}}},
      {4043, "no drone yet", {{"box", "0"}, {"foodCategory", "0"}, {"foodId", "0"}, {"foodGold", "5000000"}}},
      {14019, "no drone yet", {{"droneItem", "1"}, {"exp", "10"}}},
      {4021, "it isn't away", {{"cash", "1"}}},
      {14020, "it has brought nothing", {}},
      {4018, "fewer than none", {{"item1", "-5"}}},

      // --- prizes, packs and gifts
      {910, "too early", {}},
      {911, "all at once", {{"gold", "500"}, {"cash", "1"}, {"gacha", "1"}, {"coupon", "1"}, {"exp", "5"}}},
      {911, "a piece for a chef who isn't there", {{"coupon", "9"}, {"exp", "5"}}},
      {911, "a part for a truck that doesn't run", {{"truckItem", "1"}, {"exp", "5"}}},
      {911, "so much that it counts as nothing", {{"foodstuffStorageInfo", texts.mountains}}},
      {1201, "too early", {}},
      {1202, "gold and a part", {{"gold", "500"}, {"foodStoreItem", "1"}, {"exp", "5"}}},
      {1203, "without a cleaner", {{"treasureCnt", "3"}, {"gold", "1500"}, {"exp", "15"}}},
      {1911, "without a cleaner", {{"treasureCnt", "3"}, {"gold", "1500"}, {"exp", "15"}}},
      {930, "five millions", {{"cash", "10"}, {"gold", "5000000"}}},
      {931, "for nothing", {{"cash", "0"}, {"gacha", "5"}}},
      {912, "diamonds", {{"gacha", "1"}, {"diamond", "200"}}},
      {920, "more than ten", {{"gold", "90000"}}},
      {922, "that wants what nobody cooks", {{"chefId", "0"}, {"foodId", "99"}, {"foodCnt", "1"}}},
      {927, "for nothing", {{"giftCard", "0"}, {"cash", "5000"}}},
      {928, "to nobody", {{"friendId", "99"}, {"giftCard", "3"}}},
      {932, "to nobody", {{"friendId", "99"}, {"whaleId", "1"}}},

      // --- friends
      {3010, "a stranger's tip", {{"friendId", "2"}, {"type", "3"}, {"cashierId", "0"}, {"gold", "500"}}},
      {3010, "a like for themselves", {{"friendId", "1"}, {"type", "1"}}},
      {3028, "a like for nobody", {{"friendId", "99"}, {"cash", "5"}}},
      {3015, "five millions", {{"gold", "5000000"}}},
      {3024, "nobody was hired", {{"cash", "50"}, {"boatItem_1", "5"}}},
      {3027, "for no friends", {}},

      // --- goals
      {1028, "a star that wasn't reached", {{"no", "0"}, {"cash", "5000"}}},
      {921, "any reputation", {{"floor", "0"}, {"specialPoint", "5000000"}}},
      {1053, "a mission that isn't done", {{"no", "4"}}},
      {1053, "a mission that isn't listed", {{"no", "1"}}},
      {1052, "another day's quest", {{"questId", "1"}}},
      {1050, "another day's quest", {{"questId", "1"}}},
      {10011, "another season's reward", {{"challengeId", "1"}, {"rewardId", "1"}}},
      {10012, "another season's pass", {{"challengeId", "1"}, {"giftCard", "0"}}},
      {10013, "more than there are", {{"idx", "2"}, {"cnt", "9"}}},
      {10014, "another season's mission", {{"challengeId", "1"}, {"itemId", "1"}}},
      {907, "nobody sent it", {{"presentId", "99"}}},
      {907, "chairs that aren't in it", {{"presentId", "1"}, {"storageInfo", texts.chairs}}},
      {1021, "there is no such event", {{"eventId", "99"}}},
      {1023, "there is no such event", {{"eventId", "99"}}},
      {1074, "nobody tests", {{"floor", "1"}, {"score", "0"}}},
      {1074, "more than was sold", score("901", "30", "0")},
      {1074,
       "more guests than there are",
       {{"floor", "0"}, {"score", "30000"}, {"maxPrice", "30"}, {"sellCnt", "1000"}}},
      {1074, "though no dish was sold", score("900", "30", "0")},
      {1074, "a dish for kings", score("5000", "5000", "0")},
      {1074, "a tip of kings", score("5000", "30", "5000")},
      {1078, "a name that is none", {{"newname", "x"}}},
  };
}

// What can't be told falsely: the request holds no value, or moves nothing that is worth something.
constexpr int HARMLESS[] = {
#include "tests/server/harmless.list"
};

// Sets up a player for whom the false part of a request is the only reason to refuse it. The
// money, the levels and a kitchen with something in it are written into the record after the
// player has registered.
class HonestyTest : public ServerTest {
 protected:
  // Rich and old enough that nothing fails for want of money or level.
  HonestyTest() : client(player()) {
    // Beyond the riches, this opens what the lies refer to: a dish whose endTime of 1 is long
    // past, a whale that still wants 15 portions, a cafe whose tutorial is at -1 and a test that
    // began at second 1. Without these, many lies would be refused because the thing is absent,
    // and would prove nothing about the claim.
    change(client, {{"gold", "9000000"},
                    {"cash", "9000"},
                    {"diamond", "900"},
                    {"giftCard", "90"},
                    {"cookingMasterCoupon", "90"},
                    {"gacha", "20"},
                    {"level", "40"},
                    {"socialLevel", "40"},
                    {"bestSpecialPoint", "9000"},
                    {"treasureCnt", "3"},
                    {"testBegan", "1"},
                    {"togoServedAt2", std::to_string(static_cast<std::int64_t>(now))},
                    {"cookingInfo", Texts::of(COOKED)},
                    {"whaleInfo", Texts::of(WHALE)},
                    {"cafe.treasureCnt", "3"},
                    {"cafe.treasureAt", std::to_string(static_cast<std::int64_t>(now))},
                    {"cafe.decoInfo", Texts::of("<di h='7' v='7'><ov i='0'/></di>")},
                    {"cafe.tutorial", "-1"},
                    {"socialCookingSlot", "1"},
                    {"cafe.cookingSlot1", "1"}});
  }

  Client client;
};

TEST_F(HonestyTest, WhatIsToldFalselyBringsNothing) {
  // Built before the first lie, from the state that the client was given when it registered.
  const Texts texts(client);
  // Taken once for all lies. If one of them does change something, those after it are reported as
  // well, since the record stays different: the first failure names the culprit.
  const server::Player::Values before = record(client);
  for (const Lie& lie : lies(texts)) {
    // The row tells how a request has to be proved. An opcode that isn't found ends the test here,
    // as the pointer is used on the next line.
    const server::Row* row = server::findRow(lie.opcode);
    ASSERT_TRUE(row) << lie.opcode;
    // From Counted upwards the request has to be sent with counted(), below that with play(). With
    // the wrong one it might be turned away for its form, and the lie itself would never be looked
    // at.
    const bool isCounted = row->proof >= server::Proof::Counted;
    const Client::Answer answer =
        isCounted ? client.counted(lie.opcode, lie.fields) : client.play(lie.opcode, lie.fields);
    // The answer's result isn't judged, only printed: a lie may be answered with 0 as long as the
    // record stays as it was.
    const server::Player::Values after = record(client);
    // Goes through the names in the new record. One that wasn't there before is accepted with an
    // empty value, which is worth nothing; every other value must be the old one.
    for (const auto& [name, value] : after) {
      const auto old = before.find(name);
      EXPECT_EQ(value, old == before.end() ? "" : old->second)
          << lie.opcode << " " << row->name << ", " << lie.what << ": " << name << ", result "
          << answer.result;
    }
  }
}

TEST_F(HonestyTest, NothingIsSoldBeforeItsLevel) {
  // One chair of another kind, put in front of the first that the player owns. It is built once
  // and serves both attempts, as the first is refused and leaves the storage alone.
  const std::string chair =
      Texts::changed(client, "storageInfo", "<ch i=\"1\"", "<ch i='4' g='0' c='1'/><ch i=\"1\"");
  const auto buyChair = [&] {
    return client.counted(11025, {{"floor", "0"}, {"buyGold", "9000"}, {"storageInfo", chair}}).result;
  };
  const auto hire = [&] {
    // Reads the state anew for each attempt, so that the text with one more waiter is based on
    // what the client has at that moment, also after the chair was bought.
    return client.play(1060, {{"idx", "1"}, {"serverInfo", Texts(client).server}}).result;
  };
  // The same two requests are sent at level 1 and at level 40. As only the level differs,
  // NOT_POSSIBLE can't come from the price or the text.
  change(client, {{"level", "1"}});
  EXPECT_EQ(buyChair(), server::NOT_POSSIBLE);
  EXPECT_EQ(hire(), server::NOT_POSSIBLE);
  change(client, {{"level", "40"}});
  EXPECT_EQ(buyChair(), 0);
  EXPECT_EQ(hire(), 0);
}

// Ramen cooks for a minute, which is as long as a request may be late.
TEST_F(HonestyTest, AHundredDishesInARowTakeTheirTime) {
  const double began = now;
  // The endTime claims that the dish is ready at the very moment it is begun. If the server went
  // by it, the hundred dishes would take no time at all.
  const auto cook = [&] {
    return client
        .play(6042, {{"chefId", "0"},
                     {"slotId", "0"},
                     {"foodCategory", "0"},
                     {"foodId", "0"},
                     {"endTime", std::to_string(static_cast<long>(now))},
                     {"gold", "300"},
                     {"qty", "30"}})
        .result;
  };
  const auto atOven = [&](int opcode) {
    return client.play(opcode, {{"floor", "0"}, {"chefId", "0"}, {"slotId", "0"}, {"foodId", "0"}}).result;
  };
  // Repeats a request and moves the clock on by five seconds after each refusal, which finds the
  // earliest moment to within five seconds. The limit of 7000 seconds lies above the 6060 allowed
  // below, so a kitchen that never gets ready fails there and doesn't loop for ever.
  const auto whenPossible = [&](const auto& request) {
    while (request() != 0 && now < began + 7000) now = now + 5;
  };
  // The fixture's finished dish occupies the slot and has to go before the first can be cooked.
  change(client, {{"cookingInfo", ""}});
  for (int dish = 0; dish < 100; ++dish) {
    whenPossible(cook);
    // 6044 succeeds once the dish is done, and 6017 then clears the oven. The last dish is left in
    // it, as no other follows.
    whenPossible([&] { return atOven(6044); });
    if (dish < 99) {
      ASSERT_EQ(atOven(6017), 0) << "it makes room for the next";
    }
  }
  // A hundred dishes of a minute each take 6000 seconds. The allowance for late requests may save
  // a minute once, and the bound of 5880 leaves room for another; if it were granted for each dish
  // anew, nearly all of the time would be gone.
  EXPECT_GE(now - began, 98 * 60);
  // The other side of the same rule: an honest cook who asks as soon as possible isn't held up by
  // more than a minute in all.
  EXPECT_LT(now - began, 101 * 60);

  // Two steps of the tutorial make a dish ready, and one may be as early as any other.
  change(client, {{"tutorial", "1"}, {"cookingInfo", ""}});
  int ready = 0;
  // The clock stands still here, so a dish counts only if it was ready without any waiting. The
  // loop ends at the first refusal and would stop at nine, well above the two that are allowed.
  for (; ready < 9 && cook() == 0 && atOven(6044) == 0; ++ready) atOven(6017);
  EXPECT_LE(ready, 2);
}

// A new player's cashier serves 30 guests in three minutes, and nothing is dearer than noodles for 33 gold.
TEST_F(HonestyTest, ATestIsNoBetterThanTheDishesThatWereSold) {
  // 4200 portions of noodles are on the table, far more than one cashier can sell, so that it is
  // the cashier and not the kitchen that limits the score. The test that the fixture had begun is
  // taken back, since this one begins its own.
  change(client, {{"testBegan", "0"}, {"foodInfo", Texts::of("<fi><o c='0' i='1' q='4200' f='1'/></fi>")}});
  // The same count is used for dishes and tips, so a claim adds up to count * price + count * tip
  // at most.
  const auto score = [&](const char* all, const char* price, const char* tip, const char* count = "30") {
    return client
        .play(1074, {{"floor", "0"},
                     {"score", all},
                     {"maxPrice", price},
                     {"sellCnt", count},
                     {"maxTip", tip},
                     {"tipCnt", count}})
        .result;
  };
  ASSERT_EQ(client.play(1025, {{"floor", "0"}}).result, 0);
  // A whole day goes by, in which guests could buy nearly everything: the report leaves 1 of the
  // 4200 portions. Neither the long time nor the many sales may raise the score above what the
  // cashier manages in a test.
  now = now + 86'400;
  ASSERT_EQ(client.counted(1013, {{"foodInfo", Texts::of("<fi><o c='0' i='1' q='1' f='1'/></fi>")}}).result,
            0);
  // The sum would fit, as 30 * 56 is 1680 and thus more than 1600. What must be refused is the
  // price, because only noodles for 33 were on the table.
  EXPECT_NE(score("1600", "56", "0"), 0) << "a soup that nobody has cooked";
  // Again the sum fits: 30 * 33 + 30 * 33 is 1980. A refusal leaves the test open, or the last
  // score below could not be accepted.
  EXPECT_NE(score("1900", "33", "33"), 0) << "tips as large as the price";
  // 30 * 33 + 30 * 4 is 1110, so this is one more than its own numbers allow.
  EXPECT_NE(score("1111", "33", "4"), 0) << "more than these make";
  // Guests tip, and then find no way to the cashier.
  EXPECT_EQ(score("3700", "33", "4", "100"), 0) << "more than one cashier serves";
  // What is kept is less than what was told: 30 dishes for 33 and 39 tips of 4 make 990 + 156 =
  // 1146. The 39 are the 30 who were served and the nine who may still be in the queue.
  EXPECT_EQ(record(client)["bestScore"], std::to_string(30 * 33 + 39 * 4)) << "nine guests may still queue";
}

// The next level of each table and of the storage counts as reached. What there was too much of may stay.
TEST_F(HonestyTest, DishesNeedRoom) {
  const auto table = [](int ramen) {
    return "<fi><o c='0' i='0' q='" + std::to_string(ramen) + "' f='1'/></fi>";
  };
  // The first slot gets `first` and the others get `each`: slots(10, 30, 5) holds 30 + 9 * 5 = 75
  // portions. With a count of 1, `each` has no effect.
  const auto slots = [](int count, int first, int each) {
    std::string all;
    for (int slot = 0; slot < count; ++slot)
      all += "<o c='0' i='0' q='" + std::to_string(slot == 0 ? first : each) + "'/>";
    return "<fi>" + all + "</fi>";
  };
  // Tables and storage before and after one request. No move makes or loses a portion, so a
  // refusal can only be about room and not about dishes from nowhere.
  struct Move {
    const char* what;
    std::string tables, storage, tablesThen, storageThen;
    bool isPossible;
  };
  // The cases lie close to the limits: a table takes 1000 but not 1010, and a storage fills a
  // tenth slot but not an eleventh. The later ones begin above a limit, with 9000 in a slot or
  // with twenty slots. Then 30 portions may still go into a slot that has room, or 100 may be
  // taken out, as neither makes the excess larger.
  const Move moves[] = {
      {"a full table", table(970), slots(1, 30, 0), table(1000), "<fi/>", true},
      {"more than a table holds", table(980), slots(1, 30, 0), table(1010), "<fi/>", false},
      {"a table that isn't there", table(30), "<fi/>", "<fi><o c='0' i='0' q='30' f='9'/></fi>", "<fi/>",
       false},
      {"the last slot", table(30), slots(9, 5, 5), "<fi/>", slots(10, 30, 5), true},
      {"a slot too many", table(30), slots(10, 5, 5), "<fi/>", slots(11, 30, 5), false},
      {"more than a slot holds", table(30), slots(1, 1740, 0), "<fi/>", slots(1, 1770, 0), false},
      {"a slot with room beside a fuller one", table(30), slots(2, 9000, 5), "<fi/>", slots(2, 9000, 35),
       true},
      {"one of too many slots", table(30), slots(20, 5, 5), "<fi/>", slots(20, 35, 5), true},
      {"out of too full a slot", table(30), slots(1, 9000, 0), table(130), slots(1, 8900, 0), true},
  };
  for (const auto& [what, tables, storage, tablesThen, storageThen, isPossible] : moves) {
    // Both texts are written anew for each move, so a case doesn't depend on whether the one
    // before was accepted.
    change(client,
           {{"foodInfo", Texts::of(tables.c_str())}, {"foodStorageInfo", Texts::of(storage.c_str())}});
    const auto answer = client.counted(16036, {{"floor", "0"},
                                               {"foodInfo", Texts::of(tablesThen.c_str())},
                                               {"foodStorageInfo", Texts::of(storageThen.c_str())}});
    EXPECT_EQ(answer.result == 0, isPossible) << what;
  }
}

TEST_F(HonestyTest, OnlyWhatAFloorHasMakesItKnown) {
  // Logs in again before reading, so that the number comes from the server's reckoning for a new
  // game and not from what the client remembers.
  const auto reputation = [&] {
    client.login(client.user());
    return client.value("specialPoint");
  };
  const std::string before = reputation();
  const std::string layout = Texts::changed(
      client, "decoInfo", "wa=\"0\"", "wa=\"0\" st=\"0\" stg=\"6\" ow=\"0\" owg=\"6\" do=\"0\" dog=\"6\"");
  // The result isn't checked: whether the server refuses the layout or ignores the foreign parts,
  // the reputation must come out the same. The request is for floor 0, and the grades of 6 are for
  // things which that floor doesn't have.
  client.counted(11025, {{"floor", "0"}, {"storageIndex", "0"}, {"decoInfo", layout}});
  EXPECT_EQ(reputation(), before) << "the cafe's stair, front and door";
  // Sixty chairs, all on the tile h='2' v='2'. This is based on the client's state after the
  // request before, so changed() must still find the end of the layout there.
  const std::string pile = Texts::changed(client, "decoInfo", "</di>",
                                          repeated(60, "<ch i='0' h='2' v='2' d='1' g='0'/>") + "</di>");
  client.counted(11025, {{"floor", "0"}, {"storageIndex", "0"}, {"buyGold", "9000000"}, {"decoInfo", pile}});
  EXPECT_EQ(reputation(), before) << "more chairs than tiles";
}

// The stair is broken, and nobody has been upstairs.
TEST_F(HonestyTest, WithoutACafeItBringsNothing) {
  Client newcomer = player("Juno");
  // The fixture's own player has the cafe's tutorial at -1. This one is set to 0, so that the cafe
  // isn't open to her.
  change(newcomer, {{"cafe.tutorial", "0"}});
  const auto before = record(newcomer);
  const std::string floor = Texts::of("<di h='7' v='7'/>");
  // Three ways upstairs are tried: furnishing the floor for 5000 gold, ending the tutorial and
  // beginning a test there. One comparison of the whole record at the end covers them all,
  // whatever was answered.
  newcomer.counted(11025, {{"floor", "1"}, {"storageIndex", "0"}, {"buyGold", "5000"}, {"decoInfo", floor}});
  newcomer.play(917, {{"tutorial", "-1"}});
  newcomer.play(1025, {{"floor", "1"}});
  EXPECT_EQ(record(newcomer), before);
}

// There is one more each minute, which is as long as a request may be late.
TEST_F(HonestyTest, AHundredUnitsOfFlourTakeTheirTime) {
  const auto began = static_cast<std::int64_t>(now);
  // Writes forty places with 4 units each, except the first, which holds the flour under test.
  // `since` is stamped on each place as the time from which it has been filling.
  const auto shelves = [](int flour, std::int64_t since) {
    std::string all;
    for (int place = 0; place < 40; ++place)
      all += "<i s='" + std::to_string(place / 8) + "' f='" + std::to_string(place % 8) + "' c='" +
             std::to_string(place == 0 ? flour : 4) + "' t='" + std::to_string(since) + "'/>";
    return Texts::of(("<f>" + all + "</f>").c_str());
  };
  // Starts from a shelf with `left` units of flour and an empty pantry, and counts how many units
  // can be bought one at a time. The saved time and the stamps are set back with each call, so the
  // second run gains nothing from the first.
  const auto buyInARow = [&](int left) {
    change(client, {{"cafe.storeSavedAt", std::to_string(began)},
                    {"cafe.foodStoreInfo", shelves(left, began)},
                    {"cafe.pantryInfo", ""}});
    int bought = 0;
    // The test's clock stands still; only the stamp that the request claims moves, by 0, 20, 40
    // and 60 seconds. If each stamp were believed anew, a few seconds could be gained over and
    // over.
    for (std::int64_t since = began; since <= began + 60; since += 20) {
      // Pays 60 gold for one more unit and claims that the shelf still has as many as before. The
      // pantry counts only purchases that succeeded, so a refused request is sent again with the
      // same pantry and the next stamp.
      const auto buy = [&] {
        const std::string pantry = "<p><i s='0' f='0' c='" + std::to_string(bought + 1) + "'/></p>";
        return client
            .play(11095, {{"buyGold", "60"},
                          {"buyCash", "0"},
                          {"foodStoreInfo", shelves(left, since)},
                          {"pantryInfo", Texts::of(pantry.c_str())}})
            .result;
      };
      while (bought < 40 && buy() == 0) ++bought;
    }
    return bought;
  };
  // The loop would go on to 40 units. Only two may come through, however the stamps are chosen,
  // and this also holds when the shelf claims to be full after each purchase.
  EXPECT_LE(buyInARow(0), 2) << "from an empty shelf";
  EXPECT_LE(buyInARow(4), 2) << "from a full one, which stays full";
}

TEST_F(HonestyTest, WhoRegistersTakesTheNextNumber) {
  // Asks as a new phone would, without an account. The count at the end is right only if asking
  // takes no number itself.
  const auto offered = [&] { return Client(port()).plain(1001, {}).body["shopNumber"]; };
  const std::int64_t before = std::stoll(offered());
  for (int i = 0; i < 100; ++i) {
    // Even rounds claim 10^15, and odd ones a cube such as 1, 27 or 125. Neither may make the
    // counter jump or go back: after a hundred registrations it must have moved by exactly 100,
    // and Juno gets the number that was just offered.
    const std::string number = std::to_string(i % 2 == 0 ? 1'000'000'000'000'000 : std::int64_t{i} * i * i);
    Client(port()).open(1002, {{"nickName", "Liar"}, {"shopNumber", number}}, "registerInfo");
  }
  EXPECT_EQ(offered(), std::to_string(before + 100));
  EXPECT_EQ(player("Juno").value("shopNumber"), std::to_string(before + 100));
}

TEST_F(HonestyTest, NobodyWaitsForAnotherPlayersRequest) {
  std::string pantry;
  // Five ingredients with 250 units each. If each unit could be paid in gold or in cash, there
  // would be 251^5 ways to share them out, nearly 10^12, so trying them one by one would take far
  // too long.
  for (int place = 0; place < 5; ++place) pantry += "<i s='0' f='" + std::to_string(place) + "' c='250'/>";
  const Texts texts(client);
  // Sends a request that has to be refused and allows it one second of processor time. Both
  // matter: being refused only after a long reckoning would keep the other players waiting just as
  // well.
  const auto expectSoon = [&](const char* what, const auto& request) {
    const std::clock_t began = std::clock();  // of work, however busy the machine is
    EXPECT_NE(request().result, 0) << what;
    EXPECT_LT(std::clock() - began, CLOCKS_PER_SEC) << what;
  };
  expectSoon("five ingredients at any price", [&] {
    return client.play(11095, {{"buyGold", "900000000000"},
                               {"buyCash", "900000000000"},
                               {"foodStoreInfo", texts.shelves},
                               {"pantryInfo", Texts::of(("<p>" + pantry + "</p>").c_str())}});
  });
  // The list names the same piece 300,000 times and ends with a 9, so it has to be read to its
  // end, and comparing each entry with all the others would take tens of billions of steps.
  const std::string clothes = "<ci><c i='0' bs='" + repeated(300'000, "0,") + "9'/></ci>";
  expectSoon("a full wardrobe", [&] {
    return client.play(1094, {{"characterType", "0"}, {"characterInfo", Texts::of(clothes.c_str())}});
  });
  // 30,000 entries for the same friend: a lookup or a write for each of them would show in the
  // time.
  expectSoon("a helper for everybody", [&] {
    return client.playXml(3027, "<friendList>" +
                                    repeated(30'000, "<friendInfo><friendId>2</friendId></friendInfo>") +
                                    "</friendList>");
  });
  // Here it is the request's own elements that are repeated, and not a text inside a field, so
  // reading the request is part of what is measured.
  expectSoon("ovens without end", [&] {
    return client.playXml(6024, "<floor>0</floor>" + repeated(30'000, "<chefInfo chefId='0' slotCnt='0'/>"));
  });
  // A million characters of letter numbers, all of them 7. The user and the session are given by
  // hand, as plain() is used here.
  expectSoon("letters without end", [&] {
    return client.plain(3003, {{"userId", std::to_string(client.user())},
                               {"sessionId", client.session()},
                               {"noteIds", repeated(500'000, "7,")}});
  });
  // 20,000 chairs of nine kinds, with a different grade for each entry. No two of them are alike,
  // so they can't be merged into a few before their prices are looked up.
  std::string things;
  for (int id = 0; id < 20'000; ++id)
    things += "<ch i='" + std::to_string(id % 9) + "' g='" + std::to_string(id) + "' c='1'/>";
  expectSoon("a chair of each grade", [&] {
    return client.counted(11025, {{"floor", "0"},
                                  {"storageIndex", "0"},
                                  {"buyGold", "9000000"},
                                  {"storageInfo", Texts::of(("<di>" + things + "</di>").c_str())}});
  });
}

// A new row needs a new lie.
TEST_F(HonestyTest, EveryRowIsTried) {
  // Opcodes count as tried if they stand in harmless.list or in the table of lies. A new row
  // therefore has to be entered in one of the two: in the list only if nothing of worth can be
  // claimed with it.
  std::set<int> tried(std::begin(HARMLESS), std::end(HARMLESS));
  for (const Lie& lie : lies(Texts(client))) tried.insert(lie.opcode);
  for (const server::Feature* feature : server::allFeatures()) {
    for (const server::Row& row : feature->rows) {
      // Rows with less proof than Signed are left out, as the lies are about signed requests. A
      // failure doesn't stop the loop, so one run names all the rows that still want a lie.
      const bool isTried = row.proof < server::Proof::Signed || tried.contains(row.opcode);
      EXPECT_TRUE(isTried) << row.opcode << " " << row.name;
    }
  }
}

}  // namespace

/*
 * Keeps the settings in members and copies them to and from the device's store. Most go through
 * one table of keys; the language, the title and the takeout slots are handled beside it. The
 * constructor sets defaults and then loads. Defaults need the device's language from qtUtil, so
 * that has to exist before an Option is made.
 */
#include "common/Option.h"

#include <string>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Settings.h"

namespace {

constexpr int NEVER_SAVED = -1;

int deviceLanguage() {
  return m_kelpmoor->qtUtil->getLang().starts_with("ko") ? 0 : 1;
}

// Ties a key to a member by pointer, so that loading and saving walk through the same table and
// can't disagree about a key.
struct Stored {
  const char* key;
  int Option::*member;
  int missing;  // what a store without the key means
};

// In the order of the store; user/SavedAccounts.cpp says which of them go with the restaurant. The language,
// the title and the takeout slots have rules of their own.
constexpr Stored STORED[] = {
    {"server", &Option::server, 0},
    {"music", &Option::music, 1},
    {"soundEffect", &Option::soundEffect, 1},
    {"soundCashier", &Option::soundCashier, 0},
    {"dayOfYear", &Option::dayOfYear, 1},
    {"noticeId", &Option::noticeId, 1},
    {"contentsVersion", &Option::contentsVersion, 1},
    {"mission", &Option::mission, 0},
    {"questId", &Option::questId, 0},
    {"serverTouch", &Option::serverTouch, 1},
    {"interiorTouch", &Option::interiorTouch, 0},
    {"friendInteriorTouch", &Option::friendInteriorTouch, 0},
    {"foodStorageSortType", &Option::foodStorageSortType, 0},
    {"foodBankSortType", &Option::foodBankSortType, 0},
    {"droneSortType", &Option::droneSortType, 0},
    {"carSortType", &Option::carSortType, 0},
    {"frFoodSortType", &Option::frFoodSortType, 0},
    {"onSale", &Option::onSale, 1},
    {"season", &Option::season, 1},
    {"snow", &Option::snow, 1},
};

// Calls `use(key, value)` for the three values of each takeout slot.
template <class Use>
void forEachTogo(Option& option, Use use) {
  // Keys count from 1, the arrays from 0: slot 0 uses "togo1ChefId", "togo1FoodId" and "togo1Cnt".
  for (int slot = 0; slot < TOGO_SLOTS; ++slot) {
    const std::string prefix = "togo" + std::to_string(slot + 1);
    use(prefix + "ChefId", option.togoChefId[slot]);
    use(prefix + "FoodId", option.togoFoodId[slot]);
    use(prefix + "Cnt", option.togoCnt[slot]);
  }
}

}  // namespace

Option::Option() {
  // The defaults have to be there before loading, which saves them when the store is still new.
  InitOption(false);
  loadOption();
}

void Option::InitOption(bool keep) {
  noticeId = mission = questId = 0;
  friendRequest = 1;
  lang = deviceLanguage();
  contentsVersion = 1;
  togoChefId = togoFoodId = togoCnt = {};
  // What stands above is reset in either case, the language too.
  if (keep) return;
  music = soundEffect = 1;
  soundCashier = 0;
  dayOfYear = onSale = 1;
  server = 0;
  title = season = snow = 1;
  serverTouch = 1;
  interiorTouch = friendInteriorTouch = 0;
  foodStorageSortType = foodBankSortType = droneSortType = carSortType = frFoodSortType = 0;
}

void Option::loadOption() {
  const engine::Settings& store = engine::host().settings();
  // The key "lang" tells whether anything was saved before, as saveOption writes it each time.
  if (store.getInt("lang", NEVER_SAVED) == NEVER_SAVED) {
    saveOption();
    return;
  }
  for (const Stored& value : STORED) this->*value.member = store.getInt(value.key, value.missing);
  chooseLanguage(store.getInt("lang", deviceLanguage()));
  // Falls back on the season, so the table has to be read first.
  title = store.getInt("title", season);
  forEachTogo(*this, [&](const std::string& key, int& value) { value = store.getInt(key, 0); });
}

// Takes the given language unless the device reports one under "langAsked"; then the device's own
// language wins. Nothing is saved here.
void Option::chooseLanguage(int chosen) {
  lang = engine::host().device("langAsked").empty() ? chosen : deviceLanguage();
}

void Option::saveOption() {
  engine::Settings& store = engine::host().settings();
  for (const Stored& value : STORED) store.setInt(value.key, this->*value.member);
  store.setInt("lang", lang);
  store.setInt("title", title);
  forEachTogo(*this, [&](const std::string& key, int value) { store.setInt(key, value); });
  store.save();
}

// Saves at once, so that the next start doesn't load the old values again.
void Option::deleteOption() {
  InitOption(true);
  saveOption();
}

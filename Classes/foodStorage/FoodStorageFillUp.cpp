/*
 * Both buttons change the slots on the client first and ask the server afterwards, because a
 * request writes the slots down at the moment it is built. The answers only bring a message and
 * have the window draw its list again.
 */
#include "foodStorage/FoodStorageFillUp.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"
#include "network/Request.h"

bool FoodStorageFillUp::init(FoodStorage* window) {
  m_window = window;
  m_floor = window->storage()->floor;
  return read("ccb/foodStorage/fillUp.ccbi",
              engine::Bindings()
                  .selector("fillupClicked", this, &FoodStorageFillUp::fillUpStorage)
                  .selector("sortClicked", this, &FoodStorageFillUp::sortStorage));
}

void FoodStorageFillUp::sortStorage() {
  // The flag is set by the click and not by the answer, so a second click can't send the request
  // again while the first is on its way.
  if (std::exchange(m_isGathered, true))
    return tell(tr("더 이상 모을 요리가 없습니다.", "There are no more leftovers to combine."));
  FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  storage.gather(m_floor);
  askServer(storage.updateFoodStorage(0, 0, 0, m_floor), this,
            &FoodStorageFillUp::onCompleteUpdateFoodStorage);
}

void FoodStorageFillUp::fillUpStorage() {
  FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  // A repeated click stops at the flag, before the tables are touched again.
  if (std::exchange(m_isFilled, true) || storage.fillFromTables(m_floor) == 0)
    return tell(tr("요리 저장고를 채울 요리가 없습니다.", "There is no food to fill up with."));
  askServer(storage.fillUpStorage(m_floor), this, &FoodStorageFillUp::onCompleteFillUpStorage);
}

void FoodStorageFillUp::onCompleteUpdateFoodStorage() {
  finish("요리 저장고에 있는 요리를 모았습니다.", "Leftovers of the same dish are together now.");
}

void FoodStorageFillUp::onCompleteFillUpStorage() {
  finish("요리 저장고를 진열대에 있는 요리로 채웠습니다.",
         "Food storage is filled up with the food on the food stand.");
}

void FoodStorageFillUp::finish(const char* korean, const char* english) {
  tell(tr(korean, english));
  if (m_window) m_window->refreshStorageList();
}

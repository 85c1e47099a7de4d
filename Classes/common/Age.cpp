/*
 * Keeps the text of a label in step with the server's clock. tellAge hangs an Age node below the
 * label, and its update rewrites the label when the number of whole minutes changes.
 */
#include "common/Age.h"

#include <cmath>
#include <optional>
#include <utility>

#include "Kelpmoor.h"
#include "engine/node/Label.h"
#include "user/UserManager.h"

namespace {

constexpr int SECONDS = 60;  // of a minute

// Lives below its label.
class Age : public engine::Node {
 public:
  static constexpr int TAG = 1;

  bool init(std::int64_t moment, AgeWords words) {
    m_moment = static_cast<double>(moment);
    m_words = std::move(words);
    startUpdate();
    return true;
  }
  void update(float /*seconds*/) override {
    const double passed = m_kelpmoor->userManager->getServerTimeSecs() - m_moment;
    // Rounded down, not towards zero: a moment 30 seconds ahead gives -1, not 0.
    const int minutes = static_cast<int>(std::floor(passed / SECONDS));
    // m_minutes starts out empty, so the first update writes the text whatever the number is.
    if (std::exchange(m_minutes, minutes) == minutes) return;
    static_cast<engine::Label*>(parent())->setText(m_words(*m_kelpmoor->qtUtil, minutes));
  }

 private:
  double m_moment = 0;
  AgeWords m_words;
  std::optional<int> m_minutes;  // as the label tells them
};

}  // namespace

void tellAge(engine::Label* label, std::int64_t moment, AgeWords words) {
  // Without this, an earlier Age would go on writing its own moment into the same label.
  label->removeChild(Age::TAG);
  auto* age = engine::create<Age>(moment, std::move(words));
  label->addChild(age, 0, Age::TAG);
  // Fills the label at once. It has to follow addChild, since update writes to its parent.
  age->update(0);
}

std::int64_t momentBefore(int minutes) {
  return static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) -
         std::int64_t{SECONDS} * minutes;
}

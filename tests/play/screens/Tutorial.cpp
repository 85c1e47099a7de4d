/*
 * Opens the two openings and the single steps of both tutorials, the main one and the cafe's. Both
 * managers can be passed as TutorialSteps, so openStep() serves either.
 */
#include "tutorial/Tutorial.h"
#include "Kelpmoor.h"
#include "tests/play/screens/Screens.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"

namespace {

void openStep(TutorialSteps* tutorial, int step) {
  // The popup is opened on the tutorial as it stands, so the step has to be set before.
  tutorial->step = step;
  openPopup<Tutorial>(tutorial);
  // Leaves no step behind in the manager, which the next screens share.
  tutorial->step = -1;
}

// The step is a template argument because the table takes functions without arguments: open<3> is
// a function of its own and needs no lambda around it.
template <int Step>
void open() {
  openStep(m_kelpmoor->tutorialManager, Step);
}

template <int Step>
void openCafe() {
  openStep(m_kelpmoor->cafeTutorialManager, Step);
}

const Screens TUTORIAL(Screens::RESTAURANT,
                       {
                           {"Opening", [] { openPopup<Opening>(m_kelpmoor->tutorialManager.get()); }},
                           {"CafeOpening", [] { openPopup<Opening>(m_kelpmoor->cafeTutorialManager.get()); }},
                           {"Tutorial 0", open<0>},
                           {"Tutorial 1", open<1>},
                           {"Tutorial 2", open<2>},
                           {"Tutorial 3", open<3>},
                           {"Tutorial 4", open<4>},
                           {"Tutorial 5", open<5>},
                           {"Tutorial 6", open<6>},
                           {"Tutorial 7", open<7>},
                           {"Tutorial 8", open<8>},
                           {"Tutorial 9", open<9>},
                           {"Tutorial 10", open<10>},
                           {"Tutorial 11", open<11>},
                           {"Tutorial, cafe 0", openCafe<0>},
                           {"Tutorial, cafe 1", openCafe<1>},
                           {"Tutorial, cafe 2", openCafe<2>},
                           {"Tutorial, cafe 3", openCafe<3>},
                       });

}  // namespace

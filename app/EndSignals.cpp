/*
 * Turns four ending signals into a flag that came() reads; the constructor sets the handler and
 * the destructor puts the default back, each only where the expected handler is in place.
 */
#include "app/EndSignals.h"

#include <signal.h>

namespace app {

namespace {

constexpr int SIGNALS[] = {SIGINT, SIGTERM, SIGHUP, SIGPIPE};

volatile sig_atomic_t signalCame = 0;

void note(int) {
  // A handler may interrupt other code at nearly any point, so it only sets the flag.
  signalCame = 1;
}

void replaceHandler(void (*from)(int), void (*to)(int)) {
  for (const int signal : SIGNALS) {
    struct sigaction action {};
    sigaction(signal, nullptr, &action);
    // What the caller ignores (nohup does) stays ignored.
    if (action.sa_handler != from) continue;
    action.sa_handler = to;
    action.sa_flags = SA_RESTART;
    sigaction(signal, &action, nullptr);
  }
}

}  // namespace

EndSignals::EndSignals() {
  signalCame = 0;
  replaceHandler(SIG_DFL, note);
}

EndSignals::~EndSignals() {
  replaceHandler(note, SIG_DFL);
  signalCame = 0;
}

bool EndSignals::came() {
  return signalCame != 0;
}

}  // namespace app

#pragma once

#include "bridge/TextView.h"
#include "engine/base/Object.h"

// The phone's text box as a screen holds it: it goes with its last holder.
class QtTextView : public engine::Object, public TextView {};

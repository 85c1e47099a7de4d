#pragma once

// Stands in for the phone's Java side on a machine that has none: it answers from the device file, shows web
// pages and text boxes as native views, and leaves signing in, ads and the store to a play script. Once, at
// launch.
void defineDesktopPhone();
// Somebody can sign in, or send a photo: a play script does. Who sits at a window has no phone.
bool isPhoneThere();

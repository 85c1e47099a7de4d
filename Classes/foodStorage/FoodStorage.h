#pragma once

// Opens the food storage, once it has a window.
inline void foodStorageClicked() {}

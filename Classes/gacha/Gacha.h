#pragma once

// Opens the lottery, once it has a window.
inline void gachaClicked() {}

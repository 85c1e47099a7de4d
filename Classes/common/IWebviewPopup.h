#pragma once

// Hears when a page that it opened has closed.
class IWebviewPopup {
 public:
  virtual ~IWebviewPopup() = default;
  virtual void onWebviewPopupClose() = 0;
};

/*
 * Checks that Desktop::open takes web addresses in small or capital letters with something behind
 * the slashes, passes them on unchanged and in order, and drops the rest.
 */
#include "engine/system/Desktop.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(DesktopTest, OnlyWebAddressesAreOpened) {
  Desktop desktop(false);
  for (const char* address : {"https://example.com/?a=1&b=$(x)", "HTTP://example.com", "file:///etc/passwd",
                              "--help", "javascript:alert(1)", "https://", "", " http://example.com"}) {
    desktop.open(address);
  }
  EXPECT_EQ(desktop.opened(),
            (std::vector<std::string>{"https://example.com/?a=1&b=$(x)", "HTTP://example.com"}));
}

}  // namespace
}  // namespace engine

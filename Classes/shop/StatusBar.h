#pragma once

#include <array>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "common/NumberType.h"
#include "engine/input/Button.h"
#include "engine/node/Scene.h"
#include "tutorial/HandPlace.h"

class Shop;

// What the player sees around the restaurant: counters, badges, and the two menus that slide out.
//
// Its buttons belong to the features whose screens they open (shop/Feature.h).
class StatusBar : public engine::Object {
 public:
  // Reads the layouts and adds them to the restaurant's scene.
  explicit StatusBar(Shop* shop);
  // Everything anew.
  void draw();
  // The screen has another size.
  void layOut();

  // A node of any of its layouts by its name; none where no layout has it.
  template <class T = engine::Node>
  T* find(std::string_view name) const {
    return dynamic_cast<T*>(named(name));
  }

  // --- Counters. A changed number hops for two frames. ---
  void drawLevel();
  void drawGold();
  void drawCash();
  void drawDiamond();
  void drawGacha();
  void drawGiftCard();
  void drawSp();
  void levelChanged() { m_redraw.level = HOP; }
  void reputationChanged() { m_redraw.sp = HOP; }
  // Each frame.
  void drawChangedCounters();
  static constexpr int HOP = 2;  // frames

  void drawLogo();
  void onPhotoDownloadCompleted(const engine::Picture& photo);
  // That of the floor that is shown.
  void drawGrade();
  void setStairBtn();
  void setLabel();

  // --- Offers, and what waits in the lists and the mailbox ---
  void drawFreeViroru();
  void drawCnt();
  void drawNewsCnt();
  void drawEventCnt();
  // Shows or hides what has that name in a layout.
  void show(std::string_view name, bool visible) const { show(find(name), visible); }
  // A count beside its button, or nothing.
  void drawBadge(std::string_view layer, std::string_view badge, int count) const;

  // --- Menus (StatusBarMenus.cpp) ---
  void mainMenuClose();
  void socialMenuClose();
  // Whichever is out, as if the player had pressed it.
  void closeMenus();
  // The tutorial's hand shows the way into a menu, and there to the button; nowhere at other steps.
  HandPlace taught() const;
  // To a button that is always there, but for what covers it now.
  HandPlace wayTo(const char* button) const;
  void setTopMenuTouchEnabled(bool on) const;
  // What the player sees: everything, the map with its balloons, or the bare map.
  enum UiMode { UI_ALL = 0, UI_MAP = 1, UI_BARE = 2 };
  UiMode uiMode() const { return m_uiMode; }
  bool isMenuOpen() const { return m_mainMenuOpen || m_socialMenuOpen; }
  // While something needs the whole screen, and again after it.
  void hideMenus() const { showMenus(false); }
  void showMenus() const { showMenus(true); }
  // Of what is hidden, the counters alone.
  void showCounters() const;
  // The menus, the events and the lower bar, without the counters.
  void showMenuLayer(bool visible) const;

 private:
  static void show(engine::Node* node, bool visible);
  std::array<engine::Node*, 5> menus() const;
  engine::Node* named(std::string_view name) const;
  engine::Node* readMenu(const char* layout);
  void open();
  void drawCounters();
  void drawCounter(const char* button, const char* layer, double value, int hop, int dx, int width) const;
  void showOneOffer();
  void drawVipLevel();
  void drawDiscount();
  void drawOffer(const std::string& layer, NumberType style, int y, const std::string& offer);
  void showOfferInMenu() const;
  void showMenus(bool visible) const;
  void showUi(UiMode mode);

  // A feature's button; answers who pressed it.
  void menuClicked(engine::Object* sender, engine::ButtonEvent event);
  void mainOpenClicked();
  void mainCloseClicked();
  void socialOpenClicked();
  void socialCloseClicked();
  void uiClicked();

  engine::Weak<Shop> m_shop;
  engine::Weak<engine::Layer> m_menuLayer;  // holds the menus and the events
  engine::Weak<engine::Node> m_topMenu, m_bottomMenu, m_eventMenu, m_leftMenu, m_rightMenu;
  bool m_mainMenuOpen = false;
  bool m_socialMenuOpen = false;
  UiMode m_uiMode = UI_ALL;

  // The counters that are drawn anew for some more frames.
  struct {
    int level = 0, sp = 0;
  } m_redraw;
};

// That of the player's own restaurant; none while there is none.
StatusBar* statusBar();

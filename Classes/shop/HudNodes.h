/*
 * Keeps one list of the status bar's and menus' nodes and makes both the members and their binding
 * to the layouts from it. HUD_NODES takes the name of another macro and calls it with the type and
 * name of each node. HudNodes expands the list twice, first to declare a member for each node and
 * then, in `bind`, to register that member under its own name. A node is therefore added, renamed
 * or removed in the list alone, and the two uses can't drift apart. The headings inside the list
 * have to stay block comments: the backslashes join its lines into one, and a line comment would
 * swallow all the entries after it.
 */
#pragma once

#include "engine/input/Button.h"
#include "engine/node/Layout.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"

// The nodes of the status bar and the menus around the restaurant, by their names in the five layout files.
// The letter pairs are the same caption as a picture in both languages: A English, B Korean.
#define HUD_NODES(M)                      \
  /* The status bar. */                   \
  M(engine::Button, btnLevel)             \
  M(engine::Button, btnGold)              \
  M(engine::Button, btnCash)              \
  M(engine::Button, btnDiamond)           \
  M(engine::Button, btnGacha)             \
  M(engine::Button, btnGiftCard)          \
  M(engine::Button, btnSp)                \
  M(engine::Button, btnCoupon)            \
  M(engine::Button, btnGrade)             \
  M(engine::Button, btnAchievement)       \
  M(engine::Button, btnMission)           \
  M(engine::Button, btnQuest)             \
  M(engine::Layer, layerLevelNumber)      \
  M(engine::Layer, layerGoldNumber)       \
  M(engine::Layer, layerCashNumber)       \
  M(engine::Layer, layerDiamondNumber)    \
  M(engine::Layer, layerGachaNumber)      \
  M(engine::Layer, layerGiftNumber)       \
  M(engine::Layer, layerSp)               \
  M(engine::Layer, layerSpNumber)         \
  M(engine::Layer, layerStar)             \
  M(engine::Layer, layerLogo)             \
  M(engine::Sprite, sprBlank)             \
  M(engine::Sprite, sprLogoBg)            \
  M(engine::Sprite, sprLogo)              \
  M(engine::Sprite, sprExpGauge)          \
  M(engine::Sprite, sprSocialExpGauge)    \
  M(engine::Layer, layerAchievement)      \
  M(engine::Node, sprAchievement)         \
  M(engine::Layer, layerMission)          \
  M(engine::Layer, layerMissionNumber)    \
  M(engine::Node, sprMission)             \
  M(engine::Sprite, sprMissionNew)        \
  M(engine::Layer, layerQuest)            \
  M(engine::Node, sprQuest)               \
  M(engine::Sprite, sprQuestNew)          \
  M(engine::Sprite, sprQuestA)            \
  M(engine::Sprite, sprQuestB)            \
  /* The bar at the lower edge. */        \
  M(engine::Layer, layerUi)               \
  M(engine::Button, btnStair)             \
  M(engine::Sprite, sprUiOn)              \
  M(engine::Sprite, sprUiOff)             \
  M(engine::Sprite, sprAllOff)            \
  M(engine::Sprite, sprWarning)           \
  /* The events at the right edge. */     \
  M(engine::Button, btnFreeViroru)        \
  M(engine::Layer, layerFreeViroruNumber) \
  M(engine::Node, sprFreeViroruNum)       \
  M(engine::Layer, layerEventNumber)      \
  M(engine::Node, sprEventNum)            \
  M(engine::Layer, layerNewsNumber)       \
  M(engine::Node, sprBgNumNews)           \
  M(engine::Layer, layerWarNumber)        \
  M(engine::Layer, layerChallengeNumber)  \
  M(engine::Node, sprChallengeNumber)     \
  M(engine::Sprite, sprEventA)            \
  M(engine::Sprite, sprEventB)            \
  M(engine::Sprite, sprFreeA)             \
  M(engine::Sprite, sprFreeB)             \
  M(engine::Sprite, sprChallengeA)        \
  M(engine::Sprite, sprChallengeB)        \
  M(engine::Sprite, sprSalesA)            \
  M(engine::Sprite, sprSalesB)            \
  /* The menu on the right. */            \
  M(engine::Button, btnMain)              \
  M(engine::Button, btnDeco)              \
  M(engine::Sprite, sprNewMainMenu)       \
  M(engine::Sprite, sprNewShop)           \
  M(engine::Sprite, sprNewStorage)        \
  M(engine::Sprite, sprCash2x)            \
  M(engine::Sprite, sprCash2x2)           \
  M(engine::Layer, layerVip)              \
  M(engine::Layer, layerVip2)             \
  M(engine::Layer, layerVipNumber)        \
  M(engine::Layer, layerVipNumber2)       \
  M(engine::Layer, layerDiscount)         \
  M(engine::Layer, layerDiscount2)        \
  M(engine::Layer, layerDiscountNumber)   \
  M(engine::Layer, layerDiscountNumber2)  \
  M(engine::Layer, layerLabelRA)          \
  M(engine::Layer, layerLabelRB)          \
  M(engine::Sprite, sprMainMenuA)         \
  M(engine::Sprite, sprMainMenuB)         \
  /* The menu on the left. */             \
  M(engine::Button, btnSocial)            \
  M(engine::Button, btnRecommend)         \
  M(engine::Layer, layerSocialNumber)     \
  M(engine::Node, sprBgNumFriends)        \
  M(engine::Sprite, sprNewMessage)        \
  M(engine::Sprite, sprNewSocial)         \
  M(engine::Layer, layerLabelLA)          \
  M(engine::Layer, layerLabelLB)          \
  M(engine::Sprite, sprSocialA)           \
  M(engine::Sprite, sprSocialB)

// A member's type is the one given in the list and doesn't follow from the prefix of its name:
// `sprMission` is a Node, while `sprMissionNew` is a Sprite. Code that needs what only a Sprite
// can do has to look at the list first.
struct HudNodes {
// The semicolon belongs here because the entries of the list have none between them.
// `M(engine::Button, btnGold)` becomes `engine::Weak<engine::Button> btnGold;`.
#define HUD_MEMBER(Type, name) engine::Weak<Type> name;
  HUD_NODES(HUD_MEMBER)
#undef HUD_MEMBER

  void bind(engine::Bindings& bindings) {
// `#name` turns the member's name into text, so `btnGold` is registered as "btnGold" together with
// the member itself. The spelling has to match the layout's exactly, capitals included, and
// renaming a member here means renaming the node in its layout too. The compiler can't notice a
// difference between the two.
#define HUD_BIND(Type, name) bindings.member(#name, name);
    // Registers the nodes in the order of the list, whichever layout they come from.
    HUD_NODES(HUD_BIND)
#undef HUD_BIND
  }
};

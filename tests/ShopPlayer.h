#pragma once
#include "common/analytics/IAnalyticsStream.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/records/UnsyncedData.h"
#include "engine/device/AppStore.h"
#include "engine/ui/Canvas.h"
#include "presentation/finance/CreditsMeterView.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/shop/views/StorePopupView.h"
#include "tests/Goods.h"
#include "tests/MapPlayer.h"

/// The whole game, with a player who shops. The promo for a first purchase is off unless the options name it.
struct ShopPlayer : LevelPlayer {
  explicit ShopPlayer(const std::filesystem::path& folder = {}, LocalServices::Options options = {})
      : LevelPlayer(folder, WithoutPromo(std::move(options))) {
    Screen.Resize({1280, 720});
    auto hasStarted = [this] {
      return IsOnMap() || Sees("AfterPurchaseSuccessPopup") || Reads("Use cloud") || Sees("InAppPopup") ||
             Sees("PersonalOfferPopup");
    };
    PlayUntil("the map, or a popup in front of it", hasStarted, 90);
    Play(1.5);
  }

  /// Serves a start that leads to neither the map nor a popup.
  struct NotWaiting {};
  ShopPlayer(NotWaiting, const std::filesystem::path& folder, LocalServices::Options options)
      : LevelPlayer(folder, std::move(options)) {
    Screen.Resize({1280, 720});
  }

  static LocalServices::Options WithoutPromo(LocalServices::Options options) {
    options.Flags.emplace("Mpp", false);
    options.Level = std::max(options.Level, 3);
    return options;
  }

  auto& Unfinished() const { return *Resolve<IRepository<UnsyncedData>>()->Get()->LocalPurchaseData; }
  bool Sees(std::string_view name) const { return FindActive(Screen.Scene.Root(), name) != nullptr; }
  void WaitFor(const char* name, double longest = 30) {
    PlayUntil(name, [&] { return Sees(name); }, longest);
  }

  Features::Store::StorePopupView& Shop() const { return *Find("StorePopup")->Get<Features::Store::StorePopupView>(); }
  void WaitForShop() {
    WaitFor("StorePopup");
    Play(2.2);
  }
  void OpenShop() {
    Tap("_creditsMeterView/_rootTransform/_button");
    WaitForShop();
  }
  void CloseShop() {
    Touch(*Shop().Owner().FindBelow("_closeButton"));
    PlayUntil("the shop's end", [this] { return !Sees("StorePopup"); });
    Play(0.3);
  }
  /// What a product of this page of content/services/pages holds for the player.
  Goods Promised(const std::string& page, int index) {
    auto place = "/options/" + std::to_string(index);
    auto option = Services.Inside().Content("pages/" + page).at(LocalServices::Json::json_pointer(place));
    auto plain = Goods::WorthOf(*this, option.at("credits").get<double>() / 1000).Credits();
    Goods credits(RewardSkuId::Credits, plain * (100 + option.value("bonus", 0)) / 100);
    return option.contains("goods") ? credits + Goods::In(*this, "pages/" + page, place + "/goods") : credits;
  }
  /// Up to the store's question.
  void Choose(int index) {
    Touch(*Shop().ViewOf(index).Owner().FindBelow("_buyButton"));
    WaitFor("Alert");
  }
  void Answer(std::string_view button) { Tap("Alert/Window/Buttons/" + std::string(button)); }
  void Buy(int index) {
    Choose(index);
    Answer("Buy");
  }
  /// Collects every restored purchase; returns how many there were.
  int CollectRestored() {
    int count = 0;
    for (Play(2); Sees("AfterPurchaseSuccessPopup"); Play(2), ++count) {
      Press("Collect");
      PlayUntil("the popup's end", [this] { return !Sees("AfterPurchaseSuccessPopup"); });
    }
    return count;
  }

  /// The events whose names begin so, in their order, once the services have them.
  std::vector<LocalServices::Journal::Event> SentEvents(std::string_view begin) {
    Resolve<IAnalyticsStream>()->Flush();
    Play(2);
    auto events = Services.Noted().Events;
    std::erase_if(events, [&](auto& event) { return !event.Type.starts_with(begin); });
    return events;
  }
  std::string SentNames(std::string_view begin) {
    std::string names;
    for (auto& event : SentEvents(begin)) names += (names.empty() ? "" : " ") + event.Type;
    return names;
  }
};

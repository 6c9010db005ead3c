#pragma once
#include "common/player/records/DecoRecords.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/graphics/Sprite.h"

namespace Engine {
class Animator;
class Image;
class Text;
}  // namespace Engine

namespace Features::Deco {

/// Whether the live event that gives an item is on.
enum class DecoCouponStatus { None, Live, Soon, InFuture };

/// The card that was tapped.
struct DecoItemViewInfo {
  int Id = 0;
  std::string Name;
  DecoCouponStatus CouponStatus{};
};

/// The picture of each live event that gives coupons.
struct DecoCouponIcons {
  Engine::Sprite Tournament, Memory, Puzzle, Dice, OneByOne, MyTrail, FarmerPass;
  const Engine::Sprite* Of(Common::DecoItemMetaEventType type) const;
  static void Describe(Fields<DecoCouponIcons>& f);
};

/// One card of the store.
class DecoStoreItemView : public Common::ViewWithButtons {
 public:
  struct Look {
    int Id = 0;
    std::string Name;
    Engine::Sprite Currency, Icon;
    Common::DecoItemState State{};
    bool IsMeta = false;
  };
  Event<const DecoItemViewInfo&> Clicked;

  void Setup(Look look);
  void SetPrice(int price);
  /// Marks an item that a live event gives.
  void SetCoupon(Common::DecoItemMetaEventType eventType, DecoCouponStatus status, std::string statusText);
  /// The card turns over; from then on it looks like a bought one.
  Task<> PlayPurchaseAnimation(CancellationToken token);
  int Id() const { return _look.Id; }
  static void Describe(Fields<DecoStoreItemView>& f);

 protected:
  void OnCreated() override;

 private:
  void ShowState(Common::DecoItemState state);

  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Text> _nameText, _priceText, _couponText;
  Engine::Link<Engine::Image> _iconImage, _currencyImage;
  Engine::Link<Engine::Node> _purchasedState, _purchasableState, _claimableState;  // one of them is seen
  Engine::Link<Engine::Animator> _animator;
  std::vector<Engine::Link<Engine::Node>> _regularItemSkinObjects, _metaItemSkinObjects, _metaItemSkinObjectsLiveState;
  DecoCouponIcons _metaItemIcons;
  Look _look;
  DecoCouponStatus _couponStatus{};
};

}  // namespace Features::Deco

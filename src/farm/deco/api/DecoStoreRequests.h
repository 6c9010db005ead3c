#pragma once
#include "base/Event.h"
#include "engine/scene/Node.h"
#include "framework/states/State.h"

namespace Features::Deco {

/// Any screen or service asks here for the store. The idle map and the idle farm answer.
class DecoStoreObserver : public Object {
 public:
  Event<bool> OpenRequested;
  Event<> ExchangeRequested;
  /// Without a connection the player is told so only if asked for.
  void RequestOpen(bool showNoInternetPopup) { OpenRequested(showNoInternetPopup); }
  void RequestExchange() { ExchangeRequested(); }
};

/// The door to the store. Its payload is the parent of its window.
class DecoStoreRootState : public State<Engine::Link<Engine::Node>> {};

/// The door to the exchange of the currency that is left. Its payload is the parent of its window.
class DecoStoreExchangePrizeCollectionState : public State<Engine::Link<Engine::Node>> {};

}  // namespace Features::Deco

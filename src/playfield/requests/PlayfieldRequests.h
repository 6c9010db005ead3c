#pragma once
#include "common/player/records/PurchaseRecords.h"
#include "framework/controllers/ControllerEvent.h"

namespace Common {

class OpenStorePlayfieldEvent : public AnonymousControllerEvent {
 public:
  explicit OpenStorePlayfieldEvent(PurchaseSourceType source) : Source(source) {}
  PurchaseSourceType Source;
};

enum class FinishType { Default, Bomb, CodeBreaker };

// The steps at the end of a level. A state that waits for a step is started with its start event, which sets the step
// off, and ends with its end event.

/// Every card has come to rest.
class WaitAllAnimationStartEvent : public AnonymousControllerEvent {};
class WaitAllAnimationEndEvent : public AnonymousControllerEvent {};
/// What follows a win on the board.
class WinAnimationPlayfieldStartEvent : public AnonymousControllerEvent {};
class WinAnimationPlayfieldEndEvent : public AnonymousControllerEvent {};
/// A lost or abandoned board bursts.
class ExplodePlayfieldStartEvent : public AnonymousControllerEvent {};
class ExplodePlayfieldEndEvent : public AnonymousControllerEvent {};
/// The board fades out.
class PlayfieldFadeStartEvent : public AnonymousControllerEvent {
 public:
  explicit PlayfieldFadeStartEvent(bool isWon) : IsWon(isWon) {}
  bool IsWon;
};
class PlayfieldFadeEndEvent : public AnonymousControllerEvent {};

}  // namespace Common

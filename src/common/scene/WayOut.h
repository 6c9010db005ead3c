#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "engine/scene/Component.h"

namespace Common {

/// On a button that closes or leaves: it is only seen while somebody answers it.
class WayOut : public Engine::Component {
 public:
  /// The event belongs to a component above.
  void Follow(const Event<>& event) { _event = &event; }
  static void Describe(Fields<WayOut>&) {}

 protected:
  void OnLateUpdate() override;

 private:
  const Event<>* _event = nullptr;
  double _unanswered = 0;  // seconds
};

}  // namespace Common

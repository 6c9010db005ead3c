#pragma once
#include "base/BindingKeys.h"

/// "This class takes that type", noted before main for every class that a container can make or inject. The list lets
/// Container::WiringFaults check a whole installation without making anything. Builds with assertions alone have it.
struct Need {
  enum class Kind { One, Optional };

  Need(const TypeKey* owner, const TypeKey* type, Kind wants, const BindingId& id, const TypeKey* argumentTypes)
      : Owner(owner), Type(type), Wants(wants), Id(id), ArgumentTypes(argumentTypes), Next(_first) {
    _first = this;
  }
  Need(const Need&) = delete;
  static const Need* First() { return _first; }

  const TypeKey* Owner;
  const TypeKey* Type;
  Kind Wants;
  BindingId Id;
  const TypeKey* ArgumentTypes;  ///< of a factory
  const Need* Next;

 private:
  static constinit inline const Need* _first = nullptr;
};

#pragma once
#include <array>
#include <bit>
#include <cstdint>
#include <string_view>

namespace Common::Ecs {

/// The number of a component kind in its world. A world's list of kinds fixes it.
using Kind = std::uint16_t;

struct KindSet {
  static constexpr int kWords = 6;  // room for 384 kinds
  std::array<std::uint64_t, kWords> Words{};

  constexpr bool Has(Kind kind) const { return Words[kind >> 6] >> (kind & 63) & 1; }
  constexpr void Add(Kind kind) { Words[kind >> 6] |= 1ull << (kind & 63); }
  constexpr void Remove(Kind kind) { Words[kind >> 6] &= ~(1ull << (kind & 63)); }
  constexpr bool operator==(const KindSet&) const = default;
  constexpr KindSet operator|(const KindSet& other) const {
    KindSet all = *this;
    for (int i = 0; i < kWords; ++i) all.Words[i] |= other.Words[i];
    return all;
  }
  constexpr KindSet operator&(const KindSet& other) const {
    KindSet both = *this;
    for (int i = 0; i < kWords; ++i) both.Words[i] &= other.Words[i];
    return both;
  }

  /// Calls this with each kind, in ascending order.
  template <class F>
  constexpr void ForEach(F call) const {
    for (int i = 0; i < kWords; ++i) {
      for (auto bits = Words[i]; bits; bits &= bits - 1) call(Kind(i * 64 + std::countr_zero(bits)));
    }
  }
};

/// What a group tells: a replaced component counts as removed and added.
enum class GroupEvent : std::uint8_t { Added = 1, Removed = 2, AddedOrRemoved = 3 };

struct Trigger;

/// Which entities belong to a group.
struct Matcher {
  KindSet All, None, Any;

  template <class... K>
  constexpr Matcher AllOf(K... kinds) const {
    Matcher more = *this;
    (more.All.Add(Kind(kinds)), ...);
    return more;
  }
  template <class... K>
  constexpr Matcher NoneOf(K... kinds) const {
    Matcher more = *this;
    (more.None.Add(Kind(kinds)), ...);
    return more;
  }
  template <class... K>
  constexpr Matcher AnyOf(K... kinds) const {
    Matcher more = *this;
    (more.Any.Add(Kind(kinds)), ...);
    return more;
  }
  constexpr Trigger Added() const;
  constexpr Trigger Removed() const;
  constexpr Trigger AddedOrRemoved() const;
  constexpr bool operator==(const Matcher&) const = default;
};

/// What a collector waits for.
struct Trigger {
  Matcher Of;
  GroupEvent On;
};
constexpr Trigger Matcher::Added() const { return {*this, GroupEvent::Added}; }
constexpr Trigger Matcher::Removed() const { return {*this, GroupEvent::Removed}; }
constexpr Trigger Matcher::AddedOrRemoved() const { return {*this, GroupEvent::AddedOrRemoved}; }

/// What the library must know of a component class. A flag has no instances, so all its functions are null.
struct KindInfo {
  std::string_view Name;        // "StackCard"
  std::string_view Type;        // "Ecs::Components::...::StackCardComponent"
  bool IsUndone = true;         // an undo puts it back
  void* (*Create)() = nullptr;  // with default values
  void (*Destroy)(void*) = nullptr;
  void (*Copy)(const void* from, void* to) = nullptr;  // null where the class cannot be copied
  void (*LetGo)(void*) = nullptr;  // of what it holds, before it waits for its next use; null where it holds nothing
};

}  // namespace Common::Ecs

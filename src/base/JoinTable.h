#pragma once
#include "base/Container.h"

// A place where many features meet, without its owner knowing any of them. The owner's api declares the table:
//
//   struct MapDecorators {
//     using Entry = StateMachineDecorator;  // an interface, or a base class of controllers
//     static constexpr std::string_view Rows[] = {"Sync", "ForceUpdate", "GiftCoupons"};
//   };
//
// A feature binds its entry, and the owner takes a Joined<MapDecorators>:
//
//   container.Bind<GiftCouponsDecorator>().Joins<MapDecorators>("GiftCoupons");
//   for (auto& decorator : _use.Decorators) Decorate(decorator);
//
// Rows may also be structs (declared before the table) with a Name and further columns. A table without Rows is a
// ranked list, open to any number of entries: Joins<HubPopups>(20). Lower ranks come first, equal ones in binding
// order; the default is 0.

template <class Table>
concept HasRows = requires { Table::Rows; };

/// The rank in a list.
template <class Table>
struct JoinPlace {
  constexpr JoinPlace(int rank = 0) : Place(rank) {}
  int Place;
  std::string_view Row;
};

/// A row of a table. A name that the table lacks, or has twice, does not compile.
template <HasRows Table>
struct JoinPlace<Table> {
  consteval JoinPlace(const char* name) : Row(name) {
    for (int index = 0; auto& row : Table::Rows) {
      if (NameOf(row) == Row) {
        if (Place >= 0) throw "the table has two rows of this name";
        Place = index;
      }
      ++index;
    }
    if (Place < 0) throw "the table has no row of this name";
  }
  static constexpr std::string_view NameOf(const auto& row) {
    if constexpr (requires { row.Name; }) {
      return row.Name;
    } else {
      return row;
    }
  }
  int Place = -1;
  std::string_view Row;
};

/// One bound entry. It serves wherever a Factory does: Children().Run(entry).
template <class Table>
class JoinedEntry {
 public:
  explicit JoinedEntry(ContainerDetail::JoinedBinding binding) : _binding(std::move(binding)) {}

  /// A new object, unless the entry is bound as a single.
  Ref<typename Table::Entry> Create() const {
    return std::static_pointer_cast<typename Table::Entry>(_binding.Create());
  }
  /// The index of its row, or its rank.
  int Place() const { return _binding.Place; }
  const auto& Row() const { return Table::Rows[Place()]; }
  std::string_view Name() const { return JoinPlace<Table>::NameOf(Row()); }

 private:
  ContainerDetail::JoinedBinding _binding;
};

/// The entries that are bound, in the table's order; unbound rows are left out. Nothing is made before Create.
template <class Table>
struct Joined : std::vector<JoinedEntry<Table>> {
  static Joined From(InjectContext& context) {
    Joined joined;
    for (auto& binding : Container::AskJoined(&KeyOf<Table>, context)) joined.emplace_back(std::move(binding));
    return joined;
  }

  /// None while the row is unbound.
  const JoinedEntry<Table>* Find(JoinPlace<Table> place) const {
    for (auto& entry : *this) {
      if (entry.Place() == place.Place) return &entry;
    }
    return nullptr;
  }
  std::vector<Ref<typename Table::Entry>> CreateAll() const {
    std::vector<Ref<typename Table::Entry>> all;
    for (auto& entry : *this) all.push_back(entry.Create());
    return all;
  }
};

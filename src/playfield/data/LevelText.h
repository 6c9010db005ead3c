#pragma once
#include "engine/scene/VectorFields.h"

// How values stand in the texts of levels where that differs from other records.

namespace Features::Playfield::Data {

/// A back: its name; "CHECKPOINT" has become WILD.
const TypeInfo& CardBackText();
/// [x, y]; what is missing is 0, what is too much is ignored.
const TypeInfo& PositionText();

/// An enumeration is written by its name.
template <class T, class E, class B>
void AddByName(Fields<T>& f, std::string_view name, E B::* member) {
  f(name, member).As(FieldTypes::ByName<E>());
}

}  // namespace Features::Playfield::Data

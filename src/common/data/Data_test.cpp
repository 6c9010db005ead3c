#include <doctest/doctest.h>

#include "common/data/Dirty.h"
#include "common/data/JsonData.h"
#include "common/data/OrderedMap.h"

using namespace Common;

namespace {
struct Item : JsonData {
  Dirty<int> Count;
  static void Describe(Fields<Item>& f) { f("count", &Item::Count); }
  bool IsDirty() const { return Count.IsDirty(); }
  void SetNoDirty() { Count.SetNoDirty(); }
};
struct Shelf : JsonData {
  DirtyList<Ref<Item>> Items;
  OrderedMap<int, std::string> Names;
  static void Describe(Fields<Shelf>& f) {
    f("items", &Shelf::Items);
    f("names", &Shelf::Names, Write::NotNull);
  }
};
}  // namespace

TEST_CASE("changes are marked, reading is none") {
  auto shelf = ParseJson<Shelf>(R"({"items":[{"count":3},{"count":4}]})");
  CHECK(!IsListDirty(shelf.Items));
  shelf.Items[1]->Count = 4;
  CHECK(IsListDirty(shelf.Items));
  SetListNoDirty(shelf.Items);
  CHECK(!IsListDirty(shelf.Items));
  shelf.Items.pop_back();
  CHECK(!shelf.Items.IsDirty());
  shelf.Items.Add(std::make_shared<Item>());
  CHECK(shelf.Items.IsDirty());
}

TEST_CASE("undeclared members and the order of keys survive") {
  std::string_view text = R"({"items":[{"count":1,"new":[1.50]}],"names":{"9":"b","-2":"a"},"later":null})";
  auto shelf = ParseJson<Shelf>(text);
  CHECK(ToJson(shelf) == text);
  shelf.Reset();
  CHECK(ToJson(shelf) == R"({"items":[{"count":1,"new":[1.50]}],"names":{"9":"b","-2":"a"}})");
}

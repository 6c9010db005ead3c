#include "base/Disposables.h"

#include <doctest/doctest.h>

#include "base/Errors.h"

TEST_CASE("what is held together is released together, in order and once, whatever fails") {
  std::string trace;
  CompositeDisposable all;
  auto held = std::make_shared<int>();
  all.Attach([&] { trace += "1"; });
  all.Attach([&] {
    all.Attach([&] { trace += "2"; });  // too late to be held
    throw InvalidOperation("failed");
  });
  all.Attach(held);
  all.Attach([&] { trace += "3"; });
  CHECK_THROWS_AS(all.Dispose(), AggregateError);
  CHECK(trace == "123");
  CHECK(held.use_count() == 1);

  all.Attach([&] { trace += "4"; });
  all.Dispose();
  CHECK(trace == "123");
  all.Clear();
  CHECK(trace == "1234");
}

TEST_CASE("one that is taken out is disposed then") {
  std::string trace;
  CompositeDisposable all;
  auto item = std::make_shared<Disposable>([&] { trace += "item"; });
  all.Add(item);
  CHECK(all.Remove(item));
  CHECK(!all.Remove(item));
  CHECK(trace == "item");
  CHECK_THROWS_AS(all.Add(nullptr), ArgumentNull);
}

/*
 * Tests how a CompositeDisposable releases what it holds; each action adds a mark to a trace,
 * which shows what ran and in which order.
 */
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
  // The failure surfaces only after the third action has run, so the trace is complete when the
  // AggregateError arrives.
  CHECK_THROWS_AS(all.Dispose(), AggregateError);
  CHECK(trace == "123");
  // A count of one means that the composite dropped its copy although an action before it threw.
  CHECK(held.use_count() == 1);
}

TEST_CASE("what comes after a release stays until it is cleared, but is disposed at once where the release failed") {
  std::string trace;
  CompositeDisposable sound, failed;
  sound.Dispose();
  sound.Attach([&] { trace += "1"; });
  sound.Dispose();
  CHECK(trace == "");
  sound.Clear();
  CHECK(trace == "1");

  failed.Attach([] { throw InvalidOperation("failed"); });
  CHECK_THROWS_AS(failed.Dispose(), AggregateError);
  failed.Attach([&] { trace += "2"; });
  CHECK(trace == "12");
  CHECK(failed.Count() == 0);
}

TEST_CASE("one that is taken out is disposed then") {
  std::string trace;
  CompositeDisposable all;
  auto item = std::make_shared<Disposable>([&] { trace += "item"; });
  all.Add(item);
  CHECK(all.Remove(item));
  // The second call finds nothing to remove, so the item's action isn't run again.
  CHECK(!all.Remove(item));
  CHECK(trace == "item");
  CHECK_THROWS_AS(all.Add(nullptr), ArgumentNull);
}

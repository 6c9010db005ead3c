// What awaiting costs, beside bare coroutines that do the same without any promise to their callers.
#include <new>

#include "Floor.h"
#include "base/FrameLoop.h"

// Coroutine frames come from operator new too unless their promise brings its own, so this also
// counts the frames of the bare coroutines.
static long gAllocations = 0;
void* operator new(size_t size) {
  ++gAllocations;
  if (void* made = std::malloc(size)) return made;
  throw std::bad_alloc();
}
void operator delete(void* object) noexcept { std::free(object); }
void operator delete(void* object, size_t) noexcept { std::free(object); }

namespace {
/// The least that gives a result to its caller: runs when it is awaited, then jumps back.
struct BareCall {
  struct promise_type {
    int Value = 0;
    std::coroutine_handle<> Caller;
    BareCall get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
    // The body waits until somebody awaits the call; by then await_suspend has stored the caller.
    std::suspend_always initial_suspend() noexcept { return {}; }
    // The frame stays suspended at its end, so that await_resume can still read Value from it. The
    // destructor of BareCall frees it afterwards.
    auto final_suspend() noexcept {
      struct Back {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> frame) noexcept {
          // Handing back the handle jumps to the caller instead of calling it, so the stack
          // doesn't grow over 100,000 calls.
          return frame.promise().Caller;
        }
        void await_resume() noexcept {}
      };
      return Back();
    }
    void return_value(int value) { Value = value; }
    void unhandled_exception() { std::terminate(); }
  };
  std::coroutine_handle<promise_type> Frame;
  ~BareCall() { Frame.destroy(); }
  bool await_ready() { return false; }
  std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller) {
    Frame.promise().Caller = caller;
    return Frame;
  }
  int await_resume() { return Frame.promise().Value; }
};
/// Runs at once; nobody hears of its end.
struct BareLoop {
  struct promise_type {
    BareLoop get_return_object() { return {}; }
    std::suspend_never initial_suspend() noexcept { return {}; }
    // Without a stop at the end the frame frees itself, as no handle to it is kept.
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { std::terminate(); }
  };
};
std::vector<std::coroutine_handle<>> gWaiting;
struct BareFrame {
  bool await_ready() { return false; }
  void await_suspend(std::coroutine_handle<> waiting) { gWaiting.push_back(waiting); }
  void await_resume() {}
};

constexpr int kCalls = 100'000;
[[gnu::noinline]] Task<int> Call(int value) { co_return value; }
[[gnu::noinline]] BareCall CallBare(int value) { co_return value; }
Task<> CallOften() {
  long sum = 0;
  for (int i = 0; i < kCalls; ++i) sum += co_await Call(i);
  benchmark::DoNotOptimize(sum);
}
BareLoop CallBareOften() {
  long sum = 0;
  for (int i = 0; i < kCalls; ++i) sum += co_await CallBare(i);
  benchmark::DoNotOptimize(sum);
}

void CallsThatEndAtOnce(benchmark::State& state) {
  CompareWithFloor(state, kCalls, [] { CallOften().Forget(); }, [] { CallBareOften(); });
}

constexpr int kTasks = 10'000;
Task<> WaitForEver(CancellationToken token) {
  while (true) co_await NextFrame(token);
}
// The frame keeps only a reference, so the flag must outlive every one of these loops.
BareLoop WaitBare(const bool& ended) {
  while (!ended) co_await BareFrame();
}

void TasksThatWaitForTheNextFrame(benchmark::State& state) {
  auto& loop = FrameLoop::Main();
  CancellationSource source;
  for (int i = 0; i < kTasks; ++i) WaitForEver(source.Token()).Forget();
  bool ended = false;
  for (int i = 0; i < kTasks; ++i) WaitBare(ended);
  std::vector<std::coroutine_handle<>> resumed;
  auto stepBare = [&] {
    // A resumed loop puts itself into gWaiting again at once. The swap keeps that apart from the
    // list being walked, and both vectors keep their room for the next step.
    std::swap(resumed, gWaiting);
    for (auto waiting : resumed) waiting.resume();
    resumed.clear();
  };
  // Steps on both sides before the count begins, so that the growth of the two bare lists isn't
  // taken for a cost of each frame.
  loop.Step(0);
  loop.Step(0);
  stepBare();
  stepBare();

  long before = gAllocations;
  CompareWithFloor(state, kTasks, [&] { loop.Step(0); }, stepBare);
  // Per task and iteration, with both sides counted: 20,000 allocations in 2 iterations over
  // 10,000 tasks would give 1.
  state.counters["allocations"] = double(gAllocations - before) / double(state.iterations()) / kTasks;
  // Woken once more, the bare loops see the flag and free their frames while it still exists.
  ended = true;
  stepBare();
  source.Cancel();
  loop.Step(0);
}
// With manual time the library takes the time that the bench reports for each iteration, not its
// own clock.
BENCHMARK(CallsThatEndAtOnce)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(TasksThatWaitForTheNextFrame)->UseManualTime()->Unit(benchmark::kMillisecond);
}  // namespace

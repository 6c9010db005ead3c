/*
 * Keeps the subscription and the registration alive as unnamed parameters in the coroutine's frame
 * until `done` completes.
 */
#include "base/NextOf.h"

Task<> TaskDetail::WaitFor(CompletionSource<> done, Subscription, CancellationRegistration) { co_await done; }

/*
 * Notices a crash by a file that the signal handler leaves behind and the next Start finds. The
 * handler then gives way to the former actions, so that the program still ends as it would have.
 */
#include "engine/device/DesktopCrashes.h"

#include <fcntl.h>
#include <unistd.h>

#include <climits>
#include <csignal>
#include <cstdio>

#include "base/Guid.h"
#include "engine/device/Folders.h"

namespace Engine {

static constexpr int kFatalSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
// A signal's handler may not allocate, so these stand ready.
static struct sigaction gFormerFatalActions[std::size(kFatalSignals)];
static char gCrashMarkPath[PATH_MAX];

static void RestoreFatalActions() {
  for (size_t i = 0; i < std::size(kFatalSignals); ++i) sigaction(kFatalSignals[i], &gFormerFatalActions[i], nullptr);
}

static void OnFatalSignal(int signal, siginfo_t* info, void*) {
  if (int file = open(gCrashMarkPath, O_WRONLY | O_CREAT | O_CLOEXEC, 0600); file >= 0) close(file);
  RestoreFatalActions();
  // A signal that was sent, as by abort, wouldn't return, so it is raised again for the former
  // action.
  if (info->si_code <= 0) raise(signal);  // a fault of the processor comes again by itself, with its address
}

DesktopCrashes::~DesktopCrashes() {
  if (_isWatching) RestoreFatalActions();
}

void DesktopCrashes::Start(const std::string&) {
  // A second round would store our own handler as the former one.
  if (std::exchange(_isWatching, true)) return;
  std::snprintf(gCrashMarkPath, sizeof gCrashMarkPath, "%s", (Folders::Persistent() / kMarkFile).c_str());
  // Removing the mark is also the test for it, so one crash is reported once.
  if (unlink(gCrashMarkPath) == 0) _lastCrash = {NewGuid(), true};

  struct sigaction action{};
  action.sa_sigaction = OnFatalSignal;
  // A thread whose stack has overflowed can run the handler only on an alternate one.
  action.sa_flags = SA_SIGINFO | SA_ONSTACK;
  for (size_t i = 0; i < std::size(kFatalSignals); ++i) sigaction(kFatalSignals[i], &action, &gFormerFatalActions[i]);

  if (_lastCrash) Send(*_lastCrash);
  Started();
}

void DesktopCrashes::Send(const ErrorReport& report) {
  SendingErrorReport(report);
  Reports.push_back({report, GetErrorAttachments ? GetErrorAttachments(report) : std::vector<ErrorAttachment>()});
  SentErrorReport(report);
}

}  // namespace Engine

/*
 * Puts together the text of an alert and cuts it into numbered pieces. BuildAttachment writes the
 * message and the linked failure first, then an entry for each item of the emergency log, with
 * BuildExceptionMessage describing the failures in both. BuildChunks works on the finished text
 * alone.
 */
#include "net/realtime/messaging/reports/AlertAttachments.h"

#include "base/Guid.h"
#include "base/Utf8.h"
#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/shared/EmergencyLog.h"
#include "net/realtime/shared/Failures.h"

namespace Messaging::Alert {

std::string BuildAttachment(const std::string& message, const std::exception_ptr& linkedException) {
  using namespace std::chrono;
  auto text =
      Corvane::Format("Messaging:{}\n{}\n{}", kMessagingVersion, message, BuildExceptionMessage(linkedException));
  for (auto& item : Corvane::Logging::EmergencyLogManager::GetLogs()) {
    // Subtracting the whole days leaves the time of day. The parts are not padded: 09:03:07.005 is
    // written 9:3:7:5.
    hh_mm_ss time(floor<milliseconds>(item.CreationDt - floor<days>(item.CreationDt)));
    text += Corvane::Format("{}:{}:{}:{}|{}|{}|{}|{}|{}", time.hours().count(), time.minutes().count(),
                            time.seconds().count(), time.subseconds().count(), item.Level, item.ManagedThreadId,
                            item.HasSyncContext, item.Tag, item.Message);
    text += item.Ex ? "|" + BuildExceptionMessage(item.Ex) + "\n" : "\n";
  }
  return text;
}

std::string BuildExceptionMessage(const std::exception_ptr& failure) {
  std::string text;
  // An empty message on the outermost failure gives an empty text, whereas an inner cause without
  // one shows as N/A.
  if (MessageOf(failure).empty()) return text;
  for (auto each = failure; each; each = Corvane::InnerOf(each)) {
    auto message = MessageOf(each);
    text += Corvane::Format("    ====> {}:'{}'", Corvane::FullTypeNameOf(each), message.empty() ? "N/A" : message);
  }
  return text;
}

std::vector<std::string> BuildChunks(std::string_view attachment, int maxChunkSize) {
  auto alertId = NewGuid();
  std::vector<std::string> chunks(1);
  for (int length = 0; !attachment.empty();) {
    if (chunks.back().empty()) {
      chunks.back() = Corvane::Format("Alert {} ({}): ", alertId, chunks.size());
      length = int(chunks.back().size());
      // Checked for every piece, since the header grows with the digits of its number; failing
      // here discards the pieces already made.
      if (length >= maxChunkSize) {
        auto failure = std::make_exception_ptr(MessagingAlertException("Header size exceeded max allowed chunk size"));
        GetLogger("AlertChunksBuilder").Warn(failure, "Unexpected error during chunks creation");
        return {};
      }
    }
    // Whole code points are moved, so no multi-byte character is split between pieces.
    AppendCodePoint(chunks.back(), TakeCodePoint(attachment));
    // The header counts towards the limit: with a header of 48 and a limit of 50, five characters
    // make pieces of 2, 2 and 1.
    if (++length >= maxChunkSize) chunks.emplace_back();
  }
  return chunks;
}

}  // namespace Messaging::Alert

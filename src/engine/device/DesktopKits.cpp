/*
 * Stands in for an attribution service on the desktop: it keeps an installation id in a file, and
 * answers a start or a receipt from values it already has. The answers come one frame later, after
 * the call has returned, and IsSilent is looked at only then.
 */
#include "engine/device/DesktopKits.h"

#include <ranges>

#include "base/Errors.h"
#include "base/Files.h"
#include "base/FrameLoop.h"
#include "base/Guid.h"
#include "base/Json.h"
#include "base/Log.h"
#include "engine/device/Folders.h"

namespace Engine {

/// The address as "af_dp", and each argument of its query under its name.
static std::string AttributionOf(std::string_view link) {
  JsonWriter json;
  json.BeginObject();
  auto mark = link.find('?');
  json.Name("af_dp");
  json.Text(link.substr(0, mark));
  // "shop?item=5&new&from=a=b" gives "af_dp" as "shop", "item" as "5" and "from" as "a=b"; "new"
  // has no sign and is left out.
  for (auto piece : std::views::split(mark == link.npos ? "" : link.substr(mark + 1), '&')) {
    std::string_view argument(piece.begin(), piece.end());
    auto sign = argument.find('=');
    if (sign == argument.npos) continue;
    json.Name(argument.substr(0, sign));
    json.Text(argument.substr(sign + 1));
  }
  json.EndObject();
  return json.Take();
}

std::string DesktopAttribution::InstallId() {
  if (!_installId.empty()) return _installId;
  // Made before the file is touched, so that there is an id even when reading or writing fails.
  _installId = NewGuid();
  try {
    auto file = Folders::Persistent() / "install_id";
    auto stored = Files::Read(file);
    // Set before the id is written: a failed write still leaves this a first launch.
    _isFirstLaunch = !stored;
    if (stored) {
      _installId = *stored;
    } else {
      Files::Replace(file, _installId);
    }
  } catch (const Error&) {
    GetLogger<DesktopAttribution>()->Warning("The installation's id holds for this run only", std::current_exception());
  }
  return _installId;
}

void DesktopAttribution::Start(Setup setup) {
  _isStarted = true;
  if (setup.WantsConversionData) AnswerStart().Forget();
}

Task<> DesktopAttribution::AnswerStart() {
  co_await NextFrame();
  if (IsSilent) co_return;
  if (!Link.empty()) AppOpenAttribution(AttributionOf(Link));
  ConversionData(std::string(R"({"af_status":"Organic","is_first_launch":")") + (_isFirstLaunch ? "true" : "false") +
                 "\"}");
}

void DesktopAttribution::ValidateAndSendPurchase(Receipt receipt) {
  // The signature is looked at before the receipt is moved away; having one is all that counts as
  // valid.
  AnswerReceipt(!receipt.Signature.empty()).Forget();
  Receipts.push_back(std::move(receipt));
}

Task<> DesktopAttribution::AnswerReceipt(bool isValid) {
  co_await NextFrame();
  if (!IsSilent) ReceiptValidationFinished(isValid);
}

}  // namespace Engine

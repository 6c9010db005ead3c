#pragma once
#include "net/realtime/shared/Texts.h"

namespace Corvane {

/// A text with its headers, to the server or from it.
struct Message {
  std::string Payload;
  OrderedTexts Headers = {};
  /// Given by the delivery manager; the server's receipt names it.
  std::optional<std::string> OwnAcknowledgeId = {};

  std::string Id() const { return Headers.Get("message-id").value_or(""); }
  void SetId(std::string id) { Headers.Set("message-id", std::move(id)); }
  std::string AcknowledgeId() const { return OwnAcknowledgeId.value_or(Id()); }
  std::string ToString() const { return "Message[id=" + Id() + ", ackId=" + AcknowledgeId() + "]"; }
};

}  // namespace Corvane

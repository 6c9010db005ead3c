/*
 * Puts the subscriptions of IMessagingAdapter on a shared messaging client, and gives back for
 * each the object that ends it.
 */
#pragma once
#include "net/realtime/messaging/IMessagingAdapter.h"
#include "net/realtime/messaging/IMessagingClient.h"

namespace Zeb::MessagingAdapter {

class MessagingAdapter : public IMessagingAdapter {
 public:
  explicit MessagingAdapter(Ref<Messaging::IMessagingClient> client) : _client(std::move(client)) {}

 private:
  Ref<IDisposable> Add(std::string type, Corvane::DtoType dtoType, bool handlerConfirms, Handler handler) override;

  Ref<Messaging::IMessagingClient> _client;
};

}  // namespace Zeb::MessagingAdapter

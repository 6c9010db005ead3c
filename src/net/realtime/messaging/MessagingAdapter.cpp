/*
 * Registers handlers with the messaging client and settles, before a handler runs, whether its
 * message is confirmed for it. Add wraps the handler; the wrapper serves the subscription until
 * the returned token is disposed or destroyed.
 */
#include "net/realtime/messaging/MessagingAdapter.h"

#include "base/Log.h"

namespace Zeb::MessagingAdapter {
namespace {

class DisposableToken : public IDisposable {
 public:
  explicit DisposableToken(Messaging::MessagingSubscriptionToken token) : _token(std::move(token)) {}
  ~DisposableToken() override { DisposableToken::Dispose(); }

  void Dispose() override {
    // Emptied before unsubscribing, so a second Dispose, such as the destructor's after an
    // explicit one, finds no Subscription and returns.
    auto token = std::exchange(_token, {});
    if (!token.Subscription) return;
    GetLogger("DisposableToken")->Information("Unsubscribe from " + token.Subscription->Type + ".");
    token.Unsubscribe();
  }

 private:
  Messaging::MessagingSubscriptionToken _token;
};

}  // namespace

Ref<IDisposable> MessagingAdapter::Add(std::string type, Corvane::DtoType dtoType, bool handlerConfirms,
                                       Handler handler) {
  auto handle = [=, log = GetLogger("MessagingAdapter")](const void* dto, Messaging::ConfirmationCallback confirm) {
    log->Log(LogLevel::Trace, "Received " + type + ".");
    if (handlerConfirms && !confirm) log->Error("Client expect confirmation for " + type + ".");
    // This handler takes no part in confirming, so the message is confirmed before it runs, and a
    // handler that then throws does not undo that.
    if (!handlerConfirms && confirm) {
      log->Error("Client expect confirmation for " + type + ". This message will be confirm automatically.");
      confirm();
    }
    handler(dto, std::move(confirm));
  };
  return std::make_shared<DisposableToken>(_client->AddSubscription({type, std::move(dtoType), handle}));
}

}  // namespace Zeb::MessagingAdapter

#pragma once
#include "net/realtime/shared/DtoFormatter.h"

namespace Zeb::MessagingAdapter {

template <class T>
class EventWithConfirmation {
 public:
  EventWithConfirmation(T dto, std::function<void()> confirm) : Dto(std::move(dto)), _confirm(std::move(confirm)) {}
  T Dto;
  /// Tells the server that the message has been dealt with. Until then each new run gets it again.
  void Confirm() const {
    if (_confirm) _confirm();
  }

 private:
  std::function<void()> _confirm;
};

/// How the clients of the services subscribe to pushes. Handlers run on the main thread, until their token is disposed
/// or goes.
class IMessagingAdapter {
 public:
  virtual ~IMessagingAdapter() = default;

  /// A message that the server wants confirmed is confirmed at once, and logged as an error.
  template <class T>
  [[nodiscard]] Ref<IDisposable> Subscribe(std::string type, std::function<void(const T&)> handler) {
    return Add(std::move(type), Corvane::DtoType::Of<T>(), false,
               [handler](const void* dto, auto) { handler(*static_cast<const T*>(dto)); });
  }
  template <class T>
  [[nodiscard]] Ref<IDisposable> SubscribeWithConfirmation(
      std::string type, std::function<void(const EventWithConfirmation<T>&)> handler) {
    return Add(std::move(type), Corvane::DtoType::Of<T>(), true,
               [handler](const void* dto, auto confirm) { handler({*static_cast<const T*>(dto), confirm}); });
  }

 protected:
  using Handler = std::function<void(const void* dto, std::function<void()> confirm)>;
  virtual Ref<IDisposable> Add(std::string type, Corvane::DtoType dtoType, bool handlerConfirms, Handler handler) = 0;
};

}  // namespace Zeb::MessagingAdapter

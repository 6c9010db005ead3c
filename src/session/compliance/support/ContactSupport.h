#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "framework/controllers/KeepsPayload.h"
#include "session/compliance/support/ServiceNowRequestUrlBuilder.h"
#include "session/compliance/support/SupportLogsSender.h"

namespace Features::Compliance {

class ServiceNowRequestService : public Object, public IServiceNowRequestService {
 public:
  struct Needs {
    Ref<ServiceNowRequestUrlBuilder> Address;
    Ref<SupportServiceEventsLogger> Log;
    Ref<SupportServiceLogsSender> LogsSender;
    Ref<Common::IRepository<Common::ICommonDataPart>> Player;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRequestSaveNotifier> Saves;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
  };
  explicit ServiceNowRequestService(Needs needs) : _use(std::move(needs)) {}
  void RequestToServiceNow(ContactSupportOrigin origin) override;

 private:
  Task<> SendLogs(ContactSupportOrigin origin);

  Needs _use;
};

class ContactSupportControllerImplementation : public KeepsPayload<ContactSupportController> {
 public:
  explicit ContactSupportControllerImplementation(Ref<IServiceNowRequestService> support)
      : _support(std::move(support)) {}

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Ref<IServiceNowRequestService> _support;
};

/// Asks in an alert, and opens the contact form after OK.
Task<> ConfirmAndContactSupport(Ref<IServiceNowRequestService> support, ContactSupportOrigin origin,
                                CancellationToken token);

}  // namespace Features::Compliance

/*
 * Draws six separate identifiers for each invented device, so two instances don't pass for one.
 */
#include "common/settings/ClientInfoOption.h"

#include "base/Guid.h"

Common::ZebEditorSetting::ZebEditorSetting()
    : DeviceGuid(NewGuid()),
      AdvertisingId(NewGuid()),
      AndroidId(NewGuid()),
      OpenUdid(NewGuid()),
      Imei(NewGuid()),
      SerialNumber(NewGuid()) {}

/*
 * Gives CropType its form in texts: a table of names, built once on first use, and a reader that
 * also takes former spellings. Writing goes by name, so a record read with a former spelling is
 * written back with the present one.
 */
#include "common/player/world/CropType.h"

template <>
struct EnumRange<Common::CropType> {
  static constexpr int First = -1, Last = static_cast<int>(Common::CropType::NUM_CROP_TYPES);
};

using Common::CropType;

template <>
const EnumTable& NamesOf<CropType>() {
  static const EnumTable names = [] {
    using Range = EnumRange<CropType>;
    // Both ends of the range count, hence the + 1; the first value is -1, not 0.
    auto list = EnumDetail::Parse(
        EnumDetail::List<CropType, Range::First>(std::make_integer_sequence<int, Range::Last - Range::First + 1>()),
        Range::First);
    // The VIP names are added by hand and numbered upwards from VIP_TIMBER, so their order here
    // must be that of the enum.
    std::int64_t vip = static_cast<std::int64_t>(CropType::VIP_TIMBER);
    for (auto name : {"VIP_TIMBER", "VIP_BRONZE", "VIP_SILVER", "VIP_GOLD", "VIP_DIAMOND"})
      list.push_back({vip++, name});
    return list;
  }();
  return names;
}

static void Read(const TypeInfo&, JsonReader& reader, void* value) {
  static constexpr std::pair<std::string_view, CropType> kFormer[] = {{"MONKEY ORANGE", CropType::MONKEY_ORANGE},
                                                                      {"DESERT GOURD", CropType::DESERT_GOURD},
                                                                      {"OIL PALM", CropType::OIL_PALM},
                                                                      {"MONIOC", CropType::MANIOC},
                                                                      {"SOYBEANS", CropType::SOYBEAN}};
  std::string text = reader.Text();
  auto crop = FromText<CropType>(text);
  for (auto& [former, type] : kFormer) {
    // Former spellings count only when no present name fits: "MONIOC" gives MANIOC. A text that
    // fits neither becomes NONE instead of failing.
    if (!crop && text == former) crop = type;
  }
  *static_cast<CropType*>(value) = crop.value_or(CropType::NONE);
}

const TypeInfo& TypeOf<CropType>::Info() {
  static const TypeInfo info = [] {
    TypeInfo made = FieldTypes::Enum(sizeof(CropType), true, &NamesOf<CropType>);
    made.Read = Read;
    made.Write = FieldTypes::WriteName;
    return made;
  }();
  return info;
}

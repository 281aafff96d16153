#include "growth/SoulRow.h"

#include "core/DataModel.h"
#include "core/records/SigilObject.h"
#include "toolkit/RareHandler.h"

std::string soulRanges(const Value& soul, std::string_view separator)
{
    std::string ranges;
    soul["stateMax"].each([&](std::string_view attribute, const Value& most) {
        if (!ranges.empty())
            ranges += separator;
        ranges += RareHandler::getAtuName(attribute) + "  " + soul["stateMin"][attribute].text() + "~" + most.text();
    });
    return ranges;
}

Value soulRecord(const Value& soul, int count)
{
    return Value::object({{"id", soul["id"]}, {"rare", soul["rank"]}, {"count", count}});
}

void SoulRow::build()
{
    ThingRow::build();
    const Value soul = DataModel::soulList[config["id"]];
    putImage(soul["className"].text(), PictureX);
    putImage("soul_frame_fg", PictureX);
    const std::string count = config["count"].truthy() ? " x " + config["count"].text() : "";
    addLine(Upper, soul["name"].text() + count, SigilObject::getColorByQuality(soul["rank"].toInt()));
    addLine(Lower, soulRanges(soul, ","));
}

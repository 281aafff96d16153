#include "core/records/PillObject.h"

#include "core/DataModel.h"

#include <algorithm>

namespace {

constexpr int LastWeakQuality = 6; // better pills count in larger steps

// Pills beyond their quality in each row, and the steps in which they count.
struct PillSetting {
    int more, step, strongStep;

    PillSetting()
    {
        const Value setting = DataModel::parsedSetting("pill_set");
        more = setting[0].toInt(), step = setting[1].toInt(), strongStep = setting[2].toInt();
    }
    int inRow(int quality) const { return quality + more; }
    int valueOf(int quality, int colum) const
    {
        return (inRow(quality) - (colum - 1)) * (quality > LastWeakQuality ? strongStep : step);
    }
};

} // namespace

Value PillModel::pillItem() const
{
    Value found;
    DataModel::itemList.each([&](std::string_view, const Value& item) {
        if (item["itemType"].same("pill") && item["pillType"].same(type) && item["quality"].toInt() == quality())
            found = item;
    });
    return found;
}

std::vector<std::vector<PillModel>> RolePillObject::getPillArray(std::string_view attribute) const
{
    const PillSetting setting;
    std::vector<std::vector<PillModel>> rows;
    for (const Value& count : field(attribute).items()) {
        const int row = static_cast<int>(rows.size()), quality = row + 1;
        const int eaten = std::min(count.toInt(), setting.inRow(quality));
        auto& pills = rows.emplace_back();
        for (int colum = 1; colum <= setting.inRow(quality); ++colum)
            pills.push_back({row, colum, std::string(attribute), setting.inRow(quality),
                colum <= eaten ? setting.valueOf(quality, colum) : -1, colum == eaten + 1,
                setting.valueOf(quality, colum)});
    }
    return rows;
}

int RolePillObject::getValueByAttr(std::string_view attribute) const
{
    const PillSetting setting;
    int sum = 0, all = 0, quality = 0;
    field(attribute).each([&](std::string_view, const Value& count) {
        const int inRow = setting.inRow(++quality), eaten = std::min(count.toInt(), inRow);
        for (int colum = 1; colum <= eaten; ++colum)
            sum += setting.valueOf(quality, colum);
        all += inRow * (inRow + 1) / 2;
    });
    totalValue = all * setting.step;
    return sum;
}

#include "engine/data/SortRows.h"

#include <algorithm>

namespace {

// The fields are read once for each row: some of them are computed.
struct Row {
    struct Field {
        std::string text;
        double number = 0;
    };
    Value value;
    std::vector<Field> fields;
};

Row::Field read(const Value& row, const SortKey& key)
{
    const Value value = row[key.field];
    if (key.by == SortBy::Text || key.by == SortBy::TextDown)
        return {value.text()};
    return {{}, value.toNumber()};
}

} // namespace

void sortRows(std::vector<Value>& rows, std::initializer_list<SortKey> keys)
{
    std::vector<Row> sorted;
    sorted.reserve(rows.size());
    for (Value& value : rows) {
        Row row{std::move(value), {}};
        for (const SortKey& key : keys)
            row.fields.push_back(read(row.value, key));
        sorted.push_back(std::move(row));
    }
    std::ranges::stable_sort(sorted, [&](const Row& a, const Row& b) {
        auto left = a.fields.begin(), right = b.fields.begin();
        for (const SortKey& key : keys) {
            const bool isDown = key.by == SortBy::TextDown || key.by == SortBy::NumberDown;
            const auto &first = isDown ? *right : *left, &second = isDown ? *left : *right;
            if (first.text != second.text)
                return first.text < second.text;
            if (first.number != second.number)
                return first.number < second.number;
            ++left, ++right;
        }
        return false;
    });
    std::ranges::transform(sorted, rows.begin(), [](Row& row) { return std::move(row.value); });
}

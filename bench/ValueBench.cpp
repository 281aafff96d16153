#include "core/records/CardObject.h"
#include "engine/data/Json.h"

#include <benchmark/benchmark.h>
#include <random>
#include <rapidjson/document.h>

namespace {

// 20 MB of static tables as the game server sends them: rows of some thirty short columns, JSON
// text inside texts, and long translations.
const std::string& staticData()
{
    static const std::string json = [] {
        constexpr std::size_t size = 20'000'000;
        std::mt19937 random(7);
        std::string made = "{\"version\":[]";
        for (int table = 0; made.size() < size; ++table) {
            made += ",\"table" + std::to_string(table) + "\":[";
            for (int row = 0; row < 2000; ++row) {
                made += row ? ",{\"id\":" : "{\"id\":";
                made += std::to_string(40000 + row);
                for (int column = 0; column < 24; ++column) {
                    made += ",\"column" + std::to_string(column) + "\":";
                    switch (column % 6) {
                    case 0:
                        made.append("\"").append(std::to_string(random() % 1000)).append("\"");
                        break;
                    case 1:
                        made += "\"\"";
                        break;
                    case 2:
                        made += "{\"2000003\":" + std::to_string(random() % 50) + "}";
                        break;
                    case 3:
                        made += "\"" + std::string(random() % 60, 'x') + "\"";
                        break;
                    default:
                        made += std::to_string(random() % 100000);
                        break;
                    }
                }
                made += '}';
            }
            made += ']';
        }
        return made + '}';
    }();
    return json;
}

void staticDataToValues(benchmark::State& state)
{
    const std::string& json = staticData();
    for (auto _ : state) {
        state.PauseTiming();
        std::string unpacked = json;
        state.ResumeTiming();
        auto value = parseJson(std::move(unpacked));
        state.PauseTiming();
        value.reset(); // ending is not part of reading
        state.ResumeTiming();
    }
    state.SetBytesProcessed(state.iterations() * json.size());
}
BENCHMARK(staticDataToValues)->Unit(benchmark::kMillisecond);

void staticDataToRapidJson(benchmark::State& state)
{
    const std::string& json = staticData();
    for (auto _ : state) {
        rapidjson::Document document;
        document.Parse(json.data(), json.size());
        benchmark::DoNotOptimize(document);
    }
    state.SetBytesProcessed(state.iterations() * json.size());
}
BENCHMARK(staticDataToRapidJson)->Unit(benchmark::kMillisecond);

void readRowById(benchmark::State& state)
{
    const Value rows = (*parseJson(staticData()))["table0"];
    Value table;
    for (const Value& row : rows.items())
        table.set(row["id"].text(), row);
    int id = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(table[40000 + id++ % 2000]["column22"].toInt());
}
BENCHMARK(readRowById);

// A list shows heroes and plain rows alike.
void readFieldOfRecord(benchmark::State& state)
{
    const Value card = make<CardObject>(Value::object({{"evo_level", 3}}));
    for (auto _ : state)
        benchmark::DoNotOptimize(card["evo_level"].toInt());
}
BENCHMARK(readFieldOfRecord);

void readFieldOfRow(benchmark::State& state)
{
    const Value row = *parseJson(toJson(make<CardObject>(Value::object({{"evo_level", 3}}))));
    for (auto _ : state)
        benchmark::DoNotOptimize(row["evo_level"].toInt());
}
BENCHMARK(readFieldOfRow);

} // namespace

#include "Faults.h"

void Fault::spoil(HttpReply& reply) const
{
    if (kind == "drop")
        reply.dropped = true;
    else if (kind == "delay")
        reply.secondsLate = argument.isNull() ? HttpReply::Held : argument.toNumber();
    else if (kind == "garble")
        reply.body = "<html><body><h1>502 Bad Gateway</h1></body></html>";
    else if (kind == "empty")
        reply.body.clear();
}

bool Faults::order(const Value& order)
{
    const std::string kind = order["fault"].text();
    for (const char* known : {"refuse", "drop", "delay", "garble", "empty"}) {
        if (kind != known)
            continue;
        const std::string command = order["command"].truthy() ? order["command"].text() : "*";
        _orders.push_back({{kind, order["argument"], order["en_msg"].text()}, command, order["every"].toInt()});
        return true;
    }
    return false;
}

std::optional<Fault> Faults::next(const std::string& command)
{
    for (auto order = _orders.begin(); order != _orders.end(); ++order) {
        if (order->command != "*" && order->command != command)
            continue;
        if (order->every > 0 && ++order->seen % order->every != 0)
            continue;
        const Fault fault = order->fault;
        if (order->every <= 0)
            _orders.erase(order);
        return fault;
    }
    return std::nullopt;
}

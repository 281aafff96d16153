#pragma once

#include "core/BaseController.h"
#include "hub/InputDialog.h"

class PointSweepPlayerResult;
class QuadText;

// Asks how many times to win a stage again without a fight, one to ten, and shows what all of them
// together have given. Then the player can go on from the same dialog.
class SweepDialog : public InputDialog {
public:
    // Sends the request; `then` gets the reply.
    using Send = std::function<void(const Value& data, BaseController::Result then)>;

    // `refill` stands in the field after a sweep.
    SweepDialog(Value stage, std::string refill, Send send)
        : _stage(std::move(stage)), _refill(std::move(refill)), _send(std::move(send))
    {
    }

    // Sends it through the controller of a chain.
    template <class Controller>
    static void through(const Value& data, BaseController::Result then)
    {
        const auto controller = make<Controller>();
        controller->sweepFight(data);
        controller->callback = std::move(then);
    }

    void showResultData(const Value& result);

protected:
    void build() override;
    void disposing() override;

private:
    void start();
    void refreshPasses();

    Value _stage;
    std::string _refill;
    Send _send;
    Ref<NativeText> _count;
    Ref<QuadText> _passes;
    Ref<PointSweepPlayerResult> _result;
};

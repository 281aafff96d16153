#include "activities/AnswersPanel.h"

#include "activities/Chance.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/WholeNumber.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

enum Text { Received = 10018, NoChance = 10052, NoQuestion = 10053, QuestionNumber = 10054, AllAnswered = 17094 };

// On the ground, in design units.
constexpr Rectangle TotalBox{112, 186, 80, 32}, ChancesBox{298, 186, 80, 32}, ClockBox{474, 186, 124, 32};
constexpr Rectangle TitleBox{70, 264, 500, 36}, QuestionBox{70, 304, 500, 160};
constexpr Colour Gold = 0xffcc00;
constexpr double AnswerX[] = {175, 465}, AnswerY = 619, AnswerSize = 24;

constexpr int SecondsAtZero = 1; // the clock shows 0 before the chance comes

int cooldown()
{
    return DataModel::parsedSetting("answer_set")[0].toInt();
}

int mostChances()
{
    return DataModel::parsedSetting("answer_set")[1].toInt();
}

bool isAnswered(const Value& question)
{
    return contains(AnswersPanel::answerQ, question["id"]);
}

Value pickQuestion()
{
    Value open = Value::list();
    for (const Value& question : DataModel::answer.items())
        if (!isAnswered(question))
            open.push(question);
    return open.empty() ? DataModel::answer[static_cast<int>(DataModel::answer.size()) - 1] : pickAny(open);
}

// Silver grows with the player's level.
std::string awardText(const Value& award)
{
    const bool isSilver = award["id"].same("gold");
    const double count = award["num"].toNumber() * (isSilver ? DataModel::userObject->level : 1);
    return getText(Received) + BagUtil::awardName(award["id"]) + ":" + std::to_string(wholePart(count));
}

}

AnswersPanel::AnswersPanel()
    : ActivityScreen(
        {.originY = 425, .set = "answer_mainBG", .picture = "answer_mainBG", .setInReview = "app_answer_mainBG"})
{
}

void AnswersPanel::forget()
{
    answerQ = Value::list();
    answerObject = {};
    nextChance = chances = 0;
}

int AnswersPanel::questionsToday()
{
    return DataModel::vipList[DataModel::userObject->vip()]["ansAdd"].toInt();
}

void AnswersPanel::show()
{
    const auto write = [this](const Rectangle& box, double size, Colour colour = White) {
        return putOnGround(make<QuadText>("", size, colour, box.width, box.height, "left", "top"), box.x, box.y);
    };
    write(TotalBox, 26)->setText(std::to_string(questionsToday()));
    _chances = write(ChancesBox, 26);
    _clock = write(ClockBox, 26);
    _title = write(TitleBox, 28, Gold);
    _question = write(QuestionBox, 28);
    for (int index : {0, 1}) {
        const Point place = onGround(AnswerX[index], AnswerY);
        _answers[index] = setBtn(
            place.x, place.y, "btn_answer_up", [this, index] { answer(index); }, {}, "", "btn_png_down", AnswerSize);
        _answers[index]->setVisible(false);
    }
    _wait = make<Countdown>(this);
    _wait->show = [this](int left) { showWait(left); };
    _wait->ended = [this] { gainChance(); };
    showWait(0);
    ask();
}

void AnswersPanel::dataChanged(std::string_view what)
{
    if (what == "day")
        update();
}

// How the player stands.
void AnswersPanel::ask()
{
    const auto state = make<AnswerController>();
    state->callback = whileAlive(this, [this](const Value&) { update(); });
    state->initQuestion();
}

void AnswersPanel::update()
{
    const int answered = static_cast<int>(answerQ.size());
    _chances->setText(std::to_string(chances));
    _title->setText(getText(QuestionNumber, Value::object({{"num", answered + 1}})));
    if (answered >= questionsToday()) {
        showEnd();
        return;
    }
    showQuestion();
    _wait->stop();
    if (nextChance > serverTime() || chances < mostChances())
        _wait->start(nextChance);
    showWait(_wait->left());
}

void AnswersPanel::showQuestion()
{
    if (answerObject.isNull() || isAnswered(answerObject))
        answerObject = pickQuestion();
    _question->changeAlign("left", "top");
    _question->setText(answerObject["question"].text());
    for (int index : {0, 1}) {
        _answers[index]->setText(answerObject["answer"][index]["content"].text());
        _answers[index]->setVisible(true);
    }
}

void AnswersPanel::showEnd()
{
    _wait->stop();
    showWait(0);
    _chances->setText("0");
    _title->setText("");
    _question->changeAlign();
    _question->setText(getText(AllAnswered));
    for (const auto& button : _answers)
        button->setVisible(false);
}

void AnswersPanel::showWait(int left)
{
    _clock->setText(TimeFormat::getTimerString(left));
}

// Who has slept long gets all that have come meanwhile.
void AnswersPanel::gainChance()
{
    do {
        chances = std::min(chances + 1, mostChances());
        nextChance += SecondsAtZero + cooldown();
    } while (chances < mostChances() && nextChance <= serverTime());
    _chances->setText(std::to_string(chances));
    if (chances < mostChances()) {
        _wait->start(nextChance);
        showWait(_wait->left());
    }
}

void AnswersPanel::answer(int index)
{
    if (chances <= 0) {
        stage().addMsgboxPanel(getText(NoChance), Box::Ok);
        return;
    }
    if (static_cast<int>(answerQ.size()) >= questionsToday()) {
        stage().addMsgboxPanel(getText(NoQuestion), Box::Ok);
        return;
    }
    const auto order = make<AnswerController>();
    order->callback = whileAlive(this, [this](const Value&) { update(); });
    // The server may have counted an answer whose reply got lost, and takes no other one to that question.
    order->failed = whileAlive(this, [this] { ask(); });
    order->answerQuestion(index);
}

// --- The server

namespace {

void take(const Value& reply)
{
    AnswersPanel::answerQ = reply["answer"];
    AnswersPanel::nextChance = serverTime() + reply["answerCD"].toInt();
    AnswersPanel::chances = reply["answerInfo"]["count"].toInt();
}

}

void AnswerController::initQuestion()
{
    call("event/initQuestion", take);
}

void AnswerController::answerQuestion(int index)
{
    const Value question = AnswersPanel::answerObject;
    call(
        "event/question",
        [award = question["award"][index]](const Value& reply) {
            if (reply.has("answer") && tellsNothing(reply, {"answer"})) // it lists at least this question
                return endAsRefused();
            take(reply);
            AnswersPanel::answerObject = {};
            ++DataModel::gameUserObject->answerCount;
            stage().addMsgboxPanel(awardText(award), Box::Ok);
        },
        Value::object({{"qid", question["id"]}, {"aid", index}}));
}

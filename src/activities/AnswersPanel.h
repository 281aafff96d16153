#pragma once

#include "activities/ActivityScreen.h"
#include "core/BaseController.h"
#include "toolkit/Countdown.h"

class QuadText;

// The quiz: some questions a day, each with two answers that both bring something. An answer takes a chance,
// and chances come back one after the other.
class AnswersPanel : public ActivityScreen {
public:
    AnswersPanel();

    // --- What the server has told last.
    static inline Value answerQ = Value::list(); // ids of the questions answered today
    static inline double nextChance = 0; // when it comes, by the server's time
    static inline int chances = 0;
    static inline Value answerObject; // the question on show, also when the player comes back

    static void forget();
    static int questionsToday(); // as many as the player may answer

protected:
    void show() override;
    void dataChanged(std::string_view what) override;

private:
    void ask();
    void update();
    void showQuestion();
    void showEnd();
    void showWait(int left);
    void gainChance();
    void answer(int index);

    Ref<QuadText> _title, _chances, _clock, _question;
    Ref<GameButton> _answers[2];
    Ref<Countdown> _wait;
};

class AnswerController : public BaseController {
public:
    void initQuestion();
    void answerQuestion(int index); // of the answer, 0 or 1
};

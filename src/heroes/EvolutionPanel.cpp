#include "heroes/EvolutionPanel.h"

#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "heroes/EvolutionController.h"

namespace {

enum Texts { LastForm = 10063, LevelFirst = 10064 };

// A breakthrough shows larger cards, just so large that the texts below stay free.
constexpr double EvolutionCard = 0.8, BreakthroughCard = 0.92;

TransformPanel::Look lookOf(const char* title, const char* button, const char* help)
{
    return {.title = title, .button = button, .help = help, .isLocked = true, .emptyPlace = "evo_chooseHero"};
}

} // namespace

EvolutionPanel::EvolutionPanel(std::string hero)
    : FormPanel(lookOf("title_evolution", "btn_evolution_a", "evo"), evolutions, EvolutionCard, std::move(hero))
{
}

std::string EvolutionPanel::lastForm() const
{
    return getText(LastForm);
}

std::string EvolutionPanel::levelTooLow() const
{
    return getText(LevelFirst);
}

void EvolutionPanel::refused()
{
    hub().passGuideStep(EvolutionController::GuideStep, EvolutionController::GuideStep + 1);
}

Ref<BaseController> EvolutionPanel::send()
{
    const auto controller = make<EvolutionController>();
    controller->callback = whileAlive(this, [this] { costItemAndFlushPanel(); });
    controller->evolution(subject());
    return controller;
}

void EvolutionPanel::choose()
{
    hub().open("addHeroChoosePanel");
}

tupoPanel::tupoPanel(std::string hero)
    : FormPanel(lookOf("title_tupo", "btn_tupo_a", "break"), breakthroughs, BreakthroughCard, std::move(hero))
{
}

Ref<BaseController> tupoPanel::send()
{
    const auto controller = make<EvolutionController>();
    controller->breaklution(subject());
    return controller;
}

void tupoPanel::choose()
{
    hub().open("addtupoHeroChoosePanel");
}

#pragma once

#include "heroes/FormPanel.h"

// The player evolves a hero. The place on the left leads to the list of those who can.
class EvolutionPanel : public FormPanel {
public:
    explicit EvolutionPanel(std::string hero);

protected:
    std::string lastForm() const override;
    std::string levelTooLow() const override;
    void refused() override;
    Ref<BaseController> send() override;
    void choose() override;
};

// The same for breakthroughs.
class tupoPanel : public FormPanel {
public:
    explicit tupoPanel(std::string hero);

protected:
    std::string lastForm() const override { return "无法继续突破"; }
    std::string levelTooLow() const override { return "等级不足！"; }
    Ref<BaseController> send() override;
    void choose() override;
};

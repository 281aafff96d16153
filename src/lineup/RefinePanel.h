#pragma once

#include "lineup/FormationScreen.h"

#include <optional>

// Refines one place of a formation, so that what it gives counts more. The formation glows above, and the
// materials of the next step lie below.
class RefinePanel : public FormationScreen {
public:
    RefinePanel(Formation form, int place);

protected:
    void init() override;
    void refresh() override;
    void exit() override;

private:
    void refineNext() const;
    void initPng();
    void initMovie();
    void initMaterial();

    int _place;
    Ref<BaseSprite> _shown;
    std::optional<int> _refineLevel; // as it is shown
    bool _canRefine = false;
};

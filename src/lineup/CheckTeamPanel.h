#pragma once

#include "lineup/TeamOverlay.h"
#include "toolkit/GameAssetManager.h"

// The team of another player: his six heroes, their bonds and his family.
class CheckTeamPanel : public TeamOverlay {
public:
    // `name`, `fname` of the family, and `detail_cards`, cards with their `place`.
    explicit CheckTeamPanel(Value teamInfo) : teamInfo(std::move(teamInfo)) { }

    const Value teamInfo;

protected:
    void build() override;

private:
    void show();

    AssetHold _art;
};

// The three teams that another player has in the ranked mode, and his server.
class CheckTeamFormPanel : public TeamOverlay {
public:
    // `name`, `server` ("s12") and `detail_cards`, lists of cards.
    explicit CheckTeamFormPanel(Value teamInfo) : teamInfo(std::move(teamInfo)) { }

    const Value teamInfo;

protected:
    void build() override;
};

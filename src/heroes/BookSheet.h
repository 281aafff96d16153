#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/GameAssetManager.h"

// A sheet about somebody, over everything else: his card, three figures and three plates of text. A second page
// tells with whom he has a bond. A subclass fills both pages, once their pictures are there.
class BookSheet : public BaseSprite {
protected:
    void build() override;
    virtual void fillBook() = 0;

    // --- The first page.
    void showCard(const Ref<BaseSprite>& card, const std::string& name);
    void writeFigure(int line, const std::string& label, const std::string& value); // 0 to 2
    void writePlate(int plate, const std::string& heading, const std::string& text); // 0 to 2; the heading may be ""
    void writeFoot(const std::string& text);

    // --- The second one.
    void nameBonds(const std::string& name);

    Ref<BaseSprite> _bondPage;

private:
    void show();
    void turnTo(BaseSprite& page, double darkness);
    void write(const std::string& text, double y, double height, Colour colour);

    AssetHold _art;
    Ref<Quad> _ground;
    Ref<BaseSprite> _firstPage;
};

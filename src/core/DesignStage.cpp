#include "core/DesignStage.h"

#include "engine/Geometry.h"

namespace {
DesignStage theDesign;
}

const DesignStage& design()
{
    return theDesign;
}

int DesignStage::deltaWidth() const
{
    return half(screenWidth - correctWidth);
}

int DesignStage::deltaHeight() const
{
    return half(screenHeight - correctHeight);
}

void setUpDesignStage(int screenWidth, int screenHeight)
{
    resizeScreen(screenWidth, screenHeight);
    theDesign.scale
        = std::min(screenWidth / double(DesignStage::rawWidth), screenHeight / double(DesignStage::rawHeight));
    theDesign.correctWidth = DesignStage::rawWidth * theDesign.scale;
    theDesign.correctHeight = DesignStage::rawHeight * theDesign.scale;
}

void resizeScreen(int screenWidth, int screenHeight)
{
    theDesign.screenWidth = screenWidth;
    theDesign.screenHeight = screenHeight;
}

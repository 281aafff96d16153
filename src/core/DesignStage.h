#pragma once

// Every screen is laid out on a stage of 640 x 960 design units, drawn at one scale and centred on
// the device's screen. The scale is computed once, at the start.
struct DesignStage {
    static constexpr int rawWidth = 640;
    static constexpr int rawHeight = 960;

    double scale = 1;
    double correctWidth = rawWidth; // the design area in pixels
    double correctHeight = rawHeight;
    int screenWidth = rawWidth;
    int screenHeight = rawHeight;

    // The left and top margins of the design area, for native fields that are laid over it. They
    // follow a later resize.
    int deltaWidth() const;
    int deltaHeight() const;
};

const DesignStage& design();
void setUpDesignStage(int screenWidth, int screenHeight);
void resizeScreen(int screenWidth, int screenHeight); // changes the margins only

#pragma once

#include "engine/data/Value.h"
#include "engine/display/Container.h"

#include <functional>
#include <string>

class ParticleSystem;

// A short effect on a widget: particles that burst or travel, or a picture that zooms. It takes
// itself away when it has ended, and then calls `then`. When its widget is disposed before, it ends
// without a word.
//
//     ParticleEffect(*this, Value::object({{"pex", "strong"}, {"png", "strong"}, {"posy", -80}})).addEffect();
//
// The record says what it shows, where and how long; battles send such records, too. A value of 0
// counts as one that is missing. Places are in design units.
class ParticleEffect {
public:
    ParticleEffect(Container& layer, Value para, std::function<void()> then = {});

    // Names that are given replace those of the record.
    void addEffect(const std::string& pex = "", const std::string& png = "") const;
    // A trail from one place to another, both seen from where the effect lies.
    void moveEffect(const std::string& pex = "", const std::string& png = "", double etx = 0, double ety = 0,
        double disX = 0, double disY = 0) const;
    void pngEffect(const std::string& png = "") const;

private:
    Ref<ParticleSystem> emit(const std::string& pex, const std::string& png) const;
    void show(DisplayObject& object) const;
    void end(DisplayObject& object) const;
    std::string name(const std::string& given, const char* key) const;
    double number(const char* key, double usual, double given = 0) const;

    Weak<Container> _layer;
    Value _para;
    std::function<void()> _then;
};

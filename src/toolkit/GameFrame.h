#pragma once

#include "toolkit/BaseSprite.h"

// The framed icon of an item, a piece of equipment, a jewel, a hero or a summon: ground, picture,
// and a rim that tells the rarity.
class GameFrame : public BaseSprite {
public:
    GameFrame(std::string photo, double x, double y, std::string bg = "com_frame_bg", std::string fg = "com_frame_fg",
        std::string id = "", bool isSpecial = false, bool isJewel = false);

    std::string photo; // name of the picture
    std::string id; // what a tap explains; "" for the number at the end of the picture's name
    int equip_id = 0, jewel_id = 0; // of the player's own piece
    std::string hero_uid; // the player's own card
    int evo_level = 0, break_level = 0;
    std::string summon_uid;
    int summonevo_level = 0;
    Ref<DisplayObject> pexEffect; // a glow that a screen hangs on the frame

    void addEquipID(int role_equip_id); // shows the sockets and the glow of this piece
    void addJewelID(int role_jewel_id) { jewel_id = role_jewel_id; }
    void addheroInfo(const std::string& huid, int evoLevel = 0, int breakLevel = 0);
    void addsummonInfo(const std::string& huid, int evoLevel = 0);
    void darken(); // the picture, of what the player doesn't have
    void heroImageBig(); // the portrait stands out above the rim
    void explainOnTap(); // a tap, not a drag, opens the sheet about what it shows

protected:
    void build() override;

private:
    void explain() const;
    void showSockets(const Value& jewels);
    void showGlow(const Value& equip);

    Ref<Image> _picture;
    double _posX, _posY;
    std::string _bg, _fg;
    bool _isSpecial, _isJewel;
};

#include "app/GameSwf.h"

#include "app/GameStage.h"
#include "core/DesignStage.h"
#include "engine/Worker.h"
#include "engine/data/Json.h"
#include "engine/platform/Movie.h"
#include "engine/storage/Files.h"
#include "toolkit/GameSound.h"

std::shared_ptr<const std::string> GameSwf::swf;

void GameSwf::loadSwf(GameStage& stage, std::function<void()> halfway)
{
    const auto ready = whileAlive(&stage, [&stage, halfway = std::move(halfway)] { show(stage, halfway); });
    if (swf)
        return ready();
    runInBackground([path = shippedPath("assets/movies/start.ogv")] { return readFile(path); },
        [ready](std::optional<std::string> file) mutable {
            swf = std::make_shared<const std::string>(std::move(file).value_or(""));
            ready();
        });
}

void GameSwf::show(GameStage& stage, std::function<void()> halfway)
{
    const auto movie = make<Movie>(swf);
    const auto fight = [&stage] {
        stage.addPlayer(startInfo(), {});
        gameSound().stopSkillSound();
    };
    if (movie->frameCount() == 0) {
        halfway();
        return fight();
    }

    movie->setScale(design().scale);
    movie->moveTo(design().deltaWidth(), design().deltaHeight());
    const auto once = [halfway = std::make_shared<std::function<void()>>(std::move(halfway))] {
        if (const auto act = std::exchange(*halfway, {}))
            act();
    };
    movie->on(DisplayEvent::EnterFrame, [movie = movie.get(), once] {
        if (movie->currentFrame() >= movie->frameCount() / 2)
            once();
    });
    movie->on(DisplayEvent::Complete, [movie = movie.get(), once, fight] {
        once(); // a damaged film may end before its middle
        movie->dispose();
        fight();
    });
    stage.addChild(movie);
    movie->play(gameSound().isPlaySound ? 1 : 0);
}

Value GameSwf::startInfo()
{
    return *parseJson(R"({
"beasts": [], "bg": "map16", "maps": ["map98"],
"init": {
    "role": [{"place": 4, "card_id": 40039, "hp": 20000, "max_hp": 20000, "max_mp": 31, "id": 4360, "role_id": "74",
              "level": 19, "use_flg": 1, "role_skill_id": 4357, "exp": 586, "evo_level": "0"}],
    "foe": [{"place": 1, "card_id": 40040, "hp": 16000, "max_hp": 16000, "max_mp": 11},
            {"place": 3, "card_id": 41002, "hp": 3050, "max_hp": 3050, "max_mp": 5},
            {"place": 5, "card_id": 41005, "hp": 3050, "max_hp": 3050, "max_mp": 5}]
},
"turn": [
    {"turn": 1, "type": 1, "attacker": "role", "atk_place": 4, "def_place": 1, "hp": -2631, "avoid_flg": 0,
     "cur_hp": 16000, "cur_mp": 30, "max_mp": 31},
    {"turn": 1, "type": 1, "attacker": "foe", "atk_place": 1, "def_place": 4, "hp": -1670, "avoid_flg": 0,
     "cur_hp": 20000, "cur_mp": 30, "max_mp": 11},
    {"turn": 1, "type": 1, "attacker": "foe", "atk_place": 3, "def_place": 4, "hp": -245, "avoid_flg": 0,
     "cur_hp": 18330, "cur_mp": 6, "max_mp": 5},
    {"turn": 1, "type": 1, "attacker": "foe", "atk_place": 5, "def_place": 4, "hp": -245, "avoid_flg": 0,
     "cur_hp": 18085, "cur_mp": 6, "max_mp": 5},
    {"turn": 2, "type": 1, "attacker": "role", "atk_place": 4, "def_place": 1, "hp": -2631, "avoid_flg": 0,
     "cur_hp": 13369, "cur_mp": 50, "max_mp": 31},
    {"turn": 2, "type": 2, "attacker": "foe", "atk_place": 1, "skill_id": 61002, "card_id": 40040, "list": [
        {"turn": 2, "type": 2, "skill_id": 61002, "attacker": "foe", "atk_place": 1, "def_place": 4, "hp": -9370,
         "avoid_flg": 0, "cur_hp": 17840}]},
    {"turn": 2, "type": 2, "attacker": "foe", "atk_place": 3, "def_place": 4, "skill_id": 63031, "hp": -80,
     "avoid_flg": 0, "cur_hp": 8470, "cur_mp": 0, "max_mp": 5},
    {"turn": 2, "type": 2, "attacker": "foe", "atk_place": 5, "def_place": 4, "skill_id": 63031, "hp": -80,
     "avoid_flg": 0, "cur_hp": 8390, "cur_mp": 0, "max_mp": 5},
    {"turn": 3, "type": 2, "attacker": "role", "atk_place": 4, "skill_id": 61001, "card_id": 40039, "list": [
        {"turn": 3, "type": 2, "skill_id": 61001, "attacker": "role", "atk_place": 4, "def_place": 1, "hp": -38370,
         "avoid_flg": 0, "cur_hp": 10738},
        {"turn": 3, "type": 2, "skill_id": 61001, "attacker": "role", "atk_place": 4, "def_place": 3, "hp": -38664,
         "avoid_flg": 0, "cur_hp": 3050},
        {"turn": 3, "type": 2, "skill_id": 61001, "attacker": "role", "atk_place": 4, "def_place": 5, "hp": -38664,
         "avoid_flg": 0, "cur_hp": 3050}]},
    {"turn": 3, "type": 0, "defender": "foe", "def_place": 1},
    {"turn": 3, "type": 0, "defender": "foe", "def_place": 3},
    {"turn": 3, "type": 0, "defender": "foe", "def_place": 5},
    {"turn": 3, "type": 0, "defender": "foe", "def_place": 1}
],
"result": {
    "result": 1, "new_barrier": 0, "new_hero_barrier": "",
    "cur_data": {"id": 521111, "role_id": 74, "barrier_id": 521111, "state": 2, "stars": 3},
    "card_list": [{"id": 4360, "role_id": "74", "card_id": 40039, "level": 19, "use_flg": 1, "place": 4,
                   "role_skill_id": 4357, "exp": 1156, "evo_level": "0"}]
},
"user_change": {"timestamp": 1373721177, "gold": 0, "gem": 0, "mp_recover": 17, "mp_recover_time": 1373721177,
                "exp": 211, "max_mp": 9687, "level": 20}
})");
}

"""Plays a client against the practice server: signs in, reads the start data, and meets its faults.

    practice_server.py PATH_OF_THE_SERVER
"""
import http.client, json, subprocess, sys, time, unittest, urllib.request, zlib

SERVER = sys.argv.pop(1)

# What the "init" reply must bring: lists of rows with these columns. "card" means: the id of a row of the
# static table "card"; "@card_list": the id of a row of that list.
LISTS = {
    "role_pill_list": {"id": "@card_list", "ninja": list, "body": list, "magic": list, "intel": list, "energy": list},
    "role_skin_list": {"id": "card", "special": list},
    "card_list": {"card_id": "card", "role_skill_id": "@card_skill_list", "equip_summon": list, "summon_state": list},
    "foster_list": {"id": "@card_list", "ninja_atk": int},
    "role_blood_list": {"id": "@card_list", "blood": list},
    "role_task_record_list": {"task_id": "task", "num": int, "state": int},
    "barrier_list": {"id": "barrier", "barrier_id": "barrier", "state": int},
    "pointaward_list": {"pointarean_id": "pvearea", "canget": int},
    "bag_list": {"id": "item", "item_id": "item", "num": int},
    "equipment_list": {"equip_id": "equip", "type": int, "use_flg": int, "role_card_id": int, "jewel_id": list},
    "card_skill_list": {"skill_id": "skill", "role_card_id": "@card_list"},
    "active_barrier_list": {"id": "barrier", "barrier_id": "barrier"},
    "hero_barrier_list": {"id": "barrier", "barrier_id": "barrier"},
    "combin_barrier_list": {"id": "barrier", "barrier_id": "barrier"},
    "role_sigil_list": {"sigil_id": "sigil", "level": int, "placeid": int, "role_card_id": str},
    "role_cardsigil_list": {"id": "@card_list", "sigils": list},
    "jewel_list": {"jewel_id": "jewel", "jewel_use": bool},
    "role_scroll_path_list": {"id": "pieces", "num": int},
    "role_scroll_list": {"id": "scroll", "lv": int},
    "role_soul_info_list": {"id": "@card_list", "fire": dict, "water": dict, "wind": dict, "thunder": dict, "earth": dict},
    "cardbook": {"id": "cardbookinfo", "state": int},
    "friend_infos": {"role_id": int, "name": str, "level": int, "displayCard": dict},
    "reinforcement": {"id": int, "type": str, "roleCard_id": "@card_list"},
    "summon_list": {"summon_id": "summon", "summon_skill_id": "@summon_skill_list"},
    "summon_skill_list": {"skill_id": "summonSkill"},
}
OBJECTS = ["user", "gameUserObject", "combineItemConfig", "formationlist", "role_task_list", "role_beast", "role_soul"]
ONLY_ADVANCED = ["zf_total", "isMail", "role_beastseal_list", "DoubleRecharge", "result1", "result2", "family", "country", "roleData"]


class Client:
    def __init__(self, **settings):
        self.process = subprocess.Popen([SERVER, *(f"{name}={value}" for name, value in settings.items())],
                                        stdin=subprocess.PIPE, stdout=subprocess.PIPE, text=True)
        self.address = self.process.stdout.readline().strip()
        self.cookie = ""

    def close(self):
        self.process.stdin.close()
        self.process.wait(10)
        self.process.stdout.close()

    def post(self, path, fields):
        with urllib.request.urlopen(self.address + path, json.dumps(fields).encode(), timeout=10) as reply:
            return reply.read()

    def call(self, command, **fields):
        """The reply's data, or the message of a refusal."""
        reply = json.loads(self.post(f"/index.php/{command}?cookie={self.cookie}", {"serversName": "s1"} | fields))
        result = reply["protocol"]["result"]
        if result["status"] != 1:
            return result["msg"]
        self.cookie = reply["protocol"]["cookie"] or self.cookie
        return reply["data"]

    def enter(self, account, server="s1"):
        assert self.call("sns/login_oumei", id=account, pw="practice")["result"] == 1
        return self.call("sns/accountLogin", id=account, pw="practice", serversName=server)

    def control(self, order, **fields):
        return json.loads(self.post(f"/practice/{order}", fields))


class PracticeServer(unittest.TestCase):
    def start(self, **settings):
        client = Client(**settings)
        self.addCleanup(client.close)
        return client

    def test_start_data_is_whole(self):
        client = self.start()
        with urllib.request.urlopen(f"{client.address}/config.bin?v=1") as file:
            tables = json.loads(zlib.decompress(file.read()))
        for account in ("fresh", "advanced"):
            client.enter(account)
            data = client.call("init")
            for name in OBJECTS + (ONLY_ADVANCED if account == "advanced" else []):
                self.assertIn(name, data)
            for name, columns in LISTS.items():
                self.assertTrue(data[name] or account == "fresh", f"{name} is empty")
                for row in data[name]:
                    for column, form in columns.items():
                        with self.subTest(account=account, list=name, row=row, column=column):
                            if isinstance(form, str):
                                rows = data[form[1:]] if form[0] == "@" else tables[form]
                                self.assertIn(row[column], [other["id"] for other in rows])
                            else:
                                self.assertIsInstance(row[column], form)

    def test_newcomer_chooses_a_name(self):
        client = self.start(player="fresh")
        [account] = client.call("sns/getAccounts")["accounts"]
        self.assertTrue(account["auto"])
        self.assertTrue(client.enter("fresh")["isNeedCreateName"])
        self.assertEqual(client.call("init")["user"]["guide_step"], 1)
        self.assertEqual(client.call("init/newChangeName", name="Wayfarer")["duplicate"], 1)
        self.assertEqual(client.call("init/newChangeName", name="Lampwright")["name"], "Lampwright")
        client.call("init/guide", step=7)
        self.assertFalse(client.enter("fresh")["isNeedCreateName"])
        self.assertEqual(client.call("init")["user"]["guide_step"], 7)

    def test_paying(self):
        client = self.start()
        client.enter("fresh")
        self.assertEqual(client.call("shop/changeName", name="Wayfarer"), "This name is taken.")
        self.assertEqual(client.call("shop/changeName", name="Reedcutter")["user_change"]["gem"], 0)
        self.assertEqual(client.call("shop/changeName", name="Ferryman"), "You have too few gems.")
        self.assertEqual(client.call("init")["user"]["name"], "Reedcutter")
        client.enter("veteran")  # he has more silver than an int holds
        self.assertEqual(client.call("item/buy", id=81001, shop_num=2)["user_change"]["gold"], 2999999000)
        self.assertEqual(client.call("item/buy", id=81001, shop_num=6000001), "You have too little to pay for this.")

    def test_accounts(self):
        client = self.start()
        self.assertEqual(client.call("init"), "Please sign in again.")
        self.assertEqual(client.call("sns/login_oumei", id="advanced", pw="wrong")["result"], 0)
        self.assertIn("ErrorDesc", client.call("sns/regest_oumei", id="advanced", pw="x"))
        self.assertIn("ErrorDesc", client.call("sns/regest_oumei", id="../etc", pw="x"))
        self.assertEqual(client.call("sns/regest_oumei", id="mine", pw="practice")["id"], "mine")
        self.assertIn("closed", client.enter("mine", server="s2"))
        self.assertTrue(client.enter("mine", server="s3")["isNeedCreateName"])
        self.assertFalse(client.call("sns/changePassword", id="mine", oldPw="wrong", newPw="new")["re"])
        self.assertTrue(client.call("sns/changePassword", id="mine", oldPw="practice", newPw="new")["re"])
        token = client.call("sns/login_oumei", id="mine", pw="new")["token"]
        self.assertEqual(client.call("sns/checkToken", id="mine", token=token)["result"], 1)
        self.assertEqual(client.call("sns/checkToken", id="mine", token="old"), "Please sign in with your password.")

    def test_fights(self):
        """Plays records back as the client does, and compares what is left of everybody."""
        client = self.start()
        client.enter("advanced")
        other = {"role": "foe", "foe": "role"}
        kinds = set()
        for stage in [120101, 120110, 120309, 120407] * 3:
            record = client.call("barrier/start", id=stage)
            life = {side: {fighter["place"]: fighter["hp"] for fighter in record["init"][side]} for side in other}
            for entry in record["turn"]:
                kinds.add((entry["type"], entry.get("buff_flg")))
                if entry["type"] == 0:
                    self.assertEqual(life[entry["defender"]][entry["def_place"]], 0)
                elif entry["type"] in (4, 5):
                    life[entry["defender"]][entry["def_place"]] += entry["hp"]
                elif entry["type"] == 3:
                    life[entry["attacker"]][entry["atk_place"]] += entry.get("hp", 0)
                else:
                    for hit in entry.get("list", [entry]):
                        heals = entry["type"] == 2 and "atk_place" in hit
                        isOwnSide = heals or entry.get("isChaos")
                        side = entry["attacker"] if isOwnSide else other[entry["attacker"]]
                        life[side][hit["atk_place" if heals else "def_place"]] += hit["hp"]
            self.assertEqual({side: {str(place): hp for place, hp in places.items()} for side, places in life.items()},
                             record["left"])
            self.assertEqual(record["result"]["result"] == 2, any(record["left"]["foe"].values()))
        self.assertLessEqual({(0, None), (1, None), (2, None), (3, 1), (3, 2), (3, 3), (3, 4), (4, None), (5, None)}, kinds)

    def test_stages(self):
        client = self.start()
        client.enter("fresh")
        for stage in (120101, 120102, 120103):
            result = client.call("barrier/start", id=stage)["result"]
            self.assertEqual(result["new_barrier"], stage + 1)
        self.assertEqual(client.call("init")["barrier_list"][-1]["id"], 120104)
        client.enter("advanced")
        passes = 2041001
        result = client.call("barrier/sweep", id="120101", num=4)["result"]
        bag = client.call("init")["bag_list"]
        for stack in result["bag_change"]:
            self.assertIn(stack, bag)
        self.assertIn(passes, [stack["id"] for stack in result["bag_change"]])
        self.assertEqual(client.call("barrier/getStartAward", aid=130002)["pointaward_list"][1]["canget"], 0)
        self.assertEqual(client.call("barrier/getStartAward", aid=130002), "This box is empty.")

    def test_bag(self):
        """What a command costs and gives is there after the next sign-in."""
        client = self.start()
        client.enter("advanced")

        def owned(name):
            return {row["id"]: row for row in client.call("init")[name]}

        def count(item):
            return owned("bag_list").get(item, {"num": 0})["num"]

        pouch, chest, key, letter, book = 2040001, 2043001, 2043004, 2049021, 2050002
        gold = client.call("init")["user"]["gold"]
        reply = client.call("item/useitem", item_id=pouch, item_num="3")
        self.assertEqual((reply["useCount"], count(pouch), reply["user_change"]["gold"]), (3, 2, gold + 3000))
        self.assertEqual(client.call("item/useitem", item_id=2030031), "You have too little to pay for this.")
        reply = client.call("item/useitem", item_id=chest, item_need=0, item_count=10)
        self.assertEqual((len(reply["awardRes"]), count(chest), count(key)), (10, 2, 1))
        for [stack] in reply["item_awards"][-1:]:
            self.assertEqual(stack["num"], count(stack["id"]))
        gem = client.call("init")["user"]["gem"]
        client.call("item/useitem", item_id=chest, item_need=1, item_count=10)
        self.assertEqual((client.call("init")["user"]["gem"], count(chest), count(key)), (gem - 840, 0, 0))

        [hero] = client.call("item/getitem", item_id=letter, select_id=40016, select_num=1, select_evo=0)["card_model"]
        self.assertEqual(owned("card_list")[hero["card"]["id"]]["card_id"], 40016)
        self.assertEqual(client.call("item/useitem", item_id=book)["skill"], {"id": 62002, "lv": 1})
        self.assertEqual(client.call("skill/eatSkillBook", scroll_id=62002, skillbook_id=book)["scroll_ret"]["lv"], 2)
        [charm] = client.call("item/combineItem", id="50701")["equip_change"]
        self.assertEqual(client.call("card/lockCard", card_id=hero["card"]["id"])["card_ret"]["lock"], 1)
        self.assertEqual(client.call("item/groupSell", type="card", item_ids=[hero["card"]["id"]]), "This is not for sale.")
        client.call("item/groupSell", type="equip", item_ids=[charm["id"]])
        self.assertEqual(client.call("equipment/sell", id=charm["id"]), "This is not for sale.")
        self.assertNotIn(charm["id"], owned("equipment_list"))

        merged = client.call("item/soulMix", soul_id=[70101, 70101], rank=1)
        self.assertEqual((merged["soul_id"], client.call("init")["role_soul"]["70101"]), (70102, 4))
        self.assertIn("no better soul", client.call("item/soulMix", soul_id=[70105, 70205], rank=5))
        worn = client.call("item/soulChange", card_id=1, soul_id=70102, soul_index=3)
        self.assertEqual(owned("role_soul_info_list")[1]["fire"]["3"], worn["result"])
        dressed = client.call("item/resolveCard", card_id=1)
        self.assertEqual(len(dressed["ret_equips"]), 8)
        self.assertNotIn(1, owned("card_list"))
        self.assertNotIn(1, [piece["role_card_id"] for piece in owned("equipment_list").values()])

        drawn = client.call("card/lottery", type=2)["card"]["card"]["id"]
        client.call("item/resolveCard", card_id=drawn)
        self.assertGreater(client.call("card/lottery", type=2)["card"]["card"]["id"], drawn)

    def test_sigils_have_a_top_level(self):
        client = self.start()
        client.enter("veteran")
        replies = [client.call("sigil/getSigil", type=1) for _ in range(200)]
        grown, *eaten, last = [reply["sigil"]["id"] for reply in replies if "sigil" in reply]
        self.assertEqual(client.call("sigil/eat", id=grown, eat_ids=eaten)["change_sigil"]["level"], 10)
        self.assertEqual(client.call("sigil/eat", id=grown, eat_ids=[last]), "This sigil is at its top level.")

    def test_country(self):
        client = self.start()
        client.enter("advanced")
        [pouches] = client.call("nationalwar/getAward")["bag_change"]
        self.assertIn(pouches, client.call("init")["bag_list"])
        self.assertEqual(client.call("nationalwar/getAward"), "Your country owes you nothing.")
        self.assertIn("more gifts", client.call("nationalwar/levelUp"))
        client.call("nationalwar/goldDonate", id=10004, cid=10001)
        client.call("nationalwar/goldDonate", id=10004, cid=10001)
        self.assertEqual(client.call("nationalwar/levelUp")["country"]["technology"], 3)
        trial = client.call("nationalwar/trial")
        self.assertTrue(trial["init"] and trial["candidates"])

    def test_answers_that_come_twice(self):
        client = self.start()
        client.enter("advanced")
        for _ in range(2):  # the first reply got lost
            client.call("friend/approve", uid=990001)
            client.call("family/applyRes", id=990002, action=True)
        friends = [friend["role_id"] for friend in client.call("friend/getFriendList")["friend_infos"]]
        members = [member["role_id"] for member in client.call("family/getMenbers")["menbers"]]
        self.assertEqual((friends.count(990001), members.count(990002)), (1, 1))

    def test_orders_that_come_twice(self):
        client = self.start()
        client.enter("advanced")
        for _ in range(2):  # the first reply got lost
            client.call("skill/unLock", id=1)
            client.call("skill/eat", ids=[15], skill_id=1)
        player = client.call("init")["user"]
        self.assertEqual((player["gem"], player["gold"]), (4900, 1995200))

    def test_faults(self):
        client = self.start()
        client.enter("advanced")
        client.control("sent")
        client.control("fault", fault="refuse", command="init/guide", argument="Not now")
        self.assertEqual(client.call("init/guide", step=9), "Not now")
        self.assertEqual(client.call("init")["user"]["guide_step"], 37)
        self.assertEqual([sent["command"] for sent in client.control("sent")["sent"]], ["init/guide", "init"])
        client.control("fault", fault="garble")
        with self.assertRaises(json.JSONDecodeError):
            client.call("init")
        client.control("fault", fault="drop", command="init", every=2)
        client.call("init")
        with self.assertRaises(http.client.RemoteDisconnected):
            client.call("init")
        client.control("calm")
        client.control("fault", fault="delay", argument=0.3)
        begin = time.monotonic()
        client.call("init")
        self.assertGreater(time.monotonic() - begin, 0.29)


if __name__ == "__main__":
    unittest.main()

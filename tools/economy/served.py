"""An account on the real service, for the same riders: every step is a server event, and only the replies count."""
import http.client
import json
import os
import urllib.parse
from collections import Counter

from account import Account
from content import Content

APPLICATION = "/v2/play/grindlap/"


class Service:
    """One player's way to it. The clock is a file: its time of change is the service's time."""

    def __init__(self, address, clock, device, start):
        self.address, self.clock, self.token = address, clock, ""
        self.set_time(start)  # the service's time never goes back: first of all
        self.events = {each["eventKey"]: each for each in Content.read("assets/MappedEventData.json")["mappedEvents"]}
        self.token = self.send("POST", "profile/register", {"mode": "guest", "device": device})["token"]

    def set_time(self, seconds):
        os.utime(self.clock, (seconds, seconds))

    def send(self, verb, path, body=None):
        connection = http.client.HTTPConnection(self.address, timeout=60)
        connection.request(verb, APPLICATION + path, json.dumps(body or {}), {"Authorization": self.token})
        reply = json.loads(connection.getresponse().read())
        connection.close()
        if reply["status"]["code"] != 200:
            raise RuntimeError(f"{verb} {path}: {reply['status']['message']}")
        return reply["data"]

    def ask(self, event, *attributes, body=None, **query):
        row = self.events[event]
        path = row["eventPath"].format(*attributes)
        return self.send(row["eventType"], path + "?" + urllib.parse.urlencode(query), body)


class ServedAccount(Account):
    def __init__(self, content, chance, service, start):
        self.service, self.start = service, start
        super().__init__(content, chance)

    def begin(self):
        self.look()
        for gift in self.service.ask("ListInboxMessages", msg_type=1, delete_status="not_deleted")["results"]:
            self.ask("ClaimRewardInMessage", gift["id"])
        for stage in self.content.tutorial:
            self.ask("SetFTUEStatus", stage["stage"])

    def look(self):
        profile = self.service.ask("PlayerProfile")
        self.energy = profile["energy"]["energy"]
        self.follow({"updated_wallet": profile["wallet"], "updated_score": profile["scores"], "updated_items":
                     profile["inventory"]["stamina"] + self.service.ask("PlayerInventory")["owned_items"]})

    def ask(self, event, *attributes, **more):
        reply = self.service.ask(event, *attributes, **more)
        self.follow(reply)
        return reply

    def follow(self, reply):
        """Takes over whatever a reply says that has changed, and opens the cases that came with it."""
        for key, value in reply.items():
            if key == "updated_wallet" and value:
                self.wallet = Counter({each["id"]: each["units"] for each in value["currencies"]})
            elif key == "updated_score" and value:
                self.scores = Counter({"XP": value["XP"], "TROPHY": value["TROPHY"], "FLAGS": value["FLAGS"]})
            elif key == "updated_items":
                for each in value or []:
                    self.take(each)
            elif key == "lootbox":
                for each in value or []:
                    if "queue_id" in each:
                        self.ask("UnlockManualRaceChest", each["queue_id"])
            elif isinstance(value, dict):
                self.follow(value)

    def take(self, item):
        if item["item_id"] not in self.content.stars:
            self.packs[item["item_id"]] = item["units"]
            return
        self.superstars.setdefault(item["item_id"], {"id": item["item_id"]}).update(
            training=item["training_level"], xp=item["xp"], quality=item["quality_level"], stamina=item["stamina"],
            bike=item["upgrade_health"], abilities={each["id"]: each["level"] for each in item["abilities"]})

    # What a player does

    def claim(self, kind, level, reward, source):
        if (kind, level) in self.claimed:
            return
        self.claimed.add((kind, level))
        if kind == "level":
            self.ask("ClaimLevelUpReward", level)
        elif kind in ("league", "season"):
            road = self.content.league if kind == "league" else self.content.season
            self.ask("ClaimMilestoneRewards", road["id"], level, "base")

    def claim_login(self, kind, day):
        self.ask("ClaimDailyRewards", kind, (day - 1) % len(self.content.logins[kind]) + 1)

    def claim_challenge(self, challenge):
        done = {"challenge_id": challenge["id"], "progression": 1e6, "is_completed": True}
        self.ask("SetUsersChallengeProgression", body=[done])
        self.ask("ClaimChallengeRewards", challenge["id"])

    def train(self, superstar, cards, coins):
        cost = {card: units for card, units in cards.items() if units}
        if not self.can_pay({**cost, "COIN": coins}):
            return False
        given = [{"id": card, "units": units} for card, units in cost.items()]
        self.ask("TrainACharacter", superstar["id"], body={"cards": given})
        return True

    def raise_quality(self, superstar, cost):
        return self.can_pay(cost) and bool(self.ask("UpgradeSuperstarQuality", superstar["id"]))

    def raise_ability(self, superstar, ability, cost):
        return self.can_pay(cost) and bool(self.ask("UpgradeSuperstarAbility", superstar["id"], ability))

    def repair(self, superstar, price):
        self.ask("BikeRepair", superstar["id"], "full")

    def refill(self, superstar, pack):
        self.ask("RefillStamina", superstar["id"], pack, 1)

    def buy_pack(self, superstar, pack, item):
        return (self.can_pay({"GEMS": int(pack["item_cost"])})
                and bool(self.ask("BuyRecommendedPack", pack["id"], superstar["id"])))

    def buy_slot(self, tab, slot, use):
        number = next(each["tab_id"] for each in self.content.market["market_tabs"] if each["name"] == tab)
        self.ask("BuyMarketItem", self.content.market["market_id"], number, slot["slot_config"]["id"])

    def use_case(self, name):
        case = self.content.cases[name]
        if name in self.waiting and self.waiting[name][0] <= self.minute:
            self.ask("UnlockManualRaceChest", self.waiting.pop(name)[1])
        if name not in self.waiting and self.can_pay({case["key_type"]: case["key_cost"]}):
            details = self.ask("BuyRaceChest", name)["box_details"]
            self.waiting[name] = (self.minute + case["unlock_time"], details["id"])

    def rest(self, minute):
        if minute > self.minute:
            self.minute = minute
            self.service.set_time(self.start + 60 * minute)
            self.look()

    def share(self, superstar, points):
        return int(points * 100 // self.content.stars[superstar["id"]]["max_bike_health"])

    def race(self, superstar, points, choose_place):
        race = self.content.races["ranked"][0]["id"]
        self.ask("CharacterSelection", body={"selected_character": superstar["id"]})
        racers = self.service.ask("MatchmakingAPI", race, 0)
        powers = [each["selected_char"]["power_rating"] for each in racers]
        order = [each["id"] for each in racers[1:]]
        match = self.ask("StartRace", race, body={"users": order})["match_id"]
        place = choose_place(powers[0], sum(powers[1:]) / len(order), racers[0]["ai_difficulty"])
        order.insert(place - 1, racers[0]["id"])
        users = [{"player_id": each, "rank": rank, "time": 60} for rank, each in enumerate(order, 1)]
        self.ask("EndRace", match, body={"users": users, "deducted_health": self.share(superstar, points)})

    def race_campaign(self, superstar, points, chapter, mode, race, has_won):
        choice = {"campaign_id": chapter["campaign"], "act_id": chapter["act"], "chapter_id": chapter["chapter_id"],
                  "mode": mode.removesuffix("_mode"), "race_id": race["race_id"], "selected_character": superstar["id"]}
        self.ask("CampaignStartRace", body=choice)
        self.ask("CampaignEndRace", body={"won": has_won, "deducted_health": self.share(superstar, points)})

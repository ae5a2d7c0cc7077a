"""What a player has, and what the service's rules make of it: the same rules, written down once more in short."""
import math
from collections import Counter, defaultdict

from content import draw


class Account:
    def __init__(self, content, chance):
        self.content, self.chance = content, chance
        self.wallet, self.packs, self.scores = Counter(), Counter(), Counter()
        self.superstars, self.waiting, self.claimed = {}, {}, set()  # waiting: cases, by when they open
        self.minute, self.races, self.energy = 0, 0, content.start["energy"]
        self.earned, self.spent = defaultdict(Counter), defaultdict(Counter)
        self.begin()

    def begin(self):
        start = self.content.start
        self.give({"currency": start["currencies"], "inventory": start["stamina_packs"]}, "start")
        for edition in start["superstars"]:
            self.give({"inventory": [{"id": edition, "units": 1}]}, "start")
        for gift in start["gifts"]:
            self.give(gift["content"]["reference_id"]["attribs"]["reward_items"], "start")
        for stage in self.content.tutorial:
            self.give(stage["reward_items"], "tutorial")

    # What comes in and goes out

    def give(self, reward, source):
        for item in reward.get("currency") or []:
            self.wallet[item["id"]] += item["units"]
            self.earned[source][item["id"]] += item["units"]
        for item in reward.get("score") or []:
            self.scores[item["id"]] += item["units"]
        for item in reward.get("lootbox") or []:
            for _ in range(item["units"]):
                self.draw_case(item["id"])
        for item in reward.get("inventory") or []:
            edition = self.content.stars.get(item["id"])
            if not edition:
                self.packs[item["id"]] += item["units"]
            elif item["id"] in self.superstars:
                worth = edition["decomposition_cost"]["GEMS"]
                self.give({"currency": [{"id": "GEMS", "units": worth}]}, "duplicates")
            else:
                self.superstars[item["id"]] = {
                    "id": item["id"], "training": 1, "xp": 0, "quality": edition["min_quality"], "bike": 100.0,
                    "stamina": edition["char_stamina"], "abilities": dict.fromkeys(edition["abilities"], 1)}

    def can_pay(self, cost):
        return all(self.wallet[item] >= units for item, units in cost.items())

    def pay(self, cost, use):
        if not self.can_pay(cost):
            return False
        for item, units in cost.items():
            self.wallet[item] -= units
            self.spent[use][item] += units
        return True

    def claim(self, kind, level, reward, source):
        if (kind, level) not in self.claimed:
            self.claimed.add((kind, level))
            self.give(reward, source)

    def claim_pass(self, level, reward):
        """Whoever has the tier's superstar gets another one with as many stars, if one is missing."""
        def find_lacking(superstar):
            stars = self.content.stars[superstar]["star"]
            others = (name for name, each in self.content.stars.items() if each["star"] == stars)
            return next((name for name in (superstar, *others) if name not in self.superstars), superstar)

        inventory = [{**item, "id": find_lacking(item["id"])} for item in reward.get("inventory") or []]
        self.claim("pass", level, {**reward, "inventory": inventory}, "pass")

    def claim_login(self, kind, day):
        days = self.content.logins[kind]
        self.give(days[(day - 1) % len(days)]["attribs"], "logins")

    def claim_challenge(self, challenge):
        self.give(challenge["reward_items"], "challenges")

    # Superstars

    def power(self, superstar):
        return self.content.power(superstar["id"], superstar["training"], superstar["abilities"])

    def team(self):
        return sorted(self.superstars.values(), key=self.power, reverse=True)

    def train(self, superstar, cards, coins):
        if not self.pay({**cards, "COIN": coins}, "training"):
            return False
        worth = {each["training_card"]: each["card_xp"] for each in self.content.training["training_cards"]}
        superstar["xp"] += sum(worth[card] * units for card, units in cards.items())
        self.raise_training(superstar)
        return True

    def raise_training(self, superstar):
        for each in self.content.training["training_level_config"][superstar["training"]:]:
            if each["min_quality"] > superstar["quality"] or each["xp"] > superstar["xp"]:
                break
            superstar["training"] = each["level"]

    def raise_quality(self, superstar, cost):
        if not self.pay(cost, "quality"):
            return False
        superstar["quality"] += 1
        self.raise_training(superstar)
        return True

    def raise_ability(self, superstar, ability, cost):
        if not self.pay(cost, "abilities"):
            return False
        superstar["abilities"][ability] += 1
        return True

    def repair(self, superstar, price):
        if self.pay(price, "repairs"):
            superstar["bike"] = 100.0

    def refill(self, superstar, pack):
        self.packs[pack] -= 1
        most = self.content.stars[superstar["id"]]["char_stamina"]
        superstar["stamina"] = min(most, superstar["stamina"] + self.content.stamina[pack]["refill_count"])

    # Store and cases

    def buy_pack(self, _superstar, pack, item):
        if not self.pay({"GEMS": int(pack["item_cost"])}, "enhancers"):
            return False
        self.give({"currency": [{"id": item, "units": pack["item_units"]}]}, "gem packs")
        return True

    def buy_slot(self, _tab, slot, use):
        if slot["cost_type"] != "FREE" and not self.pay({slot["cost_type"]: slot["cost_value"]}, use):
            return
        for kind in slot["slot_config"]["items"].values():
            if "characters" in kind:
                lacking = [each for each in kind["characters"] if each["value"] not in self.superstars]
                self.give({"inventory": [{"id": draw(lacking, self.chance)["value"], "units": 1}]}, "store")
            else:
                self.give(draw(kind["rewards"], self.chance)["items"], "store")

    def draw_case(self, name):
        case = self.content.cases[name]
        amounts = next(each for each in self.content.rules["cases"] if each["id"] == name)
        for _ in range(case["return_count"]):
            items = [each for each in case["items"] if self.content.fits(each["item_type"], self.superstars)]
            item = draw(items, self.chance)["item_type"]
            if item in self.content.stars or item in self.content.stamina:
                self.give({"inventory": [{"id": item, "units": 1}]}, name)
                continue
            units = next((each["units"] for each in amounts["others"] if each["id"] == item), amounts["units"])
            self.give({"currency": [{"id": item, "units": units}]}, name)

    def use_case(self, name):
        case = self.content.cases[name]
        if name in self.waiting and self.waiting[name] <= self.minute:
            del self.waiting[name]
            self.draw_case(name)
        if name not in self.waiting and self.pay({case["key_type"]: case["key_cost"]}, "cases"):
            self.waiting[name] = self.minute + case["unlock_time"]

    # Time

    def rest(self, minute):
        """One clock for all: a point of star power for everybody, a percent of each bike, a point of energy."""
        def passed(step):
            return int(minute // step - self.minute // step)

        self.energy = min(self.content.start["energy"], self.energy + passed(self.content.start["energy_minutes"]))
        points = passed(self.content.rules["rest_minutes"])
        for each in self.superstars.values():
            most = self.content.stars[each["id"]]["char_stamina"]
            each["stamina"] = max(each["stamina"], min(most, each["stamina"] + points))
            each["bike"] = min(100.0, each["bike"] + points)
        self.minute = minute

    def end_season(self):
        self.claimed = {each for each in self.claimed if each[0] not in ("season", "pass")}
        self.scores["FLAGS"] = 0
        ended = self.content.league["league_tiers"][self.content.tier(self.scores["TROPHY"]) - 1]
        self.give(ended["season_end_rewards"]["reward_items"], "league")

    # Races: choose_place(own power, the others', their difficulty) says how the player fares.

    def wear(self, superstar, points):
        most = self.content.stars[superstar["id"]]["max_bike_health"]
        superstar["bike"] = max(0.0, superstar["bike"] - math.floor(points * 100 / most))

    def race(self, superstar, points, choose_place):
        superstar["stamina"] -= 2
        self.wear(superstar, points)
        rules, trophies = self.content.rules, self.scores["TROPHY"]
        tier, own = self.content.tier(trophies), self.power(superstar)
        share = rules["opponents_by_league"] / 100
        others = share * self.content.recommend(trophies) + (1 - share) * own
        place = choose_place(own, others, 0 if self.races < 3 else rules["difficulty"][tier - 1])
        race = self.content.races["ranked"][0]
        reward = next(each for each in race["rewards"] if each["rank"] == place)
        self.give(reward["fix_rewards"], "races")
        special = draw(reward["special_rewards"], self.chance)
        if special:
            self.give(special["reward"], "races")
        bonus = draw(reward["bonus_time_rewards"], self.chance)
        if bonus and race["bonus_time_start"] <= self.minute % 1440 / 60 < race["bonus_time_end"]:
            self.give(bonus["reward"], "races")
        self.scores["TROPHY"] = max(0, trophies + rules["trophies"][tier - 1][place - 1])
        for passed in range(tier, self.content.tier(self.scores["TROPHY"])):
            promotion = self.content.league["league_tiers"][passed - 1]["promotion_reward"]
            self.claim("promotion", passed, promotion["attribs"]["reward_items"], "league")

    def race_campaign(self, superstar, points, _chapter, _mode, race, has_won):
        self.energy -= race["energy_cost"]
        self.wear(superstar, points)
        if has_won:
            rewards = race["rewards"]
            self.give(rewards["one_time_rewards"], "campaign")
            self.give({"currency": [self.chance.choice(rewards["possible_rewards"]["currency"])],
                       "score": [{"id": "XP", "units": rewards["xp_reward"]}]}, "campaign")

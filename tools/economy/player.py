"""Riders who spend nothing and watch no advertisement, and what a sensible one of them does."""
import math

from account import Account

# Races a day, sittings a day, skill (3 rides as well as opponents of difficulty 3), share of challenges done, pass.
RIDERS = {
    "5 a day": (5, 1, 3, 0.6, False),
    "20 a day": (20, 2, 3, 0.9, False),
    "50 a day": (50, 3, 3, 1.0, False),
    "20 + pass": (20, 2, 3, 0.9, True),
    "20, weak": (20, 2, 2, 0.9, False),    # these two only for the leagues
    "20, strong": (20, 2, 4, 0.9, False),
}
MAIN = list(RIDERS)[:4]
SITTINGS = (8, 13, 20)  # hours, none of them in the races' bonus time
RACE_MINUTES = 3        # with the menus before and after
FALLS = 0.6             # a race
CAMPAIGN_SHARE = 0.25   # of the races, while there is something new to win there


class Player:
    def __init__(self, content, rider, chance, account=None):
        self.content, self.chance = content, chance
        self.races_a_day, self.sittings, self.skill, self.diligence, self.has_pass = RIDERS[rider]
        self.account = account or Account(content, chance)
        self.longest_wait, self.is_stuck = 0, False
        self.upgrades, self.days, self.won = [], [], set()

    # Upgrades

    def can_spare(self, cost, patience):
        """Whoever is not among the best leaves them a reserve, of coins most."""
        return all(self.account.wallet[item] >= units * patience ** (2 if item == "COIN" else 1)
                   for item, units in cost.items())

    def train(self, superstar, patience):
        wallet = self.account.wallet
        following = next((each for each in self.content.training["training_level_config"]
                          if each["level"] == superstar["training"] + 1), None)
        if not following or following["min_quality"] > superstar["quality"]:
            return False
        missing = max(0, following["xp"] - superstar["xp"])
        cards = [each for each in self.content.training["training_cards"]
                 if each["training_card"] in self.content.stars[superstar["id"]]["cards"]]
        if sum(wallet[each["training_card"]] * each["card_xp"] for each in cards) < missing * patience:
            return False
        chosen = {}
        for card in sorted(cards, key=lambda each: -each["card_xp"]):  # large ones first, the last may be too much
            chosen[card["training_card"]] = min(wallet[card["training_card"]], missing // card["card_xp"])
            missing -= chosen[card["training_card"]] * card["card_xp"]
        for card in sorted(cards, key=lambda each: each["card_xp"]):
            while missing > 0 and chosen[card["training_card"]] < wallet[card["training_card"]]:
                chosen[card["training_card"]] += 1
                missing -= card["card_xp"]
        coins = sum(each["coin_cost"] * chosen[each["training_card"]] for each in cards)
        return wallet["COIN"] >= coins * patience ** 2 and self.account.train(superstar, chosen, coins)

    def raise_quality(self, superstar, patience):
        edition, following = self.content.stars[superstar["id"]], self.content.quality.get(superstar["quality"] + 1)
        if (not following or following["level"] > edition["max_quality"]
                or following["required_training_level"] > superstar["training"]):
            return False
        common, own, of_class = edition["enhancers"]
        cost = {common: following["common_enhancers"], own: following["superstar_enhancers"],
                of_class: following["class_enhancers"], "COIN": edition["star"] * following["base_coin_cost"]}
        if not self.can_spare({item: cost[item] for item in ("COIN", common)}, patience):
            return False
        if patience == 1:
            self.buy_missing(superstar, cost)
        return self.account.raise_quality(superstar, cost)

    def buy_missing(self, superstar, cost):
        """Gems get the best superstars the last enhancers that they lack."""
        kinds = dict(zip(self.content.stars[superstar["id"]]["enhancers"],
                         ("COMMON_ENHANCER", "SUPERSTAR_ENHANCER", "CLASS_ENHANCER")))
        for pack in self.content.packs["ENHANCER"]:
            item = next(item for item, kind in kinds.items() if kind == pack["item_type"])
            while (pack["cost_type"] == "GEMS" and self.account.wallet[item] < cost[item]
                   and self.account.buy_pack(superstar, pack, item)):
                pass

    def raise_ability(self, superstar, patience):
        for name, level in sorted(superstar["abilities"].items(), key=lambda each: each[1]):
            following = self.content.abilities[name].get(level + 1)
            if not following or following["minimum_quality_level"] > superstar["quality"]:
                continue
            metals = self.content.stars[superstar["id"]]["metals"]
            cost = dict(zip(metals, (following[kind + "_metals"] for kind in ("common", "class", "superstar"))))
            cost["COIN"] = following["coin_cost"]
            if self.can_spare(cost, patience) and self.account.raise_ability(superstar, name, cost):
                return True
        return False

    def improve(self, is_bedtime=False):
        """The best three first; the others get what is plentiful, or what a day without any upgrade has left."""
        is_better = True
        while is_better:
            is_better = False
            has_upgraded = bool(self.upgrades) and self.upgrades[-1][0] == self.day
            for place, superstar in enumerate(self.account.team()):
                patience = 1 if place < 3 or is_bedtime and not has_upgraded else 2
                if (self.raise_quality(superstar, patience) or self.train(superstar, patience)
                        or self.raise_ability(superstar, patience)):
                    self.upgrades.append((self.day, self.account.races, place))
                    is_better = True
                    break
        slot = self.content.slots("KEY_SUPERSTARS")[0]
        if len(self.account.superstars) < 6 and self.account.can_pay({slot["cost_type"]: slot["cost_value"]}):
            self.account.buy_slot("KEY_SUPERSTARS", slot, "superstars")

    # Races

    def place(self, own, others, difficulty):
        """Places 1 to 6: even against equals; power and skill move them."""
        edge = 1.2 * math.log(own / others) + 0.22 * (self.skill - difficulty)
        return self.chance.choices(range(1, 7), [math.exp(-edge * place) for place in range(6)])[0]

    def repair(self, superstar):
        rows = next(each["repair_data"] for each in self.content.repairs
                    if each["star_level"] == self.content.stars[superstar["id"]]["star"])
        row = next((each for each in rows if superstar["bike"] < each["max_health"]), rows[-1])
        price = {row["full_repair_cost"]["id"]: row["full_repair_cost"]["units"]}
        if self.account.can_pay(price):
            self.account.repair(superstar, price)

    def choose(self):
        """The strongest who is fit, with a bike that may start; packs for the best one."""
        team = self.account.team()
        if team[0]["stamina"] < 2:
            pack = next((name for name in self.content.stamina if self.account.packs[name]), None)
            if pack:
                self.account.refill(team[0], pack)
        for each in team[:3]:
            if each["bike"] < 50 and self.account.wallet["GEMS"] >= 60 or each["bike"] < 25:
                self.repair(each)
        return next((each for each in self.account.team() if each["stamina"] >= 2 and each["bike"] >= 25), None)

    def wear(self):
        points = self.content.wear["m_enteringRace"]
        return points + self.content.wear["m_knockDown"] * (self.chance.random() < FALLS)

    def race(self):
        superstar = self.choose()
        waited = 0
        while not superstar:
            if waited > 600:
                self.is_stuck = True
                return False
            waited += 1
            self.account.rest(self.account.minute + 1)
            superstar = self.choose()
        self.longest_wait = max(self.longest_wait, waited)
        self.account.race(superstar, self.wear(), self.place)
        return True

    def next_campaign_race(self):
        """The first race that is not won yet, where the best superstar has a fair chance."""
        for mode in ("normal_mode", "hard_mode", "insane_mode"):
            for chapter in self.content.chapters:
                for race in chapter[mode]:
                    if (mode, chapter["chapter_id"], race["race_id"]) in self.won:
                        continue
                    power = max(self.content.power(each["item_id"], each["training_level"],
                                                   {one["id"]: one["level"] for one in each["abilities"]})
                                for each in race["opponents"])
                    own = self.account.power(self.account.team()[0])
                    is_fair = own >= 0.8 * power and self.account.energy >= race["energy_cost"]
                    return (chapter, mode, race, power) if is_fair else None
        return None

    def race_campaign(self):
        found = self.next_campaign_race()
        superstar = self.account.team()[0]
        if not found or superstar["bike"] < 25:
            return False
        chapter, mode, race, power = found
        wear = self.wear()
        has_won = self.place(self.account.power(superstar), power, race["ai_difficulty"]) <= 2
        self.account.race_campaign(superstar, wear, chapter, mode, race, has_won)
        if has_won:
            self.won.add((mode, chapter["chapter_id"], race["race_id"]))
        return True

    # Days

    def claim_reached(self):
        levels, scores, claim = self.content.levels, self.account.scores, self.account.claim
        level = max(each["level"] for each in levels["progression_data"] if scores["XP"] >= each["min_score"])
        for each in levels["level_up_reward"]:
            if each["user_level"] <= level:
                claim("level", each["level"], each["base_reward"]["reward_items"], "levels")
        for each in self.content.league["milestones"]:
            if scores["TROPHY"] >= each["flags"]:
                claim("league", each["level"], each["base_reward"]["reward_items"], "league")
        for each in self.content.season["milestones"]:
            if scores["FLAGS"] >= each["flags"]:
                claim("season", each["level"], each["base_reward"]["reward_items"], "season")
                if self.has_pass:
                    self.account.claim_pass(each["level"], each["season_pass_reward"]["reward_items"])
        return level

    def start_day(self):
        if self.day > 1 and (self.day - 1) % self.content.rules["season_days"] == 0:
            self.account.end_season()
        for calendar in ("weekly", "monthly"):
            self.account.claim_login(calendar, self.day)
        for slot in self.content.slots("KEY_DAILY_STORE"):
            is_cheap = (slot["cost_type"] in ("COIN", "GEMS")
                        and self.account.wallet[slot["cost_type"]] > 8 * slot["cost_value"])
            if slot["cost_type"] == "FREE" or is_cheap:
                self.account.buy_slot("KEY_DAILY_STORE", slot, "store")
        lists = self.content.season["challenges"]
        new = lists["new_user_challenges"]
        today = new[self.day - 1] if self.day <= len(new) else lists["daily_challenges"][(self.day - 1) % 28]
        self.open_challenges = list(today["challenges"])
        if self.day % 7 == 0:
            self.open_challenges += [each for each in lists["weekly_challenges"][(self.day - 1) // 7 % 4]["challenges"]
                                     if self.has_pass or not each["is_premium"]]

    def play(self, days):
        for self.day in range(1, days + 1):
            midnight = (self.day - 1) * 1440
            self.account.rest(max(self.account.minute, midnight))
            self.start_day()
            self.improve()
            raced = 0
            for sitting in range(self.sittings):
                self.account.rest(max(self.account.minute, midnight + SITTINGS[sitting] * 60))
                for _ in range(self.races_a_day // self.sittings + (sitting < self.races_a_day % self.sittings)):
                    is_campaign = self.chance.random() < CAMPAIGN_SHARE and self.race_campaign()
                    if not is_campaign and not self.race():
                        break
                    raced += 1
                    self.account.races += 1
                    self.account.rest(self.account.minute + RACE_MINUTES)
                    self.claim_reached()
                    for name, case in self.content.cases.items():
                        if case["box_type"] != "AUTO":  # those open for an advertisement
                            self.account.use_case(name)
                    self.improve()
            for challenge in self.open_challenges:
                if self.chance.random() < self.diligence:
                    self.account.claim_challenge(challenge)
            level = self.claim_reached()
            self.improve(is_bedtime=True)
            self.remember(raced, level)
        return self

    def remember(self, raced, level):
        account = self.account
        best = account.team()[:3]
        trophies = account.scores["TROPHY"]
        self.days.append({
            "races": raced, "power": sum(map(account.power, best)) / len(best), "best": account.power(best[0]),
            "training": sum(each["training"] for each in best) / len(best),
            "quality": sum(each["quality"] for each in best) / len(best), "superstars": len(account.superstars),
            "level": level, "league": self.content.tier(trophies), "trophies": trophies,
            "asked": self.content.recommend(trophies), "campaign": len(self.won), "coins": account.wallet["COIN"],
            "gems": account.wallet["GEMS"], "upgrades": sum(each[0] == self.day for each in self.upgrades)})

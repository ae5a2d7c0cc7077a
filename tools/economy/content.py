"""Everything that the economy's numbers come from: content/ and the service's own files."""
import json
import pathlib

ROOT = pathlib.Path(__file__).resolve().parent.parent.parent
OF_SOME = ("_ENHANCER", "_UPGRADE_METAL", "_TRAINING")  # unless common, only some superstars can use them


def draw(entries, chance):
    return chance.choices(entries, [each["weightage"] for each in entries])[0] if entries else None


class Content:
    def __init__(self):
        data = lambda name: self.read("content/" + name + ".json")["data"]
        self.training = data("character_training")
        self.quality = {each["level"]: each for each in data("character_quality")["quality_config"]}
        self.abilities = {each["id"]: {level["level"]: level for level in each["level_details"]}
                          for each in data("character_ability")["ability_data"]}
        self.rating = {each["id"]: each["units"] for each in data("miscellaneous")["power_rating"]}
        self.races = data("race_details")
        # The league trials are a stage of the tutorial, which pays for them.
        self.races["ranked"] = [each for each in self.races["ranked"] if each["race_mode"] != "leaguetrials"]
        # A newcomer reports these stages; the others belong to roads that nobody is led on.
        self.tutorial = [each for each in data("ftue_reward") if each["stage"] in (1, 2, 3, 9)]
        self.levels, self.cases = data("level_progression"), {each["id"]: each for each in data("LOOTBOX")}
        self.season, self.market, self.packs = data("season"), data("market"), data("recommended_pack")
        self.recommended, self.repairs = data("recommended_power"), data("bike_repair")["bike_repair"]
        self.stamina = {each["pack_id"]: each for each in data("stamina")["stamina_packs"]}
        self.currencies, self.inventory = data("currencies"), data("inventory")
        self.wear = data("vehicle_class_data")["m_vehRepairDamageParam"]
        self.chapters = [{"campaign": campaign["campaign_id"], "act": act["act_id"], **data(chapter)}
                         for campaign in data("campaign") for act in campaign["acts"] for chapter in act["chapters"]]
        self.stars = {}  # edition: its data, with what its group allows
        for entry in data("characters")["CHARACTERS"]:
            group = self.read("content/" + entry["file_name"])["data"]
            for star in group["stars"]:
                self.stars[star["data"]["character_id"]] = {
                    **star["data"], "star": star["star"], "enhancers": group["allowed_enhancers"],
                    "metals": group["allowed_ability_metals"], "cards": group["allowed_training_cards"]}
        self.league, self.logins = self.read("service/league.json"), self.read("service/daily_logins.json")
        self.start, self.rules = self.read("service/new_account.json"), self.read("service/economy.json")

    @staticmethod
    def read(name):
        return json.loads((ROOT / name).read_text(encoding="utf-8"))

    def power(self, edition, training, abilities):
        star = self.stars[edition]
        return ((star["star"] + self.rating["star_level"]) * training * self.rating["training_level"]
                + sum(level * self.rating[name] for name, level in abilities.items()))

    def tier(self, trophies):
        return next(each["tier_no"] for each in self.league["league_tiers"] if trophies < each["promotion_threshold"])

    def recommend(self, trophies):
        return next((each["recommended_pw"] for each in self.recommended
                     if each["min_trophy"] < trophies < each["max_trophy"]), self.recommended[0]["recommended_pw"])

    def fits(self, item, superstars):
        """Class and superstar items come only for superstars that the player has."""
        if not item.endswith(OF_SOME) or item.startswith("COMMON"):
            return True
        return any(item in self.stars[name][kind] for name in superstars for kind in ("enhancers", "metals", "cards"))

    def slots(self, tab):
        return next(each for each in self.market["market_tabs"] if each["name"] == tab)["tab_items"]

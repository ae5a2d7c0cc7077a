/*
 * Describes a restaurant game's data as plain nested records, with UserLoginData at the root.
 * Dishes hold their levels, and the design data holds items with a list of costs and states. Each
 * record repeats its members in FIELDS, so a member that is added or renamed has to be changed
 * there too.
 */
#pragma once
// Dormant: records about a restaurant.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

#include <optional>
#include <string>
#include <vector>

struct FeatureUnlocks { // the level that opens each
    int AutoSpin = 0, MultiplierUnlockLevel = 0, PetUnlockLevel = 0, GachaUnlockLevel = 0, DailySpinUnlockLevel = 0;
    FIELDS(AutoSpin, MultiplierUnlockLevel, PetUnlockLevel, GachaUnlockLevel, DailySpinUnlockLevel)
};

struct DishLevel {
    int Required_Ing = 0, CustomerSatisfy = 0;
    FIELDS(Required_Ing, CustomerSatisfy)
};

struct DishInfo {
    std::string ID;
    std::vector<int> Ingredients;
    std::vector<DishLevel> Level;
    FIELDS(ID, Ingredients, Level)
};

struct IngredientsMarket {
    int ID = 0;
    std::string Type, Name, ImageName;
    int Star = 0, Coin = 0;
    FIELDS(ID, Type, Name, ImageName, Star, Coin)
};

struct ItemInfo {
    int Cost = 0, Status = 0;
    FIELDS(Cost, Status)
};

struct DesignItem {
    std::string Category;
    int CategoryId = 0, CategoryRequiredToBeUnlocked = 0, Status = 0;
    // The leading :: is needed because the member has the same name as its type.
    std::vector<::ItemInfo> ItemInfo;
    FIELDS(Category, CategoryId, CategoryRequiredToBeUnlocked, Status, ItemInfo)
};

struct RDData {
    int CustomersToFeed = 0;
    std::vector<DesignItem> DesignItems;
    FIELDS(CustomersToFeed, DesignItems)
};

struct IAPProduct { // of the store
    std::string ProductId;
    int ProductType = 0;
    // GoodsPrice is text, as is GoodsCost below, while GoodsValue is a number; the first two need
    // parsing before any sum.
    std::string Name, Description, GoodsPrice, GoodsType;
    int GoodsValue = 0;
    std::string GoodsCost;
    int Tier = 0;
    std::string ImageId, OfferText;
    FIELDS(ProductId, ProductType, Name, Description, GoodsPrice, GoodsType, GoodsValue, GoodsCost, Tier, ImageId,
           OfferText)
};

struct UserLoginData {
    // Optional, so that absent unlocks can be told from unlocks whose levels are all 0.
    std::optional<FeatureUnlocks> featureUnlocks;
    std::vector<DishInfo> dishInfo;
    std::vector<IAPProduct> iapData;
    std::vector<IngredientsMarket> ingredeintsMarket;
    std::optional<RDData> restaurantDesignData;
    FIELDS(featureUnlocks, dishInfo, iapData, ingredeintsMarket, restaurantDesignData)

    static inline engine::Event<> OnIAPDataInitialized, OnRestaurantDesignDataUpdated;
};

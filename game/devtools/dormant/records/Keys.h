/*
 * Gathers fixed texts as compile-time constants in two structs that serve as name scopes and have
 * no data of their own.
 */
#pragma once
// Dormant: names of events, preferences and screens that nothing uses.

struct GSKeys { // events, their attributes and data
    // The star belongs to the single name, not to the whole list, so a new entry needs its own.
    // Two names may share a text: ATTR_FB_IMG and GSDATA_FB_IMG are both "FB_IMG", so the text
    // alone does not tell an attribute from data.
    static constexpr const char *EVENT_SLOTOUTPUT = "GetSlotOutput", *ATTR_BETMULTIPLIER = "aBetMultiplier",
                                *EVENT_SET_FB_IMAGE = "SetFBImage", *EVENT_GET_FB_IMAGE = "GetFBImage",
                                *EVENT_BUY_RDITEM = "BuyRDItem", *ATTR_RDITEM = "RDItem", *ATTR_FB_IMG = "FB_IMG",
                                *GSDATA_SLOTOUTPUT = "SLOT_OUTPUT", *GSDATA_FB_IMG = "FB_IMG",
                                *GSDATA_IAP = "IAPProducts", *GSDATA_RES_DES = "RestaurantDesignData",
                                *GSDATA_CURRENCY = "CURRENCY", *GSDATA_DISH_DETAIL = "DISH_DETAIL",
                                *EVENT_CURRENT_TIME = "GET_CURRENT_TIME", *EVENT_UPGRADE_DISH = "UpgradeDish",
                                *ATTR_DISH_ID = "DishId";
};

struct GameKeys { // preferences, screens and a tag
    // Many K_ constants hold their own name as text, but K_SCREEN_CONTROLLER holds
    // "ScreenController", so a text cannot be derived from its constant.
    static constexpr const char *K_FBID = "K_FBID", *K_FBUSER_TOKEN = "K_FBUSER_TOKEN", *K_USER_NAME = "K_USER_NAME",
                                *K_FB_FIRST_LOGIN = "K_FB_FIRST_LOGIN", *K_FIRST_LAUNCH = "K_FIRST_LAUNCH",
                                *K_VERSION = "K_VERSION", *GAME_SCREEN_GAMEPLAY = "Gameplay",
                                *GAME_SCREEN_1 = "Screen1", *GAME_SCREEN_2 = "Screen2", *GAME_SCREEN_3 = "Screen3",
                                *GAME_SCREEN_4 = "Screen4", *GAME_SCREEN_5 = "Screen5", *GAME_SCREEN_6 = "Screen6",
                                *K_CURRENT_SCREEN = "K_CURRENT_SCREEN", *K_SCREEN_CONTROLLER = "ScreenController",
                                *PROFILE_PIC_PATH = "";
};

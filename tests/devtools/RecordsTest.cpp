/*
 * Checks that nested records are filled from JSON, and that a script record tells its listeners
 * when it is initialised.
 */
#include "engine/core/Component.h"
#include "engine/core/Json.h"
#include "game/devtools/dormant/records/Keys.h"
#include "game/devtools/dormant/records/RestaurantData.h"
#include "game/devtools/dormant/records/UserScriptData.h"

#include <gtest/gtest.h>

TEST(DormantRecordsTest, AreReadAndTellOfChanges) {
    const auto data = engine::FromJson<UserLoginData>(
        R"({"dishInfo": [{"ID": "soup", "Ingredients": [1, 2], "Level": [{"Required_Ing": 3, "CustomerSatisfy": 4}]}],
            "restaurantDesignData": {"DesignItems": [{"Category": "lamps", "ItemInfo": [{"Cost": 7}]}]}})");
    ASSERT_TRUE(data && data->restaurantDesignData);
    // A section that the JSON leaves out stays empty instead of being filled with defaults.
    EXPECT_FALSE(data->featureUnlocks);
    EXPECT_EQ(data->dishInfo.at(0).Level.at(0).CustomerSatisfy, 4);
    EXPECT_EQ(data->restaurantDesignData->DesignItems.at(0).ItemInfo.at(0).Cost, 7);

    UserScriptData script;
    engine::Component listener;
    std::string heard;
    // The listener reads the field while the event is raised, so the value must be stored before
    // that.
    UserScriptData::OnFieldUpdateEvent.Add(&listener, [&] { heard = script._SlotOutput; });
    script.Init({.PLAYER_LEVEL = 2, .SLOT_OUTPUT = GSKeys::GSDATA_SLOTOUTPUT});
    EXPECT_EQ(heard, "SLOT_OUTPUT");
}

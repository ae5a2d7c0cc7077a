#pragma once
// What the two screens after a campaign race share: the stage with the superstar, and the way back to the map.

void ShowCampaignResultStage();
void LeaveCampaignResultStage();
void ReturnToCampaignMap();

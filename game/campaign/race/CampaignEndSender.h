#pragma once
// Tells the server how a campaign race ended, and applies what the reply brings. The end is written down at the finish
// and stays until the server has counted it or refused it for good: also over a restart of the game.
#include "engine/core/Component.h"
#include "engine/storage/Cipher.h"
#include "game/records/CampaignProgression.h"

#include <functional>

class CampaignEndSender : public engine::Component {
public:
    static inline engine::Ref<CampaignEndSender> Instance;
    static inline engine::Event<> OnCountedLate; // the player's progression is up to date again

    // The damage in points of the bike's health. Either callback may be left out.
    void Send(bool isWin, int damage, const std::function<void()>& onEnded, const std::function<void(int)>& onFailed);
    // Before another race starts: calls back once the last one is settled, or with the failure's code.
    void SendKept(const std::function<void()>& onSettled, const std::function<void(int)>& onFailed);
    bool IsKeeping() const;                        // an end of this player, not of one on another server
    bool IsWaiting() const { return m_isWaiting; } // as it could not be sent

    const std::string& StoreRaceId() const; // of the race that starts now
    void LeaveRace();                       // which the server has started, but nobody rides

    void OnCreate() override;
    void OnStart() override;

private:
    struct KeptEnd {
        std::string id, campaign_id, player;
        CampaignRaceEnd end;
        FIELDS(id, campaign_id, player, end)
    };
    std::string TakeRaceId(); // the next race gets another one
    void OnCountDownStart();
    void OnPlayerGameOver();
    void Keep(bool isWin, int damage);
    void Store() const;
    void TryAgain();
    void Try(bool isQuiet, const std::function<void(int code)>& onAnswer);
    void TellLate(int code, const std::string& campaign) const;

    std::optional<KeptEnd> m_kept;
    std::string m_raceId = engine::RandomKey(8); // of the race that starts next, or is ridden
    bool m_isHeld = false;                       // until the results screen sends it
    bool m_isUnderWay = false;                   // a request
    bool m_isWaiting = false;                    // the last try has failed
};

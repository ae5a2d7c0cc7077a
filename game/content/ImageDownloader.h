#pragma once
// Pictures that the server names by address: fetched once, then kept in memory and in the player's folder until they
// have not been looked at for some days.
#include "engine/core/DateTime.h"
#include "engine/core/Life.h"
#include "engine/graphics/Picture.h"

#include <functional>
#include <map>

namespace engine {
class Image;
}

class ImageDownloader : public engine::Living {
public:
    using Done = std::function<void(engine::PictureRef)>;

    void Init(); // reads when each picture was last used
    // The callback may come at once, and never comes without a picture. Wrap it in IfAlive.
    void GetImage(const std::string& a_imageId, const std::string& a_imageUrl, Done a_onDoneCallBack);
    // Takes a whole address, the name of a synced picture, or "neon/coast" for the picture "coast" of the bundle
    // "neon". The image keeps what it shows until the picture has come, or if the address is empty. Pictures that were
    // asked for earlier are no longer shown in it.
    void ShowIn(engine::Image& image, const std::string& a_imageUrl);
    void DeleteCachedImages(double a_hours); // those that nobody has looked at for that long
    void SaveUsageData() const;

private:
    void Take(const std::string& id, const engine::PictureRef& picture);
    bool IsAwaited(const engine::Image& image, const std::string& a_imageUrl) const;

    std::map<std::string, engine::PictureRef> m_imageCollection;
    std::map<std::string, engine::DateTime> m_usageData;                       // local time
    std::map<std::string, std::vector<Done>> m_waiting;                        // for a picture that is being fetched
    std::vector<std::pair<engine::Ref<engine::Image>, std::string>> m_awaited; // the last address of each image
};

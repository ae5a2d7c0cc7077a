#include "Picture.h"
namespace engine { PictureRef RenderPicture(Object&, const Portrait& p) { return MakePicture(p.pixelsWide, p.pixelsHigh, std::vector<std::uint32_t>(static_cast<std::size_t>(p.pixelsWide * p.pixelsHigh), 0)); } }

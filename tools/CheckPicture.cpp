// Says whether the game drew something into a saved picture: check-picture FILE
#include "engine/storage/Files.h"
#include "tests/PictureCheck.h"

#include <cstdio>

int main(int count, char** words) {
    const auto picture = engine::DecodePicture(engine::ReadFile(count > 1 ? words[1] : ""));
    if (!picture) return std::puts("There is no picture."), 1;
    if (!ShowsSomething(*picture)) return std::puts("The picture is empty or of one colour."), 1;
    std::printf("A picture of %d x %d was drawn.\n", picture->width, picture->height);
}

/*
 * Lends two badges from a pool and takes one back by the number it was lent under. The return has
 * two steps: ScanObjectsForSubmission switches the object off at once, and the next frame moves it
 * back below the pool. After that the same object is lent again for the same id.
 */
#include "game/shell/widgets/ObjectPool.h"

#include "engine/core/Template.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

using Badge = PoolObjectBase<std::string>;

class BadgePool : public ObjectPoolBase<std::string> {
protected:
    PoolObject* InstantiatePoolObject(const std::string& id) override {
        // The pool passes this null on and keeps no entry, hence the size of 2 below.
        if (id == "unknown") return nullptr;
        // Built once and shared by the badges made here.
        static const Template part = std::make_shared<const Part>(std::move(Part("Badge").Add<Badge>()));
        auto* made = GetWorld().Instantiate(part)->Get<Badge>();
        made->Init(id);
        return made;
    }
};

} // namespace

TEST(ObjectPool, LendsAndTakesBack) {
    World world;
    auto& pool = world.NewObject("Pool").Add<BadgePool>();
    Object& screen = world.NewObject("Screen");
    Object* first = pool.GetObject("coin", 1);
    Object* second = pool.GetObject("coin", 2);
    first->SetParent(&screen);
    EXPECT_NE(first, second);
    EXPECT_EQ(pool.GetObject("unknown", 1), nullptr);
    EXPECT_EQ(pool.m_objectPool.size(), 2u);

    pool.ScanObjectsForSubmission(1);
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(second->IsActive());
    EXPECT_EQ(first->GetParent(), &screen);
    world.Frame(0.02);
    EXPECT_EQ(first->GetParent(), &pool.GetObject());
    EXPECT_EQ(pool.GetObject("coin", 3), first);
}

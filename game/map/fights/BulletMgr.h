#pragma once

class BulletBase;
struct BulletInfoData;

// The shots of all fights, each kind in a pool of its own.
class BulletMgr {
public:
    static BulletBase* GetOneBullet(const BulletInfoData& info);  // still hidden; null without a template
    static void RecycleOneBullet(BulletBase& bullet);
};

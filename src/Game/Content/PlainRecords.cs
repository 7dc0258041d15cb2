namespace Halyard.Game.Content;

// Records that are known by name only so far. Whoever builds their subject moves the class there, gives it properties and writes its
// table; the numbers for most of them wait in balance/tables.

public sealed class AchievementInfo : ContentInfo;

public sealed class BaseMod : ContentInfo;

public sealed class BaseRandomEncounterInfo : ContentInfo;

public sealed class CarSound : ContentInfo;

public sealed class CopSpawnSetInfo : ContentInfo;

public sealed class DailyTaskDifficultyInfo : ContentInfo;

public sealed class HitAnimationInfo : ContentInfo;

public sealed class ModsComposition : ContentInfo;

public sealed class NPCSkinInfo : ContentInfo;

public sealed class PedestrianAnimationSetInfo : ContentInfo;

public sealed class PickupInfo : ContentInfo;

public sealed class RewardPeriod : ContentInfo;

public sealed class ShopPreviewAnimationInfo : ContentInfo;

public sealed class StatusEffectInfo : ContentInfo;

public sealed class TargetMarkInfo : ContentInfo;

public sealed class TransformerInfo : ContentInfo;

public sealed class WeaponProgressionCurveInfo : ContentInfo;

namespace Halyard.Game.Global.Analytics;

public enum AnalyticsEventType
{
    Disabled = 0, FNormal020 = 40, FNormal20p = 50, FPS = 55, FNormal35p = 56, AudienceNumber = 60, SkillUpdate = 450,
    WeaponChange = 504, WeaponChangeSwipe = 507,
}

using Halyard.Engine.Animation;

namespace Halyard.Game.Mission.Boss;

/// <summary>Names of parameters and states in the animators of bosses.</summary>
internal static class BossAnimations
{
    /// <summary>Slots for clips. Attacks take the first two in turn, so that one can follow another without a break.</summary>
    public const string DummyAction = "DummyAction", DummyAction1 = "DummyAction1", SpecialMove = "SpecialMove";

    public static readonly int DoAction = AnimationName.Hash("DoAction"), IsFirstAnimation = AnimationName.Hash("IsFirstAnimation"),
        PerformSpecialMove = AnimationName.Hash("PerformSpecialMove"), AnimationSpeed = AnimationName.Hash("AnimationSpeed"),
        IsToUseLegs = AnimationName.Hash("IsToUseLegs"), IsAim = AnimationName.Hash("IsAim"), Die = AnimationName.Hash("Die"),
        Rise = AnimationName.Hash("Rise"), Velocity = AnimationName.Hash("Velocity"), Defeat = AnimationName.Hash("Defeat");
}

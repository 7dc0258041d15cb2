using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>How the shots of a gun fly, look and sound, whoever holds it.</summary>
public sealed record ShotPlan
{
    /// <summary>Number of pellets of a shot, which share its damage.</summary>
    public int BulletsCount { get; init; } = 1;

    /// <summary>Distance in metres up to which a hit does full damage.</summary>
    public float MaxRange { get; init; }

    /// <summary>Base of the fall-off beyond <see cref="MaxRange"/>.</summary>
    [MinMaxRange(0, 1)]
    public float RangeModifier { get; init; } = 1;

    /// <summary>Scatter without recent shots, as the tangent of the angle.</summary>
    public float StartScatter { get; init; }

    /// <summary>Seconds in which the scatter that a shot adds fades.</summary>
    public float ScatterRecoveryTime { get; init; }

    [SelectiveString("SoundTypes")]
    public string ShootSound { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string RechargeSound { get; init; } = "None";

    [SelectiveString("VisualEffect")]
    public string TracerType { get; init; } = "None";

    [SelectiveString("VisualEffect")]
    public string MuzzleFireType { get; init; } = "None";
}

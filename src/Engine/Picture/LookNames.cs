namespace Halyard.Engine.Picture;

/// <summary>The names in <see cref="LookValues"/> that change a picture.</summary>
public static class LookNames
{
    /// <summary>Paint of surfaces that take a colour from their renderer (<see cref="Models.Material.PaintName"/>).</summary>
    public const string FirstPaint = "_ColorVar0";

    public const string SecondPaint = "_ColorVar1";

    /// <summary>Multiplies every colour; its opacity fades the whole thing.</summary>
    public const string Colour = "_Color";

    /// <summary>0 to 1: covered with ice.</summary>
    public const string Freeze = "_FreezeAmount";

    /// <summary>0 to 1: glowing with heat.</summary>
    public const string Heat = "_HeatAmount";

    /// <summary>0 to 1: how much of the thing has appeared, from the ground up; not set, all of it.</summary>
    public const string Progress = "_Progress";

    /// <summary>Multiplies what glows.</summary>
    public const string Glow = "_EmissionGain";

    /// <summary>Moves the pictures of a <see cref="Models.Belt"/> along their first axis.</summary>
    public const string PictureOffset = "_UVOffsetX";

    /// <summary>The same for the second belt of a model.</summary>
    public const string SecondPictureOffset = "_SecondUVOffsetX";

    public const string ShieldColour = "_ShieldColor";

    /// <summary>0 to 1: a shield of energy over the surface.</summary>
    public const string Shield = "_ShieldIntensity";

    /// <summary>Where the shield was hit last, in the world. The hit's own time lies under the matching <see cref="HitTimes"/>.</summary>
    public static readonly string[] HitPoints = ["_WorldHitPoint0", "_WorldHitPoint1", "_WorldHitPoint2"];

    /// <summary>Game seconds at which the hit came.</summary>
    public static readonly string[] HitTimes = ["_HitTime0", "_HitTime1", "_HitTime2"];
}

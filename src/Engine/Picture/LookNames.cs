namespace Halyard.Engine.Picture;

/// <summary>Names of the <see cref="LookValues"/> that shaders read.</summary>
public static class LookNames
{
    /// <summary>Paint colour of materials with a <see cref="Models.Material.Paint"/>.</summary>
    public const string FirstPaint = "_ColorVar0";

    public const string SecondPaint = "_ColorVar1";

    /// <summary>Tint of the whole model; its opacity fades it.</summary>
    public const string Colour = "_Color";

    /// <summary>Ice cover, 0 to 1.</summary>
    public const string Freeze = "_FreezeAmount";

    /// <summary>Heat glow, 0 to 1.</summary>
    public const string Heat = "_HeatAmount";

    /// <summary>How much of the model has appeared, from the ground up, 0 to 1. Unset: all of it.</summary>
    public const string Progress = "_Progress";

    /// <summary>Multiplies the emission.</summary>
    public const string Glow = "_EmissionGain";

    /// <summary>Texture offset of a <see cref="Models.Belt"/>.</summary>
    public const string PictureOffset = "_UVOffsetX";

    /// <summary>Texture offset of a model's second belt.</summary>
    public const string SecondPictureOffset = "_SecondUVOffsetX";

    /// <summary>
    /// Colour and strength of the rim light along the outline. By night 0.4 is faint; by day only what exceeds <see cref="EdgeByDay"/> shows.
    /// </summary>
    public const string Edge = "_EdgeLight";

    /// <summary>The part of an <see cref="Edge"/>'s strength that daylight drowns.</summary>
    public const float EdgeByDay = 0.5f;

    /// <summary>
    /// The place in the world that gives a car the digits on its number plates, so that cars side by side have different ones. The fourth number is 1
    /// where it counts from the thing's own place.
    /// </summary>
    public const string Home = "_Home";

    /// <summary>Most dents in one thing.</summary>
    public const int MostDents = 8;

    /// <summary>
    /// Bit mask of the joints, out of the first 24, whose surface the <see cref="Dents"/> deform. All others stay stiff. Only a model with joints has dents.
    /// </summary>
    public const string DentedParts = "_DentedParts";

    /// <summary>Middles of dents in the model's space, with the radius as the fourth number; a radius of 0 is no dent.</summary>
    public static readonly string[] Dents = Numbered("_Dent");

    /// <summary>How far each of the <see cref="Dents"/> goes in and which way, and as the fourth number how deep below the surface nothing moves any more.</summary>
    public static readonly string[] DentPushes = Numbered("_DentPush");

    public const string ShieldColour = "_ShieldColor";

    /// <summary>Strength of the energy shield over the surface, 0 to 1.</summary>
    public const string Shield = "_ShieldIntensity";

    /// <summary>World positions where the shield was last hit. Their times are in <see cref="HitTimes"/>.</summary>
    public static readonly string[] HitPoints = ["_WorldHitPoint0", "_WorldHitPoint1", "_WorldHitPoint2"];

    /// <summary>Game time of each hit in seconds.</summary>
    public static readonly string[] HitTimes = ["_HitTime0", "_HitTime1", "_HitTime2"];

    private static string[] Numbered(string name) => [.. Enumerable.Range(0, MostDents).Select(i => $"{name}{i}")];
}

using System.Globalization;
using System.Reflection;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>Numbers that C# and the shaders share: every shader has them, and those of <see cref="DataRows"/>, under the same names.</summary>
internal static class ShaderConstants
{
    /// <summary>Kinds of surfaces, in the third number of a material's habits. A facade has the kind of its <see cref="Interior"/>, such as KindShops.</summary>
    public const float KindRock = -7, KindSetts = -6, KindSand = -5, KindFlags = -4, KindTurf = -3, KindRoad = -2, KindBelt = -1;
    public const float KindLeaves = 1, KindScreen = 2, KindFacade = 3;

    /// <summary>
    /// How far things are see-through that hide the camera's subject: from the line to it, in radii of the subject, and overhead, in metres from the
    /// camera.
    /// </summary>
    public const float GapAside = 1.4f, GapOverhead = 3.6f;

    /// <summary>Opacity of a giant who hides the camera's subject. Right before the subject nothing of him is left.</summary>
    public const float FaintShare = 0.4f;

    /// <summary>The part of a rim light's strength that daylight drowns.</summary>
    public const float EdgeByDay = LookNames.EdgeByDay;

    /// <summary>Distances in metres between which the light map takes over from single lamps.</summary>
    public const float DistantLampsBegin = DistantLamps.Begin, DistantLampsEnd = DistantLamps.End;

    /// <summary>How far lamps shine on weak machines, and how near the light map takes over there, as a part of the usual distances.</summary>
    public const float PlainLampReach = 0.75f, PlainDistantLamps = 0.4f;

    /// <summary>The cosine of half the angle below which a lamp is a beam, as of head lights, and no street lamp.</summary>
    public const float BeamCone = 0.71f;

    /// <summary>
    /// A limit between the roughness of panes and of all else that is varnished, such as glazed tiles. It keeps away from both: drivers may round differently.
    /// </summary>
    public const float PaneRoughness = 0.2f;

    /// <summary>The names and values for <c>#define</c>.</summary>
    public static string[] Defines { get; } =
    [
        .. Of(typeof(DataRows)), .. Of(typeof(ShaderConstants)),
        .. Enum.GetValues<Interior>().Select(interior => Define($"Kind{interior}", KindFacade + (int)interior)),
    ];

    private static IEnumerable<string> Of(Type constants) => constants.GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(field => field.IsLiteral).Select(field => Define(field.Name, field.GetRawConstantValue()!));

    /// <summary>A number with a point is a float to GLSL, and one without is not.</summary>
    private static string Define(string name, object value)
        => string.Create(CultureInfo.InvariantCulture, $"{name} {(value is float number ? number.ToString("0.0###", CultureInfo.InvariantCulture) : value)}");
}

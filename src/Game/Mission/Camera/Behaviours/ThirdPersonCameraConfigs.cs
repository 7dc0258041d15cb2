/*
 * Reads named camera settings from a JSON file and hands them out by name. Load goes through the
 * entries in file order, and Read lays each one over a finished record, so a field that is left
 * out keeps the inherited value. Bad references and malformed vectors are reported to the faults
 * and replaced by inherited or default settings, so loading goes on.
 */
using System.Numerics;
using Halyard.Engine.Content;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>All settings of the on-foot camera, from content/cameras/on-foot.json. One may inherit from another one before it.</summary>
public sealed class ThirdPersonCameraConfigs
{
    public const string File = "cameras/on-foot.json";

    private readonly Dictionary<string, ThirdPersonCameraConfig> configs = [];

    /// <summary>
    /// The empty name must have an entry: the indexer falls back on it, and so does an entry
    /// without "like".
    /// </summary>
    private ThirdPersonCameraConfigs() => configs[""] = new();

    /// <summary>Configuration of a name; that of an ordinary walk for an unknown one.</summary>
    public ThirdPersonCameraConfig this[string name] => configs.GetValueOrDefault(name) ?? configs[""];

    public static ThirdPersonCameraConfigs Load(ContentFolder content, Faults faults)
    {
        var loaded = new ThirdPersonCameraConfigs();
        foreach (var (name, entry) in DataValue.Read(content.PathOf(File), faults).Fields)
        {
            string like = entry.Text("like", "");
            // Finds only what earlier rounds have stored, so an entry can't inherit from itself or
            // from a later one.
            if (!loaded.configs.TryGetValue(like, out var original))
            {
                entry.Fault($"There are no settings \"{like}\" above these.");
                original = loaded[""];
            }
            loaded.configs[name] = Read(name, entry, original);
            entry.FaultUnread();
        }
        return loaded;
    }

    /// <summary>
    /// The file counts "shoulder" and "highestLook" with the opposite sign of the record. The
    /// fallback is negated too, so that an inherited value survives: -0.45 goes in as 0.45 and
    /// comes out as -0.45. Turning speeds, RotateToTargetTimeOut and RotationSpeed aren't read here
    /// and pass on unchanged.
    /// </summary>
    private static ThirdPersonCameraConfig Read(string name, DataValue entry, ThirdPersonCameraConfig like) => like with
    {
        ConfigType = name,
        HeadOffset = VectorOf(entry.Find("head")) ?? like.HeadOffset,
        RightOffset = -entry.Number("shoulder", -like.RightOffset),
        Distance = entry.Number("distance", like.Distance),
        Raised = entry.Number("raised", like.Raised),
        AdditionalDistance = entry.Number("addedDistance", like.AdditionalDistance),
        DefaultLookDir = VectorOf(entry.Find("look")) ?? like.DefaultLookDir,
        Turning = like.Turning with
        {
            YLimitMax = entry.Number("lowestLook", like.Turning.YLimitMax),
            YLimitMin = -entry.Number("highestLook", -like.Turning.YLimitMin),
        },
        FieldOfView = new(entry.Find("view") is { } view ? view.Curve() : like.FieldOfView.FOVMultiplierPerSpeedCurve,
            entry.Number("viewRate", like.FieldOfView.FOVLerpRate)),
        EnableAutoRotation = entry.Flag("returnsBehind", like.EnableAutoRotation),
        IsOverGun = entry.Flag("overGun", like.IsOverGun),
        StandOff = entry.Number("standOff", like.StandOff),
        FindsRoom = entry.Flag("findsRoom", like.FindsRoom),
        ChangesSides = entry.Flag("changesSides", like.ChangesSides),
        StepsIntoWalls = entry.Flag("stepsIntoWalls", like.StepsIntoWalls),
    };

    /// <summary>
    /// Null, for a missing list or one without exactly three items, makes Read keep the inherited
    /// vector; only the wrong count is reported.
    /// </summary>
    private static Vector3? VectorOf(DataValue? list)
    {
        if (list is not { Items: var items }) return null;
        if (items.Count == 3) return new(items[0].Number(), items[1].Number(), items[2].Number());
        list.Fault("Here should be three numbers.");
        return null;
    }
}

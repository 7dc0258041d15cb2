using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>Names of the records of target markers.</summary>
public static class TargetMarkType
{
    public const string Default = "Default", Quest = "Quest", Aerostat = "Aerostat", DeliveredVehicle = "DeliveredVehicle";
    public const string QuestItemTarget = "QuestItemTarget", EnemyTarget = "EnemyTarget", TeammateTarget = "TeammateTarget";
    public const string OpenEnemyTarget = "OpenEnemyTarget", SpyVehicleTarget = "SpyVehicleTarget", PlayerMapMark = "PlayerMapMark", HealthBarMark = "HealthBarMark";
    public const string PasserByBar = "PasserByBar", Rocket = "Rocket", WayOut = "WayOut";
}

public enum MarkShape
{
    /// <summary>A flag on a pole: a place to go to.</summary>
    Flag,

    /// <summary>An icon above a pointer: a person or a thing.</summary>
    Sign,

    HealthBar,

    /// <summary>A large sign that blinks, and grows until it strikes.</summary>
    Danger,
}

/// <summary>A kind of target marker: its look on the screen and on the map.</summary>
[Database("target-marks", "TargetMarkNames")]
public sealed class TargetMarkInfo : ContentInfo
{
    public MapIconType MapIconType { get; init; }

    public MarkShape Shape { get; init; }

    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "";

    public Dye Dye { get; init; }

    /// <summary>Metres from which on it is not shown on the screen; 0 shows it at any distance.</summary>
    public int MaximumDistance { get; init; }

    /// <summary>Whether it is on somebody whom the hero follows, so that he has to know how far ahead that is.</summary>
    public bool IsFollowed { get; init; }

    /// <summary>Whether its distance is also written at the edge of the screen.</summary>
    public bool WritesDistanceAtEdge => Shape == MarkShape.Flag || IsFollowed;
}

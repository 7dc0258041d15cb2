using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.NPC.Arms;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>A kind of gun turret.</summary>
[Database("turrets", "TurretName")]
public sealed class TurretInfo : ContentInfo
{
    /// <summary>Faction that it shoots at.</summary>
    public required FractionType Enemy { get; init; }

    public required Key<NPCWeaponInfo> GunWeaponName { get; init; }
    [MinMaxRange(1, 100_000)]
    public int DefaultHealth { get; init; } = 500;

    /// <summary>Metres within which it notices an enemy and aims at him.</summary>
    public required float TargetRadius { get; init; }

    /// <summary>The upright box around it in which it fires: width, height and depth in metres.</summary>
    public required Vector3 ShootArea { get; init; }

    /// <summary>Seconds between two searches, and between two shots.</summary>
    public float SearchTargetInterval { get; init; } = 2;

    public float ShootDelay { get; init; } = 0.5f;

    /// <summary>Plays on it from its end until it is repaired.</summary>
    [SelectiveString("VisualEffect")]
    public string DeadEffect { get; init; } = "None";
}

using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Turrets;

/// <summary>All guns of a model.</summary>
public sealed class TurretParts(params Turret[] allTurrets)
{
    private readonly Transform[][] firepositionsBySlot = [.. Enum.GetValues<TurretSlot>()
        .Select(slot => allTurrets.Where(turret => turret.Slot == slot).SelectMany(turret => turret.FireTransforms).Distinct().ToArray())];

    public static TurretParts None { get; } = new();

    public IReadOnlyList<Turret> AllTurrets => allTurrets;

    public Transform[] GetFireTransforms(TurretSlot slot) => firepositionsBySlot[(int)slot];

    public void AimProcess(Vector3 aimPosition, float delta)
    {
        foreach (var turret in allTurrets) turret.AimProcess(aimPosition, delta);
    }

    /// <summary>The seconds until the gun with this muzzle has turned to its aim.</summary>
    public float GetSecondsToAim(Transform muzzle)
    {
        foreach (var turret in allTurrets)
            if (Array.IndexOf(turret.FireTransforms, muzzle) >= 0) return turret.SecondsToAim;
        return 0;
    }

    /// <summary>Drives the barrels of a slot back, as a shot of a cannon does.</summary>
    public void RunBack(TurretSlot slot, float metres)
    {
        foreach (var turret in allTurrets)
            if (turret.Slot == slot) turret.RunBack(metres);
    }

    // PERF: a query would be compiled for these positions when the first car is put away, in the middle of a drive.
    public TurretPosition[] Save() => Array.ConvertAll(allTurrets, turret => turret.CurrentPosition);

    /// <summary>Takes up a saved state. Nothing saved brings them to rest.</summary>
    public void Restore(TurretPosition[]? saved)
    {
        for (int i = 0; i < allTurrets.Length; i++)
            allTurrets[i].CurrentPosition = saved?[i] ?? new(Quaternion.Identity, Quaternion.Identity);
    }
}

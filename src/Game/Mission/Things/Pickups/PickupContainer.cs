using System.Numerics;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Things.Pickups;

/// <summary>The state of one pickup, on the ground or in flight.</summary>
internal sealed class PickupContainer(int id, PickupInfo info) : IInstancedID
{
    public PickupInfo Info => info;
    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; init; } = Quaternion.Identity;
    public int Amount { get; set; }

    /// <summary>Its model, while it is near enough to be shown.</summary>
    public PickupObject? PickupObjectInstance { get; set; }

    /// <summary>Seconds after which it comes back. It never does unless this is above 0.</summary>
    public float RespawnTime { get; init; } = -1;

    /// <summary>Time from which on he who stands there takes it.</summary>
    public double FreeFrom { get; init; }

    public double PickupTime { get; set; }
    public bool IsCollected { get; set; }
    public bool DestroyIfOutVisible { get; init; }

    /// <summary>Its flight, until it has landed.</summary>
    public DeferredPickupEssence? DeferredPickupInstance { get; set; }

    /// <summary>Whether it joins a pickup of its kind where it lands.</summary>
    public bool DeferredJoin { get; init; }

    /// <summary>Whether it comes out of a chest, and shall be seen.</summary>
    public bool IsFind { get; init; }

    public int GetInstanceID() => id;

    public Vector3 GetInstancePosition() => DeferredPickupInstance?.Position ?? Position;
}

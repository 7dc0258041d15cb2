using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A lasting push by a vehicle.</summary>
/// <param name="Speed">Speed that it would have given to one that rolls freely, in metres a second.</param>
internal readonly record struct Shove(int Culprit, float Speed, Vector3 Place, Vector3 Way);

/// <summary>Feels how hard the hero's vehicle pushes the one that this is on while they touch.</summary>
internal sealed class ShoveMeter(IPlayerManager playerManager) : Component
{
    private Shove felt;

    /// <summary>What it has felt since it was last asked.</summary>
    public Shove Take()
    {
        var taken = felt;
        felt = default;
        return taken;
    }

    protected override void OnContactStay(in Contact contact)
    {
        int id = RuntimeIDUtils.OwnerOf(contact.Other);
        if (!playerManager.IsCarIDPlayer(id)) return;
        felt = new(id, felt.Speed + contact.Impulse.Length() / contact.Own.Body!.Mass, contact.Point, contact.Normal);
    }
}

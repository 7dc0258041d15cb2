/*
 * Hands a kick to the owner of an id, whose kind of entity can be asked as well. The null object
 * names Vehicle, so that answer does not prove an owner.
 */
using System.Numerics;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Dialing;

public interface IKickableManager : IDialableManager, IEntityProcessor
{
    void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir);
}

internal sealed partial class DialerNullWrapper : IKickableManager
{
    public void Kick(int id, KickParameters parameters, Vector3 kickPos, Vector3 kickDir) { }
}

using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Player;

/// <summary>Notified when the hero teleports, for things that must not stretch across the city.</summary>
public interface IPlayerTeleportEventReceiver : IBean
{
    void OnPlayerTeleport(Vector3 position);
}

using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Player;

/// <summary>Has something that must not stretch across the city when the hero is suddenly elsewhere.</summary>
public interface IPlayerTeleportEventReceiver : IBean
{
    void OnPlayerTeleport(Vector3 position);
}

using Halyard.Engine.Time;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Player;

/// <summary>Teleports the hero back when he leaves the city or falls out of it.</summary>
internal sealed class WorldLimit(Clock clock, ISectorManager sectorManager, IBlackoutPanelView blackoutPanelView, IPlayerManager playerManager,
    PlayerRespawnContext respawnContext)
{
    private const float TeleportDelay = 1.5f, BlackoutSpeed = 0.1f;

    private double teleportStartTime = double.PositiveInfinity;

    /// <summary>Whether he is beyond the limits of the world.</summary>
    public bool IsOutside { get; private set; }

    /// <summary>Called once a physics step.</summary>
    public void Process()
    {
        var place = playerManager.GetPlayerPosition();
        IsOutside = !sectorManager.IsGameZone(place);
        if (!IsOutside)
        {
            teleportStartTime = double.PositiveInfinity;
            return;
        }
        if (double.IsInfinity(teleportStartTime))
        {
            if (!sectorManager.IsTeleportZone(place)) return;
            teleportStartTime = clock.Now;
            blackoutPanelView.MakeScreenDark(TeleportDelay, "", BlackoutSpeed);
        }
        if (!sectorManager.OutOfWorldLimit(place) && clock.Now - teleportStartTime <= TeleportDelay) return;
        sectorManager.ClampPosByWorldLimit(place, respawnContext.ActualRespawnPoint.Position, out var safePlace, out var rotation);
        playerManager.TeleportPlayer(safePlace, rotation, true, 0);
        teleportStartTime = double.PositiveInfinity;
    }
}

using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Player;

/// <summary>Teleports the hero back when he leaves the city, falls out of it or is caught below its ground.</summary>
internal sealed class WorldLimit
{
    /// <summary>Text that calls him back.</summary>
    public const string Warning = "Come back to game zone!";

    private const float TeleportDelay = 1.5f, BlackoutSpeed = 0.1f;

    /// <summary>Looks at the ground, one a second, that must find him below it. Whoever falls has left the world before.</summary>
    private const int MostLooksBelow = 5;

    private readonly World world;
    private readonly ISectorManager sectorManager;
    private readonly IBlackoutPanelView blackoutPanelView;
    private readonly IPlayerManager playerManager;
    private readonly PlayerRespawnContext respawnContext;
    private readonly SlowUpdateProc groundLook;
    private double teleportStartTime = double.PositiveInfinity;
    private int looksBelow;

    public WorldLimit(World world, ISectorManager sectorManager, IBlackoutPanelView blackoutPanelView, IPlayerManager playerManager,
        PlayerRespawnContext respawnContext)
    {
        (this.world, this.sectorManager, this.blackoutPanelView) = (world, sectorManager, blackoutPanelView);
        (this.playerManager, this.respawnContext) = (playerManager, respawnContext);
        groundLook = new(LookForGround, 1);
    }

    /// <summary>Whether he is beyond the limits of the world.</summary>
    public bool IsOutside { get; private set; }

    /// <summary>Whether he is below the ground for good. What looks like water there would carry him for ever.</summary>
    private bool IsBuried => looksBelow >= MostLooksBelow;

    /// <summary>Called once a physics step.</summary>
    /// <param name="isFree">Whether he may leave the city. He is brought up from below its ground all the same.</param>
    public void Process(bool isFree)
    {
        var place = playerManager.GetPlayerPosition();
        IsOutside = !isFree && !sectorManager.IsGameZone(place);
        groundLook.ProceedOnFixedUpdate();
        if (!IsOutside && !IsBuried)
        {
            teleportStartTime = double.PositiveInfinity;
            return;
        }
        if (double.IsInfinity(teleportStartTime))
        {
            if (!IsBuried && !sectorManager.IsTeleportZone(place)) return;
            teleportStartTime = world.Clock.Now;
            blackoutPanelView.MakeScreenDark(TeleportDelay, "", BlackoutSpeed);
        }
        if (!sectorManager.OutOfWorldLimit(place) && world.Clock.Now - teleportStartTime <= TeleportDelay) return;
        var (safePlace, rotation) = (respawnContext.UsualRespawnPoint.Position, Quaternion.Identity);
        if (!IsBuried) sectorManager.ClampPosByWorldLimit(place, safePlace, out safePlace, out rotation);
        playerManager.TeleportPlayer(safePlace, rotation, true, 0);
        teleportStartTime = double.PositiveInfinity;
        looksBelow = 0;
    }

    /// <summary>Counts the looks in a row that find ground above him and none below.</summary>
    private void LookForGround()
    {
        const float sky = 600, abyss = -300;
        var (middle, ground) = (playerManager.GetPlayerPosition() + Vector3.UnitY, MissionLayers.FixedGround(world.Layers));
        bool isBelow = !world.Physics.IsBlocked(middle, middle.WithY(abyss), ground) && world.Physics.IsBlocked(middle.WithY(sky), middle, ground);
        looksBelow = isBelow ? looksBelow + 1 : 0;
    }
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>
/// Finds the chest at which the hero stands, for which his blows are meant. His shots break its lock, too: from there the muzzle is above it, and he would
/// have to look at his feet.
/// </summary>
internal sealed class ChestsAtHand(PDOManager props) : ISubBean, IPostInject
{
    /// <summary>Metres to the middle of a chest that he touches, and degrees to either side in which it lies before him.</summary>
    private const float Touch = 1.4f, Before = 60;

    /// <summary>The same for blows, for which he steps up and turns.</summary>
    private const float Reach = 2.2f, Beside = 100;

    /// <summary>The same for one to which he is going, so that he reads how it opens before he is there.</summary>
    private const float Approach = 12, Ahead = 40;

    /// <summary>Metres within which the map shows a closed chest.</summary>
    private const float OnMap = 150;

    /// <summary>Metres within which an attacker matters more than a chest.</summary>
    private const float FightDistance = 5;

    /// <summary>Damage of such a shot. Two open a chest.</summary>
    private const float Damage = 18;

    private readonly List<LootablePseudoDynamicObject> chests = [];

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IAttackers[] attackers = null!;

    public void PostInject() => playerWeaponManager.AddListener<PlayerAttackEvent>(_ => Strike(), EventContextType.Scene);

    public void Add(PseudoDynamicObject prop)
    {
        if (prop is LootablePseudoDynamicObject chest) chests.Add(chest);
    }

    /// <summary>Whether a place is at a chest, be it open or closed.</summary>
    public bool IsAt(Vector3 place) => chests.Exists(chest => chest.IsShown && Vector3.Distance(chest.Centre, place) <= Touch);

    /// <summary>The chest that he is about to open, or has just opened, unless somebody near attacks him.</summary>
    public PseudoDynamicObject? Find() => Find(Reach, Beside);

    /// <summary>Whether he goes to a closed chest, or stands at it.</summary>
    public bool IsNear() => Find(Approach, Ahead) is { IsLootable: true };

    /// <summary>The nearest one that is closed, for play scripts.</summary>
    public Vector3? FindNearest() => chests.Where(chest => chest.IsFull)
        .MinBy(chest => Vector3.DistanceSquared(chest.GetInstancePosition(), playerManager.GetPlayerPosition()))?.GetInstancePosition();

    /// <summary>Shows the closed ones around him on the map. Marks fade unless they are set again.</summary>
    public void ShowOnMap()
    {
        var hero = playerManager.GetPlayerPosition();
        foreach (var chest in chests)
            if (chest.IsFull && Vector3.Distance(chest.GetInstancePosition(), hero) < OnMap)
                mapManager.SetMapIcon(chest.ID, MapIconType.Chest, chest.GetInstancePosition(), Quaternion.Identity);
    }

    private LootablePseudoDynamicObject? Find(float reach, float degrees)
    {
        if (playerManager.IsPlayerCarDrive()) return null;
        var (hero, ahead) = (playerManager.GetPlayerPosition(), cameraManager.GetShootRay().Direction.Flat());
        foreach (var chest in chests)
            if (chest.InvitesBlows && Vector3.Distance(chest.Centre, hero) <= reach && Vectors.Angle((chest.Centre - hero).Flat(), ahead) <= degrees)
                return IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), hero, FightDistance) ? null : chest;
        return null;
    }

    private void Strike()
    {
        if (Find(Touch, Before) is not { } chest) return;
        props.Hit(new()
        {
            OwnerId = chest.ID, OtherId = playerManager.GetPlayerID(), Damage = Damage, DamageType = DamageType.Blunt, HitPos = chest.Centre,
            HitDir = (chest.Centre - playerManager.GetPlayerPosition()).Flat().Unit(),
        });
    }
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>
/// Lets the shots of somebody who stands at a chest break its lock, as his fists would. From there the muzzle is above it, and he would have to look at
/// his feet.
/// </summary>
internal sealed class ChestsAtHand(PDOManager props) : ISubBean, IPostInject
{
    /// <summary>Metres to the middle of a chest that he touches, and degrees to either side in which it lies before him.</summary>
    private const float Touch = 1.4f, Before = 60;

    /// <summary>Damage of such a shot. Two open a chest.</summary>
    private const float Damage = 15;

    private readonly List<LootablePseudoDynamicObject> chests = [];

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    public void PostInject() => playerWeaponManager.AddListener<PlayerAttackEvent>(_ => Strike(), EventContextType.Scene);

    public void Add(PseudoDynamicObject prop)
    {
        if (prop is LootablePseudoDynamicObject chest) chests.Add(chest);
    }

    /// <summary>Whether a place is at a chest, be it open or closed.</summary>
    public bool IsAt(Vector3 place) => chests.Exists(chest => chest.IsShown && Vector3.Distance(chest.Centre, place) <= Touch);

    private void Strike()
    {
        if (playerManager.IsPlayerCarDrive()) return;
        var (hero, ahead) = (playerManager.GetPlayerPosition(), cameraManager.GetShootRay().Direction.Flat());
        foreach (var chest in chests)
        {
            if (!chest.IsShown || !chest.IsLootable || Vector3.Distance(chest.Centre, hero) > Touch) continue;
            var way = (chest.Centre - hero).Flat();
            if (Vectors.Angle(way, ahead) > Before) continue;
            props.Hit(new()
            {
                OwnerId = chest.ID, OtherId = playerManager.GetPlayerID(), Damage = Damage, DamageType = DamageType.Blunt, HitPos = chest.Centre, HitDir = way.Unit(),
            });
            return;
        }
    }
}

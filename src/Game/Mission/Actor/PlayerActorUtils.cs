using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Actor;

/// <summary>Helpers shared by several control modes.</summary>
public static class PlayerActorUtils
{
    /// <summary>Height in metres of explosions above the ground, which would else shield everybody.</summary>
    private const float BlastHeight = 0.4f;

    public static bool TeleportPlayer([NotNullWhen(true)] IPlayerPresenter? playerPresenter, Vector3 pos, Quaternion rot)
    {
        if (playerPresenter == null) return false;
        playerPresenter.GetTransform().Place(pos, rot);
        return true;
    }

    /// <summary>Teleports the hero's vehicle, which keeps its speed in the new direction.</summary>
    public static void TeleportPlayerVehicle(Body vehicle, Vector3 pos, Quaternion rot)
    {
        float speed = vehicle.Velocity.Length();
        vehicle.Transform.Place(pos, rot);
        vehicle.Velocity = vehicle.Transform.Forward * speed;
    }

    /// <summary>Creates the explosion of an impact on the ground. It does not affect him.</summary>
    /// <param name="place">On the ground.</param>
    public static void StrikeGround(IExplosionManager explosionManager, IPlayerManager playerManager, ExplosionType type, Vector3 place, HitCondition condition)
        => explosionManager.InitExplosion(playerManager.GetPlayerID(), type, place + Vector3.UnitY * BlastHeight, condition,
            playerManager.GetCurrentPlayerPresenter().GetAllColliders());

    /// <summary>Damages him through falls, knocks and water.</summary>
    /// <param name="otherID">What he met, if that is more than the world.</param>
    public static void Hurt(IPlayerManager playerManager, float damage, DamageType damageType, Vector3 place, Vector3 direction,
        int otherID = RuntimeIDUtils.UndefinedID) => playerManager.Hit(new()
    {
        OwnerId = playerManager.GetPlayerID(),
        OtherId = otherID,
        Damage = damage,
        DamageType = damageType,
        HitPos = place,
        HitDir = direction,
    });

    /// <summary>Whether the hero wears a parachute that he still has.</summary>
    public static bool CanUseParachute(IStorageManager storageManager, ISlotsManager slotsManager)
        => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is ParachuteSupportInfo parachute && parachute.GetName() != ""
            && storageManager.GetItemCount(parachute.GetName()) > 0;

    /// <summary>Whether what the hero wears on his back flies.</summary>
    public static bool WearsJetpack(ISlotsManager slotsManager) => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is JetpackSupportInfo;

    public static bool IsSelfieStick(IPlayerWeapon? weapon) => weapon?.WeaponAbility == "SelfieStick";

    /// <summary>The selfie stick that the hero owns, whether or not he carries it.</summary>
    public static WeaponInfo? FindSelfieStick(IDatabaseManager databaseManager, IStorageManager storageManager)
        => databaseManager.GetAllInfoByType<WeaponInfo>().FirstOrDefault(weapon => IsSelfieStick(weapon) && storageManager.IsItemBought(weapon.GetName()));

    /// <summary>Answers a hero who falls and pulls at a parachute that he does not have.</summary>
    public static void TellOfNoParachute(INotification notification)
        => notification.CreateNotification(SituationType.NoParachute, "NoParachuteKey", [], 3);
}

using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor;

/// <summary>What several control modes do alike.</summary>
public static class PlayerActorUtils
{
    public static bool TeleportPlayer([NotNullWhen(true)] IPlayerPresenter? playerPresenter, Vector3 pos, Quaternion rot)
    {
        if (playerPresenter == null) return false;
        playerPresenter.GetTransform().Place(pos, rot);
        return true;
    }

    /// <summary>Whether the hero wears a parachute that he still has.</summary>
    public static bool CanUseParachute(IStorageManager storageManager, ISlotsManager slotsManager)
        => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is ParachuteSupportInfo parachute && parachute.GetName() != ""
            && storageManager.GetItemCount(parachute.GetName()) > 0;
}

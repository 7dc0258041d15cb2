using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Lends the hero a weapon until the quest is over.</summary>
internal abstract class QuestWeaponTask(QuestData data) : InstantTask(data)
{
    private readonly ShotSlot slot = data.Choice("slot", ShotSlot.Shoot);
    private readonly bool lockSwitch = data.Flag("lockSwitch", true), infinityAmmo = data.Flag("infinityAmmo", true), autoEquip = data.Flag("autoEquip", true);

    public override bool SetsScene => true;

    protected void Lend(Key<WeaponInfo> weapon) => Helpers.PlayerHelper.EquipQuestWeapon(weapon, slot, infinityAmmo, lockSwitch, autoEquip);
}

internal sealed class AddQuestWeaponTask(QuestData data) : QuestWeaponTask(data)
{
    private readonly Key<WeaponInfo> questWeaponName = data.Key<WeaponInfo>("questWeaponName");

    protected override void Do() => Lend(questWeaponName);
}

/// <summary>Lends the gun that a caller has offered.</summary>
internal sealed class GetQuestWeaponTask(QuestData data) : QuestWeaponTask(data)
{
    [Inject] private IQuestDataAdapter questDataAdapter = null!;

    protected override void Do()
    {
        if (questDataAdapter.GetQuestInfo().WeaponName is { Length: > 0 } weapon) Lend(new(weapon));
    }
}

/// <summary>Takes a lent weapon back.</summary>
internal sealed class RemoveQuestWeaponTask(QuestData data) : InstantTask(data)
{
    private readonly ShotSlot slot = data.Choice("slot", ShotSlot.Shoot);

    public override bool SetsScene => true;

    protected override void Do() => Helpers.PlayerHelper.UnequipQuestWeapon(slot);
}

/// <summary>Puts one of the hero's own weapons into his hand, of the kind that the quest's "weaponRequirement" names.</summary>
internal sealed class EquipConcreteTypeWeaponTask(QuestData data) : InstantTask(data)
{
    private readonly ShotSlot shotSlot = data.Choice("shotSlot", ShotSlot.Shoot);
    private readonly bool infinityAmmo = HasInfinityAmmo(data), lockSwitch = data.Flag("lockSwitch");

    /// <summary>Whether one of the quest's tasks gives that weapon rounds without end.</summary>
    public static bool BringsRounds(QuestRecord quest)
        => quest.TasksTemplate.List("tasks", task => task.Value.Text("task", "") == nameof(EquipConcreteTypeWeaponTask) && HasInfinityAmmo(task)).Contains(true);

    private static bool HasInfinityAmmo(QuestData data) => data.Flag("infinityAmmo");

    protected override void Do() => Helpers.PlayerHelper.EquipConcreteTypeWeapon(shotSlot, infinityAmmo, lockSwitch);
}

/// <summary>Waits until the hero reloads.</summary>
internal sealed class ReloadTask(QuestData data) : AbstractTask(data)
{
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private bool isReloading;

    public override void UpdateProcess()
    {
        if (isReloading) FinishTask();
    }

    protected override void SetUpTask()
    {
        isReloading = false;
        playerWeaponManager.AddListener<StartReloadEvent>(OnReload, EventContextType.Scene);
    }

    protected override void ClearTask() => playerWeaponManager.RemoveListener<StartReloadEvent>(OnReload, EventContextType.Scene);

    private void OnReload(PlayerWeaponEventParameters weapon) => isReloading = true;
}

/// <summary>Blocks the key of a fire channel until the quest is over.</summary>
internal sealed class ToggleSlotTask(QuestData data) : InstantTask(data)
{
    private readonly ShotSlot shotSlot = data.Choice("shotSlot", ShotSlot.Shoot);
    private readonly bool locked = data.Flag("locked", true);

    protected override void Do() => Helpers.PlayerHelper.ToggleShootSlot(shotSlot, locked);
}

internal sealed class SetPlayerFreezeHPTask(QuestData data) : InstantTask(data)
{
    private readonly bool isFreeze = data.Flag("isFreeze", true);

    /// <summary>Share of his health that he keeps whatever happens.</summary>
    private readonly float floor = data.Number("floor", 1);

    public override bool SetsScene => true;

    protected override void Do() => Helpers.PlayerHelper.ChangeFreezeHpPoints(isFreeze, floor);
}

/// <summary>Gives the hero back what he has lost of his health.</summary>
internal sealed class HealPlayerTask(QuestData data) : InstantTask(data)
{
    [Inject] private IPlayerManager playerManager = null!;

    protected override void Do() => playerManager.HealPlayer(playerManager.GetPlayerMaxHP());
}

internal sealed class SetPlayerFreezeStaminaTask(QuestData data) : InstantTask(data)
{
    private readonly bool isFreeze = data.Flag("isFreeze", true);

    protected override void Do() => Helpers.PlayerHelper.ChangeFreezeStaminaPoints(isFreeze);
}

/// <summary>Prevents the hero from getting into vehicles.</summary>
internal sealed class BlockInteractButtonTask(QuestData data) : InstantTask(data)
{
    private readonly bool blockInteractButton = data.Flag("blockInteractButton", true);

    public override bool SetsScene => true;

    protected override void Do() => Helpers.PlayerHelper.IsInteractButtonAllowed = !blockInteractButton;
}

internal sealed class AddBuffTask(QuestData data) : InstantTask(data)
{
    [Inject] private IBuffManager buffManager = null!;

    private readonly Key<BuffInfo> buffName = data.Key<BuffInfo>("buffName");
    private readonly float duration = data.Number("duration");

    protected override void Do() => buffManager.AddBuff(buffName.Name, duration, BuffDurationType.ByUserPayStatus);
}

/// <summary>Gives things for good, also weapons, abilities and forms.</summary>
internal sealed class GiveItemsToPlayerTask(QuestData data) : InstantTask(data)
{
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private readonly Reward[] itemContainers = data.Rewards("itemContainers");
    private readonly bool isToEquip = data.Flag("isToEquip"), isRefill = data.Flag("isRefill");

    /// <summary>Whether he got the same in an earlier try, and now only gets what he has fewer of: to lose never pays.</summary>
    public bool OnlyRefills { get; set; }

    protected override void Do()
    {
        foreach (var item in itemContainers)
        {
            int count = isRefill || OnlyRefills ? item.Count - storageManager.GetItemCount(item.RewardName.Name) : item.Count;
            // What he has one of and owns already, he keeps.
            if (count > 0 && (!isToEquip || !storageManager.IsItemBought(item.RewardName.Name)))
                storageManager.GiveReward(item with { Count = count });
            // An ability that his form brings along would push one of his own out of its slot.
            if (isToEquip && !slotsManager.IsItemEquipped(item.RewardName.Name))
                slotsManager.EquipItem(item.RewardName.Name);
        }
    }
}

/// <summary>Takes a price from the hero, or what he has left.</summary>
internal sealed class PayTask(QuestData data) : InstantTask(data)
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly int price = data.Whole("price");

    protected override void Do()
    {
        int owned = storageManager.GetItemCount(CurrencyInfo.Money), paid = Math.Min(owned, price);
        storageManager.SetItemCount(CurrencyInfo.Money, owned - paid, forceSave: false);
        commonGameUIController.CreateInGameMessage($"-{paid}", MessageType.NegativeMoney, "money");
    }
}

/// <summary>Resets the wanted level, and freezes it.</summary>
internal sealed class ChangeFreezeCriminalPoints(QuestData data) : InstantTask(data)
{
    private readonly bool isFreeze = data.Flag("isFreeze", true);

    public override bool SetsScene => true;

    protected override void Do() => Helpers.PoliceHelper.ChangeFreezeCriminalPoints(isFreeze);
}

internal sealed class ClearCriminalTask(QuestData data) : InstantTask(data)
{
    protected override void Do() => Helpers.PoliceHelper.ResetCriminal();
}

/// <summary>
/// Sends the guards of a faction away from a place until the quest is over, and keeps its men who pass there out of fights. With the Reserve's men,
/// their turrets rest.
/// </summary>
internal sealed class RelieveGuardsTask(QuestData data) : InstantTask(data)
{
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IStaticTurretManager staticTurretManager = null!;

    private readonly FractionType fraction = data.Choice("fraction", FractionType.Army);
    private readonly QuestPoint at = data.Point("at");
    private readonly float radius = data.Number("radius", 60);

    public override bool SetsScene => true;

    protected override void Do()
    {
        var centre = Locate(at).Position;
        pedestrianManager.RelieveGuards(fraction, centre, radius);
        if (fraction == FractionType.Army) staticTurretManager.RelieveTurrets(centre, radius);
    }
}

/// <summary>Makes a faction think better of the hero for good, as long as it is not his friend yet.</summary>
internal sealed class ImproveRelationTask(QuestData data) : InstantTask(data)
{
    [Inject] private IFractionManager fractionManager = null!;

    private readonly FractionType fraction = data.Choice("fraction", FractionType.Transformer);

    protected override void Do()
    {
        if (fractionManager.GetRelation(FractionType.Player, fraction) != Relation.Friendly) fractionManager.ChangePlayerRelation(fraction, 1);
    }
}

/// <summary>A crime of the hero, for which the police comes.</summary>
internal sealed class CreateCriminalTask(QuestData data) : InstantTask(data)
{
    private readonly Criminal type = data.Choice("type", Criminal.KillNPC);

    protected override void Do() => Helpers.PoliceHelper.CreateCriminal(type);
}

/// <summary>Starts a camera effect, such as a shake.</summary>
internal sealed class StartCameraEffectTask(QuestData data) : InstantTask(data)
{
    private readonly CameraEffectType effect = data.Choice("effect", CameraEffectType.Drunk);
    private readonly float effectPower = data.Number("effectPower", 1);

    protected override void Do() => Helpers.PlayerHelper.StartCameraEffect(effect, effectPower);
}

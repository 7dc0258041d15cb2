using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Equipment.Usables;

/// <summary>A kind of consumable: when it can be used, its effect, and when it is used automatically.</summary>
internal abstract class BaseUsableItem(InventoryManager inventory, string itemType) : ISubBean
{
    [Inject] protected IPlayerManager PlayerManager = null!;
    [Inject] protected IStorageManager StorageManager = null!;

    public string ItemType => itemType;

    public int ItemCount => StorageManager.GetItemCount(itemType);

    public bool CanAutoUse => inventory.CanAutoUse;

    public abstract bool CanUse { get; }

    protected InventoryManager Inventory => inventory;

    protected Clock Clock => inventory.Clock;

    protected bool IsPlayerAlive => PlayerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive;

    /// <summary>False, and nothing happens, where it can't be used now.</summary>
    public abstract bool UseItem();

    /// <summary>Called once a frame.</summary>
    public abstract void ProcessUpdate();

    protected void DecreaseItemCount() => StorageManager.ChangeItemCount(itemType, -1, false);
}

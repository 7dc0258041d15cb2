using Halyard.Engine.Logging;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Equipment;

/// <summary>
/// Equipment of one kind, on behalf of the <see cref="SlotsManager"/>: saves it, raises events for its changes and follows the hero's form.
/// </summary>
internal abstract class EquipmentHandler(SlotsManager slots, EquipmentType equipmentType) : ISubBean, IPostInject
{
    [Inject] protected IPreferenceManager PreferenceManager = null!;
    [Inject] protected IDatabaseManager DatabaseManager = null!;
    [Inject] private IRemoteServicesManager remoteServicesManager = null!;

    protected ArchetypeInfo EquippedArchetype { get; private set; } = slots.GetEquippedArchetype();

    protected Log Log => slots.World.Log;

    /// <summary>Loads the saved equipment without raising events.</summary>
    public abstract void PostInject();

    public abstract void Equip(IInfo info);

    public abstract void SetAsDefault(IInfo info);

    public abstract void UnEquip(IInfo info);

    public abstract bool IsEquipped(string itemId);

    public virtual void EquipArchetype(ArchetypeInfo info) => EquippedArchetype = info;

    /// <summary>Whether one of the record's slots is taken.</summary>
    public virtual bool HaveSlotsConflictWith(IInfo info) => false;

    protected SavedItems<T> Load<T>(string key) where T : class, IInfo => new(key, PreferenceManager, DatabaseManager, Log);

    protected void Raise(IInfo item, bool equip) => slots.Raise(equipmentType, item, equip);

    protected void SendWrongEquipItemLog(string methodName, IInfo info)
        => remoteServicesManager.CrashLog($"ERROR : equip {info.GetName()} in {methodName}");

    protected static InvalidOperationException DefaultConflict(IInfo wanted, string present)
        => new($"SlotsManager: default equipment conflict {wanted.GetName()} {present}");
}

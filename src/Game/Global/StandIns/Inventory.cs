/*
 * Holds item counts in one dictionary by item id and tells listeners about each change. Money,
 * gems, level and skill points are ordinary entries under fixed ids, so setting a property and
 * calling SetItemCount with its id do the same and raise the same event. Nothing is written to
 * disk.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.StandIns;

public abstract class StorageEvent : BaseEvent;

public abstract class StorageChangeCountEvent : StorageEvent;

public readonly record struct StorageEventParametrs(string ItemId, int OldValue, int NewValue);

public interface IStorageManager : IBean, IEventController<StorageEvent, StorageEventParametrs>
{
    int Money { get; set; }
    int Gems { get; set; }
    int Lvl { get; set; }
    int SkillPoints { get; set; }

    int GetItemCount(string itemId);

    void SetItemCount(string itemId, int count, bool forceSave);
}

public interface ISlotsManager : IBean
{
    void EquipItem(string itemId);
}

/// <summary>Counts things until the program ends. Nothing is worn.</summary>
public sealed class LoosePockets : Component, IStorageManager, ISlotsManager
{
    private readonly EventController<StorageEvent, StorageEventParametrs> eventController = new();
    /// <summary>
    /// The level starts at 1; an id that is not in here counts as 0.
    /// </summary>
    private readonly Dictionary<string, int> counts = new() { ["Currency/Level"] = 1 };

    public int Money { get => GetItemCount("Currency/Money"); set => SetItemCount("Currency/Money", value, false); }

    public int Gems { get => GetItemCount("Currency/Gems"); set => SetItemCount("Currency/Gems", value, false); }

    public int Lvl { get => GetItemCount("Currency/Level"); set => SetItemCount("Currency/Level", value, false); }

    public int SkillPoints { get => GetItemCount("Currency/SkillPoints"); set => SetItemCount("Currency/SkillPoints", value, false); }

    EventController<StorageEvent, StorageEventParametrs> IEventController<StorageEvent, StorageEventParametrs>.Events => eventController;

    public int GetItemCount(string itemId) => counts.GetValueOrDefault(itemId);

    /// <summary>
    /// The forceSave flag is not used, as the counts live only in memory.
    /// </summary>
    public void SetItemCount(string itemId, int count, bool forceSave)
    {
        int old = GetItemCount(itemId);
        // A count never falls below zero: with 3 in stock, setting -2 stores 0 and the event
        // reports 3 and 0.
        counts[itemId] = Math.Max(0, count);
        // Raised after storing, so a listener that asks for the count gets the new one. It also
        // comes when the count stays the same.
        eventController.RaiseEvent<StorageChangeCountEvent>(new(itemId, old, GetItemCount(itemId)));
    }

    public void EquipItem(string itemId) { }
}

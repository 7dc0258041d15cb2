/*
 * Sets up storage, statistics, rent and game time over the real content for tests of what the
 * player owns. The slots and the two listeners are proxies, registered as mocks before the scene
 * begins, so that they are there when the services are added. Tests act through the exposed
 * managers and then read the proxies: Slots shows what was put on, Told what the tasks and
 * achievements were told. Disposing it ends the world beneath.
 */
using System.Reflection;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyTasks;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Tests.Global;

/// <summary>Inventory and statistics over the real content, and somebody who writes down whom they tell.</summary>
internal sealed class Belongings : IDisposable
{
    private readonly TestWorld test = new();
    private DatabaseManager content = null!;

    public Belongings(params DefaultEquip[] first)
    {
        var slots = DispatchProxy.Create<ISlotsManager, Wardrobe>();
        // The generated proxy implements the interface and derives from Wardrobe, so the same
        // object serves the services as slots and the test as a record.
        Slots = (Wardrobe)(object)slots;
        test.World.Companion<Mocks>().Add(slots);
        Told = (Listen<IDailyTaskManager>(), Listen<IAchievementManager>());
        // The callback fills the manager properties, which are null until it has run.
        test.Begin(scene =>
        {
            var holder = scene.AddObject("Services");
            content = holder.Add(new DatabaseManager());
            holder.Add(new ForgetfulPreferences());
            Storage = holder.Add(new StorageManager { DefaultEquips = first });
            Statistics = holder.Add(new GameStatisticsManager());
            holder.Add(new GameConditionManager());
            Time = holder.Add(new TimeScaleManager());
            Rent = holder.Add(new RentManager());
        }, new() { IsTestContext = true });
    }

    public StorageManager Storage { get; private set; } = null!;
    public GameStatisticsManager Statistics { get; private set; } = null!;
    public TimeScaleManager Time { get; private set; } = null!;
    public RentManager Rent { get; private set; } = null!;
    public Wardrobe Slots { get; }
    /// <summary>
    /// These are the listeners' own lists, so they keep growing as the statistics speak.
    /// </summary>
    public (List<string> Tasks, List<string> Achievements) Told { get; }

    public ArchetypeInfo Form(string name) => content.GetInfo<ArchetypeInfo>(name);

    public void Wait(double seconds) => test.World.Run(seconds);

    public void Dispose() => test.Dispose();

    /// <summary>
    /// Makes a proxy for the interface, registers it as a mock and returns the list it writes to.
    /// </summary>
    private List<string> Listen<T>() where T : class, IBean
    {
        var listener = DispatchProxy.Create<T, Listener>();
        test.World.Companion<Mocks>().Add(listener);
        return ((Listener)(object)listener).Lines;
    }

    /// <summary>Slots that take everything.</summary>
    public class Wardrobe : DispatchProxy
    {
        public List<string> Worn { get; } = [];
        /// <summary>
        /// The test sets what GetEquippedArchetype will return; until then it is null.
        /// </summary>
        public ArchetypeInfo? Form { get; set; }

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            // Items are kept as text. One set as default is stored as "X by default", so it does
            // not count as equipped under "X", and unequipping "X" leaves it in place.
            if (method!.Name == nameof(ISlotsManager.UnequipItem)) Worn.Remove($"{arguments![0]}");
            if (method.Name == nameof(ISlotsManager.EquipItem)) Worn.Add($"{arguments![0]}");
            if (method.Name == nameof(ISlotsManager.SetItemAsDefault)) Worn.Add($"{arguments![0]} by default");
            if (method.Name == nameof(ISlotsManager.GetEquippedArchetype)) return Form;
            return method.Name == nameof(ISlotsManager.IsItemEquipped) ? Worn.Contains($"{arguments![0]}") : null;
        }
    }

    /// <summary>Writes down what the statistics tell the tasks and the achievements.</summary>
    public class Listener : DispatchProxy
    {
        public List<string> Lines { get; } = [];

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            // Only the arguments are written, joined by spaces; the name of the method called does
            // not appear in the line.
            Lines.Add(string.Join(' ', arguments!));
            return null;
        }
    }
}

/*
 * Tests that code prepared by Precompiler needs no compiling at its first call. Each test prepares
 * something, warms up what is not under test, and compares the runtime's count of compiled methods
 * before and after the calls. A method that was compiled earlier for another reason would make a
 * test pass without proof, so the tests use private types or kinds that they have not touched
 * before.
 */
using System.Reflection;
using System.Runtime;
using Halyard.City.Blocks;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Map;

namespace Halyard.Desktop.Tests;

public sealed class PrecompilerTests
{
    /// <summary>
    /// Lets Greet be called through an interface, which takes another way to the method than the
    /// direct call of Wave.
    /// </summary>
    private interface IGreeting
    {
        int Greet();
    }

    [Fact]
    public void What_was_prepared_is_not_compiled_when_it_is_first_called()
    {
        // The runtime treats the methods of a type that is in use differently.
        var greeting = new Greeting();
        var list = new Shelf<Guid>();
        // An interface call, a direct call and a generic method for a value type, for which the
        // runtime makes separate code.
        MethodBase[] methods =
        [
            typeof(Greeting).GetMethod(nameof(Greeting.Greet))!, typeof(Greeting).GetMethod(nameof(Greeting.Wave))!,
            typeof(Shelf<Guid>).GetMethod(nameof(Shelf<Guid>.Count))!,
        ];

        foreach (var method in methods) Precompiler.Prepare(method);

        // Counts for this thread alone, so that tests and runtime threads beside it do not disturb
        // the comparison.
        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        int sum = ((IGreeting)greeting).Greet() + greeting.Wave() + list.Count();
        long after = JitInfo.GetCompiledMethodCount(currentThread: true);
        // 1 + 2 + 3 shows that the three methods have run.
        Assert.Equal(6, sum);
        Assert.Equal(before, after);
    }

    [Fact]
    public void What_a_prepared_method_of_a_collection_calls_within_is_not_compiled_later()
    {
        // As 7 and 40 have no common divisor, the ranks are 0 to 39 in mixed order: 0, 7, 14, 21,
        // 28, 35, 2 and so on.
        var cards = new List<Card>(Enumerable.Range(0, 40).Select(i => new Card(i * 7 % 40)));
        Comparison<Card> byRank = (one, other) => one.Rank.CompareTo(other.Rank);
        // Compiles the comparison itself beforehand, since only what Sort calls within is under
        // test.
        _ = byRank(cards[0], cards[1]);
        Precompiler.PrepareWithCalls(typeof(List<Card>).GetMethod(nameof(List<>.Sort), [typeof(Comparison<Card>)])!);

        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        cards.Sort(byRank);
        long after = JitInfo.GetCompiledMethodCount(currentThread: true);
        Assert.Equal(Enumerable.Range(0, 40), cards.Select(card => card.Rank));
        Assert.Equal(before, after);
    }

    [Fact]
    public void The_first_fact_of_a_kind_costs_no_compiling()
    {
        Precompiler.PrepareFacts();
        IGlobalFactManager facts = new GlobalFactManager();
        // What all kinds share.
        facts.SendEvent(default(PedestrianSpawned));

        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        facts.SendEvent(default(TrafficManagerContainer));
        long after = JitInfo.GetCompiledMethodCount(currentThread: true);
        Assert.Equal(before, after);
    }

    [Fact]
    public void The_first_comparison_of_keys_costs_no_compiling()
    {
        Precompiler.PrepareKeys();
        // What all enumerations share.
        _ = EqualityComparer<DayOfWeek>.Default.Equals(DayOfWeek.Monday, DayOfWeek.Friday);
        Thing bench = new("bench", default, 0), bin = new("bin", default, 0);
        // The group of marks that the map names.
        IconSortButtonType? quests = IconSortButtonType.MainQuest, places = IconSortButtonType.AllMap;

        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        var comparer = EqualityComparer<WeaponSlot>.Default;
        // 1 and 2 are unequal, so the right side of the || runs too, and both methods of the
        // comparer are measured.
        bool areEqual = comparer.Equals((WeaponSlot)1, (WeaponSlot)2) || comparer.GetHashCode((WeaponSlot)1) == comparer.GetHashCode((WeaponSlot)2);
        // Unlike ||, the |= evaluates its right side in any case.
        areEqual |= EqualityComparer<Thing>.Default.Equals(bench, bin);
        areEqual |= EqualityComparer<IconSortButtonType?>.Default.Equals(quests, places);
        long after = JitInfo.GetCompiledMethodCount(currentThread: true);
        Assert.False(areEqual);
        Assert.Equal(before, after);
    }

    private readonly record struct Card(int Rank);

    private sealed class Greeting : IGreeting
    {
        public int Greet() => Environment.ProcessorCount > 0 ? 1 : 0;

        public int Wave() => Environment.ProcessorCount > 0 ? 2 : 0;
    }

    private sealed class Shelf<T>
    {
        /// <summary>
        /// Guid is a value type, so the test gets 3.
        /// </summary>
        public int Count() => typeof(T).IsValueType ? 3 : 0;
    }
}

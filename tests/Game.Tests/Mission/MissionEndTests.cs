using System.Reflection;
using System.Runtime.CompilerServices;
using Halyard.Engine.Input;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.GameMode;

namespace Halyard.Game.Tests.Mission;

public sealed class MissionEndTests
{
    /// <summary>Every object knows its scene, so one that is kept by mistake shows here, and keeps a hundred megabytes of city with it.</summary>
    [Fact, NeedsCity]
    public void Nothing_of_a_mission_is_reachable_after_it_has_ended()
    {
        using var test = TestWorld.Launch("GlobalGame");
        var world = test.World;
        world.Run(3);
        world.Input.Set(Button.W, true);
        world.Run(2);
        world.Input.Set(Button.W, false);
        Scene[] ended = [.. world.Scenes.All];
        Assert.Contains(ended, scene => scene.Name == "MainLocation");

        using (world.Enter()) world.Scenes.FindComponent<IGameModeManager>()!.RunGameMode(GameModeType.None);
        world.Run(3);

        Assert.DoesNotContain(ended, scene => scene.IsLoaded);
        string[] paths = [.. PathsFrom(world, found => found is Scene scene && ended.Contains(scene))];
        Assert.True(paths.Length == 0, "The mission is still reachable:\n" + string.Join('\n', paths.Take(8)));
    }

    /// <summary>Walks the heap breadth first, and names the fields that lead to each object that is sought.</summary>
    private static IEnumerable<string> PathsFrom(object root, Predicate<object> isSought)
    {
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance) { root };
        var queue = new Queue<(object Value, Step? Way)>([(root, null)]);
        while (queue.TryDequeue(out var next))
        {
            foreach (var (name, value) in ReferencesOf(next.Value))
            {
                if (value is null or string or MemberInfo or Pointer or Thread || value.GetType().IsPrimitive) continue;
                if (isSought(value)) yield return new Step(name, next.Way).ToString();
                else if (value.GetType().IsValueType || seen.Add(value)) queue.Enqueue((value, new(name, next.Way)));
            }
        }
    }

    private static IEnumerable<(string Name, object? Value)> ReferencesOf(object holder)
    {
        if (holder is Array array)
        {
            var element = holder.GetType().GetElementType()!;
            if (element.IsPointer || !HoldsReferences(element)) yield break;
            foreach (object? item in array) yield return ("[]", item);
        }
        for (var type = holder.GetType(); type != null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!field.FieldType.IsPointer && !field.FieldType.IsFunctionPointer) yield return ($"{type.Name}.{field.Name}", field.GetValue(holder));
    }

    private static bool HoldsReferences(Type type)
        => (bool)typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!.MakeGenericMethod(type).Invoke(null, null)!;

    private sealed record Step(string Name, Step? Before)
    {
        public override string ToString() => Before == null ? Name : $"{Before} > {Name}";
    }
}

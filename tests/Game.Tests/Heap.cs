/*
 * Finds what a root object holds on to by reading fields and array elements through reflection.
 * ReachableFrom keeps a queue of holders and asks ReferencesOf for what each one refers to. Every
 * find carries a Step that points back to the one before it. The walk is lazy and reads the
 * objects while the caller enumerates.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halyard.Game.Tests;

/// <summary>Walks through all that an object keeps alive.</summary>
internal static class Heap
{
    /// <summary>
    /// Breadth first, and each object once, with the fields that lead to it. Goes no further behind what <paramref name="isSought"/> holds for.
    /// </summary>
    public static IEnumerable<(object Value, Step Way)> ReachableFrom(object root, Predicate<object> isSought)
    {
        // Compares by reference, since two different objects may call themselves equal.
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance) { root };
        var queue = new Queue<(object Value, Step? Way)>([(root, null)]);
        while (queue.TryDequeue(out var next))
        {
            foreach (var (name, value) in ReferencesOf(next.Value))
            {
                // These are the ends of the walk: they are neither returned nor entered.
                if (value is null or string or MemberInfo or Pointer or Thread || value.GetType().IsPrimitive) continue;
                var way = new Step(name, next.Way);
                // Asked before the check for seen objects, so a sought one is returned for every
                // reference that leads to it. A struct is only passed through, because its box is
                // a fresh copy without identity.
                if (isSought(value)) yield return (value, way);
                else if (value.GetType().IsValueType) queue.Enqueue((value, way));
                else if (seen.Add(value))
                {
                    yield return (value, way);
                    queue.Enqueue((value, way));
                }
            }
        }
    }

    private static IEnumerable<(string Name, object? Value)> ReferencesOf(object holder)
    {
        if (holder is Array array)
        {
            var element = holder.GetType().GetElementType()!;
            // Skips arrays such as byte[] as a whole instead of boxing each element.
            if (element.IsPointer || !HoldsReferences(element)) yield break;
            foreach (object? item in array) yield return ("[]", item);
        }
        // Reflection does not return the private fields of base types, so each type in the chain
        // is asked for its own.
        for (var type = holder.GetType(); type != null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!field.FieldType.IsPointer && !field.FieldType.IsFunctionPointer) yield return ($"{type.Name}.{field.Name}", field.GetValue(holder));
    }

    /// <summary>
    /// The question can only be put as a type argument, so the method is built for the type at run
    /// time.
    /// </summary>
    private static bool HoldsReferences(Type type)
        => (bool)typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!.MakeGenericMethod(type).Invoke(null, null)!;

    public sealed record Step(string Name, Step? Before)
    {
        /// <summary>
        /// Reads from the root onwards, such as "A.b &gt; B.c &gt; []".
        /// </summary>
        public override string ToString() => Before == null ? Name : $"{Before} > {Name}";
    }
}

using System.Reflection;

namespace Halyard.Game.Mission.Ability;

/// <summary>Resolves the controller classes that ability records name.</summary>
internal static class AbilityClasses
{
    // Classes never change while the program runs.
    private static readonly Dictionary<string, Type> Controllers = All<IAbility>().ToDictionary(type => type.Name);

    public static bool Has(string name) => Controllers.ContainsKey(name);

    public static Type Find(string name)
        => Controllers.GetValueOrDefault(name) ?? throw new InvalidOperationException($"There is no ability class \"{name}\".");

    /// <summary>All classes of a type that can be instantiated.</summary>
    public static IEnumerable<Type> All<T>() => Kinds<T>().Where(type => type is { IsClass: true, IsAbstract: false });

    /// <summary>A type with its bases and interfaces.</summary>
    public static IEnumerable<Type> Kinds<T>() => Assembly.GetExecutingAssembly().GetTypes().Where(type => type.IsAssignableTo(typeof(T)));
}

using System.Reflection;

namespace Halyard.Game.Mission.Ability;

/// <summary>Finds the classes that the records of abilities name.</summary>
internal static class AbilityClasses
{
    // Classes never change while the program runs.
    private static readonly Dictionary<string, Type> Controllers = All<IAbility>().ToDictionary(type => type.Name);

    public static bool Has(string name) => Controllers.ContainsKey(name);

    public static Type Find(string name) => Controllers.GetValueOrDefault(name) ?? throw new InvalidOperationException($"There is no ability class \"{name}\".");

    /// <summary>All that can be made of a type.</summary>
    public static IEnumerable<Type> All<T>() => Assembly.GetExecutingAssembly().GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T)));
}

using Xunit.v3;

namespace Halyard.Engine.Tests;

/// <summary>Marks tests that load or build the whole city. The gate runs few of them at once, and none when it is to be quick.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class NeedsCityAttribute : Attribute, ITraitAttribute
{
    private const string Trait = "Needs";

    public IReadOnlyCollection<KeyValuePair<string, string>> GetTraits() => [new(Trait, "City")];

    public static void AssertMarked()
        => Assert.True(TestContext.Current.Test?.Traits.ContainsKey(Trait) ?? true, "This test loads the whole city: give it the attribute NeedsCity.");
}

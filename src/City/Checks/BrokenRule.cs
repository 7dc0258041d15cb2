namespace Halyard.City.Checks;

/// <summary>A rule with the places where the city breaks it.</summary>
public sealed record BrokenRule(string Rule, IReadOnlyList<string> Faults)
{
    public override string ToString() => $"{Rule}: {Faults.Count}, such as {string.Join("; ", Faults.Take(5))}";
}

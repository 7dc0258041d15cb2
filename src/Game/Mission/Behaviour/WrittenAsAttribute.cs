namespace Halyard.Game.Mission.Behaviour;

/// <summary>The name of an action or decision in behaviour files, where it is not that of the class.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
internal sealed class WrittenAsAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests.Bindora;

/// <summary>What the beans of a test have to tell, in the order in which it happened.</summary>
internal sealed class Diary
{
    public List<string> Lines { get; } = [];

    public void Write(Component who, string what) => Lines.Add($"{who.Object.Name} {what}");

    public string[] Take()
    {
        string[] lines = [.. Lines];
        Lines.Clear();
        return lines;
    }
}

internal interface IWitness : IBean;

/// <summary>A bean that writes down all that happens to it, and whether its fields were filled by then.</summary>
internal abstract class Witness(Diary diary) : Component, IWitness, IPostResolved
{
    [Inject] private readonly BindoraContext context = null!;

    public BindoraContext Context => context;

    public void PostResolved() => diary.Write(this, "resolved");

    protected override void OnCreate() => diary.Write(this, context == null ? "created without fields" : "created");
    protected override void OnEnable() => diary.Write(this, "enabled");
    protected override void OnStart() => diary.Write(this, "started");
}

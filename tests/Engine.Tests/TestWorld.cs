using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Engine.Tests;

/// <summary>A world with one empty scene, in which every logged error fails the test unless it was expected.</summary>
internal sealed class TestWorld : IDisposable
{
    private readonly List<string> errors = [];
    private readonly World.Visit visit;

    public TestWorld(Action<Scene>? build = null)
    {
        World.Log.Written += line =>
        {
            if (line.Severity == Severity.Error) errors.Add(line.ToString());
        };
        World.Scenes.Register(new("Test", build ?? (_ => { })));
        World.Scenes.Load("Test", LoadMode.Alone);
        World.Frame(0);
        visit = World.Enter();
    }

    public World World { get; } = new();

    public SceneObject AddObject(string name = "Thing") => World.Scenes.Active.AddObject(name);

    public void Step(int steps = 1) => World.Run(steps * Time.Clock.Step);

    /// <summary>Takes an error that the test provoked off the list.</summary>
    public string ExpectError(string part)
    {
        string found = Assert.Single(errors, error => error.Contains(part));
        errors.Remove(found);
        return found;
    }

    public void Dispose()
    {
        visit.Dispose();
        World.Dispose();
        Assert.Empty(errors);
    }
}

/*
 * Writes a set of clips and the test's state machine into a temporary folder and makes a World
 * with that folder as its content. A test passes the machine's text, gets bodies from AddAnimator,
 * drives them through World and reads faults from Errors. Dispose ends the world before it deletes
 * the folder.
 */
using Halyard.Engine.Animation;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Engine.Tests.Animation;

/// <summary>A world whose content is written by the test: clips without any skeleton, and one state machine.</summary>
internal sealed class AnimationFiles : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("halyard").FullName;

    public AnimationFiles(string machine)
    {
        // An event's "at" is a share of its clip: "hit" comes at half of Punch's 0.4 seconds,
        // after 0.2. A stride is speed times seconds, 1.5 metres for Walk and 3 for Run.
        // AnimatorTests counts on these numbers.
        Write("models/clips.json", """
            {
              "Stand": { "seconds": 2, "loop": true, "speed": [0, 0], "left": [0, 1], "right": [0, 1] },
              "Walk": { "seconds": 1, "loop": true, "speed": [0, 1.5], "left": [0, 0.6], "right": [0.5, 0.1] },
              "Run": { "seconds": 0.5, "loop": true, "speed": [0, 6], "left": [0, 0.3], "right": [0.5, 0.8] },
              "Punch": { "seconds": 0.4, "loop": false, "speed": [0, 0], "left": [0, 1], "right": [0, 1], "events": [{ "at": 0.5, "name": "hit" }] },
              "Kick": { "seconds": 0.8, "loop": false, "speed": [0, 0], "left": [0, 1], "right": [0, 1] },
              "Stagger": { "seconds": 0.9, "loop": false, "speed": [0, -0.4], "left": [0, 1], "right": [0, 1] }
            }
            """);
        Write("animation/test.json", machine);
        World = new(content: new ContentFolder(folder));
        World.Scenes.Register(new("Test", _ => { }));
        World.Scenes.Load("Test", LoadMode.Alone);
        // A frame of no length follows the load, so that bodies join the scene "Test" before any
        // time has passed.
        World.Frame(0);
    }

    public World World { get; }

    public string[] Errors => [.. World.Log.Recent().Where(line => line.Severity == Severity.Error).Select(line => line.Text)];

    public Animator AddAnimator(SceneObject? to = null)
    {
        // Without an object of its own the animator gets a new one. A faulty machine fails in the
        // next line, so a test that wants faults calls GetMachine itself.
        var animator = (to ?? World.Scenes.Active.AddObject("Somebody")).Add(new Animator { Machine = World.Animation.GetMachine("test") });
        Assert.Empty(Errors);
        return animator;
    }

    public void Dispose()
    {
        World.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Write(string name, string text)
    {
        string path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}

using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Content;
using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>The whole game in its yard, played by keys. Every logged error fails the test.</summary>
internal sealed class Yard : IDisposable
{
    private readonly TestWorld test;
    private readonly double framesPerSecond;

    /// <param name="neighbours">Beans that answer in place of those that the game has.</param>
    public Yard(double framesPerSecond = 60, string? saveFolder = null, params Component[] neighbours)
        : this(Start(neighbours, saveFolder), framesPerSecond)
    {
    }

    private Yard(TestWorld test, double framesPerSecond)
    {
        this.framesPerSecond = framesPerSecond;
        this.test = test;
        World = test.World;
        World.Commands.AreAllowed = true;
        Run(0.5);
        MeetHero();
    }

    public World World { get; }
    public IPlayerManager Player { get; private set; } = null!;
    public ICurrentActorProcessor Actors { get; private set; } = null!;

    public string Actor => Actors.GetCurrentActor().Mode;
    public Vector3 Place => Player.GetPlayerPosition();
    public float Speed => Actors.GetPlayerVelocity().Flat().Length();
    public Animator Body => Player.GetCurrentPlayerPresenter().GetAnimator();
    public Eye Eye => World.Picture.Eyes[0];

    /// <summary>What the game tells him at once, such as why something can't be done.</summary>
    public MessageStream UrgentMessages
        => Find<ICommonGameView>().GetViewObject()!.AllBelow<MessageStream>(withInactive: true).Single(stream => stream.IsUrgent);

    /// <summary>The same in the city.</summary>
    public static Yard City(double framesPerSecond, int seed = World.UsualSeed)
        => new(TestWorld.Launch("GlobalGame", isDrawn: false, seed: seed), framesPerSecond);

    /// <summary>The same in the Drydock.</summary>
    public static Yard Dock() => new(TestWorld.Launch("Arena"), 60);

    /// <summary>The same in the saloon.</summary>
    public static Yard Saloon() => new(TestWorld.Launch("Casino"), 50);

    /// <summary>The same with what was saved in a folder.</summary>
    public static Yard City(string saveFolder)
    {
        NeedsCityAttribute.AssertMarked();
        return new(TestWorld.Of(log => new Launcher { Services = ServiceLevel.Off, AsksConsent = false, IsDrawn = false }.Start("GlobalGame", log, saveFolder)), 60);
    }

    /// <summary>The same with other content, whose errors somebody else judges.</summary>
    public static Yard City(ContentFolder content, Action<LogLine> heard)
    {
        NeedsCityAttribute.AssertMarked();
        return new(TestWorld.Of(_ =>
        {
            var log = new Log();
            log.Written += heard;
            return new Launcher { Services = ServiceLevel.Off, Content = content, IsDrawn = false }.Start("GlobalGame", log);
        }), 20);
    }

    /// <summary>The same with the yard's quests.</summary>
    public static Yard WithQuests(string? saveFolder = null, ContentFolder? content = null)
        => new(TestWorld.Of(log => new Launcher { Services = ServiceLevel.Off, Content = content }.Start("QuestYard", log, saveFolder)), 60);

    /// <summary>The same on the shooting range.</summary>
    public static Yard Range(double framesPerSecond, string? saveFolder)
        => new(TestWorld.Of(log => new Launcher().Start("ShootingRange", log, saveFolder)), framesPerSecond);

    /// <summary>The same on the square with the small games.</summary>
    public static Yard WithPastimes(string? saveFolder = null)
        => new(TestWorld.Of(log => new Launcher { Services = ServiceLevel.Off }.Start("Pastimes", log, saveFolder)), 60);

    /// <summary>Each mission has a hero of its own, so this comes after every change of scene.</summary>
    public void MeetHero()
    {
        Player = Find<IPlayerManager>();
        Actors = Find<ICurrentActorProcessor>();
    }

    /// <summary>
    /// Whether the front of the picture cuts a hole into something solid. A picture from within a wall shows nothing of that wall, so there is no hole to see.
    /// </summary>
    public bool IsPictureCut()
    {
        const int steps = 4;
        var (place, half, obstacles) = (Eye.Transform, Eye.HalfView * Eye.Near, MissionLayers.CameraObstacles(World.Layers));
        var front = Probe.Box(place.Position + place.Forward * Eye.Near, new(2 * half, 0.002f), place.Rotation);
        if (!World.Physics.Touches(front, obstacles)) return false;
        for (int i = 0; i <= steps; i++)
            for (int j = 0; j <= steps; j++)
            {
                Vector3 part = new((2f * i / steps - 1) * half.X, (2f * j / steps - 1) * half.Y, Eye.Near);
                if (World.Physics.IsBlocked(place.Position, place.Position + Vector3.Transform(part, place.Rotation), obstacles)) return true;
            }
        return false;
    }

    public T Find<T>() where T : class, IBean
    {
        using var _ = World.Enter();
        return SceneContext.Instance.GetBean<T>();
    }

    /// <summary>Adds something solid to the yard.</summary>
    public SceneObject Build(Vector3 centre, Vector3 size)
    {
        using var _ = World.Enter();
        var thing = World.Scenes.Active.AddObject("Block");
        thing.Transform.Position = centre;
        thing.Add(new BoxCollider { Size = size });
        return thing;
    }

    /// <summary>Adds a house, turned by degrees, that is hollow as those of the city are.</summary>
    public void BuildHouse(Vector3 centre, Vector3 size, float yaw)
    {
        List<Vector3> corners = [];
        List<int> indices = [];
        foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
        {
            Vector3 up = Vector3.UnitY, right = Vector3.Cross(side, up);
            foreach (int corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) indices.Add(corners.Count + corner);
            foreach (var corner in (ReadOnlySpan<Vector3>)[side - right - up, side - right + up, side + right + up, side + right - up])
                corners.Add(centre + Vector3.Transform(corner * size / 2, Rotations.Yaw(yaw)));
        }
        using var _ = World.Enter();
        World.Scenes.Active.AddObject("House").Add(new MeshCollider { Mesh = new([.. corners], [.. indices]) });
    }

    public void Frame() => World.Frame(1 / framesPerSecond);

    /// <summary>The last frame is as short as it must be, so that the next key comes at the same moment at any frame rate.</summary>
    public void Run(double seconds, Action? each = null)
    {
        for (double left = seconds; left > 1e-6; left -= 1 / framesPerSecond)
        {
            World.Frame(Math.Min(left, 1 / framesPerSecond));
            each?.Invoke();
        }
    }

    /// <param name="keys">Such as "W+Shift".</param>
    /// <param name="areDown">Or let go.</param>
    public void Press(string keys, bool areDown = true)
    {
        foreach (string key in keys.Split('+', StringSplitOptions.RemoveEmptyEntries)) World.Input.Set(Buttons.Find(key)!.Value, areDown);
    }

    public void Hold(string keys, double seconds, Action? each = null)
    {
        Press(keys);
        Run(seconds, each);
        Press(keys, false);
    }

    /// <summary>Turns the view while time passes.</summary>
    public void Look(float right, float up, double seconds, Action? each = null)
    {
        int frames = (int)Math.Round(seconds * framesPerSecond);
        for (int i = 0; i < frames; i++)
        {
            World.Input.TurnView(new Vector2(right, up) / frames);
            Frame();
            each?.Invoke();
        }
    }

    public void Put(float x, float height, float z, float yaw = 0)
    {
        Do(FormattableString.Invariant($"to {x} {height} {z} {yaw}"));
        Run(0.5);
    }

    public void Do(string order) => World.Commands.Run("hero " + order);

    /// <summary>A line of a script that takes many frames, such as "go 10 20".</summary>
    public void Act(string line)
    {
        string[] words = line.Split(' ');
        World.Actions.Play(words[0], new(words[1..]), Frame);
    }

    public void ExpectError(string part) => test.ExpectError(part);

    public void Dispose() => test.Dispose();

    private static TestWorld Start(Component[] neighbours, string? saveFolder)
    {
        var mission = new SceneBlueprint(YardScene.Mission.Name, scene =>
        {
            GlobalGameScene.Build(scene);
            var holder = scene.AddObject("Neighbours");
            foreach (var neighbour in neighbours) holder.Add(neighbour);
            scene.Find<SceneContext>()!.SingletonBeanPresetObjects.Insert(0, holder);
        });
        return TestWorld.Of(log => new Launcher { Services = ServiceLevel.Off, Modes = [new("Yard", mission)] }.Start("Yard", log, saveFolder));
    }
}

/*
 * Sets the stage for tests of people: a floor built into a Yard, with helpers to spawn, to move
 * the hero and to let time pass. The middle of the floor is added to places on their way in and
 * subtracted on their way out, so tests reckon from zero. Run, Until and the helpers built on them
 * advance the frames; Spawn and Do act inside the world between frames. The Ring owns its Yard and
 * ends it in Dispose.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Development;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.People;

/// <summary>A bare floor high above the yard, with the hero in its middle facing north. Places are given from that middle.</summary>
internal sealed class Ring : IDisposable
{
    public const string Gull = "NPC/StreetGangster1", Constable = "NPC/Police1Weak", PasserBy = "NPC/DefaultNPC";

    /// <summary>
    /// The floor is 1 thick and centred 0.5 below this point, so its top is at height 0 as PlaceOf
    /// gives it.
    /// </summary>
    private static readonly Vector3 Middle = new(0, 60, 0);

    public Ring(double framesPerSecond = 60, float width = 120, params Component[] neighbours)
    {
        Yard = new(framesPerSecond, null, neighbours);
        People = Yard.Find<INPCManager>();
        Registry = Yard.Find<NPCRegistry>();
        // The floor has to be there before the hero is put on it.
        Build(new(0, -0.5f, 0), new(width, 1, width));
        PutHero(0, 0);
    }

    public Yard Yard { get; }
    public INPCManager People { get; }
    public NPCRegistry Registry { get; }
    public double Now => Yard.World.Clock.Now;
    public int HeroId => Yard.Player.GetPlayerID();
    public Vector3 Hero => Yard.Place - Middle;

    /// <summary>
    /// The least opaque renderer decides. One without a colour of its own counts as 1.
    /// </summary>
    public float OpacityOfHero => Yard.Player.GetCurrentPlayerPresenter().GetTransform().Object.AllBelow<ModelRenderer>()
        .Min(body => body.Values.Find(LookNames.Colour)?.W ?? 1);

    public static Vector3 At(float x, float height, float z) => Middle + new Vector3(x, height, z);

    public static Vector3 PlaceOf(NPCContainer npc) => npc.GetInstancePosition() - Middle;

    public static string StateOf(NPCContainer npc) => PeopleScripting.StateOf(npc);

    /// <summary>
    /// Height is left out: somebody right below a hero on a roof is at distance 0.
    /// </summary>
    public float DistanceOf(NPCContainer npc) => (PlaceOf(npc) - Hero).Flat().Length();

    /// <summary>
    /// Only the height of Middle is added, which is enough while its X and Z are 0. The extra 0.05
    /// keeps his feet clear of the floor.
    /// </summary>
    public void PutHero(float x, float z, float height = 0) => Yard.Put(x, Middle.Y + height + 0.05f, z);

    public void Build(Vector3 centre, Vector3 size) => Yard.Build(Middle + centre, size);

    /// <param name="kind">The key of his record.</param>
    /// <param name="x">To the east.</param>
    /// <param name="z">To the north.</param>
    /// <param name="behaviour">None for that of his kind.</param>
    /// <param name="yaw">He faces south unless told.</param>
    public NPCContainer Spawn(string kind, float x, float z, NPCBehaviourType? behaviour = null, float yaw = 180)
    {
        using var _ = Yard.World.Enter();
        var (place, rotation) = (At(x, 0.05f, z), Rotations.Yaw(yaw));
        // Spawning gives an id, which the registry turns into the container that tests work with.
        return Registry.Find(
            behaviour is { } type ? People.SpawnSmartNPC(kind, type, place, rotation) : People.SpawnSmartNPC(kind, place, rotation))!;
    }

    /// <summary>Gets the hero into a car.</summary>
    public void TakeWheel(string car = "Vehicle/Car/SedanB")
    {
        Cheat($"spawn {car} 4");
        Run(1);
        Yard.Hold("E", 0.1);
        Until(() => Yard.Actor == "CarPlayerActor", 8);
    }

    public void Cheat(string line) => Yard.World.Commands.Run(line);

    public void Do(Action deed)
    {
        using var _ = Yard.World.Enter();
        deed();
    }

    public void Run(double seconds, Action? each = null) => Yard.Run(seconds, each);

    /// <summary>The seconds that it took.</summary>
    public double Until(Func<bool> holds, double seconds, Action? each = null, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        // A condition that already holds returns 0 without a frame. Otherwise the callback runs
        // after each frame and before the next check, so it may change what the condition reads.
        double start = Now;
        while (!holds())
        {
            Assert.True(Now - start < seconds, $"Not after {seconds} s: {what}. {Describe()}");
            Yard.Frame();
            each?.Invoke();
        }

        return Now - start;
    }

    /// <summary>Aims at a point of somebody, and fires once.</summary>
    public void Shoot(Func<Vector3> point)
    {
        Yard.Press("MouseRight");
        Run(0.4);
        // The point is asked for only after the 0.4 s of aiming, so a target that walks is aimed
        // at where he is by then. The invariant format keeps a decimal point in the command under
        // any culture.
        Yard.Act(FormattableString.Invariant($"aim {point().X} {point().Y} {point().Z}"));
        Yard.Hold("MouseLeft", 0.05);
        Run(0.2);
    }

    public void Dispose() => Yard.Dispose();

    private string Describe()
    {
        // Until builds this text on each pass and not only when it fails, so it has to work in
        // whatever state a test goes through, also with nobody registered.
        var text = new List<string>();
        foreach (var npc in Registry) text.Add($"{npc.Info} {StateOf(npc)} {npc.Status.CurrentHP:0} at {PlaceOf(npc):0.0}");
        return $"{string.Join("; ", text)}. The hero is at {Hero:0.0}, {Yard.Actor}.";
    }
}

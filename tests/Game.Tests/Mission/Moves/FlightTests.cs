/*
 * Checks that a body watched by CapsulePhysicsHelper stays in a closed cubic room, however wildly
 * it flies. The constructor builds the six walls and then the Flyer, whose OnCreate makes the body
 * and capsule that both tests rely on. Each test calls Begin to put him somewhere and then steps
 * the world, which runs OnStep with its steering and, last, its call to the guard. After a step
 * the capsule's middle is compared with the walls. The fixed seeds repeat the same ways and places
 * on each run.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Mission.Moves.Flying;

namespace Halyard.Game.Tests.Mission.Moves;

/// <summary>Fast flights in a room whose walls are as thin as those of the city's houses: triangles that can be felt from inside only.</summary>
public sealed class FlightTests : IDisposable
{
    private const float HalfRoom = 4;

    private readonly TestWorld test = new();
    private readonly Flyer flyer = new();

    public FlightTests()
    {
        const float half = HalfRoom;
        // One square at the distance half along +Z serves for all six walls: the rotations below
        // turn it about the origin by quarter turns, so each copy keeps the side that can be felt
        // toward the middle of the room.
        var wall = new SolidMesh([new(-half, -half, half), new(-half, half, half), new(half, half, half), new(half, -half, half)], [0, 1, 2, 0, 2, 3]);
        foreach (var (pitch, yaw) in ((int, int)[])[(0, 0), (0, 90), (0, 180), (0, 270), (90, 0), (-90, 0)])
        {
            var side = test.AddObject("Wall");
            side.Transform.Rotation = Rotations.Euler(pitch, yaw, 0);
            side.Add(new MeshCollider { Mesh = wall });
        }
        test.World.Build(() => test.AddObject("Flyer").Add(flyer));
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void Of_hundreds_of_flights_none_leaves_the_room()
    {
        const int flights = 500, steps = 60;
        for (int flight = 0; flight < flights; flight++)
        {
            flyer.Begin(Vector3.Zero);
            for (int step = 0; step < steps; step++)
            {
                test.Step();
                AssertInside($"Flight {flight}, step {step}");
            }
        }
    }

    /// <summary>Sliding along the wall that he has crossed would take him through the next one.</summary>
    [Fact]
    public void Who_has_crossed_a_corner_is_put_back_on_this_side_of_all_its_walls()
    {
        var random = new Random(1);
        for (int i = 0; i < 1000; i++)
        {
            // Each coordinate lies between 3.5 and 3.8, so three walls at 4 are less than half a
            // metre away and one leap can cross several of them.
            flyer.Begin(new Vector3(HalfRoom - 0.2f) - 0.3f * new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()));
            test.Step();
            flyer.Leaps = true;
            test.Step();
            AssertInside($"Leap {i}");
        }
    }

    private void AssertInside(string moment)
    {
        // Absolute values let one comparison serve all six walls. It is the capsule's middle that
        // must be inside, so an end that pokes through a wall does not fail the test.
        var place = Vector3.Abs(flyer.Middle);
        Assert.True(MathF.Max(place.X, MathF.Max(place.Y, place.Z)) < HalfRoom, $"{moment}: {flyer.Middle}");
    }

    /// <summary>Flies like the hero: his capsule hangs at the hips, which his pose turns, and he often changes his mind.</summary>
    private sealed class Flyer : Component
    {
        private const float Speed = 25;

        private readonly Random random = new(1);
        private readonly CapsulePhysicsHelper guard = new(LayerMask.Everything, checkDelay: 1, capsuleScale: 1);
        private Body body = null!;
        private CapsuleCollider capsule = null!;
        private Vector3 way;

        /// <summary>Whether the next step takes him a whole step ahead before the solver can see what is there.</summary>
        public bool Leaps { get; set; }

        public Vector3 Middle => capsule.Transform.Position;

        public void Begin(Vector3 place)
        {
            way = Anywhere();
            body.Transform.Place(place, Rotations.Look(Anywhere()));
            body.Velocity = Vector3.Zero;
            guard.Init(body, capsule);
        }

        protected override void OnCreate()
        {
            body = Object.Add(new Body { Mass = 70, UsesGravity = false, StaysBeforeWalls = true, CollisionMode = CollisionMode.Continuous, Freeze = Freeze.Rotation });
            capsule = Object.AddChild("Hips").Add(new CapsuleCollider { Radius = 0.28f, Height = 1.8f });
            capsule.Transform.LocalPosition = Vector3.UnitY * 0.1f;
        }

        protected override void OnStep()
        {
            // On average one step in twenty brings a new way. The velocity closes only the
            // fraction 3 * Clock.Step of its gap to the wanted one, so he flies in curves.
            if (random.Next(20) == 0) way = Anywhere();
            body.Velocity = Numbers.Lerp(body.Velocity, way * Speed, 3 * Clock.Step);
            // Moving the place directly passes over whatever lies between, so the guard, which has
            // to run after this line, must notice the crossing by itself.
            if (Leaps) body.Transform.Position += way * Speed * Clock.Step;
            Leaps = false;
            Turn();
            guard.CheckAndFixPenetration();
        }

        private void Turn()
        {
            body.Transform.Rotation = Numbers.Slerp(body.Transform.Rotation, Rotations.Look(way), 5 * Clock.Step);
            capsule.Transform.LocalRotation = Numbers.Slerp(capsule.Transform.LocalRotation, Rotations.Look(Anywhere()), 5 * Clock.Step);
        }

        private Vector3 Anywhere() => new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f).Unit();
    }
}

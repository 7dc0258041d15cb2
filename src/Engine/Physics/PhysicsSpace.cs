using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Halyard.Engine.Physics;

/// <summary>
/// The physics world, with ray casts, sweeps and overlap queries. Queries see every object at once where the game has put it, and allocate nothing.
/// Inactive objects are not in the space.
/// </summary>
public sealed class PhysicsSpace : IDisposable
{
    /// <summary>Solver substeps per step. Joints hold tighter in several small steps than in one with more iterations.</summary>
    internal const int Substeps = 4;

    internal const float Substep = Clock.Step / Substeps;

    /// <summary>Closing speed in metres a second below which two things can't tunnel through each other within a step.</summary>
    private const float SlowestPass = 1;

    /// <summary>Steps between two updates of a body's last footing.</summary>
    private const int FootingInterval = 50;

    /// <summary>Most of the solver's bodies that wait for their next use. They stay awake, which costs a little in each step.</summary>
    private const int MostWaiting = 96;

    private const float HighestLand = 1000;

    /// <summary>A body that falls below this height has left the world and is put back where it last stood.</summary>
    private const float LowestPlace = -200;

    /// <summary>
    /// Sorts by age. The solver keeps its bodies and contacts in an order that differs from run to run, and a world must play the same each time.
    /// </summary>
    private static readonly Comparison<Body> OldestFirst = static (a, b) => a.Id.CompareTo(b.Id);

    private readonly List<Body> awake = [];
    private readonly List<ISettles> unsettled = [];
    private readonly List<Body> carried = [];
    private readonly List<Body> woken = [];
    private readonly List<Body> lost = [];
    private readonly Stack<Solid> vacant = [], vacantLand = [];
    private readonly Stack<ConvexPiece> spare = [];
    private readonly List<RigidBody> waiting = [];
    private readonly Stack<List<ContactSide>> spareTouches = [];
    private readonly Notices notices;
    private Body? following;
    private int substep;

    internal PhysicsSpace(World world)
    {
        CompileSolver();
        World = world;
        Solver = new()
        {
            SubstepCount = Substeps,
            SolverIterations = (3, 1),
            // What a fast thing bounces into within the same step is met in the next one.
            CcdIterations = 1,
            CcdVelocityThreshold = SlowestPass,
            SolveMode = SolveMode.Deterministic,
            BroadPhaseFilter = Rules,
            NarrowPhaseFilter = new SeamFilter(),
        };
        Solver.DynamicTree.Filter = Rules.CanMeet;
        Solver.PreSubStep += _ => LetRollOver();
        Solver.PostSubStep += _ => Contacts!.AfterSubstep(substep++);
        notices = new(world.Failures);
        Contacts = new(this, notices);
        Triggers = new(this, notices);
        Queries = new(Solver.DynamicTree);
        Rub = Rubs;
    }

    public World World { get; }

    public Vector3 Gravity
    {
        get => Solver.Gravity;
        set => Solver.Gravity = value;
    }

    /// <summary>
    /// Whether the solver uses several threads; the results stay the same, bit for bit. All worlds of a program share the workers, so only one may
    /// use them at a time.
    /// </summary>
    public bool UsesThreads { get; set; }

    internal Jitter2.World Solver { get; }
    internal CollisionRules Rules { get; } = new();
    internal ContactWatch Contacts { get; }
    internal TriggerWatch Triggers { get; }
    internal SpaceQueries Queries { get; }
    internal Landscape Land { get; } = new();

    /// <summary>Sets the friction of a new contact from both surfaces.</summary>
    internal Action<Arbiter> Rub { get; }

    /// <summary>Number of steps so far; a body notes in which one it last moved.</summary>
    internal long Steps { get; private set; }

    /// <summary>For bodies that come and go to list their colliders in; empty between two uses.</summary>
    internal List<Collider> Listed { get; } = [];

    internal bool IsStepping { get; private set; }

    /// <summary>Whether objects are being moved to where the solver has put their bodies.</summary>
    internal bool IsFollowing => following != null;

    /// <summary>Number of frames so far. Interpolated transforms are computed once for each.</summary>
    internal long Showings { get; private set; }

    internal float ShownShare { get; private set; }

    public void SetCollides(int layerA, int layerB, bool collides)
    {
        if (Rules.Collide(layerA, layerB) == collides) return;
        Rules.Set(layerA, layerB, collides);
        // The solver knows no pairs of those that could not meet.
        if (collides) foreach (var proxy in Solver.DynamicTree.Proxies) Solver.DynamicTree.Update(proxy);
    }

    /// <summary>Ignores collisions between two colliders until one of them is disabled.</summary>
    public void Ignore(Collider a, Collider b, bool ignore = true)
    {
        if (ignore && (!a.IsSwitchedOn || !b.IsSwitchedOn)) return;
        a.Ignore(b, ignore);
        b.Ignore(a, ignore);
        if (ignore) a.Solid?.ForgetContacts(a, b);
    }

    /// <summary>Casts a ray and returns the nearest hit. A collider that the ray starts in is ignored.</summary>
    public Hit Ray(Vector3 from, Vector3 direction, float length, QueryFilter filter)
    {
        Settle();
        return Queries.Ray(from, direction, length, filter);
    }

    /// <summary>Casts a ray and returns all hits, the nearest first, as many as fit.</summary>
    public int RayAll(Vector3 from, Vector3 direction, float length, QueryFilter filter, Span<Hit> into)
    {
        Settle();
        return Queries.RayAll(from, direction, length, filter, into);
    }

    /// <summary>Whether anything lies between two points.</summary>
    public bool IsBlocked(Vector3 from, Vector3 to, QueryFilter filter) => Ray(from, to - from, Vector3.Distance(from, to), filter).Found;

    /// <summary>Sweeps a shape and returns the first hit. An overlap at the start has distance 0 and a normal that leads out of it.</summary>
    public Hit Sweep(in Probe probe, Vector3 direction, float length, QueryFilter filter)
    {
        Settle();
        return Queries.Sweep(probe, direction, length, filter);
    }

    /// <summary>Sweeps a shape and returns all hits, the nearest first, as many as fit.</summary>
    public int SweepAll(in Probe probe, Vector3 direction, float length, QueryFilter filter, Span<Hit> into)
    {
        Settle();
        return Queries.SweepAll(probe, direction, length, filter, into);
    }

    /// <summary>All colliders that overlap a shape, the oldest first, as many as fit, each once.</summary>
    public int Overlap(in Probe probe, QueryFilter filter, Span<Collider> into)
    {
        Settle();
        return Queries.Overlap(probe, filter, into);
    }

    /// <summary>Whether a shape overlaps anything.</summary>
    public bool Touches(in Probe probe, QueryFilter filter)
    {
        Settle();
        return Queries.Touches(probe, filter);
    }

    /// <summary>The nearest point on any collider within reach.</summary>
    public Hit Closest(Vector3 point, float reach, QueryFilter filter)
    {
        Settle();
        return Queries.Closest(point, reach, filter);
    }

    public void Dispose() => Solver.Dispose();

    /// <summary>Notes a body that was woken. The solver itself counts it as active only once the next step has begun.</summary>
    internal void WokenUp(Body body) => woken.Add(body);

    /// <summary>
    /// A place in the solver for a collider without a body. PERF: things of the street and parked cars come and go with the hero, and a new
    /// place is a kilobyte of garbage later on.
    /// </summary>
    /// <param name="hasLand">Whether it is for a mesh. Those share places whose sets of contacts have grown: each triangle has its own.</param>
    internal Solid FindPlace(bool hasLand) => (hasLand ? vacantLand : vacant).TryPop(out var solid) ? solid : new(this);

    /// <summary>Takes a place back that its collider has left.</summary>
    internal void Vacate(Solid solid, bool hadLand) => (hadLand ? vacantLand : vacant).Push(solid);

    /// <summary>A body in the solver, awake and without shapes. PERF: with every person and car that comes near, a new one would be made.</summary>
    internal RigidBody FindRigid()
    {
        // Those that have left last may still sleep.
        for (int i = 0; i < waiting.Count; i++)
        {
            if (!waiting[i].IsActive) continue;
            var awake = waiting[i];
            waiting.RemoveAt(i);
            return awake;
        }
        var rigid = Solver.CreateRigidBody();
        rigid.BeginCollide += Rub;
        return rigid;
    }

    /// <summary>
    /// Takes back a body of the solver. One that sleeps, as parked cars do, is woken and waits until it is: else it would not meet the ground in its first step.
    /// </summary>
    internal void Leave(RigidBody rigid)
    {
        if (waiting.Count == MostWaiting)
        {
            Solver.Remove(rigid);
            return;
        }
        while (rigid.Shapes.Count > 0) rigid.RemoveShape(rigid.Shapes[^1], MassInertiaUpdateMode.Preserve);
        (rigid.Tag, rigid.EnableCcd, rigid.AffectedByGravity, rigid.MotionType) = (null, false, false, MotionType.Dynamic);
        rigid.Velocity = rigid.AngularVelocity = rigid.Data.DeltaVelocity = rigid.Data.DeltaAngularVelocity = default;
        rigid.DeactivationTime = TimeSpan.MaxValue;
        if (!rigid.IsActive) rigid.SetActivationState(true);
        waiting.Add(rigid);
    }

    /// <summary>A list for the contacts of something that is touched. PERF: each takes some kilobytes once a car has run into somebody.</summary>
    internal List<ContactSide> FindTouches() => spareTouches.TryPop(out var touches) ? touches : [];

    /// <summary>Takes back the list of something that nothing touches any more.</summary>
    internal void Leave(List<ContactSide> touches)
    {
        touches.Clear();
        spareTouches.Push(touches);
    }

    /// <summary>A shape for a collider that has none in the solver. PERF: people, cars and things of the street come and go all the time.</summary>
    internal ConvexPiece FindPiece(Collider collider, in Form form)
    {
        if (!spare.TryPop(out var piece)) piece = new();
        piece.Serve(collider, form);
        return piece;
    }

    /// <summary>Takes back a shape that has left the solver.</summary>
    internal void Spare(ConvexPiece piece)
    {
        piece.LetGo();
        spare.Push(piece);
    }

    internal void SettleLater(ISettles thing) => unsettled.Add(thing);

    /// <summary>Applies all changes by the game to the solver.</summary>
    internal void Settle()
    {
        if (unsettled.Count == 0) return;
        // One thing may bring up another: a collider its body, a body its joints.
        for (int i = 0; i < unsettled.Count; i++)
        {
            try
            {
                unsettled[i].Settle();
            }
            catch (Exception error)
            {
                World.Failures.Report($"{unsettled[i]} can't take its place in the physics.", error);
            }
        }
        unsettled.Clear();
    }

    /// <summary>
    /// Lets go of what has been destroyed, and of all that hangs on it. The next step would do the same, but a loading screen holds that back.
    /// </summary>
    internal void ForgetDestroyed()
    {
        Settle();
        woken.RemoveAll(static body => !body.IsAlive);
        Queries.Forget();
        Contacts.Forget();
        notices.ForgetDestroyed();
    }

    /// <summary>The first standing thing between two points that a body collides with. Also for when bodies are being moved.</summary>
    internal Hit FindWall(Body of, Vector3 from, Vector3 to)
    {
        const int mostPassed = 4;
        const float past = 0.001f;
        var filter = new QueryFilter(Rules.PartnersOf(of.Object.Layer), Except: of.Object, WithBodies: false);
        for (int passed = 0; passed <= mostPassed && from != to; passed++)
        {
            var wall = Queries.Ray(from, to - from, Vector3.Distance(from, to), filter);
            if (!wall.Found || !wall.Collider!.IgnoresPartOf(of)) return wall;
            // It goes through this one, but there may be another right behind it.
            from = Vectors.Toward(wall.Point, to, past);
        }
        return default;
    }

    /// <summary>
    /// Moves a body. PERF: the solver itself would insert all its shapes anew, though a walker hardly ever leaves the margin that its tree keeps
    /// around him.
    /// </summary>
    internal void Shift(RigidBody rigid, Vector3 middle)
    {
        rigid.Data.Position = middle;
        rigid.ClearContactCache();
        rigid.SetActivationState(true);
        foreach (var shape in rigid.Shapes) Sort(shape);
    }

    /// <summary>Finds a changed shape's neighbours, also those that it will meet only within the next step.</summary>
    internal void Sort(RigidBodyShape shape)
    {
        var tree = Solver.DynamicTree;
        shape.UpdateWorldBoundingBox(Clock.Step);
        if (!tree.Nodes[((IDynamicTreeProxy)shape).NodePtr].ExpandedBox.Contains(shape.WorldBoundingBox)) tree.Update(shape, Clock.Step);
    }

    /// <summary>Rejects a transform that is not finite or far outside the world.</summary>
    internal bool IsSound(Component thing, Vector3 position, Quaternion rotation)
    {
        if (position.IsFinite() && float.IsFinite(rotation.LengthSquared())) return true;
        World.Log.Error($"{thing} can't be at {position}, turned by {rotation}, and stays where it was.");
        return false;
    }

    internal void BeginStep()
    {
        Steps++;
        IsStepping = true;
    }

    internal void Simulate()
    {
        Settle();
        FindAwake();
        foreach (var body in awake) body.BeforeStep();
        foreach (var body in woken)
            if (body is { IsSwitchedOn: true, IsAsleep: true }) body.BeforeStep();
        woken.Clear();
        substep = 0;
        Solver.Step(Clock.Step, UsesThreads);
        Follow();
        Settle();
        Triggers.Compare();
    }

    /// <summary>Raises the contact and trigger events of the last step.</summary>
    internal void TellContacts()
    {
        notices.Tell();
        IsStepping = false;
    }

    internal void ShowBetweenSteps(float share)
    {
        Showings++;
        ShownShare = share;
    }

    internal bool IsFollowingTo(Body body) => following == body;

    /// <summary>Notes that a body's object was moved along with one above it.</summary>
    internal void CarryAlong(Body body) => carried.Add(body);

    /// <summary>
    /// Compiles the solver's busiest methods now. They are never compiled ahead, and the frame of the first contact would wait for them.
    /// </summary>
    private static void CompileSolver()
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var method in typeof(ContactData.Contact).GetMethods(own))
            if (method.MethodImplementationFlags.HasFlag(MethodImplAttributes.AggressiveOptimization)) RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    private static void Rubs(Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        var a = ((Solid)arbiter.Body1.Tag!).ColliderOf(data.Key.Key1).Material;
        var b = ((Solid)arbiter.Body2.Tag!).ColliderOf(data.Key.Key2).Material;
        data.Friction = MathF.Sqrt(a.Friction * b.Friction);
    }

    /// <summary>Takes the push back out of the contacts of what is rolled over. The solver sets them anew in each step.</summary>
    private void LetRollOver()
    {
        if (substep > 0) return;
        foreach (var rigid in Solver.RigidBodies.Active)
        {
            if (rigid.Tag is not Solid { Body.IsRolledOver: true }) continue;
            foreach (var arbiter in rigid.Contacts)
            {
                bool isFirst = arbiter.Body1 == rigid;
                if ((isFirst ? arbiter.Body2 : arbiter.Body1).Tag is Solid { Body.PushesAside: true })
                    arbiter.Handle.Data.Mode &= ~(isFirst ? ContactData.SolveMode.FullBody2 : ContactData.SolveMode.FullBody1);
            }
        }
    }

    private void FindAwake()
    {
        awake.Clear();
        foreach (var rigid in Solver.RigidBodies.Active)
            if (((Solid?)rigid.Tag)?.Body is { } body) awake.Add(body);
        awake.Sort(OldestFirst);
    }

    /// <summary>Moves all objects to where the solver has put their bodies.</summary>
    private void Follow()
    {
        FindAwake();
        foreach (var body in awake) Follow(body);
        awake.Clear();
        // Whoever rests below something that moved has been dragged off its place.
        foreach (var body in carried) Follow(body);
        carried.Clear();
        foreach (var body in lost) PutBack(body);
        lost.Clear();
    }

    private void Follow(Body body)
    {
        if (body.FollowedAt == Steps && !body.IsCarried) return;
        body.FollowedAt = Steps;
        if (body.Above is { IsSwitchedOn: true } above) Follow(above);
        following = body;
        body.AfterStep();
        following = null;
        if ((Steps + body.Id) % FootingInterval == 0) body.RememberFooting();
        if (body.Transform.Position.Y < LowestPlace) lost.Add(body);
    }

    private void PutBack(Body body)
    {
        var place = body.Transform.Position;
        if (body.LastFooting is not { } footing)
        {
            var land = Queries.Ray(place.WithY(HighestLand), -Vector3.UnitY, HighestLand - LowestPlace,
                new QueryFilter(LayerMask.Everything, Except: body.Object));
            if (!land.Found)
            {
                World.Log.Warn($"{body} fell out of the world at {place}, where there is no land, and is switched off.");
                body.IsEnabled = false;
                return;
            }
            footing = land.Point;
        }
        World.Log.Warn($"{body} fell out of the world at {place} and is back at {footing}.");
        body.Velocity = body.AngularVelocity = Vector3.Zero;
        body.Transform.Position = footing + Vector3.UnitY;
        // Its part of the city may have gone away; then it waits in its sleep instead of falling again.
        var filter = new QueryFilter(LayerMask.Everything, Except: body.Object);
        if (!Ray(body.Transform.Position, -Vector3.UnitY, 3, filter).Found) body.Sleep();
    }
}

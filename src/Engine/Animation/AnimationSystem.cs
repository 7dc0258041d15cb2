using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Animation;

/// <summary>Updates all animators of a world at their points of the frame, and caches the machines and clips that they share.</summary>
public sealed class AnimationSystem
{
    /// <summary>Number of people nearest to the camera that get full detail: foot IK and faces.</summary>
    public const int NearPeople = 20;

    /// <summary>
    /// Height of the view in metres at somebody's distance from which on only every second frame finds his pose: 30 metres away, unless the camera zooms.
    /// </summary>
    private const float FarView = 35;

    private readonly Dictionary<string, AnimationMachine> machines = [];
    private readonly Dictionary<string, ClipSet> clipSets = [];
    private readonly Dictionary<Rig, PoseRoom> rooms = [];
    private readonly Dictionary<AnimationMachine, LayerMasks> masks = [];
    private readonly Dictionary<AnimationMachine, Stack<MachinePlayer>> sparePlayers = [];
    private readonly Dictionary<(Model, Rig), SkeletonPlan> plans = [];
    private readonly List<Animator> animators = [];
    private readonly List<Animator> arrivals = [];
    private readonly HashSet<Animator> leavers = [];
    private float[] distances = [];

    internal AnimationSystem(World world)
    {
        World = world;
        Attention = new(world.Clock);
    }

    public World World { get; }

    public Attention Attention { get; }

    /// <summary>
    /// Loads a state machine or returns the cached one. "people/on-foot" is animation/people/on-foot.json in the content folder. Every fault in it is
    /// logged.
    /// </summary>
    public AnimationMachine GetMachine(string name)
    {
        if (machines.TryGetValue(name, out var known)) return known;
        var faults = new Faults(World.Content.PathOf($"animation/{name}.json"));
        var machine = new MachineReader(name, faults, this).Read();
        foreach (string fault in faults.All) World.Log.Error(fault);
        return machines[name] = machine;
    }

    /// <summary>Loads a set of clips or returns the cached one. "people/clips" is models/people/clips.json and .glb in the content folder.</summary>
    public ClipSet GetClips(string name)
    {
        if (clipSets.TryGetValue(name, out var known)) return known;
        return clipSets[name] = new(name, World.Content, World.Log);
    }

    /// <summary>Adds everybody who moves within a distance of a place to a list.</summary>
    public void FindNear(Vector3 place, float distance, List<Animator> found)
    {
        foreach (var animator in animators)
            if (animator.IsAlive && Vector3.DistanceSquared(animator.Transform.Position, place) < distance * distance) found.Add(animator);
    }

    internal void Add(Animator animator)
    {
        if (!leavers.Remove(animator)) arrivals.Add(animator);
    }

    internal void Remove(Animator animator)
    {
        if (!arrivals.Remove(animator)) leavers.Add(animator);
    }

    internal (PoseRoom, LayerMasks) RoomFor(AnimationMachine machine)
    {
        var rig = machine.Clips.Rig;
        if (!rooms.TryGetValue(rig, out var room)) rooms[rig] = room = new(rig);
        if (!masks.TryGetValue(machine, out var mask)) masks[machine] = mask = new(machine, rig, World.Log);
        return (room, mask);
    }

    /// <summary>A player in its first state. PERF: people of the crowd come and go all the time, and a player takes several kilobytes.</summary>
    internal MachinePlayer PlayerFor(AnimationMachine machine)
    {
        if (!sparePlayers.TryGetValue(machine, out var spare) || !spare.TryPop(out var player)) return new(machine);
        player.Begin();
        return player;
    }

    internal void Return(MachinePlayer player)
    {
        if (!sparePlayers.TryGetValue(player.Machine, out var spare)) sparePlayers[player.Machine] = spare = new();
        spare.Push(player);
    }

    internal SkeletonPlan PlanFor(Model model, Rig rig)
    {
        if (!plans.TryGetValue((model, rig), out var plan)) plans[(model, rig)] = plan = new(model, rig, World.Log);
        return plan;
    }

    /// <summary>Finds the head of the nearest other person who is shown in full detail.</summary>
    internal bool FindNeighbour(Animator animator, float reach, out Vector3 head)
    {
        head = default;
        float nearest = reach * reach;
        foreach (var other in animators)
        {
            if (other == animator || !other.IsNear || other.Skeleton is not { } skeleton || skeleton.Find(HumanBone.Head) is not (var bone and >= 0)) continue;
            float distance = Vector3.DistanceSquared(other.Transform.Position, animator.Transform.Position);
            if (distance >= nearest) continue;
            nearest = distance;
            head = other.Renderer!.Transform.ToWorld(skeleton.Places[bone]);
        }
        return nearest < reach * reach;
    }

    /// <summary>Updates the animators that move bodies, before each physics step; their speed is the body's in the same step.</summary>
    internal void Step()
    {
        Settle();
        float delta = World.Clock.Delta;
        foreach (var animator in animators)
            if (animator.Steps && animator.IsRunning) animator.Run(delta);
    }

    /// <summary>Updates all other animators, then finds the interpolated pose of every one.</summary>
    internal void Frame()
    {
        Settle();
        FindNearest();
        var clock = World.Clock;
        foreach (var animator in animators)
        {
            if (!animator.IsRunning) continue;
            float delta = animator.Timing == AnimatorTiming.UnscaledFrames ? clock.UnscaledDelta : clock.Delta;
            if (!animator.Steps) animator.Run(delta);
            animator.SinceShown += delta;
            // Whoever was not there a frame ago is still in the pose of his last appearance.
            if (animator.IsFar && (clock.Frame + animator.Id) % 2 != 0 && animator.ShownIn == clock.Frame - 1) continue;
            animator.Show(clock.BetweenSteps, animator.SinceShown);
            (animator.SinceShown, animator.ShownIn) = (0, clock.Frame);
        }
    }

    /// <summary>
    /// Applies additions and removals. Callbacks may switch animators on and off, so the list changes only between two passes over it.
    /// </summary>
    private void Settle()
    {
        foreach (var animator in leavers) animators.Remove(animator);
        leavers.Clear();
        animators.AddRange(arrivals);
        arrivals.Clear();
    }

    private void FindNearest()
    {
        if (animators.Count <= NearPeople || FindEye() is not { } eye)
        {
            foreach (var animator in animators) (animator.IsNear, animator.IsFar) = (true, false);
            return;
        }
        if (distances.Length < animators.Count * 2) distances = new float[animators.Count * 2];
        var place = eye.Transform.Position;
        var own = distances.AsSpan(0, animators.Count);
        var sorted = distances.AsSpan(animators.Count, animators.Count);
        for (int i = 0; i < own.Length; i++) own[i] = Vector3.DistanceSquared(animators[i].Transform.Position, place);
        own.CopyTo(sorted);
        sorted.Sort();
        float far = FarView / 2 / eye.HalfView.Y;
        for (int i = 0; i < own.Length; i++)
        {
            animators[i].IsNear = own[i] <= sorted[NearPeople - 1];
            animators[i].IsFar = own[i] > far * far && !animators[i].IsNear && animators[i].Ragdoll is not { IsLimp: true };
        }
    }

    /// <summary>The camera that draws into the window.</summary>
    private Eye? FindEye()
    {
        var eyes = World.Picture.Eyes;
        for (int i = 0; i < eyes.Count; i++)
            if (eyes[i].Target == null) return eyes[i];
        return null;
    }
}

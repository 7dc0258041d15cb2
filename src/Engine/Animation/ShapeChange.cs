using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Animation;

/// <summary>
/// Transforms a body between two shapes made of parts: a robot out of its vehicle, a monster out of the stones of the street. Each part of the model
/// flies along its <see cref="PartWay"/> and lands on its bone, however the bone moves meanwhile. Tags of the states of the animator on the same
/// object control it.
/// </summary>
public sealed class ShapeChange : Component
{
    /// <summary>Tags of the states in which a robot rests in either shape, and in which it transforms.</summary>
    public const string IsVehicle = "IsVehicle", IsRobot = "IsRobot", ToVehicle = "IsVehicleTransformation", ToRobot = "IsRobotTransformation";

    /// <summary>Tags of the same states of a man and his monster.</summary>
    public const string IsHuman = "IsHuman", IsMonster = "IsMonster", ToHuman = "IsHumanTransformation", ToMonster = "IsMonsterTransformation";

    /// <summary>Progress at which the parts have closed round the <see cref="Bearer"/>.</summary>
    private const float Closed = 0.7f;

    private static readonly int[] ApartTags = Hashes(IsVehicle, IsHuman), WholeTags = Hashes(IsRobot, IsMonster);
    private static readonly int[] PartingTags = Hashes(ToVehicle, ToHuman), ClosingTags = Hashes(ToRobot, ToMonster);

    private Animator animator = null!;

    /// <summary>
    /// Progress of the transformation: 0 is the vehicle or the man, 1 the robot or the monster. A state without any of the tags leaves it as it is.
    /// </summary>
    public float Share { get; set; } = 1;

    /// <summary>Renderer of the person who stands within the parts. He is hidden while they cover him.</summary>
    public ModelRenderer? Bearer { get; set; }

    protected override void OnCreate() => animator = Object.Find<Animator>()!;

    protected override void OnLateFrame()
    {
        Follow(animator.State());
        Bearer?.IsEnabled = Share < Closed;
        if (Share >= 1 || animator.Skeleton is not { } skeleton || animator.Renderer is not { Model: { } model } renderer) return;
        foreach (var way in model.Ways) renderer.Pose[way.Node] = PlaceOf(way, skeleton);
    }

    private static int[] Hashes(params string[] tags) => [.. tags.Select(AnimationName.Hash)];

    private void Follow(RunningState state)
    {
        if (Array.IndexOf(ApartTags, state.TagHash) >= 0) Share = 0;
        else if (Array.IndexOf(WholeTags, state.TagHash) >= 0) Share = 1;
        else if (Array.IndexOf(PartingTags, state.TagHash) >= 0) Share = 1 - Progress(state);
        else if (Array.IndexOf(ClosingTags, state.TagHash) >= 0) Share = Progress(state);
    }

    /// <summary>Progress of a state, interpolated between the last two steps.</summary>
    private float Progress(RunningState state)
    {
        float ahead = animator.Steps ? (1 - World.Clock.BetweenSteps) * Time.Clock.Step * animator.Pace / state.Seconds : 0;
        return Math.Clamp(state.Progress - ahead, 0, 1);
    }

    private Matrix4x4 PlaceOf(PartWay way, Skeleton skeleton)
    {
        float share = Smooth(Math.Clamp((Share - way.Leaves) / (way.Lands - way.Leaves), 0, 1));
        int last = way.Stops.Length - 1, from = last;
        while (way.Stops[from].Share > share) from--;
        var end = new PartStop(1, skeleton.Places[way.Node], skeleton.Turns[way.Node], skeleton.Plan.Scales[way.Node].Y);
        var (a, b) = (way.Stops[from], from == last ? end : way.Stops[from + 1]);
        var (before, after) = (way.Stops[Math.Max(from - 1, 0)], from + 2 <= last ? way.Stops[from + 2] : end);
        float length = b.Share - a.Share, t = (share - a.Share) / length, ease = Smooth(t);
        var leaving = Speed(before, b) * length;
        var arriving = Speed(a, after) * length;
        var place = Vector3.Lerp(a.Position, b.Position, ease) + t * (1 - t) * (leaving * (1 - t) - arriving * t);
        return Rotations.Compose(place, Quaternion.Slerp(a.Rotation, b.Rotation, t), new(float.Lerp(a.Size, b.Size, t)));
    }

    private static Vector3 Speed(in PartStop from, in PartStop to) => (to.Position - from.Position) / (to.Share - from.Share);

    private static float Smooth(float t) => t * t * (3 - 2 * t);
}

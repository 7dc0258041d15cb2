using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Moves.Skating;

/// <summary>Animates the board from the hero's back to below his feet and back again.</summary>
internal sealed class BoardView(ModelRenderer board)
{
    /// <summary>Metres by which it passes beside him on its way, and by which it rises while it flips.</summary>
    private const float Swing = 0.45f, FlipHeight = 0.22f;

    /// <summary>Shares of the jump's clip between which it flips.</summary>
    private const float FlipFrom = 0.08f, FlipTo = 0.66f;

    /// <summary>Degrees by which it leans into the sharpest bend.</summary>
    private const float Lean = 9;

    private static readonly int FlipTag = AnimationName.Hash("Flip"), TrickTag = AnimationName.Hash("Trick");

    /// <summary>Rotation on his back, where it stands on end with its wheels behind.</summary>
    private static readonly Quaternion Flat = Rotations.Euler(-90, 0, 0);

    private readonly Vector3 home = board.Transform.LocalPosition;

    /// <summary>Way in which it flips: to the side that he leans to as he jumps.</summary>
    private int side;

    public ModelRenderer Board => board;

    /// <summary>Whether he is in the midst of a trick, for which he needs his arms.</summary>
    public static bool IsTrick(Animator animator) => animator.State().TagHash is var tag && (tag == FlipTag || tag == TrickTag);

    /// <summary>Called once a frame, after the body has its pose.</summary>
    /// <param name="turned">Degrees by which he is shown turned in the air.</param>
    public void Show(Transform body, Animator animator, float turned, bool isUnEquipping)
    {
        var state = animator.State();
        float down = state.TagHash == PlayerAnimationsContainer.StartHash ? Numbers.SmoothStep(0, 1, (state.Progress - 0.2f) / 0.5f)
            : state.TagHash == PlayerAnimationsContainer.StopHash ? 0
            : isUnEquipping && state.Name == "Dismount" ? Numbers.SmoothStep(1, 0, (state.Progress - 0.25f) / 0.55f) : 1;
        float flip = state.TagHash == FlipTag ? Numbers.SmoothStep(0, 1, (state.Progress - FlipFrom) / (FlipTo - FlipFrom)) : 0;

        var bounds = board.Model!.Bounds;
        float bend = animator.GetNumber(HumanoidAnimationsContainer.SideHash);
        if (flip <= 0) side = bend > 0 ? 1 : -1;
        // It spins as it turns over, or one would not see it from behind him.
        float around = 360 * flip * side;
        var turn = body.Rotation * Rotations.Yaw(turned + around) * Rotations.Euler(0, 0, -around - Lean * bend) * Flat;
        var middle = body.ToWorld(Vector3.UnitY * (bounds.Size.Z / 2 + FlipHeight * MathF.Sin(flip * MathF.PI)));
        PutBack();
        var place = board.Transform;
        middle = Vector3.Lerp(place.ToWorld(bounds.Centre), middle, down) + body.Right * (Swing * MathF.Sin(down * MathF.PI));
        place.Rotation = Quaternion.Slerp(place.Rotation, turn, down);
        place.Position += middle - place.ToWorld(bounds.Centre);
    }

    public void PutBack()
    {
        if (board.IsAlive) (board.Transform.LocalPosition, board.Transform.LocalRotation) = (home, Quaternion.Identity);
    }
}

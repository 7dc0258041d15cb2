using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Boss;

/// <summary>Opens the door of the Snooze Cabinet during the special move that shows who sleeps behind it.</summary>
internal sealed class CabinetDoor(Animator animator, int node) : Component
{
    private const float OpenDegrees = 128;

    /// <summary>Shares of the clip at which the door begins to open and is open, and at which it begins to shut and is shut.</summary>
    private const float Opens = 0.07f, Open = 0.13f, Shuts = 0.85f, Shut = 0.9f;

    protected override void OnLateFrame()
    {
        var state = animator.State();
        if (state.NameHash != AnimationName.Hash(BossAnimations.SpecialMove)) return;
        float share = Numbers.SmoothStep(0, 1, (state.Progress - Opens) / (Open - Opens)) - Numbers.SmoothStep(0, 1, (state.Progress - Shuts) / (Shut - Shuts));
        var pose = animator.Renderer!.Pose;
        if (share > 0 && pose.Length > node) pose[node] = Matrix4x4.CreateRotationY(float.DegreesToRadians(share * OpenDegrees)) * pose[node];
    }
}

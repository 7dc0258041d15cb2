/*
 * Shows a seated person through a driving animation, with no body or hit source of its own. Setup
 * prepares the model, after which the other methods drive the animator: a beep, a death played
 * out, or a death already over.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The presenter of a person in a seat, without collisions. Parent it to the seat after <see cref="Setup"/>.</summary>
public sealed class TransportNPCPresenter : NPCPresenter
{
    public const string Machine = "people/driving";

    public static Template Template { get; } = new(nameof(TransportNPCPresenter), root => root.Add(new TransportNPCPresenter()));

    public override void Setup(BindoraContext context, SceneObject model, NPCStatus status, bool hideHat = false)
    {
        base.Setup(context, model, status, hideHat);
        // Has to follow the base call, which receives the model.
        GetMainCollider().IsEnabled = false;
        GetAnimator().Machine = World.Animation.GetMachine(Machine);
    }

    public void ApplyDieTriggerOnAnimator()
    {
        // The trigger lets the state machine play the death, whereas SetDeadStateInstant skips to
        // its end.
        GetAnimator().Pull(HumanoidAnimationsContainer.NpcDeadInCarHash);
        GetAnimator().Life!.IsAwake = false;
    }

    public void ApplyBeepTriggerOnAnimator() => GetAnimator().Pull(HumanoidAnimationsContainer.NpcBeepHash);

    public void SetDeadStateInstant()
    {
        // Progress 1 is the end of the state, so he appears already dead.
        GetAnimator().Play("Dead", progress: 1);
        GetAnimator().Life!.IsAwake = false;
    }
}

/*
 * Turns the start and end of a status effect into something the player sees. Update and Remove
 * pick a branch by the type of the effect: slowing goes to the player manager, while burning and
 * poison go through Show and Hide. Each of those two has one lasting Symptom, which remembers the
 * body and bone it is shown on and is used again for the next time.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Player;

/// <summary>Shows the hero's status effects on his body and on the HUD.</summary>
public sealed class StatusHelpers : ISubBean
{
    private readonly Symptom burning = new(SituationType.Burning, "BurningDescription");
    private readonly Symptom poisoned = new(SituationType.Poisoned, "PoisonedDescription");

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private INotification notification = null!;

    /// <summary>
    /// Asks for the present body at each call, which is how Show notices that he has changed it.
    /// Other types of effect are ignored.
    /// </summary>
    public void Update(StatusEffectStuff stuff, IPlayerManager playerManager)
    {
        switch (stuff)
        {
            // Has no look on the body, hence no Symptom: the amount is simply set again at each
            // update, and Remove resets it.
            case SlowingStatusEffectStuff slowing:
                playerManager.SetSlowing(slowing.SlowingAmount);
                notification.CreateNotification(SituationType.Slowing, "SlowingDescription", [], 0);
                break;
            case BurningStatusEffectStuff fire: Show(burning, fire, playerManager.GetCurrentPlayerPresenter()); break;
            case PoisonedStatusEffectStuff poison: Show(poisoned, poison, playerManager.GetCurrentPlayerPresenter()); break;
        }
    }

    /// <summary>Removes an effect; always true.</summary>
    public bool Remove(StatusEffectStuff stuff, IPlayerManager playerManager)
    {
        switch (stuff)
        {
            case SlowingStatusEffectStuff:
                playerManager.ResetSlowing();
                notification.RemoveNotification(SituationType.Slowing);
                break;
            case BurningStatusEffectStuff: Hide(burning); break;
            case PoisonedStatusEffectStuff: Hide(poisoned); break;
        }
        return true;
    }

    /// <summary>
    /// Shows a symptom on the hero's body. Effects are renewed all the time; only another body, or another part of it, needs new flames.
    /// </summary>
    private void Show(Symptom symptom, VisibleStatusEffectStuff stuff, IPlayerPresenter body)
    {
        // A body of null never equals the given one, so a hidden symptom gets past this check.
        if (symptom.Body == body && symptom.Bone == stuff.EffectBone) return;
        // Stopped before Look is set anew, because the same object serves the old and the new
        // effect. The offset below has three cases: zero on a bone, the former offset when it
        // moves from another body, and otherwise the effect's world position turned into the
        // body's own space. So flames that began 1 m above his origin stay 1 m above it on the
        // next body.
        if (symptom.Body != null) vfxManager.StopEffect(symptom.Look);
        // What sits on the body as a whole keeps its place on the next one.
        var offset = stuff.EffectBone != null ? Vector3.Zero
            : symptom.Body != null ? symptom.Look.Offset
            : body.GetTransform().ToLocal(stuff.EffectWorldPosition);
        // Hangs on the bone if one is named, else on the body as a whole.
        symptom.Look.Set(stuff.Effect, stuff.EffectBone is { } bone ? body.GetAnimator().GetBone(bone).Transform : body.GetTransform(), offset);
        (symptom.Body, symptom.Bone) = (body, stuff.EffectBone);
        vfxManager.PlayEffect(symptom.Look);
        notification.CreateNotification(symptom.Situation, symptom.TextKey, [], stuff.DurationTime);
    }

    private void Hide(Symptom symptom)
    {
        // Nothing is shown, so there is nothing to stop or remove.
        if (symptom.Body == null) return;
        // Null marks it as hidden, and the next Show then starts afresh even on the same body.
        symptom.Body = null;
        vfxManager.StopEffect(symptom.Look);
        notification.RemoveNotification(symptom.Situation);
    }

    private sealed class Symptom(SituationType situation, string textKey)
    {
        public SituationType Situation { get; } = situation;
        public string TextKey { get; } = textKey;
        public ParentedVFXParameters Look { get; } = new();
        /// <summary>
        /// Null while the symptom is hidden; Bone counts only while this is set.
        /// </summary>
        public IPlayerPresenter? Body { get; set; }
        public HumanBone? Bone { get; set; }
    }
}

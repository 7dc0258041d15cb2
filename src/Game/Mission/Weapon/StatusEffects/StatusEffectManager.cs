/*
 * Starts, refreshes, steps and ends status effects on targets that are known by integer id.
 * AddStatus finds the info by name, asks the target's receiver manager whether it ignores the
 * effect, then calls AddController, which restarts a running effect or creates a controller for a
 * new one. A controller stands both in a flat list for stepping and in a list per target for
 * lookup, and AddController and Remove must change the two together. OnStep drops completed
 * controllers before it updates those still listed. PostResolved has to run before AddStatus,
 * because it fills the table of infos.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>Runs a controller for each effect on each target. The target's own manager applies the consequences.</summary>
public sealed class StatusEffectManager : Component, IStatusEffectManager, IPostResolved
{
    /// <summary>
    /// Keyed by the info's own name and filled once in PostResolved, where a second info of the
    /// same name would throw.
    /// </summary>
    private readonly Dictionary<string, StatusEffectInfo> effectInfos = [];
    /// <summary>
    /// A target has an entry only while it has at least one effect, since Remove drops an emptied
    /// list. Lookups therefore treat a missing key as no effects.
    /// </summary>
    private readonly Dictionary<int, List<StatusEffectController>> controllersByTarget = [];
    private readonly List<StatusEffectController> controllers = [];

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    public void PostResolved()
    {
        foreach (var info in databaseManager.GetAllInfoByType<StatusEffectInfo>()) effectInfos.Add(info.GetName(), info);
        playerManager.AddListener<PlayerPresenterChangeEvent>(_ => MoveToNewBody(), EventContextType.Scene);
        slotsManager.AddListener<SlotsEquipmentEvent>(OnEquipmentChange, EventContextType.Scene);
    }

    /// <summary>
    /// The name None is ignored, while a name without an info throws. The ignore check is made
    /// once, for the target itself and not for its children.
    /// </summary>
    public void AddStatus(string statusEffectType, int targetID, int ownerID, Vector3 effectWorldPosition, BodyBone? effectRoot = null)
    {
        if (statusEffectType == StatusEffectType.None) return;
        if (!effectInfos.TryGetValue(statusEffectType, out var info))
            throw new ArgumentException($"StatusEffectManager: no StatusEffectInfo with type '{statusEffectType}'");
        if (universalDialer.Dial<IStatusEffectReceiverManager>(targetID).IsIgnoreStatusEffect(targetID, statusEffectType)) return;

        var size = targetID == playerManager.GetPlayerID() ? playerManager.GetPlayerEffectSize() : EffectSize.Default;
        var parameters = new StatusEffectParameters(targetID, ownerID, universalDialer, Clock, effectWorldPosition, effectRoot, size);
        AddController(info, parameters);
        // Reached even when the target's own effect was blocked or merely restarted. The children
        // share the owner, position, bone and size of the parent; only the id differs.
        if (!info.ApplyToChildrenIds || !universalDialer.Dial<IDialableManager>(targetID).GetChildrenIds(targetID, out var children)) return;
        for (int i = 0; i < children!.Count; i++) AddController(info, parameters with { TargetID = children[i] });
    }

    /// <summary>
    /// Null types ends all effects of the target, whereas an empty collection ends none.
    /// </summary>
    public void RemoveTargetStatusEffects(int targetID, IReadOnlyCollection<string>? types = null)
    {
        if (!controllersByTarget.TryGetValue(targetID, out var effects)) return;
        // A copy: undoing one effect may end others.
        foreach (var effect in effects.ToArray())
            if (types == null || types.Contains(effect.GetStatusEffectType())) Remove(effect);
    }

    /// <summary>
    /// Overwrites the caller's list, so it is left empty for a target without effects.
    /// </summary>
    public void GetStatuses(int id, List<string> statuses)
    {
        statuses.Clear();
        if (!controllersByTarget.TryGetValue(id, out var effects)) return;
        foreach (var effect in effects) statuses.Add(effect.GetStatusEffectType());
    }

    public bool IsThisStatusActive(int id, string status) => Find(id, status) != null;

    protected override void OnStep()
    {
        // Comes before the updates, so an effect that completes during its update stays listed
        // until the next step.
        RemoveCompletedControllers();
        // A target's manager may add and remove effects from inside its update, so the length is read anew each time.
        for (int i = 0; i < controllers.Count; i++) controllers[i].FixedUpdateStatusEffect();
    }

    /// <summary>
    /// A new kind of info needs an arm here. The throw comes before the controller enters either
    /// list, but after AddController has ended the removable effects.
    /// </summary>
    private static StatusEffectController GetController(StatusEffectInfo info, in StatusEffectParameters parameters) => info switch
    {
        BurningStatusEffectInfo burning => new BurningStatusEffectController(burning, parameters),
        PoisonedStatusEffectInfo poison => new PoisonedStatusEffectController(poison, parameters),
        DanceStatusEffectInfo dance => new DanceStatusEffectController(dance, parameters),
        TelekineticStatusEffectInfo hold => new TelekineticStatusEffectController(hold, parameters),
        FreezeStatusEffectInfo freeze => new FreezeStatusEffectController(freeze, parameters),
        HeatStatusEffectInfo heat => new HeatStatusEffectController(heat, parameters),
        SlowingStatusEffectInfo slowing => new SlowingStatusEffectController(slowing, parameters),
        _ => throw new ArgumentException($"The status effect {info} is of no known kind.", nameof(info)),
    };

    /// <summary>
    /// Matches on what the controller reports as its type, which must equal the name of its info,
    /// or AddController would start a second copy instead of restarting the first.
    /// </summary>
    private StatusEffectController? Find(int id, string status)
    {
        if (!controllersByTarget.TryGetValue(id, out var effects)) return null;
        foreach (var effect in effects)
            if (effect.GetStatusEffectType() == status) return effect;
        return null;
    }

    /// <summary>
    /// The order matters: a running effect is restarted without regard to blockers, and a blocked
    /// one returns before it can end the effects it would replace.
    /// </summary>
    private void AddController(StatusEffectInfo info, in StatusEffectParameters parameters)
    {
        int target = parameters.TargetID;
        if (Find(target, info.GetName()) is { } running)
        {
            running.ResetStatusEffect();
            return;
        }
        if (ContainsBlockingEffect(target, info)) return;
        DeleteRemovableEffects(target, info);

        var controller = GetController(info, parameters);
        if (!controllersByTarget.TryGetValue(target, out var effects)) controllersByTarget[target] = effects = [];
        effects.Add(controller);
        controllers.Add(controller);
        // Called once both lists hold the controller, so code that calls back into this manager
        // from here already finds the effect and restarts it rather than adding another.
        controller.InitStatusEffect();
    }

    private bool ContainsBlockingEffect(int targetId, StatusEffectInfo info)
    {
        foreach (var blocking in info.BlockingEffectNames)
            if (IsThisStatusActive(targetId, blocking.Name)) return true;
        return false;
    }

    private void DeleteRemovableEffects(int targetId, StatusEffectInfo info)
    {
        // If the target refuses to let the old effect go, it stays listed and the new one starts
        // beside it.
        foreach (var removable in info.RemovableEffectNames)
            if (Find(targetId, removable.Name) is { } old) Remove(old);
    }

    private void RemoveCompletedControllers()
    {
        // Runs backwards because Remove shortens the list, and checks the index again because one
        // removal may end others. With five controllers, if removing index 4 ends three more, one
        // is left: indices 3, 2 and 1 are skipped and 0 is still examined.
        for (int i = controllers.Count - 1; i >= 0; i--)
            if (i < controllers.Count && controllers[i].IsComplete) Remove(controllers[i]);
    }

    /// <summary>Ends an effect. One whose target refuses stays listed as complete, and so is asked again in every step.</summary>
    private void Remove(StatusEffectController controller)
    {
        // The second test fails when a nested call has already taken the controller out. Returning
        // then keeps the lookup below from throwing on a target whose entry is gone.
        if (!controller.RemoveStatusEffect() || !controllers.Remove(controller)) return;
        var effects = controllersByTarget[controller.TargetID];
        effects.Remove(controller);
        if (effects.Count == 0) controllersByTarget.Remove(controller.TargetID);
    }

    /// <summary>
    /// Hangs the player's effects on the same bone of the new model. An effect without a bone, or
    /// whose bone the new model lacks, is left as it was.
    /// </summary>
    private void MoveToNewBody()
    {
        if (!controllersByTarget.TryGetValue(playerManager.GetPlayerID(), out var effects)) return;
        var model = playerManager.GetCurrentPlayerPresenter().GetModelHelper();
        foreach (var effect in effects)
            if (effect.GetEffectBone() is { } old && model.GetBodyBone(old.BoneType) is { } bone)
                effect.ChangeEffectPosition(bone, effect.GetEffectPosition());
    }

    private void OnEquipmentChange(SlotsEquipmentEventParameters change)
    {
        // Only a change of archetype ends the player's effects; other equipment changes leave them
        // running.
        if (change.EquipmentType == EquipmentType.Archetype) RemoveTargetStatusEffects(playerManager.GetPlayerID());
    }
}

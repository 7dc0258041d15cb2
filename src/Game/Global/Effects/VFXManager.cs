/*
 * Routes effect calls to the effect registered under the name in the parameters. PostResolved
 * fills the table, so a call before it finds nothing. Plays and emissions pass through FindShown,
 * which may refuse them; stops go straight to the table. The frame and step hooks then drive the
 * effects that ask for updates and tidy the whole set at intervals.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Global.Effects;

[Singleton]
public sealed class VFXManager : Component, IVFXManager, IPostResolved
{
    private const float TidyPeriod = 0.5f;

    private readonly Dictionary<string, BaseVFX> effectsByName = [];
    private readonly List<BaseVFX> updatables = [];
    /// <summary>
    /// Names that get no warning: None from the start, others after their first one.
    /// </summary>
    private readonly HashSet<string> unknownNames = ["", VisualEffectType.None];
    private readonly HashSet<string> exhaustedNames = [];
    private readonly SlowUpdateProc tidy;

    [Inject] private IPoolManager poolManager = null!;
    private BaseVFX[] effects = [];
    private EffectCommand? command;
    private bool hideBlood;

    public VFXManager() => tidy = new(Tidy, TidyPeriod);

    /// <summary>The effects, of which the first with a name counts. Null for all effects of the game.</summary>
    public IReadOnlyList<BaseVFX>? Effects { get; init; }

    public void PostResolved()
    {
        effects = [.. Effects ?? EffectList.Load(World)];
        foreach (var effect in effects)
        {
            effect.Init(poolManager);
            // A later effect with a taken name is unreachable by name, but is still initialised
            // and tidied.
            effectsByName.TryAdd(effect.Type, effect);
            if (effect.NeedUpdate) updatables.Add(effect);
        }
        World.Commands.Add(command = new(this, effects));
    }

    public void EmitEffect(VFXParameters parameters) => FindShown(parameters)?.EmitEffect(parameters);

    public void PlayEffect(VFXParameters parameters) => FindShown(parameters)?.PlayEffect(parameters);

    public void PlayEffect(VFXParameters parameters, float timeShift) => FindShown(parameters)?.PlayEffect(parameters, timeShift);

    /// <summary>
    /// Skips FindShown, so an effect that is already playing can be stopped while blood is hidden
    /// or its copies are used up.
    /// </summary>
    public void StopEffect(VFXParameters parameters) => effectsByName.GetValueOrDefault(parameters.Type)?.StopEffect(parameters);

    public void EndBursts()
    {
        foreach (var effect in effects) effect.EndBursts();
    }

    public void HideBlood(bool value) => hideBlood = value;

    protected override void OnDestroy()
    {
        // The command is null if PostResolved has not run.
        if (command != null) World.Commands.Remove(command);
    }

    protected override void OnStep()
    {
        foreach (var effect in updatables) effect.FixedUpdateProcess();
    }

    protected override void OnLateFrame()
    {
        foreach (var effect in updatables) effect.LateUpdateProcess();
        tidy.ProceedOnFixedUpdate();
    }

    /// <summary>
    /// Returns null when the call should show nothing. Add is true just the first time, so a
    /// missing name or a shortage of copies is logged once per name and not on each shot.
    /// </summary>
    private BaseVFX? FindShown(VFXParameters parameters)
    {
        string name = parameters.Type;
        if (name == VisualEffectType.HitBlood && hideBlood) return null;
        if (!effectsByName.TryGetValue(name, out var effect))
        {
            if (unknownNames.Add(name)) World.Log.Warn($"There is no effect \"{name}\".");
        }
        else if (effect.HasCopyFor(parameters)) return effect;
        else if (exhaustedNames.Add(name)) World.Log.Warn($"All copies of the effect \"{name}\" are in use, so some things go without it.");
        return null;
    }

    private void Tidy()
    {
        foreach (var effect in effects) effect.Tidy();
    }
}

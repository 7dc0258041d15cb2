using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Effects;

[Singleton]
public sealed class VFXManager : Component, IVFXManager, IPostResolved
{
    private const string Blood = "Hit/Blood";
    private const float TidyPeriod = 5;

    private readonly Dictionary<string, BaseVFX> effectsByName = [];
    private readonly List<BaseVFX> updatables = [];
    private readonly SlowUpdateProc tidy;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    private IReadOnlyList<BaseVFX> effects = [];
    private bool hideBlood;

    public VFXManager() => tidy = new(Tidy, TidyPeriod);

    /// <summary>The first of each name counts. None: all effects of the game.</summary>
    public IReadOnlyList<BaseVFX>? Effects { get; init; }

    public void PostResolved()
    {
        effects = Effects ?? EffectList.Load(World);
        foreach (var effect in effects)
        {
            effect.Init(poolManager);
            effectsByName.TryAdd(effect.Type, effect);
            if (effect.NeedUpdate) updatables.Add(effect);
        }
    }

    public void EmitEffect(VFXParameters parameters) => FindShown(parameters)?.EmitEffect(parameters);

    public void PlayEffect(VFXParameters parameters) => FindShown(parameters)?.PlayEffect(parameters);

    public void PlayEffect(VFXParameters parameters, float timeShift) => FindShown(parameters)?.PlayEffect(parameters, timeShift);

    public void StopEffect(VFXParameters parameters) => effectsByName.GetValueOrDefault(parameters.Type)?.StopEffect(parameters);

    public void HideBlood(bool value) => hideBlood = value;

    protected override void OnStep()
    {
        foreach (var effect in updatables) effect.FixedUpdateProcess();
    }

    protected override void OnLateFrame()
    {
        foreach (var effect in updatables) effect.LateUpdateProcess();
        tidy.ProceedOnFixedUpdate();
    }

    private BaseVFX? FindShown(VFXParameters parameters)
        => parameters.Type == Blood && !IsBloodShown() ? null : effectsByName.GetValueOrDefault(parameters.Type);

    /// <summary>Asked at each hit, so that the player's choice counts at once.</summary>
    private bool IsBloodShown() => !hideBlood && preferenceManager.LoadValue(OptionsKeysContainer.ShowBlood, true);

    private void Tidy()
    {
        foreach (var effect in effects) effect.ForgetDestroyed();
    }
}

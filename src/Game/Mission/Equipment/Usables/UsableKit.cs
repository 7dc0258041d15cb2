using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Mission.Equipment.Usables;

/// <summary>A kit that restores health, armour, stamina or the vehicle, by a key or automatically when that runs low.</summary>
internal abstract class UsableKit<TInfo>(InventoryManager inventory, TInfo info, GameStatisticsType statistic)
    : BaseUsableItem(inventory, info.GetName()) where TInfo : ItemInfo
{
    [Inject] protected IStatsManager StatsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    private readonly ParentedVFXParameters vfxParams = new();

    public sealed override bool CanUse => ItemCount > 0 && IsPlayerAlive && IsNeeded;

    protected TInfo Info => info;

    /// <summary>How much there is of what it fills, and the most that there can be.</summary>
    protected abstract (float Current, float Max) Reserve { get; }

    protected virtual bool IsNeeded => Reserve.Current < Reserve.Max;

    protected bool IsPaused => Clock.Scale <= 0;

    public sealed override bool UseItem()
    {
        if (!CanUse) return false;
        soundManager.Play(info.UseSound.Name, 0);
        vfxParams.Set(info.VisualEffect, PlayerManager.GetCurrentPlayerPresenter().GetTransformForEffects(), Vector3.Zero);
        vfxManager.PlayEffect(vfxParams);

        // Spent first: whoever hears of the change may ask for the next kit at once.
        DecreaseItemCount();
        Apply();
        gameStatisticsManager.SendSimpleEvent(statistic, 1);
        return true;
    }

    public override void ProcessUpdate()
    {
        if (CanAutoUse && !IsPaused && CanUse && Reserve.Current <= Reserve.Max * info.ValuePercentForAuto) UseItem();
    }

    protected abstract void Apply();
}

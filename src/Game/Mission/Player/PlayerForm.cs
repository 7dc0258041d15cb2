using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor.OnFoot;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero's present form: his own, a robot, a monster.</summary>
internal sealed class PlayerForm : ISubBean, IPostInject
{
    private const float PreferredArchetypeSlowUpdateTime = 5;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    private SlowUpdateProc countTime = null!;
    private Resists? resists;

    public ArchetypeInfo Info { get; private set; } = null!;

    /// <summary>Figure of the present form. A form without one borrows the hero's, with its size and weight.</summary>
    public PlayerModelInfo Model { get; private set; } = null!;

    /// <summary>Reduction of damage of his form while he is on his feet.</summary>
    public PlayerDamageReduceConfig DamageReduceConfig => databaseManager.GetInfo(Info.DamageReduceConfig);

    public void PostInject()
    {
        countTime = new(CountTime, PreferredArchetypeSlowUpdateTime);
        Take(slotsManager.GetEquippedArchetype()?.GetName() ?? ArchetypeInfo.Default);
    }

    public void Take(string archetypeName)
    {
        Info = databaseManager.GetInfo<ArchetypeInfo>(archetypeName);
        resists = Info.Resists.IsNone ? null : databaseManager.GetInfo(Info.Resists);
        Model = databaseManager.GetInfo(Info.PlayerModelName);
        if (Model.Model.Length == 0) Model = databaseManager.GetInfo<PlayerModelInfo>(PlayerModelInfo.Default);
    }

    /// <summary>Changes from man to monster, or back.</summary>
    public void EquipNext()
    {
        if (Info is MutantArchetypeInfo mutant) slotsManager.EquipItem(mutant.NextArchetypeName.Name);
    }

    /// <summary>Changes a robot or monster back to himself: no cell is large enough for it.</summary>
    public void FitIntoCell()
    {
        if (!OnFootTraits.Of(Info).HasHandsFree) slotsManager.UnequipItem(Info.GetName());
    }

    public float Resist(DamageType damageType, float damage) => resists?.CalculateDamageByResistance(damageType, damage) ?? damage;

    public bool IsImmune(DamageType damageType) => resists?.GetResistValue(damageType) >= 1;

    /// <summary>Called once a physics step.</summary>
    public void Process() => countTime.ProceedOnFixedUpdate();

    private void CountTime()
        => gameStatisticsManager.SendEventWithID(GameStatisticsType.PreferredArchetype, Info.GetName(), PreferredArchetypeSlowUpdateTime);
}

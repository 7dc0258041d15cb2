using Halyard.Game.Content;
using Halyard.Game.Content.Stats;

namespace Halyard.Game.Mission.Equipment.Usables;

/// <summary>Heals partly at once and the rest over time. A second kit replaces what is left of the first.</summary>
internal sealed class UsableMedKit(InventoryManager inventory, MedKitInfo info) : UsableKit<MedKitInfo>(inventory, info, GameStatisticsType.UseMedKit)
{
    private float regenHPTotal, regenHPPerSecond;

    protected override (float Current, float Max) Reserve => (PlayerManager.GetPlayerHP(), PlayerManager.GetPlayerMaxHP());

    public float GetInstantlyRestoredHP(out float restoredHPTotal)
    {
        restoredHPTotal = Reserve.Max * (Info.RestoreHPPercent + StatsManager.GetStatValue(StatTypes.MedKitPower));
        return restoredHPTotal * Info.InstantlyRestorePercent;
    }

    public bool IsRegenActive() => regenHPTotal > 0;

    public float GetTeammateMedKitPower() => Info.TeammateRestoreHPPercent;

    public override void ProcessUpdate()
    {
        if (IsRegenActive() && !IsPaused) Regenerate();
        if (!IsRegenActive()) base.ProcessUpdate();
    }

    protected override void Apply()
    {
        float atOnce = GetInstantlyRestoredHP(out float total);
        PlayerManager.HealPlayer(atOnce);
        regenHPTotal = total - atOnce;
        regenHPPerSecond = regenHPTotal / Info.RegenDuration;
    }

    private void Regenerate()
    {
        // It does not go on filling the bar of somebody who has lost.
        if (!IsNeeded || !IsPlayerAlive)
        {
            regenHPTotal = 0;
            return;
        }

        float share = Math.Min(regenHPTotal, regenHPPerSecond * Clock.Delta);
        regenHPTotal -= share;
        PlayerManager.HealPlayer(share);
    }
}

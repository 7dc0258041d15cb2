namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>A quest encounter with a siege, which may be over before the hero has come.</summary>
public sealed class ZombieQuestRandomEncounterInfo : QuestRandomEncounterInfo
{
    public override BaseRandomEncounterController CreateController() => new ZombieQuestRandomEncounterController(this);
}

internal sealed class ZombieQuestRandomEncounterController(ZombieQuestRandomEncounterInfo info) : QuestRandomEncounterController(info)
{
    public override bool IsActual() => !PseudoActivities.IsActivityActive(PseudoActivityGroup) && base.IsActual();
}

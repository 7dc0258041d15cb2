namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>The same for a siege, which may also be over before the hero has come.</summary>
public sealed class ZombieQuestRandomEncounterInfo : QuestRandomEncounterInfo
{
    public override BaseRandomEncounterController CreateController() => new ZombieQuestRandomEncounterController(this);
}

internal sealed class ZombieQuestRandomEncounterController(ZombieQuestRandomEncounterInfo info) : QuestRandomEncounterController(info)
{
    public override bool IsActual() => !PseudoActivities.IsActivityActive(PseudoActivityGroup) && base.IsActual();
}

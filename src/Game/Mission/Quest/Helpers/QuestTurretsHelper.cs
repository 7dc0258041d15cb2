using Halyard.Game.Mission.Activity;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The turrets of a quest.</summary>
internal sealed class QuestTurretsHelper(QuestReferencesContainer refs) : Helper
{
    public void SpawnTurrets(IEnumerable<Standpoint> turrets)
        => refs.StaticTurretManager.SpawnQuestTurrets([.. turrets.Select(point => new TurretContainer(refs.GeneratorIdInstance.GetUniqueID(), point))]);

    public override void ResetHelper() => refs.StaticTurretManager.RemoveQuestTurrets();
}

using Halyard.Game.Content;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The turrets of a quest.</summary>
internal sealed class QuestTurretsHelper(QuestReferencesContainer refs) : Helper
{
    public void SpawnTurrets(Key<TurretInfo> kind, IEnumerable<Standpoint> turrets) => refs.StaticTurretManager
        .SpawnQuestTurrets([.. turrets.Select(point => new TurretContainer(refs.GeneratorIdInstance.GetUniqueID(), kind, point))]);

    public override void ResetHelper()
    {
        refs.StaticTurretManager.RemoveQuestTurrets();
        refs.StaticTurretManager.RecallTurrets();
    }
}

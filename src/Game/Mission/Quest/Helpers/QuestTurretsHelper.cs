/*
 * Hands a quest's turrets to the turret manager, which holds them; nothing is kept here, so
 * ResetHelper can only ask it to remove them all together and then recall turrets.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>The turrets of a quest.</summary>
internal sealed class QuestTurretsHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IStaticTurretManager staticTurretManager = null!;

    /// <summary>
    /// Every point becomes a turret of the same kind with an id of its own.
    /// </summary>
    public void SpawnTurrets(Key<TurretInfo> kind, IEnumerable<Standpoint> turrets) => staticTurretManager
        .SpawnQuestTurrets([.. turrets.Select(point => new TurretContainer(generatorID.GetUniqueID(), kind, point))]);

    public override void ResetHelper()
    {
        staticTurretManager.RemoveQuestTurrets();
        staticTurretManager.RecallTurrets();
    }
}

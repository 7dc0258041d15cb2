using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>What a quest does to the hero.</summary>
internal sealed class QuestPlayerHelper(QuestReferencesContainer refs) : Helper
{
    private const float CleaningRadiusForPlayerTeleportation = 2;

    /// <summary>False where his control mode refuses.</summary>
    public bool TeleportPlayer(Standpoint point, bool isForceTeleport)
    {
        refs.Helpers.SpawnCleaner.Clear(point.Position, CleaningRadiusForPlayerTeleportation);
        return refs.PlayerManagerInstance.TeleportPlayer(point.Position, point.Rotation, isForceTeleport, 0);
    }
}

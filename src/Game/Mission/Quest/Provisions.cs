using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

/// <summary>What the hero brought to a quest. Whoever restarts it has as good a chance as the first time, however badly that went.</summary>
internal sealed class Provisions : ISubBean
{
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly Dictionary<string, int> rounds = [];

    public void Count()
    {
        foreach (var ammo in databaseManager.GetAllInfoByType<AmmoInfo>()) rounds[ammo.GetName()] = storageManager.GetItemCount(ammo.GetName());
    }

    /// <summary>Heals him, and gives him back the rounds that he has fired since.</summary>
    public void Restore()
    {
        if (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive) playerManager.RefreshPlayer();
        foreach (var (ammo, count) in rounds)
            if (storageManager.GetItemCount(ammo) < count) storageManager.SetItemCount(ammo, count, forceSave: false);
    }
}

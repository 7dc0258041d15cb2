using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// What the hero brings to a quest. He begins it rested, or a menu would lead him from one fight into the next half dead, and whoever restarts it has as good a
/// chance as the first time.
/// </summary>
internal sealed class Provisions : ISubBean
{
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly Dictionary<string, int> rounds = [];

    /// <summary>Heals him, and counts his rounds.</summary>
    public void Begin()
    {
        if (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive) playerManager.RefreshPlayer();
        foreach (var ammo in databaseManager.GetAllInfoByType<AmmoInfo>()) rounds[ammo.GetName()] = storageManager.GetItemCount(ammo.GetName());
    }

    /// <summary>Gives him back the rounds that he has fired since.</summary>
    public void Restore()
    {
        foreach (var (ammo, count) in rounds)
            if (storageManager.GetItemCount(ammo) < count) storageManager.SetItemCount(ammo, count, forceSave: false);
    }
}

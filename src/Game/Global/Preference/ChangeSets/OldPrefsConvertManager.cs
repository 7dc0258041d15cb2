using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference.ChangeSets;

public interface IOldPrefsConvertManager : IBean;

/// <summary>Pays out what the migrations have noted: the balance of the oldest save format, and compensation for removed weapons.</summary>
[Singleton]
public sealed class OldPrefsConvertManager : Component, IOldPrefsConvertManager
{
    private const string RemovedItemCompensationTitleKey = "RemovedItemCompensationTitleKey";

    [Inject] private BindoraContext context = null!;

    /// <summary>Icon of the notice.</summary>
    public string GetOldPrefsNotificationImage { get; init; } = "money";

    /// <summary>Waits for the first frame: the pop-up needs the texts, and the menu under it.</summary>
    protected override void OnStart()
    {
        var transfer = context.InjectDependenciesTo(new Payout(OldPrefsConvert.TransferringMoneyKey, OldPrefsConvert.TransferringGemsKey));
        if (transfer.IsDue) context.InjectDependenciesTo<OldPrefsApplier>().SetReward(transfer, GetOldPrefsNotificationImage);
        context.InjectDependenciesTo(new Payout(RemoveWeaponsWithCompensation.CompensationMoneyKey, RemoveWeaponsWithCompensation.CompensationGemsKey))
            .GiveRewards(RemovedItemCompensationTitleKey);
    }
}

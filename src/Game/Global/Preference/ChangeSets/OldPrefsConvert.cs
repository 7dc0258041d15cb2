namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>Converts the totals of the oldest save format, which are unencrypted in the store, into money and gems to be paid out.</summary>
public sealed class OldPrefsConvert : ChangeSet
{
    public const string TransferringMoneyKey = "TransferingMoneyKey", TransferringGemsKey = "TransferingGemsKey";

    private const string TotalReceivedMoneyKey = "v1_3_TotalReceivedMoneyPlayerInfo", TotalExchangedGemsKey = "v1_3_TotalExchangedGemsPlayerInfo",
        AllReceivedGemsKey = "v1_3_AllReceivedGemsPlayerInfo";

    /// <summary>Money per exchanged gem in the old format. The gems are refunded, so that money is not.</summary>
    private const int OldGemExchangeMultiplier = 80;

    protected override bool ApplyChanges()
    {
        long money = Total(TotalReceivedMoneyKey), exchanged = Total(TotalExchangedGemsKey), gems = Total(AllReceivedGemsKey);
        if (money == 0 && exchanged == 0 && gems == 0) return true;
        AddPayout(TransferringMoneyKey, Math.Max(0, money - OldGemExchangeMultiplier * exchanged));
        AddPayout(TransferringGemsKey, gems);
        return true;
    }

    private long Total(string key) => Store.GetText(key) is { Length: > 0 } text ? Math.Abs((long)serializer.Deserialize<int>(text)) : 0;
}

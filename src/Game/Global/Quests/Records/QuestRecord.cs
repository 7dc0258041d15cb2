using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>The definition of a quest; content/quests/README.md explains the fields. It has no state.</summary>
public sealed class QuestRecord
{
    public QuestRecord(string questId, QuestData data)
    {
        QuestId = questId;
        TasksTemplate = data;
        TitleKey = data.Name("titleKey", NameKind.Text);
        DescriptionKey = data.Name("descriptionKey", NameKind.Text);
        AnalyticId = data.Value.Text("analyticId", questId);
        QuestSprite = data.Name("questSprite", NameKind.Icon, null);
        MapIconType = data.Choice("mapIconType", MapIconType.None);
        StartPoint = data.FindPoint("start");
        EndPoint = data.FindPoint("end");
        QuestDependency = data.NameList("questDependency", NameKind.Quest);
        IsRepeatable = data.Flag("isRepeatable");
        IsManualActivation = data.Flag("manualActivation");
        IsNeedTeleportToStartPoint = data.Flag("isNeedTeleportToStartPoint", true) && StartPoint != null;
        LetsGoBack = data.Flag("letsGoBack");
        DontShowStartOffer = data.Flag("dontShowStartOffer");
        ConfirmReplica = data.Find("confirm") is { } question ? new(question) : null;
        NeedPreparation = data.Flag("needPreparation");
        QuestItemsSuggestion = [.. data.Keys<ShopItemInfo>("questItemsSuggestion").Select(key => key.Name)];
        AvailableShopCategories = data.Choices<ShopCategory>("availableShopCategories");
        WeaponRequirement = data.Choice("weaponRequirement", ShopCategory.None);
        WeaponTierRecommendation = data.Choice("weaponTierRecommendation", default(WeaponTier));
        AvailableArchetypes = data.Keys<ArchetypeInfo>("availableArchetypes");
        LockChangeWeapon = data.Flag("lockChangeWeapon");
        PassersByKeepOut = data.Flag("passersByKeepOut");
        OffersAdvert = data.Flag("offersAdvert", true);
        NeedSendNotification = data.Flag("needSendNotification", true);
        IsUnFailable = data.Flag("isUnFailable");
        IsFarmQuest = data.Flag("isFarmQuest");
        IsRaceQuest = data.Flag("isRaceQuest");
        IsTimeQuest = data.Flag("isTimeQuest");
        BlockStatsSending = data.Flag("blockStatsSending");
        IsWeaponTrial = data.Flag("isWeaponTrial");
        OfferContainer = data.Find("offer") is { } offer ? new(offer.Key<ShopItemInfo>("itemName").Name, offer.Number("discount")) : null;
        RewardContainers = new(data.List("rewards", RewardContainer.Read));
        StarThresholds = new(data.List("stars", Threshold.Read));
        if (StarThresholds.MaxStars > StarThresholdContainer.MostStars) data.Value.Get("stars").Fault("A quest has at most three stars.");
        if (StartPoint == null && !IsManualActivation) data.Value.Fault("\"start\" is missing, and nobody else starts this quest.");
    }

    public string QuestId { get; }

    /// <summary>The quest's data, from which each run creates its tasks.</summary>
    public QuestData TasksTemplate { get; }

    public string TitleKey { get; }
    public string DescriptionKey { get; }
    public string AnalyticId { get; }
    public string? QuestSprite { get; }
    public MapIconType MapIconType { get; }
    public QuestPoint? StartPoint { get; }

    /// <summary>Where the hero is moved when the quest ends, whatever its outcome.</summary>
    public QuestPoint? EndPoint { get; }

    public IReadOnlyList<string> QuestDependency { get; }
    public bool IsRepeatable { get; }
    public bool IsManualActivation { get; }
    public bool IsNeedTeleportToStartPoint { get; }

    /// <summary>Whether a hero whom a menu took to the start is back where he was when he gives up.</summary>
    public bool LetsGoBack { get; }

    public bool DontShowStartOffer { get; }
    public ConfirmDialogLocalizedReplica? ConfirmReplica { get; }
    public bool NeedPreparation { get; }
    public IReadOnlyList<string> QuestItemsSuggestion { get; }
    public IReadOnlyList<ShopCategory> AvailableShopCategories { get; }
    public ShopCategory WeaponRequirement { get; }
    public WeaponTier WeaponTierRecommendation { get; }
    public IReadOnlyList<Key<ArchetypeInfo>> AvailableArchetypes { get; }

    public bool LockChangeWeapon { get; }

    /// <summary>Whether passers-by stay out of its fights, for a player who could not tell why they hit him.</summary>
    public bool PassersByKeepOut { get; }

    /// <summary>Whether an advert may double its prize. Not where the story is at its most serious.</summary>
    public bool OffersAdvert { get; }

    public bool NeedSendNotification { get; }
    public bool IsUnFailable { get; }
    public bool IsFarmQuest { get; }
    public bool IsRaceQuest { get; }
    public bool IsTimeQuest { get; }
    public bool BlockStatsSending { get; }

    /// <summary>Whether the hero borrows the weapon that the phone offers him.</summary>
    public bool IsWeaponTrial { get; }

    public OfferContainer? OfferContainer { get; }
    public RewardContainers RewardContainers { get; }
    public StarThresholdContainer StarThresholds { get; }
    public bool IsStarable => StarThresholds.MaxStars > 0;

    /// <summary>Whether the quest is unlocked. Never true of one that waits for manual activation.</summary>
    public bool IsAllDependenciesAreEliminated(IQuestStatus status) => !IsManualActivation && QuestDependency.All(status.IsQuestFinished);

    /// <summary>Whether the quest is finished and not repeatable.</summary>
    public bool IsOver(IQuestStatus status) => !IsRepeatable && status.IsQuestFinished(QuestId);

    public override string ToString() => QuestId;
}

/*
 * Keeps the rewards of won challenges until the player collects them. Add sums a reward into a
 * dictionary held by the world's companion object, and Remind puts up one notice for each
 * challenge that has something waiting. The button of the notice calls Collect, which takes the
 * sum out and pays it.
 */
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Rewards;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Quest.Challenges;

internal readonly record struct ChallengeReward(int Money, int Experience)
{
    public static ChallengeReward operator +(ChallengeReward one, ChallengeReward other) => new(one.Money + other.Money, one.Experience + other.Experience);
}

/// <summary>Unclaimed rewards by challenge. They are kept for the next mission.</summary>
internal sealed class CompletedChallengeCollection
{
    public Dictionary<string, ChallengeReward> Rewards { get; } = [];
}

/// <summary>Shows a notice for each unclaimed reward.</summary>
internal sealed class Rewarder(World world) : ISubBean
{
    public const string NotificationKey = "ChallengeCompletedNotificationKey";

    /// <summary>
    /// Notices now on show, by challenge name. An entry keeps Remind from putting up a second one.
    /// </summary>
    private readonly Dictionary<string, int> createdNotificationId = [];
    private readonly Dictionary<string, ChallengeReward> completed = world.Companion<CompletedChallengeCollection>().Rewards;

    [Inject] private IGameNotificationsManager notifications = null!;
    [Inject] private IRewardManager rewardManager = null!;

    public void Add(Challenge challenge, ChallengeReward reward)
    {
        // A challenge without an entry starts from the default, which is zero: 100 waiting and 150
        // new make 250.
        completed[challenge.GetName()] = completed.GetValueOrDefault(challenge.GetName()) + reward;
        Remind(challenge);
    }

    public void Remind(Challenge challenge)
    {
        string name = challenge.GetName();
        if (!completed.ContainsKey(name) || createdNotificationId.ContainsKey(name)) return;
        // The notice holds the name and no amount, so one already on show pays whatever has been
        // added since. Its removal frees the name for a later reminder.
        var notice = new GameNotification(notifications.GetNotificationBackgroundIcon(BackgroundType.Default), challenge.Icon, new(challenge.TitleKey),
            new(NotificationKey), removeCallback: () => createdNotificationId.Remove(name), effectType: NotificationEffectType.ChallengeRewardEffect)
            { Priority = GameNotificationPriority.Standard };
        (notice.ViewParams.Button.ButtonClickAction, notice.ViewParams.Button.ButtonTextKey) = (() => Collect(name), ClaimNotices.RewardKey);
        createdNotificationId[name] = notifications.RegisterGameNotification(notice);
    }

    private void Collect(string name)
    {
        // Taken out before paying, so a second click finds nothing and pays nothing.
        if (completed.Remove(name, out var reward))
            rewardManager.ShowAndGiveReward(reward.Experience, [new(new(CurrencyInfo.Money), reward.Money)], RewardedAdsPlacements.DblChallenge);
    }
}

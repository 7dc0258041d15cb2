/*
 * Chooses when the old balance is paid and leaves the payment itself to Payout. SetReward starts
 * it, and every scene load then checks the game mode until GiveRewards ends the listening. The
 * menu pays directly, while the open city registers a notice whose button pays.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>Pays the balance of an old save at the next good moment: on arrival in the menu, or when a notice in the open city is accepted.</summary>
internal sealed class OldPrefsApplier : ISubBean
{
    private const string OldPrefsNotificationTitleKey = "OldPrefsNotificationTitleKey", OldPrefsNotificationMessageKey = "OldPrefsNotificationMessageKey",
        OldPrefsRewardTitleKey = "OldPrefsRewadTitleKey";

    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    private Payout transfer = null!;
    private string oldPrefsNotificationImage = "";
    /// <summary>
    /// Id of the registered notice, or null before there is one. It prevents a second notice when
    /// the city loads again, and lets the menu remove the first.
    /// </summary>
    private int? notice;

    public void SetReward(Payout rewards, string notificationImage)
    {
        (transfer, oldPrefsNotificationImage) = (rewards, notificationImage);
        // Listening has to begin before the direct call below, which may pay at once and remove
        // the listener; the other way round it would stay registered.
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Global);
        // The program's first scene is there already.
        OnSceneLoaded(default);
    }

    private void OnSceneLoaded(SceneEventParameters scene)
    {
        string mode = gameModeManager.CurrentGameMode();
        // During the tutorial nothing is paid in the menu, and the next scene load checks again.
        if (mode == GameModeType.None && !gameConditionManager.IsTutorialActive())
        {
            GiveRewards();
            if (notice is { } id) gameNotificationsManager.RemoveGameNotification(id);
        }
        else if (mode == GameModeType.GlobalGame) notice ??= SendNotice();
    }

    private int SendNotice()
    {
        var notification = new GameNotification(gameNotificationsManager.GetNotificationBackgroundIcon(BackgroundType.Default), oldPrefsNotificationImage,
            new(OldPrefsNotificationTitleKey), new(OldPrefsNotificationMessageKey), contextType: EventContextType.Global)
        {
            Priority = GameNotificationPriority.Major,
        };
        notification.ViewParams.Button.ButtonClickAction = () =>
        {
            // The menu opens first because the payout shows its pop-up there.
            canvasManager.OpenGlobalView(GlobalView.Menu);
            GiveRewards();
        };
        return gameNotificationsManager.RegisterGameNotification(notification);
    }

    private void GiveRewards()
    {
        // Calling this twice does no harm, since Payout returns once its saved amounts are 0.
        transfer.GiveRewards(OldPrefsRewardTitleKey);
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Global);
    }
}

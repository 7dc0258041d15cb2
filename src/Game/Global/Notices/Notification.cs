using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Global.Notices;

/// <summary>The situation notice: an entry of the strip that names the hero's situation, with a bar that drains.</summary>
public sealed class Notification : Component, INotification, IPostResolved
{
    /// <summary>Level of the bar below which a notice ends.</summary>
    private const float SliderValueDelta = 0.01f;
    private const float TimeBetweenNotifications = 3;

    /// <summary>Share of his breath from which on the notice warns in red.</summary>
    private const float ShortBreath = 0.25f;

    private readonly record struct NotificationsType(Colour BackgroundIcon, string Icon, bool IsSliderEnabled);

    private static readonly Dictionary<SituationType, NotificationsType> NotificationTypes = new()
    {
        [SituationType.Drowning] = new(Palette.Blue, "breath", true),
        [SituationType.Burning] = new(Palette.Red, "flame", true),
        [SituationType.Poisoned] = new(Palette.Red, "poison", true),
        [SituationType.Slowing] = new(Palette.Blue, "clock", false),
        [SituationType.Rusting] = new(Palette.Red, "repair", false),
        [SituationType.Stranded] = new(Palette.Blue, "submarine", false),
        [SituationType.Wedged] = new(Palette.Red, "weight", false),
        [SituationType.EngineDrowned] = new(Palette.Red, "repair", false),
        [SituationType.Aground] = new(Palette.Blue, "warning", false),
        [SituationType.TakeOff] = new(Palette.Blue, "up", false),
        [SituationType.NoParachute] = new(Palette.Red, "parachute", false),
        [SituationType.TaskFirst] = new(Palette.Blue, "lock", false),
        [SituationType.NothingToLift] = new(Palette.Blue, "weight", false),
        [SituationType.NoThrow] = new(Palette.Blue, "hook", false),
        [SituationType.NoWayIn] = new(Palette.Blue, "car", false),
        [SituationType.NoKick] = new(Palette.Blue, "kick", false),
        [SituationType.LockedPlane] = new(Palette.Blue, "lock", false),
        [SituationType.VehicleAblaze] = new(Palette.Red, "flame", false),
        [SituationType.BuffActivated] = new(Palette.Teal, "up", true),
        [SituationType.BuffDeactivated] = new(Palette.Blue, "down", false),
    };

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private GameNotification entry = new(null, null, default) { Priority = GameNotificationPriority.Major };
    private SituationType notificationType;
    private float timeLeft, notificationDuration;
    private float breathValue, maxBreathValue;
    private float quietLeft;

    public SituationType Current => notificationType;

    public void PostResolved() => loadSceneManager.AddListener<UnloadSceneEvent>(left =>
    {
        // What ails the hero ends with his mission.
        if (left.SceneContainer.SceneType == SceneType.Mission) RemoveNotification(SituationType.None);
    }, EventContextType.Global);

    public void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime)
    {
        if (!NotificationTypes.ContainsKey(situationType))
            throw new ArgumentOutOfRangeException(nameof(situationType), situationType, "It has no notice.");
        if (quietLeft > 0 || notificationType != SituationType.None && !IsLasting(situationType)) return;

        // The strip's entry is the same for all, and the last one may have folded.
        if (notificationType != situationType) entry.ViewParams.FoldsAt = null;
        notificationType = situationType;
        timeLeft = notificationDuration = notificationDurationTime;
        entry.LocalName = new(localizationKey, parameters);
    }

    public void RemoveNotification(SituationType situationType)
    {
        if (situationType != SituationType.None && situationType != notificationType) return;

        gameNotificationsManager.RemoveGameNotification(entry.Id);
        (entry.Id, notificationType, quietLeft) = (GameNotification.NoId, SituationType.None, TimeBetweenNotifications);
    }

    public void SetBreathParameters(float playerBreathValue, float playerMaxBreathValue)
        => (breathValue, maxBreathValue) = (playerBreathValue, playerMaxBreathValue);

    protected override void OnFrame()
    {
        if (quietLeft > 0) quietLeft -= Clock.Delta;
        if (notificationType == SituationType.None) return;

        var (value, maxValue) = notificationType == SituationType.Drowning ? (breathValue, maxBreathValue) : (timeLeft, notificationDuration);
        if (value / maxValue >= SliderValueDelta || (IsLasting(notificationType) && notificationDuration == 0)) Publish(value, maxValue);
        else RemoveNotification(SituationType.None);
        if (notificationDuration > 0) timeLeft -= Clock.Delta;
    }

    /// <summary>Whether a notice takes the place of others, and without a duration stays until it is taken away.</summary>
    private static bool IsLasting(SituationType type)
        => type is SituationType.Drowning or SituationType.Slowing or SituationType.Rusting or SituationType.Stranded or SituationType.Wedged
            or SituationType.EngineDrowned or SituationType.VehicleAblaze or SituationType.Aground or SituationType.TakeOff or SituationType.NoParachute
            or SituationType.TaskFirst or SituationType.NothingToLift or SituationType.NoThrow or SituationType.NoWayIn
            or SituationType.NoKick or SituationType.LockedPlane;

    private void Publish(float value, float maxValue)
    {
        var (row, view) = (NotificationTypes[notificationType], entry.ViewParams);
        if (notificationType == SituationType.Drowning && value <= ShortBreath * maxValue) row = row with { BackgroundIcon = Palette.Red };
        (view.BackgroundIcon, view.Icon) = (row.BackgroundIcon, row.Icon);
        // Word of an encounter down the street must not hide that he has to get out.
        view.StaysInFront = notificationType is SituationType.EngineDrowned or SituationType.VehicleAblaze;
        (view.Slider.Enabled, view.Slider.Value, view.Slider.MaxValue, view.Slider.SliderColor)
            = (row.IsSliderEnabled, value, maxValue, row.BackgroundIcon);
        entry.Id = gameNotificationsManager.UpdateNotificationParameters(entry);
    }
}

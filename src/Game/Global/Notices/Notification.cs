/*
 * Keeps at most one situation notice and refreshes it on the strip each frame. CreateNotification
 * only records the situation, text and duration; OnFrame then compares what is left with the
 * threshold and either passes the entry on through Publish or removes it. A removal starts a pause
 * of three seconds in which new notices are refused. One entry serves for all notices, so its id
 * and view settings carry over from one to the next unless they are set anew.
 */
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

    /// <param name="IsLasting">Whether it takes the place of other notices, and without a duration stays until it is taken away.</param>
    private readonly record struct NotificationsType(Colour BackgroundIcon, string Icon, bool IsSliderEnabled, bool IsLasting);

    /// <summary>
    /// Each situation that is passed to CreateNotification needs a row here. OnFrame and Publish
    /// index the table without a check, relying on that method to have refused the others.
    /// </summary>
    private static readonly Dictionary<SituationType, NotificationsType> NotificationTypes = new()
    {
        [SituationType.Drowning] = new(Palette.Blue, "breath", true, true),
        [SituationType.Burning] = new(Palette.Red, "flame", true, false),
        [SituationType.Poisoned] = new(Palette.Red, "poison", true, false),
        [SituationType.Slowing] = new(Palette.Blue, "clock", false, true),
        [SituationType.Rusting] = new(Palette.Red, "repair", false, true),
        [SituationType.Stranded] = new(Palette.Blue, "submarine", false, true),
        [SituationType.Wedged] = new(Palette.Red, "weight", false, true),
        [SituationType.EngineDrowned] = new(Palette.Red, "repair", false, true),
        [SituationType.Aground] = new(Palette.Blue, "warning", false, true),
        [SituationType.TakeOff] = new(Palette.Blue, "up", false, true),
        [SituationType.NoParachute] = new(Palette.Red, "parachute", false, true),
        [SituationType.TaskFirst] = new(Palette.Blue, "lock", false, true),
        [SituationType.NothingToLift] = new(Palette.Blue, "weight", false, true),
        [SituationType.NoThrow] = new(Palette.Blue, "hook", false, true),
        [SituationType.NoWayIn] = new(Palette.Blue, "car", false, true),
        [SituationType.NoKick] = new(Palette.Blue, "kick", false, true),
        [SituationType.LockedPlane] = new(Palette.Blue, "lock", false, true),
        [SituationType.GuardedGround] = new(Palette.Red, "warning", false, true),
        [SituationType.VehicleAblaze] = new(Palette.Red, "flame", false, true),
        [SituationType.BuffActivated] = new(Palette.Teal, "up", true, false),
        [SituationType.BuffDeactivated] = new(Palette.Blue, "down", false, false),
    };

    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private GameNotification entry = new(null, null, default) { Priority = GameNotificationPriority.Major };
    private SituationType notificationType;
    private float timeLeft, notificationDuration;
    /// <summary>
    /// Last breath reported through SetBreathParameters; OnFrame reads it only while the drowning
    /// notice is shown.
    /// </summary>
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
        // None has no row either, so it throws as well; a notice is taken away with
        // RemoveNotification.
        if (!NotificationTypes.TryGetValue(situationType, out var kind))
            throw new ArgumentOutOfRangeException(nameof(situationType), situationType, "It has no notice.");
        // A refused notice is dropped, not queued. While one is shown, only a lasting kind gets
        // through: Drowning replaces Burning, but Poisoned does not, nor does a second Burning
        // restart the first.
        if (quietLeft > 0 || notificationType != SituationType.None && !kind.IsLasting) return;

        // The strip's entry is the same for all, and the last one may have folded.
        if (notificationType != situationType) entry.ViewParams.FoldsAt = null;
        notificationType = situationType;
        timeLeft = notificationDuration = notificationDurationTime;
        entry.LocalName = new(localizationKey, parameters);
    }

    public void RemoveNotification(SituationType situationType)
    {
        // A caller can end only the notice it names, so a late call about Burning leaves Drowning
        // alone.
        if (situationType != SituationType.None && situationType != notificationType) return;

        // The entry must be removed by its id before the id is reset. With None this also runs
        // when no notice is shown, and the pause starts anew.
        gameNotificationsManager.RemoveGameNotification(entry.Id);
        (entry.Id, notificationType, quietLeft) = (GameNotification.NoId, SituationType.None, TimeBetweenNotifications);
    }

    public void SetBreathParameters(float playerBreathValue, float playerMaxBreathValue)
        => (breathValue, maxBreathValue) = (playerBreathValue, playerMaxBreathValue);

    protected override void OnFrame()
    {
        // Counted before the early return, since the pause passes while no notice is shown.
        if (quietLeft > 0) quietLeft -= Clock.Delta;
        if (notificationType == SituationType.None) return;

        // Drowning is measured by breath, the others by time. With a duration of 5 a timed notice
        // ends once less than 0.05 seconds are left.
        var (value, maxValue) = notificationType == SituationType.Drowning ? (breathValue, maxBreathValue) : (timeLeft, notificationDuration);
        // A lasting notice without a duration gives 0 / 0, which is NaN and fails the comparison;
        // the second condition keeps it. A notice of another kind without a duration goes at the
        // next frame.
        if (value / maxValue >= SliderValueDelta || (NotificationTypes[notificationType].IsLasting && notificationDuration == 0)) Publish(value, maxValue);
        else RemoveNotification(SituationType.None);
        // Counted down after publishing, so the first frame shows a full bar.
        if (notificationDuration > 0) timeLeft -= Clock.Delta;
    }

    private void Publish(float value, float maxValue)
    {
        var (row, view) = (NotificationTypes[notificationType], entry.ViewParams);
        // The row is a copy, so the table keeps its blue. With 20 as the most breath, icon and bar
        // turn red from 5 downwards.
        if (notificationType == SituationType.Drowning && value <= ShortBreath * maxValue) row = row with { BackgroundIcon = Palette.Red };
        (view.BackgroundIcon, view.Icon) = (row.BackgroundIcon, row.Icon);
        // Word of an encounter down the street must not hide that he has to get out.
        view.StaysInFront = notificationType is SituationType.EngineDrowned or SituationType.VehicleAblaze;
        (view.Slider.Enabled, view.Slider.Value, view.Slider.MaxValue, view.Slider.SliderColor)
            = (row.IsSliderEnabled, value, maxValue, row.BackgroundIcon);
        // The returned id is stored because RemoveNotification names the entry by it.
        entry.Id = gameNotificationsManager.UpdateNotificationParameters(entry);
    }
}

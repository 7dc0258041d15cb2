/*
 * Two events drive the stars: one sets their number and shows or hides them, the other starts and
 * stops the blinking. While he is outside the search radius, each frame moves the phase on and
 * writes the seconds that remain.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The wanted stars. They blink while he is out of sight, faster before they go, and beside them stands when, and what to do until then.</summary>
public sealed class PlayerPoliceAggroDisplay : Component, IPostResolved
{
    private const float MinAnimationSpeed = 0.5f, MaxAnimationSpeed = 1, MinRemainingTime = 10, MaxRemainingTime = 45;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private StarsLook stars = null!;
    private Visitor visitor = null!;
    private float phase;
    private bool isOutOfSight;

    public void PostResolved()
    {
        (stars, visitor) = (Object.Get<StarsLook>(), Object.Get<Visitor>());
        policeManager.AddListener<PoliceStarsChangeEvent>(news => Show(news.CurrentStars), EventContextType.Scene);
        policeManager.AddListener<PolicePlayerInSearchRadiusEvent>(news => Blink(!news.PlayerInSearchRadius), EventContextType.Scene);
    }

    protected override void OnFrame()
    {
        if (!isOutOfSight) return;
        // Runs from 0 at 45 seconds or more to 1 at 10 or less. At 27.5 seconds it is 0.5, which
        // gives 0.75 blinks a second.
        float urgency = Math.Clamp((MaxRemainingTime - policeManager.GetRemainingSearchTime()) / (MaxRemainingTime - MinRemainingTime), 0, 1);
        // The phase is summed up frame by frame, so that a change of speed does not make it jump;
        // it stays below 1.
        phase = (phase + float.Lerp(MinAnimationSpeed, MaxAnimationSpeed, urgency) * Clock.Delta) % 1;
        stars.IsHollow = phase > 0.5f;
        // Rounded up, so that 0 does not appear while a part of a second is left.
        stars.Countdown = (int)MathF.Ceiling(policeManager.GetRemainingSearchTime());
    }

    private void Show(int count)
    {
        if (count == 0)
        {
            // The last stars are still to be seen while they leave.
            visitor.Leave();
            return;
        }
        stars.Count = count;
        visitor.Stay();
    }

    private void Blink(bool isOn)
    {
        isOutOfSight = isOn;
        // Each start begins with full stars. A stop needs the reset below as well, since OnFrame
        // then no longer touches the stars and would leave them hollow with an old countdown.
        phase = 0;
        (stars.IsHollow, stars.Countdown, stars.Advice) = (false, null, localizationManager.Translate("Wanted/Hide"));
    }
}

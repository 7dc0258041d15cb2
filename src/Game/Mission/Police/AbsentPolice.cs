/*
 * Takes the place of a police force by keeping a star count and little else. Each crime that
 * counts adds one star and restarts the time to forgetting; OnStep drops all the stars at once
 * when it runs out. Changes go through SetStars, so that listeners hear of them.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Police;

/// <summary>Every crime is written down and nobody looks for the criminal, so it is soon forgotten.</summary>
public sealed class AbsentPolice : Component, IStandIn, IPoliceManager
{
    private const float ForgetSeconds = 30;

    private readonly EventController<PoliceEvent, PoliceEventParametrs> eventController = new();
    private int stars;
    private double forgottenAt;
    private bool isFrozen;

    EventController<PoliceEvent, PoliceEventParametrs> IEventController<PoliceEvent, PoliceEventParametrs>.Events => eventController;

    public void ResetCriminalPoints(bool sendStatistics, bool setCooldown) => SetStars(0);

    public void ToggleFreezeCriminalPoints(bool status, bool resetCriminal) => isFrozen = status;

    public int CurrentCriminalStars() => stars;

    public int MaxCriminalStars() => 5;

    public void PlayerCreateCriminal(string criminal, int victimId, Vector3 position)
    {
        // A shot in the air counts only where an officer hears it.
        if (isFrozen || stars == MaxCriminalStars() || criminal == CriminalAction.RangeHitEmpty) return;
        // A crime at five stars returns before this, so it does not prolong the wait: unless
        // frozen, a fifth star at second 100 is gone soon after 130.
        forgottenAt = Clock.Now + ForgetSeconds;
        SetStars(stars + 1);
    }

    public bool IsIDCop(int id) => false;

    public float GetResetCriminalPointsDelay() => ForgetSeconds;

    protected override void OnStep()
    {
        // Freezing holds the stars but does not move the deadline: thawed after it, they go at the
        // next step.
        if (stars > 0 && !isFrozen && Clock.Now > forgottenAt) SetStars(0);
    }

    private void SetStars(int count)
    {
        stars = count;
        eventController.RaiseEvent<PoliceStarsChangeEvent>(new() { CurrentStars = count });
        if (count > 0) eventController.RaiseEvent<PolicePlayerInSearchRadiusEvent>(new() { PlayerInSearchRadius = false });
    }
}

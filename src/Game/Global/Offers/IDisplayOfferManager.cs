using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Offers;

/// <summary>Decides which of the offers that pop up over the menu may do so now.</summary>
public interface IDisplayOfferManager : IBean
{
    /// <param name="isForced">Ignores the quiet after the last one, and the delays after the start.</param>
    void ShowOffer(bool isForced);
}

/// <summary>An offer that pops up over the menu under certain conditions.</summary>
public interface IConditionsSet : IBean
{
    /// <summary>Seconds after it has shown during which no other does.</summary>
    float PauseForNextCondition { get; }

    bool IsUnscaledPause { get; }

    /// <summary>Seconds of game time after the start before it may show.</summary>
    float ConditionDelay { get; }

    /// <summary>Priority; higher ones are tried first.</summary>
    float PriorityRate { get; }

    /// <summary>Shows the offer if its conditions are met; true if it did.</summary>
    bool CheckConditionsAndShow(bool forceCheck);

    /// <summary>Whether it needs a loaded mission.</summary>
    bool IsMissionContext() => false;

    /// <summary>Whether it may show twice in a row.</summary>
    bool CanBeShownOften() => true;

    /// <summary>Whether it leaves a menu that has just been opened alone, and waits until the player comes back to it from one of its screens.</summary>
    bool WaitsForReturn();
}

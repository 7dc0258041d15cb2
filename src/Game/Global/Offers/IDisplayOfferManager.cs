using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Offers;

/// <summary>Decides which of the things that want to pop up over the menu may do so now.</summary>
public interface IDisplayOfferManager : IBean
{
    /// <param name="isForced">Ignores the quiet after the last one, and the delays after the start.</param>
    void ShowOffer(bool isForced);
}

/// <summary>Something that wants to pop up over the menu, with its conditions.</summary>
public interface IConditionsSet : IBean
{
    /// <summary>Seconds of quiet after it has shown.</summary>
    float PauseForNextCondition { get; }

    bool IsUnscaledPause { get; }

    /// <summary>Seconds of game time after the start before it may show.</summary>
    float ConditionDelay { get; }

    /// <summary>Higher ones are asked first.</summary>
    float PriorityRate { get; }

    /// <summary>Shows its pop-up if it may; true if it did.</summary>
    bool CheckConditionsAndShow(bool forceCheck);

    /// <summary>True if it needs a loaded mission.</summary>
    bool IsMissionContext() => false;

    /// <summary>False forbids showing twice in a row.</summary>
    bool CanBeShownOften() => true;
}

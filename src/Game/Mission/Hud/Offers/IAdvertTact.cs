using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Hud.Offers;

/// <summary>Keeps adverts that the player has not asked for out of all action, and far apart from each other.</summary>
public interface IAdvertTact : IBean
{
    /// <summary>Whether for a while nobody has attacked him or found him out, and he has neither swum, fallen nor flown.</summary>
    bool IsCalm { get; }

    /// <summary>Whether he is in a fight or wanted.</summary>
    bool IsInAction { get; }

    /// <summary>Whether the last offer was long enough ago. If so, the next one waits.</summary>
    bool TryTakeTurn();

    /// <summary>The same for an offer that appears over play.</summary>
    sealed bool TryOffer() => IsCalm && !IsInAction && TryTakeTurn();
}

using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>Priority of an offer: of several the one with the highest rank is shown. A quiet one takes no other's place.</summary>
public enum OfferRank { Quiet, Idle, Useful, Urgent, Call }

/// <summary>An offer that the player can accept with the notice key. Its owner keeps it, to withdraw it or to make it again.</summary>
public sealed class NoticeOffer
{
    public required string Icon { get; set; }

    public Colour Flag { get; init; } = Palette.Teal;

    public required string TitleKey { get; init; }

    /// <summary>Gives what is shown in place of the title, such as the name of a caller. Asked again when the language changes.</summary>
    public Func<string>? Name { get; set; }

    /// <summary>Key of the words beside the key cap.</summary>
    public required string AnswerKey { get; init; }

    /// <summary>What accepting it costs, which is told beside the key cap; 0 for nothing.</summary>
    public int Price { get; set; }

    public OfferRank Rank { get; init; } = OfferRank.Useful;

    /// <summary>Whether it leads to an advert, which nobody wants to start by mistake.</summary>
    public bool IsAdvert { get; init; }

    /// <summary>Whether it answers another key, so that a press is meant for it from the start.</summary>
    public bool IsAnswer { get; init; }

    public required Action Accept { get; set; }

    /// <summary>If set, holding the key declines the offer instead of selecting the next.</summary>
    public Action? Decline { get; init; }

    /// <summary>Seconds of game time after which it lapses.</summary>
    public float Seconds { get; init; } = float.PositiveInfinity;

    /// <summary>Whether the offer stays until its owner withdraws it, also after it was accepted.</summary>
    public bool IsStanding { get; init; }

    /// <summary>Whether its card is collapsed from the start: it says nothing until the player selects it.</summary>
    public bool IsDiscreet { get; init; }

    /// <summary>Time at which its card is collapsed; none until it is shown, and again when the player selects it.</summary>
    internal double? FoldsAt { get; set; }

    /// <summary>Seconds of play for which the player has had it before him.</summary>
    internal double SecondsShown { get; set; }
}

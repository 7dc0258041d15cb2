using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>
/// The single key for everything that the HUD offers. A press accepts the offer at the upper right or, without one, the button of the notification
/// strip; holding it selects the next. The key is shown beside whatever a press would accept, and an offer that has spoken leaves it to the strip.
/// </summary>
public interface INoticeKey : IBean
{
    /// <summary>The offer that a press accepts; none while the key belongs to the strip.</summary>
    NoticeOffer? Holder { get; }

    /// <summary>Whether anybody near the hero attacks him.</summary>
    bool IsInFight { get; }

    /// <summary>Whether a tip that can wait may begin: nobody attacks the hero, he is not at speed, and no offer is just being read.</summary>
    bool IsQuiet { get; }

    /// <summary>Shows an offer, or restarts its time.</summary>
    void Offer(NoticeOffer offer);

    void Withdraw(NoticeOffer offer);

    bool IsOffered(NoticeOffer offer);

    /// <summary>Keeps back what can wait while the player reads a tip on where to go. Called in each frame in which one is shown.</summary>
    void LetRead();

    /// <summary>Called in every frame in which a tip is shown: what can wait is hidden beside it.</summary>
    void StandAside();

    /// <summary>Whether the story has just said where it goes on: what is for sale or to be won waits until he has had a calm minute.</summary>
    bool IsStoryFresh { get; }

    /// <summary>Begins that minute. Called in each frame in which the story's word is shown.</summary>
    void LetStorySettle();
}

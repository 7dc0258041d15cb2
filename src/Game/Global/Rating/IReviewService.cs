using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Rating;

/// <summary>The store's own dialog for reviewing the game.</summary>
public interface IReviewService : IBean
{
    /// <summary>Whether there is such a service. Without one, nobody is asked for a rating.</summary>
    bool IsPresent { get; }

    /// <param name="completed">Called only if both the request and the launch succeed.</param>
    void LaunchReviewFlow(Action completed);
}

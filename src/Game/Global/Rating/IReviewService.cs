using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Rating;

/// <summary>The platform store's own way to review the game.</summary>
public interface IReviewService : IBean
{
    /// <summary>Without one, nobody is asked for a rating.</summary>
    bool IsPresent { get; }

    /// <param name="completed">Called only if both the request and the launch succeed.</param>
    void LaunchReviewFlow(Action completed);
}

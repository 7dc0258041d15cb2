using Halyard.Engine.Objects;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Rating;

/// <summary>The local review service. It sends nothing, and only simulates the delay and the failures of a real one.</summary>
public sealed class LocalReviewService : Component, IReviewService
{
    public bool IsPresent => Services.IsTrial;

    private LocalServices Services => World.Companion<LocalServices>();

    public void LaunchReviewFlow(Action completed) => Services.Answer(this, () =>
    {
        if (Services.IsWorking) completed();
    });
}

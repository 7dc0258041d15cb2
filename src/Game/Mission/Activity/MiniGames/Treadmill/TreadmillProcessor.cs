using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>Offers the treadmills. For a while after a finished run one only runs for one's best score.</summary>
public sealed class TreadmillProcessor()
    : AdditionalActivityProcessor<ITreadmillObject, TreadmillParameters>(TreadmillParameters.Game, TreadmillParameters.Read)
{
    public const float TreadmillTimeOut = 60;

    /// <summary>Saved key of the best score.</summary>
    public const string BestScoreKey = "BestScoreTreadmillProcessorSaveKey";

    [Inject] private IPoliceManager policeManager = null!;

    public override MiniGameKind Kind => MiniGameKind.Treadmill;

    protected override string ActivitySaveKey => "TreadmillProcessorSaveKey";

    protected override string RecordKey => BestScoreKey;

    protected override string UnpaidKey => "Treadmill/Unpaid";

    /// <summary>They would beat him off the belt.</summary>
    protected override string? ClosedKey => policeManager.CurrentCriminalStars() > 0 ? "Activity/Wanted" : null;

    protected override void FinishActivity(ITreadmillObject activityObject, bool successResult, int stars)
    {
        // Whoever has earned nothing may try again for the full pay.
        if (successResult && stars > 0) LetRest(activityObject, TreadmillTimeOut);
    }
}

using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>Offers the treadmills. For a while after a finished run one only runs for one's best score.</summary>
public sealed class TreadmillProcessor()
    : AdditionalActivityProcessor<ITreadmillObject, TreadmillParameters>(TreadmillParameters.Game, TreadmillParameters.Read)
{
    public const float TreadmillTimeOut = 60;

    /// <summary>Saved key of the best score.</summary>
    public const string RecordKey = "BestScoreTreadmillProcessorSaveKey";

    [Inject] private IPreferenceManager preferences = null!;
    [Inject] private IGameStarsView gameStarsView = null!;

    public override MiniGameKind Kind => MiniGameKind.Treadmill;

    protected override string ActivitySaveKey => "TreadmillProcessorSaveKey";

    protected override string UnpaidKey => "Treadmill/Unpaid";

    protected override void FinishActivity(ITreadmillObject activityObject, bool successResult, int stars)
    {
        // Whoever has earned nothing may try again for the full pay.
        if (successResult && stars > 0) LetRest(activityObject, TreadmillTimeOut);
    }

    protected override void ShowRecord(int score)
    {
        int best = preferences.LoadValue(RecordKey, 0);
        gameStarsView.ShowRecord(best, isBroken: score > best);
        if (score > best) preferences.SaveValue(RecordKey, score);
    }
}

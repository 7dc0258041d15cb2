namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>Offers the treadmills, with a cooldown after a finished run.</summary>
public sealed class TreadmillProcessor()
    : AdditionalActivityProcessor<ITreadmillObject, TreadmillParameters>(TreadmillParameters.Game, TreadmillParameters.Read)
{
    public const float TreadmillTimeOut = 60;

    public override MiniGameKind Kind => MiniGameKind.Treadmill;

    protected override string ActivitySaveKey => "TreadmillProcessorSaveKey";

    protected override void FinishActivity(ITreadmillObject activityObject, bool successResult)
    {
        if (successResult) LetRest(activityObject, TreadmillTimeOut);
    }
}

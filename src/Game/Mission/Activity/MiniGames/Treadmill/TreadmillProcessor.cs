using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>Offers the treadmills, with a cooldown after a finished run.</summary>
public sealed class TreadmillProcessor()
    : AdditionalActivityProcessor<ITreadmillObject, TreadmillParameters>(TreadmillParameters.Game, TreadmillParameters.Read)
{
    public const float TreadmillTimeOut = 60;

    private readonly Dictionary<ITreadmillObject, double> timeoutObjects = [];

    public override MiniGameKind Kind => MiniGameKind.Treadmill;

    protected override string ActivitySaveKey => "TreadmillProcessorSaveKey";

    protected override bool IsResting(ITreadmillObject activityObject) => timeoutObjects.GetValueOrDefault(activityObject) > Clock.Now;

    protected override void FinishActivity(ITreadmillObject activityObject, bool successResult)
    {
        if (successResult) timeoutObjects[activityObject] = Clock.Now + TreadmillTimeOut;
    }
}

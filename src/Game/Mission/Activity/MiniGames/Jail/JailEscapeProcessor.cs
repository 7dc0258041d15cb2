namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>Manages the cells. They are never offered: the prisoner's own quest starts the escape. Besides freedom it pays experience, less each time.</summary>
public sealed class JailEscapeProcessor() : AdditionalActivityProcessor<IJailEscapeObject, JailParameters>(JailParameters.Game, JailParameters.Read)
{
    public override MiniGameKind Kind => MiniGameKind.JailEscape;

    protected override string ActivitySaveKey => "JailEscapeProcessorSaveKey";

    protected override bool ObjectIsValidated(IJailEscapeObject activityObject) => false;
}

using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>Reveals a line letter by letter, also in a pause. The label has the whole text from the start, so its lines never break anew.</summary>
public sealed class DialogTyper : Component
{
    private const float TimeForCharacterPrint = 0.022f;

    private float delay;

    public required Label DialogText { get; init; }

    public bool IsTyping => DialogText.Revealed < 1;

    /// <param name="newText">The line.</param>
    /// <param name="delay">Seconds until its first letter.</param>
    public void TypeDialog(string newText, float delay) => (DialogText.Text, DialogText.Revealed, this.delay) = (newText, 0, delay);

    public void Complete() => DialogText.Revealed = 1;

    protected override void OnFrame()
    {
        if (delay > 0) delay -= Clock.UnscaledDelta;
        else DialogText.Revealed += Clock.UnscaledDelta / (TimeForCharacterPrint * Math.Max(1, DialogText.Text.Length));
    }
}

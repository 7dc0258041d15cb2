using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>Reveals a line letter by letter, also in a pause. The label has the whole text from the start, so its lines never break anew.</summary>
public sealed class DialogTyper : Component
{
    private const float TimeForCharacterPrint = 0.022f;

    public required Label DialogText { get; init; }

    public bool IsTyping => DialogText.Revealed < 1;

    public void TypeDialog(string newText) => (DialogText.Text, DialogText.Revealed) = (newText, 0);

    public void Complete() => DialogText.Revealed = 1;

    protected override void OnFrame() => DialogText.Revealed += Clock.UnscaledDelta / (TimeForCharacterPrint * Math.Max(1, DialogText.Text.Length));
}

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A question to the player.</summary>
public readonly record struct YesNoViewConfig
{
    public YesNoViewButtonConfig FirstButtonConfig { get; init; }
    public YesNoViewButtonConfig SecondButtonConfig { get; init; }

    /// <summary>Name of an icon, or nothing.</summary>
    public string? HeaderImage { get; init; }

    /// <summary>The first line of its text is the question, the rest explains it.</summary>
    public string MessageKey { get; init; }

    public object?[]? Values { get; init; }

    /// <summary>Real seconds after opening for which it takes no answer, where a key may have been pressed for something else.</summary>
    public double DeafSeconds { get; init; }

    public bool NeedCloseButton { get; init; }

    /// <summary>What happens when it is closed without an answer. Then the back key does so too: where both answers do something, it may choose neither.</summary>
    public Action? CloseAction { get; init; }

    public bool OnlyFirstButton { get; init; }
}

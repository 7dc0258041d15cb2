using Halyard.Engine.Input;

namespace Halyard.Engine.Interface;

/// <summary>Turns keys and gamepad buttons into menu commands, with key repeat for held directions.</summary>
internal sealed class MenuKeys(World world)
{
    public const string Situation = "menu";

    private const double RepeatDelay = 0.4, RepeatEvery = 0.14;

    /// <summary>
    /// Seconds without a press after which a button counts in a newly opened dialog, and the longest wait. A player who hammers a button in play does
    /// not mean the dialog that has just come up.
    /// </summary>
    private const double Rest = 0.3, LongestHaste = 1;

    private static readonly InterfaceKey[] All = Enum.GetValues<InterfaceKey>();
    private static readonly string[] Names = Enum.GetNames<InterfaceKey>();

    private readonly Binding?[] bindings = new Binding?[All.Length];
    private readonly bool[] held = new bool[All.Length];
    private readonly bool[] pressed = new bool[All.Length];

    /// <summary>For each command the time when its button was last held in play.</summary>
    private readonly double[] lastInPlay = [.. All.Select(static _ => double.NegativeInfinity)];

    private Bindings? source;
    private InterfaceKey? repeating;
    private double nextRepeat, openedAt;
    private bool isWayOut, wasOpen;

    public bool WasPressed(InterfaceKey key) => pressed[(int)key];

    /// <param name="isOpen">Whether a menu is there to answer; else only the way back counts.</param>
    /// <param name="answer">Called for each press and repeat.</param>
    public void Read(bool isOpen, bool isTyping, Action<InterfaceKey> answer)
    {
        if (source != world.Input.Bindings) Bind();
        bool wasWayOut = isWayOut;
        isWayOut = IsWayOut();
        double now = world.Clock.UnscaledNow;
        if (isOpen && !wasOpen) openedAt = now;
        wasOpen = isOpen;
        for (int i = 0; i < All.Length; i++)
        {
            bool wasHeld = held[i];
            held[i] = bindings[i] is { } binding && IsAsked(binding, isTyping);
            // In play a button that goes back in menus may be held for something else.
            bool leaves = All[i] == InterfaceKey.Back && isWayOut;
            bool isHasty = All[i] is InterfaceKey.Choose or InterfaceKey.Back && !leaves
                && now - openedAt < LongestHaste && now - lastInPlay[i] < Rest;
            pressed[i] = held[i] && (isOpen ? !wasHeld && !isHasty : leaves && !wasWayOut);
            if (held[i] && (!isOpen || isHasty)) lastInPlay[i] = now;
        }
        if (repeating is { } old && (!held[(int)old] || !isOpen)) repeating = null;
        for (int i = 0; i < All.Length; i++)
        {
            if (!pressed[i]) continue;
            if (Repeats(All[i]))
            {
                repeating = All[i];
                nextRepeat = world.Clock.UnscaledNow + RepeatDelay;
            }
            answer(All[i]);
        }
        if (repeating is not { } key || world.Clock.UnscaledNow < nextRepeat) return;
        nextRepeat = world.Clock.UnscaledNow + RepeatEvery;
        answer(key);
    }

    private static bool Repeats(InterfaceKey key) => key <= InterfaceKey.Right || key == InterfaceKey.Erase;

    /// <summary>Whether a binding asks for its command. In a text field, letters are text.</summary>
    private bool IsAsked(Binding binding, bool isTyping)
    {
        if (!isTyping) return binding.Read(world.Input) > 0.5f;
        foreach (var chord in binding.Plus)
            if (chord.Last is > Button.Digit9 and not Button.Space && chord.IsDown(world.Input)) return true;
        return false;
    }

    /// <summary>Whether "back" was pressed in play, where some of the menu's buttons for it do other things.</summary>
    private bool IsWayOut() => world.Input.Bindings.Find(nameof(InterfaceKey.Back)) is { } binding && binding.Read(world.Input) > 0.5f;

    private void Bind()
    {
        source = world.Input.Bindings;
        for (int i = 0; i < All.Length; i++) bindings[i] = source.Find(Names[i], Situation);
    }
}

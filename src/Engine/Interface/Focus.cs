using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>
/// The keyboard focus, of which there is one for the whole interface. Mouse, keys and gamepad move the same one, so two controls never light up at
/// once.
/// </summary>
public sealed class Focus
{
    /// <summary>What a control that lies behind another one costs in the search for a neighbour, in reference pixels: whatever is near wins.</summary>
    private const float BackgroundCost = 100;

    private readonly InterfaceSpace space;
    private readonly List<FocusScope> open = [];

    internal Focus(InterfaceSpace space) => this.space = space;

    public event Action? Changed;

    /// <summary>Raised after an arrow key has led to another control, however it was led there.</summary>
    public event Action? Steered;

    public Control? Current { get; private set; }

    /// <summary>Whether the mouse or a finger used the focus last: then lists should not scroll away under it.</summary>
    public bool IsByPointer { get; private set; }

    /// <summary>
    /// Finds the entry of a list to which keys have moved the focus, for lists that show what it stands for. Keys choose by going there. The mouse
    /// chooses with a click, or it would change the choice on its way to a button, so it never leads to one.
    /// </summary>
    public T? FindChosen<T>() where T : class => IsByPointer ? null : Current?.Object.Find<T>();

    /// <summary>Whether any scope is open, so that the program shows the mouse pointer.</summary>
    public bool IsWanted => open.Count > 0;

    /// <summary>The open modal scope that shuts out all others, if there is one.</summary>
    public FocusScope? Modal => open.FindLast(static scope => scope.IsModal);

    public void Set(Control? control) => Set(control, reveals: true);

    private void Set(Control? control, bool reveals)
    {
        if (control == Current || control != null && !CanHold(control)) return;
        var old = Current;
        Current = control;
        IsByPointer = !reveals;
        if (control?.Object.FindUpwards<FocusScope>() is { } scope) scope.Last = control;
        old?.TellFocus();
        control?.TellFocus();
        if (reveals) control?.Object.FindUpwards<ScrollView>()?.Reveal(control.Area);
        Changed?.Invoke();
    }

    /// <summary>Whether a control can take the focus: it is visible, enabled and not covered by a dialog.</summary>
    public bool CanHold(Control control) => control.IsUsable && IsWithinReach(control);

    private bool IsWithinReach(Control control)
    {
        if (!control.IsRunning || control.Object.FindUpwards<Canvas>() is not { IsRunning: true }) return false;
        var scope = control.Object.FindUpwards<FocusScope>();
        return Modal is { } modal ? scope == modal : scope?.IsOpen != false;
    }

    /// <summary>Moves the focus in the direction of an arrow key.</summary>
    /// <param name="wraps">False for a held key, which stops at the end of a column.</param>
    public void Move(InterfaceKey direction, bool wraps = true)
    {
        if (Current == null) Settle();
        else if (Next(Current, direction, wraps) is { } next) Set(EntryOf(next, Current) ?? next);
    }

    /// <summary>Moves the focus to a control as arrow keys do, unless it is the pointer that has chosen.</summary>
    public void LeadTo(Control? control)
    {
        if (!IsByPointer && control != null) Set(control);
    }

    /// <summary>The nearest control in a direction. From the end of a column it wraps around to the other end, or finds none.</summary>
    public Control? Next(Control from, InterfaceKey direction, bool wraps = true)
    {
        var ahead = direction switch
        {
            InterfaceKey.Up => Vector2.UnitY,
            InterfaceKey.Down => -Vector2.UnitY,
            InterfaceKey.Left => -Vector2.UnitX,
            _ => Vector2.UnitX,
        };
        var next = Nearest(from, ahead);
        // Beside a column's last entry something may still stand lower, at the other end of the screen.
        if (ahead.X != 0 || (next != null && !LiesAside(from, next, ahead)) || Farthest(from, -ahead) is not { } otherEnd) return next;
        return wraps ? otherEnd : null;
    }

    /// <summary>Called when a key is used on the control that the pointer has focused: it then does what it does after arrow keys.</summary>
    internal void GiveToKeys() => IsByPointer = false;

    /// <summary>Focuses the control under the pointer without scrolling to it.</summary>
    internal void PointAt(Control control) => Set(control, reveals: false);

    internal void TellSteered() => Steered?.Invoke();

    internal void Opened(FocusScope scope)
    {
        open.Remove(scope);
        open.Add(scope);
        Set(Choice(scope));
    }

    internal void Closed(FocusScope scope)
    {
        open.Remove(scope);
        if (Current == null || CanHold(Current)) return;
        Set(null);
        Settle();
    }

    /// <summary>Moves a focus whose control has gone to the newest scope that can take it.</summary>
    internal void Settle()
    {
        if (Current != null && CanHold(Current)) return;
        if (Current != null) Set(null);
        for (int i = open.Count - 1; i >= 0 && Current == null; i--) Set(Choice(open[i]));
    }

    private Control? Choice(FocusScope scope)
    {
        if (scope.Last is { } last && CanHold(last)) return last;
        if (scope.First is { } first && CanHold(first)) return first;
        for (int i = 0; scope.TakesAny && i < space.Controls.Count; i++)
        {
            var control = space.Controls[i];
            if (control.Object.FindUpwards<FocusScope>() == scope && CanHold(control)) return control;
        }
        return null;
    }

    private Control? Nearest(Control from, Vector2 ahead) => Search(from, ahead).Nearest;

    /// <summary>
    /// Finds the nearest control ahead, and what it costs to get there. The way leads over disabled ones, so that a column goes on below them.
    /// </summary>
    private (Control? Nearest, float Cost) Search(Control from, Vector2 ahead)
    {
        Control? best = null, disabled = null;
        float least = float.MaxValue, leastToDisabled = float.MaxValue;
        var own = Box(from);
        for (int i = 0; i < space.Controls.Count; i++)
        {
            var control = space.Controls[i];
            if (control == from) continue;
            var other = Box(control);
            float forward = Vector2.Dot(other.Middle - own.Middle, ahead);
            if (forward < 4 || !IsWithinReach(control)) continue;
            var (gap, aside) = Gaps(own, other, ahead);
            bool isBehind = Encloses(other, own);
            // What lies straight ahead wins over something closer at the side.
            float cost = Math.Max(0, gap) + forward * 0.1f + aside * 3 + (isBehind ? BackgroundCost : 0);
            if (gap < -20 && aside > 0) continue;
            if (control.IsUsable)
            {
                if (cost < least) (best, least) = (control, cost);
            }
            else if (aside == 0 && !isBehind && cost < leastToDisabled) (disabled, leastToDisabled) = (control, cost);
        }
        if (disabled == null || leastToDisabled >= least) return (best, least);
        var (beyond, more) = Search(disabled, ahead);
        return beyond != null && leastToDisabled + more < least ? (beyond, leastToDisabled + more) : (best, least);
    }

    private static bool Encloses((Vector2 Middle, Vector2 Half) outer, (Vector2 Middle, Vector2 Half) inner)
    {
        var room = outer.Half - inner.Half - Vector2.Abs(outer.Middle - inner.Middle);
        return room.X >= 0 && room.Y >= 0;
    }

    private static bool LiesAside(Control from, Control to, Vector2 ahead)
    {
        var (gap, aside) = Gaps(Box(from), Box(to), ahead);
        return aside > Math.Max(gap, 0);
    }

    private Control? Farthest(Control from, Vector2 ahead)
    {
        Control? best = null;
        float most = 0;
        var own = Box(from);
        for (int i = 0; i < space.Controls.Count; i++)
        {
            var control = space.Controls[i];
            var other = Box(control);
            float forward = Vector2.Dot(other.Middle - own.Middle, ahead);
            if (forward <= most || Gaps(own, other, ahead).Aside > 0 || !CanHold(control)) continue;
            (best, most) = (control, forward);
        }
        return best;
    }

    /// <summary>The chosen entry of a list that the focus enters from outside.</summary>
    private Control? EntryOf(Control next, Control from)
    {
        var list = next.Object.Parent;
        if (next.IsEntry || from.Object.Parent == list) return null;
        for (int i = 0; i < space.Controls.Count; i++)
            if (space.Controls[i] is { IsEntry: true } entry && entry.Object.Parent == list && CanHold(entry)) return entry;
        return null;
    }

    /// <summary>The distance between facing edges, and the offset across the direction of movement.</summary>
    private static (float Gap, float Aside) Gaps((Vector2 Middle, Vector2 Half) from, (Vector2 Middle, Vector2 Half) to, Vector2 ahead)
    {
        var apart = Vector2.Abs(to.Middle - from.Middle) - from.Half - to.Half;
        return ahead.X != 0 ? (apart.X, Math.Max(0, apart.Y)) : (apart.Y, Math.Max(0, apart.X));
    }

    /// <summary>A control's rectangle as it is drawn: a screen beside an advert banner is scaled down.</summary>
    private static (Vector2 Middle, Vector2 Half) Box(Control control)
        => (control.Area.Middle, Vector2.Abs(control.Area.ToCanvas(control.Area.Extent) - control.Area.ToCanvas(Vector2.Zero)) / 2);
}

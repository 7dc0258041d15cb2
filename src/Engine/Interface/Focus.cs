using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>
/// The one control that the player is at. Mouse, keys and gamepad move the same focus, so two things never light up at once.
/// </summary>
public sealed class Focus
{
    private readonly InterfaceSpace space;
    private readonly List<FocusScope> open = [];

    internal Focus(InterfaceSpace space) => this.space = space;

    public event Action? Changed;

    public Control? Current { get; private set; }

    /// <summary>True if the mouse or a finger brought the focus here: lists should not move away under them.</summary>
    public bool IsByPointer { get; private set; }

    /// <summary>True while there is something to choose, so that the program shows the mouse.</summary>
    public bool IsWanted => open.Count > 0;

    /// <summary>The open scope that shuts out all others, if there is one.</summary>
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

    /// <summary>True for a control that can be seen, works and is not covered by a dialog.</summary>
    public bool CanHold(Control control)
    {
        if (!control.IsRunning || !control.IsUsable || control.Object.FindUpwards<Canvas>() is not { IsRunning: true }) return false;
        var scope = control.Object.FindUpwards<FocusScope>();
        return Modal is { } modal ? scope == modal : scope?.IsOpen != false;
    }

    /// <summary>Goes where an arrow key leads.</summary>
    public void Move(InterfaceKey direction)
    {
        if (Current == null) Settle();
        else Set(Next(Current, direction) ?? Current);
    }

    /// <summary>The nearest control in a direction; at the end of a column the one at its other end.</summary>
    public Control? Next(Control from, InterfaceKey direction)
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
        return ahead.X != 0 || (next != null && !LiesAside(from, next, ahead)) ? next : Farthest(from, -ahead) ?? next;
    }

    /// <summary>A list must not move away under the pointer.</summary>
    internal void PointAt(Control control) => Set(control, reveals: false);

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

    /// <summary>Finds a new place for a focus that got lost: in the newest scope that has one.</summary>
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

    private Control? Nearest(Control from, Vector2 ahead)
    {
        Control? best = null;
        float least = float.MaxValue;
        var own = Box(from);
        for (int i = 0; i < space.Controls.Count; i++)
        {
            var control = space.Controls[i];
            if (control == from) continue;
            var other = Box(control);
            float forward = Vector2.Dot(other.Middle - own.Middle, ahead);
            if (forward < 4 || !CanHold(control)) continue;
            var (gap, aside) = Gaps(own, other, ahead);
            // What lies straight ahead wins over something closer at the side.
            float cost = Math.Max(0, gap) + forward * 0.1f + aside * 3;
            if (gap < -20 && aside > 0 || cost >= least) continue;
            (best, least) = (control, cost);
        }
        return best;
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

    /// <summary>The distance between the facing edges, and how far one lies beside the other's way.</summary>
    private static (float Gap, float Aside) Gaps((Vector2 Middle, Vector2 Half) from, (Vector2 Middle, Vector2 Half) to, Vector2 ahead)
    {
        var apart = Vector2.Abs(to.Middle - from.Middle) - from.Half - to.Half;
        return ahead.X != 0 ? (apart.X, Math.Max(0, apart.Y)) : (apart.Y, Math.Max(0, apart.X));
    }

    /// <summary>As large as it is seen: a screen beside an advert banner is drawn smaller.</summary>
    private static (Vector2 Middle, Vector2 Half) Box(Control control)
        => (control.Area.Middle, Vector2.Abs(control.Area.ToCanvas(control.Area.Extent) - control.Area.ToCanvas(Vector2.Zero)) / 2);
}

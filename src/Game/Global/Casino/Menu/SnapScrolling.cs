using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Menu;

/// <summary>A carousel of tiles. It follows the focus, the wheel and a drag, and always snaps to a tile.</summary>
public sealed class SnapScrolling : Visual, IPointerTarget
{
    private const float MinPanScale = 0.8f, MaxPanScale = 1.3f;

    /// <summary>Speed in reference pixels a second above which the end of a drag scrolls on.</summary>
    private const float MaxScrollingVelocity = 400;
    private const float PanStep = 372, SnapSeconds = 0.14f, ThrowSeconds = 0.2f;

    private readonly List<PushButton> instPans = [];

    private int selectedPanId;

    /// <summary>Scroll position in tiles.</summary>
    private float position;
    private float snapVelocity, dragVelocity;
    private bool isScrolling;

    public PointerUse Uses => PointerUse.Drag | PointerUse.Wheel;

    /// <summary>Creates the tiles on the first call, and puts the focus on the selected one.</summary>
    public void Init(IReadOnlyList<IGamble> gambles, Action<IGamble> start)
    {
        if (instPans.Count == 0)
        {
            foreach (var gamble in gambles)
            {
                int id = instPans.Count;
                instPans.Add(Pan.AddTo(Object, gamble.GetGambleType(), () => OnPanClicked(id, () => start(gamble))));
            }

            selectedPanId = gambles.Count / 2;
        }

        isScrolling = false;
        MoveTo(selectedPanId);
        Select(selectedPanId);
    }

    public override void Paint(IPaper paper, Vector2 size) => paper.Line(new(-20, 0), new(size.X + 20, 0), Palette.InkQuiet, 3);

    public void Scrolled(Vector2 notches) => Select(selectedPanId - Math.Sign(notches.Y + notches.X));

    public void DragStarted(Pointer pointer) => (isScrolling, dragVelocity) = (true, 0);

    public void Dragged(Pointer pointer)
    {
        dragVelocity = float.Lerp(dragVelocity, pointer.Moved.X / Math.Max(Clock.UnscaledDelta, 0.001f), 0.4f);
        MoveTo(Math.Clamp(position - pointer.Moved.X / PanStep, -0.4f, instPans.Count - 0.6f));
    }

    public void DragEnded(Pointer pointer)
    {
        isScrolling = false;
        float thrown = MathF.Abs(dragVelocity) > MaxScrollingVelocity ? dragVelocity * ThrowSeconds / PanStep : 0;
        Select((int)MathF.Round(position - thrown));
    }

    protected override void OnFrame()
    {
        if (isScrolling) return;
        // The row must not run away from under the mouse.
        if (World.Interface.Focus is { IsByPointer: false, Current: PushButton at } && instPans.IndexOf(at) is >= 0 and var id) selectedPanId = id;
        if (MathF.Abs(position - selectedPanId) > 0.0005f)
            MoveTo(Numbers.SmoothDamp(position, selectedPanId, ref snapVelocity, SnapSeconds, Clock.UnscaledDelta));
    }

    /// <summary>Starts the game of the selected tile, or selects another one.</summary>
    private void OnPanClicked(int panId, Action start)
    {
        if (panId == selectedPanId) start();
        else Select(panId);
    }

    private void Select(int id)
    {
        selectedPanId = Math.Clamp(id, 0, instPans.Count - 1);
        instPans[selectedPanId].TakeFocus();
    }

    private void MoveTo(float to)
    {
        position = to;
        for (int i = 0; i < instPans.Count; i++)
        {
            float away = i - position, nearness = Math.Max(0, 1 - MathF.Abs(away));
            // The large tile pushes its neighbours aside.
            float x = away * PanStep * 0.86f + Math.Clamp(away, -1, 1) * 92;
            instPans[i].Area.Place(Spot.Upper, x, 0, Pan.Size.X, Pan.Size.Y);
            instPans[i].Transform.LocalScale = new(float.Lerp(MinPanScale, MaxPanScale, nearness));
        }
    }
}

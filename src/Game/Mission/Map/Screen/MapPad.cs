using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>
/// Handles pointer and key input on the map: dragging, the wheel and a pinch move the view; a click or the choose key selects a point. On a gamepad the
/// directional pad jumps from marker to marker, and the crosshair catches on one when the stick is let go beside it.
/// </summary>
public sealed class MapPad : Control, IPointerTarget, IBean
{
    private const float RangePerNotch = 1.2f, WheelSeconds = 0.06f;

    /// <summary>Ranges within which the crosshair catches on a marker.</summary>
    private const float CatchReach = 0.12f;

    [Inject] private IMapManager mapManager = null!;
    [Inject] private IMapUIController controller = null!;

    /// <summary>The jumps that the opposite direction takes back, last one last.</summary>
    private readonly List<(Vector2 From, Vector2 To, Vector2 Direction)> jumps = [];

    private Vector2 pointerPixel;

    /// <summary>Notches of the wheel that the view has not followed yet.</summary>
    private float notchesLeft;

    private bool wasScrolling;

    /// <summary>Whether he still holds the key with which he walked when the map opened.</summary>
    private bool stillWalks;

    /// <summary>True since keys or a stick were used, until the pointer moves.</summary>
    public bool UsesCross { get; private set; }

    /// <summary>Viewport point at which a choice would be made.</summary>
    public Vector2 Cursor => UsesCross ? Camera.ToViewport(Camera.Cross) : ViewportOf(World.Input.Pointer);

    /// <summary>False while the focus is on a button, or until he has let go of the key with which he walked.</summary>
    public bool TakesDirections => IsFocused && !stillWalks;

    public override PointerUse Uses => PointerUse.Press | PointerUse.Drag | PointerUse.Wheel;

    private MapCamera Camera => mapManager.Chart.Camera;

    private bool IsScrollKeyDown => IsDown(InputType.HorizontalScrollMap) || IsDown(InputType.VerticalScrollMap);

    /// <summary>Directions move the map, so they must not move the focus.</summary>
    public override bool Answer(InterfaceKey key)
    {
        if (key > InterfaceKey.Choose) return false;
        if (key == InterfaceKey.Choose) controller.OnMapChosen(UsesCross ? Camera.ToViewport(Camera.Goal) : Cursor);
        else
        {
            UsesCross = true;
            if (!IsScrollKeyDown) Jump(DirectionOf(key));
        }
        return true;
    }

    public override void Clicked(Pointer pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.Start) <= Pointer.Threshold) controller.OnMapClicked(ViewportOf(pointer.Pixel));
    }

    public override void Dragged(Pointer pointer)
    {
        var moved = Area.Canvas is { IsMirrored: true } ? pointer.Moved with { X = -pointer.Moved.X } : pointer.Moved;
        Camera.ScrollBy(-moved * (2 * Camera.MapRange / Area.Height / Math.Max(World.Input.Touches.Count, 1)));
    }

    public void Scrolled(Vector2 notches) => notchesLeft += notches.Y;

    protected override void OnEnable()
    {
        base.OnEnable();
        (pointerPixel, notchesLeft, UsesCross) = (World.Input.Pointer, 0, World.Input.LastDevice != Device.Touch);
        stillWalks = true;
        jumps.Clear();
    }

    protected override void OnFrame()
    {
        var input = World.Input;
        stillWalks &= IsScrollKeyDown;
        if (input.Pointer != pointerPixel || input.LastDevice == Device.Touch) (pointerPixel, UsesCross) = (input.Pointer, false);
        if (Camera.ScrollInput != Vector2.Zero || input.LastDevice == Device.Gamepad) UsesCross = true;
        if (!UsesCross) Camera.CentreCross();
        bool isScrolling = Camera.ScrollInput != Vector2.Zero;
        if (wasScrolling && !isScrolling && input.LastDevice == Device.Gamepad)
            Catch(mapManager.Chart.MarkAt(Camera.Cross, onlyClickable: true, CatchReach * Camera.MapRange));
        wasScrolling = isScrolling;
        if (input.Touches is [var one, var other]) Pinch(one, other);
        if (notchesLeft == 0) return;

        float notches = MathF.Abs(notchesLeft) < 0.01f ? notchesLeft : notchesLeft * Numbers.Approach(WheelSeconds, Clock.UnscaledDelta);
        notchesLeft -= notches;
        Camera.ZoomTo(Camera.MapRange * MathF.Pow(RangePerNotch, -notches), Camera.FromViewport(Cursor));
    }

    private static Vector2 DirectionOf(InterfaceKey key) => key switch
    {
        InterfaceKey.Up => Vector2.UnitY,
        InterfaceKey.Down => -Vector2.UnitY,
        InterfaceKey.Left => -Vector2.UnitX,
        _ => Vector2.UnitX,
    };

    private bool IsDown(InputType type) => World.Input.IsDown($"{type}", KeySituations.Map);

    /// <summary>Moves the crosshair to the next icon in a direction of the view, or back to where the opposite one has brought it from.</summary>
    private void Jump(Vector2 direction)
    {
        const float sameSpot = 1;
        var here = Camera.Goal;
        if (jumps is [.., var last] && Vector2.Distance(here, last.To) > sameSpot) jumps.Clear();
        if (jumps is [.., var back] && back.Direction == -direction)
        {
            jumps.RemoveAt(jumps.Count - 1);
            Camera.Show(back.From, []);
        }
        else if (mapManager.Chart.NextMark(here, Camera.FromView(direction)) is { } mark)
        {
            jumps.Add((here, mark.Place, direction));
            Camera.Show(mark.Place, []);
        }
    }

    private void Catch(MapMark? mark)
    {
        if (mark is { SpritePack.InfoType: not MapInfoType.None }) Camera.Show(mark.Place, []);
    }

    private void Pinch(Touch one, Touch other)
    {
        float before = Vector2.Distance(one.Position - one.Moved, other.Position - other.Moved), now = Vector2.Distance(one.Position, other.Position);
        if (before > 0 && now > 0)
            Camera.ZoomTo(Camera.MapRange * before / now, Camera.FromViewport(ViewportOf((one.Position + other.Position) / 2)));
    }

    /// <summary>Converts a position on the canvas to one on the map, which is never mirrored.</summary>
    private Vector2 ViewportOf(Vector2 pixel)
    {
        var share = Area.FromCanvas(World.Interface.FromPixel(pixel, Area.Canvas)) / Vector2.Max(Area.Extent, Vector2.One);
        return Area.Canvas is { IsMirrored: true } ? share with { X = 1 - share.X } : share;
    }
}

/*
 * Sets up a canvas in a test world and plays the user's hands on it. The constructor loads the
 * game's bindings, sizes the interface and opens a focus scope; tests then add rectangles or
 * controls and act through Press, Click and Drag. These change the raw input and run frames
 * between the changes, so the effects are there when they return.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Tests.Interface;

/// <summary>A canvas in a window of its own, with hands to use it.</summary>
internal sealed class Desk : IDisposable
{
    private readonly TestWorld test = new();

    public Desk(int width = 1920, int height = 1080)
    {
        World.Input.Bindings = Bindings.Load(World.Content.PathOf("input/bindings.json"), new("bindings.json"));
        Space.Resize(width, height);
        Root = test.AddObject("Canvas");
        Root.Add(new Rectangle());
        Canvas = Root.Add(new Canvas());
        Scope = Root.Add(new FocusScope());
        Scope.IsOpen = true;
    }

    public World World => test.World;
    public InterfaceSpace Space => test.World.Interface;
    public SceneObject Root { get; }
    public Canvas Canvas { get; }
    public FocusScope Scope { get; }

    public Rectangle Add(string name, SceneObject? parent = null) => (parent ?? Root).AddChild(name).Add(new Rectangle());

    /// <summary>
    /// Runs a frame before returning, so the control is laid out and the focus settled. The first
    /// control added thus gets the focus.
    /// </summary>
    public T AddControl<T>(T control, float x, float y, float width = 200, float height = 60) where T : Control
    {
        control = Add($"{typeof(T).Name} {x} {y}").Place(Spot.UpperLeft, x, y, width, height).Object.Add(control);
        Frame();
        return control;
    }

    /// <summary>Left, upper edge, width and height as a person would measure them on the screen, in reference pixels.</summary>
    public Vector4 Box(Rectangle area)
    {
        // Canvas heights count upward from the lower edge, so the upper left corner is taken and
        // its y flipped.
        var corner = area.ToCanvas(new(0, area.Height));
        return new(corner.X, Space.Size.Y - corner.Y, area.Width, area.Height);
    }

    public void Press(Button key)
    {
        // Press and release need a frame each for the interface to see both.
        World.Input.Set(key, true);
        Frame();
        World.Input.Set(key, false);
        Frame();
    }

    public void Click(Control control) => Drag(control.Area, Vector2.Zero);

    /// <summary>
    /// Starts in the middle of the rectangle. The distance is in window pixels with y downward, so
    /// a negative y drags up.
    /// </summary>
    public void Drag(Rectangle from, Vector2 by)
    {
        var start = Space.PixelOf(from);
        World.Input.MovePointer(start);
        Frame();
        World.Input.Set(Button.MouseLeft, true);
        Frame();
        World.Input.MovePointer(start + by);
        Frame();
        World.Input.Set(Button.MouseLeft, false);
        Frame();
    }

    public void Frame(int count = 1)
    {
        for (int i = 0; i < count; i++) World.Frame(1 / 60.0);
    }

    public void Dispose() => test.Dispose();
}

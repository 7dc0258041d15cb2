/*
 * Follows the mouse and each finger from press to release and calls the pointer targets they meet.
 * Read is meant to run once a frame: it takes the mouse first, then new and moved touches, and
 * last ends the presses of fingers that are gone. Move, Press and Release ask the space what lies
 * under a pixel, and Find climbs from there to the nearest running target for the event. The press
 * and drag targets are kept on the Pointer, so later events reach them wherever the pointer goes.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Turns mouse and touch input into presses, clicks and drags of what lies under the pointers.</summary>
internal sealed class PointerDesk(InterfaceSpace space)
{
    /// <summary>
    /// The mouse stays in the list once it is known; a finger is taken out when its press is
    /// released.
    /// </summary>
    private readonly List<Pointer> pointers = [];

    private double now;

    /// <summary>The pointer that has clicked last in this frame.</summary>
    public Pointer? Clicked { get; private set; }

    /// <summary>When the mouse button was last held for something else than the interface, in unscaled seconds.</summary>
    public double HeldInPlayAt { get; private set; } = double.NegativeInfinity;

    /// <summary>
    /// Uses the time of the last Read, as no time is passed in.
    /// </summary>
    public void LeaveToPlay() => HeldInPlayAt = now;

    /// <param name="now">In unscaled seconds.</param>
    public void Read(InputState input, double now)
    {
        (this.now, Clicked) = (now, null);
        // A press that has begun is followed to its release even if the pointer is no longer free.
        if (input.IsPointerFree || Get(Pointer.Mouse).IsDown) ReadMouse(input);
        // Must come after ReadMouse, so that a press just taken there does not count as held in
        // play.
        if (input.IsHeld(Button.MouseLeft) && !Get(Pointer.Mouse).IsDown) HeldInPlayAt = now;
        var touches = input.Touches;
        for (int i = 0; i < touches.Count; i++)
        {
            int id = IdOf(touches[i]);
            if (!Get(id).IsDown) Press(id, touches[i].Position);
            else if (touches[i].Moved != Vector2.Zero) Move(id, touches[i].Position);
        }
        // Runs backward because Release removes the finger from the list. The touch is gone, so
        // its last known pixel serves as the place of release.
        for (int i = pointers.Count - 1; i >= 0; i--)
            if (pointers[i] is { Id: not Pointer.Mouse } finger && !IsThere(finger, touches)) Release(finger.Id, finger.Pixel);
    }

    private void ReadMouse(InputState input)
    {
        var at = input.Pointer;
        if (at != Get(Pointer.Mouse).Pixel) Move(Pointer.Mouse, at);
        // The old press ends before a new one begins, as both may fall into one frame.
        if (input.WasReleased(Button.MouseLeft) && Get(Pointer.Mouse).IsDown) Release(Pointer.Mouse, at);
        if (input.WasPressed(Button.MouseLeft)) Press(Pointer.Mouse, at);
        // A tap may be shorter than a frame.
        if (Get(Pointer.Mouse).IsDown && !input.IsHeld(Button.MouseLeft)) Release(Pointer.Mouse, at);
        if (input.Wheel != 0) Scroll(at, new(0, input.Wheel));
    }

    /// <summary>Pointer id of a finger. Systems number fingers in their own ways, some from 0, which is the mouse here.</summary>
    private static int IdOf(Touch touch) => (int)(touch.Finger & 0x3fffffff) + 1;

    private static bool IsThere(Pointer finger, IReadOnlyList<Touch> touches)
    {
        for (int i = 0; i < touches.Count; i++)
            if (IdOf(touches[i]) == finger.Id) return true;
        return false;
    }

    private void Move(int id, Vector2 pixel)
    {
        var pointer = Get(id);
        var canvas = pointer.Canvas;
        Rectangle? hit = null;
        // While pressed, a pointer keeps the canvas of its press, so that Position and Start stay
        // comparable.
        if (!pointer.IsDown) (canvas, hit) = space.Hit(pixel);
        Follow(pointer, pixel, canvas);
        if (!pointer.IsDown)
        {
            if (hit != null && pointer.Moved != Vector2.Zero) FocusOn(hit);
            return;
        }
        if (!pointer.IsDragging && pointer.PressedOn is { IsAlive: true } pressed)
        {
            float needed = pointer.SkipsThreshold ? 0 : Pointer.Threshold;
            // The distance must exceed the threshold: from 100, 100 a move to 106, 108 is exactly
            // 10 and does not drag yet, but 107, 108 does.
            if (Vector2.Distance(pointer.Position, pointer.Start) <= needed) return;
            // Searched from the pressed object, not from what is now under the pointer, so a list
            // can be dragged by a button inside it.
            pointer.DraggedTarget = Find(pressed.Object, PointerUse.Drag);
            pointer.IsDragging = pointer.DraggedTarget != null;
            if (!pointer.IsDragging) return;
            pointer.DraggedTarget!.DragStarted(pointer);
            // The first Dragged call gets the whole way since the press, so what is dragged
            // catches up with the pointer.
            pointer.Moved = pointer.Position - pointer.Start;
        }
        if (pointer.IsDragging) Living(pointer.DraggedTarget)?.Dragged(pointer);
    }

    private void Press(int id, Vector2 pixel)
    {
        var pointer = Get(id);
        // Ends a press that is still open, or its target would miss its Released call.
        if (pointer.IsDown) Release(id, pixel);
        var (canvas, hit) = space.Hit(pixel);
        pointer.Canvas = canvas;
        Follow(pointer, pixel, canvas);
        pointer.Start = pointer.Position;
        (pointer.IsDown, pointer.PressedAt) = (true, now);
        // Reset before Pressed is called, since that is where the target may set it for this
        // press.
        pointer.SkipsThreshold = false;
        pointer.PressedOn = hit;
        // A press on nothing still counts as down, but without PressedOn it can neither start a
        // drag nor click.
        if (hit == null) return;
        FocusOn(hit);
        pointer.PressedTarget = Find(hit.Object, PointerUse.Press);
        pointer.PressedTarget?.Pressed(pointer);
    }

    private void Release(int id, Vector2 pixel)
    {
        var pointer = Get(id);
        if (!pointer.IsDown) return;
        Follow(pointer, pixel, pointer.Canvas);
        var (_, hit) = space.Hit(pixel);
        var pressed = Living(pointer.PressedTarget);
        var dragged = Living(pointer.DraggedTarget);
        bool wasDragged = pointer.IsDragging;
        // Clears the pointer after its targets are read and before they are called, so a Cancel
        // from within a handler does not release it twice.
        Forget(pointer);
        if (wasDragged) dragged?.DragEnded(pointer);
        pressed?.Released(pointer);
        // A switch may be pulled as well as pushed, so a drag of the thing itself is still a click on it.
        bool isClick = hit != null && pressed != null && Find(hit.Object, PointerUse.Press) == pressed && (!wasDragged || dragged == pressed);
        if (isClick)
        {
            Clicked = pointer;
            // Checked again because DragEnded or Released may have switched the target off.
            Living(pressed)?.Clicked(pointer);
        }
        if (id != Pointer.Mouse) pointers.Remove(pointer);
    }

    private void Scroll(Vector2 pixel, Vector2 notches)
    {
        if (space.Hit(pixel).Area is { } hit) Find(hit.Object, PointerUse.Wheel)?.Scrolled(notches);
    }

    /// <summary>Releases everything without a click.</summary>
    public void Cancel()
    {
        for (int i = pointers.Count - 1; i >= 0; i--)
        {
            var pointer = pointers[i];
            if (!pointer.IsDown) continue;
            var (pressed, dragged) = (Living(pointer.PressedTarget), pointer.IsDragging ? Living(pointer.DraggedTarget) : null);
            // As in Release, the pointer is cleared before the handlers run. A mouse button that
            // stays down counts as held in play from the next Read.
            Forget(pointer);
            dragged?.DragEnded(pointer);
            pressed?.Released(pointer);
        }
    }

    private static void Forget(Pointer pointer)
    {
        pointer.IsDown = pointer.IsDragging = false;
        pointer.PressedTarget = pointer.DraggedTarget = null;
        pointer.PressedOn = null;
        pointer.Canvas = null;
    }

    /// <summary>
    /// Gives null for a target that has stopped running since it was stored, so callers can skip it
    /// with a null check.
    /// </summary>
    private static IPointerTarget? Living(IPointerTarget? target) => target is Component { IsRunning: true } ? target : null;

    private static IPointerTarget? Find(SceneObject from, PointerUse use)
    {
        for (var thing = from; thing != null; thing = thing.Parent)
        {
            var components = thing.Components;
            // On one object the first fitting component wins. A target that does not use this
            // event is passed over, and the search goes on to the parent.
            for (int i = 0; i < components.Count; i++)
                if (components[i] is IPointerTarget target && components[i].IsRunning && target.Uses.HasFlag(use)) return target;
        }
        return null;
    }

    private void FocusOn(Rectangle hit)
    {
        if (hit.Object.FindUpwards<Control>() is { } control) space.Focus.PointAt(control);
    }

    private void Follow(Pointer pointer, Vector2 pixel, Canvas? canvas)
    {
        var position = space.FromPixel(pixel, canvas);
        // Must be taken before Position is overwritten.
        pointer.Moved = position - pointer.Position;
        pointer.Position = position;
        pointer.Pixel = pixel;
    }

    private Pointer Get(int id)
    {
        foreach (var known in pointers)
            if (known.Id == id) return known;
        var pointer = new Pointer(id);
        pointers.Add(pointer);
        return pointer;
    }
}

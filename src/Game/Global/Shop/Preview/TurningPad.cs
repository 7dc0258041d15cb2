using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>The free area of a screen, where a drag rotates the preview. The right stick and a key do so anywhere on the screen.</summary>
public sealed class TurningPad : Component, IPointerTarget
{
    private const float DegreesPerPixel = 0.45f;

    private Func<IModelPreviewManager> turntable = null!;
    private SceneObject screen = null!;

    public PointerUse Uses => PointerUse.Drag;

    /// <summary>Adds the area. It has to come first: everything that is added after it lies above it.</summary>
    public static void AddTo(SceneObject screen, Func<IModelPreviewManager> turntable)
    {
        var stage = screen.AddArea("Stage").Fill();
        stage.CatchesPointer = true;
        stage.Object.Add(new TurningPad { turntable = turntable, screen = screen });
    }

    public static Hint HintFor(Func<IModelPreviewManager> turntable) => new(InterfaceKey.Extra, "Shop/Turn", () => turntable().Spin());

    public void Dragged(Pointer pointer)
        => turntable().Drag(pointer.Moved * new Vector2(World.Interface.ReadsRightToLeft ? -1 : 1, 1) * DegreesPerPixel);

    public void DragEnded(Pointer pointer) => turntable().LetGo();

    protected override void OnFrame()
    {
        if (!screen.Get<FocusScope>().IsOpen || World.Interface.Focus.Modal != null) return;
        turntable().Steer(new(World.Input[Axis.PadRightX], World.Input[Axis.PadRightY]));
        if (World.Interface.WasPressed(InterfaceKey.Extra)) turntable().Spin();
    }
}

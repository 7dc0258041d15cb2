using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>The free area of a screen, where a drag rotates the preview.</summary>
public sealed class TurningPad : Component, IPointerTarget
{
    private const float DegreesPerPixel = 0.45f;

    private Func<IModelPreviewManager> turntable = null!;

    public PointerUse Uses => PointerUse.Drag;

    /// <summary>Adds the area. It has to come first: everything that is added after it lies above it.</summary>
    public static void AddTo(SceneObject screen, Func<IModelPreviewManager> turntable)
    {
        var stage = screen.AddArea("Stage").Fill();
        stage.CatchesPointer = true;
        stage.Object.Add(new TurningPad { turntable = turntable });
    }

    public void Dragged(Pointer pointer)
        => turntable().Drag(pointer.Moved * new Vector2(World.Interface.ReadsRightToLeft ? -1 : 1, 1) * DegreesPerPixel);

    public void DragEnded(Pointer pointer) => turntable().LetGo();
}

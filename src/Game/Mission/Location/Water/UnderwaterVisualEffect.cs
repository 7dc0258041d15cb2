using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Location.Water;

/// <summary>Tints the whole picture while the eye is under water, which is blue by itself.</summary>
[Singleton]
public sealed class UnderwaterVisualEffect : Visual, IUnderwaterVisualEffect
{
    private const float UnderwaterEffectLerpTime = 1, Thickness = 0.15f;

    /// <summary>Distance beyond the edge of the screen, where nobody sees rounded corners.</summary>
    private const float Beyond = 12;

    private bool uwCurrentStatus;
    private float shown;

    public static void AddTo(Scene scene)
    {
        var canvas = scene.AddObject("UnderwaterTint");
        canvas.Add(new Rectangle());
        // The displays lie above the water.
        canvas.Add(new Canvas { Order = -1 });
        canvas.Add(new UnderwaterVisualEffect());
    }

    public void ToggleUnderwaterEffect(bool status) => uwCurrentStatus = status;

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (shown <= 0) return;
        paper.Veil(size, Beyond, Palette.TealDeep.Faded(shown * Thickness));
    }

    protected override void OnFrame()
    {
        // It goes on while the game is paused.
        float change = Clock.UnscaledDelta / UnderwaterEffectLerpTime;
        Set(ref shown, Math.Clamp(shown + (uwCurrentStatus ? change : -change), 0, 1));
    }
}

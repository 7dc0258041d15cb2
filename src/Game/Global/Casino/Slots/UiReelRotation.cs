using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Slots;

/// <summary>An animated reel. Its position is a function of the time since the spin, so it turns alike at every frame rate.</summary>
public sealed class UiReelRotation(Slot first) : Visual
{
    /// <summary>Distance between two symbols, and the size of each, in reference pixels.</summary>
    private const float SlotSize = 190, SymbolSize = 150;

    /// <summary>Average speed in symbols a second.</summary>
    private const float RotationSpeed = 9;

    /// <summary>How far it overshoots, in symbols, and the fraction of the time after which it swings back.</summary>
    private const float Overshoot = 0.16f, CatchShare = 0.93f;

    /// <summary>Seconds for which a winning symbol throbs, how often in a second, and the share by which it grows.</summary>
    private const float ThrobSeconds = 1.8f, ThrobRate = 2.5f, Throb = 0.22f;

    private float position = (int)first, from, to, t, throbLeft;

    public event Action? OnStop;

    /// <summary>Duration of a spin in seconds.</summary>
    public required float RotationTime { get; init; }

    public bool IsRotating { get; private set; }

    /// <summary>Whether it still shows that its symbol has won.</summary>
    public bool IsThrobbing => throbLeft > 0;

    /// <summary>The symbol on the pay line.</summary>
    public Slot Shown => SlotAt((int)MathF.Round(position));

    public void Rotate(Slot targetSlot)
    {
        from = position = (int)Shown;
        to = MathF.Round(RotationSpeed * RotationTime / SlotMachine.SlotsInReel) * SlotMachine.SlotsInReel + (int)targetSlot;
        (t, IsRotating, throbLeft) = (0, true, 0);
    }

    public void ShowWin() => throbLeft = ThrobSeconds;

    public void StopRotation()
    {
        if (!IsRotating) return;
        IsRotating = false;
        Set(ref position, to);
        OnStop?.Invoke();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Plate(Vector2.Zero, size, Palette.Cloth);
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([Vector2.Zero, new(size.X, 0), size, new(0, size.Y)]);
        int nearest = (int)MathF.Round(position);
        for (int i = nearest - 2; i <= nearest + 2; i++)
        {
            float growth = i == nearest ? Throb * throbLeft / ThrobSeconds * MathF.Abs(MathF.Sin(throbLeft * ThrobRate * MathF.PI)) : 0;
            paper.Symbol(SlotAt(i), new(size.X / 2, size.Y / 2 + (position - i) * SlotSize), SymbolSize * (1 + growth));
        }
        paper.Leave();

        // What lies beside the pay line does not count.
        float rim = (size.Y - SlotSize) / 2;
        paper.Plate(Vector2.Zero, new(size.X, rim), Palette.ClothFolded.Faded(0.68f));
        paper.Plate(new(0, size.Y - rim), new(size.X, rim), Palette.ClothFolded.Faded(0.68f));
    }

    protected override void OnFrame()
    {
        if (IsThrobbing) Set(ref throbLeft, MathF.Max(0, throbLeft - Clock.UnscaledDelta));
        if (!IsRotating) return;
        t += Clock.UnscaledDelta;
        float share = t / RotationTime;
        if (share >= 1) StopRotation();
        else if (share > CatchShare) Set(ref position, to + Overshoot * (0.5f + 0.5f * MathF.Cos((share - CatchShare) / (1 - CatchShare) * MathF.PI)));
        else Set(ref position, float.Lerp(from, to + Overshoot, Run(share / CatchShare)));
    }

    /// <summary>Easing function that speeds up quickly and slows down gradually.</summary>
    private static float Run(float share) => 1 - MathF.Pow(1 - MathF.Pow(share, 1.35f), 2);

    private static Slot SlotAt(int place) => (Slot)((place % SlotMachine.SlotsInReel + SlotMachine.SlotsInReel) % SlotMachine.SlotsInReel);
}

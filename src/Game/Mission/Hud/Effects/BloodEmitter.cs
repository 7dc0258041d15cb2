using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Hud.Effects;

/// <summary>Shows blood splashes on the screen when the hero is hit, but not in the middle, where he aims.</summary>
public sealed class BloodEmitter : Visual
{
    private const float FadeTime = 1.4f, Thickest = 0.72f;

    /// <param name="Place">In shares of the screen.</param>
    private record struct UIPseudoparticle(Vector2 Place, float Turn, Colour EmitColor, float CurFadeTime);

    private static readonly (string Icon, float Size)[] Pictures =
        [("splash1", 300), ("splash2", 260), ("splash3", 320), ("splash1", 220), ("splash2", 340), ("splash3", 240)];

    private readonly UIPseudoparticle[] splashes = new UIPseudoparticle[Pictures.Length];

    public int Fading
    {
        get
        {
            int count = 0;
            foreach (var splash in splashes) count += splash.CurFadeTime > 0 ? 1 : 0;
            return count;
        }
    }

    /// <summary>Does nothing while every splash is still fading.</summary>
    public void Emit(Colour color)
    {
        if (!IsRunning || Fading == splashes.Length) return;

        var random = World.RandomFor("Splashes");
        int choice = random.Range(0, splashes.Length - Fading), index = 0;
        while (splashes[index].CurFadeTime > 0 || choice-- > 0) index++;
        var (sine, cosine) = MathF.SinCos(random.Range(0, MathF.Tau));
        splashes[index] = new(new Vector2(0.5f) + new Vector2(cosine, sine) * random.Range(0.3f, 0.48f), random.Range(0, MathF.Tau), color, FadeTime);
    }

    public void Stop()
    {
        Array.Clear(splashes);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        for (int i = 0; i < splashes.Length; i++)
        {
            var (place, turn, colour, left) = splashes[i];
            if (left <= 0) continue;
            paper.Enter(Matrix3x2.CreateRotation(turn) * Matrix3x2.CreateTranslation(place * size));
            paper.Icon(Pictures[i].Icon, Vector2.Zero, Pictures[i].Size, colour.Faded(Thickest * left / FadeTime));
            paper.Leave();
        }
    }

    protected override void OnFrame()
    {
        if (Fading == 0) return;
        foreach (ref var splash in splashes.AsSpan()) splash.CurFadeTime -= Clock.Delta;
        Repaint();
    }
}

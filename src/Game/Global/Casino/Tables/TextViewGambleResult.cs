/*
 * Shows how a round ended as one coloured strip of text, with a coin and an amount where money is
 * won or given back. AddTo builds the object; after that Win, Return, Lose and Draw all go through
 * Show, which replaces the stored text, colour and amount and replays the motion. Measure and
 * Paint only read that state, so a change to the layout has to be made in both.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>Shows the result of a round, with the prize after a coin.</summary>
public sealed class TextViewGambleResult : Visual, IContent
{
    private const float Pad = 32, Coin = 64;
    private const string Hoist = nameof(Hoist);

    private string info = "", prizeText = "";
    private Colour colour;

    public static TextViewGambleResult AddTo(SceneObject line)
    {
        var flag = line.AddArea("Result").Fit(height: false).Object;
        flag.Add(new Group());
        // Show looks up Motions on this same object and plays Hoist, so both have to be set up
        // here.
        flag.Add(new Motions()).With(Hoist, Moves.Hoisted);
        return flag.Add(new TextViewGambleResult());
    }

    public void Win(string words, int prize) => Show(words, Palette.Teal, prize.ToString());

    public void Return(string words, int stake) => Show(words, Palette.Cloth, stake.ToString());

    public void Lose(string words) => Show(words, Palette.Red, "");

    public void Draw(string words) => Show(words, Palette.Cloth, "");

    /// <summary>
    /// An empty prizeText leaves out the coin's 64 and the amount. With texts 200 and 50 wide the
    /// result is 200 + (64 + 50) + 2 * 32 + 24 = 402, and without a prize 288.
    /// </summary>
    public Vector2 Measure(float room) => new(Width(info) + (prizeText == "" ? 0 : Coin + Width(prizeText)) + Pad * 2 + 24, 72);

    public override void Paint(IPaper paper, Vector2 size)
    {
        var ink = Palette.On(colour);
        paper.Flag(Vector2.Zero, size, colour);
        float end = Pad + Write(paper, info, Letters.Figure, new(Pad, size.Y / 2), ink);
        if (prizeText == "") return;
        paper.Icon("money", new(end + Coin / 2 + 4, size.Y / 2), 36, ink);
        paper.Text(prizeText, Letters.Figure, new(end + Coin, size.Y / 2), ink);
    }

    private float Width(string text) => World.Interface.Letters.Width(text, Letters.Figure);

    private void Show(string words, Colour ground, string prize)
    {
        (info, colour, prizeText, Object.IsActive) = (words, ground, prize, true);
        Sewing.AreaOf(this).Changed();
        Object.Get<Motions>().Play(Hoist);
    }
}

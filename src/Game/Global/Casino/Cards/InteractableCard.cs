using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Cards;

/// <summary>A card on the table. It slides in, turns over, and is raised while the player holds it.</summary>
public sealed class InteractableCard : Visual
{
    private const float SlideSeconds = 0.3f, TurnSeconds = 0.24f, LiftSeconds = 0.1f, Lift = 28;

    private PushButton? button;
    private bool isFaceDown = true, isSelected;

    /// <summary>Progress of the three animations, from 0 to 1: sliding in, turning over, and being raised.</summary>
    private float arrived = 1, turned, lifted;

    /// <summary>Delay in seconds before it moves.</summary>
    private float delay;
    private Vector2 origin;

    public Card Card { get; private set; }

    /// <summary>The word under a held card.</summary>
    public string HeldText { get; set; } = "";

    public bool IsSelected() => isSelected;

    /// <summary>Toggles holding the card, unless it lies face down.</summary>
    public void SetSelected() => SetSelected(isSelected ^ !isFaceDown);

    public void SetSelected(bool selected) => Set(ref isSelected, selected);

    /// <summary>Turns the card over once it has arrived.</summary>
    public void SetBacksideActive(bool faceDown, float after = 0) => (isFaceDown, delay) = (faceDown, Math.Max(delay, after));

    /// <summary>Slides a card in face down.</summary>
    /// <param name="from">From its place to where it starts, on the paper.</param>
    public void Deal(Card card, Vector2 from, float after = 0)
    {
        (Card, origin, delay) = (card, from, after);
        (isFaceDown, isSelected, arrived, turned, lifted) = (true, false, 0, 0, 0);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (arrived == 0) return;
        button ??= Object.Find<PushButton>();
        float away = MathF.Pow(1 - arrived, 3);
        var place = size / 2 + origin * away - new Vector2(0, Lift * lifted);
        if (button?.State is ControlState.Focused or ControlState.Pressed)
            paper.Banner(new(-10, -10 - Lift * lifted), size + new Vector2(20, 20 + Lift * lifted + 64 * Moves.Arrive(button.Unfurled)),
                Palette.Amber, tail: 16);
        if (isSelected)
        {
            paper.Plate(new(0, size.Y - 12), new(size.X, 48), Palette.Teal);
            Write(paper, HeldText, Letters.Small, new(size.X / 2, size.Y + 12), Palette.Ink, TextAlign.Centre, size.X - 16);
        }

        float scale = size.Y / CardPainting.Size.Y * (1 + 0.08f * MathF.Sin(turned * MathF.PI)),
            width = Math.Max(0.02f, MathF.Abs(MathF.Cos(turned * MathF.PI)));
        paper.Enter(Matrix3x2.CreateTranslation(-CardPainting.Size / 2) * Matrix3x2.CreateScale(scale * width, scale) * Matrix3x2.CreateRotation(away * 0.6f)
            * Matrix3x2.CreateTranslation(place), opacity: Math.Min(1, arrived * 6));
        if (turned > 0.5f) paper.CardFace(Card);
        else paper.CardBack();
        paper.Leave();
    }

    protected override void OnFrame()
    {
        float delta = Clock.UnscaledDelta;
        Move(ref lifted, isSelected, LiftSeconds);
        if (delay > 0) delay -= delta;
        else if (arrived < 1) Move(ref arrived, true, SlideSeconds);
        else Move(ref turned, !isFaceDown, TurnSeconds);

        void Move(ref float share, bool isUp, float seconds) => Set(ref share, Math.Clamp(share + (isUp ? delta : -delta) / seconds, 0, 1));
    }
}

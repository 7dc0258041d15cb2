using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>A marker over the city, with its distance. At the edge of the screen it becomes an arrow that points outward.</summary>
public sealed class TargetMarkObject : Visual
{
    private const float PoleHeight = 58, BelowFlag = 26, AboveSign = 68;

    /// <summary>Size of the bar with somebody's health, and how much larger it is over whoever is at arm's length.</summary>
    private const float BarLength = 64, BarHeight = 8, NearBar = 1.4f;

    /// <summary>Seconds for which the bar shows in white what a hit has taken, and the share of all health by which that then shrinks in a second.</summary>
    private const float LossSeconds = 0.4f, LossPace = 1.2f;

    /// <summary>At the edge: from its middle to the tip of the arrow, and to its words.</summary>
    private const float Reach = 38, ToWords = 24;

    /// <summary>From the top of a head to the middle of the bar over it.</summary>
    private const float OverHead = 16;

    /// <summary>Height of the sign over somebody near, whose tip points at him.</summary>
    private const float NearSignHeight = 56;

    /// <summary>Metres within which a person's signs stand right over his head, without the distance: there one watches his fists.</summary>
    private const int Near = 5;

    /// <summary>Seconds before a blow in which its sign flashes, in which it has filled before that, and for which it keeps a colour while it flashes.</summary>
    private const float FlashSeconds = 0.4f, FillSeconds = 0.45f, BlinkSeconds = 0.1f;

    /// <summary>Half the width and the height of that sign, how much larger it is while it flashes, and the width of its edge.</summary>
    private const float StrikeWidth = 18, StrikeHeight = 25, FlashSize = 1.4f, StrikeEdge = 4;

    /// <summary>How many times as large as another sign that of a danger is at first and when it strikes, and the seconds in which it grows.</summary>
    private const float SmallDanger = 2.6f, LargeDanger = 3.8f, GrowSeconds = 1.2f;

    /// <summary>Seconds for which a distance stands. PERF: at speed it would change with each frame, and the letters of each new one have to be shaped.</summary>
    private const float DistanceSeconds = 0.2f;

    private TargetMarkInfo info = null!;
    private int distance = -1, writtenDistance = -1;
    private double nextDistanceTime;
    private float health;

    /// <summary>Health before the last hits, which the white part of the bar still shows, and when the last one was.</summary>
    private float healthBefore;
    private double hurtAt;

    private Vector2 point;

    /// <summary>The side and the distance. PERF: layout and painting ask for them in each frame.</summary>
    private string words = "";

    public TargetMarkInfo Info { get => info; set => Set(ref info, value); }

    public string DistanceText
    {
        get;
        set
        {
            Set(ref field, value);
            JoinWords();
        }
    } = "";

    /// <summary>As <see cref="TargetMarkContainer.Alarm"/>.</summary>
    public Dye? Alarm { get; set => Set(ref field, value); }

    /// <summary>As <see cref="TargetMarkContainer.BlowIn"/>.</summary>
    public float? BlowIn { get; set => Set(ref field, value); }

    /// <summary>Position on the layer of marks, from its lower left corner.</summary>
    public Vector2 Point => point;

    public bool IsAtEdge { get; private set; }

    /// <summary>Whether it shows a way for which he has to turn round.</summary>
    public bool IsBehind { get; private set; }

    /// <summary>Offset from the point on the paper, which keeps a marker at the edge clear of others.</summary>
    internal Vector2 Way { get; set; }

    /// <summary>Words before the distance; empty without any.</summary>
    internal string Side
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            JoinWords();
        }
    } = "";

    /// <summary>Leaves out the distance, since another one stands there.</summary>
    internal bool IsSilent { get; set; }

    private bool IsNear => info.Shape == MarkShape.Sign && distance is >= 0 and <= Near;

    private float Size => info.Shape == MarkShape.Danger ? Numbers.Lerp(LargeDanger, SmallDanger, Math.Clamp((BlowIn ?? 0) / GrowSeconds, 0, 1)) : 1;

    private bool IsWounded => health is > 0 and < 1;

    private float WordsWidth => World.Interface.Letters.Width(words, Letters.Small) + Cloth.DarkPad;

    /// <summary>Makes an object a hidden marker. It covers the screen, so that moving it needs no new layout.</summary>
    public static TargetMarkObject AddTo(SceneObject thing, TargetMarkInfo info)
    {
        thing.IsActive = false;
        thing.Add(new Rectangle()).Fill();
        return thing.Add(new TargetMarkObject { info = info });
    }

    /// <param name="screenPoint">As <see cref="TargetMarkContainer.ScreenPosition"/>.</param>
    public void ShowAt(Vector3 screenPoint)
    {
        // It may have belonged to somebody else.
        if (!Object.IsActive) (nextDistanceTime, health, healthBefore) = (0, 0, 0);
        Object.IsActive = true;
        Set(ref point, Sewing.AreaOf(this).Parent!.FromScreen(new(screenPoint.X, screenPoint.Y)));
        var place = (screenPoint.Z <= 0, screenPoint.Z < 0);
        if ((IsAtEdge, IsBehind) == place) return;
        (IsAtEdge, IsBehind) = place;
        Repaint();
    }

    public void SetDistanceText(int dist)
    {
        Set(ref distance, dist);
        if (dist == writtenDistance || Clock.UnscaledNow < nextDistanceTime) return;
        (writtenDistance, nextDistanceTime, DistanceText) = (dist, Clock.UnscaledNow + DistanceSeconds, $"{dist} M");
    }

    public void SetHealthValue(float currentValue)
    {
        float now = Math.Clamp(currentValue, 0, 1);
        if (now < health) hurtAt = Clock.Now;
        Set(ref health, now);
        if (healthBefore < now) healthBefore = now;
        else if (Clock.Now - hurtAt > LossSeconds) Set(ref healthBefore, Numbers.Toward(healthBefore, now, LossPace * Clock.Delta));
    }

    private void JoinWords() => words = Side.Length > 0 ? $"{Side} · {DistanceText}" : DistanceText;

    /// <summary>The room that it needs for itself: at the edge and near by all of it, else its words.</summary>
    internal MarkRoom RoomIn(Vector2 size)
    {
        var at = PointOn(size);
        if (IsAtEdge)
        {
            float reach = Reach * Size, words = info.WritesDistanceAtEdge ? ToWords + WordsWidth : reach;
            bool isOnRight = at.X > size.X / 2;
            return new(at - new Vector2(isOnRight ? words : reach, reach), at + new Vector2(isOnRight ? reach : words, reach));
        }

        var half = info.Shape == MarkShape.HealthBar || IsWounded ? new(BarLength / 2, 6) : new Vector2(WordsWidth, Letters.Small.Size * Label.LineHeight) / 2;
        float below = info.Shape switch { MarkShape.Flag => BelowFlag, MarkShape.Sign when !IsNear => -AboveSign, MarkShape.HealthBar => -OverHead, _ => 0 };
        var middle = at + new Vector2(0, below);
        float above = IsNear || info.Shape == MarkShape.Danger ? NearSignHeight * Size : half.Y;
        return new(middle - new Vector2(half.X, above), middle + half);
    }

    /// <summary>The room of a flag with its pole and its words.</summary>
    internal MarkRoom FlagRoomIn(Vector2 size)
    {
        var (at, words) = (PointOn(size), RoomIn(size));
        return new(Vector2.Min(words.Low, at - new Vector2(0, PoleHeight)), Vector2.Max(words.High, at + new Vector2(PoleHeight, 0)));
    }

    /// <summary>Its point on the paper. At the edge the arrow of a large sign ends where that of another one would.</summary>
    private Vector2 PointOn(Vector2 size)
    {
        var at = new Vector2(point.X, size.Y - point.Y);
        return IsAtEdge ? at - (at - size / 2).Unit() * (Reach * (Size - 1)) : at;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        var (at, colour) = (PointOn(size) + Way, Palette.Of(info.Dye));
        if (info.Shape == MarkShape.Danger) PaintDanger(paper, at, (at - Way - size / 2).Unit());
        else if (IsAtEdge) PaintAtEdge(paper, at, (at - Way - size / 2).Unit(), Alarm is { } sign ? ColourOf(sign) : Palette.Of(info.Dye));
        else if (info.Shape == MarkShape.HealthBar || IsNear)
        {
            if (info.Shape == MarkShape.HealthBar) at.Y -= OverHead;
            if (!IsNear || IsWounded) PaintHealth(paper, at, colour);
            if (Alarm is { } alarm) PaintAlarm(paper, at - new Vector2(0, 8), alarm);
            else if (IsNear) PaintSign(paper, at - new Vector2(0, 8), colour);
        }
        else if (info.Shape == MarkShape.Flag)
        {
            paper.FlagOnPole(at, PoleHeight, colour, info.Icon);
            WriteDistance(paper, at + new Vector2(0, BelowFlag), TextAlign.Centre);
        }
        else
        {
            PaintSign(paper, at, colour);
            // How a fight goes says more than how far away somebody is.
            if (IsWounded) PaintHealth(paper, at - new Vector2(0, AboveSign - 8), colour);
            else WriteDistance(paper, at - new Vector2(0, AboveSign), TextAlign.Centre);
            if (Alarm is { } alarm) PaintAlarm(paper, at - new Vector2(0, AboveSign + 10), alarm);
        }
    }

    private void PaintDanger(IPaper paper, Vector2 at, Vector2 outward)
    {
        var colour = (int)((BlowIn ?? 0) / BlinkSeconds) % 2 == 1 ? Palette.Cloth : Palette.Of(info.Dye);
        paper.Enter(Matrix3x2.CreateScale(Size) * Matrix3x2.CreateTranslation(at));
        if (IsAtEdge) PaintAtEdge(paper, Vector2.Zero, outward, colour);
        else PaintSign(paper, Vector2.Zero, colour);
        paper.Leave();
    }

    private void PaintSign(IPaper paper, Vector2 tip, Colour colour)
    {
        paper.Fill([tip, tip + new Vector2(-9, -11), tip + new Vector2(9, -11)], colour, Metrics.Hem);
        paper.Icon(info.Icon, tip - new Vector2(0, 32), 30, colour, Metrics.Hem);
    }

    private void PaintAlarm(IPaper paper, Vector2 tip, Dye colour)
    {
        if (colour == Dye.Blue) paper.Icon("armour", tip - new Vector2(0, 24), 48, Palette.Of(colour), Metrics.Hem);
        else if (BlowIn is { } seconds) PaintStrike(paper, tip, ColourOf(colour), seconds);
        else paper.Fill([tip, tip + new Vector2(-13, -17), tip + new Vector2(13, -17)], Palette.Of(colour), Metrics.Hem);
    }

    /// <summary>Paints a hollow sign that fills down to its tip.</summary>
    private static void PaintStrike(IPaper paper, Vector2 tip, Colour colour, float seconds)
    {
        var corner = new Vector2(StrikeWidth, -StrikeHeight) * (seconds < FlashSeconds ? FlashSize : 1);
        paper.Fill([tip, tip + corner with { X = -corner.X }, tip + corner], colour, Metrics.Hem);
        float hollow = Math.Clamp((seconds - FlashSeconds) / FillSeconds, 0, 1);
        var inner = new Vector2(corner.X * hollow - StrikeEdge * 1.5f, corner.Y * hollow + StrikeEdge * hollow);
        var end = tip - new Vector2(0, StrikeEdge * 2);
        if (inner.X > 0 && tip.Y + inner.Y < end.Y) paper.Fill([end, tip + inner with { X = -inner.X }, tip + inner], Palette.Ink);
    }

    private Colour ColourOf(Dye alarm)
        => BlowIn < FlashSeconds && (int)(BlowIn / BlinkSeconds) % 2 == 1 ? Palette.Cloth : Palette.Of(alarm);

    private void PaintAtEdge(IPaper paper, Vector2 at, Vector2 outward, Colour colour)
    {
        paper.Icon(info.Icon.Length > 0 ? info.Icon : "flag", at, 30, colour, Metrics.Hem);
        paper.Enter(Matrix3x2.CreateRotation(MathF.Atan2(outward.Y, outward.X)) * Matrix3x2.CreateTranslation(at));
        paper.Fill([new(36, 0), new(24, 10), new(24, -10)], colour, Metrics.Hem);
        paper.Leave();
        if (!info.WritesDistanceAtEdge) return;

        // Beside the sign, toward the middle of the screen.
        bool isOnRight = outward.X > 0;
        WriteDistance(paper, at + new Vector2(isOnRight ? -ToWords : ToWords, 0), isOnRight ? TextAlign.End : TextAlign.Start);
    }

    private void PaintHealth(IPaper paper, Vector2 middle, Colour colour)
    {
        var size = new Vector2(BarLength, BarHeight) * (distance is >= 0 and <= Near ? NearBar : 1);
        var at = middle - new Vector2(size.X / 2, size.Y - BarHeight / 2);
        paper.HemmedBar(at, size, health, colour, healthBefore, Palette.Cloth);
    }

    private void WriteDistance(IPaper paper, Vector2 at, TextAlign align)
    {
        if (!IsSilent) paper.TextOnDark(words, Letters.Small, at, Palette.Cloth, World.Interface.Letters, align);
    }
}

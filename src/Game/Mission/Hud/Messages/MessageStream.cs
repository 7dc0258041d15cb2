using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Messages;

/// <summary>A message of a <see cref="MessageStream"/>.</summary>
/// <param name="IconSize">In reference pixels.</param>
/// <param name="Cloth">Colour of the cloth behind it; the usual dark one without.</param>
public readonly record struct InGameMessage(string Text, Colour Colour, string Icon, float IconSize, Colour? Cloth = null)
{
    public const float UsualIconSize = 32;

    private const float LeastLifeTime = 1, LeastOfWords = 2.4f, ReadingTimePerLetter = 0.06f;
    private const int LongestCall = 8, LongestCount = 4;

    /// <summary>Letters from which on it is a sentence, and the seconds until he has noticed one and begins to read.</summary>
    private const int LeastSentence = 20;
    private const float NoticingTime = 1.5f;

    /// <summary>Seconds of game time on the screen.</summary>
    public float CurrentLifeTime { get; init; }

    /// <summary>Seconds for which it stands still before it rises on, because it was repeated.</summary>
    public float Stays { get; init; }

    /// <summary>Seconds for which it is shown: a whole sentence stays long enough to be read.</summary>
    public float LifeTime => MathF.Max(Icon.Length == 0 && Text.Length > LongestCount ? LeastOfWords : LeastLifeTime,
        Text.Length * ReadingTimePerLetter + (Text.Length >= LeastSentence ? NoticingTime : 0));

    /// <summary>Whether it is a number or a call, as before a race.</summary>
    public bool IsCall => Icon.Length == 0 && Text.Length <= LongestCall;

    /// <summary>Whether it is a number of a count. In some scripts whole sentences are as short as a call.</summary>
    public bool IsCount => Text.All(char.IsAsciiDigit);
}

/// <summary>Shows messages that rise and fade, one after another. They wait while the HUD is hidden or the game is paused.</summary>
public sealed class MessageStream : Visual
{
    private const int MessagesMaxQueueLength = 50, MaxMessageCount = 4;
    private const float LargestIcon = 48;

    /// <summary>Widths of a message in large letters, and of any other.</summary>
    private const float LargeWidth = 720, Width = 860;

    /// <summary>Share of a message's time after which the next one may come.</summary>
    private const float StartedShowTime = 0.8f;

    /// <summary>Share of its time after which a message does not come back from a pause of so many seconds: he has read it.</summary>
    private const float ReadShare = 0.4f, LongPause = 1;

    /// <summary>Seconds of a pause after which nothing comes back that he has seen at all: by then he does something else, such as a quest.</summary>
    private const double Outdated = 7;

    /// <summary>Rise over time, in heights of a line. The message is out of the way when the next one comes.</summary>
    private static readonly Curve YOffsetByTime = Curve.Lines((0, 0), (0.1f, 0.25f), (0.68f, 0.4f), (0.8f, 1), (1, 1.6f));

    /// <summary>Margins of a message on a cloth of its own.</summary>
    private static readonly Vector2 AlarmPad = new(26, 8);

    private static readonly Curve AlphaByTime = Curve.Lines((0, 0.3f), (0.08f, 1), (0.8f, 1), (1, 0));

    /// <summary>Highest line of the urgent messages, in reference pixels from the upper edge, and those in a second by which they make room.</summary>
    private const float HighestLine = 170, Speed = 400;

    private readonly Queue<InGameMessage> messageQueue = new();
    private readonly List<InGameMessage> inGameMessages = [];
    private double nextMessageTime = double.NegativeInfinity, lastMoved;
    private float lowered;

    /// <summary>Large, in the upper middle of the screen; the others rise from above the map.</summary>
    public bool IsUrgent { get; private init; }

    /// <summary>Where a tip above them ends, in reference pixels from the upper edge; 0 without one.</summary>
    public Func<float>? EndOfTip { get; set; }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<InGameMessage> Shown => inGameMessages;

    public bool IsFree => Clock.Now > nextMessageTime;

    public static MessageStream AddTo(SceneObject screen, bool isUrgent)
    {
        var area = isUrgent
            ? screen.AddArea("UrgentMessages").Place(Spot.Upper, 0, 250, Width, 64)
            : screen.AddArea("Messages").Place(Spot.LowerLeft, Metrics.Margin, MiniMap.Top + 16, Width, 48);
        return area.Object.Add(new MessageStream { IsUrgent = isUrgent });
    }

    public void Add(InGameMessage message)
    {
        if (IsUrgent && messageQueue.Count == 0 && inGameMessages is [.., var last] && last.Text == message.Text && !IsFree)
        {
            // It stays for its whole time once more, in place of a second one below it.
            inGameMessages[^1] = last with { Stays = last.CurrentLifeTime };
            nextMessageTime = Clock.Now + last.LifeTime * StartedShowTime;
            return;
        }
        // Before a race the others would be off while he still reads something else.
        if (IsUrgent && message.IsCount && inGameMessages.Concat(messageQueue).Any(other => !other.IsCount))
        {
            Clear();
            nextMessageTime = double.NegativeInfinity;
        }
        // Two payments may be alike; a call that still waits says all that the next one would.
        if (messageQueue.Count <= MessagesMaxQueueLength && !(IsUrgent && messageQueue.Contains(message))) messageQueue.Enqueue(message);
    }

    /// <summary>Drops a message that no longer holds, whether it is shown or waits.</summary>
    public void Drop(string text)
    {
        if (inGameMessages is [.., var last] && last.Text == text) nextMessageTime = Clock.Now;
        if (inGameMessages.RemoveAll(message => message.Text == text) > 0) Repaint();
        for (int i = messageQueue.Count; i > 0; i--)
            if (messageQueue.Dequeue() is var waiting && waiting.Text != text) messageQueue.Enqueue(waiting);
    }

    /// <summary>Drops what is shown and what waits.</summary>
    public void Clear()
    {
        messageQueue.Clear();
        inGameMessages.Clear();
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        foreach (var message in inGameMessages)
        {
            float progress = message.CurrentLifeTime / message.LifeTime, iconSize = Math.Min(message.IconSize, LargestIcon);
            float iconRoom = message.Icon.Length > 0 ? iconSize + 12 : 0;
            bool isLarge = IsUrgent && World.Interface.Letters.Width(message.Text, Letters.Heading) * LineFitter.MostShrinking <= LargeWidth - iconRoom;
            var (style, room) = isLarge ? (message.IsCall ? Letters.Poster : Letters.Heading, LargeWidth) : (Letters.Label, size.X);
            float height = style.Size * Label.LineHeight;
            float width = Math.Min(iconRoom + World.Interface.Letters.Width(message.Text, style), room), start = IsUrgent ? (size.X - width) / 2 : 0;
            paper.Enter(Matrix3x2.CreateTranslation(start, size.Y * (0.5f - YOffsetByTime[progress]) + lowered), AlphaByTime[progress]);
            if (message.Cloth is { } cloth) paper.Plate(new(-AlarmPad.X, -height / 2 - AlarmPad.Y), new Vector2(width, height) + 2 * AlarmPad, cloth);
            else paper.DarkClothBehind(new(0, -height / 2), new(width, height));
            paper.Icon(message.Icon, new(iconSize / 2, 0), iconSize, message.Colour);
            Write(paper, message.Text, style, new(iconRoom, 0), message.Colour, room: room - iconRoom);
            paper.Leave();
        }
    }

    protected override void OnFrame()
    {
        if (Clock.Delta == 0) return;

        double away = Clock.UnscaledNow - lastMoved;
        if (away > LongPause) DropRead(away);
        lastMoved = Clock.UnscaledNow;
        float goal = MathF.Max(0, (EndOfTip?.Invoke() ?? 0) - HighestLine);
        lowered = inGameMessages.Count == 0 ? goal : Numbers.Toward(lowered, goal, Speed * Clock.Delta);
        if (inGameMessages.Count > 0) Repaint();
        for (int i = inGameMessages.Count - 1; i >= 0; i--)
        {
            var message = inGameMessages[i];
            message = message.Stays > 0 ? message with { Stays = message.Stays - Clock.Delta }
                : message with { CurrentLifeTime = message.CurrentLifeTime + Clock.Delta };
            inGameMessages[i] = message;
            if (message.CurrentLifeTime > message.LifeTime) inGameMessages.RemoveAt(i);
        }
        if (!IsFree || !messageQueue.TryDequeue(out var next)) return;

        nextMessageTime = Clock.Now + next.LifeTime * StartedShowTime;
        if (inGameMessages.Count == MaxMessageCount) inGameMessages.RemoveAt(0);
        inGameMessages.Add(next);
        Repaint();
    }

    /// <summary>Drops what he had read before a pause, and after a long one all that was shown. A method of its own, as the lambda allocates.</summary>
    private void DropRead(double away)
        => inGameMessages.RemoveAll(message => message.CurrentLifeTime > (away > Outdated ? 0 : message.LifeTime * ReadShare));
}

namespace Halyard.City.Look.Decks;

/// <summary>A pair of legs below the viaduct, with a beam across them: where they stand, and how far to the left and right of the middle of the line.</summary>
internal readonly record struct MetroLegs(DeckSpan Span, float Left, float Right)
{
    public const float Thickness = 0.9f;

    private const int SpansBetween = 4;

    /// <summary>Number of spans from one pair of legs to the next that the girders carry by themselves.</summary>
    private const int LongestReach = 6;

    /// <summary>Distances from the middle, in metres, at which legs are tried: below the girders, else on the pavements.</summary>
    private static readonly float[] Stances = [2.8f, 7.5f, 10.2f, 10.6f, 13];

    /// <summary>The same where a house near one side or a wide crossing leaves no room for those, so that the legs may differ.</summary>
    private static readonly float[] SingleStances = [2.8f, 4, 5, 6, 7.5f, 9, 10.2f, 12, 14];

    /// <summary>Finds the legs that a span brings along.</summary>
    public static MetroLegs? Find(DeckSpan span)
    {
        if (span.Index == span.Count - 1) span = span.Moved(1);
        else if (span.Index % SpansBetween != 0) return null;
        if (span.Clearance < 3) return null;
        MetroLegs? besideThings = null, uneven = null;
        for (int moved = 0; moved < SpansBetween - 1 && span.Index <= span.Count; moved++, span = span.Moved(1))
        {
            foreach (float stance in Stances)
            {
                if (!HasRoom(span, stance) || !HasRoom(span, -stance)) continue;
                // Nobody may get stuck between a leg and a tree.
                if (!HasThings(span, stance) && !HasThings(span, -stance)) return new(span, stance, stance);
                besideThings ??= new(span, stance, stance);
            }
            if (besideThings is null) uneven ??= FindUneven(span);
        }
        return besideThings ?? uneven;
    }

    /// <summary>Finds the legs before and behind a span, by the index of the span that begins there. Null where they are near enough, or the line ends.</summary>
    public static (int From, int To)? FindLongReach(DeckSpan span)
    {
        int from = -1, to = -1, first = span.Index / SpansBetween * SpansBetween;
        for (int i = first; i >= 0 && from < 0; i -= SpansBetween)
            if (Find(span with { Index = i }) is { } legs && legs.Span.Index <= span.Index) from = legs.Span.Index;
        for (int i = first; i < span.Count && to < 0; i += SpansBetween)
            if (Find(span with { Index = i }) is { } legs && legs.Span.Index > span.Index) to = legs.Span.Index;
        return from >= 0 && to - from > LongestReach ? (from, to) : null;
    }

    /// <summary>Distance in metres from the middle of the line to the end of the beam.</summary>
    /// <param name="side">1 to the right, -1 to the left.</param>
    public float ReachTo(float side) => ReachOf(side > 0 ? Right : Left);

    private static float ReachOf(float stance) => Math.Max(stance, 3) + 0.6f;

    private static MetroLegs? FindUneven(DeckSpan span)
    {
        float left = FindSide(-1), right = FindSide(1);
        return left > 0 && right > 0 ? new(span, left, right) : null;

        float FindSide(int side)
        {
            float[] free = Array.FindAll(SingleStances, stance => HasRoom(span, side * stance));
            return Array.Find(free, stance => !HasThings(span, side * stance)) is > 0 and var clear ? clear : free.FirstOrDefault();
        }
    }

    /// <summary>Whether a leg there would block nobody, and neither it nor the beam would end in a house.</summary>
    private static bool HasRoom(DeckSpan span, float right)
    {
        var ground = span.At.Drawing.Workshop.Footings;
        return !ground.IsRoad(span.Start(right)) && span.HasRoomForLeg(right, Thickness + 0.4f)
            && !ground.HasHouse(span.Start(0), span.Start(MathF.CopySign(ReachOf(MathF.Abs(right)), right)));
    }

    private static bool HasThings(DeckSpan span, float right) => span.At.Drawing.Workshop.Footings.HasThings(span.Start(right), Thickness);
}

using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>Draws the path with its pennies, which are collected on the way, and the handle.</summary>
internal sealed class AtmPathVisual : Visual
{
    private const float HandleRadius = 26, PenniesApart = 62, PennyRadius = 9;

    /// <summary>Lifetime of an echo, and its final size as a multiple of the handle.</summary>
    private const float EchoTime = 1.5f, EchoSize = 2.2f;

    private const int MaxEchoCount = 3, RoundCorners = 24;

    /// <summary>Seconds for which the path is red after the handle has left it.</summary>
    private const float ShockTime = 0.4f;

    /// <summary>Width of the light around the path while the alarm is on, and its changes of colour in a second.</summary>
    private const float AlarmWidth = 24, AlarmRate = 4;

    /// <summary>How far the path shakes when the penny has left it.</summary>
    private const float ShockWidth = 14;

    /// <summary>The wheels of the works behind the path, each of which drives the next: middle in the path's area, radius, and number of teeth.</summary>
    private static readonly (Vector2 Middle, float Radius, int Teeth)[] Works =
        [(new(236, 286), 150, 20), (new(470, 182), 106, 14), (new(664, 316), 130, 17), (new(880, 216), 108, 14), (new(1064, 350), 120, 16)];

    private const float ToothHeight = 18, HubShare = 0.3f, SpokeWidth = 16;

    private const int Spokes = 5;

    /// <summary>Degrees by which the first wheel turns for each reference pixel that the penny travels, and how fast it follows, in shares of the way a second.</summary>
    private const float WorksTurn = 0.16f, WorksRate = 9;

    private static readonly Vector2[] Circle =
        [.. Enumerable.Range(0, RoundCorners).Select(i => Vector2.Create(MathF.Cos(MathF.Tau * i / RoundCorners), MathF.Sin(MathF.Tau * i / RoundCorners)))];

    private readonly Vector2[] corners = new Vector2[RoundCorners];
    private readonly List<(Vector2 Place, int Line, bool IsTaken)> pennies = [];
    private Vector2[] scheme = [];
    private float width;
    private double shockedAt = double.NegativeInfinity;
    private float travelled, turned;

    public Vector2 Handle { get; private set; }

    /// <summary>How far the penny is too fast for a corner, up to 1.</summary>
    public float Heat { get; set; }

    /// <summary>How near the police are, up to 1.</summary>
    public float Alarm { get; set; }

    /// <summary>Share of the pennies that have been picked up.</summary>
    public float Collected => (float)pennies.Count(static penny => penny.IsTaken) / pennies.Count;

    public IReadOnlyList<Vector2> Corners => scheme;

    public Vector2 Start => scheme.Length > 0 ? scheme[0] : default;

    /// <summary>Distance from a point to the nearest one of a line segment.</summary>
    public static float DistanceTo(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        float share = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + way * share);
    }

    public void Draw(Vector2[] newScheme, float newWidth)
    {
        (scheme, width, shockedAt, Heat, Alarm) = (newScheme, newWidth, double.NegativeInfinity, 0, 0);
        (Handle, travelled, turned) = (Start, 0, 0);
        pennies.Clear();
        float left = PenniesApart;
        for (int i = 1; i < scheme.Length; i++)
        {
            float length = Vector2.Distance(scheme[i - 1], scheme[i]);
            for (; left < length; left += PenniesApart) pennies.Add((Vector2.Lerp(scheme[i - 1], scheme[i], left / length), i, false));
            left -= length;
        }
        // The last ones would lie under the goal.
        pennies.RemoveAll(penny => Vector2.Distance(penny.Place, scheme[^1]) < PenniesApart);
    }

    /// <returns>Whether a penny was picked up.</returns>
    public bool Move(Vector2 position)
    {
        var from = Handle;
        Handle = position;
        travelled += Vector2.Distance(from, position);
        bool isTaken = false;
        // In their order, so that nothing is gained by looking in on a later part of the path.
        int next = pennies.FindIndex(static penny => !penny.IsTaken);
        for (; next >= 0 && next < pennies.Count && DistanceTo(pennies[next].Place, from, position) < width / 2; next++)
        {
            pennies[next] = pennies[next] with { IsTaken = true };
            isTaken = true;
        }
        return isTaken;
    }

    /// <summary>Puts the handle back to a corner, and the pennies that it has picked up since then.</summary>
    /// <returns>Whether anything was lost.</returns>
    public bool Reset(int corner)
    {
        if (scheme.Length == 0 || Vector2.Distance(Handle, scheme[corner]) < 1) return false;
        Handle = scheme[corner];
        travelled = 0;
        for (int i = 1; i <= corner; i++) travelled += Vector2.Distance(scheme[i - 1], scheme[i]);
        bool isLost = false;
        for (int i = 0; i < pennies.Count; i++)
        {
            if (pennies[i].Line <= corner || !pennies[i].IsTaken) continue;
            pennies[i] = pennies[i] with { IsTaken = false };
            isLost = true;
        }
        if (isLost) shockedAt = Clock.UnscaledNow;
        return isLost;
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (scheme.Length == 0) return;
        float shock = Math.Clamp(1 - (float)(Clock.UnscaledNow - shockedAt) / ShockTime, 0, 1);
        float shake = MathF.Sin(shock * 24) * shock * ShockWidth;
        PaintWorks(paper, size.Y);
        if (Alarm > 0) Band(width + AlarmWidth * Alarm, (int)(Clock.UnscaledNow * AlarmRate) % 2 == 0 ? Palette.Red : Palette.Cloth);
        Band(width, Palette.InkRaised.Toward(Palette.Red, shock));
        foreach (var (place, _, isTaken) in pennies)
            if (!isTaken) Disc(paper, At(place), PennyRadius, Palette.InkQuiet);

        float beat = 0.5f + 0.5f * MathF.Sin((float)(Clock.UnscaledNow * 5));
        Disc(paper, At(scheme[^1]), width / 2 - 4 + 4 * beat, Palette.Teal);
        paper.Icon("lock", At(scheme[^1]), width * 0.56f, Palette.Ink);
        var penny = Palette.Amber.Toward(Palette.Red, Heat);
        for (int i = 0; i < MaxEchoCount; i++)
        {
            float age = (float)(Clock.UnscaledNow / EchoTime + (float)i / MaxEchoCount) % 1;
            Ring(paper, At(Handle), HandleRadius * (1 + (EchoSize - 1) * age), penny.Faded(0.7f * (1 - age)));
        }
        Disc(paper, At(Handle), HandleRadius, penny);
        paper.Icon("money", At(Handle), HandleRadius * 1.25f, Palette.Ink);

        Vector2 At(Vector2 place) => new(place.X + shake, size.Y - place.Y);

        void Band(float width, Colour colour)
        {
            for (int i = 0; i < scheme.Length; i++)
            {
                Disc(paper, At(scheme[i]), width / 2, colour);
                if (i > 0) paper.Line(At(scheme[i - 1]), At(scheme[i]), colour, width);
            }
        }
    }

    protected override void OnLateFrame()
    {
        turned += (travelled - turned) * MathF.Min(1, WorksRate * Clock.UnscaledDelta);
        Repaint();
    }

    /// <summary>The wheels turn as the penny is pulled, and run back once it is lost.</summary>
    private void PaintWorks(IPaper paper, float height)
    {
        var colour = Palette.Ink.Toward(Palette.InkRaised, 0.45f);
        float angle = float.DegreesToRadians(turned * WorksTurn);
        for (int i = 0; i < Works.Length; i++)
        {
            var (middle, radius, teeth) = Works[i];
            middle.Y = height - middle.Y;
            float turn = angle * Works[0].Teeth / teeth * (i % 2 == 0 ? 1 : -1);
            Ring(paper, middle, radius - ToothHeight, colour, ToothHeight);
            Disc(paper, middle, radius * HubShare, colour);
            for (int tooth = 0; tooth < teeth; tooth++) Spoke(turn + MathF.Tau * tooth / teeth, radius - ToothHeight, radius + ToothHeight / 2, ToothHeight);
            for (int spoke = 0; spoke < Spokes; spoke++) Spoke(turn + MathF.Tau * spoke / Spokes, 0, radius - ToothHeight, SpokeWidth);

            void Spoke(float at, float from, float to, float width)
            {
                var way = new Vector2(MathF.Cos(at), MathF.Sin(at));
                paper.Line(middle + way * from, middle + way * to, colour, width);
            }
        }
    }

    private ReadOnlySpan<Vector2> Round(Vector2 middle, float radius)
    {
        for (int i = 0; i < corners.Length; i++) corners[i] = middle + Circle[i] * radius;
        return corners;
    }

    private void Disc(IPaper paper, Vector2 middle, float radius, Colour colour) => paper.Fill(Round(middle, radius), colour);

    private void Ring(IPaper paper, Vector2 middle, float radius, Colour colour, float width = 3) => paper.Outline(Round(middle, radius), colour, width);
}

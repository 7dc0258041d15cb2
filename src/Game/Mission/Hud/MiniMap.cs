/*
 * Paints an eight-sided map that holds either the ground or a radar with rings and a turning beam.
 * AddTo builds the object with the Group that OnFrame fades and the button that takes taps.
 * OnFrame also moves sweep, from which PaintRadar gets the beam's angle. PaintMap paints the
 * content and the inner marks within the rim, then north and the rim's marks over it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.Map.Drawing;

namespace Halyard.Game.Mission.Hud;

/// <summary>The minimap at the lower left, rotated so that ahead is up. North is marked on its rim; under water it becomes a radar.</summary>
public sealed class MiniMap : MapCanvas
{
    public const float Side = 236, Bottom = 132, Top = Bottom + Side;

    private const float SweepSeconds = 3;

    /// <summary>Its opacity over the back of somebody who aims, and the seconds in which it changes.</summary>
    private const float FadedOpacity = 0.8f, FadeSeconds = 0.2f;

    private readonly RadarLand land = new();
    /// <summary>
    /// The part of the beam's turn that is done, from 0 to 1; it rests while the map is no radar.
    /// </summary>
    private float sweep;

    /// <summary>The direction of the view, in degrees from north toward east.</summary>
    public float Heading { get; set => Set(ref field, MathF.Round(value * 8) / 8); }

    public bool IsRadar { get; set => Set(ref field, value); }

    /// <summary>Whether the hero's back lies under it, as while he aims.</summary>
    public bool IsOverHero { get; set; }

    public static MiniMap AddTo(SceneObject screen, Action tapped)
    {
        var thing = screen.AddArea("MiniMap").Place(Spot.LowerLeft, Metrics.Margin, Bottom, Side, Side).Object;
        thing.Add(new Group());
        thing.Add(new TapButton(tapped));
        return thing.Add(new MiniMap
        {
            MapRange = 130, RangeToMarkSizeDivider = 3.7f, RotateMap = true, DrawArrowsWhenOffscreen = true, IsQuiet = true,
        });
    }

    protected override void PaintMap(IPaper paper, Vector2 size)
    {
        Span<Vector2> rim = stackalloc Vector2[8];
        Octagon(rim, size / 2, size.Y / 2);
        paper.Fill(rim, Palette.Ink, Metrics.Hem);
        // The clip lies between Enter and Leave, so that it does not cut off north and the rim's
        // marks, which come later.
        paper.Enter(Matrix3x2.Identity);
        paper.Clip(rim);
        if (IsRadar) PaintRadar(paper, size / 2);
        else PaintGround(paper, size);
        PaintMarks(paper, size, atRim: false);
        paper.Leave();

        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(Heading));
        // At heading 0 north is 120 above the middle, 2 beyond the rim's side; at 90, with east
        // ahead, it is 120 to the left.
        var north = size / 2 - new Vector2(sine, cosine) * (size.Y / 2 + 2);
        paper.Plate(north - new Vector2(14), new(28), Palette.Ink, cut: 8);
        paper.Icon("north", north, 18, Palette.Cloth);
        PaintMarks(paper, size, atRim: true);
    }

    protected override void OnFrame()
    {
        var group = Object.Get<Group>();
        // The rate is 0.2 / 0.2 = 1 a second, so the change between 1 and 0.8 takes 0.2 seconds of
        // unscaled time.
        group.Opacity = Numbers.Toward(group.Opacity, IsOverHero ? FadedOpacity : 1, (1 - FadedOpacity) / FadeSeconds * Clock.UnscaledDelta);
        if (IsRadar) Set(ref sweep, (float)(Clock.Now / SweepSeconds % 1));
    }

    /// <param name="radius">To the middle of a side.</param>
    private static void Octagon(Span<Vector2> corners, Vector2 middle, float radius)
    {
        // The half steps put flat sides at top and bottom. Corners lie further out than sides: 118
        // / cos 22.5° = 127.7.
        for (int i = 0; i < 8; i++)
            corners[i] = middle + new Vector2(float.SinPi((i + 0.5f) / 4), float.CosPi((i + 0.5f) / 4)) * (radius / float.CosPi(1 / 8f));
    }

    private void PaintRadar(IPaper paper, Vector2 middle)
    {
        if (Chart.Picture is { } map)
        {
            // The rotation comes first; after the move it would swing the map about the paper's
            // corner.
            paper.Enter(Matrix3x2.CreateRotation(-float.DegreesToRadians(Chart.Camera.Yaw)) * Matrix3x2.CreateTranslation(middle));
            land.Paint(paper, map, Chart.Camera.Centre, middle.Y / Chart.Camera.MapRange);
            paper.Leave();
        }
        Span<Vector2> ring = stackalloc Vector2[8];
        for (int i = 1; i <= 3; i++)
        {
            // For a middle of 118 the radii are 36.9, 73.8 and 110.6, so the last ring stays
            // inside the rim.
            Octagon(ring, middle, middle.Y * i / 3.2f);
            paper.Outline(ring, Palette.Teal.Faded(0.5f), 2);
        }
        paper.Enter(Matrix3x2.CreateRotation(sweep * MathF.Tau) * Matrix3x2.CreateTranslation(middle));
        // The beam's length of 1.1 * 118 = 129.8 passes even the corners, and the rim's clip trims
        // it. The wedge trails the line on its clockwise turn.
        paper.Fill([Vector2.Zero, new(-70, -middle.Y * 1.1f), new(0, -middle.Y * 1.1f)], Palette.Teal.Faded(0.25f));
        paper.Line(Vector2.Zero, new(0, -middle.Y * 1.1f), Palette.Teal, 3);
        paper.Leave();
    }
}

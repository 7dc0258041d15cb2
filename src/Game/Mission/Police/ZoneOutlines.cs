/*
 * Rebuilds the outlines in every late frame while IsDebug is set, from the spheres of the
 * battlefields and the areas of the danger manager. Draw takes renderers from a pool in order, and
 * whatever the frame did not use is switched off, so clearing IsDebug hides them all.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>Draws battle zones and restricted areas in red, and the causes of the zones in green. A cheat switches it on.</summary>
[Singleton]
internal sealed class ZoneOutlines : Component, IBean
{
    /// <summary>
    /// The last point falls on the first and closes the ring: 49 points make 48 sides, and i = 48
    /// gives a full turn of 2 half-circles.
    /// </summary>
    private const int RingPoints = 49;
    private static readonly Vector4 Red = new(1, 0.1f, 0.1f, 0.8f), Green = new(0.1f, 1, 0.2f, 0.8f);

    [Inject] private BattlefieldManager battlefields = null!;
    [Inject] private DangerAreaManager dangerAreas = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly List<LineRenderer> lines = [];
    private int used;

    public bool IsDebug { get; set; }

    protected override void OnLateFrame()
    {
        used = 0;
        if (IsDebug) DrawAll();
        for (int i = 0; i < lines.Count; i++) lines[i].IsEnabled = i < used;
    }

    private void DrawAll()
    {
        foreach (var (centre, radius, isZone) in battlefields.Spheres)
            Draw(Enumerable.Range(0, RingPoints).Select(i => 2f * i / (RingPoints - 1))
                .Select(turn => centre + new Vector3(float.CosPi(turn), 0, float.SinPi(turn)) * radius), isZone ? Red : Green);
        // Areas are flat outlines whose Y is the world's Z, so they are drawn at the player's
        // height.
        float height = playerManager.GetPlayerPosition().Y;
        foreach (var area in dangerAreas.Areas) Draw(area.Outline.Append(area.Outline[0]).Select(corner => new Vector3(corner.X, height, corner.Y)), Red);
    }

    private void Draw(IEnumerable<Vector3> points, Vector4 colour)
    {
        // The pool grows only when all its lines are taken, and never shrinks.
        if (used == lines.Count) lines.Add(Object.AddChild("Outline").Add(new LineRenderer()));
        var line = lines[used++];
        line.Colour = colour;
        line.SetPoints([.. points.Select(point => point + Vector3.UnitY * (colour == Red ? 1 : 0.5f))]);
    }
}

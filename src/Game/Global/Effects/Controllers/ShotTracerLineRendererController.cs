/*
 * Draws a tracer as a line between two points, from the shot's position to the end of its length.
 * Emit sets both ends, LateUpdateProcess can move the start along with the muzzle, and Stop clears
 * the line and lets go of the muzzle.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Draws a shot's tracer as a line over its whole path.</summary>
public sealed class ShotTracerLineRendererController : BaseVFXRendererController
{
    private readonly Vector3[] positions = new Vector3[2];
    private Transform? muzzle;
    private float plainWidth;

    public required LineRenderer LineRenderer { get; init; }

    /// <summary>Whether the line's start follows the muzzle.</summary>
    public bool StartPositionByMuzzle { get; init; }

    public override void Emit(VFXParameters parameters)
    {
        var shot = WrongVFXParametersException.Expect<ShotTracerVFXParameters>(parameters, this);
        muzzle = shot.Muzzle;
        (positions[0], positions[1]) = (shot.Position, shot.Position + shot.Direction * shot.Length);
        // A multiplier of -1 or less means the plain width. That width is read once in OnCreate,
        // so multipliers don't build up when the instance is used again.
        LineRenderer.Width = shot.WidthMultiplier > -1 ? plainWidth * shot.WidthMultiplier : plainWidth;
        LineRenderer.SetPoints(positions);
    }

    public override void LateUpdateProcess()
    {
        // If the muzzle has been destroyed, the line keeps its last start.
        if (!StartPositionByMuzzle || muzzle is not { Object.IsAlive: true }) return;
        positions[0] = muzzle.ShownPosition;
        LineRenderer.SetPoints(positions);
    }

    public override void Stop()
    {
        muzzle = null;
        LineRenderer.SetPoints([]);
    }

    protected override void OnCreate() => plainWidth = LineRenderer.Width;
}

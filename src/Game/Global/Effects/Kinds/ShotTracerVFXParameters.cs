/*
 * Holds what the tracer of one shot needs. The Set methods overwrite it, so one record can serve
 * shot after shot.
 */
using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Parameters of a tracer.</summary>
public sealed class ShotTracerVFXParameters(string type = VisualEffectType.None) : VFXParameters(type)
{
    public Vector3 Position { get; private set; }

    /// <summary>Unit vector of the shot.</summary>
    public Vector3 Direction { get; private set; }

    public float Length { get; private set; }

    /// <summary>Factor on the line's width; -1 keeps it.</summary>
    public float WidthMultiplier { get; private set; } = -1;

    /// <summary>
    /// Neither Set method touches this, so it keeps its value when the record is filled again.
    /// </summary>
    public bool Continuously { get; set; }
    public Transform? Muzzle { get; private set; }

    public void Set(Vector3 position, Vector3 direction, float length, Transform? muzzle, float widthMultiplier)
    {
        (Position, Direction, Length) = (position, direction, length);
        (Muzzle, WidthMultiplier) = (muzzle, widthMultiplier);
    }

    /// <summary>
    /// Passes the current WidthMultiplier back in, so an earlier factor survives: after a Set with
    /// 2 it is still 2.
    /// </summary>
    public void Set(string type, int identifier, Vector3 position, Vector3 direction, float length, Transform? muzzle)
    {
        Set(type, identifier);
        Set(position, direction, length, muzzle, WidthMultiplier);
    }
}

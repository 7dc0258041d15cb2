using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>Animates a moving part of a structure. Its angle follows from the time alone, so parts that belong together never drift apart.</summary>
internal sealed class Turning(EndlessTurn motion) : Component
{
    private Quaternion rest;

    protected override void OnCreate() => rest = Transform.LocalRotation;

    protected override void OnFrame() => Transform.LocalRotation = rest * motion.At(Clock.Now);
}

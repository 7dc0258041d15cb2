using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>Keeps a part of a structure in its motion. Nothing is added up, so parts that belong together never drift apart.</summary>
internal sealed class Turning(Motion motion) : Component
{
    private Quaternion rest;

    protected override void OnCreate() => rest = Transform.LocalRotation;

    protected override void OnFrame() => Transform.LocalRotation = rest * motion.At(Clock.Now);
}

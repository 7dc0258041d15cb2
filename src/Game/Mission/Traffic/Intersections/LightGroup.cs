using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Traffic.Intersections;

/// <summary>The lights of all streets that are the given line at a junction with so many lines.</summary>
public sealed record LightGroup(int Lines, int Line, (SignalColour Colour, Renderer Renderer)[] Lenses);

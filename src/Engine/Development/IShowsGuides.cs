using System.Numerics;

namespace Halyard.Engine.Development;

/// <summary>A component that adds debug shapes of its own when a developer shows the colliders.</summary>
public interface IShowsGuides
{
    void ShowGuides(IGuides guides);
}

/// <summary>Draws debug outlines in a body's local space. Colours are numbers like 0xFF8000.</summary>
public interface IGuides
{
    void Box(Vector3 centre, Vector3 size, uint colour);

    void Sphere(Vector3 centre, float radius, uint colour);
}

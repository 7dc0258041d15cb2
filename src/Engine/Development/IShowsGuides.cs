using System.Numerics;

namespace Halyard.Engine.Development;

/// <summary>Sits beside a body and adds shapes of its own where a developer has the colliders drawn.</summary>
public interface IShowsGuides
{
    void ShowGuides(IGuides guides);
}

/// <summary>Draws outlines in the frame of a body. Colours are red, green and blue as a number: 0xFF8000.</summary>
public interface IGuides
{
    void Box(Vector3 centre, Vector3 size, uint colour);

    void Sphere(Vector3 centre, float radius, uint colour);
}

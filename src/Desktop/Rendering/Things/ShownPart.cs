namespace Halyard.Desktop.Rendering.Things;

/// <summary>A mesh of a model with its levels of detail.</summary>
/// <param name="StaysAtOrigin">No node moves it: it is skinned, or the model is a single piece that rests where it was built.</param>
internal sealed record ShownPart(int Node, bool IsSkinned, bool StaysAtOrigin, Shape[] Levels);
